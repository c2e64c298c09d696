/*
 * Answers questions about a deck that need more than its stored ids: which cards and runes the
 * player owns, their power, cost, hp and event bonuses, and whether the deck may still fight. Ids
 * are turned into card objects by one helper that gives null for empty places, and the sums skip
 * those. Decks lent by an event take their power and element count from the event's data instead.
 * What counts as used depends on the type that DeckManager has selected, not just on the deck
 * itself. The last methods change a deck's runes and keep each rune in one slot of the first team.
 */
#include "game/decks/UserDeckCards.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/CardId.h"
#include "data/tables/RuneTables.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckMembers.h"
#include "game/events/CharacterBonusManager.h"
#include "game/events/RaidManager.h"
#include "game/items/RuneManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "records/player/Items.h"

using namespace UserDeckInfoEx;

namespace {

// Null for an id below 1, while there is no CardManager, and when GetCard leaves the pointer
// unset. Callers therefore test the card and not the id.
template <class Info>
std::shared_ptr<Info> Owned(int64_t uniqid) {
  std::shared_ptr<Info> card;
  if (uniqid > 0 && CardManager::isValid()) CardManager::instance()->GetCard(uniqid, card);
  return card;
}

// Visits the battle cards, then the assist cards, without the empty places. An assist card is
// visited even if its member has no battle card.
void ForEachCard(const proto::UserDeckInfo& deck, int32_t deck_idx, auto visit) {
  for (const auto& card : GetBattleCards(deck, deck_idx)) {
    if (card) visit(static_cast<const ICardInfo&>(*card));
  }
  for (const auto& card : GetAssistCards(deck, deck_idx)) {
    if (card) visit(static_cast<const ICardInfo&>(*card));
  }
}

// Asks for the type selected in DeckManager, so the same deck can get other answers on another
// screen.
bool IsRecapture() {
  return DeckManager::isValid() && DeckManager::instance()->deckType() == DeckType::RecaptureBattle;
}

// Any negative index means the first team. Null when the deck has fewer keeps than that; otherwise
// the pointer is valid as long as the deck's keeps aren't changed.
const cache::BattleKeepPlayerDeckCache* KeepOf(const proto::UserDeckInfo& deck, int32_t deck_idx) {
  const auto team = static_cast<size_t>(std::max(deck_idx, 0));
  return team < deck.keeps.size() ? &deck.keeps[team] : nullptr;
}

bool CantBeUsed(const cache::BattleKeepPlayerDeckCache& keep) {
  return !keep.cant_use_reason.empty() && keep.cant_use_reason[0] != DeckTrinityCantUseReason::None;
}

int32_t BattleCountOf(const cache::BattleKeepPlayerDeckCache& keep) {
  return keep.battle_count.empty() ? 0 : keep.battle_count[0];
}

} // namespace

std::shared_ptr<BattleCardInfo> UserDeckInfoEx::GetBattleCard(const proto::UserDeckInfo& deck_info, int32_t index,
                                                              int32_t deck_idx) {
  return Owned<BattleCardInfo>(GetBattleCardUniqID(deck_info, index, deck_idx));
}

std::shared_ptr<AssistCardInfo> UserDeckInfoEx::GetAssistCard(const proto::UserDeckInfo& deck_info, int32_t index,
                                                              int32_t deck_idx) {
  return Owned<AssistCardInfo>(GetAssistCardUniqID(deck_info, index, deck_idx));
}

std::vector<std::shared_ptr<BattleCardInfo>> UserDeckInfoEx::GetBattleCards(const proto::UserDeckInfo& deck_info,
                                                                            int32_t deck_idx) {
  std::vector<std::shared_ptr<BattleCardInfo>> cards;
  // Places without a card stay in the list as null, so that an index is still the member's place.
  // FindCardFromCardID counts on that.
  for (const int64_t id : GetBattleCardUniqIDs(deck_info, deck_idx)) cards.push_back(Owned<BattleCardInfo>(id));
  return cards;
}

