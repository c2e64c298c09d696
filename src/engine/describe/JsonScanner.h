#pragma once

#include <string>
#include <string_view>

#include "engine/describe/WholeNumber.h"

namespace engine {

// Steps through a JSON text value by value. Each step answers false when the text is not what it asks for;
// Error then tells why. It never reads outside of the text, nor follows it deeper than MaxDepth.
class JsonScanner {
 public:
  static constexpr int MaxDepth = 100;
  static constexpr const char* TooLarge = "the number is out of the field's range";

  // Places count from the start of the document, when the text is a part of one.
  explicit JsonScanner(std::string_view json, const char* document = nullptr)
      : document_(document ? document : json.data()), at_(json.data()), end_(at_ + json.size()) {}

  // The character that the next value or sign begins with, 0 at the end of the text.
  char Next() {
    while (at_ != end_ && (*at_ == ' ' || *at_ == '\n' || *at_ == '\r' || *at_ == '\t')) at_++;
    return at_ != end_ ? *at_ : '\0';
  }
  bool AtEnd() { return Next() == '\0' && at_ == end_; }

  // Steps over that character when it is the next one.
  bool Take(char sign) {
    if (Next() != sign) return false;
    at_++;
    return true;
  }

  // Steps over the key, and its colon, when it is this one.
  bool TakeKey(std::string_view name);
  bool ReadKey(std::string& key);

  bool ReadText(std::string& text);
  bool ReadWhole(WholeNumber& number);
  // Steps over a whole number of at most `most` when it stands here without a sign; else it stays where it is.
  bool TakePlain(uint64_t& number, uint64_t most) {
    constexpr ptrdiff_t alwaysFits = std::numeric_limits<uint64_t>::digits10;
    const char* at = at_;
    for (number = 0; at != end_ && *at >= '0' && *at <= '9'; at++) number = number * 10 + (*at - '0');
    const ptrdiff_t digits = at - at_;
    const bool isAlone = at != end_ && (*at == ',' || *at == '}' || *at == ']');
    if (!isAlone || digits == 0 || digits > alwaysFits || number > most || (digits > 1 && *at_ == '0')) return false;
    at_ = at;
    return true;
  }
  // The number as it is written.
  bool ReadNumber(std::string_view& number);
  // null, true or false.
  bool ReadWord(std::string_view word);
  bool SkipValue();
  // The value as it is written.
  bool ReadAny(std::string_view& value);
  // The same, much faster, in a text that has been checked before.
  std::string_view TakeChecked();

  // Calls `element` at each element, which it must step over.
  template <class Element>
  bool ReadList(Element element) {
    return ReadNested('[', ']', "a list is expected", "',' or ']' is expected", element);
  }
  // Calls `member` at each key.
  template <class Member>
  bool ReadObject(Member member) {
    return ReadNested('{', '}', "an object is expected", "',' or '}' is expected", member);
  }

  bool Fail(const char* problem) {
    if (!problem_) problem_ = problem;
    return false;
  }
  // What is wrong and where: "a text is expected (line 3, column 14)".
  std::string Error() const;

 private:
  template <class Part>
  bool ReadNested(char open, char close, const char* notOpen, const char* notClosed, Part& part) {
    if (!Take(open)) return Fail(notOpen);
    if (++depth_ > MaxDepth) return Fail("it is nested too deeply");
    if (!Take(close)) {
      do {
        if (!part()) return false;
      } while (Take(','));
      if (!Take(close)) return Fail(notClosed);
    }
    depth_--;
    return true;
  }
  bool ReadEscape(std::string& text);
  bool ReadUnit(char32_t& unit);

  const char* document_;
  const char* at_;
  const char* end_;
  const char* problem_ = nullptr;
  int depth_ = 0;
};

// The end of what a JSON text can hold as it is: a quotation mark, a backslash, a control character or `end`.
const char* EndOfPlainText(const char* at, const char* end);

} // namespace engine
