#pragma once

#include <array>
#include <cstdint>

#include "engine/tasks/Task.h"
#include "game/story/IUnlockPage.h"
#include "shared/menus/InOutMotion.h"
#include "ui/navigation/Page.h"

class CommonNoticeTag;
class GlobalMenuButton;
class NoticeBannerInfo;
class TweenGroupController;
struct PageStep;

// The menu that leads to all parts of the game. A handle at the edge of the page opens it; pages may hide the handle.
class GlobalMenu : public Page, public IUnlockPage {
 public:
  bool existControlMenu = true; // the page wants the handle: with the next update

  engine::Ref<engine::SceneObject> go_ControlMenu;
  engine::Ref<engine::SceneObject> go_MainMenus;
  engine::Ref<engine::SceneObject> go_BlockerTop;
  engine::Ref<engine::SceneObject> go_HideTop;
  engine::Ref<engine::Text> txt_PlayerLv;
  engine::Ref<engine::Text> txt_StaminaNum;
  engine::Ref<engine::Text> txt_StaminaMax;
  engine::Ref<engine::Text> txt_MoneyNum;
  engine::Ref<engine::Text> txt_StoneNum;
  engine::Ref<GlobalMenuButton> cmp_Quest, cmp_Chara, cmp_Mission, cmp_Present, cmp_Gacha, cmp_Info, cmp_Shop, cmp_Menu,
      cmp_Guild, cmp_Office, cmp_Hide, cmp_Competition, cmp_SpecialMission, cmp_HelpCall, cmp_ImageChangeTop;
  engine::Ref<engine::SceneObject> go_QuorinPass;
  engine::Ref<engine::SceneObject> go_Campaign;
  engine::Ref<engine::SceneObject> go_CampaignBadge;
  bool isDebug_BadgeActive = true; // of the quests
  engine::Ref<NoticeBannerInfo> cmp_NoticeBannerInfo;
  engine::Ref<CommonNoticeTag> cmp_NoticeTag;

  static GlobalMenu* Instance(); // null while there is none
  static void SetViewGlobalControlMenu(bool is_view);

  void AfterUpdate();
  void Close(); // the menus, where they are open
  // A change of pages begins: the next page's definition says whether the handle is there.
  static void OnBeforeChange(const PageStep& step);

  void ShowGlobalControlMenu(bool isShow) { existControlMenu = isShow; }
  void DoChangeControlMenu(bool is_show, bool is_instant = false);
  void ShowControlMenuMeanwhile(bool isShown, bool is_instant); // until the next page, whatever opens above this one
  void DoChangeTopMenu(bool isShow, bool isBlocker);
  bool isShowMainMenu() const { return isShowMainMenu_; }
  void ShowMissionInfo(); // what the player has cleared meanwhile
  // The countdown of the office: seconds until the first at work is back, and whether nobody is at work.
  void SetRoomDispatchRemainTime(int32_t remain_time);
  int32_t GetRoomDispatchRemainTime(bool& is_stop) const;
  void SetRoomDispatchStop(bool is_stop);

  void Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) override;

  void OnCreated() override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::Below; }

  COMPONENT_CLASS(GlobalMenu, Page)

 private:
  std::array<engine::Ref<GlobalMenuButton>, 15> Buttons() const;
  void View();
  void HideMenus();
  void ToHeader(PageEvent& ev);
  void ToOffice(PageEvent& ev);
  void ToNoticedMission();
  bool IsOpen(PageEvent& ev);
  void ShowMainMenus(bool isShow, bool isBlocker, bool isImmediate = false);
  void ShowBlocker(bool isShow, bool isImmediate);
  void ShowBokeh(bool isShow);
  void ChangeControlMenu(bool is_show, bool is_instant);
  void Update();
  void UpdateUserInfo();
  void UpdateLocks();
  void UpdateButtonBadge();
  void UpdateGuildBadge();
  void UpdateEventSchedule();
  void SetAuctionSchedule();
  void UpdateCampaign();
  engine::Task<> DoUpdateUserInfo();
  engine::Task<> DoCountOfficeWork(int32_t seconds);

  bool isActiveControlMenu_ = true;
  bool isHiddenMeanwhile_ = false;
  bool isShowMainMenu_ = true;
  bool isShowBloker_ = true;
  InOutMotion controlMotion_, blockerMotion_;
  engine::Ref<TweenGroupController> menuParts_; // slides them in and out
  engine::TaskHandle officeWork_;
  int32_t roomDispatchRemainTime_ = 0;
  bool isRoomDispatchStop_ = false;
};
