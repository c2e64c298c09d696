#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "game/session/NotYet.h"
#include "records/enums/Home.h"

namespace proto {
struct EventTopCacheInfo;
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

  // The chosen place on the map; null while none is.
  std::shared_ptr<const proto::RecaptureBattleLocationInfo> GetLocation() const { return nullptr; }
  // What that place gives to cards that like it, in the words of the event.
  struct PlaceBonus {
    FavoritePlace place{};
    std::string text; // empty for none
  };
  PlaceBonus GetPlaceBonus() const { return {}; }

  // How far the server says the player's battle is.
  static bool isBattleBefore() { return State() == PlayBattleContentState::Start; }
  static bool isBattle() { return State() == PlayBattleContentState::BattleStart; }
  static bool isBattleEnd() { return State() == PlayBattleContentState::BattleEnd; }

  // Gets a room again for an interrupted battle.
  void ComebackBattle(const Done& /*success*/, const Done& cancel) { cancel(); }
  // Tells the server that the battle at the chosen place begins.
  void SendStartEventRecaptureBattle(int32_t /*deck_id*/, const Done& /*success*/, const WarningCallback& warning) {
    NotYet("奪還戦", warning);
  }
  // Tells the server that the battle is over; send_count counts the attempts.
  void SendEndEventRecaptureBattle(const Done& /*success*/, const WarningCallback& warning, int32_t /*send_count*/) {
    NotYet("奪還戦", warning);
  }

  COMPONENT(RecaptureBattleManager, ComponentSingleton<RecaptureBattleManager>)

 private:
  static PlayBattleContentState State() {
    return UserPlayBattleContentInfoListEx::GetState(BattleType::RecaptureBattle);
  }
};
