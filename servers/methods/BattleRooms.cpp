// Rooms on the action server: to book one, to come back to it, and what the battle gave.
#include "engine/text/Numbers.h"
#include "records/methods/Rooms.h"
#include "records/player/User.h"
#include "servers/battle/Backstage.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/rules/Backstage.h"
#include "servers/rules/BossBonuses.h"
#include "servers/rules/BossWounds.h"
#include "servers/rules/Competitions.h"
#include "servers/rules/Coops.h"
#include "servers/rules/Decks.h"
#include "servers/rules/GuildBoosts.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/People.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Teams.h"
#include "servers/rules/Towers.h"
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
  return {.host = address.substr(0, colon),
          .port = uint16_t(engine::ParseInt(address.substr(colon + 1)).value_or(0)),
          .roomid = room.id,
          .number = room.Number(),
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

std::optional<ArenaType> ArenaTypeOf(WorkerType type) {
  if (type == WorkerType::Arena) return ArenaType::Normal;
  if (type == WorkerType::ArenaTrinity) return ArenaType::Trinity;
  return std::nullopt;
}

std::shared_ptr<Room> FightingRoom(const SocialTurn& turn) {
  const std::shared_ptr<Room> room = turn.common.rooms.OfUser(turn.player->userid);
  return room && room->IsFighting(turn.player->userid) ? room : nullptr;
}

// One room at a time: whoever still fights elsewhere is sent there.
void CheckIsFree(const SocialTurn& turn) {
  if (FightingRoom(turn)) Refuse(SvErr::RoomInAlreadyWarn);
}

// For those who wait with them.
void TellPower(const SocialTurn& turn, std::vector<Fighter>& party) {
  for (Fighter& fighter : party) fighter.record.power = PowerOf(turn.Constants(), fighter);
}

// What the player has chosen, and what the battle brings with it.
std::vector<CompetitionCondition> ConditionsOf(const SocialTurn& turn, BattleType type, int32_t contentid) {
  std::vector<CompetitionCondition> conditions = ChosenConditions(turn, type, contentid);
  std::ranges::copy(TermsOf(turn, type).conditions, std::back_inserter(conditions));
  return conditions;
}

// As the others in the room see them.
Room::Player Introduce(int32_t userid, const rocache::ReadOnlyUser& profile) {
  Room::Player player{
      .userid = userid, .name = profile.name, .rank = profile.rank, .profile_cardid = profile.profile_cardid};
  for (const cache::SelectUserTitleCache& title : profile.select_user_titles.select_user_title_list) {
    player.select_user_titles.push_back({title.select_user_title_id, title.select_user_title_param});
  }
  return player;
}

std::vector<Fighter> ReadyParty(const SocialTurn& turn, WorkerType type, int32_t contentid) {
  std::vector<Fighter> party = PartyOf(turn, type, contentid);
  Apply(ConditionsOf(turn, BattleTypeOf(type), contentid), GameSide::A, party);
  Favour(turn, type, contentid, party);
  if (type == WorkerType::EventFloodCoop) Strengthen(turn, contentid, party);
  if (type == WorkerType::RecaptureBattle) { // they only have what they bring from one place to the next
    for (Fighter& fighter : party) fighter.record.param.sp_now = 0;
  }
  if (const auto deck = ChosenDeck(turn, DeckTypeOf(type))) BeginWith(party, KeptOf(*deck, ChosenTeam(*deck)));
  if (party.empty()) Refuse(SvErr::Generic, "パーティに、戦えるカードがありません。");
  TellPower(turn, party);
  return party;
}

// The cards of a player who is away come onto the field as the only wave.
Contestant OpponentOf(const SocialTurn& turn, WorkerType type, const BattleTerms& terms) {
  const Opponent& opponent = terms.opponents[0];
  std::vector<Fighter> party = PartyOf(turn, opponent, 0, PlaceOf(turn.common.tables, type, terms.contentid));
  for (Fighter& fighter : party) {
    fighter.wave = 1;
    fighter.record.param.place = GameCardPlace::Stack;
  }
  Apply(terms.conditions, GameSide::A, party);
  Favour(turn, type, terms.contentid, party);
  return {opponent.userid, opponent.name, std::move(party)};
}

Contestant EnemiesOf(const SocialTurn& turn, BattleType type, int32_t contentid, const BattleTerms& terms) {
  constexpr int32_t enemyUserid = std::numeric_limits<int32_t>::min(); // the other negative ones are people's
  std::vector<Fighter> enemies = EnemiesOf(turn.common.tables, type, contentid, terms.levels);
  Apply(ConditionsOf(turn, type, contentid), GameSide::B, enemies);
  BeginWith(enemies, terms.enemies);
  return {enemyUserid, "", std::move(enemies)};
}

bool IsFoughtTogether(BattleType type) {
  return type == BattleType::Coop || type == BattleType::EventFloodCoop;
}

// Of the nearest people another one comes first in each turn.
void TakeTurns(std::vector<Room::Player>::iterator first, std::vector<Room::Player>::iterator last, int64_t number) {
  constexpr ptrdiff_t most = 6;
  const ptrdiff_t count = std::min(last - first, most);
  if (count > 0) std::rotate(first, first + number % count, first + count);
}

std::shared_ptr<Room> OpenRoom(SocialTurn& turn, WorkerType type, int32_t contentid) {
  constexpr size_t coopMembers = 3;
  const Tables& tables = turn.common.tables;
  const BattleType battleType = BattleTypeOf(type);
  const BattleTerms terms = TermsOf(turn, battleType);
  const bool isBetweenPlayers = !terms.opponents.empty();
  Contestant others = isBetweenPlayers ? OpponentOf(turn, type, terms) : EnemiesOf(turn, battleType, contentid, terms);
  if (others.party.empty()) Refuse(SvErr::Generic, "このバトルはまだ遊べません。");
  const std::shared_ptr<Room> room = turn.common.rooms.Open(type, contentid, turn.common.chance);
  room->clock = turn.common.clock;
  for (const CompetitionCondition& condition : ConditionsOf(turn, battleType, contentid)) {
    room->conditions.push_back({condition.condType, condition.condValue});
  }
  if (IsFoughtTogether(battleType)) {
    room->memberMax = coopMembers;
    const int32_t rank = LevelOfCompany(turn, contentid);
    for (int32_t number = 1; number <= TeamCount(turn); number++) {
      TellPower(turn, room->company.emplace_back(PartyOfCompany(turn, contentid, number)));
    }
    for (const PersonRow& person : turn.Table<PersonContainer>().items) {
      room->neighbours.push_back(Introduce(-person.key, ProfileOf(turn, person)));
    }
    const auto hasGuild = [&](const Room::Player& person) { return GuildOf(turn, person.userid) != nullptr; };
    const auto place = [&](const Room::Player& person) { // whom a guild can still ask comes first
      return std::pair(hasGuild(person), std::abs(person.rank - rank));
    };
    std::ranges::stable_sort(room->neighbours, {}, place);
    const auto inGuilds = std::ranges::find_if(room->neighbours, hasGuild);
    const int64_t number = room->id + turn.player->day; // rooms are counted anew at each start of the servers
    TakeTurns(room->neighbours.begin(), inGuilds, number);
    TakeTurns(inGuilds, room->neighbours.end(), number);
    room->MixParties();
  }
  Battle& battle = room->battle;
  battle.isBetweenPlayers = isBetweenPlayers;
  battle.turnMax = terms.turn_max;
  battle.isEndless = terms.is_endless != 0;
  if (battle.isEndless) battle.damageRanks = DamageRanks(turn);
  battle.changeKinds = turn.Table<ChangeKindContainer>().items;
  const bool hasBoss = std::ranges::count(others.party, true, &Fighter::isBoss) > 0;
  const int32_t level = LevelOf(tables, battleType, contentid) + terms.levels;
  if (!isBetweenPlayers) battle.offer = Offer(tables, hasBoss, turn.common.chance, level);
  battle.Add(GameSide::B, others.userid, others.name, std::move(others.party));
  return room;
}

proto::RoomSvForkResponse Enter(SocialTurn& turn, Room& room, std::vector<Fighter> party, BattleJoinType joinType) {
  turn.common.rooms.Leave(turn.player->userid); // whose result nobody has fetched
  room.Add(Introduce(turn.player->userid, ProfileOf(turn)), std::move(party));
  if (auto play = FindPlay(turn, BattleTypeOf(room.type))) {
    SetPlay(turn, *play, PlayBattleContentState::BattleStart, PlayStoryState::BattleNow);
  }
  PutBattle(turn, BattleState::Play, &room, joinType);
  return Book(turn, room);
}

proto::CreateActionsvRoomReceiveData CreateActionsvRoom(SocialTurn& turn,
                                                        const proto::CreateActionsvRoomSendData& request) {
  CheckIsFree(turn);
  const auto play = BegunPlay(turn, request.worker_type);
  const std::shared_ptr<Room> former = request.is_rematch.empty() ? nullptr : FormerRoom(turn);
  if (!former && !request.is_rematch.empty()) Refuse(SvErr::RoomRematchTimeOverWarn);
  std::vector<Fighter> party = ReadyParty(turn, request.worker_type, play.battle_contentid);
  const std::shared_ptr<Room> room = OpenRoom(turn, request.worker_type, play.battle_contentid);
  if (room->memberMax > 1) {
    room->isHosted = true;
    const bool isOpen = former && former->passwd.empty();
    if (!isOpen) room->passwd = State::NewKey(); // until the host lets everybody in
  }
  if (former) room->MeetAgain(*former);
  return {Enter(turn, *room, std::move(party), BattleJoinType::Create)};
}

proto::MatchingActionsvRoomReceiveData MatchingActionsvRoom(SocialTurn& turn,
                                                            const proto::MatchingActionsvRoomSendData& request) {
  CheckIsFree(turn);
  const int32_t contentid = BegunPlay(turn, request.worker_type).battle_contentid;
  std::vector<Fighter> party = ReadyParty(turn, request.worker_type, contentid);
  std::shared_ptr<Room> room = turn.common.rooms.FindOpen(request.worker_type, contentid);
  if (!room) room = OpenRoom(turn, request.worker_type, contentid);
  return {Enter(turn, *room, std::move(party), BattleJoinType::Matching)};
}

// What the player has begun for somebody of the house who waits with it.
std::optional<proto::UserPlayBattleContentInfo> PlayOfTheHouse(const SocialTurn& turn, int64_t roomid) {
  for (const BattleType type : {BattleType::Coop, BattleType::EventFloodCoop}) {
    const auto play = FindPlay(turn, type);
    if (play && Rooms::OfTheHouse(play->battle_contentid) == roomid) return play;
  }
  return std::nullopt;
}

proto::RoomSvForkResponse HelpTheHouse(SocialTurn& turn, const proto::UserPlayBattleContentInfo& play) {
  const WorkerType type = play.battle_type == BattleType::Coop ? WorkerType::Coop : WorkerType::EventFloodCoop;
  std::vector<Fighter> party = ReadyParty(turn, type, play.battle_contentid);
  const std::shared_ptr<Room> room = OpenRoom(turn, type, play.battle_contentid);
  const PersonRow& host = WhoWaits(turn, play.battle_contentid);
  room->LetWait(Introduce(-host.key, ProfileOf(turn, host)));
  const std::shared_ptr<Room> former = FormerRoom(turn);
  if (former && former->HasHostOfTheHouse() && former->contentid == room->contentid) room->MeetAgain(*former);
  return Enter(turn, *room, std::move(party), BattleJoinType::Reserve);
}

proto::ReserveActionsvRoomReceiveData ReserveActionsvRoom(SocialTurn& turn,
                                                          const proto::ReserveActionsvRoomSendData& request) {
  CheckIsFree(turn);
  if (const auto play = request.roomid < 0 ? PlayOfTheHouse(turn, request.roomid) : std::nullopt) {
    return {HelpTheHouse(turn, *play)};
  }
  const std::shared_ptr<Room> room = turn.common.rooms.Find(request.roomid);
  if (!room || room->contentid != BegunPlay(turn, room->type).battle_contentid) Refuse(SvErr::RoomNotFoundWarn);
  // Whoever was on their way when the host opened it to all still has one.
  if (!room->passwd.empty() && room->passwd != request.passwd) Refuse(SvErr::RoomPasswdDiffWarn);
  if (room->Members().size() >= room->memberMax) Refuse(SvErr::RoomMemberFullWarn);
  if (!room->IsOpen()) Refuse(SvErr::RoomClosedWarn);
  return {Enter(turn, *room, ReadyParty(turn, room->type, room->contentid), BattleJoinType::Reserve)};
}

// For the player's profile.
void KeepHardestBlow(SocialTurn& turn, const Battle& battle) {
  const auto isOwn = [&turn](const Side& side) { return side.record.userid == turn.player->userid; };
  const auto side = std::ranges::find_if(battle.Sides(), isOwn);
  auto status = turn.Find<proto::UserStatusInfo>();
  if (side == battle.Sides().end() || !status || side->hardestBlow <= status->max_damage) return;
  status->max_damage = side->hardestBlow;
  turn.Put(*status);
}

// What counts however it ended, also for who doesn't come back to it.
void KeepTraces(SocialTurn& turn, const Room& room) {
  KeepHardestBlow(turn, room.battle);
  if (BattleTypeOf(room.type) != BattleType::Story) return;
  CountPlays(turn, room.contentid, 1);
  KeepWounds(turn, room.contentid, EndOf(room.battle, turn.player->userid));
}

// For the method that pays it out.
void KeepOwnEnd(SocialTurn& turn, const Room& room) {
  EndedBattle end = EndOf(room.battle, turn.player->userid);
  end.end_time = turn.Now();
  KeepEnd(turn, room.type, room.contentid, std::move(end));
}

// The action server knows how it ended; the client isn't asked.
proto::FinishActionsvRoomReceiveData FinishActionsvRoom(SocialTurn& turn, const proto::FinishActionsvRoomSendData&) {
  const std::shared_ptr<Room> room = turn.common.rooms.OfUser(turn.player->userid);
  PutBattle(turn, BattleState::None);
  if (!room) return {};
  if (room->IsFighting(turn.player->userid)) Refuse(SvErr::Generic, "バトルはまだ終わっていません。");
  const BattleType type = BattleTypeOf(room->type);
  const bool isWon = room->battle.ResultOf(turn.player->userid) == GameResult::Win;
  KeepTraces(turn, *room);
  proto::FinishActionsvRoomReceiveData reply;
  if (IsFoughtTogether(type)) {
    room->FindMember(turn.player->userid)->awaitsOutcome = true;
    KeepCoopGames(turn);
  } else if (HasOwnEnd(type)) {
    KeepOwnEnd(turn, *room);
  } else if (isWon) {
    reply = RewardVictory(turn, type, room->contentid, room->battle.Totals());
    if (type == BattleType::Competition) KeepScore(turn, room->contentid, room->battle);
    if (type == BattleType::Story) KeepTowerVictory(turn, room->contentid, room->battle);
  }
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
  HasLeftBattle(turn); // it may have ended since they logged in, and the title then asks for its result
  return {WayBack(turn)};
}

// What was done until then counts as if they had given up in the battle.
proto::CancelComebackBattleReceiveData CancelComebackBattle(SocialTurn& turn,
                                                            const proto::CancelComebackBattleSendData&) {
  if (const std::shared_ptr<Room> room = turn.common.rooms.OfUser(turn.player->userid)) {
    const BattleType type = BattleTypeOf(room->type);
    const auto play = FindPlay(turn, type);
    room->FindMember(turn.player->userid)->awaitsOutcome = IsFoughtTogether(type);
    turn.common.rooms.Leave(turn.player->userid);
    KeepCoopGames(turn);
    KeepTraces(turn, *room);
    if (play && HasOwnEnd(type)) {
      KeepOwnEnd(turn, *room);
      SetPlay(turn, *play, PlayBattleContentState::BattleEnd, PlayStoryState::None);
    } else {
      EndPlay(turn, type);
    }
  }
  PutBattle(turn, BattleState::None);
  return {};
}

proto::ReplayActionsvRoomReceiveData ReplayActionsvRoom(SocialTurn& turn,
                                                        const proto::ReplayActionsvRoomSendData& request) {
  const auto isAsked = [&](const BackstageBattle& battle) { return battle.report.roomid == request.roomid; };
  const bool isOwn = std::ranges::any_of(turn.player->backstage_battles, isAsked);
  const std::string* recording = isOwn ? turn.common.recordings.Find(request.roomid, request.game_count) : nullptr;
  if (!recording) Refuse(SvErr::RoomReplayExpired);
  return {*recording};
}

// A battle that the server fights alone. The client asks every few seconds whether it is over.
proto::BackstageActionsvRoomReceiveData BackstageActionsvRoom(SocialTurn& turn,
                                                              const proto::BackstageActionsvRoomSendData& request) {
  if (const auto type = ArenaTypeOf(request.worker_type)) {
    auto arena = turn.Find<proto::UserArenaInfo>(*type);
    if (!arena || arena->play_state != PlayArenaState::RequestStart) {
      Refuse(SvErr::Generic, "バトルが始まっていません。");
    }
    FightAlone(turn, request.worker_type);
    arena->play_state = PlayArenaState::Play;
    turn.Put(*arena);
  } else {
    const auto play = BegunPlay(turn, request.worker_type);
    FightAlone(turn, request.worker_type);
    SetPlay(turn, play, PlayBattleContentState::BattleStart, PlayStoryState::None);
  }
  turn.Put(proto::UserBattleBstgInfo{request.worker_type, BattleState::Play});
  return {};
}

proto::BackstageCheckResultActionsvRoomReceiveData BackstageCheckResultActionsvRoom(
    SocialTurn& turn, const proto::BackstageCheckResultActionsvRoomSendData& request) {
  const auto state = turn.Find<proto::UserBattleBstgInfo>(request.worker_type);
  const BackstageBattle* battle = LastBackstageBattle(turn, request.worker_type);
  if (!state || state->play_state != BattleState::Play || (battle && !IsOver(turn, *battle))) return {};
  turn.Put(proto::UserBattleBstgInfo{request.worker_type, BattleState::None});
  if (const auto type = ArenaTypeOf(request.worker_type)) {
    if (auto arena = turn.Find<proto::UserArenaInfo>(*type)) {
      arena->play_state = PlayArenaState::BattleEnd;
      turn.Put(*arena);
    }
  } else if (auto play = FindPlay(turn, BattleTypeOf(request.worker_type))) {
    SetPlay(turn, *play, PlayBattleContentState::BattleEnd, PlayStoryState::None);
  }
  return {battle ? battle->report.roomid : 0};
}

// Rooms last as long as the servers. The client has given up by now what was begun.
const HomeNews<proto::GetHomeReceiveData> lostBattle([](SocialTurn& turn, proto::GetHomeReceiveData& home) {
  if (turn.player->lost_battle == WorkerType::None || !home.info.empty()) return; // one thing at a time
  const WorkerType lost = std::exchange(turn.player->lost_battle, WorkerType::None);
  const BattleType type = BattleTypeOf(lost);
  const bool isPaidBack = type == BattleType::Story || type == BattleType::EventFloodCoop;
  const std::string text = IsFoughtTogether(type) // perhaps nobody had begun to fight there
                               ? "前の部屋は、ゲームを閉じたので\nなくなりました。"
                               : "前のバトルは、ゲームを閉じたので\n決着がつかずに終わりました。";
  home.info.push_back(
      {"バトルのお知らせ", text + (isPaidBack ? "\n使ったスタミナやチケットは、もどっています。" : "")});
});

const SocialMethods rooms{
    answers<CreateActionsvRoom>,    answers<ReserveActionsvRoom>,
    answers<MatchingActionsvRoom>,  answers<FinishActionsvRoom>,
    answers<FailedActionsvRoom>,    answers<ComebackBattle>,
    answers<CancelComebackBattle>,  answers<ReplayActionsvRoom>,
    answers<BackstageActionsvRoom>, answers<BackstageCheckResultActionsvRoom>,
};

} // namespace
} // namespace servers
