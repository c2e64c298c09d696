/*
 * Turns a written line into the syllables that a voice says. UtteranceOf takes out marks, then
 * FirstWord reads the run of kana at the beginning through SyllablesOf and adds signs that depend
 * on the punctuation. When that gives nothing, a sound from the cast that fits the face takes its
 * place. An empty answer means that nothing is heard.
 */
#include "Utterance.h"

#include <algorithm>
#include <optional>

#include "StoryMarks.h"
#include "engine/text/Utf.h"

namespace {

using Syllables = std::vector<std::string>;

constexpr std::u16string_view vowels = u"aiueo";

// The consonant of each row of kana, whose signs come in the order of the vowels.
constexpr std::pair<std::string_view, std::u16string_view> rows[] = {
    {"", u"あいうえお"},  {"k", u"かきくけこ"}, {"s", u"さしすせそ"}, {"t", u"たちつてと"}, {"n", u"なにぬねの"},
    {"h", u"はひふへほ"}, {"m", u"まみむめも"}, {"r", u"らりるれろ"}, {"g", u"がぎぐげご"}, {"z", u"ざじずぜぞ"},
    {"d", u"だぢづでど"}, {"b", u"ばびぶべぼ"}, {"p", u"ぱぴぷぺぽ"},
};
// Asked before the rows, whose rule would make si of し and tu of つ.
constexpr std::pair<char16_t, std::string_view> others[] = {
    {u'や', "ya"},  {u'ゆ', "yu"},  {u'よ', "yo"}, {u'わ', "wa"}, {u'を', "o"},  {u'ん', "n"},  {u'し', "shi"},
    {u'ち', "chi"}, {u'つ', "tsu"}, {u'ふ', "fu"}, {u'じ', "ji"}, {u'ぢ', "ji"}, {u'づ', "zu"},
};
// The spaces put the three small signs at 0, 2 and 4, so that half the place picks the vowel from
// "auo".
constexpr std::u16string_view smallYs = u"ゃ ゅ ょ", openVowels = u"ぁぃぅぇぉ";

bool IsKana(char16_t sign) {
  return (sign >= u'ぁ' && sign <= u'ん') || (sign >= u'ァ' && sign <= u'ヶ') || sign == u'ー' || sign == u'〜';
}

std::string SoundOf(char16_t kana) {
  const auto other = std::ranges::find(others, kana, &std::pair<char16_t, std::string_view>::first);
  if (other != std::end(others)) return std::string(other->second);
  for (const auto& [consonant, signs] : rows) {
    const size_t vowel = signs.find(kana);
    if (vowel != signs.npos) return std::string(consonant) + char(vowels[vowel]);
  }
  return "";
}

bool IsVowel(char letter) {
  return vowels.find(char16_t(letter)) != vowels.npos;
}

// Nothing when a sign can't be spoken.
std::optional<Syllables> SyllablesOf(std::u16string_view text) {
  Syllables said;
  for (size_t at = 0; at < text.size(); at++) {
    const char16_t sign = text[at];
    const char16_t kana = sign >= u'ァ' && sign <= u'ヶ' ? char16_t(sign - 96) : sign; // the same sign, less angular
    if (sign == u'ー' || sign == u'〜') {
      if (!said.empty()) said.back() += "-";
    } else if (kana == u'っ') {
      said.push_back("'");
    } else if (const size_t small = smallYs.find(kana);
               small != smallYs.npos && !said.empty() && said.back().ends_with('i')) {
      std::string& last = said.back();
      // With ゃ behind it, ki loses its i and becomes kya, while shi becomes sha without a y.
      last.pop_back();
      if (last != "sh" && last != "ch" && last != "j") last += "y";
      last += "auo"[small / 2];
    } else if (const size_t open = openVowels.find(kana);
               open != openVowels.npos && !said.empty() && IsVowel(said.back().back())) {
      std::string& last = said.back();
      const char vowel = char(vowels[open]);
      // ふぁ turns fu into fa, while まぁ only lengthens ma to ma-.
      if (last.size() > 1 && last.back() != vowel) {
        last.back() = vowel;
      } else {
        last += "-";
      }
    } else if (std::string sound = SoundOf(kana); !sound.empty()) {
      // As a particle it is spoken differently: わたしは ends in wa. With fewer than two signs before
      // it, as in はは, it stays ha.
      if (kana == u'は' && at + 1 == text.size() && at > 1) sound = "wa";
      // A repeated vowel lengthens the syllable once: ああ is "a-", and あああ is "a- a".
      const bool isLonger = !said.empty() && sound.size() == 1 && IsVowel(sound[0]) && said.back().ends_with(sound);
      const bool isLong = !said.empty() && said.back().ends_with('-');
      if (isLonger && !isLong) {
        said.back() += "-";
      } else {
        said.push_back(sound);
      }
    } else {
      return std::nullopt;
    }
  }
  return said;
}

// The word that a line begins with, as it is spoken.
std::string FirstWord(std::u16string_view plain) {
  constexpr std::u16string_view quiet = u"…「—♪ 　", ends = u"。、！？…";
  const size_t start = plain.find_first_not_of(quiet);
  if (start == plain.npos) return "";
  size_t end = start;
  while (end < plain.size() && IsKana(plain[end])) end++;
  const std::optional<Syllables> read = SyllablesOf(plain.substr(start, end - start));
  if (!read || read->empty()) return "";
  // The end of the text counts as a full stop.
  const char16_t sign = end < plain.size() ? plain[end] : u'。';
  const bool isWhole = ends.find(sign) != ends.npos;
  Syllables said = *read;
  // A whole word may have nine syllables, but only seven when other signs, such as kanji, follow
  // it.
  if (said.size() > 9 || (said.size() > 7 && !isWhole)) return "";
  said.erase(said.begin(), std::ranges::find_if(said, [](const std::string& each) { return each != "'"; }));
  // Before other signs it is only a beginning: one syllable alone would be a stammer.
  if (said.empty() || (said.size() == 1 && !isWhole)) return "";

  // はい！ gives "ha^ i", はい？ gives "ha i/" and …はい。 gives "ha i_". The first case that fits wins, so
  // …はい？ gets no _.
  std::string& last = said.back();
  if (sign == u'？') {
    if (last != "'") last += "/";
  } else if (sign == u'！') {
    said.front() += "^";
  } else if (plain.starts_with(u'…') && last != "'") {
    last += "_";
  }
  std::string all;
  for (const std::string& each : said) all += (all.empty() ? "" : " ") + each;
  return all;
}

} // namespace

std::string UtteranceOf(const StoryCast& cast, std::string_view speaker, std::string_view face, std::string_view text) {
  const StoryCast::Person* person = cast.FindPerson(speaker);
  if (!person || person->voice.empty()) return "";
  // The ruby marks go, but the words between them stay and are read.
  std::string spoken = WithoutMarks(text, {"ruby=", "/ruby", "e="});
  spoken.erase(0, std::min(spoken.find_first_not_of('#'), spoken.size()));
  const std::u16string plain = engine::ToUtf16(spoken);
  if (plain.find_first_not_of(u"…。、！？「」—♪ 　") == plain.npos) return "";
  if (std::string word = FirstWord(plain); !word.empty()) return word;

  // The speaker's own sounds for the face come first, then anybody's for that face, then anybody's
  // for Normal. The length of the line picks one, so the same line gets the same sound each time:
  // 14 signs and 4 sounds give the one at index 2.
  for (const auto& [from, wanted] :
       {std::pair(&person->says, face), {&cast.anybody, face}, {&cast.anybody, "Normal"}}) {
    const auto sounds = from->find(wanted);
    if (sounds != from->end()) return sounds->second[plain.size() % sounds->second.size()];
  }
  return "";
}
