/*
 * Shows a chosen card over the whole screen and spends the first presses of back on changing its
 * look. OnInitialize takes the card from the event; without one no picture is loaded and the menu
 * bars stay. GoBack handles back until no step is left, and then the event goes on to Page.
 */
#include "pages/room/RoomCharacterIllustration.h"

#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "engine/tasks/Answer.h"
#include "pages/room/OrganizationLogo.h"
#include "pages/room/RoomCharacterCostumeSelect.h"
#include "shared/icons/CardFullImage.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/SplitAlphaRawImage.h"

COMPONENT_FIELDS(RoomCharacterIllustration, cmp_CardImage, img_PmcLogo)

engine::Task<> RoomCharacterIllustration::OnInitialize(PageEvent& ev) {
  Hide(img_PmcLogo);
  card_info_ = ev.Take<ChosenCostume>().card;
  if (card_info_) {
    isDrawMaxLimitBreak_ =
        card_info_->data()->rarity > Rarity::N && GrowLimitBreakCardEx::IsMaxLimitBreak(*card_info_->status());
    // Rare cards have a frame in its place.
    if (card_info_->data()->rarity < Rarity::Sr) LoadOrganizationLogo(img_PmcLogo, card_info_->data()->charaid);
    co_await ShowPicture(isDrawMaxLimitBreak_);
    // Kept in a member, since a local hold would end with this method.
    barsHidden_ = HideMenuBars();
  }
}

engine::Task<> RoomCharacterIllustration::ShowPicture(bool isMaxLimitBreak) {
  const engine::Hold busy = HoldBusy();
  const ICardData& data = *card_info_->data();
  const engine::Answer<bool> shown;
  cmp_CardImage->Set(data.imageid, data.rarity, isMaxLimitBreak ? GrowLimitBreakCardEx::GetMaxLimitBreak() : 0,
                     isMaxLimitBreak, data.effectMaterial, isMaxLimitBreak);
  cmp_CardImage->Load({this, shown.Closer()});
  // Load answers through the closer. Fitting the picture and asking for the shine's texture have
  // to wait until then.
  co_await shown;
  cmp_CardImage->CoverScreen();
  const auto& shine = cmp_CardImage->img_Effect;
  Show(shine, isMaxLimitBreak && shine && shine->GetTexture());
}

bool RoomCharacterIllustration::OnEvent(PageEvent& ev) {
  return (ev.name == "[BACK]" && GoBack()) || Page::OnEvent(ev);
}

// With a shine, the first back hides it, the second loads the ordinary picture and the third
// leaves. Without a shine texture, the first already loads the ordinary picture and the second
// leaves.
bool RoomCharacterIllustration::GoBack() {
  const auto& shine = cmp_CardImage->img_Effect;
  if (std::exchange(isDrawMaxLimitBreak_, false)) {
    isChangeDefalt_ = shine && shine->GetTexture();
    isChangeDefalt_ ? Hide(shine) : void(StartTask(ShowPicture(false)));
    return true;
  }
  if (!std::exchange(isChangeDefalt_, false)) return false;
  StartTask(ShowPicture(false));
  return true;
}
