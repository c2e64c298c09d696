#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class CharaIcon;
class UserTitleIcon;

// The opponent whom the player has chosen in the arena: their rank, their titles, their deck and what it is worth.
class ArenaDeckInfo : public engine::Component {
 public:
  engine::Ref<engine::Image> img_Ranking;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_UserLavel;
  engine::Ref<engine::Text> txt_Strength;
  std::vector<engine::Ref<UserTitleIcon>> cmp_UserTitleIcon;
  std::vector<engine::Ref<CharaIcon>> charaIcon;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // of the first three ranks and of all others

  void Setup();

  COMPONENT_CLASS(ArenaDeckInfo, Component)
};
