/*
 * Splits the script into tokens, one for each GetToken, by the character at the current index and
 * the one after it. SkipBlank first passes blanks and comments, then ReadToken picks a reader by
 * character class, which moves current past the token. The caller finds the token's text between
 * tokenStart and current, and can set current back to tokenStart to have it read again.
 */
#include "core/lumo/LumoContext.h"

#include <algorithm>

#include "core/lumo/LumoToken.h"

void LumoContext::Setup(int newStart, int newEnd) {
  start = std::min(newStart, newEnd);
  end = newEnd;
  current = start;
  startPoint = -1;
  isReturning = false;
  errorCode = 0;
}

int LumoContext::GetToken(int& tokenStart) {
  const int before = current;
  SkipBlank();
  tokenStart = current;
  const int token = current < end ? ReadToken() : LumoToken::None;
  // The extra 1 makes a token without length count too, so that MaxSteps also bounds repeated
  // reading at one place: two blanks and "12" cost 5.
  steps += current - before + 1;
  return token;
}

int LumoContext::ReadToken() {
  const std::uint8_t character = code.GetByte(current);
  const std::uint8_t next = PeekNext();
  // Comes before the names, which may begin with the same letter. The letter goes into the token's
  // low byte, where LumoLevel::OnVariable takes it out again.
  if (LumoChar::Is(character, LumoChar::Variable) && next == '[') {
    current += 2;
    return LumoToken::Variable | character;
  }
  if (character == '.' && LumoChar::Is(next, LumoChar::NameHead)) return ReadMethod();
  if (LumoChar::Is(character, LumoChar::NameHead)) return ReadName();
  if (LumoChar::Is(character, LumoChar::Number)) {
    SkipClass(LumoChar::Number);
    return LumoToken::Number;
  }
  if (character == '"' || character == '\'') return ReadString();
  if (LumoChar::Is(character, LumoChar::Separator)) {
    ++current;
    return LumoToken::Separator | character;
  }
  if (LumoChar::Is(character, LumoChar::Operator1)) return ReadOperator(next);
  return LumoToken::None;
}

int LumoContext::ReadName() {
  const int nameStart = current;
  SkipClass(LumoChar::NameBody);
  if (IsEqual(nameStart, current, "if")) return LumoToken::If;
  if (IsEqual(nameStart, current, "else")) return LumoToken::Else;
  if (IsEqual(nameStart, current, "return")) return LumoToken::Return;
  // The bracket must follow at once and is read with the name: "Blur(" is a function whose name
  // ends at current - 1, "Blur (" a keyword.
  return SkipChar('(') ? LumoToken::Function : LumoToken::Keyword;
}

int LumoContext::ReadMethod() {
  ++current;
  SkipClass(LumoChar::NameBody);
  return SkipChar('(') ? LumoToken::Method : LumoToken::Error;
}

// Only the quote that opened the text closes it, so the other kind can stand inside; there is no
// escape character.
int LumoContext::ReadString() {
  const char16_t quote = code.GetChar(current);
  do {
    if (++current >= end) return LumoToken::Error;
  } while (code.GetChar(current) != quote);
  ++current;
  return LumoToken::String;
}

int LumoContext::ReadOperator(std::uint8_t next) {
  const std::uint8_t first = code.GetByte(current);
  // Tries two characters first, so that "<=" isn't read as "<"; without a match one is given back.
  current += 2;
  switch (first << 8 | next) {
    case '!' << 8 | '=':
      return LumoToken::NE;
    case '&' << 8 | '&':
      return LumoToken::AA;
    case '+' << 8 | '=':
      return LumoToken::AddE;
    case '-' << 8 | '=':
      return LumoToken::SubE;
    case '<' << 8 | '<':
      return LumoToken::BSL;
    case '<' << 8 | '=':
      return LumoToken::RE;
    case '=' << 8 | '=':
      return LumoToken::EE;
    case '>' << 8 | '=':
      return LumoToken::LE;
    case '>' << 8 | '>':
      return LumoToken::BSR;
    case '|' << 8 | '|':
      return LumoToken::OO;
  }
  --current;
  switch (first) {
    case '!':
      return LumoToken::N;
    case '%':
      return LumoToken::Mod;
    case '&':
      return LumoToken::And;
    case '*':
      return LumoToken::Mul;
    case '+':
      return LumoToken::Add;
    case '-':
      return LumoToken::Sub;
    case '/':
      return LumoToken::Div;
    // Mind the names: "<" gives R and ">" gives L, as "<=" gives RE and ">=" gives LE.
    case '<':
      return LumoToken::R;
    case '=':
      return LumoToken::E;
    case '>':
      return LumoToken::L;
    case '^':
      return LumoToken::Xor;
    case '|':
      return LumoToken::Or;
    default:
      return LumoToken::Not;
  }
}

void LumoContext::SkipClass(int classes) {
  while (current < end && LumoChar::Is(code.GetByte(current), classes)) ++current;
}

void LumoContext::SkipBlank() {
  for (; current < end; ++current) {
    const std::uint8_t character = code.GetByte(current);
    if (character == '/') {
      const std::uint8_t next = PeekNext();
      if (next == '*') {
        current += 2;
        while (current < end && !(code.GetByte(current) == '*' && PeekNext() == '/')) ++current;
        // Onto the "/" that closes the comment; the loop then steps past it. After an open comment
        // this runs beyond the end, which the last line puts right.
        ++current;
      } else if (next == '/') {
        while (current < end && code.GetByte(current) != '\n') ++current;
      } else {
        return;
      }
    } else if (character != ' ' && character != '\t' && character != '\n' && character != '\r') {
      return;
    }
  }
  current = end;
}

// A nest of 1 means that the opening bracket has been read. With 0 it is still ahead, and what
// stands before it, such as the condition of an "else if", is skipped too. Brackets in comments
// don't count.
bool LumoContext::SkipBlock(std::uint8_t open, std::uint8_t close, int nest) {
  for (SkipBlank(); current < end; SkipBlank()) {
    const std::uint8_t character = code.GetByte(current++);
    if (character == open) ++nest;
    if (character == close && --nest == 0) break;
  }
  return nest == 0;
}

bool LumoContext::SkipChar(char16_t character) {
  if (current >= end || code.GetChar(current) != character) return false;
  ++current;
  return true;
}

bool LumoContext::IsEqual(int from, int to, std::string_view text) const {
  if (from < 0 || to > end || to - from != static_cast<int>(text.size())) return false;
  for (const char character : text) {
    if (code.GetByte(from++) != static_cast<std::uint8_t>(character)) return false;
  }
  return true;
}
