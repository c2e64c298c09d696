/*
 * Carries the home page from preparation to closing and keeps its tabs, marks, banners and
 * floating lines in step. OnPretreat asks the server and settles the tab, OnInitialize builds the
 * view for that tab, and OnPageStart starts notices and tutorials; OnReturn refreshes what a page
 * in front may have changed, and OnFinalize gives back what was borrowed. The chosen tab lives in
 * the HomeManager rather than here, so it outlasts the page and a way back can find it. Much of
 * the code reads it through Home().selectTab(), which is why it must be set before the parts that
 * depend on it run.
 */
#include "pages/home/HomeTop.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "core/text/IsOneOf.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/draw/Texture.h"
#include "engine/tasks/Answer.h"
#include "game/arena/ArenaManager.h"
#include "game/home/UserManager.h"
#include "game/home/ZunNotificationManager.h"
#include "game/quests/CoopManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/room/OfficeWorkManager.h"
#include "game/session/GameManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Events.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/banners/EventBannerInfo.h"
#include "shared/banners/NoticeBannerInfo.h"
#include "shared/dialogs/CommonNoticeTag.h"
#include "shared/icons/CardFullImage.h"
#include "shared/menus/Header.h"
#include "shared/menus/MenuBars.h"
#include "shared/menus/MenuDoors.h"
#include "shared/menus/RoomGachaBadgeController.h"
#include "shared/room/RoomCharaManager.h"
#include "shared/room/RoomStamina.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/movies/ZunMovie.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/text/RichText.h"
#include "ui/widgets/SwitcherGroup.h"

// The life of home, and its tabs.

COMPONENT_FIELDS(HomeTop, go_Tab, go_LeftDoors, go_Info, go_HomeHideBlocker, marks, eventMarks, officeMarks,
                 cmp_RoomGachaBadgeController, go_MessageTexts, txt_MessageTexts, go_OfficeWorkResultMessageText,
                 txt_OfficeWorkResultMessageText, go_CPIcons, cmp_NoticeTag, cmp_HomeEventBannerInfo,
                 cmp_EventBannerInfo, cmp_NoticeBannerInfo, cmp_CardImage, go_Arrow, img_ChangeIcon, swt_ImageIndicater)

namespace {

bool IsTutorial() {
  return TutorialManager::isValid() && TutorialManager::isTutorial();
}

} // namespace

AssetLoader& HomeTop::Loader() {
  // Added to the object at first use, then kept for later calls.
  if (!loader_) loader_ = &Object().Add<AssetLoader>();
  return *loader_;
}

// It comes

engine::Task<> HomeTop::OnPretreat(PageEvent& ev) {
  Home().Initialize();
  GameManager::instance()->SetDoHomeReturnFlag(false);
  const auto movie = BackGroundManager::isValid() ? BackGroundManager::instance()->currentPlayingMovie() : nullptr;
  if (movie) movie->SetVolume(0);
  if (UserManager::instance()->is_logined_first_home && ZunNotificationManager::isValid()) {
    ZunNotificationManager::instance()->OnHomeLoginFirst();
  }
  // In a tutorial the server isn't asked and no tab is chosen by the way the player came: the tab
  // changes only if the event names one, by its id or by a Tab it carries.
  if (IsTutorial()) {
    if (ev.name == "PageChangeCmd" || ev.Has<Tab>()) {
      Home().selectTabIndex = ev.name == "PageChangeCmd" ? ev.id : int32_t(ev.Take<Tab>());
    }
  } else {
    co_await engine::Until([] { return !PageManager::instance()->globalContext->isChanging; });
    // These belong to the way home: the server has told already.
    const bool isOnWay = ev.page == "LoginBonus" || ev.page == "Ads";
    // Coming from "Ads" with a stored reply sends nothing; coming from "Ads" with none, or from
    // another page, sends the request. It isn't awaited, so the page goes on loading and the reply
    // may arrive before or after it has opened.
    if (!isOnWay || !UserManager::instance()->getHomeData) SendGetHome(false, {});
    // Must come before IsPictureChosen below, which depends on the chosen tab.
    SelectTab(ev);
    if (ev.page == "MissionTop_Quorin") GoToMission(ev.id);
  }
  co_await RoomTop::OnPretreat(ev);
  const bool isToGifts = ev.page == "MissionTop_Quorin" && ev.id == ToGifts; // for somebody in the room
  if (IsPictureChosen() && !isToGifts) co_await Draw2DCharaMode();
  UpdateCharaModeIcons();
  if (!IsTutorial() && RecaptureBattleManager::isValid()) RecaptureBattleManager::instance()->UpdateCache();
}

