#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "game/story/IUnlockPage.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"
#include "shared/menus/HeaderTopics.h"
#include "shared/menus/InOutMotion.h"
#include "shared/room/IRestsWhileDragging.h"
#include "ui/navigation/Page.h"

class RoomGachaBadgeController;
struct PageStep;

// The bar above all pages outside of battles: what the page is called, the way back, rank, stamina and money, and the
// menu of what is needed from everywhere. Each change of pages sets it in two halves: BeforeUpdate when the change
// begins, AfterUpdate when the new page is about to show. It has no state of the game.
class Header : public Page, public IUnlockPage, public IRestsWhileDragging {
 public:
  using Help = HeaderHelp;
  using SubTutorial = HeaderSubTutorial;

  // What pages ask of it before it is there: run once, when it is created.
  static inline std::vector<engine::Callback<void(Header&)>> onCreate;

  static Header* Instance(); // null while there is none
  static bool isValid() { return Instance(); }

  // What the page's title area shows: these take effect with the next update.
  std::string headerTitle;
  bool existHelp = false;
  bool existSubTutorial = false;
  bool hideTitle = true;
  bool existBackBtn = false;

  Help help() const { return help_; }
  void SetHelp(Help help);
  SubTutorial subTutorial() const { return subTutorial_; }
  void SetSubTutorial(SubTutorial subTutorial); // one that the table doesn't know is none

  // The change to another page. Pages also call them to restyle the header themselves.
  void BeforeUpdate(const std::string& title, bool exist_help, bool exist_sub_tutorial, bool hide_title, bool is_home);
  void AfterUpdate();
  // They run as the pages' definitions say; without a header, once it is there.
  static void OnBeforeChange(const PageStep& step);
  static void OnAfterClearMemory();
  void UpdateImmediate(const std::string& title, bool exist_help, bool exist_sub_tutorial, bool hide_title);
  void SetTitle(const std::string& title);
  std::optional<bool> GetIsHome() const { return isHome_; } // waits for AfterUpdate
  void PlayTitleFadeIn();
  void PlayTitleFadeOut();

  // The whole bar.
  void ShowHeader(bool is_show, bool is_anime);
  bool isVisible() const;
  void SetActiveHomeUI(bool is_home);
  void OpenByHome(bool isOpenOfficeWorkTab); // the home page has come

  void ShowBackButton(bool is_show) { existBackBtn = is_show; } // with the next update
  bool IsValidBackButton() const { return isBackButtonVisible_ && isVisible(); }
  bool IsMenuOpen() const { return isMenuOpen_ && isVisible(); }
  void SwitchMenu(bool is_open, bool immediately = false);

  // Numbers. Of several moneys each shows for some seconds, in turn.
  void SetMoneyType(const std::vector<RewardType>& types, const std::vector<int32_t>& moneyParams = {});
  void UpdateMoney(int32_t diffMoney = 0); // what is held without so much
  void UpdateInfo();
  void UpdateRankGauge(float rate);
  void UpdateStaminaGauge(float rate);
  void UpdatePresentBadge();

  void HideLimitBreakPieceOverlay() { ShowLimitBreakPieceOverlay(false); }
  void ShowLimitBreakPieceOverlay(bool is_show); // only above the shop for them
  void ShowPaypointOverlay(bool is_show);
  void ShowStaminaOverlay(bool is_show);

