#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Home.h"

namespace proto {
struct EndEventRecaptureBattleReceiveData;
struct EventTopCacheInfo;
struct GetEventRecaptureBattleTopReceiveData;
struct RecaptureBattleLocationInfo;
} // namespace proto

// The event in which places are won back. Start-up adds it to the main object.
class RecaptureBattleManager : public ComponentSingleton<RecaptureBattleManager> {
 public:
  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;

  std::shared_ptr<const proto::EventTopCacheInfo> recaptureBattleCache; // the present event; null when there is none
  // Looks for it anew, for the one of an event top or for any.
  void UpdateCache(int32_t event_top_id = -1);

  // How often each of the player's decks may fight.
  static int32_t DeckBattleMax();

  // The map, as the server last told it; null until then.
  std::shared_ptr<proto::GetEventRecaptureBattleTopReceiveData> topData;
  void SendGetEventRecaptureBattleTop(int32_t event_top_id, const Done& cb, const WarningCallback& warning);
  int32_t selectStageNo = 0; // the number of the chosen place; 0 for none
  std::shared_ptr<const proto::RecaptureBattleLocationInfo> GetLocation() const; // the place; null while none is chosen
  // What that place gives to cards that like it, in the words of the event.
  struct PlaceBonus {
    FavoritePlace place{};
    std::string text; // empty for none
  };
  PlaceBonus GetPlaceBonus() const;

  // How far the server says the player's battle is.
  static bool isBattleBefore() { return State() == PlayBattleContentState::Start; }
  static bool isBattle() { return State() == PlayBattleContentState::BattleStart; }
  static bool isBattleEnd() { return State() == PlayBattleContentState::BattleEnd; }

  // Gets a room again for an interrupted battle.
  void ComebackBattle(const Done& /*success*/, const Done& cancel) { cancel(); }
  // Tells the server that the battle at the chosen place begins.
  void SendStartEventRecaptureBattle(const Done& success, const WarningCallback& warning);
  bool IsFinishAvailable() const; // the event goes on; otherwise the player is told, and led home
  // Tells the server that the battle is over, and keeps what it answers; send_count counts the attempts.
  void SendEndEventRecaptureBattle(const Done& success, const WarningCallback& warning, int32_t send_count);
  std::shared_ptr<proto::EndEventRecaptureBattleReceiveData> endData;
  // Says why a battle doesn't count, then leads to the event, or home when that is over.
  static void CancelRecaptureBattle(RecaptureBattleCancelReason reason, const std::string& opponent);

  COMPONENT(RecaptureBattleManager, ComponentSingleton<RecaptureBattleManager>)

 private:
  static PlayBattleContentState State() {
    return UserPlayBattleContentInfoListEx::GetState(BattleType::RecaptureBattle);
  }
};
