#pragma once

#include <string>

#include "battle/screen/InGameTelop.h"
#include "battle/state/InGameCardImageLoadData.h"
#include "ui/WidgetClasses.h"

class InGameManager;

// The picture of an assist card and the name of its skill, when it strikes.
class InGameAssistCutin : public InGameTelop {
 public:
  engine::Ref<SplitAlphaImage> img_Image;
  engine::Ref<TextEx> txt_Text;
  engine::Ref<engine::SceneObject> go_Assist;
  engine::Ref<engine::SceneObject> go_AssistDummy; // where it starts
  std::string tweenNameOut;
  std::string tweenNameSkillNameIn;
  std::string tweenNameSkillNameOut;

  void Initialize(InGameManager& battle);
  void Play(InGameCardImageLoadData image, const std::string& skillName);
  bool isPlaying() const { return Object().IsActiveSelf(); }

  COMPONENT_CLASS(InGameAssistCutin, InGameTelop)

 protected:
  engine::Task<> OnFinishBefore() override;
  bool NeedsPlayImmediate() const override { return false; }

 private:
  engine::Ref<InGameManager> manager_;
};
