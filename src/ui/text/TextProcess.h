#pragma once

#include <string_view>

class TextEx;

// Texts in letters of several sizes. Where the widget takes no tags, they are shown plainly.
namespace TextProcess {

// A name on a card: its second and third letters are smaller, the second also stands lower.
void SetCharacterName(TextEx& text, std::string_view name);
// What somebody calls out: all but its kanji are smaller.
void SetSkillPhrase(TextEx& text, std::string_view phrase);

bool IsKanji(char32_t character);

} // namespace TextProcess
