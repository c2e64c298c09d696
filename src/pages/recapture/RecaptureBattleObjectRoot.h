#pragma once

#include <vector>

#include "pages/recapture/RecaptureBattleObject.h"
#include "ui/WidgetClasses.h"

// The path between two places, lit at the ends that are taken. Where only one is, light flows along it.
class RecaptureBattleObjectRoot : public RecaptureBattleObject {
 public:
  struct UVScroll {
    engine::Ref<RawImageEx> image;
    float baseScale = 1; // lengths of the path that one copy of the texture covers
    float timeScale = 0.6f;
    DESCRIBED_IN_SOURCE(UVScroll)
  };
  struct Anim {
    engine::Ref<engine::SceneObject> sceneObject;
    UVScroll uvScroll;
    DESCRIBED_IN_SOURCE(Anim)
  };

  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<ImageEx> img_Root;
  std::vector<engine::Ref<engine::Sprite>> spr_Roots; // for both ends taken, for one, for none
  Anim anim;

  void Setup(const RecaptureBattleMapObjectRow& item) override;
  void OnFrame() override;

  COMPONENT_CLASS(RecaptureBattleObjectRoot, RecaptureBattleObject)

 private:
  void Refresh(int32_t link1, int32_t link2);

  float scaleV_ = 1; // copies of the texture along the path
};
