/*
 * Replaces a file in one move, so that its place never shows a half-written state. The constructor
 * creates the new file, Write appends to it, and MoveIntoPlace flushes, closes and renames it, in
 * that order. `file_` and `beside_` tell how far it got: Fail logs and has Discard reset both, and
 * with `file_` at -1 the other calls return false at once.
 */
#include "engine/files/FileWriter.h"

#include <atomic>
#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Log.h"

namespace engine {
namespace {

std::string FolderOf(const std::string& path) {
  size_t slash = path.rfind('/');
  return slash == std::string::npos ? "." : path.substr(0, slash + 1);
}

// The leading dot keeps what a crash may leave out of listings by name.
std::string NameBeside(const std::string& path) {
  // Process and count together keep two writers of the same path apart. The folder is the same
  // because rename can't cross file systems.
  static std::atomic<int> count = 0;
  return FolderOf(path) + "." + path.substr(path.rfind('/') + 1) + "." + std::to_string(getpid()) + "-" +
         std::to_string(count++);
}

// The new name of a moved file is safe only once its folder has reached the disk.
void FlushFolder(const std::string& folder) {
  int opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (opened < 0) return;
  fsync(opened);
  close(opened);
}

} // namespace

FileWriter::FileWriter(std::string path, WriteOptions options) : path_(std::move(path)), options_(options) {
  Open();
}

FileWriter::~FileWriter() {
  Discard();
}

void FileWriter::Open() {
  std::string beside = NameBeside(path_);
  mode_t permissions = options_.userOnly ? 0600 : 0666;
  auto create = [&] { return open(beside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, permissions); };
  file_ = create();
  if (file_ < 0 && errno == ENOENT && MakeFolder(FolderOf(path_))) file_ = create();
  if (file_ < 0 && errno == EEXIST && DeleteFile(beside)) file_ = create(); // left by a crash
  if (file_ < 0) {
    Fail("create");
  } else {
    beside_ = beside;
  }
}

bool FileWriter::Write(std::string_view bytes) {
  if (file_ < 0) return false;
  while (!bytes.empty()) {
    ssize_t written = write(file_, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) return Fail("write");
    // The system may take only a part of the bytes; the rest goes in the next round.
    bytes.remove_prefix(size_t(written));
  }
  return true;
}

bool FileWriter::MoveIntoPlace() {
  if (file_ < 0) return false;
  // Before the rename: otherwise a power cut could leave the new name on a file without its
  // contents.
  if (options_.durable && fsync(file_) != 0) return Fail("flush");
  int closed = close(file_);
  // Also when closing failed, or Discard would close a number that may belong to another file by
  // then.
  file_ = -1;
  if (closed != 0) return Fail("close");
  if (rename(beside_.c_str(), path_.c_str()) != 0) return Fail("move");
  beside_.clear();
  if (options_.durable) FlushFolder(FolderOf(path_));
  return true;
}

bool FileWriter::Fail(const char* step) {
  // Logged before Discard, whose close and unlink can change errno.
  LogError("files", std::string("can't ") + step + " " + path_ + ": " + strerror(errno));
  Discard();
  return false;
}

void FileWriter::Discard() {
  if (file_ >= 0) close(file_);
  file_ = -1;
  if (!beside_.empty()) unlink(beside_.c_str());
  beside_.clear();
}

} // namespace engine
