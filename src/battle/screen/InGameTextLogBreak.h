#pragma once

#include "battle/screen/InGameTelop.h"

class TextEx;

// Tells that the boss's guard is broken, or that the boss has recovered.
class InGameTextLogBreak : public InGameTelop {
 public:
  engine::Ref<engine::SceneObject> go_BGBreak;
  engine::Ref<engine::SceneObject> go_BGRecovery;
  engine::Ref<TextEx> txt_Message;
  std::string screenFxNameBreak;
  std::string tweenGroupNameBreak;
  std::string tweenGroupNameRecovery;

  void Setup(bool isBreak);

  COMPONENT_CLASS(InGameTextLogBreak, InGameTelop)
};
