#pragma once

#include <mutex>
#include <string>

namespace engine {

// Where this client keeps its own files: below XDG_DATA_HOME and XDG_CACHE_HOME, by default in the user's home.
// Data must last; the cache may be emptied at any time. Both exist when they are answered, without "/" at the end.
std::string DataFolder();
std::string CacheFolder();

// Puts both below the given folder; an empty text goes back to the user's own.
void KeepFilesBelow(std::string folder);

// A file that only one program at a time has. It is let go when that ends in any way.
class FileHold {
 public:
  // Waits so long at most for whoever has it.
  explicit FileHold(const std::string& path, double seconds = 0);
  ~FileHold();
  FileHold(const FileHold&) = delete;
  FileHold& operator=(const FileHold&) = delete;

  // Not where nobody can write: such a place says nothing.
  bool IsOthers() const { return isOthers_; }

 private:
  int file_;
  bool isOthers_ = false;
};

// Whether this client is the only one that uses the data folder. It has it until it ends; others may ask again.
bool HasDataFolderAlone();

// While one stands, no other client and no other thread is at the same place of its work with the folder: for what is
// read, decided on and written. They nest. Never held across frames.
//
// Another client, which may have stopped in the middle, is waited for only a while; threads of this one always.
class FolderLock {
 public:
  explicit FolderLock(std::string folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  std::unique_lock<std::recursive_mutex> threads_;
  std::string folder_;
};

} // namespace engine
