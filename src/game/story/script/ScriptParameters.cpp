/*
 * Reads the parameters of script commands from text; the result tells whether the text could be
 * read, so that a row with a bad one can be left out.
 */
#include "game/story/script/ScriptParameters.h"

#include "data/utility/Utility.h"
#include "engine/text/Replace.h"
#include "engine/text/Strings.h"

namespace ScriptParameters {

bool ReadWhole(std::string_view text, int32_t& value) {
  const auto number = engine::ParseInt(text);
  value = number.value_or(0);
  return number.has_value();
}

bool ReadNumber(std::string_view text, float& value) {
  // Commas are dropped wherever they stand, so "1,5" is 15.
  const auto number = engine::ParseFloat(engine::Replace(std::string(text), ",", "")); // "1,000"
  value = number.value_or(0);
  return number.has_value();
}

bool ReadTruth(std::string_view text, bool& value) {
  const std::string_view word = engine::Trim(text);
  value = engine::EqualsIgnoreCase(word, "true");
  // "false" reads well and gives false; a word such as "yes" fails.
  return value || engine::EqualsIgnoreCase(word, "false");
}

bool ReadVector(std::string_view text, engine::Vector3& value) {
  return Utility::TryParseVector(text, value);
}

bool Mentions(std::string_view text, std::string_view word) {
  return text.find(word) != text.npos;
}

} // namespace ScriptParameters
