#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"

class InGameManager;

// Where the stamps of a player come up. Of several places for one player the most important one that is seen counts.
class InGameStampBalloonTarget : public engine::Component {
 public:
  int32_t viewIndex = 0; // see InGamePlayer::GetStampViewIndex
  int32_t priority = 0;
  bool isReverseHorizontal = false;

  void Initialize(InGameManager& battle) { manager_ = &battle; }

  void OnFrame() override;

  COMPONENT(InGameStampBalloonTarget, Component, viewIndex, priority, isReverseHorizontal)

 private:
  engine::Ref<InGameManager> manager_;
};
