#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

class ICardInfo;
class SkillIcon;
class SplitAlphaImage;

// An assist card beside the battle card that it helps: its picture, element, stars and skill, or an empty place.
class AssistCardIcon : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Card;
  engine::Ref<engine::SceneObject> go_Empty;
  engine::Ref<SplitAlphaImage> img_CardCutin;
  engine::Ref<SplitAlphaImage> img_ElementIcon;
  std::vector<engine::Ref<SplitAlphaImage>> img_Chara_Stars;
  engine::Ref<SkillIcon> cmp_SkillIcon;

  void SetCardData(const ICardInfo* card); // null empties it

  COMPONENT_CLASS(AssistCardIcon, Component)
};
