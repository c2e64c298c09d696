/*
 * Fills one team panel either from a deck, with the HP and SP kept from its fights, or from a
 * battle log, which gets no gauges. Both ways go slot by slot: icons and first skills for the
 * battle card and two assists, then ShowState for the gauges and the mark of the dead. The widget
 * lists may be shorter than the team, so each access by slot is checked first.
 */
#include "pages/recapture/RecaptureBattleDeckInfo.h"

#include <algorithm>

#include "cards/info/CardInfos.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckMembers.h"
#include "game/decks/UserDeckCards.h"
#include "records/data/GuildBattles.h"
#include "records/player/Cards.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsChara.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/SkillIcon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(RecaptureBattleDeckInfo, txt_AllPower, icon_BattleSlots, icon_Assist01Slots, icon_Assist02Slots,
                 go_TeamLabels, go_Dead, go_HpGauge, go_SpGauge, img_HpGauge, img_SpGauge)

namespace {

// A card id of 0 stands for an empty slot.
void ShowCard(const std::vector<engine::Ref<CharaIcon>>& icons, size_t slot, int32_t cardid, RewardType type,
              int32_t limitBreaks) {
  if (slot >= icons.size() || !icons[slot]) return;
  cardid != 0 ? icons[slot]->LoadImage(cardid, type, limitBreaks, nullptr) : icons[slot]->ShowEmptyIcon();
}

void ShowFirstSkill(const std::vector<engine::Ref<CharaIcon>>& icons, size_t slot, const ICardInfo* card) {
  const auto* part = slot < icons.size() && icons[slot] ? icons[slot]->icon().chara.Get() : nullptr;
  // A null card is passed on rather than skipped, so the skill icon is told about empty slots too.
  if (part && part->cmp_SkillIcon) part->cmp_SkillIcon->LoadFirstSkill(card);
}

} // namespace

void RecaptureBattleDeckInfo::SetupDeck(const proto::UserDeckInfo& deckInfo) {
  const auto selected = size_t(DeckManager::instance()->selectDeckIndex());
  // The label follows the selection in DeckManager, not the deck that was passed in.
  for (size_t i = 0; i < go_TeamLabels.size(); i++) Show(go_TeamLabels[i], i == selected);
  SetNumber(txt_AllPower, UserDeckInfoEx::GetTotal(deckInfo));
  // Both levels are checked here because keeps[0].keep[0] is read below without another test.
  const bool hasFought = !deckInfo.keeps.empty() && !deckInfo.keeps[0].keep.empty();
  const bool isLent = UserDeckInfoEx::IsRental(deckInfo);
  const auto members = MembersOf(deckInfo);
  for (size_t slot = 0, place = 0; slot < members.size(); slot++) { // what is kept counts only those who are there
    const DeckMemberCards& member = members[slot];
    const auto show = [&](const auto& icons, const auto& card, RewardType type) {
      const int32_t cardid = card ? card->cardId() : 0;
      // For a lent team the limit breaks stay Unknown and no skill card is passed, instead of a
      // count looked up by card id.
      ShowCard(icons, slot, cardid, type, isLent ? CharaIcon::Unknown : CharaIcon::GetLimitBreakCount(cardid));
      ShowFirstSkill(icons, slot, isLent ? nullptr : card.get());
    };
    show(icon_BattleSlots, member.battle, RewardType::BattleCard);
    show(icon_Assist01Slots, member.assists[0], RewardType::AssistCard);
    show(icon_Assist02Slots, member.assists[1], RewardType::AssistCard);
    if (!member.battle || !hasFought) {
      // A team that hasn't fought, or a slot without a battle card, gets full HP, empty SP and no
      // mark.
      ShowState(slot, true, false, 1, 0);
    } else {
      constexpr float fullSp = 3000;
      const auto& kept = deckInfo.keeps[0].keep[0].bprms;
      const auto state = std::ranges::find(kept, int32_t(place), &cache::BattleKeepBaseParamCache::idx);
      // A member that the kept list doesn't name counts as dead, like one with less than 1 HP.
      const bool isDead = state == kept.end() || state->nowhp < 1;
      // 450 HP left of 900 fills half the gauge; the lower limit of 1 prevents a division by zero.
      const float hp = isDead ? 0 : float(state->nowhp) / float(std::max(member.HpAtStart(), 1));
      ShowState(slot, true, isDead, hp,
                state == kept.end() || state->nowsp.empty() ? 0 : float(state->nowsp[0]) / fullSp);
    }
    // With battle cards in slots 0 and 2 only, slot 2 is place 1 and reads the record whose idx is
    // 1.
    if (member.battle) place++;
  }
}

void ShowWithoutStars(CharaIcon& icon, int32_t cardid, RewardType type) {
  // SetupLog passes nothing but a card id and type, so the limit breaks are Unknown and the rarity
  // part is switched off.
  icon.LoadImage(cardid, type, CharaIcon::Unknown, nullptr);
  if (icon.icon().rarity) icon.icon().rarity->SetVisble(false);
}

void RecaptureBattleDeckInfo::SetupLog(const proto::RecaptureBattleLogInfo& logInfo) {
  SetNumber(txt_AllPower, logInfo.deck_power);
  for (const auto& label : go_TeamLabels) Hide(label);
  // Goes by the panel's icons, not the logged slots, so icons beyond the end of the log are
  // handled too.
  for (size_t slot = 0; slot < icon_BattleSlots.size(); slot++) {
    const bool isThere = !logInfo.deck.empty() && slot < logInfo.deck[0].slots.size();
    const cache::CardDeckSimpleSlot member = isThere ? logInfo.deck[0].slots[slot] : cache::CardDeckSimpleSlot();
    // The list of assists may hold fewer than two; a missing one becomes 0 and so an empty icon.
    const auto assist = [&](size_t i) { return i < member.assist_cardids.size() ? member.assist_cardids[i] : 0; };
    const auto show = [slot](const auto& icons, int32_t cardid, RewardType type) {
      if (slot >= icons.size() || !icons[slot]) return;
      cardid != 0 ? ShowWithoutStars(*icons[slot], cardid, type) : icons[slot]->ShowEmptyIcon();
      ShowFirstSkill(icons, slot, nullptr);
    };
    show(icon_BattleSlots, member.battle_cardid, RewardType::BattleCard);
    show(icon_Assist01Slots, assist(0), RewardType::AssistCard);
    show(icon_Assist02Slots, assist(1), RewardType::AssistCard);
    ShowState(slot, false, false, 0, 0);
  }
}

// hp and sp are shares of a full gauge. Each list is checked on its own, so a panel may lack some
// of these parts, and hidden gauges are still given their fill.
void RecaptureBattleDeckInfo::ShowState(size_t slot, bool isShown, bool isDead, float hp, float sp) {
  if (slot < go_Dead.size()) Show(go_Dead[slot], isDead);
  if (slot < go_HpGauge.size()) Show(go_HpGauge[slot], isShown);
  if (slot < go_SpGauge.size()) Show(go_SpGauge[slot], isShown);
  if (slot < img_HpGauge.size() && img_HpGauge[slot]) img_HpGauge[slot]->SetFillAmount(hp);
  if (slot < img_SpGauge.size() && img_SpGauge[slot]) img_SpGauge[slot]->SetFillAmount(sp);
}
