#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

class AssetLoader;
enum class OfficeRoomFurnitureType : int32_t;

// The player's furniture in the office, at the places that "office_places" tells. The room's stage manager adds it to
// the stage.
class RoomFurniture : public engine::Component {
 public:
  void OnCreated() override { coming_ = StartTask(DoShow()); }
  engine::TaskHandle coming() const { return coming_; } // until all of it stands there

  COMPONENT(RoomFurniture, Component)

 private:
  engine::Task<> DoShow();
  static void Furnish(AssetLoader& loader, const engine::SceneObject& places, OfficeRoomFurnitureType type);

  engine::TaskHandle coming_;
};
