#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

namespace gacah_direction_settings {
class GachaDirectionRewardDetail;
}

// What a promotion tells about a card.
class Ads_GachaCardData : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> go_RarityIcons;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_SecondName;
  engine::Ref<engine::Text> txt_ActorName;
  engine::Ref<ImageEx> img_TypeLabel;
  engine::Ref<ImageEx> img_GachaLabel;
  engine::Ref<ImageEx> img_GachaLabel2;
  engine::Ref<ImageEx> img_ElementIcon;
  engine::Ref<engine::Sprite> spr_Battle;
  engine::Ref<engine::Sprite> spr_Assist;
  engine::Ref<engine::SceneObject> cvRoot; // who speaks it

  // Either label may be null; one alone takes the first place.
  void Setup(const engine::Ref<engine::Sprite>& label, const engine::Ref<engine::Sprite>& label2, bool needCV,
             const gacah_direction_settings::GachaDirectionRewardDetail& detail);

  COMPONENT_CLASS(Ads_GachaCardData, Component)
};
