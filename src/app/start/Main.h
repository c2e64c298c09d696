#pragma once

#include "engine/tasks/Task.h"
#include "game/session/MainObject.h"

// The first component of the client, in the scene "Main". The connection to the servers lives on the object "Resident"
// and may outlast a reset.
class Main : public MainObject {
 public:
  void OnCreated() override;
  void OnFirstFrame() override;

  COMPONENT(Main, MainObject)

 private:
  engine::Task<> Hurry();
  engine::Task<> Start();
  engine::Task<> KeepPreferences();
  void AddClearCamera();
  void AddNetwork();
  void AddScreens();
};
