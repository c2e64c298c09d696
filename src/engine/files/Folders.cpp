#include "engine/files/Folders.h"

#include <cerrno>
#include <cstdlib>
#include <map>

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
  if (access(folder.c_str(), F_OK) != 0 && MakeFolder(folder)) chmod(folder.c_str(), 0700);
  return folder;
}

struct Held {
  int count = 0;
  int file = -1;
};

std::map<std::string, Held>& HeldFolders() {
  static std::map<std::string, Held> folders;
  return folders;
}

// A client that was stopped in the middle must not stop this one for good.
int Lock(const std::string& folder) {
  const int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  for (int tries = 100; file >= 0 && tries > 0; tries--) {
    if (flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) break;
    usleep(10'000);
  }
  return file;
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

bool HasDataFolderAlone() {
  static std::string mine;
  const std::string folder = DataFolder();
  if (mine == folder) return true;
  const int file = open((folder + "/in_use").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (file < 0) return true; // a folder that nobody can write to says nothing
  if (flock(file, LOCK_EX | LOCK_NB) != 0) {
    close(file);
    return false;
  }
  mine = folder; // the open file holds it
  return true;
}

FolderLock::FolderLock(std::string folder) : folder_(std::move(folder)) {
  Held& held = HeldFolders()[folder_];
  if (held.count++ == 0) held.file = Lock(folder_);
}

FolderLock::~FolderLock() {
  Held& held = HeldFolders()[folder_];
  if (--held.count > 0) return;
  if (held.file >= 0) close(held.file);
  HeldFolders().erase(folder_);
}

} // namespace engine
