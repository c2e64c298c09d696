/*
 * Wraps one letter of a text, then the whole of it, in the designers' formats, and hands the
 * result to a text widget. The letter has to come first, since its index counts places in the bare
 * text, without any tags.
 */
#include "game/gacha/QuorinTextProcess.h"

#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"

namespace {

bool IsFirstHalf(char16_t unit) {
  return unit >= 0xD800 && unit < 0xDC00;
}
bool IsSecondHalf(char16_t unit) {
  return unit >= 0xDC00 && unit < 0xE000;
}

// Places count 16-bit units, from the end below 0. Of a letter that takes two of them both are meant.
std::string SetOffLetter(const std::string& text, const std::string& format, int32_t index) {
  const std::u16string units = engine::ToUtf16(text);
  // Of three units, index -1 means place 2 and -3 means place 0; -4 falls outside and leaves the
  // text as it is.
  const int64_t place = index < 0 ? index + int64_t(units.size()) : index;
  if (place < 0 || place >= int64_t(units.size())) return text;
  auto start = size_t(place);
  // Steps back to the start of a surrogate pair, as half of one can't be turned into valid UTF-8.
  if (start > 0 && IsSecondHalf(units[start]) && IsFirstHalf(units[start - 1])) start--;
  const size_t length = IsFirstHalf(units[start]) && start + 1 < units.size() ? 2 : 1;
  return engine::ToUtf8(units.substr(0, start)) + engine::Format(format, engine::ToUtf8(units.substr(start, length))) +
         engine::ToUtf8(units.substr(start + length));
}

} // namespace

std::string QuorinTextProcess::Process(const GachaSettings::TextProcess& process, const std::string& text) {
  if (text.empty()) return text;
  const std::string shown =
      process.charFormat.empty() ? text : SetOffLetter(text, process.charFormat, process.charIndex);
  return process.stringFormat.empty() ? shown : engine::Format(process.stringFormat, shown);
}

void QuorinTextProcess::Set(const GachaSettings::TextProcess& process, const engine::Ref<engine::Text>& widget,
                            const std::string& text) {
  if (!widget) return;
  // Without rich text the tags from the formats would be shown as letters.
  widget->SetRichText(true);
  widget->SetText(Process(process, text));
}
