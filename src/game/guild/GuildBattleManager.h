#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "game/guild/GuildDamageLog.h"

enum class RankingType : int32_t;
namespace proto {
struct EndBattleEventGuildBattleReceiveData;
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
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;
  template <class Reply>
  using Taker = engine::Callback<void(const std::shared_ptr<const Reply>& reply)>;
  template <class Reply>
  using Kept = std::shared_ptr<const Reply>;

  // The event that pages are about: the one that is played, else one that can still be seen. It stays when there is
  // none any more.
  std::shared_ptr<const proto::EventTopCacheInfo> currentEventTopInfo;
  void FindEventTopInfo();
  void SetEventTopCache(int32_t event_topid); // null for one that there isn't; below 1 the same one, as it is now
  // The top id of the event that other pages lead to: the latest one. -1 when there is none.
  static int32_t GetPrimaryGuildBattleID();
  int32_t TodayCount() const; // of its days, from 1; 0 without an event

  // The event's page. Whoever is on his way there isn't led home before all of it has come.
  Kept<proto::GetEventGuildBattleTopReceiveData> guildBattleTopData;
  void SendGetGuildBattleTop(int32_t event_topid, const Taker<proto::GetEventGuildBattleTopReceiveData>& cb,
                             const WarningCallback& cb_warning);
  int32_t selectBossIndex = 0;
  void ResetSelectBossIndex() { selectBossIndex = 0; }
  int32_t selectEnemyCardId = 0;
  const proto::GuildBattleEnemyInfo* selectEnemyInfo() const; // else the first boss; null without any
  GuildDamageLog damageLog;
  void SendGetGuildBattleDamageLog(const Done& cb, const WarningCallback& cb_warning);
  bool IsBattleStartWarning() const; // another member has just begun to fight the chosen boss

  // A battle
  void SendUseTicketEventGuildBattle(const Taker<proto::UseTicketEventGuildBattleReceiveData>& cb,
                                     const WarningCallback& cb_warning);
  void SendSelectEventGuildBattleEnemy(const Done& cb, const WarningCallback& cb_warning);
  Kept<proto::StartBattleEventGuildBattleReceiveData> questStartData;
  void SendStartBattleEventGuildBattle(const Taker<proto::StartBattleEventGuildBattleReceiveData>& cb,
                                       const WarningCallback& cb_warning);
  Kept<proto::EndBattleEventGuildBattleReceiveData> endBattleData;
  // Tells the server that the battle is over; send_count counts the attempts.
  void SendEndBattleEventGuildBattle(const Done& success, const WarningCallback& warning, int32_t send_count);

  // What helps there, and what it brings
  Kept<proto::GetEventGuildBattleBonusReceiveData> countBonuses; // by the number of battles
  void SendGetEventGuildBattleBonus(const Taker<proto::GetEventGuildBattleBonusReceiveData>& cb,
                                    const WarningCallback& cb_warning);
  Kept<proto::GetEventGuildBattleElementBonusReceiveData> elementBonusData;
  void SendGetEventGuildBattleElementBonus(const Taker<proto::GetEventGuildBattleElementBonusReceiveData>& cb,
                                           const WarningCallback& cb_warning);
  void SendGetEventGuildBattleRewardDetail(const Taker<proto::GetEventGuildBattleRewardDetailReceiveData>& cb,
                                           const WarningCallback& cb_warning);

  // Rankings
  Kept<proto::GetEventGuildBattleRankingReceiveData> rankingInfo;
  void SendGetGuildBattleRankingGuild(const Taker<proto::GetEventGuildBattleRankingReceiveData>& cb,
                                      const WarningCallback& cb_warning);
  Kept<proto::GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData> dailyGroupRankingData;
  void SendGetGuildBattleDailyGroupRanking(
      const Taker<proto::GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData>& cb,
      const WarningCallback& cb_warning);

  // How guilds have done in events that are over. Null while it is asked for, and when that was refused.
  Kept<proto::GetPlayRankingGuildReceiveData> playRankingGuildData;
  void SendGetPlayRankingGuild(int64_t guildid, const Done& success, const WarningCallback& warning);
  void SendGetRankingGuild(RankingType type, int32_t ranking_id, int32_t rank_min,
                           const Taker<proto::GetRankingGuildReceiveData>& success, const WarningCallback& warning);

  // How far the server says the player's battle is.
  static bool isBattleBefore() { return State() == PlayBattleContentState::Start; }
  static bool isBattle() { return State() == PlayBattleContentState::BattleStart; }
  static bool isBattleEnd() { return State() == PlayBattleContentState::BattleEnd; }

  // Gets a room again for an interrupted battle.
  void ComebackBattle(const Done& /*success*/, const Done& cancel) { cancel(); }

  COMPONENT(GuildBattleManager, ComponentSingleton<GuildBattleManager>)

 private:
  static PlayBattleContentState State() { return UserPlayBattleContentInfoListEx::GetState(BattleType::GuildBattle); }
  int32_t EventTopId() const; // 0 without an event
  bool IsLeague() const;
};
