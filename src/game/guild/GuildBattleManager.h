#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "engine/math/Color.h"
#include "game/guild/GuildDamageLog.h"
#include "net/social/Refused.h"
#include "records/data/EventTops.h"
#include "records/data/Rankings.h"

namespace proto {
struct EndBattleEventGuildBattleReceiveData;
struct EventGuildBattleLeagueGroupInfo;
struct EventTopCacheInfo;
struct GetEventGuildBattleBonusReceiveData;
struct GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData;
struct GetEventGuildBattleElementBonusReceiveData;
struct GetEventGuildBattleRankingReceiveData;
struct GetEventGuildBattleRewardDetailReceiveData;
struct GetEventGuildBattleTopReceiveData;
struct GetPlayRankingGuildReceiveData;
struct GetRankingGuildReceiveData;
struct GuildBattleEnemyInfo;
struct StartBattleEventGuildBattleReceiveData;
struct UseTicketEventGuildBattleReceiveData;
} // namespace proto

// The guild's battles against bosses: the event that pages are about, and all that is asked of the server there. What a
// page shows is the last reply; it stays until the next one. Start-up adds it to the main object.
class GuildBattleManager : public ComponentSingleton<GuildBattleManager> {
 public:
  using Done = engine::Callback<void()>;
  template <class Reply>
  using Taker = engine::Callback<void(const std::shared_ptr<const Reply>& reply)>;
  template <class Reply>
  using Kept = std::shared_ptr<const Reply>;

  enum class Mode : int32_t { Normal, Preliminary, League };

  // The event that pages are about: the one that is played, else one that can still be seen. It stays when there is
  // none any more.
  std::shared_ptr<const proto::EventTopCacheInfo> currentEventTopInfo;
  void FindEventTopInfo();
  void SetEventTopCache(int32_t event_topid); // null for one that there isn't; below 1 the same one, as it is now
  void FindEventTopInfoFromBattleInfo();      // the one in which the player fights
  // The top id of the event that other pages lead to: the latest one. -1 when there is none.
  static int32_t GetPrimaryGuildBattleID();

  // What it is. Without an event all of this is false, 0 or null.
  bool isAvailable() const; // it is played
  bool isOpen();            // played, or still to be seen after that; looks for an event when there is none
  const cache::EventGuildBattleCache* guildBattleCache() const;
  GuildBattleType guildBattleType() const;
  int32_t guildBattleId() const;
  int32_t guildBattleRaidId() const; // under which the player's day is kept
  Mode mode() const;
  const std::vector<cache::ScheduleBossCache>* bossSchedules() const;
  int32_t TotalDays() const;
  ScheduleBossType TutorialType() const;
  int32_t medal() const; // points of the event that the player holds

  // Its days, from 1 on
  int32_t TodayCount() const;
  cache::ScheduleSimple DaySchedule(int32_t day = 0) const; // when it is fought; below 1 today
  int32_t GetRound(int32_t day = -1) const;                 // -1 for the last day, -2 for the one before; below 0 today
  std::string GetDayStartTimeString() const;
  std::string GetDayEndTimeString(bool is_minus_one_minute) const;
  std::string GetEventPeriodString() const;
  // While it can be seen; otherwise the player is told, and led home.
  bool IsFinishAvailable() const;
  bool CheckEventEnd() const { return currentEventTopInfo && !IsFinishAvailable(); }
  void OpenGuildLockMessage() const;

  // The event's page. Whoever is on their way there isn't led home before all of it has come.
  Kept<proto::GetEventGuildBattleTopReceiveData> guildBattleTopData;
  void SendGetGuildBattleTop(int32_t event_topid, const Taker<proto::GetEventGuildBattleTopReceiveData>& cb,
                             const Refused& cb_warning);
  // Has a word before it opens: fetches its data, or shows those who have no part in a league how that stands.
  void OnBeforeChangeCancel(const std::string& now_page, int32_t event_topid);
  ScheduleBossType scheduleBossType() const;
  int32_t selectBossIndex = 0;
  void ResetSelectBossIndex() { selectBossIndex = 0; }
  int32_t selectEnemyCardId = 0;
  const proto::GuildBattleEnemyInfo* selectEnemyInfo() const; // else the first boss; null without any
  static engine::Color GetBossColor(ElementType elementType);
  bool IsExistHistoryDeckRaid() const;
  // What the falls of bosses have brought since the last time: things of one kind are added up.
  std::vector<cache::RewardSimple> clearRewards;
  int64_t clearRewardMoney = 0;
  void CreateClearRewardList();
  GuildDamageLog damageLog;
  void SendGetGuildBattleDamageLog(const Done& cb, const Refused& cb_warning);
  bool IsBattleStartWarning() const; // another member has just begun to fight the chosen boss

