#pragma once

#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

class CharIconListItem;

// A card that may go to work, with how many of its tags the order asks for; or the way to leave a place empty.
class RoomOfficeWorkPartyCardListItem : public DynamicElementBase {
 public:
  engine::Ref<SplitAlphaImage> img_SelectFrame;
  engine::Ref<SplitAlphaImage> img_Select;
  engine::Ref<SplitAlphaImage> img_AlreadySelect; // works for another slot
  engine::Ref<engine::SceneObject> go_Chara;
  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<engine::SceneObject> go_RemoveButton;
  engine::Ref<CharIconListItem> cmp_CharIcon;
  engine::Ref<engine::Text> txt_MatchSkillTagCount;
  engine::Ref<engine::SceneObject> go_SkillTagCount;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(RoomOfficeWorkPartyCardListItem, DynamicElementBase)
};