std::vector<std::shared_ptr<AssistCardInfo>> UserDeckInfoEx::GetAssistCards(const proto::UserDeckInfo& deck_info,
                                                                            int32_t deck_idx) {
  std::vector<std::shared_ptr<AssistCardInfo>> cards;
  for (const int64_t id : GetAssistCardUniqIDs(deck_info, deck_idx)) cards.push_back(Owned<AssistCardInfo>(id));
  return cards;
}

bool UserDeckInfoEx::IsValidCardInfo(const proto::UserDeckInfo& deck_info, int32_t place) {
  // Places run through both rows: from memberCount on they mean assist cards, so memberCount
  // itself is the first member's.
  return place < memberCount ? GetBattleCard(deck_info, place) != nullptr
                             : GetAssistCard(deck_info, place - memberCount) != nullptr;
}

// The result is a place within the card's own row. For an assist card it counts from 0, so add
// memberCount before giving it to IsValidCardInfo. It is -1 when the card isn't there or the id is
// of neither kind.
int32_t UserDeckInfoEx::FindCardFromCardID(const proto::UserDeckInfo& deck_info, int32_t card_id) {
  const auto placeIn = [card_id](const auto& cards) {
    const auto card = std::ranges::find_if(cards, [&](const auto& info) { return info && info->cardId() == card_id; });
    return card != cards.end() ? int32_t(card - cards.begin()) : -1;
  };
  if (CardId::IsBattle(card_id)) return placeIn(GetBattleCards(deck_info));
  return CardId::IsAssist(card_id) ? placeIn(GetAssistCards(deck_info)) : -1;
}

int32_t UserDeckInfoEx::GetTotal(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  if (!IsRental(deck_info)) {
    int32_t power = 0;
    for (const DeckMemberCards& member : MembersOf(deck_info, deck_idx)) power += member.Power();
    return power;
  }
  // Power of a lent deck isn't calculated from its cards but comes ready with the event. The first
  // event that offers the same rental_deckid wins; when none does any more, the total is 0.
  for (const auto& event : DiffResultDataManagerGen::Current().event_top_cache()) {
    if (event->rental_decks.empty()) continue;
    const auto& offered = event->rental_decks[0].rental_deck_infos;
    const auto deck = std::ranges::find(offered, deck_info.rental_decks[0].rental_deckid,
                                        &cache::EventRentalDeckOneCache::rental_deckid);
    if (deck != offered.end()) return deck->rental_deck_total_power;
  }
  return 0;
}

int32_t UserDeckInfoEx::GetHp(const proto::UserDeckInfo& deck_info, int32_t member, int32_t deck_idx) {
  const auto card = GetBattleCard(deck_info, member, deck_idx);
  // Without a battle card the member has no hp, even if an assist card lies there.
  if (!card) return 0;
  const auto assist = GetAssistCard(deck_info, member, deck_idx);
  if (!assist) return card->status()->hp();
  // An assist card of the member's element adds the hp of its pair bonus status in place of its
  // plain status, not on top of it.
  const bool isMatch = assist->data()->element == card->data()->element;
  return card->status()->hp() + (isMatch ? assist->GetPairBonusStatus(true) : assist->status())->hp();
}

int32_t UserDeckInfoEx::GetTotalCost(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  int32_t cost = 0;
  ForEachCard(deck_info, deck_idx, [&](const ICardInfo& card) { cost += card.data()->cost; });
  return cost;
}

UserDeckInfoEx::Cost UserDeckInfoEx::GetTotalDeckCostDown(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  Cost cost;
  ForEachCard(deck_info, deck_idx, [&](const ICardInfo& card) {
    const int32_t bonus = CharacterBonusManager::isValid()
                              ? CharacterBonusManager::instance()->GetBonusValue(
                                    card.cardId(), card.status()->limitBreak(), EventRewardBonusType::SoloDeckCostDown)
                              : 0;
    // Bonuses count in thousandths. The clamp keeps a cost from falling below 0 or rising by a
    // negative bonus.
    const auto share = static_cast<float>(std::clamp(1000 - bonus, 0, 1000));
    cost.isReduced |= bonus > 0;
    // Each card is rounded down by itself before it is added. A cost of 15 with a bonus of 100
    // gives 900 * 15 / 1000 = 13.5, so 13; two such cards cost 26, not 27.
    cost.value += static_cast<int32_t>(share * static_cast<float>(card.data()->cost) / 1000);
  });
  return cost;
}

