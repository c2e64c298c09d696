#pragma once

#include <cstdint>
#include <memory>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "records/enums/Battle.h"
#include "records/enums/EventBattles.h"

namespace proto {
struct EndEventLimitedPvpBattleReceiveData;
struct EventLimitedPvpBattleHistoryInfoOne;
struct EventLimitedPvpBattleUser;
struct EventLimitedPvpInfo;
struct UserBattleInfo;
} // namespace proto

// The event in which players fight with limited decks. Start-up adds it to the main object.
class LimitedPvpManager : public ComponentSingleton<LimitedPvpManager> {
 public:
  using Done = engine::Callback<void()>;

  int32_t selectEventTopid = 0;                                         // the event on the screen
  std::shared_ptr<proto::EventLimitedPvpInfo> eventLimitedPvpInfo;      // of it; null until the server has told it
  std::shared_ptr<proto::EventLimitedPvpBattleUser> selectOpponentData; // null while none is chosen
  std::shared_ptr<proto::EventLimitedPvpBattleUser> playerOpponentData; // the player among them

  // The deck with which the player last meant to fight the chosen opponent; 0 for none.
  int32_t GetEditLimitedPvpDeckID() const;
  // The server allows no change of decks now: tells the player, then leads to the event.
  static void RecvLimitedPvpNotDeckEditPeriodWarn();

  // Tells the server that the battle is over. What it answers stays until the next end, for the page of the result.
  void SendEndBattle();
  EventLimitedPvpBattleReason GetCancelReason() const;
  struct BattleResult {
    std::shared_ptr<const proto::EventLimitedPvpBattleHistoryInfoOne> history; // null when there is none
    bool isHighScore = false;
  };
  BattleResult GetBattleResult() const;

  // The battle that is taken up.
  void SetComebackInfo(const proto::UserBattleInfo& /*battle*/) {}

  // Goes on with an interrupted battle: gets a room for one that was to begin, ends one that was over.
  void OnComebackOutGame(int32_t /*contentid*/, PlayBattleContentState /*state*/, const Done& /*start*/,
                         const Done& end, const Done& /*error*/) {
    end();
  }

  COMPONENT(LimitedPvpManager, ComponentSingleton<LimitedPvpManager>)

 private:
  std::shared_ptr<proto::EndEventLimitedPvpBattleReceiveData> battleEnd_;
};
