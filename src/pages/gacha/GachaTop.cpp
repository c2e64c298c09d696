/*
 * Runs the gacha page: it gets the list from the server, keeps one gacha selected and shows its
 * details, pictures and effects. The selection is GachaManager's selectGachaIndex, which the list,
 * flicks and turning all change, after which ShowSelected brings the page up to date. The list
 * must be fetched in OnPretreat before OnInitialize builds rows from it. Coming back from other
 * pages refreshes as much as that page may have changed, and late answers are checked before they
 * touch what the player sees.
 */
#include "pages/gacha/GachaTop.h"

#include <cmath>

#include "assets/load/AssetLoader.h"
#include "core/objects/Hear.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/session/GameManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/system/Websites.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/gacha/Ads_Gacha.h"
#include "pages/gacha/GachaBannerListItem.h"
#include "pages/gacha/GachaButton.h"
#include "settings/OutGameSettings.h"
#include "shared/dialogs/DungeonStageClear.h"
#include "shared/menus/MenuBars.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GachaTop, go_Anim, img_Title, img_TitleNormal, go_Schedule, txt_DateTime, go_CautionTextBase,
                 txt_CautionText, go_FesEffectL, go_FesEffectR, cmp_Ads, go_Promotion, img_Promotion,
                 promotionAnimeTime, go_GachaList, lst_GachaList, btn_LineupBtn, go_LineupBtnDisable, go_LineupBtnBadge,
                 go_Arrows, addSpaceElementNum, inp_InputArea, go_Panel, go_None, txt_DetailButton, btn_CardListBtn,
                 btn_CardDetailBtn, go_Bonus, btn_BonusButton, btn_SetItemButton, btn_BoxReset, btn_Exchange,
                 img_ExchangPointButtonIcon, go_ExchangBadge, go_ExchangPointBase, img_ExchangPointIcon,
                 txt_ExchangPoint, go_InfoBase, go_MoneyInfoBase, txt_FreeMoney, txt_PayMoney, img_FreeMoneyIcon,
                 img_PayMoneyIcon, go_ItemInfoBase, img_HaveMoneyIcon, txt_HaveItem, go_ItemInfoBase2,
                 img_HaveMoneyIcon2, txt_HaveItem2, go_Buttons01, btn_Buttons, go_Buttons02, btn_StepupButton,
                 go_StepupInfo, txt_InfoLabel1, txt_InfoLabel2, img_StepImage, lnk_NormalGacha)

namespace {

// The player was on a detour that began here, and all is to be as it was.
bool IsComingBack(const PageEvent& ev) {
  return ev.name == "[BACK]" || ev.page == "InGameBattleResult";
}

} // namespace

// Its life

engine::Task<> GachaTop::OnPretreat(PageEvent&) {
  // UpdateGachaList loads pictures through it, so it must exist before the first list is built.
  loader_ = &Object().Add<AssetLoader>();
  Hide(lnk_NormalGacha);
  DungeonStageClear::Preload();
  const UISettings& effects = OutGameSettings::Current().uiSettings;
  for (const std::string* name : {&effects.fesGachaEffectL, &effects.fesGachaEffectR}) {
    EffectManager::instance()->LoadAhead(*name);
  }
  Gachas().SendGetGachaList({}, {this, &GachaTop::RefuseList}); // the page is busy until it is there
  return {};
}

engine::Task<> GachaTop::OnInitialize(PageEvent& ev) {
  lst_GachaList->OnStop = {this, &GachaTop::OnListStop};
  // A fresh visit starts at the first gacha, a return keeps the old choice, and a number in the
  // event overrides both.
  if (!IsComingBack(ev)) Gachas().selectGachaIndex = 0;
  if (ev.id > 0) Gachas().SelectGachaInfo(ev.id);
  // This comes before UpdateInfo, because it brings an index past the end of a shorter list back
  // to 0.
  UpdateGachaList();
  UpdateInfo();
  const auto update = [this] {
    // The page of a draw shows the old numbers until its end.
    if (!PageManager::instance()->mainContext->FindPage("GachaMovie")) UpdateInfo();
  };
  userData_ = Hear(UserManager::instance()->onUserData, {this, update});
  flick_ = Hear(inp_InputArea->onInputFlick, {this, [this](InputArea::EventData& touch) { OnFlick(touch); }});
  LoadPromotionsAhead();
  ComeBackTo(ev);
  return {};
}