int32_t UserDeckInfoEx::GetTotalBonus(const proto::UserDeckInfo& deck_info, int32_t deck_idx,
                                      EventRewardBonusType bonusType) {
  int32_t sum = 0;
  if (!CharacterBonusManager::isValid()) return sum;
  ForEachCard(deck_info, deck_idx, [&](const ICardInfo& card) {
    // A negative bonus counts as 0 and takes nothing away from the other cards' sum.
    sum += std::max(
        CharacterBonusManager::instance()->GetBonusValue(card.cardId(), card.status()->limitBreak(), bonusType), 0);
  });
  return sum;
}

int32_t UserDeckInfoEx::GetElementBonusCount(const proto::UserDeckInfo& deck_info, ElementType element) {
  if (IsRental(deck_info)) {
    // Of a lent deck only the first entry is counted, and none gives 0. An own deck goes card by
    // card, where each match adds 1.
    const auto& lent = deck_info.rental_decks[0].rental_decks;
    return lent.empty() ? 0 : GetRentalElementBonusCount(lent[0], element);
  }
  int32_t count = 0;
  ForEachCard(deck_info, -1, [&](const ICardInfo& card) { count += card.data()->element == element; });
  return count;
}

int32_t UserDeckInfoEx::GetRentalElementBonusCount(const cache::RentalDeckCache& rental_deck, ElementType element) {
  int32_t count = 0;
  for (const DeckMemberCards& member : MembersOf(rental_deck)) {
    if (!member.battle) continue; // its assist cards don't fight either
    count += member.battle->data()->element == element;
    for (const auto& assist : member.assists) count += assist && assist->data()->element == element;
  }
  return count;
}

// For a deck of one team the index doesn't matter, and in recapture battles the mere entry is
// enough, whatever it holds. For three teams a negative index asks whether any of them is kept.
bool UserDeckInfoEx::IsExistKeep(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  if (deck_info.keeps.empty()) return false;
  const auto isKept = [](const auto& keep) { return !keep.keep.empty(); };
  if (IsSingleDeck(deck_info.deck_type)) return IsRecapture() || isKept(deck_info.keeps[0]);
  if (deck_idx < 0) return std::ranges::any_of(deck_info.keeps, isKept);
  const auto* keep = KeepOf(deck_info, deck_idx);
  return keep && isKept(*keep);
}

bool UserDeckInfoEx::IsUsed(const proto::UserDeckInfo& deck_info) {
  const auto* keep = IsExistKeep(deck_info) ? KeepOf(deck_info, 0) : nullptr;
  if (!keep) return false;
  if (!IsRecapture()) return CantBeUsed(*keep);
  // The test for an empty keep has to stay before the next line, which reads its first entry. Past
  // it, the deck is used up when no member has hp left, even with battles remaining.
  if (BattleCountOf(*keep) >= RecaptureBattleManager::DeckBattleMax() || keep->keep.empty()) return true;
  return std::ranges::none_of(keep->keep[0].bprms, [](const auto& member) { return member.nowhp > 0; });
}

// For one team of a deck only the reason given by the server's keep counts, also in recapture
// battles; battles fought and hp play no part.
bool UserDeckInfoEx::IsUsed(const proto::UserDeckInfo& deck_info, int32_t deck_number) {
  const auto* keep = IsExistKeep(deck_info, deck_number) ? KeepOf(deck_info, deck_number) : nullptr;
  return keep && CantBeUsed(*keep);
}

// Outside recapture battles this is 0, which doesn't mean used up. A deck without a keep has all
// battles left; with a most of 3 and one fought, 2 remain.
int32_t UserDeckInfoEx::RemainingBattleCount(const proto::UserDeckInfo& deck_info) {
  if (!IsRecapture()) return 0;
  const int32_t most = RecaptureBattleManager::DeckBattleMax();
  const auto* keep = IsExistKeep(deck_info) ? KeepOf(deck_info, 0) : nullptr;
  return !keep || CantBeUsed(*keep) ? most : most - BattleCountOf(*keep);
}