// The way back leads to the tab that was left.
void HomeTop::SelectTab(const PageEvent& ev) {
  // Read and cleared in one step, before the early return, so the flag counts for one visit even
  // when the event carries a tab.
  const bool isChoosingPresent = std::exchange(Home().isReSelectionCpGift, false);
  if (ev.Has<Tab>()) {
    Home().selectTabIndex = int32_t(ev.Take<Tab>());
    return;
  }
  const bool isWayBack = ev.name == "[BACK]" || ev.name == "[BACK_2]" || ev.page == "RoomOfficeWorkPartyCardList";
  // With tab 3 chosen, "[BACK]" leaves it at 3, while an ordinary event from another page resets
  // it to Tab::Home.
  if (!isWayBack && !isChoosingPresent) Home().selectTabIndex = int32_t(Tab::Home);
}

engine::Task<> HomeTop::OnInitialize(PageEvent& ev) {
  if (PageHistoryDataManager::isValid()) PageHistoryDataManager::instance()->ClearLookupData();
  if (ArenaManager::isValid()) ArenaManager::instance()->backTo = ArenaManager::BackTo::None;
  RaiseMessages();
  co_await RoomTop::OnInitialize(ev, Home().selectTabIndex);
  // Arriving on another tab skips this; OnTabChanged does it once the player switches to home.
  if (Home().selectTab() == Tab::Home) cmp_NoticeBannerInfo->Setup();
  if (!isShow2DCharaImage) Draw3DCharaMode();
  co_await engine::Until([] { return Header::isValid() && !PageManager::instance()->headerContext->isChanging; });
  // The office has a title of its own, where there is one.
  Header::Instance()->OpenByHome(Home().selectTab() == Tab::OfficeWork);
  cmp_Stamina->Initialize();
  UpdateMarks();
  OpenOffice(ev.page);
  // The page keeps one such task: an earlier one still waiting for the server is stopped before
  // its successor starts.
  checkEndCoop_.Stop();
  checkEndCoop_ = StartTask(DoEndInterruptedCoop());
}

void HomeTop::UpdatePassEvent() {
  cmp_Stamina->Initialize();
  UpdateMarks();
  if (IOfficeWorkView* office = Office()) office->UpdateSlotList();
}

void HomeTop::OpenOffice(const std::string& formerPage) {
  const engine::SceneObject* view = Object().FindDeep("cmp_RoomOfficeWorkTopInfo");
  // The view is looked up whichever tab is chosen, since OnTabChanged needs it later. It is
  // initialized here only if the office is already open, and then learns which page the player
  // came from.
  officeView_ = view ? view->Get<IOfficeWorkView>() : nullptr;
  if (IOfficeWorkView* office = Office()) office->Initialize(*this, formerPage);
}

// Null on other tabs as well as where no view was found, so callers need one check for both. Code
// that deals with the tab just left must use officeView_ itself.
IOfficeWorkView* HomeTop::Office() const {
  return Home().selectTab() == Tab::OfficeWork ? officeView_.Get() : nullptr;
}

void HomeTop::UpdateMarks() {
  marks.UpdateAll();
  eventMarks.UpdateAll();
  RestartUpdateOfficeWorkBadgeTask();
  cmp_RoomGachaBadgeController->UpdateDecoration();
}

void HomeTop::RestartUpdateOfficeWorkBadgeTask() {
  // Without this stop, each call of UpdateMarks would leave one more loop running.
  StopUpdateOfficeWorkBadgeTask();
  office_ = StartTask(DoUpdateOffice());
}

// Updates at once and then each second, until Update returns false. After that the task is over,
// and RestartUpdateOfficeWorkBadgeTask has to start a new one.
engine::Task<> HomeTop::DoUpdateOffice() {
  while (officeMarks.Update()) co_await engine::Seconds(1);
}

