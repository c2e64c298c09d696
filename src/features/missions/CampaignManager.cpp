/*
 * Finds out which running events make stories cheaper or free. Both questions pass HasCampaigns
 * first; then ForEachBoosts hands on the boosts of each running event of the wanted type. The
 * first boost speaks for its event in type and rate, and the others matter only where boosts name
 * their stories by id. Cuts add up over the events, while one event is enough for a free play.
 */
#include "features/missions/CampaignManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/StoryId.h"
#include "data/time/ScheduleSimpleEx.h"
#include "features/story/StoryManager.h"
#include "records/data/EventTops.h"
#include "records/player/Events.h"

namespace {

using Boost = cache::EventBattleBoostCache;

// The boosts of each running event whose first one is of that type.
template <class Action>
void ForEachBoosts(ZunEventType type, Action action) {
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return;
  for (const auto& eventTop : player->event_top_cache()) {
    const std::vector<Boost>& boosts = eventTop->battle_boosts;
    // The check for empty must stay in front, since the type is read from the first boost.
    if (!boosts.empty() && boosts[0].event_info.event_type == type && ScheduleSimpleEx::Available(eventTop->schedule)) {
      action(boosts);
    }
  }
}

// Such a boost holds for one series or book, which it names by id.
bool NamesItsStories(const Boost& boost) {
  return boost.story_type <= StoryType::None || boost.story_type >= StoryType::SizeofStoryType;
}

bool MatchesHard(const Boost& boost, bool is_hard) {
  return (boost.is_hard > 0) == is_hard;
}

// Only stories of the main quest, and of events that the player takes part in, get cheaper.
bool HasCampaigns(ContentType content_type, int32_t bookid) {
  if (content_type != ContentType::StoryEvent) return content_type == ContentType::StoryMainQuest;
  // Book 0 stands for no certain book and passes unchecked. For another, the player must have a
  // story of it that costs stamina.
  return bookid == 0 || StoryManager::IsExistStory(StoryType::Event, StoryId::LargeIdForBookId(bookid),
                                                   StoryId::MiddleIdForBookId(bookid), true);
}

bool CutsMainQuest(const std::vector<Boost>& boosts, bool is_hard, int32_t bookid) {
  // Here the first boost alone decides between hard and normal; FreesMainQuest asks each boost
  // when they name their stories.
  if (!MatchesHard(boosts[0], is_hard)) return false;
  if (!NamesItsStories(boosts[0])) return boosts[0].story_type == StoryType::MainQuest;
  return std::ranges::any_of(boosts, [&](const Boost& boost) {
    if (boost.story_seriesid > 0) {
      // A series goes before a book in the same boost and covers all books with the same large id.
      return StoryId::LargeIdForSeriesId(boost.story_seriesid) == StoryId::LargeIdForBookId(bookid);
    }
    return boost.story_bookid > 0 && (bookid == 0 || bookid == boost.story_bookid);
  });
}

bool FreesMainQuest(const std::vector<Boost>& boosts, bool is_hard, int32_t bookid) {
  if (!NamesItsStories(boosts[0])) {
    return boosts[0].story_type == StoryType::MainQuest && MatchesHard(boosts[0], is_hard);
  }
  return std::ranges::any_of(boosts, [&](const Boost& boost) {
    return (bookid == 0 || bookid == boost.story_bookid) && MatchesHard(boost, is_hard);
  });
}

} // namespace

int32_t CampaignManager::GetCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const {
  if (!HasCampaigns(content_type, bookid)) return 0;
  int32_t rate = 0;
  ForEachBoosts(ZunEventType::CutStamina, [&](const std::vector<Boost>& boosts) {
    // For event stories neither the book nor the difficulty is compared with the boost.
    const bool cuts = content_type == ContentType::StoryEvent ? boosts[0].story_type == StoryType::Event
                                                              : CutsMainQuest(boosts, is_hard, bookid);
    // Two events with rates of 20 and 30 give 50; the sum isn't capped here.
    if (cuts) rate += boosts[0].rate;
  });
  return rate;
}

bool CampaignManager::IsCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const {
  return GetCutStaminaRate(content_type, is_hard, bookid) > 0;
}

bool CampaignManager::IsStaminaZeroCampaign(ContentType content_type, bool is_hard, int32_t bookid) const {
  if (!HasCampaigns(content_type, bookid)) return false;
  bool isFree = false;
  ForEachBoosts(ZunEventType::BattleBoostFirstClearStaminaZero, [&](const std::vector<Boost>& boosts) {
    isFree |= content_type == ContentType::StoryEvent ? boosts[0].story_type == StoryType::Event
                                                      : FreesMainQuest(boosts, is_hard, bookid);
  });
  return isFree;
}
