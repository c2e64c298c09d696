/*
 * Starts and clears a visit to one arena and answers questions about the player there. The answers
 * come from two sources: the replies kept for this visit, which are null until they arrive, and
 * the player's own records, which outlast it. The static questions go through Current(), so they
 * also work without a manager and then speak of the normal arena. Counts and prices fall back to 0
 * when their data is absent, while the cool time falls back to a full minute.
 */
#include "game/arena/ArenaManager.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/text/Format.h"
#include "game/home/UserManager.h"
#include "records/methods/Arena.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "ui/text/ZunUIUtility.h"

namespace {

bool IsTrinity() {
  return ArenaManager::Current() == ArenaType::Trinity;
}

std::shared_ptr<proto::UserLimitedPointInfo> Plays(ArenaType arena) {
  const auto type = arena == ArenaType::Trinity ? LimitedPointType::ArenaTrinityPlay : LimitedPointType::ArenaPlay;
  return UserManager::isValid() ? UserManager::instance()->GetLimitedPointInfo(type, 0) : nullptr;
}

// One of a list that a reply has, which lives as long as the pointer.
template <class Reply, class Entry>
std::shared_ptr<Entry> EntryOf(const std::shared_ptr<Reply>& reply, std::vector<Entry> Reply::*list, int32_t index) {
  const bool isThere = reply && index >= 0 && size_t(index) < (reply.get()->*list).size();
  // The pointer shares ownership of the whole reply, so an entry that somebody still holds stays
  // valid after Clear has dropped the list. Nobody, which is -1, fails the range check above and
  // gives null.
  return isThere ? std::shared_ptr<Entry>(reply, &(reply.get()->*list)[size_t(index)]) : nullptr;
}

} // namespace

void ArenaManager::Initialize(ArenaType arena) {
  Clear();
  mode = arena;
}

// The new visit number makes answers to earlier requests count as late. What must outlast a visit
// stays: stageData, arenaGroupRewardData, the schedules, and the times of the last battle checks.
void ArenaManager::Clear() {
  visit_++;
  replayBattleContentId = selectHistoryIndex = 0;
  selectOpponentIndex = Nobody;
  targetUserListData.reset();
  rankingData.reset();
  rewardDetailData.reset();
  endBattleData.reset();
  historyData.reset();
  arenaBattleUserData.reset();
  timeRewardDataList.clear();
  // A late answer no longer resets the sending flag, so it has to be done here, or the new visit
  // could never ask for opponents.
  isResult = isSendMatching_ = false;
  matchingTime_.reset();
}

std::shared_ptr<const rocache::ReadOnlyArenaUser> ArenaManager::selectOpponentData() const {
  return EntryOf(targetUserListData, &proto::GetArenaTargetUserListReceiveData::users, selectOpponentIndex);
}

std::shared_ptr<proto::ArenaBattleHistoryInfo> ArenaManager::GetHistoryInfo(int32_t index) const {
  return EntryOf(historyData, &proto::GetArenaBattleHistoryReceiveData::histories, index);
}

// The player there

ArenaType ArenaManager::Current() {
  return isValid() ? instance()->mode : ArenaType::Normal;
}

std::shared_ptr<proto::UserArenaInfo> ArenaManager::userArenaInfo(ArenaType arena) {
  return DiffResultDataManagerGen::Current().user_arena().Find(arena);
}

bool ArenaManager::isPlay() {
  const auto& player = DiffResultDataManagerGen::Current();
  const auto battle = player.user_battle_bstg().Find(IsTrinity() ? WorkerType::ArenaTrinity : WorkerType::Arena);
  return battle && battle->play_state != BattleState::None;
}

bool ArenaManager::isBattleEnd(ArenaType arena) {
  const auto record = userArenaInfo(arena);
  return record && record->play_state == PlayArenaState::BattleEnd;
}

bool ArenaManager::isNewSeason(ArenaType arena) {
  const auto record = userArenaInfo(arena);
  return record && !record->is_notify_new_season.empty();
}

