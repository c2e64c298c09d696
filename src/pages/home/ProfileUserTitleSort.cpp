/*
 * Sets both switchers from the order kept in ProfileManager, and lets "Sort" and "SortDir" move
 * only the switchers. "[YES]" reads them back and sorts the list, so until then the kept order
 * stays as it was.
 */
#include "pages/home/ProfileUserTitleSort.h"

#include "game/home/ProfileManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(ProfileUserTitleSort, tgl_Toggles, swt_SortBase)

engine::Task<> ProfileUserTitleSort::OnInitialize(PageEvent&) {
  const ProfileManager& profile = *ProfileManager::instance();
  tgl_Toggles->SetActiveSwitcherIndex(int(profile.userTitleSortType));
  swt_SortBase->SetCurrentIndex(profile.userTitleSortDir);
  return {};
}

bool ProfileUserTitleSort::OnEvent(PageEvent& ev) {
  if (ev.name == "Sort") {
    tgl_Toggles->SetActiveSwitcherIndex(ev.id);
  } else if (ev.name == "SortDir") {
    swt_SortBase->Switch();
  } else if (ev.name == "[YES]") {
    ProfileManager::instance()->SortUserTitleList(UserTitleSortType(tgl_Toggles->activeSwitcherIndex()),
                                                  swt_SortBase->currentIndex());
  }
  // Page gets these events as well, after they were used here.
  return Page::OnEvent(ev);
}
