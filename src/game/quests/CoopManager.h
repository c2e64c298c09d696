#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "records/enums/Battle.h"
#include "records/enums/Coop.h"

namespace proto {
struct CoopInfo;
struct RoomSvForkResponse;
struct UserBattleInfo;
} // namespace proto

// The co-op quest that the player has chosen or plays. Start-up adds it to the main object.
class CoopManager : public ComponentSingleton<CoopManager> {
 public:
  // What the id of a co-op quest is made of: the digit of the millions, the four digits behind it, the last two.
  struct CoopId {
    CoopType type;
    int32_t large; // of the floods the top id of their event
    int32_t small;
  };
  static constexpr CoopId ParseCoopId(int32_t coopid) {
    return {static_cast<CoopType>(coopid / 1000000 % 10), coopid / 100 % 10000, coopid % 100};
  }

  std::shared_ptr<proto::CoopInfo> currentCoopInfo; // the chosen one
  int32_t comebackCoopId = 0;                       // of a battle that goes on after a restart
  // The battle that is taken up, and the number of its room.
  void SetComebackInfo(const proto::UserBattleInfo& battle, int32_t room_number);

  BattleJoinType mode{}; // how the player came into the room

  using RoomCallback = engine::Callback<void(const proto::RoomSvForkResponse& room)>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;
  // Books another room for the same quest and deck.
  void RestartCoop(const RoomCallback& /*success*/, const WarningCallback& /*warning*/) {}
  // Ends the battle that found no room.
  void CancelRetry(WorkerType /*type*/) {}

  // Of the chosen quest, or else of the one being played.
  int32_t coopId() const;

  COMPONENT(CoopManager, ComponentSingleton<CoopManager>)
};
