#include "shared/menus/GlobalMenu.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/home/MenuBadges.h"
#include "game/home/UserManager.h"
#include "game/missions/CampaignManager.h"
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
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageSurroundings.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(GlobalMenu, go_ControlMenu, go_MainMenus, go_BlockerTop, go_HideTop, txt_PlayerLv, txt_StaminaNum,
                 txt_StaminaMax, txt_MoneyNum, txt_StoneNum, cmp_Quest, cmp_Chara, cmp_Mission, cmp_Present, cmp_Gacha,
                 cmp_Info, cmp_Shop, cmp_Menu, cmp_Guild, cmp_Office, cmp_Hide, cmp_Competition, cmp_SpecialMission,
                 cmp_HelpCall, cmp_ImageChangeTop, go_QuorinPass, go_Campaign, go_CampaignBadge, go_roomDispatchEndTime,
                 txt_RoomDispatchSpanTime, cmp_NoticeBannerInfo, cmp_NoticeTag)

GlobalMenu* GlobalMenu::Instance() {
  const auto manager = PageManager::instance();
  return manager && manager->globalContext ? manager->globalContext->FindPage<GlobalMenu>() : nullptr;
}

std::array<engine::Ref<GlobalMenuButton>, 15> GlobalMenu::Buttons() const {
  return {cmp_Quest, cmp_Chara,       cmp_Mission,        cmp_Present,  cmp_Gacha,
          cmp_Info,  cmp_Shop,        cmp_Menu,           cmp_Guild,    cmp_Office,
          cmp_Hide,  cmp_Competition, cmp_SpecialMission, cmp_HelpCall, cmp_ImageChangeTop};
}

// Its life

void GlobalMenu::OnCreated() {
  twn_Open_ = TweenGroup::Find(go_BlockerTop.Get(), "Open");
  twn_Close_ = TweenGroup::Find(go_BlockerTop.Get(), "Close");
  Page::OnCreated();
}

engine::Task<> GlobalMenu::OnInitialize(PageEvent& ev) {
  for (const auto& button : Buttons()) {
    if (button) button->HideMarks();
  }
  StartTask(DoUpdateUserInfo());
  if (cmp_SpecialMission) cmp_SpecialMission->SetVisible(false);
  ShowMainMenus(false, false, true);
  ChangeControlMenu(false, true);
  Hide(go_HideTop);
  Hide(go_roomDispatchEndTime);
  return Page::OnInitialize(ev);
}

engine::Task<> GlobalMenu::OnReturn(PageEvent& ev) {
  Update();
  return Page::OnReturn(ev);
}

void GlobalMenu::SetViewGlobalControlMenu(bool is_view) {
  if (GlobalMenu* menu = Instance()) menu->existControlMenu = is_view;
}

void GlobalMenu::OnBeforeChange(const PageStep& step) {
  const PageData* page = step.Target();
  if (!page) return;
  const CommandData* order = CommandData::FindLast(page->commands, "ViewGlobalMenu");
  SetViewGlobalControlMenu(!order || order->GetBool(0));
}

// The player is where he wanted to go.
void GlobalMenu::AfterUpdate() {
  if (isShowMainMenu_) ShowMainMenus(false, false);
  ChangeControlMenu(existControlMenu, false);
}

// What the player does. Doors lead on by their routes.
bool GlobalMenu::OnEvent(PageEvent& ev) {
  if (ev.name == "View" || ev.name == "Hide" || ev.name == "MenuBlocker") {
    const bool isShown = ev.name == "View";
    ShowMainMenus(isShown, isShown);
    return true;
  }
  return Page::OnEvent(ev);
}

PageBase::BackKey GlobalMenu::OnBackKey() {
  if (!isShowMainMenu_) return BackKey::Below;
  ShowMainMenus(false, false);
  return BackKey::Done;
}

