/*
 * Finds out which cards earn a bonus in an event, and adds up what a deck gets from them.
 * UpdateBonus goes through the tables of battle and assist cards and fills the card list and the
 * dictionary of bonus steps together; questions about single cards then read the dictionary. Deck
 * sums are a second stage: UpdateDeckBonus makes them from those steps, and GetDeckBonus reads
 * what the last such call left. ResetBonus empties all of this.
 */
#include "game/events/CharacterBonusManager.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/info/CardInfos.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/EventBonuses.h"
#include "data/tables/TextTables.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckMembers.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/story/StoryManager.h"
#include "records/data/PvpAndRaids.h"
#include "records/player/Events.h"

namespace {

// By the first rule that names the card's element or one of its skill tags, and holds for cards of its kind.
int32_t BonusByRules(const proto::BattleRegulationLimitedRuleDetail& rules, const ICardInfo& card) {
  const auto names = [&card](const proto::BattleRegulationLimitedRuleInfo& rule) {
    if (std::ranges::count(rule.tgt_element_type, card.data()->element) > 0) return true;
    // Only the first tag of a rule counts.
    return !rule.tgt_skilltag.empty() &&
           std::ranges::count(card.data()->skillTags, rule.tgt_skilltag[0], &SkillTagData::name) > 0;
  };
  const uint32_t kind = CardInfoEx::IsBattle(card) ? 1 << 1 : 1 << 2;
  for (const auto& rule : rules.prms) {
    // The first fitting rule ends the search, so one worth 0 is passed over to let a later one
    // apply.
    if (rule.value == 0 || !names(rule)) continue;
    const auto apply =
        std::ranges::find(rules.apply_infos, rule.type, &proto::BattleRegulationLimitedRuleCardApplyTypeInfo::type);
    // A rule whose type isn't listed, or is listed for the other kind of card, doesn't end the
    // search either.
    if (apply != rules.apply_infos.end() && (apply->chara_type_flags & kind) != 0) return rule.value;
  }
  return 0;
}

// The player's own, or those of a lent team, as far as they are lent.
std::vector<std::shared_ptr<ICardInfo>> CardsIn(const proto::UserDeckInfo& deck) {
  std::vector<std::shared_ptr<ICardInfo>> cards;
  for (const DeckMemberCards& member : MembersOf(deck)) {
    cards.insert(cards.end(), {member.battle, member.assists[0], member.assists[1]});
  }
  // Empty slots come as null; without them callers can use each card unchecked.
  std::erase(cards, nullptr);
  return cards;
}

} // namespace

// The cards

engine::Hold CharacterBonusManager::HoldPopup() {
  // A count and not a flag: with two holds, the list still counts as open after the first is gone.
  openPopups_++;
  return engine::Hold(engine::Callback<void()>(this, [this] { openPopups_--; }));
}

void CharacterBonusManager::ResetBonus() {
  eventTopID = -1;
  iCardInfoListCache.clear();
  bonusCardInfos.Clear();
  currentDeckBonus.clear();
}

void CharacterBonusManager::UpdateBonus(int32_t event_topid) {
  ResetBonus();
  // Set before the event is looked up, so the id stays known even if the event isn't found or has
  // no bonus.
  eventTopID = event_topid;
  const auto event = DiffResultDataManagerGen::Current().event_top_cache().Find(eventTopID);
  if (!event) return;
  const cache::EventBonusCache* bonus = nullptr; // the last one that runs
  EventTopCacheInfoEx::MultiFind(
      event->event_bonuses, ZunEventType::CardBonus, [&bonus](const auto& running) { bonus = &running; }, true);
  if (!bonus) return;

  // Takes either table, whose rows are of different types; one that isn't there is skipped.
  const auto addAll = [&](const auto& cards) {
    if (!cards) return;
    for (const auto& row : cards->items) {
      const auto* steps = EventBonuses::Of(*bonus, row.key, row.charaid);
      std::shared_ptr<ICardInfo> card;
      // A card needs bonus steps, a valid id and an entry in the manager. Failing one of them, it
      // gets into neither store, so IsBonus and IsBonusCard agree.
      if (!steps || !CardUtility::IsValidCard(row.key) || !CardManager::instance()->GetCard(row.key, card)) continue;
      iCardInfoListCache.push_back(std::move(card));
      bonusCardInfos.SetItem(row.key, *steps);
    }
  };
  addAll(BattleCardContainer::instance());
  addAll(AssistCardContainer::instance());
}

