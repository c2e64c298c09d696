#pragma once

#include <string>
#include <string_view>

#include "engine/files/Files.h"

namespace engine {

// Writes a new file beside its place, piece by piece, and moves it there at the end.
// Destroyed before that, it leaves nothing behind.
class FileWriter {
 public:
  explicit FileWriter(std::string path, WriteOptions options = {});
  ~FileWriter();
  FileWriter(const FileWriter&) = delete;
  FileWriter& operator=(const FileWriter&) = delete;

  // After a failure every later call fails too; the first one was logged.
  bool Write(std::string_view bytes);
  bool MoveIntoPlace();

 private:
  void Open();
  bool Fail(const char* step);
  void Discard();

  std::string path_;
  std::string beside_; // empty when there is no file to remove
  WriteOptions options_;
  int file_ = -1;
};

} // namespace engine