// The lines float above the page.
void HomeTop::RaiseMessages() {
  constexpr int sortGroup = 5, above = 3;
  CanvasContainer& canvases = *UIManager::instance()->canvasContainer;
  msgCanvas_ = canvases.Get("CharaMsg", sortGroup, true, false);
  // Kept so that OnFinalize can put the canvas back in its old order before releasing it.
  msgCanvasOldSortingOrder_ = msgCanvas_.SortingOrder();
  // A page at order 20 gets its lines at 23. Without hierarchyData the canvas keeps the order it
  // came with.
  if (hierarchyData) msgCanvas_.SetSortingOrder(hierarchyData->canvasItem.SortingOrder() + above);
  // A copy, so that adding the office message doesn't lengthen the field, whose positions are tab
  // indices.
  std::vector messages = go_MessageTexts;
  messages.push_back(go_OfficeWorkResultMessageText);
  for (const auto& message : messages) {
    if (!message) continue;
    message->SetParent(msgCanvas_.gameObject.Get(), engine::KeepPlacement::Local);
    message->SetActive(false);
  }
}

// Between two login bonuses home isn't seen: the change to the next one uncovers the screen.
engine::Task<> HomeTop::OnBeforeFadeIn(PageEvent& ev) {
  if (ev.page == "LoginBonus" && !ToNextLoginBonus().empty()) PageManager::instance()->mainContext->needFadeIn = false;
  return RoomTop::OnBeforeFadeIn(ev);
}

void HomeTop::OnPageStart() {
  // ShowLoginBonuses stands first because || would skip it if the flag were already set. The
  // second half keeps a true that TakeHome left. CheckNowTabSubTutorial reads the result, so it
  // has to follow.
  isHomeOutEvent_ = ShowLoginBonuses(false) || isHomeOutEvent_;
  CheckNowTabSubTutorial();
  ShowNotice();
  UpdateEventSchedule();
  UpdateMarks();
  RoomTop::OnPageStart();
}

engine::Task<> HomeTop::OnReturn(PageEvent& ev) {
  RoomCharaManager::instance()->StopReact();
  if (ev.page == "HomeGiftCPLevelUp") {
    CheckNowTabSubTutorial();
  } else if (ev.page == "HomeLoginBonus") {
    isHomeOutEvent_ = false; // what else the server has told follows: it does so only once
  } else if (ev.page == "PurchaseShopQuorinCityNoticePopup" && ev.name == "[YES]") {
    MenuDoors(*this).ToPurchase("ToQuorinCityPassShop");
  } else if (ev.page == "RuneRefineSuccessMessage") {
    isRuneRefine_ = false;
  } else if (IsOneOf(ev.page, "HomeCharaFavList", "RoomCharacterSelect") && ev.id == HomeManager::FavoritesChanged) {
    // The chosen favourite is checked against the changed list before ReLoadChara starts to load
    // by it.
    Home().CheckFavoriteIndex();
    RoomCharaManager::instance()->OnCharaChange();
    StartTask(ReLoadChara());
  }
  ShowBackground();                                              // the page that was in front may have left its own
  const bool wasLent = IsPictureChosen() && !isShow2DCharaImage; // that page needed somebody in the room
  // Home is set to be a picture but the room is still drawn, so the picture comes back, with a
  // fade.
  if (wasLent) StartTask(ChangeCharaMode(true, true));
  UpdateMarks();
  if (IOfficeWorkView* office = Office()) office->OnReturn(ev);
  co_await RoomTop::OnReturn(ev);
}

engine::Task<> HomeTop::OnLeave(PageEvent&) {
  if (RoomCharaManager::isValid()) RoomCharaManager::instance()->StopReact();
  return {};
}

engine::Task<> HomeTop::OnFinalize(PageEvent& ev) {
  // True tells the office that the page itself closes; OnTabChanged passes false when only the tab
  // is left.
  if (IOfficeWorkView* office = Office()) office->OnFinalize(true);
  if (msgCanvas_.isValid()) {
    msgCanvas_.SetSortingOrder(msgCanvasOldSortingOrder_);
    msgCanvas_.Release();
  }
  PageContext* header = PageManager::instance()->headerContext;
  // The page may close while the header is away, so it is brought back for whatever comes next.
  if (!header->isActive()) header->Change("Header");
  Home().ReleaseHomeTop();
  cmp_RoomGachaBadgeController->StopBadgeDraw();
  return RoomTop::OnFinalize(ev);
}