void GlobalMenu::Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) {
  if (unlockKey != "Office" || !cmp_Office) return cb_end();
  cmp_Office->DoUnlockEffect(cb_end);
}

// Coming and going

void GlobalMenu::DoChangeControlMenu(bool is_show, bool is_instant) {
  existControlMenu = is_show;
  ChangeControlMenu(is_show, is_instant);
}

void GlobalMenu::ChangeControlMenu(bool is_show, bool is_instant) {
  if (controllTween_ && controllTween_->isPlaying()) controllTween_->FinishImmediate();
  if (is_show == isActiveControlMenu_ || !go_ControlMenu) return;
  isActiveControlMenu_ = is_show;
  go_ControlMenu->SetActive(true);
  controllTween_ = TweenGroup::Find(go_ControlMenu.Get(), is_show ? "in" : "out");
  const engine::Callback<void()> end(this, [this] { Show(go_ControlMenu, isActiveControlMenu_); });
  if (!controllTween_) return end();
  controllTween_->PlayTweens(end);
  if (is_instant) controllTween_->FinishImmediate();
}

void GlobalMenu::DoChangeTopMenu(bool isShow, bool isBlocker) {
  ShowMainMenus(isShow, isBlocker);
  Show(go_HideTop, isShow);
}

void GlobalMenu::ShowMainMenus(bool isShow, bool isBlocker, bool isImmediate) {
  if (std::exchange(isShowMainMenu_, isShow) != isShow && go_MainMenus) {
    go_MainMenus->SetActive(true);
    TweenGroup* motion = TweenGroup::Find(go_MainMenus.Get(), isShow ? "Open" : "Close");
    const engine::Callback<void()> end(this, [this, busy = HoldBusy()]() mutable {
      busy.GiveBack();
      Show(go_MainMenus, isShowMainMenu_);
    });
    if (motion) motion->PlayTweens(end);
    if (motion && isImmediate) motion->FinishImmediate();
    if (!motion) end();
  }
  if (std::exchange(isShowBloker_, isBlocker) != isBlocker) ShowBlocker(isBlocker, isImmediate);
  Update();
  if (cmp_NoticeBannerInfo) {
    cmp_NoticeBannerInfo->SetVisible(isShow);
    if (isShow) cmp_NoticeBannerInfo->Setup();
  }
  if (isShow) UpdateCampaign();
  if (!isShow && cmp_NoticeTag) cmp_NoticeTag->Skip(true);
}

void GlobalMenu::ShowBlocker(bool isShow, bool isImmediate) {
  TweenGroup* motion = isShow ? twn_Open_.Get() : twn_Close_.Get();
  Show(go_BlockerTop, true);
  const engine::Callback<void()> end(this, [this] { Show(go_BlockerTop, isShowBloker_); });
  if (!motion) return end();
  motion->PlayTweens(end);
  if (isImmediate) motion->FinishImmediate();
}

// What it shows

void GlobalMenu::Update() {
  UpdateUserInfo();
  UpdateLocks();
  UpdateButtonBadge();
  UpdateEventSchedule();
  officeWork_.Stop();
  officeWork_ = StartTask(DoCountOfficeWork());
}

void GlobalMenu::UpdateCampaign() {
  CampaignManager& campaigns = *CampaignManager::instance();
  campaigns.UpdateEventList(ContentType::Home, false, 0, 0, true);
  Show(go_Campaign, !campaigns.campaignInfos().empty());
  Show(go_CampaignBadge, HomeManager::isCampaignBadge());
  Show(go_QuorinPass, !GameManager::isCBT() || CampaignManager::IsActivateQuorinPass());
}

engine::Task<> GlobalMenu::DoCountOfficeWork() {
  constexpr int32_t minute = 60, hour = 3600;
  for (;;) {
    const int32_t left = OfficeWorkManager::GetOfficeWorkRemainTime();
    Show(go_roomDispatchEndTime, left > 0);
    if (left <= 0) co_return;
    SetText(txt_RoomDispatchSpanTime, engine::Format("{0:D2}:{1:D2}", left / hour, left % hour / minute));
    co_await engine::Seconds(1);
  }
}

