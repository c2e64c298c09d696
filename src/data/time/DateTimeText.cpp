#include "data/time/DateTimeText.h"

#include <stdexcept>

#include "core/text/Characters.h"

bool TryParseDateTime(std::string_view text, engine::DateTime& time) {
  int32_t parts[6] = {0, 0, 0, 0, 0, 0};
  size_t at = 0, count = 0;
  while (count < std::size(parts) && at < text.size() && engine::IsDigit(text[at])) {
    parts[count++] = ReadDigits<int32_t>(text, at);
    if (at < text.size()) at++;
  }
  if (count < 3 || at < text.size()) return false;
  try {
    time = engine::DateTime(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]);
    return true;
  } catch (const std::out_of_range&) {
    return false;
  }
}