// A play with others that broke off ends here, once the server has told of home.
engine::Task<> HomeTop::DoEndInterruptedCoop() {
  // The reply may lead to windows of its own, such as expired rewards, and TakeHome keeps the flag
  // set until they are closed.
  co_await engine::Until([this] { return !isEndGetHome_; });
  for (const WorkerType type : {WorkerType::Coop, WorkerType::EventFloodCoop}) {
    if (!CoopManager::isValid() || !CoopManager::IsPlaying(type)) continue;
    const engine::Answer<bool> ended;
    const engine::Hold busy = HoldBusy();
    const auto end = ended.Closer();
    // Success and failure both answer, so an error can't leave the loop waiting, and the busy hold
    // ends with the round either way.
    CoopManager::instance()->EndCoop(type, {this, end}, {this, [end](int64_t, const std::string&) { end(); }});
    co_await ended;
  }
}

void HomeTop::Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) {
  MenuDoors::Unlock(unlockKey, marks.go_LockGuildFrame, cb_end);
}

// Tabs

void HomeTop::SetActiveTab(bool visible) {
  Show(go_Tab, visible);
  Show(go_LeftDoors, visible);
}

void HomeTop::SetActiveButton(int32_t index) {
  // The texture may not be loaded yet; then the background stays as it is.
  if (Tab(index) == Tab::Home && isHome2DProtoMode() && backGroundTexture2D_) {
    BackGroundManager::instance()->SetImage(0, backGroundTexture2D_.Get());
  }
  RoomTop::SetActiveButton(index);
}

void HomeTop::OnChangeActiveUI(int32_t index) {
  UpdateEventSchedule();
  cmp_NoticeBannerInfo->SetVisible(true);
  const Tab before = Home().selectTab(), now = Tab(index);
  if (before != now) {
    // Stored before OnTabChanged runs, so that whatever it calls already finds the new tab. The
    // old one is passed along, as it can no longer be looked up.
    Home().selectTabIndex = index;
    OnTabChanged(before, now);
  }
  ShowHeart(); // somebody else may stand there on the same tab, too
  CheckNowTabSubTutorial();
  ShowHeaderTopics(now);
}

void HomeTop::OnTabChanged(Tab before, Tab now) {
  // Only a switch to or from home changes between picture and room. Going from home to the office
  // calls ChangeCharaMode(false, false); going from the office to a third tab leaves the mode
  // alone.
  if (isHome2DProtoMode() && (before == Tab::Home || now == Tab::Home)) {
    StartTask(ChangeCharaMode(now == Tab::Home, false));
  }
  if (now == Tab::Home) {
    marks.UpdateMissionBadge();
    cmp_NoticeBannerInfo->Setup();
    cmp_RoomGachaBadgeController->UpdateDecoration();
  }
  // Office() would return null here, because the new tab is already stored. The view is closed
  // before another tab's work goes on.
  if (officeView_ && before == Tab::OfficeWork) officeView_->OnFinalize(false);
  if (officeView_ && now == Tab::OfficeWork) officeView_->Initialize(*this, "");
  if (now != Tab::OfficeWork && !isShow2DCharaImage) RoomCharaManager::instance()->ReactFree();
}

void HomeTop::CheckNowTabSubTutorial() {
  const PageBase* top = PageManager::instance()->mainContext->TopPage();
  // Nothing is checked while the player is being led elsewhere or another page lies on top, as a
  // tutorial would then start over the wrong page.
  if (isHomeOutEvent_ || top != this || !TutorialManager::isValid()) return;
  // Tab indices start at 0 and these numbers at 1, so tab 0 asks for 1.
  TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, Home().selectTabIndex + 1);
}

