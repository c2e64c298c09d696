/*
 * Reads, writes, moves, deletes and lists files through POSIX calls and std::filesystem. Errors
 * are taken as codes and logged through Report with their reason, and the caller gets a plain
 * answer. WriteFile leaves its work to FileWriter, which in turn calls MakeFolder and DeleteFile
 * from here. For reading, deleting and listing, a missing path is an answer and not an error.
 */
#include "engine/files/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <system_error>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "engine/files/FileWriter.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

void Report(const char* step, const std::string& path, const std::string& reason) {
  LogError("files", std::string("can't ") + step + " " + path + ": " + reason);
}

bool Succeeded(const std::error_code& error, const char* step, const std::string& path) {
  if (error) Report(step, path, error.message());
  return !error;
}

// The size is a hint: some files tell none, others grow.
bool ReadAll(int file, std::string& bytes) {
  struct stat state;
  if (fstat(file, &state) != 0) return false;
  size_t used = 0;
  // The byte more leaves room for the read that finds the end: 100 bytes fill 100 of 101, and the
  // next read returns 0 without the buffer having grown.
  bytes.resize(size_t(std::max<off_t>(state.st_size, 0)) + 1);
  while (true) {
    ssize_t got = read(file, bytes.data() + used, bytes.size() - used);
    if (got < 0 && errno == EINTR) continue;
    if (got < 0) return false;
    if (got == 0) break;
    used += size_t(got);
    // A read into no room returns 0 as well and would pass for the end of the file.
    if (used == bytes.size()) bytes.resize(used * 2);
  }
  bytes.resize(used);
  return true;
}

} // namespace

std::optional<std::string> ReadFile(const std::string& path) {
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) {
    if (errno != ENOENT && errno != ENOTDIR) Report("open", path, strerror(errno));
    return std::nullopt;
  }
  std::optional<std::string> bytes(std::in_place);
  if (!ReadAll(file, *bytes)) {
    // Reported before the close, which can change errno.
    Report("read", path, strerror(errno));
    bytes.reset();
  }
  close(file);
  return bytes;
}

bool WriteFile(const std::string& path, std::string_view bytes, WriteOptions options) {
  FileWriter writer(path, options);
  return writer.Write(bytes) && writer.MoveIntoPlace();
}

bool FileExists(const std::string& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

bool FileIsMissing(const std::string& path) {
  struct stat state;
  // Other errors, such as a folder that may not be searched, leave it open whether the file is
  // there, so they give false.
  return stat(path.c_str(), &state) != 0 && (errno == ENOENT || errno == ENOTDIR);
}

bool MoveFile(const std::string& from, const std::string& to) {
  if (rename(from.c_str(), to.c_str()) == 0) return true;
  Report("move", from, strerror(errno));
  return false;
}

bool DeleteFile(const std::string& path) {
  if (unlink(path.c_str()) == 0 || errno == ENOENT || errno == ENOTDIR) return true;
  Report("delete", path, strerror(errno));
  return false;
}

bool DeleteFolder(const std::string& path) {
  std::error_code error;
  fs::remove_all(path, error);
  return Succeeded(error, "delete", path);
}

bool MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  return Succeeded(error, "make", path);
}

int64_t FreeSpace(const std::string& path) {
  std::error_code error;
  // A folder that isn't made yet has no space to ask for, so its nearest existing parent answers:
  // for /a/b/c with only /a there, that is /a. The root ends the climb.
  fs::path folder = fs::absolute(path, error);
  while (!fs::exists(folder, error) && folder.has_relative_path()) folder = folder.parent_path();
  fs::space_info space = fs::space(folder, error);
  return error ? -1 : int64_t(space.available);
}

std::vector<std::string> ListFiles(const std::string& folder, std::string_view prefix) {
  std::vector<std::string> names;
  std::error_code error;
  for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
    std::string name = entry->path().filename().string();
    // Kept apart from `error`, so that an entry that can't be examined is left out without ending
    // the loop.
    std::error_code unknown;
    if (name.starts_with(prefix) && entry->is_regular_file(unknown)) names.push_back(std::move(name));
  }
  if (error && error != std::errc::no_such_file_or_directory) Report("list", folder, error.message());
  // Folders give their entries in no certain order.
  std::sort(names.begin(), names.end());
  return names;
}

} // namespace engine