engine::Task<> GlobalMenu::DoUpdateUserInfo() {
  constexpr double interval = 30;
  for (;;) {
    UpdateUserInfo();
    co_await engine::Seconds(interval);
  }
}

void GlobalMenu::UpdateUserInfo() {
  if (!UserManager::isValid()) return;
  const UserManager& user = *UserManager::instance();
  const auto stamina = user.staminaInfo();
  SetNumber(txt_PlayerLv, user.status ? user.status->rank : 0);
  SetNumber(txt_StaminaNum, stamina ? UserLimitedPointInfoEx::Point(*stamina) : 0);
  SetText(txt_StaminaMax, "/" + std::to_string(stamina ? stamina->point_max : 0));
  SetNumber(txt_MoneyNum, user.money());
  SetNumber(txt_StoneNum, user.paypoint());
}

// They can still be touched, and tell why.
void GlobalMenu::UpdateLocks() {
  using namespace MenuBadges;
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
  if (cmp_HelpCall) cmp_HelpCall->SetVisible(UserManager::instance()->isExistsCoopRescue);
}

void GlobalMenu::UpdateButtonBadge() {
  if (!DiffResultDataManagerGen::Current()) return;
  if (cmp_Present) cmp_Present->SetNum(MenuBadges::Presents());
  if (cmp_Mission) cmp_Mission->SetNum(MenuBadges::ClearedMissions());
  if (cmp_Quest) Show(cmp_Quest->go_Badge, StoryManager::IsActiveBadgeConditions());
  if (cmp_Gacha) {
    const auto& decorations = GameManager::instance()->menuDecorations;
    const auto news = std::ranges::find(decorations, ContentType::Gacha, &proto::MenuDecoration::content_type);
    cmp_Gacha->SetLabel(news == decorations.end() ? "" : news->string_param);
  }
  UpdateGuildBadge();
  if (cmp_Shop) {
    const bool hasUpdate = MenuBadges::HasLimitedShopUpdate();
    cmp_Shop->SetLabel(hasUpdate ? StringContainerEx::Get(StringContainer::instance(), "label_badge", 0) : "");
  }
}

// The first of these that there is.
void GlobalMenu::UpdateGuildBadge() {
  const auto home = UserManager::instance()->getHomeData2;
  if (!cmp_Guild || !home) return;
  const auto first = [](const auto& numbers) { return numbers.empty() ? 0 : int32_t(numbers[0]); };
  const int32_t news = first(home->new_guild_info), requests = first(home->request_guild_num);
  const int32_t number = !home->new_guild_info.empty() ? news
                         : requests > 0                ? requests
                                                       : first(home->recruit_guild_num);
  cmp_Guild->SetNum(number);
  Show(cmp_Guild->go_Badge, !home->new_guild_info.empty() && news == 0);
}

void GlobalMenu::UpdateEventSchedule() {
  SetAuctionSchedule();
  HomeManager& home = *HomeManager::instance();
  home.UpdateEventList();
  const int32_t count =
      TutorialManager::IsContentLock(TutorialType::Event) ? 0 : home.homeBannerEventDatas.list.Count();
  if (cmp_Quest) cmp_Quest->SetUpEventBannerList(count);
}

void GlobalMenu::SetAuctionSchedule() {
  if (!cmp_Competition) return;
  const QuestUtility::SessionStatus status = QuestUtility::CheckCompetitionSessionStatus();
  const bool isRunning = status.schedule && ScheduleSimpleEx::Available(*status.schedule);
  cmp_Competition->SetVisible(status.isNotice || isRunning);
  Show(cmp_Competition->go_Schedule, status.isNotice);
  if (status.isNotice && status.notice) cmp_Competition->SetSchedule(*status.notice);
}
