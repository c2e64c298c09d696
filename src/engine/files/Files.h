#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Paths are UTF-8 texts. A failure that isn't part of the answer is logged with its reason.

// Nothing when there is no such file or it can't be read.
std::optional<std::string> ReadFile(const std::string& path);

struct WriteOptions {
  bool userOnly = false; // nobody else on the machine may read it
  bool durable = true;   // survives a power cut; costs milliseconds, so not for what can be fetched again
};

// Writes beside the file and moves over it: readers see the old file or the new one, never a part.
// Missing folders are made.
bool WriteFile(const std::string& path, std::string_view bytes, WriteOptions options = {});

bool FileExists(const std::string& path);
bool FileIsMissing(const std::string& path); // there is certainly none: not one that can't be reached right now
bool MoveFile(const std::string& from, const std::string& to); // over the file that is there
bool DeleteFile(const std::string& path);                      // true when it is gone, also when it never was
bool DeleteFolder(const std::string& path); // with its contents; links inside are removed, never followed
bool MakeFolder(const std::string& path);   // with those above it
int64_t FreeSpace(const std::string& path); // bytes this user may still write there; -1 when unknown

// The names of the files in a folder that begin with the prefix, sorted.
std::vector<std::string> ListFiles(const std::string& folder, std::string_view prefix = "");

} // namespace engine
