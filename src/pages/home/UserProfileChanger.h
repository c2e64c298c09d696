#pragma once

#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

// Turns the pages of a profile: what the player writes, and what the player has done.
class UserProfileChanger : public engine::Component {
 public:
  enum class ProfileType : int32_t { Profile, Secret };

  engine::Ref<Switcher> cmp_ProfileTab; // the first state is that of the open page
  engine::Ref<Switcher> cmp_SecretTab;

  void ChangeProfileInfo(ProfileType type, SwitcherGroup& screens);

  COMPONENT_CLASS(UserProfileChanger, Component)

 private:
  ProfileType profileType_ = ProfileType::Profile;
};
