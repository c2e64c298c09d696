/*
 * Runs the global menu that lies over the pages: a control bar, the main menus that open from it,
 * and a blocker that blurs the page below. Three flags hold what should be visible, and the
 * motions read them again at their end, so the latest wish wins. Page changes first record whether
 * the bar is wanted and apply it once the new page is there. Events go through doors, own actions
 * and the open page before the base class gets them. Each opening or closing also refreshes
 * numbers, locks and badges from the managers.
 */
#include "shared/menus/GlobalMenu.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/home/MenuBadges.h"
#include "game/home/UserManager.h"
#include "game/missions/CampaignManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/QuestUtility.h"
#include "game/room/OfficeWorkManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/methods/Home.h"
#include "records/player/User.h"
#include "shared/banners/NoticeBannerInfo.h"
#include "shared/dialogs/CommonNoticeTag.h"
#include "shared/menus/GlobalMenuButton.h"
#include "shared/menus/MenuDoors.h"
#include "shared/menus/MissionNotice.h"
#include "ui/Widgets.h"
#include "ui/effects/TweenGroupController.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageSurroundings.h"
#include "ui/navigation/PageWays.h"
#include "ui/root/UIManager.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(GlobalMenu, go_ControlMenu, go_MainMenus, go_BlockerTop, go_HideTop, txt_PlayerLv, txt_StaminaNum,
                 txt_StaminaMax, txt_MoneyNum, txt_StoneNum, cmp_Quest, cmp_Chara, cmp_Mission, cmp_Present, cmp_Gacha,
                 cmp_Info, cmp_Shop, cmp_Menu, cmp_Guild, cmp_Office, cmp_Hide, cmp_Competition, cmp_SpecialMission,
                 cmp_HelpCall, cmp_ImageChangeTop, go_QuorinPass, go_Campaign, go_CampaignBadge, cmp_NoticeBannerInfo,
                 cmp_NoticeTag)

GlobalMenu* GlobalMenu::Instance() {
  const auto manager = PageManager::instance();
  return manager && manager->globalContext ? manager->globalContext->FindPage<GlobalMenu>() : nullptr;
}

// Lets all buttons be handled in one loop. Entries can be null, so a loop has to test each.
std::array<engine::Ref<GlobalMenuButton>, 15> GlobalMenu::Buttons() const {
  return {cmp_Quest, cmp_Chara,       cmp_Mission,        cmp_Present,  cmp_Gacha,
          cmp_Info,  cmp_Shop,        cmp_Menu,           cmp_Guild,    cmp_Office,
          cmp_Hide,  cmp_Competition, cmp_SpecialMission, cmp_HelpCall, cmp_ImageChangeTop};
}

// Its life

void GlobalMenu::OnCreated() {
  controlMotion_ = {go_ControlMenu.Get(), "in", "out"};
  menuParts_ = Get<TweenGroupController>();
  blockerMotion_ = {go_BlockerTop.Get(), "Open", "Close"};
  Page::OnCreated();
}

engine::Task<> GlobalMenu::OnInitialize(PageEvent&) {
  for (const auto& button : Buttons()) {
    if (button) button->HideMarks();
  }
  // Runs beside the page from here on and repeats every 30 seconds.
  StartTask(DoUpdateUserInfo());
  cmp_SpecialMission->SetVisible(false);
  // Closed at once, without a visible motion, so that the page starts with its menus away.
  ShowMainMenus(false, false, true);
  ChangeControlMenu(existControlMenu, true);
  Hide(go_HideTop);
  return {};
}

engine::Task<> GlobalMenu::OnReturn(PageEvent&) {
  Update();
  return {};
}

// Records only the lasting wish; the bar itself moves when AfterUpdate or ChangeControlMenu runs.
void GlobalMenu::SetViewGlobalControlMenu(bool is_view) {
  if (GlobalMenu* menu = Instance()) menu->existControlMenu = is_view;
}

