/*
 * Switches the screen and both tabs together, and remembers which page is open.
 */
#include "pages/home/UserProfileChanger.h"

#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(UserProfileChanger, cmp_ProfileTab, cmp_SecretTab)

void UserProfileChanger::ChangeProfileInfo(ProfileType type, SwitcherGroup& screens) {
  // The first call with Profile changes nothing, as that is the starting value.
  if (std::exchange(profileType_, type) == type) return;
  screens.SetActiveSwitcherIndex(int(type));
  cmp_ProfileTab->SetCurrentIndex(type == ProfileType::Profile ? 0 : 1);
  cmp_SecretTab->SetCurrentIndex(type == ProfileType::Secret ? 0 : 1);
}
