#pragma once

#include <optional>
#include <vector>

#include "Fighter.h"
#include "records/data/Decks.h"
#include "records/enums/Home.h"
#include "records/player/Cards.h"
#include "servers/SocialTurn.h"

// Who fights: the cards of decks and the enemies of the tables, with the status that their growth gives them.
namespace servers {

// Of the deck that the player has chosen last for such battles, the team that is chosen there, or the one with this
// number, from 0 on. It fights where the battle is. Empty when it has no card.
std::vector<Fighter> PartyOf(const SocialTurn& turn, WorkerType type, int32_t contentid,
                             std::optional<size_t> team = std::nullopt);
std::vector<Fighter> PartyOf(const SocialTurn& turn, const proto::UserDeckInfo& deck, size_t team, FavoritePlace place);

// Cards that no player owns, as grown as is usual at this level.
std::vector<Fighter> PartyAt(const Tables& tables, const std::vector<cache::CardDeckSimpleSlot>& slots, int32_t level,
                             FavoritePlace place = FavoritePlace::None);
// The cards that the story gives everybody.
std::vector<Fighter> SampleParty(const Tables& tables, int32_t level);

// What a former battle has left of them, after all else that changes them. Who has fallen stays away.
void BeginWith(std::vector<Fighter>& party, const std::vector<cache::BattleKeepBaseParamCache>& left);

// As the client reckons it for the pages of teams, whatever the rules of a battle change afterwards.
int32_t PowerOf(const proto::ServerConstInfo& constants, const Fighter& fighter);
// Of an assist card alone.
int32_t PowerOf(const SocialTurn& turn, const proto::UserAssistCardInfo& card);

// Where a battle takes place: some skills work only there.
FavoritePlace PlaceOf(const Tables& tables, WorkerType type, int32_t contentid);
// The last rank of that table: nobody grows beyond it.
int32_t HighestRank(const Tables& tables, const std::string& rankGrowName);
// As the client shows it, 1 at least.
int32_t LevelOf(const Tables& tables, BattleType type, int32_t contentid);

// Of all waves, so many levels above their table; empty for what is no battle.
std::vector<Fighter> EnemiesOf(const Tables& tables, BattleType type, int32_t contentid, int32_t levels = 0);

} // namespace servers
