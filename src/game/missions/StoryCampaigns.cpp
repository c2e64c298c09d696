/*
 * Tells what the boosts of an event do to a stamina price. GetCutRate and AreFree first check the
 * kind of event, then whether the story is meant, and Cut applies a rate to a price. The first
 * boost speaks for the whole event; the others are looked at only where stories are named by id.
 */
#include "game/missions/StoryCampaigns.h"

#include <algorithm>
#include <cmath>

#include "records/data/EventTops.h"

using StoryCampaigns::MatchesHard;
using StoryCampaigns::NamesItsStories;

namespace {

using Boost = cache::EventBattleBoostCache;

bool Are(const std::vector<Boost>& boosts, ZunEventType type) {
  // Also the guard for every boosts[0] that follows: both callers stop here when there are no
  // boosts.
  return !boosts.empty() && boosts[0].event_info.event_type == type;
}

bool CutsMainQuest(const std::vector<Boost>& boosts, bool is_hard, int32_t bookid) {
  if (!MatchesHard(boosts[0], is_hard)) return false;
  if (!NamesItsStories(boosts[0])) return boosts[0].story_type == StoryType::MainQuest;
  return std::ranges::any_of(boosts, [&](const Boost& boost) {
    // A series id goes before a book id in the same boost, and is compared by its large id.
    if (boost.story_seriesid > 0) {
      return StoryId::LargeIdForSeriesId(boost.story_seriesid) == StoryId::LargeIdForBookId(bookid);
    }
    return boost.story_bookid > 0 && (bookid == 0 || bookid == boost.story_bookid);
  });
}

bool FreesMainQuest(const std::vector<Boost>& boosts, bool is_hard, int32_t bookid) {
  if (!NamesItsStories(boosts[0])) {
    return boosts[0].story_type == StoryType::MainQuest && MatchesHard(boosts[0], is_hard);
  }
  // Each boost is matched by its own is_hard here, while CutsMainQuest goes by that of the first.
  return std::ranges::any_of(boosts, [&](const Boost& boost) {
    return (bookid == 0 || bookid == boost.story_bookid) && MatchesHard(boost, is_hard);
  });
}

} // namespace

int32_t StoryCampaigns::GetCutRate(const Boosts& boosts, ContentType content_type, bool is_hard, int32_t bookid) {
  if (!Are(boosts, ZunEventType::CutStamina)) return 0;
  const bool cuts = content_type == ContentType::StoryEvent ? boosts[0].story_type == StoryType::Event
                                                            : CutsMainQuest(boosts, is_hard, bookid);
  return cuts ? boosts[0].rate : 0;
}

bool StoryCampaigns::AreFree(const Boosts& boosts, ContentType content_type, bool is_hard, int32_t bookid) {
  if (!Are(boosts, ZunEventType::BattleBoostFirstClearStaminaZero)) return false;
  return content_type == ContentType::StoryEvent ? boosts[0].story_type == StoryType::Event
                                                 : FreesMainQuest(boosts, is_hard, bookid);
}

// Rounds down: a rate of 2500 leaves 0.75 of 10, which is 7.5 and becomes 7. Rates from 10000 on
// give 0, since the share is capped at 1.
int32_t StoryCampaigns::Cut(int32_t stamina, int32_t rate) {
  if (rate <= 0) return stamina;
  // In single precision: a double gives 1 more for some rates.
  const float left = 1.0f - std::min(static_cast<float>(rate) / 10000.0f, 1.0f);
  return static_cast<int32_t>(std::floor(left * static_cast<float>(stamina)));
}