void GlobalMenu::OnBeforeChange(const PageStep& step) {
  const PageData* page = step.Target();
  if (!page) return;
  const CommandData* order = CommandData::FindLast(page->commands, "ViewGlobalMenu");
  // The last such command of the page counts, and a page without one shows the bar.
  SetViewGlobalControlMenu(!order || order->GetBool(0));
  // Hiding it for a while ends with the page that asked for it.
  if (GlobalMenu* menu = Instance()) menu->isHiddenMeanwhile_ = false;
}

// The player is where they wanted to go.
void GlobalMenu::AfterUpdate() {
  Close();
  ChangeControlMenu(existControlMenu && !isHiddenMeanwhile_, false);
}

// What the player does

bool GlobalMenu::OnEvent(PageEvent& ev) {
  static const PageActions<GlobalMenu> actions{
      {"View", &GlobalMenu::View},
      {"Hide", &GlobalMenu::HideMenus},
      {"MenuBlocker", &GlobalMenu::HideMenus},
      {"SwitchMenu", &GlobalMenu::ToHeader},
      {"ToOffice", &GlobalMenu::ToOffice},
      {"SelectMissionNotice", &GlobalMenu::ToNoticedMission},
  };
  // The order decides who gets an event, since the first that returns true ends the chain. IsOpen
  // comes late because it may change the history on the way to another page.
  return MenuDoors(*this).Open(ev) || actions.Run(*this, ev) || IsComingSoon(*this, ev.name) || IsOpen(ev) ||
         Page::OnEvent(ev);
}

void GlobalMenu::View() {
  ShowMainMenus(true, true);
  ShowMissionInfo();
}

void GlobalMenu::HideMenus() {
  ShowMainMenus(false, false);
}

// It has a menu of its own, which opens in place of this one.
void GlobalMenu::ToHeader(PageEvent& ev) {
  // Closes this menu first, then hands over name and id; nothing else of the event goes along.
  ShowMainMenus(false, false);
  PageManager::instance()->headerContext->PostEvent(ev.name, ev.id);
}

void GlobalMenu::ToOffice(PageEvent& ev) {
  // Rewritten as a choice of the header's tab, so ToHeader can deliver it like any other.
  ev.name = "HomeTab";
  ev.id = int32_t(HomeManager::Tab::OfficeWork);
  ToHeader(ev);
}

void GlobalMenu::ToNoticedMission() {
  cmp_NoticeTag->Skip(true);
  PostEvent("ToMission");
}

// The page that the event leads to may be open: then that one hears of it.
bool GlobalMenu::IsOpen(PageEvent& ev) {
  // Three outcomes: without a transition of this name, the event isn't for here. If it leads to a
  // page other than the open one, the way home is prepared and false lets Page make the change. If
  // that page is already open, the menus close and it gets the event itself.
  const PageData::TransitionData* way = hierarchyData->pageData->FindTransition(ev.name);
  if (!way) return false;
  PageContextBase& main = *PageManager::instance()->mainContext;
  if (PageManager::GUIDToName(way->nextPage) != main.history.last()) {
    MenuDoors::LeadBackHome(*this, ev);
    return false;
  }
  ShowMainMenus(false, false);
  main.PostEvent(ev.name, ev.id);
  return true;
}

void GlobalMenu::ShowMissionInfo() {
  TellClearedMissions(*cmp_NoticeTag);
}

void GlobalMenu::Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) {
  // Other keys have no effect to play, but cb_end still runs, so a caller that waits for it goes
  // on.
  if (unlockKey != "Office") return cb_end();
  cmp_Office->DoUnlockEffect(cb_end);
}

// Coming and going

void GlobalMenu::DoChangeControlMenu(bool is_show, bool is_instant) {
  // Changes the lasting wish as well, unlike ShowControlMenuMeanwhile, which leaves it alone so
  // that the bar can come back.
  existControlMenu = is_show;
  ChangeControlMenu(is_show, is_instant);
}

void GlobalMenu::ShowControlMenuMeanwhile(bool isShown, bool is_instant) {
  isHiddenMeanwhile_ = !isShown;
  // Ending the pause doesn't force the bar on: it returns only if the page wants it at all.
  ChangeControlMenu(isShown && existControlMenu, is_instant);
}

