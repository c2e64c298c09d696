/*
 * One widget for two uses: ShowTitle draws a row of the list, ShowPlace a place on the profile.
 * Both leave the icon and the long press to ShowIcon and set the frames themselves.
 */
#include "pages/home/UserProfileTitleListItem.h"

#include "data/tables/TextTables.h"
#include "shared/icons/UserTitleIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(UserProfileTitleListItem, btn_Button, cmp_UserTitleIcon, go_SelectFrame, go_DisableFrame,
                 go_DisableRareFrame)

void UserProfileTitleListItem::ShowTitle(const ProfileManager::UserTitleData& title, bool isSelected) {
  ShowIcon(title.id, title.param());
  btn_Button->clickEventID = title.id;
  // At most one of the two covers is seen: this one below rarity R, the next from R upwards, and
  // neither on an enabled title.
  Show(go_DisableFrame, !title.enable && title.rarity < Rarity::R);
  Show(go_DisableRareFrame, !title.enable && title.rarity >= Rarity::R);
  Show(go_SelectFrame, isSelected);
  cmp_UserTitleIcon->SetIsNew(title.isNew);
}

void UserProfileTitleListItem::ShowPlace(int32_t titleId, int32_t param, bool isChosen) {
  Object().SetActive(titleId >= 0);
  ShowIcon(titleId, param);
  Hide(go_DisableFrame);
  Hide(go_DisableRareFrame);
  Show(go_SelectFrame, isChosen);
}

void UserProfileTitleListItem::ShowIcon(int32_t titleId, int32_t param) {
  cmp_UserTitleIcon->Setup(titleId, param);
  cmp_UserTitleIcon->Load({});
  const auto* title = ProfileManager::instance()->GetUserTitle(titleId);
  btn_Button->longDownEventID = titleId;
  // Which details a long press opens depends on the title, so the name is set anew together with
  // the icon.
  btn_Button->longDownEventName = title ? ProfileManager::GetTitleIconDetailEvent(*title) : "";
}
