#pragma once

#include <cstdint>

#include "records/methods/Rooms.h"
#include "ui/navigation/Page.h"

// The page where the players of a co-op quest wait for each other.
class QuestMultiRoom : public Page {
 public:
  bool isLoading = false;

  void OnStartGame(float /*seconds*/) {} // until the battle begins
  void OnLoadStart() {}
  void ReloadRoom(const proto::RoomSvForkResponse& /*room*/) {}
  void OnJoin2Error() {}
  void OnRecvForceLeave(int32_t /*code*/) {}

  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT(QuestMultiRoom, Page)
};
