#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "net/social/Refused.h"
#include "records/data/Common.h"
#include "records/enums/Arena.h"
#include "records/enums/Battle.h"
#include "records/enums/Rewards.h"
#include "records/enums/Users.h"

namespace proto {
struct ArenaBattleHistoryInfo;
struct EndBattleArenaReceiveData;
struct GetArenaBattleHistoryReceiveData;
struct GetArenaBattleUserReceiveData;
struct GetArenaRewardDetailReceiveData;
struct GetArenaTargetUserListReceiveData;
struct GetArenaTopRankingReceiveData;
struct UserArenaInfo;
} // namespace proto
namespace rocache {
struct ReadOnlyArenaUser;
}

// The two arenas, of one team and of three, where the player fights others who are away. One of them is current: the
// player's visit to it, with all that the server has told meanwhile. Start-up adds it to the main object.
//
// ArenaRequests.cpp asks the server, ArenaSeasons.cpp knows when the arenas are open, ArenaDialogs.cpp tells the player
// what came of a battle.
class ArenaManager : public ComponentSingleton<ArenaManager> {
 public:
  using Done = engine::Callback<void()>;

  // A new visit begins.
  void Initialize(ArenaType arena);
  void Clear();
  ArenaType mode = ArenaType::Normal;
  WorkerType worker_type() const { return mode == ArenaType::Trinity ? WorkerType::ArenaTrinity : WorkerType::Arena; }

  // Where a replay was asked for, to which the arena leads back when it is over.
  enum class BackTo : int32_t { None, BattleResult, HistoryDetail };
  BackTo backTo = BackTo::None;
  int32_t backToHistoryIndex = 0;
  int32_t replayBattleContentId = 0; // of the battle on the screen

  // The last replies of this visit; null before.
  std::shared_ptr<proto::GetArenaTargetUserListReceiveData> targetUserListData;
  std::shared_ptr<proto::GetArenaTopRankingReceiveData> rankingData;
  std::shared_ptr<proto::GetArenaRewardDetailReceiveData> rewardDetailData;
  std::shared_ptr<proto::EndBattleArenaReceiveData> endBattleData;
  std::shared_ptr<proto::GetArenaBattleHistoryReceiveData> historyData;
  std::shared_ptr<proto::GetArenaBattleUserReceiveData> arenaBattleUserData; // whom the player fights at the moment

  // Of each arena, the last list of opponents also tells the stage: while the player's cards fight there is no newer
  // one.
  std::map<ArenaType, std::shared_ptr<const proto::GetArenaTargetUserListReceiveData>> stageData;

  // What has come in while the player was away, until it was told.
  enum class TimeRewardType : int32_t { Time, Defend };
  struct TimeRewardData {
    TimeRewardType type{};
    int32_t coin = 0;
    RewardType rewardType = RewardType::MoneyArena;
    std::string msg{};
  };
  std::vector<TimeRewardData> timeRewardDataList;

  // How the last season ended for the player, until it was told; null otherwise.
  struct ArenaGroupRewardData {
    std::string beforeArenaName{};
    int32_t beforeBestRank = -1;
    int32_t beforeLastRank = -1;
    std::string nowArenaName{};
  };
  std::shared_ptr<const ArenaGroupRewardData> arenaGroupRewardData;
  void DeleteArenaGroupRewardData() { arenaGroupRewardData.reset(); }

  // What the player has chosen; null where that isn't there.
  static constexpr int32_t Nobody = -1;
  int32_t selectOpponentIndex = Nobody;
  int32_t selectHistoryIndex = 0;
  std::shared_ptr<const rocache::ReadOnlyArenaUser> selectOpponentData() const;
  std::shared_ptr<proto::ArenaBattleHistoryInfo> GetHistoryInfo(int32_t index) const;
  std::shared_ptr<proto::ArenaBattleHistoryInfo> selectHistoryInfo() const {
    return GetHistoryInfo(selectHistoryIndex);
  }

  bool isResult = false;   // of a battle, that is to be shown
  engine::Hold startCover; // over the screen from the start of a battle until the arena shows

  // The player there. Null before they have been there, and all else says no. Who isn't on a visit names the arena.
  static ArenaType Current();
  static std::shared_ptr<proto::UserArenaInfo> userArenaInfo(ArenaType arena = Current());
  static bool isPlay();                                 // their cards fight
  static bool isBattleEnd(ArenaType arena = Current()); // they have fought, and the result is to be seen
  static bool isNewSeason(ArenaType arena = Current());
  bool isEntry() const;          // they have a place
  bool isBestRankDirect() const; // the last battle has brought them to their best one
  bool isCanBattle() const { return playCount() >= 1 && coolTime() <= 0; }

