#include "game/missions/CampaignManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/StoryId.h"
#include "data/time/ScheduleSimpleEx.h"
#include "game/missions/StoryCampaigns.h"
#include "game/story/StoryManager.h"
#include "records/data/EventTops.h"
#include "records/player/Events.h"

namespace {

template <class Action>
void ForEachBoosts(Action action) {
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return;
  for (const auto& eventTop : player->event_top_cache()) {
    if (ScheduleSimpleEx::Available(eventTop->schedule)) action(eventTop->battle_boosts);
  }
}

// Only stories of the main quest, and of events that the player takes part in, get cheaper.
bool HasCampaigns(ContentType content_type, int32_t bookid) {
  if (content_type != ContentType::StoryEvent) return content_type == ContentType::StoryMainQuest;
  return bookid == 0 || StoryManager::IsExistStory(StoryType::Event, StoryId::LargeIdForBookId(bookid),
                                                   StoryId::MiddleIdForBookId(bookid), true);
}

} // namespace

int32_t CampaignManager::GetCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const {
  if (!HasCampaigns(content_type, bookid)) return 0;
  int32_t rate = 0;
  ForEachBoosts([&](const StoryCampaigns::Boosts& boosts) {
    rate += StoryCampaigns::GetCutRate(boosts, content_type, is_hard, bookid);
  });
  return rate;
}

bool CampaignManager::IsCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const {
  return GetCutStaminaRate(content_type, is_hard, bookid) > 0;
}

bool CampaignManager::IsStaminaZeroCampaign(ContentType content_type, bool is_hard, int32_t bookid) const {
  if (!HasCampaigns(content_type, bookid)) return false;
  bool isFree = false;
  ForEachBoosts([&](const StoryCampaigns::Boosts& boosts) {
    isFree |= StoryCampaigns::AreFree(boosts, content_type, is_hard, bookid);
  });
  return isFree;
}
