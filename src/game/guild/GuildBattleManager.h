#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "game/session/NotYet.h"

enum class RankingType : int32_t;
namespace proto {
struct EventTopCacheInfo;
struct GetPlayRankingGuildReceiveData;
struct GetRankingGuildReceiveData;
} // namespace proto

// The guild's battles against bosses. Start-up adds it to the main object.
class GuildBattleManager : public ComponentSingleton<GuildBattleManager> {
 public:
  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;

  // The event that pages are about: the one that is played, else one that can still be seen. It stays when there is
  // none any more.
  std::shared_ptr<const proto::EventTopCacheInfo> currentEventTopInfo;
  void FindEventTopInfo();
  // The top id of the event that other pages lead to: the latest one. -1 when there is none.
  static int32_t GetPrimaryGuildBattleID();

  int32_t selectBossIndex = 0;
  void ResetSelectBossIndex() { selectBossIndex = 0; }

  // How guilds have done in events that are over. Null while it is asked for, and when that was refused.
  std::shared_ptr<const proto::GetPlayRankingGuildReceiveData> playRankingGuildData;
  void SendGetPlayRankingGuild(int64_t guildid, const Done& success, const WarningCallback& warning);
  using RankingTaker = engine::Callback<void(const std::shared_ptr<const proto::GetRankingGuildReceiveData>& reply)>;
  void SendGetRankingGuild(RankingType type, int32_t ranking_id, int32_t rank_min, const RankingTaker& success,
                           const WarningCallback& warning);

  // How far the server says the player's battle is.
  static bool isBattleBefore() { return State() == PlayBattleContentState::Start; }
  static bool isBattle() { return State() == PlayBattleContentState::BattleStart; }
  static bool isBattleEnd() { return State() == PlayBattleContentState::BattleEnd; }

  // Gets a room again for an interrupted battle.
  void ComebackBattle(const Done& /*success*/, const Done& cancel) { cancel(); }
  // Tells the server that the battle is over; send_count counts the attempts.
  void SendEndBattleEventGuildBattle(const Done& /*success*/, const WarningCallback& warning, int32_t /*send_count*/) {
    NotYet("ギルドバトル", warning);
  }

  COMPONENT(GuildBattleManager, ComponentSingleton<GuildBattleManager>)

 private:
  static PlayBattleContentState State() { return UserPlayBattleContentInfoListEx::GetState(BattleType::GuildBattle); }
};