bool UserDeckInfoEx::IsExistChallenged(const proto::UserDeckInfo& deck_info) {
  const bool isRaid = DeckManager::isValid() && DeckManager::instance()->deckType() == DeckType::EventRaid;
  if (!isRaid || !RaidManager::isValid()) return false;
  const RaidManager& raid = *RaidManager::instance();
  // Battle and assist cards are asked for separately, since the raid wants the character type
  // along with the id. Empty places are left out before it is asked.
  return std::ranges::any_of(GetBattleCardUniqIDs(deck_info),
                             [&](int64_t id) { return id > 0 && raid.IsChallenged(CharacterType::Battle, id); }) ||
         std::ranges::any_of(GetAssistCardUniqIDs(deck_info),
                             [&](int64_t id) { return id > 0 && raid.IsChallenged(CharacterType::Assist, id); });
}

bool UserDeckInfoEx::EquipDeckRune(proto::UserDeckInfo& deck_info, int32_t member, int32_t slot, int64_t runeUniqId) {
  if (member < 0 || member >= memberCount || slot < 0 || slot >= runeCount) return false;
  // Complete has to run before the reference below is taken: it makes the slots that are indexed
  // here, and changing the vectors afterwards could leave the reference dangling.
  Complete(deck_info);
  int64_t& place = deck_info.decks[0].slots[size_t(member)].rune_uniqids[size_t(slot)];
  // Taking a rune off needs neither a card nor the RuneManager, so it works for an empty member
  // too.
  if (runeUniqId < 1) {
    place = 0;
    return true;
  }
  const auto card = GetBattleCard(deck_info, member, 0);
  const auto rune = RuneManager::isValid() ? RuneManager::instance()->GetUserRuneInfo(runeUniqId) : nullptr;
  const auto row = rune ? ItemRuneContainer::Find(rune->runeid) : Found<ItemRuneRow>();
  // The shape belongs to the slot of this very card, so a rune that fits one member can be refused
  // by another. A refusal leaves the runes as they were.
  if (!card || !row || row->runeShape != BattleCardContainerEx::GetRuneShapeTypes(card->cardData())[size_t(slot)]) {
    return false;
  }
  for (cache::CardDeckSlot& other : deck_info.decks[0].slots) {
    // Whoever wears the rune gets the one from this place in exchange, or 0 if it was empty. With
    // 7 here and 9 at another member, equipping 9 puts 7 there and then 9 here. This must come
    // before the assignment below, which would lose the 7.
    std::ranges::replace(other.rune_uniqids, runeUniqId, place);
  }
  place = runeUniqId;
  return true;
}

void UserDeckInfoEx::EquipDeckRunes(proto::UserDeckInfo& deck_info, int32_t member,
                                    const std::vector<int64_t>& runeUniqIds) {
  for (size_t slot = 0; slot < runeUniqIds.size(); slot++) {
    // A refused rune leaves its slot as it was, and the next ones are still tried. Slots beyond
    // the list stay untouched. An id that is listed twice ends in the last slot that takes it,
    // because EquipDeckRune moves it.
    EquipDeckRune(deck_info, member, int32_t(slot), runeUniqIds[slot]);
  }
}

bool UserDeckInfoEx::RemoveDisassemblyRunes(proto::UserDeckInfo& deck_info) {
  // Without the manager nobody can tell which runes are gone, so the deck keeps them all.
  if (!RuneManager::isValid()) return false;
  bool isChanged = false;
  for (cache::CardDeckCache& team : deck_info.decks) {
    for (cache::CardDeckSlot& slot : team.slots) {
      for (int64_t& rune : slot.rune_uniqids) {
        // A rune that the manager doesn't know any more is taken out of its slot, in all teams.
        // Empty slots are passed over, so they don't count as a change.
        if (rune < 1 || RuneManager::instance()->GetUserRuneInfo(rune)) continue;
        rune = 0;
        isChanged = true;
      }
    }
  }
  return isChanged;
}
