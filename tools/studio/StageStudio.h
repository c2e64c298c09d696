#pragma once

#include <string>
#include <vector>

#include "engine/device/ManualClock.h"
#include "engine/draw/Picture.h"
#include "engine/objects/World.h"
#include "tools/packer/TextBundles.h"

class CharaModel;

// Shows stages as the game does in a battle, with some people on them.
class StageStudio {
 public:
  StageStudio(const std::string& content, const std::string& keptFolder);

  // From behind the own side; turned by so many degrees.
  engine::Picture Draw(const std::string& name, float turn = 0);
  // In a room: somebody at the point of that number, as its camera shows them, at one of the times of day. Empty when
  // there is no such point.
  engine::Picture DrawPoint(const std::string& name, int point, int timeOfDay);
  std::vector<std::string> Names() const;
  const std::vector<std::string>& Complaints() const { return bundles_.complaints; }

 private:
  bool Enter(const std::string& name);
  engine::Picture Take();
  CharaModel* Place(const std::string& model, const engine::Vector3& position, float turn);
  void Frame();

  engine::World world_;
  engine::ManualClock clock_;
  TextBundles bundles_;
  engine::SceneObject& main_ = engine::SceneObject::Create("main");
};
