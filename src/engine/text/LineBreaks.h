#pragma once

namespace engine {

// Whether one line may end and the next one begin between two characters of a text, 16-bit units too. Words stay whole;
// kana and ideographs may part anywhere, but no line begins with what closes or continues ("。", "」", "ー", "ょ"), and
// none ends with what opens ("「").
bool MayBreakBetween(char32_t before, char32_t next);

// Whether a phrase of a Japanese text is over there: behind punctuation, or where a word in kanji or katakana follows
// the particle or ending of the last one. Lines that end there cut no word in two.
bool EndsPhrase(char32_t before, char32_t next);

// What ends the part of a text that such a bracket begins; 0 for any other character.
char32_t ClosingOf(char32_t bracket);

inline bool IsBlank(char32_t character) {
  return character == ' ' || character == '\t' || character == U'\u3000';
}

} // namespace engine
