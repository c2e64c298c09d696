/*
 * Shows one card with its head, pictures and illustration, and lets the player turn over to others
 * of the list it came from. Open, given by the derived page, supplies the card's id and the
 * settings; OnInitialize stores them, sees to the history entry, sets up the strip and calls
 * ShowCard if the card was found. Swipes and arrows both end in SetCardIdx, which changes
 * cardInfo_ and calls ShowCard again. In OnFinalize, isPageBack_ decides whether the history entry
 * is dropped or may be brought up to date.
 */
#include "pages/characters/CardPage.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/lists/CardList.h"
#include "cards/lists/CardListSettings.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemDetail.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/CardFullImage.h"
#include "shared/icons/LimitBreakStars.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CardPage, txt_CardName, txt_CardDegree, img_CardRarity_01, img_CardRarity_02, img_CardRarity_03,
                 img_CardRarity_04, img_CardRarity_05, img_CardRarity_06, img_Element, txt_CostNum, img_CardType,
                 img_CardObtainType, img_CharaCardImage, img_PMCLogo, img_PMCLogoIllust, go_IllustTop, cmp_CardImage,
                 lst_CharaCardScroll, go_ArrowTop)

namespace {

bool HasBrokenAllLimits(const ICardInfo& card) {
  return card.data()->rarity > Rarity::N && CardUtility::IsLimitBreakMax(card.status()->limitBreak());
}

} // namespace

// Its life

engine::Task<> CardPage::OnInitialize(PageEvent& ev) {
  if (const auto* below = PageManager::instance()->mainContext->hierarchy.last()) pageBelow_ = below->name;
  const Opening with = Open(ev);
  isCheckHistoryData_ = with.history != nullptr;
  isItemToOpen_ = with.isItemOpen;
  isMaxStatus_ = with.isMaxStatus;
  settings_ = with.settings;
  cardInfo_ = FindCard(with);
  // View reads the fields set above, so they come first. A page rebuilt from the history has its
  // entry already and must not add a second.
  if (!isCheckHistoryData_) AddToHistory();
  Hide(go_IllustTop);
  SetupList();
  if (!cardInfo_) {
    Hide(img_CharaCardImage); // only the way back works
    return {};
  }
  ShowCard();
  return {};
}

std::shared_ptr<ICardInfo> CardPage::FindCard(const Opening& with) const {
  std::shared_ptr<ICardInfo> card;
  CardManager::instance()->GetCard(with.cardId, card);
  return card;
}

engine::Task<> CardPage::OnLeave(PageEvent& ev) {
  // A move to a page other than GlobalMenu withdraws the note that the player is going back, so a
  // later OnFinalize updates the entry instead of dropping it.
  if (ev.page != "GlobalMenu") isPageBack_ = false;
  StopVoice();
  return {};
}

engine::Task<> CardPage::OnFinalize(PageEvent& ev) {
  PageHistoryDataManager& history = *PageHistoryDataManager::instance();
  // Going back drops the entry. Going on elsewhere writes the present state into it, so that a
  // return finds the card last turned to and not the one first opened. A change to GlobalMenu
  // without going back leaves the entry alone.
  if (isPageBack_) {
    history.PopLookupData();
  } else if (ev.page != "GlobalMenu") {
    history.UpdateCharaDetailHistoryData(View());
  }
  StopVoice();
  return {};
}

// The way back

PageHistoryDataManager::CharaDetailView CardPage::View() const {
  PageHistoryDataManager::CharaDetailView view;
  view.selectDetailTab = 0;
  view.selectCharaID = cardInfo_ ? cardInfo_->cardId() : -1;
  view.settings = settings_;
  view.isMaxStatus = isMaxStatus_;
  view.pageBelow = pageBelow_;
  view.bgmId = SoundManagerEx::isValid() ? SoundManagerEx::instance()->GetBGMID() : -1;
  // Comes last, so that the derived page can replace defaults such as tab 0.
  Describe(view);
  return view;
}

void CardPage::AddToHistory() {
  PageHistoryDataManager::instance()->AddCharaDetailHistoryData(View(), PageManager::mainHistory());
}

void CardPage::OnPageStart() {
  PageHistoryDataManager& history = *PageHistoryDataManager::instance();
  const std::string own = PageManager::mainHistory().last();
  history.OverridePageHistoryData(own);
  history.UpdatePageHistory(); // the card may be seen for the second time on one way
  // The flag is cleared as it is read, so the details open once and not at each later start of the
  // page.
  if (std::exchange(isItemToOpen_, false)) ::Open(ItemDetail::LeftForLookup());
}

