#pragma once

#include <cstdint>
#include <string_view>

#include "core/text/VariousCodeReader.h"

// Where the reading of one script stands: the text, the stretch of it that counts, and the next character. It splits
// the text into tokens each time it is read; nothing is kept of them.
struct LumoContext {
  VariousCodeReader code;
  int start = 0;
  int end = 0;
  int current = 0;
  // Where the next run resumes; below 0 when the script is not suspended.
  int startPoint = -1;
  // The script was suspended within a "return": only the rest of that runs.
  bool isReturning = false;
  // 0, the first error of the run (below 0), or the LumoCallback that the host is running.
  int errorCode = 0;
  // Characters read as tokens by this run, those read twice included.
  int steps = 0;

  void Setup(int start, int end);
  void Clear() { *this = LumoContext(); }

  // Reads the token at the current index or after the blanks there; None at the end of the text, and without moving at
  // a character that means nothing.
  int GetToken(int& tokenStart);

  // Blanks and comments.
  void SkipBlank();
  // Skips to where as many blocks are closed as were opened, nest of them before; false when the text ends earlier.
  // Brackets inside texts count too.
  bool SkipBlock(std::uint8_t open, std::uint8_t close, int nest);
  bool SkipChar(char16_t character);

  // Whether the code from start to end spells the text.
  bool IsEqual(int start, int end, std::string_view text) const;

 private:
  int ReadToken();
  int ReadName();
  int ReadMethod();
  int ReadString();
  int ReadOperator(std::uint8_t next);
  void SkipClass(int classes);
  // The character after the current one, 0 at the end.
  std::uint8_t PeekNext() const { return end - current > 1 ? code.GetByte(current + 1) : 0; }
};
