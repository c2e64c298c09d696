#include "Decks.h"

namespace servers {
namespace {

constexpr int16_t firstCommonDeck = 101; // the first one of the first group
constexpr size_t memberCount = 4;

bool HasMembers(const proto::UserDeckInfo& deck) {
  return !deck.rental_decks.empty() || std::ranges::any_of(deck.decks, [](const cache::CardDeckCache& team) {
    return std::ranges::any_of(team.slots, [](const auto& slot) { return slot.battle_card_uniqid != 0; });
  });
}

} // namespace

std::optional<proto::UserDeckInfo> ChosenDeck(const SocialTurn& turn, DeckType type) {
  const auto chosen = turn.Find<proto::UserDeckTypeInfo>(type);
  const int16_t first = type == DeckType::Common ? firstCommonDeck : 1;
  return turn.Find<proto::UserDeckInfo>(type, chosen ? chosen->select_deckid : first);
}

void ChooseDeck(SocialTurn& turn, DeckType type, int32_t deckid) {
  const auto deck = turn.Find<proto::UserDeckInfo>(type, int16_t(deckid));
  if (!deck || !HasMembers(*deck)) Refuse(SvErr::Generic, "このパーティには、仲間がいません。");
  turn.Put(proto::UserDeckTypeInfo{type, deck->deckid});
}

void MoveDecksIntoGroups(Player& player) {
  const auto isOutside = [](DeckType type, int16_t id) { return type == DeckType::Common && id < firstCommonDeck; };
  for (proto::DiffUserDeck& all : player.belongings.user_deck) {
    const bool isTaken = std::ranges::any_of(all.modify, [](const proto::UserDeckInfo& deck) {
      return deck.deck_type == DeckType::Common && deck.deckid == firstCommonDeck;
    });
    if (isTaken) std::erase_if(all.modify, [&](const auto& deck) { return isOutside(deck.deck_type, deck.deckid); });
    for (proto::UserDeckInfo& deck : all.modify) {
      if (!isOutside(deck.deck_type, deck.deckid)) continue;
      deck.deckid = firstCommonDeck;
      for (cache::CardDeckCache& team : deck.decks) team.slots.resize(memberCount);
    }
  }
  for (proto::DiffUserDeckType& all : player.belongings.user_deck_type) {
    for (proto::UserDeckTypeInfo& chosen : all.modify) {
      if (isOutside(chosen.deck_type, chosen.select_deckid)) chosen.select_deckid = firstCommonDeck;
    }
  }
}

} // namespace servers
