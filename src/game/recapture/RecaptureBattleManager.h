#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/data/GuildBattles.h"
#include "records/data/Rankings.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Home.h"

namespace proto {
struct EndEventRecaptureBattleReceiveData;
struct EventTopCacheInfo;
struct GetEventRecaptureBattleLogReceiveData;
struct GetEventRecaptureBattleTopReceiveData;
} // namespace proto

// The event in which guilds win a town back place by place: what the server last told of it, what follows from that,
// and the battles. RecaptureBattleInfoEx.h tells what the records mean. Start-up adds it to the main object.
class RecaptureBattleManager : public ComponentSingleton<RecaptureBattleManager> {
 public:
  static constexpr std::string_view RecaptureBattleTopPage = "RecaptureBattleInfoTop";

  using Done = engine::Callback<void()>;
  using TopData = proto::GetEventRecaptureBattleTopReceiveData;
  using Location = std::shared_ptr<const proto::RecaptureBattleLocationInfo>;

  // The present event; null when there is none.
  std::shared_ptr<const proto::EventTopCacheInfo> recaptureBattleCache;
  // Looks for it anew, for the one of an event top or for any.
  void UpdateCache(int32_t event_top_id = -1);
  bool isHeld() const; // it can be seen
  bool isOpen() const; // it is played
  int32_t startMonth() const;
  int32_t DayOf(int64_t time) const; // of the event, from 1 on

  // The map, as the server last told it; null until then, and while it is fetched. Without an event nothing is sent.
  std::shared_ptr<TopData> topData;
  void SendGetEventRecaptureBattleTop(const Done& cb, const Refused& cb_warning);
  void SendGetEventRecaptureBattleTop(int32_t event_top_id, const Done& cb, const Refused& cb_warning);

  // Places are known by their numbers. Null for none.
  int32_t selectStageNo = 0;
  Location GetLocation(int32_t no) const;
  Location GetLocation() const { return GetLocation(selectStageNo); } // the chosen one
  Location GetLastBoss() const;                                       // the first of them who hasn't fallen
  int32_t selectEnemyDetailIdx = 0;

  // What follows from the map. Places that are taken come first in the bonuses and the bosses.
  struct BonusData {
    int32_t stageNo = 0;
    bool isComplete = false;
    proto::BattleBonusCountRuleInfo info;
  };
  std::vector<BonusData> locationBonusList;
  std::vector<BonusData> rewardLocationBonusList; // new since the last visit
  std::vector<Location> bossLocationList;
  std::vector<Location> difficultyNoticeLocationList; // last bosses whose fall has opened another part of the town
  int32_t diff() const;                               // the highest difficulty whose last boss has fallen; 0 for none
  static std::string BuildBonusDescription(const proto::BattleBonusCountRuleInfo& info);

  // What the player hasn't been told yet.
  bool isReward() const;
  bool isRecapture() const; // the place of the last battle was taken by it
  bool isRewardBonus() const { return !rewardLocationBonusList.empty(); }
  bool isRateRankUp() const;
  bool isOpenLastBoss() const;
  bool isOpenDifficultyNotice() const { return !difficultyNoticeLocationList.empty(); }
  bool isResetDeckUsed() const;
  bool isNewChat() const;
  bool isCompleteExceptLastBoss() const;
  bool isRecvStamina = false; // for the visit, from the guild
  // Whether the player is asked before the first battle of the event.
  bool isNotifyFirstStartWarn = false;
  void InitNotifyFirstStartWarnFlag();
  void UpdateNotifyFirstStartWarnFlag();

  // Who did what, the newest first. Above the rows of a day stands its heading; today has none.
  struct LogDetailData {
    enum class TYPE : int32_t { DATE, DAMAGE, CHALLENGE, COMPLETE, DEFEAT_AGAIN };
    TYPE type = TYPE::DATE;
    int32_t day = -1; // of the event, from 1 on
    std::shared_ptr<const proto::RecaptureBattleLogInfo> log;
    int32_t gauge = 0; // of the place, after this
  };
  struct LogData {
    int32_t stageNo = 0;
    std::shared_ptr<proto::GetEventRecaptureBattleLogReceiveData> logData;
    std::vector<LogDetailData> logDetailList;
    bool IsAll() const { return stageNo == allStages; }
  };
  std::shared_ptr<const LogData> logAllData, logStageData;
  void SendGetEventRecaptureBattleLogAll(const Done& cb, const Refused& cb_warning);
  void SendGetEventRecaptureBattleLogStage(const Done& cb, const Refused& cb_warning);