void HomeTop::ShowHeaderTopics(Tab tab) const {
  Header* header = Header::Instance();
  if (!header) return;
  using enum HeaderHelp;
  constexpr HeaderHelp helps[] = {Story, Character, None, MainQuest, RoomDispatch};
  const bool isGiving = PageManager::instance()->mainContext->FindPage("HomeGiftCPLevelUp");
  // The table follows the order of the tabs: index 0 gives Story, index 4 RoomDispatch. An index
  // beyond its end gives None.
  header->SetHelp(size_t(tab) < std::size(helps) ? helps[size_t(tab)] : None);
  header->SetSubTutorial(tab == Tab::OfficeWork ? HeaderSubTutorial::OfficeWork
                         : isGiving             ? HeaderSubTutorial::Room_Gift
                                                : HeaderSubTutorial::None);
}

void HomeTop::UpdateEventSchedule() {
  Home().UpdateEventList();
  // A locked event feature counts as no events, which hides both banners below.
  const int32_t count =
      TutorialManager::IsContentLock(TutorialType::Event) ? 0 : Home().homeBannerEventDatas.list.Count();
  for (const auto& banners : {cmp_EventBannerInfo, cmp_HomeEventBannerInfo}) {
    if (!banners) continue;
    Show(banners, count > 0);
    // Asked after Show, so a banner that was just hidden isn't set up.
    if (banners->Object().IsActive()) banners->SetUp(count);
  }
}

RoomNews HomeTop::News() const {
  const auto isShown = [](const engine::Ref<engine::SceneObject>& mark) { return mark && mark->IsActiveSelf(); };
  const auto isRunning = [](const auto& event) {
    return ScheduleSimpleEx::Available(event.value.eventTopInfo->main_schedule);
  };
  // Counts running events only, unlike the banners, which take the whole list: four entries with
  // one outside its schedule give 3.
  const int64_t events = TutorialManager::IsContentLock(TutorialType::Event)
                             ? 0
                             : std::ranges::count_if(Home().homeBannerEventDatas.list.datas, isRunning);
  return {isShown(marks.go_PresentBadge), isShown(marks.go_MissionNumBadge), eventMarks.isActiveQuestCampaignLabels(),
          int32_t(events)};
}

void HomeTop::ShowUI(bool isShown) {
  Show(go_Info, isShown);
  // The blocker is the counterpart of go_Info: one of the two is shown at a time.
  Show(go_HomeHideBlocker, !isShown);
  VisibleHeader(isShown, false);
}

// What somebody says here would peep out from behind the words of a story.
void HomeTop::OnFrame() {
  const PageContext* stories = PageManager::instance()->skitContext;
  const bool isStoryAbove = stories && stories->isActive();
  // RaiseMessages has moved the lines to a canvas of their own, so hiding go_Info doesn't reach
  // them. Their visibility is therefore worked out anew each frame.
  msgCanvas_.SetVisible(!isStoryAbove && go_Info->IsActiveSelf());
}

// Touches

void HomeTop::SetRoomTouchable(bool isOn) {
  inp_InputArea->SetEnabled(isOn);
}

void HomeTop::OnInputDown(InputArea::EventData& touch) {
  // The touch cuts the notice short and still reaches the room below.
  if (cmp_NoticeTag->isPlaying()) cmp_NoticeTag->Skip(false);
  RoomTop::OnInputDown(touch);
}

// The whole picture can be touched.
bool HomeTop::IsSomebodyAt(const engine::Vector2& screenPosition) const {
  return RoomCharaManager::instance()->Is2D() || RoomTop::IsSomebodyAt(screenPosition);
}

void HomeTop::GetCharaMessageObject(engine::Ref<engine::SceneObject>& go, engine::Ref<RichText>& text) {
  // Thanks for office work go before the tab's own line, even while a gift is being given.
  if (OfficeWorkManager::isValid() && OfficeWorkManager::instance()->isPlayResultEffect) {
    go = go_OfficeWorkResultMessageText;
    text = txt_OfficeWorkResultMessageText;
    return;
  }
  const bool isGiving = PageManager::instance()->mainContext->FindPage("HomeGiftCPLevelUp");
  const size_t tab = isGiving ? size_t(Tab::sizeOf) : size_t(Home().selectTabIndex); // the last one is beside presents
  // Where either list is too short, both references stay as the caller passed them.
  if (tab >= go_MessageTexts.size() || tab >= txt_MessageTexts.size()) return;
  go = go_MessageTexts[tab];
  text = txt_MessageTexts[tab];
}
