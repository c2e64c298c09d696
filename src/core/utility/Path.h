#pragma once

#include <string>
#include <string_view>

// Paths as texts; "/" alone separates.
namespace Kavik::Path {

inline constexpr char DirectorySeparatorChar = '/';
inline constexpr char AltDirectorySeparatorChar = '/';

std::string GetDirectoryName(std::string_view path); // without a separator behind it; empty for a bare name
std::string GetFullPath(std::string_view path);
std::string GetFileName(std::string_view path);
std::string GetFileNameWithoutExtension(std::string_view path);
std::string GetExtension(std::string_view path); // with its dot

// Puts a separator between the two unless one is empty, whatever they end and begin with.
std::string Combine(std::string_view path1, std::string_view path2);

} // namespace Kavik::Path
