#pragma once

#include <cstdint>

#include "records/methods/Rooms.h"
#include "ui/navigation/Page.h"

// What a battle knows of the page where the players of a co-op quest wait for each other.
class CoopRoomPage : public Page {
 public:
  bool isLoading = false; // the battle waits for it

  virtual bool IsStarting() const { return false; } // nothing can be changed any more
  virtual void OnStartGame(float /*seconds*/) {}    // until the battle begins
  virtual void OnLoadStart() {}
  virtual void CloseAll() {} // whatever was opened from here
  virtual void ReloadRoom(const proto::RoomSvForkResponse& /*room*/) {}
  virtual void OnJoin2Error() {}
  virtual void OnRecvForceLeave(int32_t /*code*/) {}

  COMPONENT(CoopRoomPage, Page)
};
