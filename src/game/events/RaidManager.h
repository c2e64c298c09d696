#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "engine/base/Signal.h"
#include "game/session/NotYet.h"
#include "records/Results.h"
#include "records/enums/Cards.h"

namespace proto {
struct CommonResultReceiveData;
}

// Raids: bosses that many players fight. Start-up adds it to the main object.
class RaidManager : public ComponentSingleton<RaidManager> {
 public:
  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;

  bool isEvent = false; // the battle belongs to one

  // New ones that the server has told of, until the player has been told: the hardest by its own page, the others by a
  // notice.
  std::optional<proto::EventRaidInfo> newRaidInfo;
  std::vector<proto::EventRaidInfo> newOtherRaidInfo;
  static bool isHideRaidCutIn();                                 // the player wants no page for them
  static int32_t DifficultyOf(const proto::EventRaidInfo& info); // the higher, the harder
  static bool IsFull(); // so many wait for the player that no further ones come

  // The card has fought in the present raid already.
  bool IsChallenged(CharacterType /*character_type*/, int64_t /*uniq_id*/) const { return false; }

  // How far the server says the player's battle is.
  static bool isBattleBefore() { return State() == PlayBattleContentState::Start; }
  static bool isBattle() { return State() == PlayBattleContentState::BattleStart; }
  static bool isBattleEnd() { return State() == PlayBattleContentState::BattleEnd; }

  // Gets a room again for an interrupted battle.
  void ComebackBattle(const Done& /*success*/, const Done& cancel) { cancel(); }
  void EndBattleEventRaid(const Done& /*success*/, const WarningCallback& warning) { NotYet("レイド", warning); }

  void OnCreated() override;

  COMPONENT(RaidManager, ComponentSingleton<RaidManager>)

 private:
  void OnCommonResultRecvCall(const proto::CommonResultReceiveData* data);
  static PlayBattleContentState State() { return UserPlayBattleContentInfoListEx::GetState(BattleType::Raid); }

  engine::Connection replies_;
};
