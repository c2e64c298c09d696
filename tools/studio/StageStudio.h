#pragma once

#include <string>
#include <vector>

#include "tools/packer/scenery/StageView.h"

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
  const std::vector<std::string>& Complaints() const { return view_.bundles.complaints; }

 private:
  engine::Picture Take();
  CharaModel* Place(const std::string& model, const engine::Vector3& position, float turn);

  StageView view_;
};