  // How the guild stands among others, today and in all. Null until the server has told it.
  std::shared_ptr<const proto::RankingInfo> groupRankingInfo, totalRankingInfo;
  void SendGetEventRecaptureBattleRanking(const Done& cb, const Refused& cb_warning);
  bool isJoinGroupRanking() const { return HasPlace(groupRankingInfo); }
  bool isJoinTotalRanking() const { return HasPlace(totalRankingInfo); }
  bool isNotAggregationGroupRanking() const { return IsWaiting(groupRankingInfo); }
  bool isNotAggregationTotalRanking() const { return IsWaiting(totalRankingInfo); }
  std::vector<proto::EventRecaptureBattleDailyGuildGroupRankingInfo> groupHistoryList; // the last day first
  void SendGetEventRecaptureBattleDailyGuildGroupRankingDays(const Done& cb, const Refused& cb_warning);

  static constexpr DeckType deckType = DeckType::RecaptureBattle;
  static int32_t DeckBattleMax(); // how often each of the player's decks may fight a day
  // What the chosen place gives to cards that like it, in the words of the event.
  struct PlaceBonus {
    FavoritePlace place{};
    std::string text; // empty for none
  };
  PlaceBonus GetPlaceBonus() const;

  // How far the server says the player's battle is.
  static bool isBattleBefore() { return State() == PlayBattleContentState::Start; }
  static bool isBattle() { return State() == PlayBattleContentState::BattleStart; }
  static bool isBattleEnd() { return State() == PlayBattleContentState::BattleEnd; }

  // Tells the server that the battle at the chosen place begins.
  void SendStartEventRecaptureBattle(const Done& success, const Refused& warning);
  bool IsFinishAvailable() const; // the event goes on; otherwise the player is told, and led home
  // Tells the server that the battle is over, and keeps what it answers; send_count counts the attempts.
  void SendEndEventRecaptureBattle(const Done& success, const Refused& warning, int32_t send_count);
  std::shared_ptr<proto::EndEventRecaptureBattleReceiveData> endData; // null once the map has noted its news
  // Says why a battle doesn't count, then leads to the event, or home when that is over.
  static void CancelRecaptureBattle(RecaptureBattleCancelReason reason, const std::string& opponent);

  // From a page above the map back to it, which then gets the event.
  static void BackToMap(std::string_view ev_name, int32_t id = 0);
  // Pages that tell what is new.
  static void OpenReward();
  static void OpenRewardBonus();
  void OpenRateNotice() const;
  static void OpenDrinkNotice();
  static void OpenDifficultyNotice();
  static void OpenLastBossCutin();
  enum class ModeConfirmFrom : int32_t { Guild, Home };
  static void OpenModeConfirm(ModeConfirmFrom from);
  // False: the event has no lesson of its own, so what comes after it begins at once.
  static bool PlayCommonTutorial(const Done& end_cb, const Refused& warning_cb);

  COMPONENT(RecaptureBattleManager, ComponentSingleton<RecaptureBattleManager>)

 private:
  static constexpr int32_t allStages = -1;
  using Ranking = std::shared_ptr<const proto::RankingInfo>;

  static PlayBattleContentState State() {
    return UserPlayBattleContentInfoListEx::GetState(BattleType::RecaptureBattle);
  }
  static bool HasPlace(const Ranking& ranking) { return ranking && !ranking->ranking_rank.empty(); }
  static bool IsWaiting(const Ranking& ranking) {
    return ranking && ranking->score_point > 0 && ranking->ranking_rank.empty();
  }
  void ClearLists();
  void ReceiveTop(std::shared_ptr<TopData> top);
  int32_t DifficultyOf(const proto::RecaptureBattleLocationInfo& location) const; // 0 for what isn't on the map
  void SendGetEventRecaptureBattleLog(int32_t stage_no, std::shared_ptr<const LogData>& log, const Done& cb,
                                      const Refused& cb_warning);
  void SortLogs(LogData& log) const;
};

inline RecaptureBattleManager& Recapture() {
  return *RecaptureBattleManager::instance();
}
