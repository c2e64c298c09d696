// Battles of the arenas, fought backstage: see Rooms.cpp. Their seasons, ranks, prices and rewards are still to come.
#include "records/methods/Arena.h"

#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/Backstage.h"
#include "servers/rules/Days.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Points.h"

namespace servers {
namespace {

constexpr WorkerType WorkerOf(ArenaType type) {
  return type == ArenaType::Trinity ? WorkerType::ArenaTrinity : WorkerType::Arena;
}

proto::UserArenaInfo ArenaOf(const SocialTurn& turn, ArenaType type) {
  return turn.Find<proto::UserArenaInfo>(type).value_or(
      proto::UserArenaInfo{.arena_type = type, .is_notify_new_season = {}});
}

// The player has left the deck page without a battle.
template <class Reply, class Request, ArenaType type>
Reply UnlockTarget(SocialTurn& turn, const Request&) {
  if (ArenaOf(turn, type).play_state == PlayArenaState::None) AgreeOn(turn, BattleTypeOf(WorkerOf(type)), 0, {});
  return {};
}

template <class Reply, class Request, ArenaType type>
Reply StartArena(SocialTurn& turn, const Request& request) {
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  if (arena.play_state != PlayArenaState::None) Refuse(SvErr::Generic, "前のバトルがまだ終わっていません。");
  if (type == ArenaType::Normal) ChooseDeck(turn, DeckType::Common, request.select_deckid);
  const auto opponent = FindOpponent(
      turn, request.target_userid, type == ArenaType::Normal ? DeckType::ArenaDefence : DeckType::ArenaTrinityDefence);
  if (!opponent || opponent->userid == turn.player->userid) Refuse(SvErr::Generic, "その相手とは戦えません。");
  constexpr int32_t contentid = 1;
  AgreeOn(turn, BattleTypeOf(WorkerOf(type)), contentid, {.opponents = {*opponent}});
  arena.play_state = PlayArenaState::RequestStart;
  turn.Put(arena);
  return {};
}

template <class Reply, class Request, ArenaType type>
Reply EndArena(SocialTurn& turn, const Request&) {
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  const BackstageBattle* battle = LastBackstageBattle(turn, WorkerOf(type));
  if (!battle || arena.play_state != PlayArenaState::BattleEnd) Refuse(SvErr::Generic, "終わったバトルがありません。");
  arena.play_state = PlayArenaState::None;
  turn.Put(arena);
  Reply reply;
  reply.rank_reason = battle->report.game_result == GameResult::Win ? ArenaRankReason::Win : ArenaRankReason::Lose;
  reply.history = {battle->report};
  return reply;
}

// The newest first.
template <class Reply, class Request, ArenaType type>
Reply GetHistory(SocialTurn& turn, const Request&) {
  Reply reply;
  for (const BackstageBattle& battle : turn.player->backstage_battles) {
    if (battle.worker_type == WorkerOf(type) && IsOver(turn, battle)) {
      reply.histories.insert(reply.histories.begin(), battle.report);
    }
  }
  return reply;
}

// For gems the player needn't wait for the next battle,
template <class Reply, class Request, ArenaType type>
Reply SkipInterval(SocialTurn& turn, const Request& request) {
  const proto::ServerConstInfo& of = turn.Constants();
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  if (arena.next_start_time <= turn.Now()) Refuse(SvErr::ArenaNotStartCooltimeWarn);
  PayPoints(turn,
            type == ArenaType::Trinity ? of.arena_trinity_play_shortcut_need_pay_point
                                       : of.arena_play_shortcut_need_pay_point,
            request.pay_point, "アリーナの待ち時間");
  arena.next_start_time = 0;
  turn.Put(arena);
  return {};
}

// and gets all plays back once there are none left.
template <class Reply, class Request, ArenaType type>
Reply HealPlays(SocialTurn& turn, const Request& request) {
  if (IsFirstOfDay(turn)) return {{HealArenaPlayCountCancelReason::DateChange}};
  const proto::ServerConstInfo& of = turn.Constants();
  const std::array prices{
      std::array{of.arena_play_heal_need_pay_point1, of.arena_play_heal_need_pay_point2,
                 of.arena_play_heal_need_pay_point3, of.arena_play_heal_need_pay_point4,
                 of.arena_play_heal_need_pay_point5},
      std::array{of.arena_trinity_play_heal_need_pay_point1, of.arena_trinity_play_heal_need_pay_point2,
                 of.arena_trinity_play_heal_need_pay_point3, of.arena_trinity_play_heal_need_pay_point4,
                 of.arena_trinity_play_heal_need_pay_point5}};
  constexpr bool isTrinity = type == ArenaType::Trinity;
  constexpr LimitedPointType plays = isTrinity ? LimitedPointType::ArenaTrinityPlay : LimitedPointType::ArenaPlay;
  const proto::UserLimitedPointInfo left = FindPoint(turn, plays, 0);
  if (left.point > 0) Refuse(SvErr::ArenaExistPlayCountWarn);
  proto::UserArenaInfo arena = ArenaOf(turn, type);
  const auto& ofType = prices[isTrinity];
  PayPoints(turn, ofType[std::min(size_t(arena.play_heal_pay_count), ofType.size() - 1)], request.pay_point,
            "アリーナの挑戦回数");
  AddPoint(turn, plays, 0, left.point_max);
  arena.play_heal_pay_count++;
  turn.Put(arena);
  return {};
}

#define ARENA(action, Usual, OfTrinity)                                                  \
  answers<action<proto::Usual##ReceiveData, proto::Usual##SendData, ArenaType::Normal>>, \
      answers<action<proto::OfTrinity##ReceiveData, proto::OfTrinity##SendData, ArenaType::Trinity>>

const SocialMethods arena{ARENA(UnlockTarget, UnLockArenaTargetUser, UnLockArenaTrinityTargetUser),
                          ARENA(StartArena, StartBattleArena, StartBattleArenaTrinity),
                          ARENA(EndArena, EndBattleArena, EndBattleArenaTrinity),
                          ARENA(GetHistory, GetArenaBattleHistory, GetArenaTrinityBattleHistory),
                          ARENA(SkipInterval, ShortcutArenaPlayInterval, ShortcutArenaTrinityPlayInterval),
                          ARENA(HealPlays, HealArenaPlayCount, HealArenaTrinityPlayCount)};
#undef ARENA

} // namespace
} // namespace servers