void GlobalMenu::ChangeControlMenu(bool is_show, bool is_instant) {
  // A motion still running is finished before the flag changes, so that it ends with the state it
  // was started for.
  controlMotion_.Finish();
  // Stores the new state and compares the old one; if they are equal, there is nothing to move.
  if (std::exchange(isActiveControlMenu_, is_show) == is_show) return;
  // Active even when it is to disappear, because the motion out has to be seen. The callback then
  // sets what the flag says at that time, not what was asked for here.
  Show(go_ControlMenu, true);
  controlMotion_.Play(is_show, is_instant, {this, [this] { Show(go_ControlMenu, isActiveControlMenu_); }});
}

void GlobalMenu::DoChangeTopMenu(bool isShow, bool isBlocker) {
  ShowMainMenus(isShow, isBlocker);
  Show(go_HideTop, isShow);
}

void GlobalMenu::Close() {
  // ShowMainMenus refreshes everything even if nothing moves, so menus that are already closed are
  // spared that.
  if (isShowMainMenu_) ShowMainMenus(false, false);
}

void GlobalMenu::ShowMainMenus(bool isShow, bool isBlocker, bool isImmediate) {
  if (std::exchange(isShowMainMenu_, isShow) != isShow) {
    Show(go_MainMenus, true);
    // The busy hold is taken when the motion starts and moves into the callback, which gives it
    // back at the end. The callback is mutable because giving back changes the hold.
    menuParts_->PlayTweenAll(isShow, {this, [this, busy = HoldBusy()]() mutable {
                                        busy.GiveBack();
                                        Show(go_MainMenus, isShowMainMenu_);
                                      }});
    // Has to follow the start of the motion, which it brings to its end at once.
    if (isImmediate) menuParts_->FinishImmediate();
  }
  // Kept apart from the menus' own flag, because DoChangeTopMenu can open them without a blocker.
  if (std::exchange(isShowBloker_, isBlocker) != isBlocker) ShowBlocker(isBlocker, isImmediate);
  Update();
  cmp_NoticeBannerInfo->SetVisible(isShow);
  if (isShow) cmp_NoticeBannerInfo->Setup();
  if (isShow) UpdateCampaign();
  // Notices belong to the open menu, so one still showing is cut short on closing.
  if (!isShow) cmp_NoticeTag->Skip(true);
}

void GlobalMenu::ShowBlocker(bool isShow, bool isImmediate) {
  // Visible for both directions, as the motion needs it; the callback hides it again after
  // closing.
  Show(go_BlockerTop, true);
  ShowBokeh(isShow);
  blockerMotion_.Play(isShow, isImmediate, {this, [this] { Show(go_BlockerTop, isShowBloker_); }});
}

// The page below is blurred as long as the menus are open.
void GlobalMenu::ShowBokeh(bool isShow) {
  // Without hierarchy data there is no canvas to blur.
  if (!hierarchyData) return;
  CanvasItem& canvas = hierarchyData->canvasItem;
  canvas.blockerType = isShow ? UIOnScreen::BlockerType::Effect : UIOnScreen::BlockerType::None;
  UIManager::instance()->canvasContainer->Apply(canvas);
  UIManager::instance()->UpdateBlockers(false);
  // Its canvas returns to the front once the blur has faded; one that never began doesn't fade.
  if (!UIManager::instance()->effectScreen->fade.isMoving()) UIManager::instance()->UpdateBlockers(true);
}

// What it shows

void GlobalMenu::Update() {
  UpdateUserInfo();
  UpdateLocks();
  UpdateButtonBadge();
  UpdateEventSchedule();
  // While office work is locked, no countdown is started, and what the button shows is left as it
  // was.
  if (!TutorialManager::IsContentLock(TutorialType::OfficeWork)) {
    SetRoomDispatchRemainTime(int32_t(RoomDispatchManager::GetOfficeWorkRemainTime()));
  }
}

