#pragma once

#include <cstdint>
#include <vector>

#include "data/tables/StoryId.h"
#include "records/enums/Home.h"
#include "records/enums/Story.h"

namespace cache {
struct EventBattleBoostCache;
}

// How the boosts of one running event change the price of stories of the main quest or of events. The local servers
// take the same price as the client shows. A book id of 0 means any book.
namespace StoryCampaigns {

using Boosts = std::vector<cache::EventBattleBoostCache>;

// In ten-thousandths; 0 when they don't hold for such stories.
int32_t GetCutRate(const Boosts& boosts, ContentType content_type, bool is_hard, int32_t bookid);
// They cost nothing until they are cleared.
bool AreFree(const Boosts& boosts, ContentType content_type, bool is_hard, int32_t bookid);
// Boosts, and the points that stories give: whether they hold for one series or book, which they name by id.
constexpr bool NamesItsStories(const auto& campaign) {
  return campaign.story_type <= StoryType::None || campaign.story_type >= StoryType::SizeofStoryType;
}
// Whether the boost holds for hard stories, or for the usual ones.
constexpr bool MatchesHard(const auto& boost, bool is_hard) {
  return (boost.is_hard > 0) == is_hard;
}

// That series or book is of that type, and the one given, or a part of it. An id of 0 means any.
constexpr bool HoldsFor(const auto& campaign, StoryType type, int32_t large, int32_t middle) {
  const auto isOr = [](int32_t wanted, int32_t own) { return wanted == 0 || wanted == own; };
  if (const int32_t series = campaign.story_seriesid; series > 0) {
    return StoryId::GetStoryTypeForSeriesId(series) == type && isOr(large, StoryId::LargeIdForSeriesId(series));
  }
  const int32_t book = campaign.story_bookid;
  return book > 0 && StoryId::GetStoryTypeForBookId(book) == type && isOr(large, StoryId::LargeIdForBookId(book)) &&
         isOr(middle, StoryId::MiddleIdForBookId(book));
}

// What is left of it with the sum of all rates.
int32_t Cut(int32_t stamina, int32_t rate);

} // namespace StoryCampaigns
