#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

class AssistCardInfo;
class BonusEffectIcon;
class ButtonEx;
class DeckBonusIconEffect;
class LongDownableButton;
class SkillIcon;
class SplitAlphaImage;

// An assist card of a deck's member. It shines while its element is that of the battle card.
class DeckMemberAssistIcon : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Card;
  engine::Ref<engine::SceneObject> go_Empty;
  engine::Ref<SplitAlphaImage> img_CardCutin;
  engine::Ref<SplitAlphaImage> img_ElementIcon;
  std::vector<engine::Ref<SplitAlphaImage>> img_Chara_Stars;
  engine::Ref<SkillIcon> cmp_SkillIcon;
  engine::Ref<BonusEffectIcon> cmp_BonusElementEffectIcon;
  engine::Ref<engine::SceneObject> go_BonusElementEffectLabel;
  engine::Ref<DeckBonusIconEffect> bonusIconEffect;
  engine::Ref<LongDownableButton> btn_Card;
  engine::Ref<ButtonEx> btn_Skill; // to its details

  void SetCardData(const AssistCardInfo* card, bool isMatch); // null empties it
  void PlayBonusEffect();

  COMPONENT_CLASS(DeckMemberAssistIcon, Component)

 private:
  bool isMatch_ = false;
};
