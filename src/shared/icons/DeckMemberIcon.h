#pragma once

#include <memory>
#include <vector>

#include "shared/icons/IconBase.h"

class ICardInfo;
class SkillIcon;

// A card as one of a party: its picture, element, stars and skill, or an empty place. Decks and results of battles show
// it.
class DeckMemberIcon : public IconBase {
 public:
  engine::Ref<engine::SceneObject> go_ParameterIconTop; // all that lies upon the picture
  engine::Ref<SplitAlphaImage> img_AttributeIcon;
  engine::Ref<SkillIcon> cmp_SkillIcon;
  std::vector<engine::Ref<SplitAlphaImage>> img_Stars;
  engine::Ref<engine::SceneObject> go_CardLabel; // while it is empty
  engine::Ref<engine::SceneObject> go_EmptySlot;

  const std::shared_ptr<ICardInfo>& cardInfo() const { return cardInfo_; }
  void SetCardData(std::shared_ptr<ICardInfo> cardInfo); // null empties it

  COMPONENT_CLASS(DeckMemberIcon, IconBase)

 private:
  std::shared_ptr<ICardInfo> cardInfo_;
};
