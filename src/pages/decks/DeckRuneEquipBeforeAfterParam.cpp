#include "pages/decks/DeckRuneEquipBeforeAfterParam.h"

#include "data/EnumExtensions.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckMembers.h"
#include "game/items/RuneManager.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(DeckRuneEquipBeforeAfterParam, txt_StatusName, txt_CardPureStatus, txt_BeforeRune, txt_AfterRune,
                 img_IconPlus, img_IconMinus, statusType)

void DeckRuneEquipBeforeAfterParam::SetParam(const DeckMemberCards& cards, std::span<const int64_t> before,
                                             std::span<const int64_t> after) {
  const int32_t own = cards.Status(statusType);
  const auto gain = [&](std::span<const int64_t> runes) {
    const RuneManager& manager = *RuneManager::instance();
    return DeckMemberCards::IsMainStatus(statusType)
               ? manager.GetRuneStatus(own, runes, statusType)
               : manager.GetRuneEffectStatus(runes, statusType, ItemRuneEffectType::ParamRate);
  };
  const int32_t was = gain(before), is = gain(after);
  const auto text = [&](int32_t value) { return "+" + DeckMemberCards::StatusText(statusType, value); };
  SetText(txt_StatusName, EnumExtensions::ToNameString(statusType));
  SetText(txt_CardPureStatus, DeckMemberCards::StatusText(statusType, own));
  SetText(txt_BeforeRune, text(was));
  SetText(txt_AfterRune, is == was ? text(is) : Words("chara_detail_rune_equip", is < was, text(is)));
  Show(img_IconPlus, is > was);
  Show(img_IconMinus, is < was);
}