  // Leagues
  static bool isElection(); // the player's guild takes part in one
  bool isLeagueEnd() const;
  GuildBattlePreliminaryLeagueType preliminaryResult() const;
  bool isLeagueCeremonyEnd() const;
  bool isLeagueUnmatch() const; // it has no opponents yet
  bool isIntermission() const;
  void OpenGuildTournamentRankingSimple(int32_t event_topid);

  // A battle
  void SendUseTicketEventGuildBattle(const Taker<proto::UseTicketEventGuildBattleReceiveData>& cb,
                                     const Refused& cb_warning);
  void SendSelectEventGuildBattleEnemy(const Done& cb, const Refused& cb_warning);
  Kept<proto::StartBattleEventGuildBattleReceiveData> questStartData;
  void SendStartBattleEventGuildBattle(const Taker<proto::StartBattleEventGuildBattleReceiveData>& cb,
                                       const Refused& cb_warning);
  Kept<proto::EndBattleEventGuildBattleReceiveData> endBattleData;
  bool isResultNew = false; // nobody has shown it yet
  // Tells the server that the battle is over; send_count counts the attempts.
  void SendEndBattleEventGuildBattle(const Done& success, const Refused& warning, int32_t send_count);

  // What helps there, and what it brings
  Kept<proto::GetEventGuildBattleBonusReceiveData> countBonuses; // by the number of battles
  void SendGetEventGuildBattleBonus(const Taker<proto::GetEventGuildBattleBonusReceiveData>& cb,
                                    const Refused& cb_warning);
  Kept<proto::GetEventGuildBattleElementBonusReceiveData> elementBonusData;
  void SendGetEventGuildBattleElementBonus(const Taker<proto::GetEventGuildBattleElementBonusReceiveData>& cb,
                                           const Refused& cb_warning);
  void SendGetEventGuildBattleRewardDetail(const Taker<proto::GetEventGuildBattleRewardDetailReceiveData>& cb,
                                           const Refused& cb_warning);

  // Rankings
  Kept<proto::GetEventGuildBattleRankingReceiveData> rankingInfo;
  void SendGetGuildBattleRankingGuild(const Taker<proto::GetEventGuildBattleRankingReceiveData>& cb,
                                      const Refused& cb_warning);
  Kept<proto::GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData> dailyGroupRankingData;
  const proto::RankingInfo* GetRankingInfo(RankingType ranking_type) const; // null for none
  const proto::EventGuildBattleLeagueGroupInfo* GetLeagueGroupInfo() const; // the same
  // Everybody in one of them; the list begins anew with index 0.
  std::vector<proto::RankingUserInfo> rankingUserList;
  void SendGetEventGuildBattleRankingUserList(RankingType ranking_type, int32_t day, int32_t index, const Done& cb,
                                              const Refused& cb_warning);
  void SendGetGuildBattleDailyGroupRanking(
      const Taker<proto::GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData>& cb, const Refused& cb_warning);

  // How guilds have done in events that are over. Null while it is asked for, and when that was refused.
  Kept<proto::GetPlayRankingGuildReceiveData> playRankingGuildData;
  void SendGetPlayRankingGuild(int64_t guildid, const Done& success, const Refused& warning);
  void LoadAheadPlayRankingGuild(int64_t guildid, const Done& success); // while nobody waits for it
  std::vector<proto::RankingUserInfo> rankingLogList; // of one of them; it begins anew with the first place
  void SendGetRankingGuild(RankingType type, int32_t ranking_id, int32_t rank_min,
                           const Taker<proto::GetRankingGuildReceiveData>& success, const Refused& warning);

  // How far the server says the player's battle is.
  static bool isBattleBefore() { return State() == PlayBattleContentState::Start; }
  static bool isBattle() { return State() == PlayBattleContentState::BattleStart; }
  static bool isBattleEnd() { return State() == PlayBattleContentState::BattleEnd; }

  // The player's day has begun, on which each of their teams may fight once.
  bool isStartedRaid() const { return IsStarted(guildBattleRaidId()); }
  bool isStartedQuest() const { return IsStarted(guildBattleId()); }
  static bool isChallengeRaid(); // a team has fought

  COMPONENT(GuildBattleManager, ComponentSingleton<GuildBattleManager>)

 private:
  static PlayBattleContentState State() { return UserPlayBattleContentInfoListEx::GetState(BattleType::GuildBattle); }
  static bool IsStarted(int32_t guild_battleid);
  int32_t EventTopId() const; // 0 without an event
};

inline GuildBattleManager& GuildBattles() {
  return *GuildBattleManager::instance();
}
