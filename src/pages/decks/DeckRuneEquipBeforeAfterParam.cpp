/*
 * Fills one line of the rune page with a card's status and what its runes give to it before and
 * after a change. SetParam works out a flat gain and a rate for both sets of runes, writes two
 * groups of texts and shows only the group for the current mode. ShowChange writes each pair of
 * texts, and a plus or minus icon sums up the line.
 */
#include "pages/decks/DeckRuneEquipBeforeAfterParam.h"

#include "cards/status/CardStatus.h"
#include "data/EnumExtensions.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckMembers.h"
#include "game/items/RuneManager.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(DeckRuneEquipBeforeAfterParam, txt_StatusName, go_DeckParas, txt_CardPureStatus, txt_BeforeRune,
                 txt_AfterRune, go_PresetParas, txt_PresetBeforeRune, txt_PresetAfterRune, txt_PresetBeforeRuneRate,
                 txt_PresetAfterRuneRate, img_IconPlus, img_IconMinus, statusType)

namespace {

// The new one is seen where it differs.
void ShowChange(const engine::Ref<engine::Text>& before, const engine::Ref<engine::Text>& after, StatusType type,
                int32_t was, int32_t is) {
  const auto text = [type](int32_t value) { return DeckMemberCards::StatusText(type, value); };
  SetText(before, text(was));
  // The comparison picks the wording: text 1 for a fall, text 0 otherwise.
  SetText(after, Words("chara_detail_rune_equip", is < was, text(is)));
  Show(after, is != was);
}

} // namespace

void DeckRuneEquipBeforeAfterParam::SetParam(const DeckMemberCards& cards, std::span<const int64_t> before,
                                             std::span<const int64_t> after, bool isDeckMode) {
  const RuneManager& manager = *RuneManager::instance();
  const int32_t own = cards.Status(statusType);
  const bool isMain = CardStatus::IsMain(statusType);
  const auto rate = [&](std::span<const int64_t> runes) {
    return manager.GetRuneEffectStatus(runes, statusType, ItemRuneEffectType::ParamRate);
  };
  const auto flat = [&](std::span<const int64_t> runes) {
    return isMain ? manager.GetRuneStatus(own, runes, statusType) : 0; // the others are rates themselves
  };
  const int32_t was = flat(before), is = flat(after), rateWas = rate(before), rateIs = rate(after);
  SetText(txt_StatusName, EnumExtensions::ToNameString(statusType));
  SetText(txt_CardPureStatus, DeckMemberCards::StatusText(statusType, own));
  ShowChange(txt_BeforeRune, txt_AfterRune, statusType, isMain ? was : rateWas, isMain ? is : rateIs);
  // Without a deck the card's own value says little: there the rate stands beside what it comes to.
  Show(go_DeckParas, isDeckMode);
  Show(go_PresetParas, !isDeckMode);
  // Hp and CriticalHitRate only choose a way of writing here: the gain is written as Hp is and the
  // rate as CriticalHitRate is, whatever statusType is.
  ShowChange(txt_PresetBeforeRune, txt_PresetAfterRune, StatusType::Hp, was, is);
  Show(txt_PresetBeforeRune, isMain);
  ShowChange(txt_PresetBeforeRuneRate, txt_PresetAfterRuneRate, StatusType::CriticalHitRate, rateWas, rateIs);
  const bool isRateShown = !isMain || !isDeckMode;
  // A rise wins when the two disagree: with a gain from 100 to 120 and a rate from 5 to 3, only
  // the plus is seen. In deck mode a main status is judged by its gain alone.
  const bool isRisen = is > was || (isRateShown && rateIs > rateWas);
  Show(img_IconPlus, isRisen);
  Show(img_IconMinus, !isRisen && (is < was || (isRateShown && rateIs < rateWas)));
}
