/*
 * Judges pairs of neighboring characters by sets and code ranges, without any state.
 * MayBreakBetween lets a line end beside a blank or a character that stands alone, unless a set
 * forbids it. EndsPhrase doesn't ask beginsNoLine: は before 。 ends a phrase, though no line may
 * break there.
 */
#include "engine/text/LineBreaks.h"

#include <string_view>

namespace engine {
namespace {

constexpr std::u32string_view beginsNoLine =
    U",.:;/?!)]}»’”…‥‐–‼⁇⁈⁉"
    U"、。，．：；？！）］｝｠〕〉》」』】〙〗〟・゠〜～ーゝゞ々〻"
    U"ぁぃぅぇぉっゃゅょゎゕゖ゚ァィゥェォッャュョヮヵヶㇰㇱㇲㇳㇴㇵㇶㇷㇸㇹㇺㇻㇼㇽㇾㇿ";
constexpr std::u32string_view endsNoLine = U"([{«‘“—（［｛｟〔〈《「『【〘〖〝〳〴〵";

bool IsIn(std::u32string_view set, char32_t character) {
  return set.find(character) != set.npos;
}

// Kana, ideographs, full-width forms and the like are no parts of words.
bool StandsAlone(char32_t character) {
  // Surrogates, from 0xD800, are left out, so a pair in 16-bit units is not parted.
  return IsBlank(character) || (character >= 0x2E80 && character < 0xD800) ||
         (character >= 0xF900 && character < 0xFB00) || (character >= 0xFE30 && character < 0xFE50) ||
         (character >= 0xFF00 && character < 0xFFF0) || character >= 0x1F000;
}

bool IsHiragana(char32_t character) {
  return character >= 0x3041 && character <= 0x3096;
}

} // namespace

bool EndsPhrase(char32_t before, char32_t next) {
  constexpr std::u32string_view ends = U" \t\u3000\n、。，．！？!?…）」』】〉》", politePrefixes = U"おご";
  if (IsIn(ends, before) || IsIn(endsNoLine, next) || before == U'を') return true;
  // 私は学校 parts behind は, while お茶 stays whole.
  return IsHiragana(before) && !IsHiragana(next) && !IsIn(politePrefixes, before);
}

bool MayBreakBetween(char32_t before, char32_t next) {
  if (before == '\n') return true;
  return (StandsAlone(before) || StandsAlone(next)) && !IsIn(beginsNoLine, next) && !IsIn(endsNoLine, before);
}

char32_t ClosingOf(char32_t bracket) {
  // Both strings must keep the same order, as the index in one picks from the other.
  constexpr std::u32string_view opening = U"（［「『【〈《", closing = U"）］」』】〉》";
  const size_t kind = opening.find(bracket);
  return kind == opening.npos ? 0 : closing[kind];
}

} // namespace engine
