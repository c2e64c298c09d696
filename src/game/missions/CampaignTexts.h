#pragma once

#include <string>

#include "game/missions/CampaignManager.h"
#include "records/data/EventTops.h"

// What the list of campaigns says of each.
namespace CampaignTexts {

// For which part of the game it holds: "Main quest".
std::string ContentsName(const CampaignManager::CampaignData& campaign);
std::string Description(const CampaignManager::CampaignData& campaign);
std::string Description(const CampaignManager::PurchaseItemData& bought);

// Of stories of which type it speaks, and where they are: a series or an event; 0 for all.
struct Stories {
  StoryType type{};
  int32_t large = 0;
};
Stories StoriesOf(const cache::EventBattleBoostCache& boost);

} // namespace CampaignTexts
