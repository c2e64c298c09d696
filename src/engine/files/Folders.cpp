/*
 * Finds and makes the folders for data and cache, and keeps processes and threads from getting in
 * each other's way there. KeepFilesBelow changes what DataFolder and CacheFolder answer from then
 * on, so it belongs before the first use. FileHold and FolderLock both rest on flock, which ends
 * with the open file, so a client that crashes leaves no lock behind.
 */
#include "engine/files/Folders.h"

#include <cerrno>
#include <cstdlib>
#include <map>
#include <memory>

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/files/Files.h"

namespace engine {
namespace {

std::string& Chosen() {
  static std::string folder;
  return folder;
}

std::string Home() {
  const char* home = getenv("HOME");
  if (home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user ? user->pw_dir : "/tmp";
}

std::string UsersFolder(const char* variable, const char* belowHome) {
  const char* folder = getenv(variable);
  bool valid = folder && *folder == '/'; // by the XDG rules a relative path counts as none
  return (valid ? std::string(folder) : Home() + belowHome) + "/client";
}

std::string Made(const std::string& folder) {
  // Only a folder made just now becomes private; one that was there keeps its permissions.
  if (access(folder.c_str(), F_OK) != 0 && MakeFolder(folder)) chmod(folder.c_str(), 0700);
  return folder;
}

struct Held {
  int count = 0;
  int file = -1;
};

std::recursive_mutex& OneThread() {
  static std::recursive_mutex mutex;
  return mutex;
}

// For the thread that has the mutex.
std::map<std::string, Held>& HeldFolders() {
  static std::map<std::string, Held> folders;
  return folders;
}

// False when somebody else has it all the time.
bool Lock(int file, double seconds) {
  constexpr double pause = 0.01;
  // Waits only while another holds the lock; any other error ends the loop with true. One second
  // means about 100 tries.
  while (flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    if (seconds <= 0) return false;
    usleep(useconds_t(pause * 1e6));
    seconds -= pause;
  }
  return true;
}

} // namespace

std::string DataFolder() {
  return Made(Chosen().empty() ? UsersFolder("XDG_DATA_HOME", "/.local/share") : Chosen() + "/data");
}

std::string CacheFolder() {
  return Made(Chosen().empty() ? UsersFolder("XDG_CACHE_HOME", "/.cache") : Chosen() + "/cache");
}

void KeepFilesBelow(std::string folder) {
  Chosen() = std::move(folder);
}

FileHold::FileHold(const std::string& path, double seconds)
    : file_(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
  isOthers_ = file_ >= 0 && !Lock(file_, seconds);
}

FileHold::~FileHold() {
  if (file_ >= 0) close(file_);
}

bool HasDataFolderAlone() {
  static std::string mine;
  static std::unique_ptr<FileHold> hold;
  const std::string folder = DataFolder();
  // A second hold would open the file anew, and flock would refuse it even within this process.
  if (mine == folder) return true;
  auto tried = std::make_unique<FileHold>(folder + "/in_use");
  if (tried->IsOthers()) return false;
  hold = std::move(tried);
  mine = folder;
  return true;
}

FolderLock::FolderLock(std::string folder) : threads_(OneThread()), folder_(std::move(folder)) {
  Held& held = HeldFolders()[folder_];
  // The same thread may lock a folder again; only the outermost takes the flock, as a second open
  // would wait for the first.
  if (held.count++ > 0) return;
  constexpr double patience = 1; // a client that was stopped in the middle must not stop this one for good
  held.file = open(folder_.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (held.file >= 0) Lock(held.file, patience);
}

FolderLock::~FolderLock() {
  Held& held = HeldFolders()[folder_];
  if (--held.count > 0) return;
  if (held.file >= 0) close(held.file);
  // Last, because `held` refers into the map.
  HeldFolders().erase(folder_);
}

} // namespace engine
