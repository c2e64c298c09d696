#pragma once

#include <cstdint>

#include "records/enums/Events.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Fighter.h"

// Events name cards that earn more points against their bosses. All values are per mille, and 0 for other stories.
namespace servers {

// By the deck with which the player has just won; the best one is kept.
int32_t WinBossBonus(SocialTurn& turn, int32_t storyid);
int32_t BestBossBonus(const SocialTurn& turn, int32_t storyid);

// What the first team of a deck gives in an event, all its cards together.
int32_t EventBonusOf(const SocialTurn& turn, const proto::EventTopCacheInfo& event, const proto::UserDeckInfo& deck,
                     EventRewardBonusType type);
// Some cards cost less in an event that favours them.
int32_t CostOfTeam(const SocialTurn& turn, const std::vector<cache::EventBonusCache>& bonuses,
                   const cache::CardDeckCache& team);
// In the cup of limited PvP they strike harder, on both sides.
void Favour(const SocialTurn& turn, WorkerType type, int32_t event_topid, std::vector<Fighter>& party);

} // namespace servers
