#pragma once

#include "game/home/ProfileManager.h"
#include "ui/lists/FilledList.h"

class UserTitleIcon;

// A title of the player's list, or one of the two that stand on the profile.
class UserProfileTitleListItem : public FilledListItem {
 public:
  engine::Ref<LongDownableButton> btn_Button; // a long press tells more
  engine::Ref<UserTitleIcon> cmp_UserTitleIcon;
  engine::Ref<engine::SceneObject> go_SelectFrame;
  engine::Ref<engine::SceneObject> go_DisableFrame;
  engine::Ref<engine::SceneObject> go_DisableRareFrame;

  void ShowTitle(const ProfileManager::UserTitleData& title, bool isSelected);
  // On the profile; without an id there is none.
  void ShowPlace(int32_t titleId, int32_t param, bool isChosen);

  COMPONENT_CLASS(UserProfileTitleListItem, FilledListItem)

 private:
  void ShowIcon(int32_t titleId, int32_t param);
};
