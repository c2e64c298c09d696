#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/math/Vectors.h"

// What readable sources call by name.
using TextValues = std::map<std::string, std::string, std::less<>>;

// A line of a readable source, taken word by word. All of them are written in one way:
//   "two words" are one, \n in them is a new line; a # with a space behind it begins a comment; a line that begins
//   with | goes on with the one before; what is indented belongs to the line above.
class TextLine {
 public:
  struct Word {
    std::string text;
    bool isQuoted = false;
  };

  size_t indent = 0;
  std::string place; // its file and number, for messages

  bool HasMore() const { return at_ < words_.size(); }
  const Word& Peek() const { return words_[at_]; }
  bool HasNumber() const;            // whether the next word is one
  bool Skips(std::string_view word); // passes the next word when it is this one

  // These take what comes next, and throw a TextError when it is missing or something else.
  Word Take();
  std::string TakeWord() { return Take().text; }
  float TakeNumber();
  engine::Vector2 TakeTwoNumbers();
  std::pair<float, float> TakeFromTo(); // "3>5", or "3" for both

  std::vector<std::string> TakeRest();
  [[noreturn]] void Fail(const std::string& problem) const;

 private:
  friend std::vector<TextLine> ReadTextLines(std::string_view text, std::string_view file);
  void Split(std::string_view text);
  float ToNumber(std::string_view word) const;

  std::vector<Word> words_;
  size_t at_ = 0;
};

// Without comments and empty lines.
std::vector<TextLine> ReadTextLines(std::string_view text, std::string_view file);

// "a,b,c"; an empty text has no parts.
std::vector<std::string> SplitWords(std::string_view text, char separator);
