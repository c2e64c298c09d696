/*
 * Looks characters up by name, voice category and released battle cards, leaving the matching of
 * typed text to KanaSearch.
 */
#include "cards/CharaUtility.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/KanaSearch.h"

std::string CharaUtility::GetFilterCharacterName(std::string_view name) {
  std::string plain = KanaSearch::WithoutBlanks(name);
  constexpr std::string_view u = "う";
  for (const std::string_view foreign : {"ゔ", "う\"", "ヴ"}) {
    // The search goes on behind the letter just written, so うﾞ typed with two quotation marks
    // loses only the first one.
    for (size_t at = 0; (at = plain.find(foreign, at)) != std::string::npos; at += u.size()) {
      plain.replace(at, foreign.size(), u);
    }
  }
  return plain;
}

Found<CharaVoiceSettingsRow> CharaUtility::GetVoiceSetting(int32_t voice_category_id) {
  // The rounded category goes first: 23456 asks for 20000, and for 23456 itself only if that has
  // no row.
  const auto general = CharaVoiceSettingsContainer::Find(voice_category_id - voice_category_id % 10000);
  return general ? general : CharaVoiceSettingsContainer::Find(voice_category_id);
}

bool CharaUtility::IsSetCPUChara(int32_t charaID) {
  return std::ranges::any_of(CardManager::instance()->battleCards().list, [&](const auto& card) {
    return card.value->data()->charaid == charaID && CardUtility::IsValidCardInfo(*card.value);
  });
}

bool CharaUtility::IsFilterName(std::string_view filter_name, const CharaRow* chara_item) {
  if (!chara_item) return false;
  return filter_name.empty() || KanaSearch::IsMatch(filter_name, chara_item->kana, chara_item->name);
}
