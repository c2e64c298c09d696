#include "engine/files/Folders.h"

#include <cstdlib>

#include <pwd.h>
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

} // namespace engine
