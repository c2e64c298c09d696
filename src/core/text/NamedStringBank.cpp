/*
 * Keeps texts by name and hands them to the named formatter, with options applied on the way. The
 * static setters turn numbers into text first and all end in the one dictionary. On creation the
 * bank offers itself as the shared converter, and on deletion it withdraws.
 */
#include "core/text/NamedStringBank.h"

#include <cstdlib>

#include "core/text/AsciiString.h"
#include "core/text/Extension.h"
#include "engine/text/Numbers.h"
#include "engine/text/Utf.h"

namespace {

// Each run of digits for itself, from its right end.
void GroupDigits(std::string& text) {
  int digits = 0;
  for (size_t i = text.size(); i-- > 0;) {
    digits = engine::IsDigit(text[i]) ? digits + 1 : 0;
    // Inserting to the right of i moves only characters already visited. In 1234567 the fourth and
    // the seventh digit from the right each get a comma behind them, which gives 1,234,567.
    if (digits > 3 && digits % 3 == 1) text.insert(i + 1, 1, ',');
  }
}

// Reads the pad character and the width behind the P at the position, and moves to the last character of these.
void Pad(std::string& text, std::string_view option, int& position) {
  size_t next = position + 1;
  if (next >= option.size()) return;
  std::string padding, padCharacter;
  engine::AppendUtf8(padCharacter, engine::NextCharacter(option, next));
  position = static_cast<int>(next);
  const int64_t width = Extension::ParseInt(option, position);
  // ParseInt stops behind the width, but the caller's loop adds one itself, so the position goes
  // back to the last character used.
  position--;
  // The width counts 16-bit units. P05 turns 42 into 00042, and a text that is already wide enough
  // stays.
  for (auto i = static_cast<int64_t>(engine::Utf16Length(text)); i < std::abs(width); i++) padding += padCharacter;
  text.insert(width > 0 ? 0 : text.size(), padding);
}

} // namespace

void NamedStringBank::Set(std::string_view name, std::string_view text) {
  if (isValid()) instance()->dictionary_.SetItem(name, std::string(text));
}

void NamedStringBank::Set(std::string_view name, int value, int digitCount, char padChar) {
  Set(name, AsciiString(value, digitCount, padChar).ToString());
}

void NamedStringBank::Set(std::string_view name, int64_t value) {
  Set(name, engine::ToText(value));
}

void NamedStringBank::Set(std::string_view name, double value) {
  Set(name, engine::ToText(value));
}

void NamedStringBank::Remove(std::string_view name) {
  if (isValid()) instance()->dictionary_.Remove(name);
}

void NamedStringBank::OnSCreate() {
  // A converter set earlier keeps its place; OnSDelete likewise clears the pointer only if it is
  // this bank's.
  if (!StringNamedFormat::converter) StringNamedFormat::converter = this;
  dictionary_.list.SetCapacity(32);
}

void NamedStringBank::OnSDelete() {
  if (StringNamedFormat::converter == this) StringNamedFormat::converter = nullptr;
}

std::optional<std::string> NamedStringBank::FormatNameToString(std::string_view name, std::string_view option) {
  std::string* value = dictionary_.Find(name);
  if (!value) return std::nullopt;
  ProcessOption(*value, option);
  return *value;
}

// Letters work from left to right on the result so far: P08N turns 1234 into 00001234 and then
// 00,001,234, while NP08 gives 0001,234.
void NamedStringBank::ProcessOption(std::string& value, std::string_view option) {
  for (int i = 0; i < static_cast<int>(option.size()); i++) {
    switch (option[i]) {
      case 'N':
        GroupDigits(value);
        break;
      case 'P':
        Pad(value, option, i);
        break;
      default:
        ProcessOption(value, option, i);
    }
  }
}
