#include "engine/describe/JsonScanner.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cstdint>
#include <cstring>

#include "engine/text/Strings.h"
#include "engine/text/Utf.h"

namespace engine {

const char* EndOfPlainText(const char* at, const char* end) {
  static_assert(std::endian::native == std::endian::little);
  constexpr uint64_t each = 0x0101010101010101, top = 0x8080808080808080;
  for (; end - at >= 8; at += 8) {
    uint64_t eight;
    std::memcpy(&eight, at, 8);
    uint64_t quotes = eight ^ each * '"', backslashes = eight ^ each * '\\';
    uint64_t found =
        (((quotes - each) & ~quotes) | ((backslashes - each) & ~backslashes) | ((eight - each * ' ') & ~eight)) & top;
    if (found) return at + std::countr_zero(found) / 8;
  }
  while (at != end && *at != '"' && *at != '\\' && static_cast<uint8_t>(*at) >= ' ') at++;
  return at;
}

// Keys are so short that a call of memcmp costs more than this. Those of eight bytes become single comparisons.
static bool AreSame(const char* a, const char* b, size_t size) {
  for (; size >= 8; size -= 8, a += 8, b += 8) {
    if (std::memcmp(a, b, 8) != 0) return false;
  }
  while (size > 0 && *a == *b) size--, a++, b++;
  return size == 0;
}

bool JsonScanner::TakeKey(std::string_view name) {
  Next();
  size_t size = name.size();
  if (static_cast<size_t>(end_ - at_) < size + 3 || at_[0] != '"' || at_[size + 1] != '"') return false;
  if (!AreSame(at_ + 1, name.data(), size)) return false;
  const char* before = at_;
  at_ += size + 2;
  if (Take(':')) return true;
  at_ = before;
  return false;
}

bool JsonScanner::ReadKey(std::string& key) {
  if (Next() != '"') return Fail("a key is expected");
  return ReadText(key) && (Take(':') || Fail("':' is expected"));
}

bool JsonScanner::ReadText(std::string& text) {
  if (!Take('"')) return Fail("a text is expected");
  const char* plain = at_;
  at_ = EndOfPlainText(at_, end_);
  text.assign(plain, at_);
  while (at_ != end_ && *at_ == '\\') {
    if (!ReadEscape(text)) return false;
    plain = at_;
    at_ = EndOfPlainText(at_, end_);
    text.append(plain, at_);
  }
  if (at_ == end_) return Fail("the text does not end");
  return *at_ == '"' ? (at_++, true) : Fail("a text holds a control character");
}

bool JsonScanner::ReadEscape(std::string& text) {
  constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
  if (end_ - at_ < 2) return Fail("the text does not end");
  char letter = at_[1];
  if (size_t known = letters.find(letter); known != letters.npos) {
    text += meanings[known];
    at_ += 2;
    return true;
  }
  char32_t character, second;
  if (letter != 'u' || !ReadUnit(character)) return Fail("an unknown escape in a text");
  const char* behind = at_;
  bool isHalf = character >= 0xD800 && character < 0xDC00;
  if (isHalf && end_ - at_ >= 2 && at_[0] == '\\' && at_[1] == 'u' && ReadUnit(second)) {
    if (second >= 0xDC00 && second < 0xE000) {
      character = 0x10000 + ((character & 0x3FF) << 10 | (second & 0x3FF));
    } else {
      at_ = behind;
    }
  }
  AppendUtf8(text, character);
  return true;
}

bool JsonScanner::ReadUnit(char32_t& unit) {
  if (end_ - at_ < 6) return false;
  uint32_t number;
  if (std::from_chars(at_ + 2, at_ + 6, number, 16).ptr != at_ + 6) return false;
  unit = number;
  at_ += 6;
  return true;
}

bool JsonScanner::ReadWhole(WholeNumber& number) {
  const bool isNegative = Next() == '-';
  const char* digits = at_ + isNegative;
  const char* at = digits;
  uint64_t bits = 0;
  for (; at != end_ && IsDigit(*at); at++) bits = bits * 10 + (*at - '0');
  bool isWhole = at == end_ || (*at != '.' && *at != 'e' && *at != 'E');
  if (at == digits || !isWhole || (*digits == '0' && at - digits > 1)) return Fail("a whole number is expected");

  constexpr ptrdiff_t alwaysFits = std::numeric_limits<uint64_t>::digits10;
  constexpr uint64_t lowest = uint64_t(1) << 63;
  if (at - digits > alwaysFits && std::from_chars(digits, at, bits).ec != std::errc()) return Fail(TooLarge);
  if (isNegative && bits > lowest) return Fail(TooLarge);
  number = isNegative ? WholeNumber::Of(static_cast<int64_t>(-bits)) : WholeNumber::Of(bits);
  at_ = at;
  return true;
}

bool JsonScanner::ReadNumber(std::string_view& number) {
  Next();
  const char* at = at_;
  auto digits = [&] {
    const char* first = at;
    while (at != end_ && IsDigit(*at)) at++;
    return at - first;
  };
  auto take = [&](char sign) { return at != end_ && *at == sign && (at++, true); };

  take('-');
  const char* whole = at;
  ptrdiff_t count = digits();
  bool isNumber = count == 1 || (count > 1 && *whole != '0');
  if (isNumber && take('.')) isNumber = digits() > 0;
  if (isNumber && (take('e') || take('E'))) {
    take('+') || take('-');
    isNumber = digits() > 0;
  }
  if (!isNumber) return Fail("a number is expected");
  number = {at_, at};
  at_ = at;
  return true;
}

bool JsonScanner::ReadWord(std::string_view word) {
  Next();
  if (!std::string_view(at_, end_).starts_with(word)) return Fail("a value is expected");
  at_ += word.size();
  return true;
}

bool JsonScanner::SkipValue() {
  std::string text;
  std::string_view number;
  switch (Next()) {
    case '{':
      return ReadObject([&] { return ReadKey(text) && SkipValue(); });
    case '[':
      return ReadList([&] { return SkipValue(); });
    case '"':
      return ReadText(text);
    case 't':
      return ReadWord("true");
    case 'f':
      return ReadWord("false");
    case 'n':
      return ReadWord("null");
    default:
      return ReadNumber(number) || Fail("a value is expected");
  }
}

bool JsonScanner::ReadAny(std::string_view& value) {
  Next();
  const char* from = at_;
  if (!SkipValue()) return false;
  value = {from, at_};
  return true;
}

std::string_view JsonScanner::TakeChecked() {
  Next();
  const char* from = at_;
  int depth = 0;
  do {
    switch (Next()) {
      case '{':
      case '[':
        depth++;
        at_++;
        break;
      case '}':
      case ']':
        depth--;
        at_++;
        break;
      case '"':
        for (at_ = EndOfPlainText(at_ + 1, end_); *at_ == '\\'; at_ = EndOfPlainText(at_ + 2, end_)) {
        }
        at_++;
        break;
      case ',':
      case ':':
        at_++;
        break;
      default: // a number or a word
        while (at_ != end_ && *at_ != ',' && *at_ != ']' && *at_ != '}' && *at_ > ' ') at_++;
    }
  } while (depth > 0);
  return {from, at_};
}

std::string JsonScanner::Error() const {
  std::string_view before(document_, at_);
  size_t lineStart = before.rfind('\n') + 1; // 0 when there is none
  return std::string(problem_) + " (line " + std::to_string(1 + std::count(before.begin(), before.end(), '\n')) +
         ", column " + std::to_string(1 + before.size() - lineStart) + ")";
}

} // namespace engine
