#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// These know ASCII only and never ask the locale.
constexpr bool IsBlank(char c) {
  return c == ' ' || (c >= '\t' && c <= '\r');
}
constexpr bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}
constexpr char ToLower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}
constexpr char ToUpper(char c) {
  return c >= 'a' && c <= 'z' ? static_cast<char>(c - ('a' - 'A')) : c;
}
constexpr bool IsLetter(char c) {
  return ToLower(c) >= 'a' && ToLower(c) <= 'z';
}

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);

// Without the blanks at both ends.
std::string_view Trim(std::string_view text);
// The parts between the separators, empty ones too; an empty text is one empty part.
std::vector<std::string_view> Split(std::string_view text, char separator);

} // namespace engine
