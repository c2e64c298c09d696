/*
 * Turns the ids in a deck into card objects, one DeckMemberCards for each of four members, and
 * works out power and status from them. One MembersOf resolves the cards of a player's deck and
 * hands lent decks to the other, which builds cards from table rows. Empty places stay null, and
 * the calculations allow for that.
 */
#include "game/decks/DeckMembers.h"

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/status/CardStatus.h"
#include "engine/text/Format.h"
#include "game/decks/UserDeckCards.h"
#include "game/items/RuneManager.h"
#include "records/player/Cards.h"

bool DeckMemberCards::IsMatch(const AssistCardInfo& assist) const {
  return battle && CardUtility::IsElementMatch(battle->data()->element, assist.data()->element);
}

// Runes count through the battle card only. Assist cards count even without one, but then IsMatch
// is false for them.
int32_t DeckMemberCards::Power() const {
  int32_t power = battle ? CardStatus::CalcTotalPower(*battle, runes) : 0;
  for (const auto& assist : assists) {
    if (assist) power += CardStatus::CalcTotalPower(*assist, IsMatch(*assist));
  }
  return power;
}

int32_t DeckMemberCards::Status(StatusType type, bool isMax) const {
  if (!battle || type == StatusType::None) return 0;
  // Rates are simply added up, and isMax has no effect on them. Empty assist places arrive as null
  // pointers, which GetSubParam has to accept.
  if (!CardStatus::IsMain(type)) {
    int32_t rate = CardUtility::GetSubParam(battle.get(), type);
    for (const auto& assist : assists) rate += CardUtility::GetSubParam(assist.get(), type);
    return rate;
  }
  const auto valueOf = [=](const ICardInfo& card) {
    return CardStatus::ValueOf(isMax ? *card.GetMaxStatus() : *card.status(), type);
  };
  int32_t value = valueOf(*battle);
  if (type == StatusType::Agi) return value; // nobody makes them faster
  for (const auto& assist : assists) {
    if (assist) value += CardStatus::CalcBonusParam(valueOf(*assist), type, IsMatch(*assist));
  }
  return value;
}

std::string DeckMemberCards::StatusText(StatusType type, int32_t value) {
  // Dividing by 1000.0 keeps the fraction: 125 becomes 0.125, where whole numbers would give 0.
  return CardStatus::IsMain(type) ? std::to_string(value) : engine::Format("{0:P1}", value / 1000.0);
}

int32_t DeckMemberCards::HpAtStart() const {
  const int32_t hp = Status(StatusType::Hp);
  // The rune bonus is worked out from the HP that already include the assist cards.
  return RuneManager::isValid() ? hp + RuneManager::instance()->GetRuneStatus(hp, runes, StatusType::Hp) : hp;
}

std::array<DeckMemberCards, 4> MembersOf(const proto::UserDeckInfo& deck_info, int32_t deck_idx) {
  // A lent deck ignores deck_idx and uses its first entry; without one, all four members are
  // empty.
  if (UserDeckInfoEx::IsRental(deck_info)) {
    const auto& lent = deck_info.rental_decks.front().rental_decks;
    return lent.empty() ? std::array<DeckMemberCards, 4>() : MembersOf(lent.front());
  }
  std::array<DeckMemberCards, 4> members;
  for (int32_t i = 0; DeckMemberCards & member : members) {
    member.battle = UserDeckInfoEx::GetBattleCard(deck_info, i, deck_idx);
    // Assist places come in two rows, so member 1 has places 1 and memberCount + 1.
    member.assists = {UserDeckInfoEx::GetAssistCard(deck_info, i, deck_idx),
                      UserDeckInfoEx::GetAssistCard(deck_info, i + UserDeckInfoEx::memberCount, deck_idx)};
    // Runes are looked up by the battle card's unique id, so an empty member has none.
    if (member.battle) member.runes = UserDeckInfoEx::GetRuneUniqIdsInCard(deck_info, member.battle->uniqueId());
    i++;
  }
  return members;
}

std::array<DeckMemberCards, 4> MembersOf(const cache::RentalDeckCache& rental_deck) {
  std::array<DeckMemberCards, 4> members;
  // Stops at the shorter of both lists; members without a slot stay empty.
  for (size_t i = 0; i < std::min(members.size(), rental_deck.slots.size()); i++) {
    const cache::CardDeckSimpleSlot& slot = rental_deck.slots[i];
    if (const auto row = BattleCardContainer::Find(slot.battle_cardid)) {
      // All lent cards share one growth. Their runes aren't filled in here, so they add nothing.
      members[i].battle = std::make_shared<BattleCardInfo>(*row, rental_deck.npc_grow);
    }
    for (size_t k = 0; k < std::min(members[i].assists.size(), slot.assist_cardids.size()); k++) {
      const auto row = AssistCardContainer::Find(slot.assist_cardids[k]);
      if (row) members[i].assists[k] = std::make_shared<AssistCardInfo>(*row, rental_deck.npc_grow);
    }
  }
  return members;
}
