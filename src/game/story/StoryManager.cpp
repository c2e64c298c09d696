#include "game/story/StoryManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Story.h"
#include "records/player/Story.h"

bool StoryManager::IsExistStory(StoryType type, int32_t large, int32_t middle, bool costsStamina) {
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return false;
  const auto matches = [](int32_t wanted, int32_t given) { return wanted <= 0 || wanted == given; };
  for (const auto& info : player->user_story()) {
    const int32_t id = info->storyid;
    if (!matches(static_cast<int32_t>(type), StoryId::CategoryId(id)) || !matches(large, StoryId::LargeId(id)) ||
        !matches(middle, StoryId::MiddleId(id))) {
      continue;
    }
    const auto row = StoryContainer::Find(id);
    if (!costsStamina || (row && row->stamina > 0)) return true;
  }
  return false;
}

int32_t StoryManager::GetStoryGrowRemainPlayCount(int32_t story_bookid) {
  const auto* player = DiffResultDataManagerGen::Current();
  int32_t remain = 0, max = 0;
  if (player) {
    UserLimitedPointInfoListEx::GetPointAndPointMax(player->user_limited_point(), LimitedPointType::StoryBookGrowPlay,
                                                    story_bookid, true, remain, max, false);
  }
  return remain;
}

void StoryManager::GetStory(int32_t story_id, PlayStoryState state,
                            const engine::Callback<void(Story story)>& callback) {
  const auto* player = DiffResultDataManagerGen::Current();
  const bool isBegun = player && story_id != 0 && state != PlayStoryState::None;
  const Story story = isBegun ? player->user_story().Find(story_id) : nullptr;
  if (story) storyId = story_id;
  callback(story);
}

void StoryManager::CancelStory(const engine::Callback<void()>& callback) {
  SocialsvProtoGen::Send(proto::CancelStorySendData(),
                         {this, [callback](std::shared_ptr<proto::CancelStoryReceiveData>) { callback(); }});
}

void StoryManager::EndStory(const engine::Callback<void()>& callback) {
  SocialsvProtoGen::Send(proto::ReceiveStoryOnceRewardSendData(),
                         {this, [callback](std::shared_ptr<proto::ReceiveStoryOnceRewardReceiveData>) { callback(); }});
}
