#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

class InGameManager;
class SplitAlphaImage;

// One of the two layers of a predicted skill.
class InGamePredictSkillElement : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Anime; // has the motions "Show" and "Hide"
  engine::Ref<SplitAlphaImage> img_SkillIcon;
  engine::Ref<engine::SceneObject> go_Empty;

  void Setup(InGameManager& battle, int32_t iconid);
  void PlayAnim(bool isShown);
  bool isPlayingAnim() const;

  COMPONENT_CLASS(InGamePredictSkillElement, Component)
};

// The skill that a card will probably use. A new one comes in before the old one, which leaves behind it; of those that
// come meanwhile only the latest is shown.
class InGamePredictSkill : public engine::Component {
 public:
  engine::Ref<InGamePredictSkillElement> cmp_Front;
  engine::Ref<InGamePredictSkillElement> cmp_Back;

  void Initialize(InGameManager& battle);
  void Setup(int32_t iconid); // 0 for none

  COMPONENT_CLASS(InGamePredictSkill, Component)

 private:
  engine::Task<> DoShow();

  engine::Ref<InGameManager> manager_;
  int32_t next_ = -1; // below 0 while none waits
  int32_t shown_ = 0;
  engine::TaskHandle showing_;
};
