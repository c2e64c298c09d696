#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

// What stands for each broken place of a text.
inline constexpr char32_t ReplacementCharacter = 0xFFFD;

std::u16string ToUtf16(std::string_view utf8);
std::string ToUtf8(std::u16string_view utf16);

void AppendUtf8(std::string& text, char32_t character);
// The character at `position`, which moves behind it. The position must be inside the text.
char32_t NextCharacter(std::string_view utf8, size_t& position);
char32_t NextCharacter(std::u16string_view utf16, size_t& position);

// The beginning of a text, up to so many characters; "…" stands for the rest.
std::string CutText(std::string_view utf8, size_t mostCharacters);

// The length that the text has in 16-bit units.
size_t Utf16Length(std::string_view utf8);

} // namespace engine