void GlobalMenu::UpdateCampaign() {
  CampaignManager& campaigns = *CampaignManager::instance();
  campaigns.UpdateEventList(ContentType::Home, false, 0, 0, true);
  Show(go_Campaign, !campaigns.campaignInfos().empty());
  Show(go_CampaignBadge, HomeManager::isCampaignBadge());
  // Outside of isCBT the pass is always shown, within it only while it is active.
  Show(go_QuorinPass, !GameManager::isCBT() || CampaignManager::IsActivateQuorinPass());
}

void GlobalMenu::SetRoomDispatchRemainTime(int32_t remain_time) {
  // The former countdown has to stop first, or two tasks would write the same time and badge.
  officeWork_.Stop();
  officeWork_ = StartTask(DoCountOfficeWork(remain_time));
}

int32_t GlobalMenu::GetRoomDispatchRemainTime(bool& is_stop) const {
  is_stop = isRoomDispatchStop_;
  return roomDispatchRemainTime_;
}

void GlobalMenu::SetRoomDispatchStop(bool is_stop) {
  isRoomDispatchStop_ = is_stop;
  // The badge on the office button tells that the time has run out.
  Show(cmp_Office->go_Badge, is_stop);
}

engine::Task<> GlobalMenu::DoCountOfficeWork(int32_t seconds) {
  constexpr int32_t minute = 60, hour = 3600;
  // The end is fixed once and the rest computed anew from the clock, so waits that take a little
  // longer than a second don't add up.
  const int64_t end = UnixTime::NowReal() + seconds;
  for (;;) {
    // Never below 0, so a time that is already over ends the count in its first round.
    const auto left = int32_t(std::max<int64_t>(end - UnixTime::NowReal(), 0));
    roomDispatchRemainTime_ = left;
    SetRoomDispatchStop(left == 0);
    Show(cmp_Office->go_Schedule, left > 0);
    // Hours and minutes only: 3725 seconds are shown as 01:02.
    SetText(cmp_Office->txt_Schedule, engine::Format("{0:D2}:{1:D2}", left / hour, left % hour / minute));
    // The last round has already shown the badge and hidden the schedule, so nothing is left to
    // count.
    if (left == 0) co_return;
    co_await engine::Seconds(1);
  }
}

engine::Task<> GlobalMenu::DoUpdateUserInfo() {
  constexpr double interval = 30;
  for (;;) {
    UpdateUserInfo();
    // Picks up values that change while nobody touches the menu.
    co_await engine::Seconds(interval);
  }
}

void GlobalMenu::UpdateUserInfo() {
  if (!UserManager::isValid()) return;
  const UserManager& user = *UserManager::instance();
  const auto stamina = user.staminaInfo();
  using ZunUIUtility::CreateNumText;
  // Without a status the level is shown as 0, and without stamina both of its numbers are.
  SetText(txt_PlayerLv, CreateNumText(user.status ? user.status->rank : 0, 3, "#aadaff"));
  SetNumber(txt_StaminaNum, stamina ? UserLimitedPointInfoEx::Point(*stamina) : 0, 3);
  SetText(txt_StaminaMax, CreateNumText(stamina ? stamina->point_max : 0, 3, "", "/"));
  SetNumber(txt_MoneyNum, user.money(), 8);
  SetNumber(txt_StoneNum, user.paypoint(), 8);
}

// They can still be touched, and tell why.
void GlobalMenu::UpdateLocks() {
  using namespace MenuBadges;
  // The pairs refer to the button members instead of copying them; the table lives only for this
  // call. A button is locked by the tutorial, by content that is shut, or by either, depending on
  // its entry.
  const std::pair<const engine::Ref<GlobalMenuButton>&, bool> locks[] = {
      {cmp_Guild,
       TutorialManager::IsContentLock(TutorialType::Guild) || IsShut(ContentType::Guild) || GameManager::isCBT()},
      {cmp_Office, TutorialManager::IsContentLock(TutorialType::OfficeRoom) || IsShut(ContentType::OfficeRoom)},
      {cmp_Shop, IsShut(ContentType::Shop)},
      {cmp_Gacha, IsShut(ContentType::Gacha)},
      {cmp_Mission, IsShut(ContentType::Mission)},
      {cmp_Present, IsShut(ContentType::Presentbox)},
      {cmp_HelpCall, TutorialManager::IsContentLock(TutorialType::Coop)},
      {cmp_Competition, TutorialManager::IsContentLock(TutorialType::Competition)},
  };
  for (const auto& [button, isLocked] : locks) {
    if (button) button->SetLock(isLocked, false, true);
  }
  cmp_HelpCall->SetVisible(UserManager::instance()->isExistsCoopRescue);
}

