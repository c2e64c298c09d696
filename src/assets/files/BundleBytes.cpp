#include "assets/files/BundleBytes.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <stdexcept>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Log.h"

std::optional<BundleBytes> BundleBytes::FromFile(const std::string& path, size_t offset) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat state {};
  if (file < 0 || fstat(file, &state) != 0) {
    engine::LogError("assets", "can't read " + path + ": " + strerror(errno));
    if (file >= 0) close(file);
    return std::nullopt;
  }
  BundleBytes bytes;
  bytes.file_ = {new int(file), [](const int* opened) {
                   close(*opened);
                   delete opened;
                 }};
  const auto size = static_cast<size_t>(state.st_size);
  bytes.offset_ = std::min(offset, size);
  bytes.size_ = size - bytes.offset_;
  return bytes;
}

SharedBytes BundleBytes::Read(size_t start, size_t length) const {
  if (start > size_ || length > size_ - start) throw std::runtime_error("it is cut off");
  if (!file_) return inMemory_.Part(start, length);
  std::string bytes(length, '\0');
  for (size_t done = 0; done < length;) {
    const ssize_t got = pread(*file_, bytes.data() + done, length - done, off_t(offset_ + start + done));
    if (got < 0 && errno == EINTR) continue;
    if (got < 0) throw std::runtime_error(std::string("it can't be read: ") + strerror(errno));
    if (got == 0) throw std::runtime_error("it is cut off"); // since it was opened
    done += size_t(got);
  }
  return SharedBytes(std::move(bytes));
}
