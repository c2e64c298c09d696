// A story from its start to what its first end gives. Its battle lies between: see Rooms.cpp.
#include "servers/rules/Stories.h"

#include "data/tables/StoryTables.h"
#include "records/methods/Story.h"
#include "records/player/Story.h"
#include "servers/rules/Plays.h"

namespace servers {
namespace {

proto::StartStoryReceiveData StartStory(SocialTurn& turn, const proto::StartStorySendData& request) {
  const auto story = turn.Find<proto::UserStoryInfo>(request.storyid);
  const bool isOpen = story && story->state >= StoryState::Open && story->state != StoryState::ClearClose;
  if (!isOpen || !turn.Table<StoryContainer>().Get(request.storyid)) {
    Refuse(SvErr::StartStoryClosedWarn, "このストーリーはまだ開いていません。");
  }
  PayForStory(turn, request.storyid, 1);
  BeginPlay(turn, BattleType::Story, request.storyid);
  return {};
}

proto::CancelStoryReceiveData CancelStory(SocialTurn& turn, const proto::CancelStorySendData&) {
  const auto play = FindPlay(turn, BattleType::Story);
  if (!play) return {};
  const bool isWon = !play->play_story.empty() && play->play_story[0].state == PlayStoryState::WaitReceiveOnceReward;
  if (!isWon) PayForStory(turn, play->battle_contentid, -1);
  EndPlay(turn, BattleType::Story);
  turn.common.rooms.Leave(turn.player->userid);
  return {};
}

// What the battle has given isn't given again.
proto::ReceiveStoryOnceRewardReceiveData ReceiveStoryOnceReward(SocialTurn& turn,
                                                                const proto::ReceiveStoryOnceRewardSendData&) {
  const auto play = FindPlay(turn, BattleType::Story);
  if (play && !play->play_story.empty() && play->play_story[0].state == PlayStoryState::WaitReceiveOnceReward) {
    ClearStory(turn, play->battle_contentid);
  }
  EndPlay(turn, BattleType::Story);
  return {};
}

const SocialMethods stories{answers<StartStory>, answers<CancelStory>, answers<ReceiveStoryOnceReward>};

} // namespace
} // namespace servers
