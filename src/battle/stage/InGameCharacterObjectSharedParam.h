#pragma once

#include <cstdint>

class InGameCharacterObject;

// What the models of a battle share: the light, the background of special skills, who is to be seen.
class InGameCharacterObjectSharedParam {
 public:
  enum class VisibleType { None, All, MemberOther };

  bool isSpecialBG = false;

  void Initialize() {}
  void Preload() {}
  void PlaySpecialBG(bool visible, float /*fadeOutTime*/, float /*fadeInTime*/) { isSpecialBG = visible; }
  void SetBloomParam(float /*time*/, float /*threshold*/, float /*intensity*/, float /*fxDynamicRangeScale*/) {}
  void ResetBloomParam(float /*time*/) {}
  void SetActionModelVisible(VisibleType /*type*/, bool /*visible*/, InGameCharacterObject* /*owner*/) {}
};
