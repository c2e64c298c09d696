#pragma once

#include "ui/lists/DynamicListItemBase.h"

class UserProfileTitle;
class UserTitleIcon;

// A title of the player's list, or one of the two that stand on the profile.
class UserProfileTitleListItem : public DynamicListItemBase {
 public:
  engine::Ref<LongDownableButton> btn_Button; // a long press tells more
  engine::Ref<UserTitleIcon> cmp_UserTitleIcon;
  engine::Ref<engine::SceneObject> go_SelectFrame;
  engine::Ref<engine::SceneObject> go_DisableFrame;
  engine::Ref<engine::SceneObject> go_DisableRareFrame;

  engine::Ref<UserProfileTitle> page; // set by it, for the rows of the list

  void UpdateItem(int index, int x, int y) override;
  // On the profile; without an id there is none.
  void ShowPlace(int32_t titleId, int32_t param, bool isChosen);

  COMPONENT_CLASS(UserProfileTitleListItem, DynamicListItemBase)

 private:
  void ShowTitle(int32_t titleId, int32_t param);
};
