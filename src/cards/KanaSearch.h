#pragma once

#include <string>
#include <string_view>

// Looks for what players type, in a language with two alphabets.
namespace KanaSearch {

// The text holds the word, in whichever alphabet either is written.
bool Contains(std::string_view text, std::string_view word);
std::string ToHiragana(std::string_view text);
// Without the blanks of either width.
std::string WithoutBlanks(std::string_view text);

// The word is in the reading or the name, or in another name by which the one with that reading is known.
bool IsMatch(std::string_view word, std::string_view kana, std::string_view name);

} // namespace KanaSearch
