#include "core/utility/Path.h"

#include <algorithm>
#include <filesystem>

namespace Kavik::Path {

namespace {

std::string_view NameOf(std::string_view path) {
  return path.substr(path.rfind(DirectorySeparatorChar) + 1);
}

} // namespace

std::string GetDirectoryName(std::string_view path) {
  path.remove_suffix(NameOf(path).size());
  const bool isAbsolute = path.starts_with(DirectorySeparatorChar);
  while (path.ends_with(DirectorySeparatorChar)) path.remove_suffix(1);
  return std::string(path.empty() && isAbsolute ? "/" : path);
}

std::string GetFullPath(std::string_view path) {
  return std::filesystem::absolute(path).lexically_normal().string();
}

std::string GetFileName(std::string_view path) {
  return std::string(NameOf(path));
}

std::string GetFileNameWithoutExtension(std::string_view path) {
  const std::string_view name = NameOf(path);
  return std::string(name.substr(0, name.rfind('.')));
}

std::string GetExtension(std::string_view path) {
  const std::string_view name = NameOf(path);
  const size_t dot = std::min(name.rfind('.'), name.size());
  return dot + 1 >= name.size() ? "" : std::string(name.substr(dot));
}

std::string Combine(std::string_view path1, std::string_view path2) {
  std::string path(path1);
  if (!path1.empty() && !path2.empty()) path += DirectorySeparatorChar;
  return path += path2;
}

} // namespace Kavik::Path
