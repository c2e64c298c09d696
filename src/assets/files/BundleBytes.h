#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>

#include "assets/files/SharedBytes.h"

// The bytes of a bundle: in memory, or in an open file, of which only what is asked for is read. Any thread may ask.
class BundleBytes {
 public:
  BundleBytes(SharedBytes bytes) : inMemory_(std::move(bytes)), size_(inMemory_.View().size()) {}
  // The file from an offset on. It may be deleted or replaced meanwhile. Nothing, with a line in the log, when it can't
  // be opened.
  static std::optional<BundleBytes> FromFile(const std::string& path, size_t offset = 0);

  size_t Size() const { return size_; }
  // Throws std::runtime_error when they end before, or can't be read.
  SharedBytes Read(size_t start, size_t length) const;

 private:
  BundleBytes() = default;

  SharedBytes inMemory_;
  std::shared_ptr<const int> file_; // closes it
  size_t offset_ = 0;               // in the file
  size_t size_ = 0;
};
