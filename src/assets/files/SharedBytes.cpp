/*
 * Maps a file into memory read-only and hands out views of it that share one owner. The mapping
 * goes when the last SharedBytes that holds it does, so even a small part keeps the whole file
 * mapped.
 */
#include "assets/files/SharedBytes.h"

#include <algorithm>
#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Log.h"

namespace {

std::shared_ptr<const void> Map(int file, size_t size) {
  void* start = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
  if (start == MAP_FAILED) return nullptr;
  // munmap needs the length again, so the deleter carries it.
  return {start, [size](void* mapped) { munmap(mapped, size); }};
}

} // namespace

std::optional<SharedBytes> SharedBytes::FromFile(const std::string& path, size_t offset) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat state {};
  bool isRead = file >= 0 && fstat(file, &state) == 0;
  SharedBytes bytes;
  // An empty file skips the mapping and still succeeds, with an empty view.
  if (isRead && state.st_size > 0) { // nothing can't be mapped
    const auto size = static_cast<size_t>(state.st_size);
    bytes.owner_ = Map(file, size);
    isRead = bytes.owner_ != nullptr;
    if (isRead) bytes.view_ = {static_cast<const char*>(bytes.owner_.get()), size};
  }
  // Logged before close, which could overwrite errno. The mapping stays valid after the descriptor
  // is closed.
  if (!isRead) engine::LogError("assets", "can't read " + path + ": " + strerror(errno));
  if (file >= 0) close(file);
  return isRead ? std::optional(bytes.Part(offset)) : std::nullopt;
}

SharedBytes SharedBytes::Part(size_t start, size_t length) const {
  SharedBytes part = *this;
  // substr throws for a start past the end, hence the min: of 10 bytes, Part(12, 3) is empty and
  // Part(8, 5) has 2.
  part.view_ = view_.substr(std::min(start, view_.size()), length);
  return part;
}