// What was open above the page, and what the player looks for.
void GachaTop::ComeBackTo(PageEvent& ev) {
  const ItemManager& items = *ItemManager::instance();
  if (!IsComingBack(ev)) {
    // Both the item and its amount must be set; otherwise the player looks for nothing and the
    // page just opens.
    if (items.lookupItemId < 1 || items.lookupItemParam < 1) return;
    const bool isExchange = Gachas().characterDetailType == GachaManager::CharacterDetailType::PointExchange;
    return isExchange ? PostEvent("ToExchange", 1) : OpenCharacterCardDetails();
  }
  PageHistoryDataManager& history = *PageHistoryDataManager::instance();
  if (history.newest().removeBeforePopupPageName == "GachaExchange") {
    // The mark is cleared before the exchange opens, so that it does not open again at the next
    // return.
    history.Set(&PageHistoryDataManager::History::removeBeforePopupPageName, "");
    return PostEvent("ToExchange");
  }
  // Nothing left above this page gives null, and no details open.
  if (const auto* left = history.LeftAbove(hierarchyData->name)) OpenCharacterCardDetails(left->selectCharaID);
}

void GachaTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::Gacha, HeaderSubTutorial::None);
  // Reading the flag also clears it, so one return asks at most once.
  if (std::exchange(isOpenReview_, false)) AskForReview();
  PlayFesEffect();
  Present(true);
}

engine::Task<> GachaTop::OnReturn(PageEvent& ev) {
  // Just the gacha's own bit is taken away. Others may still stop the game, and OnFlick waits
  // until none is left.
  GameManager::instance()->activeStopFlag &= ~GameManager::Gacha;
  const bool isPopup = ev.page == "GachaMoneyShortcut" || ev.page == "GachaTicketSelect" || ev.page == "GachaExchange";
  if (ev.page == "MenuWebsitePopup") return {};
  if (!isPopup) background_.clear(); // the other page had its own
  // Three cases: a requested reload asks the server, the shortcut and the ticket choice renew just
  // the badge, and the exchange or a full page renews list and details.
  if (Gachas().reloadRequest) {
    ReloadGachaList();
  } else if (isPopup && ev.page != "GachaExchange") {
    UpdateExchangBadge(Gachas().SelectedGacha());
  } else {
    Gachas().UpdateGachaList(); // a ticket that came meanwhile may open another one
    UpdateGachaList();
    UpdateInfo();
    // The review is considered only after a full page such as the draw itself, not after the
    // exchange.
    if (isPopup) return {};
    const MiscSettings& settings = OutGameSettings::Current().miscSettings;
    const GachaManager::Gacha& drawn = Gachas().selectGachaInfo;
    // Decided here but asked in OnPageStart, when the page stands again. It needs the setting,
    // GachaManager's wish and the one gacha that the settings name.
    isOpenReview_ = drawn && settings.isUseAppReviewGachaId && Gachas().isAskReview &&
                    drawn->gacha_base.gachaid == settings.AppReviewGachaId;
  }
  return {};
}

void GachaTop::AskForReview() {
  const WebViewSetting& reviews = OutGameSettings::Current().androidAppReviewURL;
  // Without an address there is no question, and the server is not told that one was asked.
  if (reviews.url.empty()) return;
  const SystemDialogs::YesNo answer(this, [&reviews](bool isYes) {
    // Told for a no as well as a yes; only a yes opens the website.
    Gachas().SendAskedReview();
    if (isYes) Utility::ShowWebsite(reviews, {});
  });
  PageManager::instance()->OpenAppReview(Words("app_review_message", 1), answer);
}

// Behind dialogs the show goes on; a draw needs the stage.
engine::Task<> GachaTop::OnLeave(PageEvent&) {
  // The effects stop whatever comes next, while the rest of the show ends here only for a draw.
  // OnPostProcess ends it otherwise.
  StopFesEffect();
  if (PageManager::instance()->mainContext->changingWish == "GachaMovie") Present(false);
  return {};
}

engine::Task<> GachaTop::OnPostProcess(PageEvent&) {
  Present(false);
  return {};
}

engine::Task<> GachaTop::OnFinalize(PageEvent&) {
  StopFesEffect();
  // The page may end without an OnReturn, and the bit would then stay set and keep the game
  // stopped.
  GameManager::instance()->activeStopFlag &= ~GameManager::Gacha;
  return {};
}

void GachaTop::ReloadGachaList() {
  // List and details change only when the answer is there; until then the old ones stay in view.
  Gachas().SendGetGachaList({this,
                             [this](auto) {
                               UpdateGachaList();
                               UpdateInfo();
                             }},
                            {this, &GachaTop::RefuseList});
}

bool GachaTop::IsIdle() const {
  const PageManager& pages = *PageManager::instance();
  return pages.isQuitTotal() && pages.mainContext->TopPage() == this;
}

// Nobody asked for it. Whoever is about to draw meanwhile goes on with what they were shown.
void GachaTop::LookForNewGachas() {
  SocialsvProtoGen::SendQuietly(proto::GetGachaListSendData(), {this, [this](const auto& reply) {
                                                                  // Asked when the answer arrives, not when it is sent
                                                                  // for. If a dialog has opened or a page is changing
                                                                  // by then, the answer is dropped and the list stays
                                                                  // as it was.
                                                                  if (!IsIdle()) return;
                                                                  Gachas().TakeGachaList(*reply);
                                                                  UpdateGachaList();
                                                                  UpdateInfo();
                                                                }});
}

