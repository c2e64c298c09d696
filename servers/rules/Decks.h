#pragma once

#include <optional>

#include "data/tables/CardTables.h"
#include "records/player/Cards.h"
#include "servers/SocialTurn.h"

namespace servers {

// Of the decks with which the player fights such battles.
DeckType DeckTypeOf(WorkerType type);
// The one with which the player fights: the last that they chose.
std::optional<proto::UserDeckInfo> ChosenDeck(const SocialTurn& turn, DeckType type);
// The one of its teams that fights, from 0 on.
size_t ChosenTeam(const proto::UserDeckInfo& deck);
// What an event has kept of this team; nothing when it is fresh.
std::vector<cache::BattleKeepBaseParamCache> KeptOf(const proto::UserDeckInfo& deck, size_t team);
// Keeps what the battle has left of the team with which the player fought it, and counts it.
void KeepTeam(SocialTurn& turn, DeckType type, const EndedBattle& battle);
// For a new day of an event: forgets what it has kept of these decks. False when it had kept nothing.
bool RestTeams(SocialTurn& turn, DeckType type);

// Nobody's defence is empty: until the player puts together a team for it, their usual one is there.
void PrepareDefence(SocialTurn& turn, DeckType type);

// For a battle that begins. Refuses a deck that nobody is in, and one that the battle's rules don't allow.
void ChooseDeck(SocialTurn& turn, DeckType type, int32_t deckid, BattleType battle = {}, int32_t contentid = 0);

// Shows all cards of a team, those that fight and those that help them: the row of each, and its limit break.
void VisitCards(const SocialTurn& turn, const cache::CardDeckCache& team, auto visit) {
  for (const cache::CardDeckSlot& slot : team.slots) {
    const auto card = turn.Find<proto::UserBattleCardInfo>(slot.battle_card_uniqid);
    if (const auto row = card ? turn.Table<BattleCardContainer>().Get(card->battle_cardid) : nullptr)
      visit(*row, card->card_grow_limit_break_count);
    for (const int64_t uniqid : slot.assist_card_uniqids) {
      const auto assist = turn.Find<proto::UserAssistCardInfo>(uniqid);
      const auto assistRow = assist ? turn.Table<AssistCardContainer>().Get(assist->assist_cardid) : nullptr;
      if (assistRow) visit(*assistRow, assist->card_grow_limit_break_count);
    }
  }
}

inline constexpr int32_t deckGroups = 6; // of common decks
// All that a player can have of a type. Common ones are 101 to 107, 201 to 207 and so on.
std::vector<int16_t> DeckIdsOf(DeckType type);

// Players of long ago have their only deck outside of the groups.
void MoveDecksIntoGroups(Player& player);
// No deck that the player can see is without a name: until they give it one, it bears its number.
void NameDecks(Player& player);

} // namespace servers
