/*
 * Shows titles by the id in the event. TitleDetailUIData draws the icon and the text from one id;
 * one popup uses it once, the other a second time for the id that ProfileManager names as next.
 */
#include "pages/home/UserProfileTitleDetail.h"

#include "game/home/ProfileManager.h"
#include "shared/icons/UserTitleIcon.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"

DESCRIPTION_OF(TitleDetailUIData, txt_Detail, lnk_UserTitle)
COMPONENT_FIELDS(UserProfileSingleTitleDetail, txt_Detail, lnk_UserTitle)
COMPONENT_FIELDS(UserProfileTitleDetail, cmp_Detail, cmp_NextDetail)

void TitleDetailUIData::Show(int32_t titleId) const {
  const auto* title = ProfileManager::instance()->GetUserTitle(titleId); // the next one isn't listed
  // A title that isn't listed is still shown, with 0 as its param.
  const int32_t param = title ? title->param() : 0;
  lnk_UserTitle->Setup(titleId, param);
  lnk_UserTitle->Load({});
  SetText(txt_Detail, ProfileManager::GetUserTitleLookupText(titleId, param));
}

engine::Task<> UserProfileSingleTitleDetail::OnInitialize(PageEvent& ev) {
  // Here an id that isn't listed leaves the popup's parts untouched.
  if (ProfileManager::instance()->GetUserTitle(ev.id)) TitleDetailUIData{txt_Detail, lnk_UserTitle}.Show(ev.id);
  return {};
}

engine::Task<> UserProfileTitleDetail::OnInitialize(PageEvent& ev) {
  cmp_Detail.Show(ev.id);
  cmp_NextDetail.Show(ProfileManager::GetNextTitleID(ev.id));
  return {};
}
