#pragma once

#include <cstdint>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"

class PageBase;
class Switcher;

// The stamina that the office has made for the player: a button in the room while there is some. The page of the room
// has it, and hands it the taps.
class RoomStamina : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<Switcher> swt_Status; // without a pass, with one, and with both kinds

  void Initialize(); // takes up what waits now
  void GetStamina(PageBase& page);

  COMPONENT_CLASS(RoomStamina, Component)

 private:
  engine::Task<> ShowResult(engine::Ref<PageBase> page, int32_t normal, int32_t pass);

  int32_t normal_point_ = 0;
  int32_t pass_point_ = 0;
};
