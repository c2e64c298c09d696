// The arenas: who can be fought there, and what comes of it. BattleRooms.cpp has the battles fought, backstage.
#include "records/methods/Arena.h"

#include "records/player/ServerConst.h"
#include "servers/rules/ArenaPrizes.h"
#include "servers/rules/Backstage.h"
#include "servers/rules/Competitions.h"
#include "servers/rules/Days.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Goods.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Points.h"

namespace servers {
namespace {

// Stands before whatever a player begins or buys: locking, starting, skipping the wait and
// refilling plays. Ending a battle doesn't ask, so one that was begun in time can still be
// settled.
void CheckIsOpen(const SocialTurn& turn) {
  if (!IsArenaOpen(turn)) Refuse(SvErr::ArenaSummary);
}

// Whom the player sees

template <class Request, ArenaType type>
proto::GetArenaTargetUserListReceiveData GetTargets(SocialTurn& turn, const Request&) {
  // The season is entered and what was earned meanwhile is paid before the state is read for the
  // reply. Nothing in the request is used; its type only tells the methods of the two arenas
  // apart.
  EnterArena(turn, type);
  proto::GetArenaTargetUserListReceiveData reply;
  if (auto paid = PayHours(turn, type); !paid.empty()) reply.time_rewards = std::move(paid);
  const ArenaDefence defence = DefendWhileAway(turn, type);
  reply.defend_count = defence.count;
  reply.defend_rewards = defence.rewards;

  // This is the stored progress itself, whereas arena is a copy whose changes last only through
  // Put.
  ArenaProgress& progress = ProgressIn(*turn.player, type);
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  // Taken out as it is told, so the next call doesn't show the old result again.
  reply.before_result = std::exchange(progress.before_result, {});
  // Clears the notice in the copy and puts it back only if there was one. The reply doesn't depend
  // on it.
  if (!std::exchange(arena.is_notify_new_season, {}).empty()) turn.Put(arena);
  reply.now_rank = arena.arena_last_rank;
  reply.arena_time_reward_hourly_pay = HourlyCoins(turn, type, arena.arena_last_rank);
  reply.arena_point_reward_info = LampsOf(turn, type);
  const ArenaSeason season = SeasonNow(turn);
  reply.seasonid = season.id;
  reply.open_sched = season.open;
  reply.summary_sched = season.summary;
  reply.place = int32_t(StageOf(turn, type));
  reply.limited_rule_infos = TellRules(RulesOf(season, turn));
  // Empties the stored offer, so that while the arena is closed nobody is offered and nobody can
  // be locked.
  const std::vector<int32_t> former = std::exchange(progress.offered, {});
  for (int tries = 30; IsArenaOpen(turn) && tries > 0; tries--) { // near the top there are few
    // Draws again while the places are the same as before. After 30 equal draws the last one
    // stays, so the player may see the same opponents but never waits endlessly.
    progress.offered = PlacesToFight(turn, type, arena.arena_last_rank);
    if (progress.offered != former) break;
  }
  for (const int32_t place : progress.offered) reply.users.push_back(ShowPlace(turn, type, place));
  return reply;
}

template <class Request, ArenaType type>
proto::GetArenaTopRankingReceiveData GetRanking(SocialTurn& turn, const Request&) {
  constexpr int32_t shown = 30;
  proto::GetArenaTopRankingReceiveData reply;
  for (int32_t place = 1; place <= shown; place++) reply.users.push_back(ShowPlace(turn, type, place));
  return reply;
}

// The chosen opponent waits for the player for a while.

template <class Request, ArenaType type>
proto::LockArenaTargetUserReceiveData LockTarget(SocialTurn& turn, const Request& request) {
  // In seconds. A target locked at 1000 can still be fought at 1600, but StartBattle refuses at
  // 1601.
  constexpr int64_t patience = 600;
  CheckIsOpen(turn);
  ArenaProgress& progress = ProgressIn(*turn.player, type);
  // Only an offered place can be locked, and its holder is looked up anew, as the place may have
  // changed hands since it was shown.
  const auto isAsked = [&](int32_t place) { return WhoStandsAt(turn, type, place).userid == request.target_userid; };
  const auto place = std::ranges::find_if(progress.offered, isAsked);
  if (place == progress.offered.end()) Refuse(SvErr::ArenaLockFail);
  progress.target = *place;
  progress.target_until = turn.Now() + patience;
  return {1};
}

template <class Request, ArenaType type>
proto::UnLockArenaTargetUserReceiveData UnlockTarget(SocialTurn& turn, const Request&) {
  // Once a battle is requested the target has to stay, because EndBattle takes the attacked place
  // from it.
  if (ArenaOf(turn, type).play_state == PlayArenaState::None) ProgressIn(*turn.player, type).target = 0;
  return {};
}

// Battles

template <class Request, ArenaType type>
proto::StartBattleArenaReceiveData StartBattle(SocialTurn& turn, const Request& request) {
  CheckIsOpen(turn);
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  // The play was already taken when this state was set, so the player may start again without
  // paying a second one.
  const bool isPaid = arena.play_state == PlayArenaState::RequestStart; // its battle never came
  if (arena.play_state != PlayArenaState::None && !isPaid) {
    Refuse(SvErr::Generic, "前のバトルがまだ終わっていません。");
  }
  if (arena.next_start_time > turn.Now()) Refuse(SvErr::ArenaStartCooltimeWarn);
  const ArenaProgress& progress = ProgressIn(*turn.player, type);
  // A target of 0 means that none is locked: either none was chosen, or the last battle has used
  // it up.
  if (progress.target == 0 || turn.Now() > progress.target_until) Refuse(SvErr::ArenaTargetMatchingTimeout);
  const Opponent opponent = WhoStandsAt(turn, type, progress.target);
  // Somebody else may have taken the place since it was locked. The player must not end up
  // fighting an opponent they didn't choose.
  if (opponent.userid != request.target_userid) Refuse(SvErr::ArenaTargetMatchingTimeout);
  const ArenaSeason season = SeasonNow(turn);
  // An ordinary if, so select_deckid has to exist in both kinds of request although only the
  // normal arena uses it.
  if (type == ArenaType::Normal) {
    ChooseDeck(turn, DeckType::Common, request.select_deckid, BattleType::Arena, season.id);
  }
  // Comes after the checks, so that a refused start costs no play.
  if (!isPaid) AddPlays(turn, type, -1);
  AgreeOn(turn, BattleTypeOf(WorkerOf(type)), season.id,
          {.conditions = RulesOf(season, turn), .opponents = {opponent}});
  arena.play_state = PlayArenaState::RequestStart;
  turn.Put(arena);
  return {};
}

template <class Request, ArenaType type>
proto::GetArenaBattleUserReceiveData GetBattleUser(SocialTurn& turn, const Request&) {
  const BackstageBattle* battle = LastBackstageBattle(turn, WorkerOf(type));
  if (!battle) Refuse(SvErr::Generic, "バトルが始まっていません。");
  const cache::BattleUserInfo& opponent = battle->report.vs_user;
  // The target is still the attacked place here. EndBattle sets it to 0, so this has to be asked
  // before.
  return {{opponent.buser, ProgressIn(*turn.player, type).target, opponent.name},
          LampsOf(turn, type),
          HourlyCoins(turn, type, ArenaOf(turn, type).arena_last_rank)};
}

// Nobody loses a place by an attack of their own, and whoever has gone elsewhere meanwhile leaves none behind.
ArenaRankReason Settle(SocialTurn& turn, proto::UserArenaInfo& arena, const proto::ArenaBattleHistoryInfo& report) {
  if (report.game_result != GameResult::Win) return ArenaRankReason::Lose;
  // A place of 0 means that the target is gone. Then, as when the opponent has moved, even a won
  // battle changes no place.
  const bool isStillThere =
      report.vs_rank > 0 && WhoStandsAt(turn, arena.arena_type, report.vs_rank).userid == report.vs_user.buser.userid;
  if (!isStillThere) return ArenaRankReason::LimitedUnder;
  // Smaller numbers are better: from place 50 a win against 30 leads to 30, while a win against 60
  // counts as a win and leaves the player at 50.
  if (report.vs_rank < arena.arena_last_rank) TakePlace(turn, arena.arena_type, arena, report.vs_rank);
  return ArenaRankReason::Win;
}

template <class Request, ArenaType type>
proto::EndBattleArenaReceiveData EndBattle(SocialTurn& turn, const Request&) {
  constexpr int64_t rest = 300;
  BackstageBattle* battle = LastBackstageBattle(turn, WorkerOf(type));
  // The state goes back to None below, so the same battle can't be rewarded twice.
  if (!battle || ArenaOf(turn, type).play_state != PlayArenaState::BattleEnd) {
    Refuse(SvErr::Generic, "終わったバトルがありません。");
  }
  EnterArena(turn, type);
  // Copied after EnterArena, since the Put below would otherwise write back the state from before
  // it.
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  // The report needs the place before Settle judges it and before it is copied into the reply.
  // Taking the target out also means that the next battle needs a new lock.
  battle->report.vs_rank = std::exchange(ProgressIn(*turn.player, type).target, 0);
  const bool isWon = battle->report.game_result == GameResult::Win;
  proto::EndBattleArenaReceiveData reply{.rank_reason = Settle(turn, arena, battle->report),
                                         .history = {battle->report}};
  RewardBestRanks(turn, arena, reply);
  LightLamps(turn, type, isWon, reply);
  // Read only now, because Settle may have moved the player to a better place.
  reply.rank = arena.arena_last_rank;
  arena.play_state = PlayArenaState::None;
  // Five minutes from the end of this battle, not from its start; SkipInterval sets it to 0 for
  // gems.
  arena.next_start_time = uint32_t(turn.Now() + rest);
  turn.Put(arena);
  Count(turn, RecordCountType::ArenaPlay);
  if (isWon) Count(turn, RecordCountType::ArenaWin);
  return reply;
}

// The newest first.
template <class Request, ArenaType type>
proto::GetArenaBattleHistoryReceiveData GetHistory(SocialTurn& turn, const Request&) {
  proto::GetArenaBattleHistoryReceiveData reply;
  for (const BackstageBattle& battle : turn.player->backstage_battles) {
    // Battles of the other arena are left out, and so are those still going on, whose result would
    // be told too early.
    if (battle.worker_type == WorkerOf(type) && IsOver(turn, battle)) {
      // Putting each one in front turns the order round: stored as 1, 2, 3 they are told as 3, 2,
      // 1.
      reply.histories.insert(reply.histories.begin(), battle.report);
    }
  }
  return reply;
}

// For gems the player needn't wait for the next battle,
template <class Request, ArenaType type>
proto::ShortcutArenaPlayIntervalReceiveData SkipInterval(SocialTurn& turn, const Request& request) {
  CheckIsOpen(turn);
  const proto::ServerConstInfo& of = turn.Constants();
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  // Refused before the payment, so nobody pays for a wait that is already over.
  if (arena.next_start_time <= turn.Now()) Refuse(SvErr::ArenaNotStartCooltimeWarn);
  PayPoints(turn,
            type == ArenaType::Trinity ? of.arena_trinity_play_shortcut_need_pay_point
                                       : of.arena_play_shortcut_need_pay_point,
            request.pay_point);
  arena.next_start_time = 0;
  turn.Put(arena);
  return {};
}

// and gets all plays back once there are none left.
template <class Request, ArenaType type>
proto::HealArenaPlayCountReceiveData HealPlays(SocialTurn& turn, const Request& request) {
  // A day that has just begun calls the purchase off before anything is paid, and the reply says
  // why.
  if (IsFirstOfDay(turn)) return {{HealArenaPlayCountCancelReason::DateChange}};
  CheckIsOpen(turn);
  const proto::ServerConstInfo& of = turn.Constants();
  // The value of ArenaType picks the row, so the rows must stay in the order of that enum.
  const std::array prices{
      std::array{of.arena_play_heal_need_pay_point1, of.arena_play_heal_need_pay_point2,
                 of.arena_play_heal_need_pay_point3, of.arena_play_heal_need_pay_point4,
                 of.arena_play_heal_need_pay_point5},
      std::array{of.arena_trinity_play_heal_need_pay_point1, of.arena_trinity_play_heal_need_pay_point2,
                 of.arena_trinity_play_heal_need_pay_point3, of.arena_trinity_play_heal_need_pay_point4,
                 of.arena_trinity_play_heal_need_pay_point5}};
  const proto::UserLimitedPointInfo left = FindPoint(turn, PlaysOf(type), 0);
  if (left.point > 0) Refuse(SvErr::ArenaExistPlayCountWarn);
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  const auto& ofType = prices[size_t(type)];
  // The price depends on how often plays were bought: a count of 0 pays the first price, 4 the
  // fifth, and 7 still the fifth, as min(7, 4) is 4.
  PayPoints(turn, ofType[std::min(size_t(arena.play_heal_pay_count), ofType.size() - 1)], request.pay_point);
  // None are left at this point, so adding the maximum fills them up exactly.
  AddPoint(turn, PlaysOf(type), 0, left.point_max);
  arena.play_heal_pay_count++;
  turn.Put(arena);
  return {};
}

// Makes the two entries of one action. Position alone ties a request to its arena, the normal one
// first and the trinity one second.
#define ARENA(action, Usual, OfTrinity)                       \
  answers<action<proto::Usual##SendData, ArenaType::Normal>>, \
      answers<action<proto::OfTrinity##SendData, ArenaType::Trinity>>

const SocialMethods arena{ARENA(GetTargets, GetArenaTargetUserList, GetArenaTrinityTargetUserList),
                          ARENA(GetRanking, GetArenaTopRanking, GetArenaTrinityTopRanking),
                          ARENA(LockTarget, LockArenaTargetUser, LockArenaTrinityTargetUser),
                          ARENA(UnlockTarget, UnLockArenaTargetUser, UnLockArenaTrinityTargetUser),
                          ARENA(StartBattle, StartBattleArena, StartBattleArenaTrinity),
                          ARENA(GetBattleUser, GetArenaBattleUser, GetArenaTrinityBattleUser),
                          ARENA(EndBattle, EndBattleArena, EndBattleArenaTrinity),
                          ARENA(GetHistory, GetArenaBattleHistory, GetArenaTrinityBattleHistory),
                          ARENA(SkipInterval, ShortcutArenaPlayInterval, ShortcutArenaTrinityPlayInterval),
                          ARENA(HealPlays, HealArenaPlayCount, HealArenaTrinityPlayCount)};
#undef ARENA

// Home marks a new season for who has been there, and shuts the door while the last one is summed up.
const HomeNews<proto::GetHome2ReceiveData> arenaNews([](SocialTurn& turn, proto::GetHome2ReceiveData& home) {
  for (const ArenaType type : {ArenaType::Normal, ArenaType::Trinity}) {
    // Season 0 means that the player has never entered this arena; a visit to the home screen must
    // not enter them.
    if (ProgressIn(*turn.player, type).season != 0) EnterArena(turn, type);
  }
  if (!IsArenaOpen(turn)) home.close_arena_season_state = {ArenaSeasonState::Summary};
});

} // namespace
} // namespace servers
