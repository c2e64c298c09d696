/*
 * Switches home between a favourite's picture and the figures in the room, and loads what the
 * picture needs. ChangeCharaMode chooses between the two, and SetCardImage does the loading, also
 * when StepFavorite moves to another favourite. isShow2DCharaImage records which is up; the
 * background and the icons are drawn from it, so it must be set before they are refreshed. Longer
 * steps hold the page busy, and flicks are refused during that time.
 */
#include "assets/load/AssetLoader.h"
#include "assets/load/LoadSupportUtility.h"
#include "cards/CardManager.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/tasks/Answer.h"
#include "game/home/UserManager.h"
#include "pages/home/HomeTop.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/icons/CardFullImage.h"
#include "shared/room/RoomChara.h"
#include "shared/room/RoomCharaManager.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/widgets/SwitcherGroup.h"

// Home as a picture: the whole figure of the favourite before a background. The player chooses it, and steps through
// the favourites.

engine::Task<> HomeTop::ChangeCharaMode(bool isDraw2D, bool isFade) {
  constexpr double fadeSeconds = 0.3;
  // The two holds end at different times. Busy is given back by hand before the last wait, while
  // the cover lasts until the coroutine ends and hides the page change.
  engine::Hold busy = HoldBusy();
  const engine::Hold cover = isFade ? UIManager::instance()->HoldCover() : engine::Hold();
  if (isFade) co_await engine::Seconds(fadeSeconds);
  if (isDraw2D) {
    co_await Draw2DCharaMode();
  } else {
    Draw3DCharaMode();
  }
  busy.GiveBack();
  // On the way back home opens last: until then nothing lies before the bare background.
  if (isFade) co_await engine::Until([] { return !PageManager::instance()->mainContext->isChanging; });
}

engine::Task<> HomeTop::Draw2DCharaMode() {
  // The icons come after the await because SetCardImage sets the flag they depend on.
  co_await SetCardImage(Home().favoriteIndex);
  UpdateCharaModeIcons();
}

void HomeTop::Draw3DCharaMode() {
  isShow2DCharaImage = false;
  // Asked before the picture is hidden, so the figure reacts only on a real change from picture to
  // room.
  if (cmp_CardImage->Object().IsActive()) RoomCharaManager::instance()->ReactCharaShow();
  Hide(cmp_CardImage);
  ShowBackground();
  UpdateCharaModeIcons();
}

// Nothing hides the room but the picture's own.
void HomeTop::ShowBackground() const {
  if (!isShow2DCharaImage) {
    BackGroundManager::instance()->Disable();
  } else if (backGroundTexture2D_) {
    BackGroundManager::instance()->SetImage(0, backGroundTexture2D_.Get());
  }
}

// What belongs to only one of the two.
void HomeTop::UpdateCharaModeIcons() {
  const UserManager& player = *UserManager::instance();
  const bool isPicture = isShow2DCharaImage && IsPictureChosen();
  Show(go_Arrow, isPicture && player.GetFavoriteCount() > 1);
  Show(swt_ImageIndicater, isPicture);
  // Frame i stands for favourite i. The condition also covers a page without the indicator.
  for (size_t i = 0; swt_ImageIndicater && i < swt_ImageIndicater->switchers.size(); i++) {
    Show(swt_ImageIndicater->switchers[i], player.GetFavoriteCardId(int32_t(i)) > 0); // frames may be empty
  }
  ShowHeart();
  const auto& icons = OutGameSettings::Current().linkResources.commonAtlas.home_chara_mode_icon;
  const size_t icon = isHome2DProtoMode() ? 0 : 1;
  // The list comes from the settings and may be short, in which case the old icon stays.
  if (icon < icons.size()) SetSprite(img_ChangeIcon, icons[icon]);
}

// Whoever stands at this tab, if the player has their card.
std::shared_ptr<ICardInfo> HomeTop::WhoGetsGifts() const {
  const RoomChara* chara =
      RoomCharaManager::isValid() ? RoomCharaManager::instance()->Find(Home().selectTabIndex) : nullptr;
  std::shared_ptr<ICardInfo> card;
  // The pointer stays null when nobody stands at the tab, and callers use it as a yes or no.
  if (chara) CardManager::instance()->GetCard(chara->cardID, card);
  return card;
}

// Nobody gives presents to a picture.
void HomeTop::ShowHeart() {
  for (size_t i = 0; i < go_CPIcons.size(); i++) {
    // The card is looked up last, so only for the selected tab and only while no picture is
    // chosen.
    Show(go_CPIcons[i], int32_t(i) == Home().selectTabIndex && !IsPictureChosen() && WhoGetsGifts());
  }
}

