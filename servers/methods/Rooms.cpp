// Rooms on the action server: to book one, to come back to it, and what the battle gave.
#include "records/methods/Rooms.h"

#include "data/tables/BattleTables.h"
#include "engine/text/Numbers.h"
#include "records/methods/Competitions.h"
#include "records/methods/FloodCoop.h"
#include "records/methods/PvpAndRaids.h"
#include "records/player/User.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Victories.h"

namespace servers {
namespace {

void PutBattle(SocialTurn& turn, BattleState state, const Room* room = nullptr,
               BattleJoinType joinType = BattleJoinType::None) {
  auto battle = turn.Find<proto::UserBattleInfo>().value_or(proto::UserBattleInfo{});
  if (room) battle = {room->type, joinType, state, room->contentid};
  battle.play_state = state;
  turn.Put(battle);
}

// A way into the room for somebody who has nothing of it yet.
proto::RoomSvForkResponse Book(SocialTurn& turn, Room& room) {
  Room::Member& member = *room.FindMember(turn.player->userid);
  member.bookingToken = State::NewKey();
  const std::string& address = turn.common.addresses.action;
  const size_t colon = address.rfind(':');
  const auto& members = room.Members();
  const auto number = std::ranges::find(members, &member, [](const auto& one) { return one.get(); }) - members.begin();
  return {.host = address.substr(0, colon),
          .port = uint16_t(engine::ParseInt(address.substr(colon + 1)).value_or(0)),
          .roomid = room.id,
          .number = int32_t(number) + 1,
          .auth_token = member.bookingToken,
          .signature = State::NewKey(),
          .comeback_token = State::NewKey(),
          .aes_key = turn.common.cipher ? turn.common.state.CipherKey() : ""};
}

proto::UserPlayBattleContentInfo BegunPlay(const SocialTurn& turn, WorkerType type) {
  const auto play = FindPlay(turn, BattleTypeOf(type));
  if (!play || play->state != PlayBattleContentState::Start) Refuse(SvErr::Generic, "バトルが始まっていません。");
  return *play;
}

std::shared_ptr<Room> FightingRoom(const SocialTurn& turn) {
  const std::shared_ptr<Room> room = turn.common.rooms.OfUser(turn.player->userid);
  return room && room->IsFighting(turn.player->userid) ? room : nullptr;
}

// One room at a time: whoever still fights elsewhere is sent there.
std::vector<Fighter> ReadyParty(SocialTurn& turn) {
  if (FightingRoom(turn)) Refuse(SvErr::RoomInAlreadyWarn, "バトルの途中です。");
  std::vector<Fighter> party = PartyOf(turn);
  if (party.empty()) Refuse(SvErr::Generic, "デッキにカードがありません。");
  return party;
}

std::shared_ptr<Room> OpenRoom(SocialTurn& turn, WorkerType type, int32_t contentid) {
  constexpr size_t coopMembers = 3;
  const Tables& tables = turn.common.tables;
  const BattleType battleType = BattleTypeOf(type);
  std::vector<Fighter> enemies = EnemiesOf(tables, battleType, contentid);
  if (enemies.empty()) Refuse(SvErr::Generic, "このバトルはまだ遊べません。");
  const std::shared_ptr<Room> room = turn.common.rooms.Open(type, contentid, turn.common.chance);
  if (type == WorkerType::Coop || type == WorkerType::EventFloodCoop) {
    const auto content = BattleContentContainerEx::Get(&turn.Table<BattleContentContainer>(), battleType, contentid);
    room->memberMax = coopMembers;
    room->company = SampleParty(tables, content ? std::max(content->lv, 1) : 1);
  }
  room->battle.offer = Offer(tables, std::ranges::count(enemies, true, &Fighter::isBoss) > 0, turn.common.chance);
  constexpr int32_t enemyUserid = -1;
  room->battle.Add(GameSide::B, enemyUserid, "", std::move(enemies));
  return room;
}

proto::RoomSvForkResponse Enter(SocialTurn& turn, Room& room, std::vector<Fighter> party, BattleJoinType joinType) {
  turn.common.rooms.Leave(turn.player->userid); // whose result nobody has fetched
  const auto name = turn.Find<proto::UserNameInfo>();
  room.Add(turn.player->userid, name ? name->name : "", std::move(party));
  if (auto play = FindPlay(turn, BattleTypeOf(room.type))) {
    SetPlay(turn, *play, PlayBattleContentState::BattleStart, PlayStoryState::BattleNow);
  }
  PutBattle(turn, BattleState::Play, &room, joinType);
  return Book(turn, room);
}

proto::CreateActionsvRoomReceiveData CreateActionsvRoom(SocialTurn& turn,
                                                        const proto::CreateActionsvRoomSendData& request) {
  std::vector<Fighter> party = ReadyParty(turn);
  const auto play = BegunPlay(turn, request.worker_type);
  const std::shared_ptr<Room> room = OpenRoom(turn, request.worker_type, play.battle_contentid);
  return {Enter(turn, *room, std::move(party), BattleJoinType::Create)};
}

proto::MatchingActionsvRoomReceiveData MatchingActionsvRoom(SocialTurn& turn,
                                                            const proto::MatchingActionsvRoomSendData& request) {
  std::vector<Fighter> party = ReadyParty(turn);
  const int32_t contentid = BegunPlay(turn, request.worker_type).battle_contentid;
  std::shared_ptr<Room> room = turn.common.rooms.FindOpen(request.worker_type, contentid);
  if (!room) room = OpenRoom(turn, request.worker_type, contentid);
  return {Enter(turn, *room, std::move(party), BattleJoinType::Matching)};
}

proto::ReserveActionsvRoomReceiveData ReserveActionsvRoom(SocialTurn& turn,
                                                          const proto::ReserveActionsvRoomSendData& request) {
  std::vector<Fighter> party = ReadyParty(turn);
  const std::shared_ptr<Room> room = turn.common.rooms.Find(request.roomid);
  if (!room) Refuse(SvErr::RoomNotFoundWarn, "ルームが見つかりません。");
  if (room->passwd != request.passwd) Refuse(SvErr::RoomPasswdDiffWarn, "パスワードが違います。");
  if (room->Members().size() >= room->memberMax) Refuse(SvErr::RoomMemberFullWarn, "ルームは満員です。");
  if (!room->IsOpen()) Refuse(SvErr::RoomClosedWarn, "バトルはもう始まっています。");
  return {Enter(turn, *room, std::move(party), BattleJoinType::Reserve)};
}

// The action server knows how it ended; the client isn't asked.
proto::FinishActionsvRoomReceiveData FinishActionsvRoom(SocialTurn& turn, const proto::FinishActionsvRoomSendData&) {
  const std::shared_ptr<Room> room = turn.common.rooms.OfUser(turn.player->userid);
  PutBattle(turn, BattleState::None);
  if (!room) return {};
  if (room->IsFighting(turn.player->userid)) Refuse(SvErr::Generic, "バトルはまだ終わっていません。");
  const BattleType type = BattleTypeOf(room->type);
  const bool isWon = room->battle.ResultOf(turn.player->userid) == GameResult::Win;
  proto::FinishActionsvRoomReceiveData reply;
  if (isWon) reply = RewardVictory(turn, type, room->contentid, room->battle.Totals());
  if (auto play = FindPlay(turn, type)) {
    const bool isOver = type == BattleType::Story && !isWon;
    SetPlay(turn, *play, isOver ? PlayBattleContentState::None : PlayBattleContentState::BattleEnd,
            isWon ? PlayStoryState::WaitReceiveOnceReward : PlayStoryState::None);
  }
  turn.common.rooms.Leave(turn.player->userid);
  return reply;
}

// Nothing where no battle goes on.
std::vector<proto::RoomSvForkResponse> WayBack(SocialTurn& turn) {
  if (const std::shared_ptr<Room> room = FightingRoom(turn)) return {Book(turn, *room)};
  return {};
}

proto::FailedActionsvRoomReceiveData FailedActionsvRoom(SocialTurn& turn, const proto::FailedActionsvRoomSendData&) {
  return {0, WayBack(turn)};
}

proto::ComebackBattleReceiveData ComebackBattle(SocialTurn& turn, const proto::ComebackBattleSendData&) {
  std::vector<proto::RoomSvForkResponse> rooms = WayBack(turn);
  if (rooms.empty()) PutBattle(turn, BattleState::None); // else the title would wait for it
  return {rooms};
}

proto::CancelComebackBattleReceiveData CancelComebackBattle(SocialTurn& turn,
                                                            const proto::CancelComebackBattleSendData&) {
  if (const std::shared_ptr<Room> room = turn.common.rooms.OfUser(turn.player->userid)) {
    EndPlay(turn, BattleTypeOf(room->type));
    turn.common.rooms.Leave(turn.player->userid);
  }
  PutBattle(turn, BattleState::None);
  return {};
}

proto::ReplayActionsvRoomReceiveData ReplayActionsvRoom(SocialTurn&, const proto::ReplayActionsvRoomSendData&) {
  Refuse(SvErr::RoomReplayExpired, "このバトルの記録は残っていません。");
}

// A battle that the server plays alone. The client asks every few seconds whether it is over; it is at once.
proto::BackstageActionsvRoomReceiveData BackstageActionsvRoom(SocialTurn& turn,
                                                              const proto::BackstageActionsvRoomSendData& request) {
  auto play = BegunPlay(turn, request.worker_type);
  SetPlay(turn, play, PlayBattleContentState::BattleStart, PlayStoryState::None);
  turn.Put(proto::UserBattleBstgInfo{request.worker_type, BattleState::Play});
  return {};
}

proto::BackstageCheckResultActionsvRoomReceiveData BackstageCheckResultActionsvRoom(
    SocialTurn& turn, const proto::BackstageCheckResultActionsvRoomSendData& request) {
  const auto battle = turn.Find<proto::UserBattleBstgInfo>(request.worker_type);
  if (!battle || battle->play_state != BattleState::Play) return {};
  turn.Put(proto::UserBattleBstgInfo{request.worker_type, BattleState::None});
  if (auto play = FindPlay(turn, BattleTypeOf(request.worker_type))) {
    SetPlay(turn, *play, PlayBattleContentState::BattleEnd, PlayStoryState::None);
  }
  return {};
}

proto::StartCoopReceiveData StartCoop(SocialTurn& turn, const proto::StartCoopSendData& request) {
  if (!HasBattle(turn, BattleType::Coop, request.coopid)) Refuse(SvErr::Generic, "その協力バトルはありません。");
  BeginPlay(turn, BattleType::Coop, request.coopid);
  return {};
}

template <class Reply, class Request, BattleType type>
Reply EndBattle(SocialTurn& turn, const Request&) {
  EndPlay(turn, type);
  return {};
}

const SocialMethods rooms{
    answers<CreateActionsvRoom>,
    answers<ReserveActionsvRoom>,
    answers<MatchingActionsvRoom>,
    answers<FinishActionsvRoom>,
    answers<FailedActionsvRoom>,
    answers<ComebackBattle>,
    answers<CancelComebackBattle>,
    answers<ReplayActionsvRoom>,
    answers<BackstageActionsvRoom>,
    answers<BackstageCheckResultActionsvRoom>,
    answers<StartCoop>,
    answers<EndBattle<proto::EndCoopReceiveData, proto::EndCoopSendData, BattleType::Coop>>,
    answers<
        EndBattle<proto::EndEventFloodCoopReceiveData, proto::EndEventFloodCoopSendData, BattleType::EventFloodCoop>>,
    answers<EndBattle<proto::EndBattleEventCompetitionReceiveData, proto::EndBattleEventCompetitionSendData,
                      BattleType::Competition>>,
    answers<EndBattle<proto::EndBattleTrainingCompetitionReceiveData, proto::EndBattleTrainingCompetitionSendData,
                      BattleType::Competition>>,
    answers<EndBattle<proto::EndEventLimitedPvpBattleReceiveData, proto::EndEventLimitedPvpBattleSendData,
                      BattleType::LimitedPvp>>};

} // namespace
} // namespace servers