// What is seen

std::array<ImageEx*, 6> CardPage::Stars() const {
  return {img_CardRarity_01.Get(), img_CardRarity_02.Get(), img_CardRarity_03.Get(),
          img_CardRarity_04.Get(), img_CardRarity_05.Get(), img_CardRarity_06.Get()};
}

void CardPage::ShowHead() {
  const ICardData& data = *cardInfo_->data();
  SetText(txt_CardName, data.name);
  SetText(txt_CardDegree, Words("ingame_name", 2, data.secondName));
  SetNumber(txt_CostNum, data.cost);
  LoadSupportUtility::LoadElementIcon(*img_Element, data.element);
  LoadSupportUtility::LoadCharaDetailCardTypeIcon(*img_CardType, cardInfo_->cardType());
  const bool isSpecial = data.obtain != CardObtainType::None && data.obtain != CardObtainType::Normal;
  Show(img_CardObtainType, isSpecial);
  if (isSpecial) LoadSupportUtility::LoadCardObtainTypeIcon(*img_CardObtainType, data.obtain);
  ShowStars();
}

void CardPage::ShowStars() {
  // The view of the highest status counts as 6 limit breaks, whatever the player's own card has.
  ShowLimitBreakStars(Stars(), isMaxStatus_ ? 6 : cardInfo_->status()->limitBreak(), cardInfo_->data()->rarity, true);
}

void CardPage::ShowPictures() {
  const ICardData& data = *cardInfo_->data();
  const bool isChanged = HasBrokenAllLimits(*cardInfo_);
  // For a picture and its alpha; those of the card that was seen before go.
  auto& loader = img_CharaCardImage->Object().GetOrAdd<AssetLoader>();
  loader.ReleaseAllAssetLoadObjects();
  LoadSupportUtility::LoadCardCutinWithAlpha(loader, *img_CharaCardImage, data.imageid, isChanged, data.rarity);
  ShowLogo(img_PMCLogo, data.rarity < Rarity::Sr);
  ShowLogo(img_PMCLogoIllust, true);
  cmp_CardImage->Set(cardInfo_->illust(), isChanged, true, true);
  cmp_CardImage->Load({this, [this] { FitIllustration(); }});
}

// Of the organisation to which the character belongs; some belong to none.
void CardPage::ShowLogo(const engine::Ref<SplitAlphaImage>& image, bool isShown) {
  // Emptied first, because each return below would otherwise leave the logo of the card shown
  // before.
  LoadSupportUtility::ShowNothing(image.Get());
  const auto chara = CharaContainer::Find(cardInfo_->data()->charaid);
  if (!image || !isShown || !chara || chara->organizationid1 < 1) return;
  if (chara->organizationid1 == OutGameSettings::Current().uiSettings.pmcIndependentGroupID) return;
  // The number is built from the organisation's id: 3 gives 3001.
  const AssetPath path = LoadSupportUtility::GetPMCLogoAssetPath(chara->organizationid1 * 1000 + 1);
  ShowPicture(image, path);
}

// It covers its place without losing its shape.
void CardPage::FitIllustration() {
  constexpr float shape = 16.0f / 9;
  const auto* place = cmp_CardImage->Get<engine::RectTransform>();
  if (!place || place->Size().y <= 0) return;
  // The picture fills its place and is then stretched beyond it on one axis. A place of 2:1 gets y
  // 1.125, a place of 4:3 gets x 1.33, and both come to 16:9. A height of 0 is turned away above,
  // as it can't be divided by.
  const float aspect = place->Size().x / place->Size().y;
  cmp_CardImage->Object().SetLocalScale(aspect >= shape ? engine::Vector3{1, aspect / shape, 1}
                                                        : engine::Vector3{shape / aspect, 1, 1});
}

void CardPage::OnRectSizeChanged() {
  if (cardInfo_) FitIllustration();
  if (listIndex_ >= 0) FitStrip();
}

// The other cards of the list

void CardPage::SetupList() {
  listIndex_ = -1;
  // The strip needs at least two cards and the selected one among them, whose place GetCardIndex
  // writes into listIndex_. Later code takes a listIndex_ below 0 to mean that there is no strip.
  const bool hasOthers = settings_ && settings_->cards && settings_->cards->num() > 1 &&
                         settings_->cards->GetCardIndex(settings_->selectCardId, listIndex_);
  Show(go_ArrowTop, hasOthers);
  Show(lst_CharaCardScroll, hasOthers);
  if (!hasOthers) return;
  FitStrip();
  DynamicListEx::Initialize(*lst_CharaCardScroll, settings_->cards->num());
  lst_CharaCardScroll->FocusIndex(listIndex_, true);
  lst_CharaCardScroll->OnStop = {this, &CardPage::OnSwiped};
}

