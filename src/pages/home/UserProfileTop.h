#pragma once

#include "pages/home/ProfileBase.h"
#include "ui/navigation/Page.h"

class UserProfileChanger;
class UserSecret;

// The player's own profile. The card stands beside it as a large picture.
class UserProfile : public ProfileBase {
 public:
  engine::Ref<Switcher> swt_UserSex;

  void SetupUserProfile();
  void UpdateUserSex();

  COMPONENT_CLASS(UserProfile, ProfileBase)
};

// The page with it. All that stands there is changed on pages of its own.
class UserProfileTop : public Page {
 public:
  engine::Ref<UserProfile> cmp_PlayerProfile;
  engine::Ref<UserSecret> cmp_UserSecret;
  engine::Ref<UserProfileChanger> cmp_PlayerProfileChanger;
  engine::Ref<SwitcherGroup> cmp_ScreenGroup; // these two
  engine::Ref<SplitAlphaRawImage> img_CharaCardImage;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(UserProfileTop, Page)

 private:
  void UpdateCharaImage();

  engine::Ref<AssetLoader> loader_;
};
