#pragma once

#include <vector>

#include "core/objects/ComponentSingleton.h"

class InGameCard;

// Moves the camera of a battle. The battle page makes it.
class InGameCameraManager : public ComponentSingleton<InGameCameraManager> {
 public:
  enum class Type { Invalid = -1, Default, SelectMyside, SelectOpponent, Attack, AllPlayer, CEOEndAdjust };

  Type currentCameraType = Type::Default;
  bool isPlaying = false;

  void PlayCamera(Type type, bool /*isForced*/) { currentCameraType = type; }
  // Looks again for what the camera looks at; it moves there as long as told, below 0 as long as usual.
  void UpdateCameraGazeTarget(float /*duration*/) {}
  // What the attack camera looks at.
  void SetAttack(InGameCard& /*actor*/, const std::vector<InGameCard*>& /*targets*/) {}

  COMPONENT(InGameCameraManager, ComponentSingleton<InGameCameraManager>)
};
