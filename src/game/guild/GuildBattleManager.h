#pragma once

#include <cstdint>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "game/session/NotYet.h"

// The guild's battles against bosses. Start-up adds it to the main object.
class GuildBattleManager : public ComponentSingleton<GuildBattleManager> {
 public:
  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;

  int32_t selectBossIndex = 0;
  void ResetSelectBossIndex() { selectBossIndex = 0; }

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
