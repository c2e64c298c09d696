#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/CardTables.h"
#include "engine/base/Callback.h"
#include "engine/base/Signal.h"
#include "engine/math/Color.h"
#include "engine/tasks/Task.h"
#include "game/events/RaidId.h"
#include "net/social/Refused.h"
#include "records/Results.h"
#include "records/data/PvpAndRaids.h"
#include "records/data/Rankings.h"
#include "records/enums/Cards.h"

namespace proto {
struct CommonResultReceiveData;
struct EndBattleEventRaidReceiveData;
struct EventTopCacheInfo;
struct GetEventRaidDailyHighScoreListReceiveData;
struct GetEventRaidRankingReceiveData;
struct GetEventRaidTopReceiveData;
struct GetResultEventRaidReceiveData;
struct StartEventRaidReceiveData;
struct StartEventRescueRaidReceiveData;
struct UserPlayRaidInfo;
} // namespace proto

// Raids: bosses that come to a player during an event, and that others may help to beat. It keeps what the server last
// told of them. Start-up adds it to the main object.
class RaidManager : public ComponentSingleton<RaidManager> {
 public:
  using Done = engine::Callback<void()>;

  // New ones that the server has told of, until the player has been told: the hardest by its own page, the others by a
  // notice.
  std::optional<proto::EventRaidInfo> newRaidInfo;
  std::vector<proto::EventRaidInfo> newOtherRaidInfo;
  bool hasNewRaid() const { return newRaidInfo || !newOtherRaidInfo.empty(); }
  void ClearNewRaidData(bool isClearOtherList);
  static bool isHideRaidCutIn();                                 // the player wants no page for them
  static int32_t DifficultyOf(const proto::EventRaidInfo& info); // the higher, the harder
  static int32_t raidKeepMax();
  static bool IsFull(); // so many wait for the player that no further ones come

  // The player's raid, as the server has it.
  static std::shared_ptr<proto::UserPlayRaidInfo> userPlayRaidInfo(); // null for none
  static bool isBattleBefore();
  static bool isBattle();
  static bool isBattleEnd();
  static bool isPlay() { return isBattle() || isBattleEnd(); }
  static bool isEvent();

  // The event whose raids are in view; null for none.
  std::shared_ptr<const proto::EventTopCacheInfo> currentEventTopInfo;
  bool IsAvailable() const;
  bool IsFinishAvailable() const; // its pages are open; otherwise the player is told, and led home
  bool CheckRaidEnd() const;      // the other way round
  std::string GetRaidEventName() const;
  std::string GetRaidEventPeriodString() const;
  int32_t GetLimitBreakID(size_t index) const; // the item that breaks the limit of a card of the event
  int64_t GetRaidBeatPoint() const;
  int64_t GetRaidRescuePoint() const;
  int32_t GetRaidRescueTicketNum() const;

  // The raids: the player's own, and those of others who want help. What is asked for "in view" are the latter with
  // isRescue.
  bool isRescue = false;
  std::vector<proto::EventRaidInfo> raidList;
  std::vector<proto::EventRescueRaidInfo> rescueList;
  std::optional<proto::EventRaidInfo> currentRaidInfo; // the chosen ones
  std::optional<proto::EventRescueRaidInfo> currentRescueInfo;
  int GetListIndex(int64_t raid_uniqid) const; // in view; -1 for none
  // The server doesn't want to be asked for the list in view all the time.
  bool isCanUpdateList() const;
  void ResetUpdateListInterval();
  void SetUpdateListInterval(float sec);

  // Who has fought in the player's chosen raid may not do so again.
  bool IsChallenged(CharacterType character_type, int64_t uniq_id) const;
  size_t GetChallengedBattleNum() const;
  size_t GetChallengedAssistNum() const;
  bool IsExistChallenged() const { return GetChallengedBattleNum() + GetChallengedAssistNum() > 0; }

  bool IsExistHistoryDeck() const; // the player has fought in raids before
  Found<BattleCardRow> GetRaidBossCardData() const;
  static engine::Color GetRaidBossColor(ElementType elementType);
  static engine::Color GetRaidDifficultyColor(int32_t difficulty);

  // What the server answered last; null until then.
  std::shared_ptr<const proto::GetEventRaidTopReceiveData> currentRaidTopData;
  std::shared_ptr<const proto::EndBattleEventRaidReceiveData> endBattleRaidData;
  std::shared_ptr<const proto::GetResultEventRaidReceiveData> resultRaidData;
  std::shared_ptr<const proto::GetEventRaidRankingReceiveData> rankingData;
  std::shared_ptr<const proto::GetEventRaidDailyHighScoreListReceiveData> dailyHighScoreData;
  std::vector<proto::RankingRewardInfo> rankingRewardInfo; // for damage in the raid in view

  // Asks for it. Without an id it is the event in view.
  void GetRaidTopData(int32_t event_topid, const Done& cb, const Refused& warning);
  void GetRaidListData(const Done& cb, const Refused& warning);
  void GetRescueRaidListData(bool isListup, const Done& cb, const Refused& warning);
  void GetResultEventRaid(const std::vector<int64_t>& raid_uniqids, const Done& cb, const Refused& warning);
  void GetAllResultEventRaid(const Done& cb, const Refused& warning); // all in view whose rewards wait
  void GetRaidDamageRankingRewardInfo(const Done& cb, const Refused& warning);
  void GetRaidRanking(int32_t event_top_id, const Done& cb, const Refused& warning);
  void GetRaidRanking(const Done& cb, const Refused& warning) { GetRaidRanking(EventTopId(), cb, warning); }
  void GetDailyHighScoreList(int32_t event_top_id, const Done& cb, const Refused& warning);
  void GetDailyHighScoreList(const Done& cb, const Refused& warning) {
    GetDailyHighScoreList(EventTopId(), cb, warning);
  }

  // Battles. The reply may say why there is none.
  using Started = engine::Callback<void(std::shared_ptr<proto::StartEventRaidReceiveData> reply)>;
  using RescueStarted = engine::Callback<void(std::shared_ptr<proto::StartEventRescueRaidReceiveData> reply)>;
  void StartEventRaid(int64_t raid_uniqid, const Started& cb, const Refused& warning);
  void StartEventRaidRescue(int64_t raid_uniqid, const RescueStarted& cb, const Refused& warning);
  void EndBattleEventRaid(const Done& cb, const Refused& warning); // goes on at once when none has ended
  static void ChooseComebackDeck();                                // before an interrupted battle is taken up

  void OnCreated() override;

  COMPONENT(RaidManager, ComponentSingleton<RaidManager>)

 private:
  void OnCommonResultRecvCall(const proto::CommonResultReceiveData* data);
  int32_t EventTopId() const;

  // Others are at the board of rescues: the request goes out again, first at once, then later and later.
  using Request = std::function<void(const Refused& warning)>;
  void SendPatiently(const Request& request, const Refused& warning, int32_t refusals = 0);
  engine::Task<> SendLater(Request request, Refused warning, int32_t refusals);

  double raidListTime_ = 0, rescueListTime_ = 0; // from then on the lists may be asked for
  engine::Connection replies_;
};

inline RaidManager& Raids() {
  return *RaidManager::instance();
}