  void Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) override;
  const PageEvent* recvEvent() const { return recvEvent_; } // the one being handled

  void OnCreated() override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnFrame() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;
  BackKey OnBackKey() override;
  static bool OnHeaderBackEvent(); // the way back; false while pages are busy

  // The bar
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<engine::SceneObject> go_Title;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::SceneObject> go_Help;
  engine::Ref<engine::SceneObject> go_SubTutorial;
  engine::Ref<engine::SceneObject> go_BackButton;
  engine::Ref<engine::SceneObject> go_HomeButton;
  engine::Ref<engine::SceneObject> go_Battery;
  engine::Ref<engine::SceneObject> go_SwitchMenu;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<SliderEx> sld_Exp;
  engine::Ref<engine::Text> txt_Exp;
  engine::Ref<engine::Text> txt_Stamina;
  engine::Ref<engine::Text> txt_StaminaMax;
  engine::Ref<engine::Text> txt_StaminaTime;
  engine::Ref<SliderEx> sld_Stamina;
  engine::Ref<engine::SceneObject> go_StaminaOverlay;
  engine::Ref<engine::SceneObject> go_MoneyBase;
  engine::Ref<ImageEx> img_MoneyIcon;
  engine::Ref<engine::Text> txt_Money;
  engine::Ref<ImageEx> img_PaypointIcon;
  engine::Ref<engine::Text> txt_Paypoint;
  engine::Ref<ButtonEx> btn_Paypoint;
  engine::Ref<engine::SceneObject> go_PaypointOverlay;
  // The menu
  engine::Ref<engine::SceneObject> go_Menu;
  engine::Ref<engine::Text> txt_ChargedPaypoint;
  engine::Ref<engine::Text> txt_FreePaypoint;
  std::vector<engine::Ref<engine::Text>> txt_LimitBreakPieces;
  engine::Ref<engine::SceneObject> go_LimitBreakOverlay;
  engine::Ref<engine::SceneObject> go_ShopLabel;
  engine::Ref<engine::SceneObject> go_ShopLock;
  engine::Ref<engine::SceneObject> go_PurchaseLock;
  engine::Ref<engine::SceneObject> go_NormalGachaBadge;
  engine::Ref<RoomGachaBadgeController> cmp_RoomGachaBadgeController;
  engine::Ref<engine::SceneObject> go_MissionNumBadge;
  engine::Ref<engine::Text> txt_MissionLabel;
  engine::Ref<engine::SceneObject> go_MissionBadge;
  engine::Ref<engine::SceneObject> go_LockMissionFrame;
  engine::Ref<engine::SceneObject> go_PresentBadge;
  engine::Ref<engine::Text> txt_PresentLabel;
  engine::Ref<engine::SceneObject> go_LockPresentFrame;
  engine::Ref<engine::SceneObject> go_GuildBadge;
  engine::Ref<engine::SceneObject> go_LockGuildFrame;

 private:
  bool IsTitleInfoChanged() const;
  void RefreshTitleInfo();
  void ShowTitleInfo(); // refreshed, it comes in again
  void TakeTitle(const std::string& title);
  void ChangeBackButton(bool is_show, bool instant);

  void UpdateExp();
  void UpdateStamina();
  void UpdateLimitBreakPieces();
  void UpdateBadges();
  void UpdateMissionBadge();
  void UpdateGachaBadge();
  void LoadMoneyIcon();
  engine::Task<> ShowInTurn(std::vector<RewardType> types, std::vector<int32_t> params);

  bool RefusesForMaintenance(PageEvent& ev, ContentType content);
  void GoBack();
  bool ToHomeTab(PageEvent& ev);
  bool ToggleMenu(PageEvent& ev);
  bool CloseMenu(PageEvent& ev);
  bool PlaySubTutorial(PageEvent& ev);
  bool OpenHelp(PageEvent& ev);
  bool OnCompleteHomeImage(PageEvent& ev);
  bool OpenWebsite(PageEvent& ev);
  bool ToPurchaseShop(PageEvent& ev);
  bool ToGuild(PageEvent& ev);
  bool ToMission(PageEvent& ev);
  bool ToShop(PageEvent& ev);
  bool ToPageAboveHome(PageEvent& ev);
  bool ToPresent(PageEvent& ev);
  bool ToHistory(PageEvent& ev);
  bool ToStaminaHeal(PageEvent& ev);
  bool ToOption(PageEvent& ev);
  bool ToTitle(PageEvent& ev);

  Help help_ = Help::None;
  SubTutorial subTutorial_ = SubTutorial::None;
  bool isWanted_ = false;             // by the page that opens
  bool isOutTitleInfo_ = false;       // it has gone out, and comes in again refreshed
  bool isBackButtonVisible_ = true;   // until its creation hides it
  std::optional<bool> isHome_;        // for AfterUpdate
  bool isBeforeTitleVisible_ = false; // while the home page is coming
  bool isMenuOpen_ = false;
  InOutMotion titleMotion_, backMotion_, moneyMotion_, menuMotion_;

  RewardType moneyType_ = RewardType::Money;
  int32_t moneyParam_ = 0;
  engine::TaskHandle moneyTask_;
  double snap_ = 0; // when the stamina was refreshed
  engine::Hold userData_;
  engine::Connection sceneChanged_;
  const PageEvent* recvEvent_ = nullptr;

  COMPONENT_CLASS(Header, Page)
};
