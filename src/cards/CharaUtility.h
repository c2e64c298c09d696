#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/tables/CharaTables.h"

// Small questions about characters that many screens have.
namespace CharaUtility {

// Names as they are compared: without blanks and without foreign letters.
std::string GetFilterCharacterName(std::string_view name);
// Of the category, or of the thousands that it belongs to; null when there is none.
Found<CharaVoiceSettingsRow> GetVoiceSetting(int32_t voice_category_id);
// Some battle card of the character has been released.
bool IsSetCPUChara(int32_t charaID);
// A player who types this may mean that character. An empty text means anybody.
bool IsFilterName(std::string_view filter_name, const CharaRow* chara_item);

} // namespace CharaUtility
