#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "game/session/NotYet.h"
#include "records/Results.h"
#include "records/enums/Cards.h"

// Raids: bosses that many players fight. Start-up adds it to the main object.
class RaidManager : public ComponentSingleton<RaidManager> {
 public:
  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;

  bool isEvent = false;                               // the battle belongs to one
  std::vector<proto::EventRaidInfo> newOtherRaidInfo; // new ones of other players, until a notice has told of them

  // The card has fought in the present raid already.
  bool IsChallenged(CharacterType /*character_type*/, int64_t /*uniq_id*/) const { return false; }

  // How far the server says the player's battle is.
  static bool isBattleBefore() { return State() == PlayBattleContentState::Start; }
  static bool isBattle() { return State() == PlayBattleContentState::BattleStart; }
  static bool isBattleEnd() { return State() == PlayBattleContentState::BattleEnd; }

  // Gets a room again for an interrupted battle.
  void ComebackBattle(const Done& /*success*/, const Done& cancel) { cancel(); }
  void EndBattleEventRaid(const Done& /*success*/, const WarningCallback& warning) { NotYet("レイド", warning); }

  COMPONENT(RaidManager, ComponentSingleton<RaidManager>)

 private:
  static PlayBattleContentState State() { return UserPlayBattleContentInfoListEx::GetState(BattleType::Raid); }
};