engine::Task<> HomeTop::SetCardImage(int32_t favorite) {
  isShow2DCharaImage = true;
  const engine::Hold busy = HoldBusy();
  // Kept as a copy, because it is used again after the awaits below.
  const cache::HomeCharaCache info = UserManager::instance()->GetHomeCharaInfo(favorite);
  const int32_t background = OutGameSettings::Current().uiSettings.homeBackGround;
  // The background and the reaction go through the same loader and are awaited together.
  // ShowBackground has to follow that wait, since the callback is what stores the texture.
  LoadSupportUtility::LoadTexture(
      Loader(), LoadSupportUtility::GetBackGroundAssetPath(background), false,
      {this, [this](engine::Texture* texture, engine::Texture*) { backGroundTexture2D_ = texture; }});
  RoomCharaManager::instance()->LoadReact2D(Loader(), info.cardid);
  co_await Loader().Wait();
  ShowBackground();

  std::shared_ptr<ICardInfo> card;
  const bool isThere = CardManager::instance()->GetCard(info.cardid, card);
  Show(cmp_CardImage, isThere);
  if (isThere) {
    cmp_CardImage->CoverScreen();
    const ICardIllustInfo& picture = card->illust();
    // Turns all the extras on or off at once. With it on, an effect card at limit break 6 passes 6
    // and true; at 5 it still passes 6, but false for the full limit. With it off, even a full
    // card passes None, 0 and false.
    const bool isShining = info.is_card_effect_on == 1;
    constexpr int32_t allLimits = 6;
    const engine::Answer<bool> shown;
    cmp_CardImage->Set(picture.imageId, picture.isSpecial && isShining ? Rarity::Sr : Rarity::None,
                       picture.isEffect && isShining ? allLimits : 0,
                       card->status()->limitBreak() == allLimits && isShining, picture.effectMaterial, isShining);
    cmp_CardImage->Load({this, shown.Closer()});
    co_await shown;
  }
  swt_ImageIndicater->SetActiveSwitcherIndex(favorite);
  const PageContextBase& pages = *PageManager::instance()->mainContext;
  const bool isReturning = pages.FindPage("HomeGiftCPLevelUp") || pages.FindPage("HomeLoginBonus");
  // On arrival there is another greeting, and home's return would cut this one off.
  if (pages.FindPage("HomeTop") && !isReturning) RoomCharaManager::instance()->ReactCharaShow();
}

bool HomeTop::HasPictures() const {
  return RoomCharaManager::isValid() && RoomCharaManager::instance()->Is2D() &&
         UserManager::instance()->GetFavoriteCount() > 1;
}

void HomeTop::OnInputFlick(InputArea::EventData& touch) {
  if (!HasPictures() || isBusy()) return;
  SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.buttonPage);
  // A flick to the left, with x below 0, goes forward and one to the right goes back. With x at 0
  // the favourite stays.
  if (touch.flickVector.x != 0) StepFavorite(touch.flickVector.x < 0);
}

void HomeTop::StepFavorite(bool isForward) {
  // The lambda owns the hold, so the page stays busy while the memory is being cleared, before
  // SetCardImage takes a hold of its own.
  const auto step = [this, isForward, busy = HoldBusy()] {
    StopVoice();
    if (isForward) {
      Home().IncFavoriteIndex();
      swt_ImageIndicater->SetActiveSwitcherIndex(Home().favoriteIndex);
    } else {
      Home().DecFavoriteIndex();
    }
    StartTask(SetCardImage(Home().favoriteIndex));
  };
  PageManager::instance()->ClearMemoryLight(false, {this, step});
}

// Others were chosen. Those who stand in the room change behind the picture, too.
engine::Task<> HomeTop::ReLoadChara() {
  const bool isPicture = isShow2DCharaImage;
  if (isPicture) co_await ChangeCharaMode(true, true);
  if (RoomStageManager::isValid()) RoomStageManager::instance()->ReloadCharaAll(!isPicture);
}

// A login bonus is given by somebody who stands in the room. Afterwards the player's picture is back.
engine::Task<> HomeTop::DoChangeCharaModeByLoginBonusNormal(bool isBegin) {
  // The camera goes to the home tab first, and the change of mode waits until that move no longer
  // keeps the page busy.
  if (isBegin && Home().selectTab() != Tab::Home && RoomStageManager::isValid()) {
    RoomStageManager::instance()->ChangeCamera(int32_t(Tab::Home));
    co_await engine::Until([this] { return !isBusy(); });
  }
  // Changes only if something is to be changed: at the beginning when the picture is up, which
  // leads to the room, and at the end when it is not, which brings the picture back. In the other
  // two cases the right one is already there.
  if (isHome2DProtoMode() && isShow2DCharaImage == isBegin) co_await ChangeCharaMode(!isBegin, true);
}