EventRewardBonusType CharacterBonusManager::GetBonusType(int32_t card_id, int32_t limitBreak) const {
  const auto* bonus = EventBonuses::At(bonusCardInfos.Item(card_id), limitBreak);
  return bonus ? bonus->type : EventRewardBonusType::None;
}

int32_t CharacterBonusManager::GetBonusValue(int32_t card_id, int32_t limitBreak,
                                             EventRewardBonusType bonusType) const {
  const auto* bonus = EventBonuses::At(bonusCardInfos.Item(card_id), limitBreak);
  // No bonus is -1, so that it differs from a bonus of 0.
  return bonus && (bonusType == EventRewardBonusType::None || bonusType == bonus->type) ? bonus->param : -1;
}

int32_t CharacterBonusManager::GetCardBonus(const ICardInfo* card) const {
  if (!card || !card->data()) return 0;
  const int32_t own = GetBonusValue(card->cardId(), card->status()->limitBreak(), EventRewardBonusType::None);
  // Both -1 and 0 lead on to the rules, which count only in a limited PvP.
  if (own > 0) return own;
  const auto event = IsLimitedPvp() ? LimitedPvpManager::instance()->eventLimitedPvpInfo : nullptr;
  return event ? BonusByRules(event->limited_rule_info, *card) : 0;
}

// True while the defence deck is being edited, and also while the story manager works for such a
// battle. Each manager is asked for only once it is known to exist.
bool CharacterBonusManager::IsLimitedPvp() {
  return (DeckManager::isValid() && DeckManager::instance()->deckType() == DeckType::EventLimitedPvpDefence) ||
         (StoryManager::isValid() && StoryManager::instance()->workerType() == WorkerType::EventLimitedPvp);
}

std::string CharacterBonusManager::GetBonusEffectName(EventRewardBonusType bonus_type) {
  using enum EventRewardBonusType;
  // These types have a text under their own number. The others share text 100, apart from
  // EventBossEventPointPer with 101.
  const bool isOwn = bonus_type == RecaptureBattleBonus || bonus_type >= AddSoloHpPer;
  const int32_t text = isOwn ? int32_t(bonus_type) : bonus_type == EventBossEventPointPer ? 101 : 100;
  return Words("character_bonus", text);
}

// The deck

bool CharacterBonusManager::IsInDeck(const proto::UserDeckInfo& deck, int32_t card_id) {
  return std::ranges::any_of(CardsIn(deck), [card_id](const auto& card) { return card->cardId() == card_id; });
}

// The result is the member itself, so the next call or ResetBonus changes it under whoever still
// holds the reference.
const std::vector<CharacterBonusManager::DeckBonus>& CharacterBonusManager::UpdateDeckBonus(
    const proto::UserDeckInfo& deck) {
  currentDeckBonus.clear();
  for (const auto& card : CardsIn(deck)) {
    const auto* bonus = EventBonuses::At(bonusCardInfos.Item(card->cardId()), card->status()->limitBreak());
    if (!bonus) continue;
    auto sum = std::ranges::find(currentDeckBonus, bonus->type, &DeckBonus::type);
    // The insertion may move the vector's storage, so the iterator is taken anew. Two cards with
    // 100 and 50 of one type end as one entry with param 150 and num 2.
    if (sum == currentDeckBonus.end()) sum = currentDeckBonus.insert(sum, {.type = bonus->type});
    sum->param += bonus->param;
    sum->num++;
  }
  return currentDeckBonus;
}

// Knows only the deck of the last UpdateDeckBonus, so that has to run again after a change of
// cards.
int32_t CharacterBonusManager::GetDeckBonus(EventRewardBonusType type) const {
  const auto sum = std::ranges::find(currentDeckBonus, type, &DeckBonus::type);
  return sum != currentDeckBonus.end() ? sum->param : 0;
}