void GachaTop::RefuseList(int64_t code, const std::string& text) {
  CommonWarningCallbackWithMaintenanceToHome(code, text);
}

void GachaTop::OnFrame() {
  const double now = engine::Clock::Current().RealTime();
  // A single promotion picture has nothing to change to, so the timer matters from two on.
  if (promotion_max_ > 1 && now - promotion_timer_ >= promotionAnimeTime) ShowNextPromotion();
  // The time is renewed no more than once a second, and not at all without a coming reset.
  if (next_reset_time_ > 0 && now - snap_ >= 1) UpdateTime();
}

// Which gacha

void GachaTop::UpdateGachaList() {
  const auto count = int32_t(Gachas().gachaInfos.size());
  if (Gachas().selectGachaIndex >= count) Gachas().selectGachaIndex = 0;
  // Their pictures are there before the player turns to them.
  for (const GachaManager::Gacha& gacha : Gachas().gachaInfos) {
    // A number below 1 means that there is no picture to load.
    if (gacha->gacha_base.imageid < 1) continue;
    loader_->Load<engine::Texture>(LoadSupportUtility::GetGachaBackGroundAssetPath(gacha->gacha_base.imageid));
  }
  // The pictures are wanted even where the list itself is hidden, so this check comes after them.
  if (!go_GachaList->IsActive()) return;
  // The additional rows let the list come to rest past the last gacha, which OnListStop puts
  // right.
  DynamicListEx::Initialize(*lst_GachaList, count + addSpaceElementNum);
  lst_GachaList->FocusIndex(Gachas().selectGachaIndex, true);
}

bool GachaTop::IsListMoving() const {
  // A hidden list counts as resting, so it does not block flicks.
  return lst_GachaList->Object().IsActive() && lst_GachaList->isMove();
}

void GachaTop::Turn(int32_t step) {
  const auto count = int32_t(Gachas().gachaInfos.size());
  const bool isFree = PageManager::instance()->isQuitTotal() && !PageManager::instance()->IsOpenPopup();
  // An empty list must stop here, as the remainder below would divide by zero.
  if (count == 0 || !isFree) return;
  // Adding count keeps the sum from going negative. With five gachas, a step of -1 from 0 gives 4,
  // and a step of 1 from 4 gives 0.
  Gachas().selectGachaIndex = (Gachas().selectGachaIndex + step + count) % count;
  ShowSelected(step > 0 ? "left" : "right", step > 0 ? "right" : "left");
}

void GachaTop::SelectGacha(int32_t index) {
  // A place outside the list changes nothing.
  if (index < 0 || size_t(index) >= Gachas().gachaInfos.size()) return;
  Gachas().selectGachaIndex = index;
  ShowSelected("left", "right");
}

void GachaTop::ShowSelected(std::string_view motion, std::string_view other) {
  UpdateInfo();
  // The opposite motion may still be running from a quick turn the other way, and both would move
  // the page at once. A motion that the object does not have is passed over.
  if (TweenGroup* group = TweenGroup::Find(go_Anim.Get(), other)) group->StopTweens();
  if (TweenGroup* group = TweenGroup::Find(go_Anim.Get(), motion)) {
    group->ResetTweens();
    group->PlayTweens();
  }
  PlayFesEffect();
}

// Scrolling chooses the row before the one in the middle. Past the last one the list comes back to it, and what the
// player has opened before it came to rest is about the gacha that was shown.
void GachaTop::OnListStop() {
  if (!go_GachaList->IsActive()) return;
  const auto last = int32_t(Gachas().gachaInfos.size()) - 1;
  // With five gachas, a middle row of 4 chooses gacha 3. A middle row of 7 gives 6, which is past
  // the last, so gacha 4 is focused and chosen.
  const int32_t index = lst_GachaList->GetShowCenterIndex() - 1;
  // The very first row in the middle has no row before it.
  if (index < 0) return;
  if (index > last) lst_GachaList->FocusIndex(last, true);
  // Resting on the gacha already shown must not start its motion and effects again.
  if (std::min(index, last) == Gachas().selectGachaIndex) return;
  if (isQuiet() && PageManager::instance()->mainContext->TopPage() == this) {
    SelectGacha(std::min(index, last));
  } else {
    // The page is busy or covered, so the list goes back to the gacha still selected instead of
    // changing it underneath.
    lst_GachaList->FocusIndex(Gachas().selectGachaIndex, true);
  }
}

void GachaTop::OnFlick(const InputArea::EventData& touch) {
  if (GameManager::instance()->activeStopFlag != 0 || IsListMoving()) return;
  // Only a flick more sideways than upright turns the page; an exact diagonal does not.
  if (std::abs(touch.flickVector.x) <= std::abs(touch.flickVector.y)) return;
  // A flick to the left, such as (-30, 10), goes to the next gacha, one to the right to the one
  // before.
  Turn(touch.flickVector.x < 0 ? 1 : -1);
}