// Each card is as large as the view.
void CardPage::FitStrip() {
  const engine::Vector2 size = lst_CharaCardScroll->Get<engine::RectTransform>()->Size();
  lst_CharaCardScroll->settings.SetCustomItemSize(size.x, size.y);
}

// Whatever the player has begun before the strip came to rest is about the card that was shown.
void CardPage::OnSwiped() {
  const int32_t index = lst_CharaCardScroll->GetShowCenterIndex();
  if (index == listIndex_) return;
  // A swipe counts only while the page is quiet and on top. Otherwise the strip goes back to
  // listIndex_, so that it matches the card still shown.
  if (isQuiet() && PageManager::instance()->GetTopPage() == this) {
    if (View().isDetailPopup) SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.buttonPage);
    SetCardIdx(index);
  } else {
    lst_CharaCardScroll->FocusIndex(listIndex_, true);
  }
}

void CardPage::SetCardIdx(int32_t index) {
  // The cast makes a negative index huge, so one comparison refuses both ends of the range.
  if (index == listIndex_ || static_cast<size_t>(index) >= settings_->cards->cards().size()) return;
  listIndex_ = index;
  cardInfo_ = settings_->cards->cards()[index];
  settings_->SetCard(cardInfo_->cardId());
  ShowCard();
}

void CardPage::Turn(int32_t step) {
  if (listIndex_ < 0) return;
  const int32_t count = settings_->cards->num();
  // Adding count keeps the sum from going negative: of 5 cards, Left from 0 gives (0 + 5 - 1) % 5
  // = 4, and Right from 4 gives 0.
  SetCardIdx((listIndex_ + count + step) % count);
  // listIndex_ is already the new one here, so OnSwiped finds no difference when the strip comes
  // to rest on it.
  lst_CharaCardScroll->FocusIndex(listIndex_, true);
}

// What the player does

bool CardPage::OnEvent(PageEvent& ev) {
  if (ev.name == "Left" || ev.name == "Right") {
    Turn(ev.name == "Left" ? -1 : 1);
  } else if (ev.name == "CardImage" || ev.name == "CardView") {
    ToggleIllustration();
  } else if (ev.name == "BACK_KEY") {
    const SoundSettings::SEList& sounds = SoundSettings::Current().SE;
    SoundManagerEx::instance()->PlaySE(isViewIllust_ ? sounds.buttonTap : sounds.buttonCancel);
    // With the illustration open the key only closes it, by posting the event that toggles it. The
    // posted event does the work either way, so BACK_KEY itself ends here.
    PostEvent(isViewIllust_ ? "CardImage" : "[BACK]");
    return true;
  } else if (ev.name == "[BACK]" || ev.name == "[CLOSE]" || ev.name == "BLOCKER") {
    // Noted for OnFinalize; the event still goes on to Page::OnEvent.
    isPageBack_ = true;
  }
  return Page::OnEvent(ev);
}

void CardPage::ToggleIllustration() {
  isViewIllust_ = !isViewIllust_;
  Show(go_IllustTop, isViewIllust_);
  // The bars stay hidden as long as this hold is kept, and assigning an empty one lets them come
  // back.
  barsHidden_ = isViewIllust_ ? HideMenuBars(true) : engine::Hold();
}

bool CardPage::RefusesLimitBreak() const {
  if (!CardUtility::IsLimitBreakMax(cardInfo_->status()->limitBreak())) return false;
  ShowBelt("card_grow_warning", 6);
  return true;
}

bool CardPage::CelebrateLimitBreak(const PageEvent& ev) {
  if (ev.page != "CharacterDetailBreakLimit" || ev.id != 1) return false;
  PostEvent("ToBreakLimitDirection");
  ShowStars();
  return true;
}

void CardPage::PlayVoice(int32_t voiceId) {
  // A voice that is playing or still loading isn't interrupted, so further requests are dropped
  // until it ends or StopVoice is called.
  if (!SoundManagerEx::isValid() || voice_.IsPlayingOrLoadingAny()) return;
  SoundManagerEx::instance()->PlayVoiceChara(cardInfo_->data()->charaid, voiceId, SoundManagerEx::None, voice_.Next());
}
