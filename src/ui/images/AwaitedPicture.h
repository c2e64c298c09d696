#pragma once

#include <string>

#include "engine/objects/Component.h"

// Which picture its image was asked to show last, while it may be on its way: another one that comes later is no longer
// wanted. One that was hidden meanwhile takes the picture, but stays hidden until somebody shows it.
class AwaitedPicture : public engine::Component {
 public:
  std::string name;
  bool isHidden = false;

  COMPONENT(AwaitedPicture, Component)
};
