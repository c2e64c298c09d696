#pragma once

#include "engine/objects/SceneObject.h"

// One of the two panels over the map of the recapture battle; they come and go with the motions "Open1" and "Close1".
// A panel sleeps until it is shown for the first time.
class RecaptureBattlePanel : public engine::Component {
 public:
  bool isOpen = false; // or opening
  void Show(bool is_show);

  COMPONENT(RecaptureBattlePanel, Component)
};
