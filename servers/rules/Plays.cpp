#include "Plays.h"

#include "data/tables/BattleTables.h"
#include "servers/battle/Room.h"

namespace servers {

BattleType BattleTypeOf(WorkerType type) {
  switch (type) {
    case WorkerType::Story:
    case WorkerType::EventBoss:
      return BattleType::Story;
    case WorkerType::Coop:
      return BattleType::Coop;
    case WorkerType::EventCompetition:
    case WorkerType::TrainingCompetition:
      return BattleType::Competition;
    case WorkerType::Arena:
      return BattleType::Arena;
    case WorkerType::ArenaTrinity:
      return BattleType::ArenaTrinity;
    case WorkerType::EventRaid:
      return BattleType::Raid;
    case WorkerType::EventGuildBattleRaid:
      return BattleType::GuildBattle;
    case WorkerType::RecaptureBattle:
      return BattleType::RecaptureBattle;
    case WorkerType::EventFloodCoop:
      return BattleType::EventFloodCoop;
    case WorkerType::EventLimitedPvp:
      return BattleType::LimitedPvp;
    default:
      return BattleType::None;
  }
}

bool HasBattle(const SocialTurn& turn, BattleType type, int32_t contentid) {
  return BattleWaveContainerEx::Get(&turn.Table<BattleWaveContainer>(), type, contentid) != nullptr;
}

void BeginPlay(SocialTurn& turn, BattleType type, int32_t contentid) {
  const auto wave = BattleWaveContainerEx::Get(&turn.Table<BattleWaveContainer>(), type, contentid, 1);
  SetPlay(turn,
          {.battle_type = type,
           .battle_contentid = contentid,
           .battle_stage_id = wave ? wave->battleStageId : 0,
           .bgm = wave ? wave->bgm : 0,
           .play_story = {},
           .limited_pvp = {}},
          PlayBattleContentState::Start, wave ? PlayStoryState::BattleBefore : PlayStoryState::WaitReceiveOnceReward);
}

std::optional<proto::UserPlayBattleContentInfo> FindPlay(const SocialTurn& turn, BattleType type) {
  auto play = turn.Find<proto::UserPlayBattleContentInfo>(type);
  if (play && play->state == PlayBattleContentState::None) play.reset();
  return play;
}

void SetPlay(SocialTurn& turn, proto::UserPlayBattleContentInfo play, PlayBattleContentState state,
             PlayStoryState story) {
  play.state = state;
  if (play.battle_type == BattleType::Story) play.play_story = {{story}};
  turn.Put(play);
}

void EndPlay(SocialTurn& turn, BattleType type) {
  if (auto play = FindPlay(turn, type)) SetPlay(turn, *play, PlayBattleContentState::None, PlayStoryState::None);
}

bool HasLeftBattle(SocialTurn& turn) {
  auto battle = turn.Find<proto::UserBattleInfo>();
  if (!battle || battle->play_state == BattleState::None) return false;
  std::shared_ptr<Room> room = turn.common.rooms.OfUser(turn.player->userid);
  if (room && room->IsGathering()) { // who is lost there has left
    turn.common.rooms.Leave(turn.player->userid);
    room.reset();
  }
  const bool isFighting = room && room->IsFighting(turn.player->userid);
  battle->play_state = isFighting ? BattleState::Play : room ? BattleState::WaitBattleEnd : BattleState::None;
  turn.Put(*battle);
  return isFighting;
}

} // namespace servers