  // Plays, and the rest between two of them in seconds.
  static int32_t playCount(ArenaType arena = Current());
  static int32_t playCountMax(ArenaType arena = Current());
  static std::string GetPlayCountText();         // of all; none left is red
  static std::string GetPlayCountIntervalText(); // until the next play comes back; empty when none does
  static int32_t coolTime();
  static std::string GetCoolTimeText();
  // For gems the player needn't wait for it, and gets all plays back; the latter gets dearer each time.
  static int32_t needPayCountShortcutArenaPlayInterval();
  static int32_t needPayCountHealPlayCount();
  void ShortcutArenaPlayInterval(const Done& success, const Refused& warning);
  void HealArenaPlayCount2(const engine::Callback<void(HealArenaPlayCountCancelReason reason)>& success,
                           const Refused& warning);

  // What each attack brings that the player's team beats.
  int32_t defendReward() const;
  RewardType defendRewardType() const {
    return mode == ArenaType::Trinity ? RewardType::MoneyArenaTrinity : RewardType::MoneyArena;
  }

  // Seasons

  int32_t seasonid = 0;
  cache::ScheduleSimple arenaSchedule;        // when it can be played,
  cache::ScheduleSimple arenaSummarySchedule; // and when its places are summed up
  bool isOver() const;                        // nobody fights any more
  bool isSummary() const;
  bool isNotSeasonData() const; // there is none
  bool IsPlayArena() const;     // tells the player why not
  static std::string GetArenaSeasonName(int32_t season);

  // As home was last told, or the list of opponents was refused.
  ArenaSeasonState arenaSeasonState = ArenaSeasonState::None;
  void SetCloseArenaSeasonState(const std::vector<ArenaSeasonState>& states) {
    arenaSeasonState = states.empty() ? ArenaSeasonState::None : states.front();
  }
  void UpdateArenaSeasonState(int64_t warning);
  bool IsPlayArenaState(bool need_message) const; // with it, the player is told why not

  // Requests. The opponents don't change again at once: within some seconds the same ones stay.

  bool isCanMatching() const;
  void GetArenaTargetUserList(const Done& success, const Refused& warning);
  // The chosen opponent is kept for the player for a while; they fight the selected deck, or all teams of one.
  void LockArenaTargetUser(int32_t userid, const engine::Callback<void(bool isLocked)>& success,
                           const Refused& warning);
  // Others may fight the chosen one again, unless a battle has begun.
  static void UnLockArenaTargetUser(ArenaType arena);
  // For the page of the team: until it is given back, wherever the player is by then.
  [[nodiscard]] engine::Hold KeepOpponent() const;
  void StartBattleArena(const Done& success, const Refused& warning);
  void GetArenaBattleUser(const Done& success, const Refused& warning);
  // Whether the battle is over: the player's data tells it afterwards. The server is asked every few seconds only.
  void BackstageCheckResult(const Done& checked, const Refused& warning);
  void EndBattleArena(const Done& success, const Refused& warning);
  void GetArenaTopRanking(const Done& success, const Refused& warning);
  void GetArenaRewardDetail(const Done& success, const Refused& warning); // once a visit
  void GetArenaBattleHistory(const Done& success, const Refused& warning);

  // Dialogs; their callback runs when they are closed, at once where there is nothing to tell.

  void OpenBattleCheck() const; // why no battle can begin, and what gems can do about it
  void OpenErrorResult(const Done& closed) const;
  void OpenBestRankReward(const Done& closed) const;
  void OpenSeasonBestRankReward(const Done& closed) const;
  void OpenPlayReward(const Done& closed) const;
  void ShowBattleResult() const;

  COMPONENT(ArenaManager, ComponentSingleton<ArenaManager>)

 private:
  template <class Reply>
  engine::Callback<void(std::shared_ptr<Reply>)> Keep(std::shared_ptr<Reply> ArenaManager::*slot, const Done& success);
  void TakeOpponents(std::shared_ptr<proto::GetArenaTargetUserListReceiveData> reply);

  int32_t visit_ = 0; // counts them: an answer to an earlier one comes too late
  bool isSendMatching_ = false;
  std::optional<double> matchingTime_; // seconds since the start of the client
  std::map<ArenaType, std::optional<double>> checkTimes_;
};