void GlobalMenu::UpdateButtonBadge() {
  if (!DiffResultDataManagerGen::isValid()) return;
  cmp_Present->SetNum(MenuBadges::Presents());
  // Without a mission manager, the mission button keeps what it showed before.
  if (const auto missions = MissionManager::instance()) {
    const int32_t cleared = MenuBadges::ClearedMissions();
    const bool isOpen = missions->GetConditionMatchMissionCount(0, MissionCategory::Daily, MissionState::Open) > 0;
    // The plain badge gives way to the number: with 3 cleared missions only the 3 is shown, with
    // none the badge appears if a daily one is open.
    Show(cmp_Mission->go_Badge, cleared == 0 && isOpen && !GameManager::isCBT());
    cmp_Mission->SetNum(cleared);
  }
  Show(cmp_Chara->go_Badge, MenuBadges::HasCardToGet());
  Show(cmp_Info->go_Badge, isDebug_BadgeActive);
  Show(cmp_Quest->go_Badge, isDebug_BadgeActive && StoryManager::IsActiveBadgeConditions());
  const auto& decorations = GameManager::instance()->menuDecorations;
  // Looks for the first decoration meant for the gacha; if there is none, the label is emptied, so
  // that an old one doesn't stay.
  const auto news = std::ranges::find(decorations, ContentType::Gacha, &proto::MenuDecoration::content_type);
  cmp_Gacha->SetLabel(news == decorations.end() ? "" : news->string_param);
  UpdateGuildBadge();
  const bool hasUpdate = MenuBadges::HasLimitedShopUpdate();
  cmp_Shop->SetLabel(hasUpdate ? Words("label_badge", 0) : "");
}

// The first of these that there is.
void GlobalMenu::UpdateGuildBadge() {
  const auto home = UserManager::instance()->getHomeData2;
  if (!home) return;
  // An empty list counts as 0.
  const auto first = [](const auto& numbers) { return numbers.empty() ? 0 : int32_t(numbers[0]); };
  const bool isNews = !home->new_guild_info.empty();
  const int32_t requests = first(home->request_guild_num);
  // News come first, then requests above 0, then recruitments: without news, requests of 2 and
  // recruitments of 5 give 2, while requests of 0 give 5.
  cmp_Guild->SetNum(isNews ? first(home->new_guild_info) : requests > 0 ? requests : first(home->recruit_guild_num));
  if (isNews) Show(cmp_Guild->go_NumBadge); // whatever its number
}

void GlobalMenu::UpdateEventSchedule() {
  SetAuctionSchedule();
  HomeManager& home = *HomeManager::instance();
  // Has to run before the count below, which reads the list it refreshes.
  home.UpdateEventList();
  // While events are locked the count is 0, whatever the list holds.
  const int32_t count =
      TutorialManager::IsContentLock(TutorialType::Event) ? 0 : home.homeBannerEventDatas.list.Count();
  cmp_Quest->SetUpEventBannerList(count);
}

void GlobalMenu::SetAuctionSchedule() {
  const QuestUtility::SessionStatus status = QuestUtility::CheckCompetitionSessionStatus();
  const bool isRunning = status.schedule && ScheduleSimpleEx::Available(*status.schedule);
  // A notice is enough to show the button before the competition runs; the schedule on it appears
  // only with a notice.
  cmp_Competition->SetVisible(status.isNotice || isRunning);
  Show(cmp_Competition->go_Schedule, status.isNotice);
  if (status.isNotice && status.notice) cmp_Competition->SetSchedule(*status.notice);
}
