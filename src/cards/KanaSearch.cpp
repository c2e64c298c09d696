/*
 * Makes Japanese text comparable by bringing both sides into composed hiragana before searching.
 * IsMatch removes blanks from the word and from what it is compared with, then tries the reading,
 * the name and the aliases from the settings.
 */
#include "cards/KanaSearch.h"

#include <algorithm>

#include <unicode/unorm2.h>

#include "engine/text/Utf.h"
#include "settings/OutGameSettings.h"

namespace {

// Katakana as hiragana, a letter and its mark as one.
std::u16string Folded(std::string_view text) {
  std::u16string folded = engine::ToUtf16(text);
  UErrorCode error = U_ZERO_ERROR;
  const UNormalizer2* composer = unorm2_getNFCInstance(&error);
  std::u16string composed(folded.size() * 3, u'\0'); // no text grows more
  const int32_t length = unorm2_normalize(composer, folded.data(), static_cast<int32_t>(folded.size()), composed.data(),
                                          static_cast<int32_t>(composed.size()), &error);
  // If composing fails, the text goes on uncomposed and its katakana is still turned.
  if (U_SUCCESS(error)) folded = composed.substr(0, length);
  // The two alphabets lie 0x60 apart in the same order: カ (0x30AB) becomes か (0x304B). Signs
  // outside the range, such as ー, stay.
  constexpr char16_t first = u'ァ', last = u'ヶ', step = u'ァ' - u'ぁ';
  for (char16_t& unit : folded) {
    if (unit >= first && unit <= last) unit -= step;
  }
  return folded;
}

} // namespace

bool KanaSearch::Contains(std::string_view text, std::string_view word) {
  return Folded(text).find(Folded(word)) != std::u16string::npos;
}

std::string KanaSearch::ToHiragana(std::string_view text) {
  return engine::ToUtf8(Folded(text));
}

std::string KanaSearch::WithoutBlanks(std::string_view text) {
  std::string rest(text);
  for (const std::string_view blank : {" ", "　"}) {
    // The position stays after an erase, so blanks in a row all go.
    for (size_t at = 0; (at = rest.find(blank, at)) != std::string::npos;) rest.erase(at, blank.size());
  }
  return rest;
}

bool KanaSearch::IsMatch(std::string_view word, std::string_view kana, std::string_view name) {
  const std::string plain = WithoutBlanks(word);
  // The name is compared as written, unlike the reading: a word in hiragana doesn't find a
  // katakana name here.
  if (Contains(WithoutBlanks(kana), plain) || WithoutBlanks(name).find(plain) != std::string::npos) return true;
  return std::ranges::any_of(OutGameSettings::Current().miscSettings.AliasNames, [&](const auto& other) {
    return other.alias == kana && Contains(WithoutBlanks(other.name), plain);
  });
}