bool ArenaManager::isEntry() const {
  const auto record = userArenaInfo();
  // Either source is enough: the list of opponents can already tell a place when the player's
  // record is absent or has none.
  return (record && record->arena_last_rank > 0) || (targetUserListData && targetUserListData->now_rank > 0);
}

bool ArenaManager::isBestRankDirect() const {
  const auto record = userArenaInfo();
  const bool isBest = endBattleData && !endBattleData->all_time_best_rank_rewards.empty();
  // Without a record there is nothing to compare, and the rewards alone decide.
  return isBest && (!record || record->arena_last_rank == record->arena_best_rank);
}

// Plays

int32_t ArenaManager::playCount(ArenaType arena) {
  const auto plays = Plays(arena);
  return plays ? UserLimitedPointInfoEx::Point(*plays) : 0;
}

int32_t ArenaManager::playCountMax(ArenaType arena) {
  const auto plays = Plays(arena);
  return plays ? plays->point_max : 0;
}

std::string ArenaManager::GetPlayCountText() {
  const int32_t left = playCount(), most = playCountMax();
  const int32_t category = ZunUIUtility::GetStringPointCategory(left, left == 0, 0, most);
  return Words("arena", 2, ZunUIUtility::GetStringPoint(left, 1, category), most);
}

std::string ArenaManager::GetPlayCountIntervalText() {
  const auto plays = Plays(Current());
  const int32_t left = plays ? UserLimitedPointInfoEx::Remain(*plays) : 0;
  return left > 0 ? ZunUIUtility::GetStringTime(left) : "";
}

// Seconds until the next battle may start, 0 once the time has come. Without a record it says 60,
// so isCanBattle refuses instead of letting a battle through on unknown data.
int32_t ArenaManager::coolTime() {
  constexpr int32_t unknown = 60;
  const auto record = userArenaInfo();
  engine::TimeSpan left;
  if (!record) return unknown;
  return SvTime::Remain(record->next_start_time, left) ? int32_t(left.TotalSeconds()) : 0;
}

std::string ArenaManager::GetCoolTimeText() {
  constexpr int32_t minute = 60;
  // 125 seconds become 2:05, as the seconds are padded to two digits.
  return engine::Format("{0}:{1:D2}", coolTime() / minute, coolTime() % minute);
}

int32_t ArenaManager::needPayCountShortcutArenaPlayInterval() {
  const auto* of = ServerConstants();
  if (!of) return 0;
  return IsTrinity() ? of->arena_trinity_play_shortcut_need_pay_point : of->arena_play_shortcut_need_pay_point;
}

int32_t ArenaManager::needPayCountHealPlayCount() {
  const auto* of = ServerConstants();
  if (!of) return 0;
  const int32_t usual[] = {of->arena_play_heal_need_pay_point1, of->arena_play_heal_need_pay_point2,
                           of->arena_play_heal_need_pay_point3, of->arena_play_heal_need_pay_point4,
                           of->arena_play_heal_need_pay_point5};
  const int32_t trinity[] = {of->arena_trinity_play_heal_need_pay_point1, of->arena_trinity_play_heal_need_pay_point2,
                             of->arena_trinity_play_heal_need_pay_point3, of->arena_trinity_play_heal_need_pay_point4,
                             of->arena_trinity_play_heal_need_pay_point5};
  const auto record = userArenaInfo();
  // The number of heals already paid picks the price, and the last price holds from then on: 0
  // paid takes the first, 4 the fifth, and 7 is cut to index 4, the fifth again. Without a record
  // the first price applies.
  const size_t paid = std::min(size_t(record ? record->play_heal_pay_count : 0), std::size(usual) - 1);
  return IsTrinity() ? trinity[paid] : usual[paid];
}

int32_t ArenaManager::defendReward() const {
  const auto* of = ServerConstants();
  if (!of) return 0;
  // Goes by this visit's mode, as defendRewardType does, so that amount and currency belong to the
  // same arena.
  return mode == ArenaType::Trinity ? of->arena_trinity_defend_reward_arena_money : of->arena_defend_reward_arena_money;
}
