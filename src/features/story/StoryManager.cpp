/*
 * Searches the player's stories and limited points; without player data there is no story and no
 * play left.
 */
#include "features/story/StoryManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/player/Story.h"

bool StoryManager::IsExistStory(StoryType type, int32_t large, int32_t middle, bool costsStamina) {
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return false;
  // Only a wanted value above 0 narrows the search, so a type with 0 and 0 finds any story of that
  // type.
  const auto matches = [](int32_t wanted, int32_t given) { return wanted <= 0 || wanted == given; };
  for (const auto& info : player->user_story()) {
    const int32_t id = info->storyid;
    if (!matches(static_cast<int32_t>(type), StoryId::CategoryId(id)) || !matches(large, StoryId::LargeId(id)) ||
        !matches(middle, StoryId::MiddleId(id))) {
      continue;
    }
    const auto row = StoryContainer::Find(id);
    // A story without a table row still counts, unless its cost is asked for.
    if (!costsStamina || (row && row->stamina > 0)) return true;
  }
  return false;
}

int32_t StoryManager::GetStoryGrowRemainPlayCount(int32_t story_bookid) {
  const auto* player = DiffResultDataManagerGen::Current();
  // The call fills both, but only what remains is wanted here.
  int32_t remain = 0, max = 0;
  if (player) {
    UserLimitedPointInfoListEx::GetPointAndPointMax(player->user_limited_point(), LimitedPointType::StoryBookGrowPlay,
                                                    story_bookid, true, remain, max, false);
  }
  return remain;
}
