#include "Stories.h"

#include "Points.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"

namespace servers {
namespace {

bool IsHard(int32_t storyid) {
  return StoryId::SmallId(storyid) >= ConstGen::StoryIdGroupSHard;
}

void Open(SocialTurn& turn, int32_t storyid) {
  if (turn.Find<proto::UserStoryInfo>(storyid) || !turn.Table<StoryContainer>().Get(storyid)) return;
  turn.Put(proto::UserStoryInfo{.storyid = storyid, .state = StoryState::Open, .rewards = {}});
}

} // namespace

bool IsCleared(const SocialTurn& turn, int32_t storyid) {
  const auto story = turn.Find<proto::UserStoryInfo>(storyid);
  return story && UserStoryInfoEx::IsClear(*story);
}

bool ClearStory(SocialTurn& turn, int32_t storyid) {
  if (IsCleared(turn, storyid)) return false;
  auto story = turn.Find<proto::UserStoryInfo>(storyid).value_or(proto::UserStoryInfo{.storyid = storyid});
  story.state = StoryState::OnceRewardReceived;
  turn.Put(story);

  if (turn.Table<StoryContainer>().Get(storyid + 1)) {
    Open(turn, storyid + 1);
    return true;
  }
  const int32_t book = StoryId::BookId(storyid);
  constexpr int32_t first = 1;
  if (IsHard(storyid)) return true;
  Open(turn, StoryId::CreateStoryId(book + 1, first));
  Open(turn, StoryId::CreateStoryId(book, ConstGen::StoryIdGroupSHard + first));
  if (book == StoryId::BookId(StoryId::MainQuestDefaultStoryId)) {
    for (const StoryRow& row : turn.Table<StoryContainer>().items) {
      const bool isOffered = StoryId::IsGrow(row.key) || StoryId::IsTower(row.key);
      if (isOffered && StoryId::SmallId(row.key) == first) Open(turn, row.key);
    }
  }
  return true;
}

void PayForStory(SocialTurn& turn, int32_t storyid, int32_t times) {
  if (StoryId::IsTower(storyid)) {
    return AddPoint(turn, LimitedPointType::StoryTowerStamina, 0, -times * turn.Constants().story_tower_stamina_use);
  }
  if (StoryId::IsGrow(storyid)) {
    AddPoint(turn, LimitedPointType::StoryBookGrowPlay, StoryId::BookId(storyid), -times);
  }
  if (StoryId::IsStoryHard(storyid) || StoryId::IsEventHard(storyid)) {
    AddPoint(turn, LimitedPointType::StoryHardModePlay, storyid, -times);
  }
  const auto row = turn.Table<StoryContainer>().Get(storyid);
  if (row && row->stamina > 0) AddPoint(turn, LimitedPointType::Stamina, 0, -times * row->stamina);
}

} // namespace servers
