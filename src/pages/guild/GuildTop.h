#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "net/social/Refused.h"
#include "pages/guild/GuildChat.h"
#include "ui/navigation/Page.h"

class CommonGuildTitle;
class CustomEventBannerInfo;
class GuildEventLogoInfo;
class GuildPointInfo;
class GuildSearchInfo;
namespace proto {
struct GetGuildOfficeWorkSupportListReceiveData;
struct GetTopGuildReceiveData;
} // namespace proto

// The guild's hall: the talk of its members, what they do for it, and the doors to all its other pages. Who has no
// guild sees the search instead; who has a guild and one for an event, changes between both.
//
// GuildTop.cpp has its life, GuildTopView.cpp what it shows, GuildTopNews.cpp what the player is told after each fetch,
// GuildTopEvents.cpp the doors and GuildTopChat.cpp the talk.
class GuildTop : public Page {
 public:
  using AutoFocusType = GuildChatFocus;

  // The machine's button: a large one, and a smaller one beside banners.
  struct Vendingmachine {
    engine::Ref<ButtonEx> button;
    engine::Ref<SplitAlphaRawImage> picture;
    engine::Ref<engine::SceneObject> open, badge, remain;
    engine::Ref<engine::Text> txt_Remain;
  };

  engine::Ref<GuildSearchInfo> cmp_GuildSearchInfo;
  engine::Ref<engine::SceneObject> go_Main;
  engine::Ref<CommonGuildTitle> lnk_GuildTitle;
  engine::Ref<GuildPointInfo> cmp_GuildPointInfo;
  engine::Ref<engine::SceneObject> go_MainBack;
  engine::Ref<ButtonEx> btn_ChatManageButton;
  engine::Ref<ButtonEx> btn_RecruitButton;
  engine::Ref<ButtonEx> btn_IntroductionButton;
  engine::Ref<ButtonEx> btn_MemberButton;
  engine::Ref<ButtonEx> btn_InstantMemberButton;
  engine::Ref<ButtonEx> btn_StatusButton;
  engine::Ref<ButtonEx> btn_SupportList;
  engine::Ref<engine::SceneObject> go_ScoutRequestBadge; // somebody wants to join
  engine::Ref<engine::SceneObject> go_JVSupportBadge;    // somebody asks for help with their office work
  engine::Ref<ButtonEx> btn_Vendingmachine;
  engine::Ref<SplitAlphaRawImage> img_Vendingmachine;
  engine::Ref<engine::SceneObject> go_VendingmachineOpen;
  engine::Ref<engine::SceneObject> go_VendingmachineBadge;
  engine::Ref<engine::SceneObject> go_VendingmachineRemain;
  engine::Ref<engine::Text> txt_VendingmachineRemain;
  engine::Ref<ButtonEx> btn_VendingmachineSimple;
  engine::Ref<SplitAlphaRawImage> img_VendingmachineSimple;
  engine::Ref<engine::SceneObject> go_VendingmachineSimpleOpen;
  engine::Ref<engine::SceneObject> go_VendingmachineSimpleBadge;
  engine::Ref<engine::SceneObject> go_VendingmachineSimpleRemain;
  engine::Ref<engine::Text> txt_VendingmachineSimpleRemain;
  std::vector<int32_t> tbl_VendingmachineImgTable; // pictures by rank
  engine::Ref<CustomEventBannerInfo> cmp_EventBannerInfo;
  engine::Ref<GuildEventLogoInfo> cmp_GuildEventLogoInfo;
  engine::Ref<GuildChat> cmp_GuildChat;
  engine::Ref<engine::SceneObject> go_FindGuild;  // doors to a guild that stays, for who has only one for an event
  engine::Ref<engine::SceneObject> go_OfferBadge; // there are guilds that ask them

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;
  void OnLateFrame() override;

  // The hall as it looks at this hour, behind all pages of the guild: their definitions order no background.
  static void SetGuildBG();
  // Fetches the guild anew, and tells what is new once nothing lies above the hall.
  void UpdateGuild();

  COMPONENT_CLASS(GuildTop, Page)

 private:
  using Done = engine::Callback<void()>;

  // Life
  void ChooseMode();
  void TakeFirstFetch(const proto::GetTopGuildReceiveData& reply);
  void TakeGift(const proto::GetTopGuildReceiveData& reply);
  void PollChat();
  void FollowMembership();
  bool IsHall() const; // not the search
  static bool IsInFront();

  // What it shows
  void UpdateAll(const Done& cb);
  void ShowHall(const Done& cb);
  void ShowByPost(); // each second: others may give the player a post, or take it
  void ShowSearch(const Done& cb);
  void UpdateMarks();
  void UpdateVendingmachineButton();
  void UpdateVendingmachineRemain();
  void UpdateEventBannerInfo();
  Vendingmachine MachineShown() const;

  // What the player is told, one after the other. Some of it opens pages: the rest waits until they are back.
  engine::Task<> CheckUpdate(bool update);
  engine::Task<> OpenAndAwaitReturn(std::string eventName);
  engine::Task<> AwaitReturn();
  engine::Task<> ShowGift();
  engine::Task<> ShowResults();
  engine::Task<> ShowRewards();
  engine::Task<> ShowNewTitles();
  engine::Task<> CheckLevelUp();
  engine::Task<bool> AskToLead();
  engine::Task<> AwaitUpdateAll();

  // Doors. True when the event was carried out here.
  bool ToMember(PageEvent& ev);
  bool ToHelpRequest(PageEvent& ev);
  bool ToRecruit(PageEvent& ev);
  bool ToIntroduce(PageEvent& ev);
  bool ToScout(PageEvent& ev);
  bool ToInformation(PageEvent& ev);
  bool ToRequest(PageEvent& ev);
  bool ToFoundGuild(PageEvent& ev);
  bool ToMyGuildStatus(PageEvent& ev);
  void ToCheckOfficeWorkSupportList();
  bool ToOfficeWorkSupportList(PageEvent& ev);
  bool ToVendingmachine(PageEvent& ev);
  bool ToCreate(PageEvent& ev);
  bool ToGuildBattle(PageEvent& ev);
  bool ToEventFloodCoop(PageEvent& ev);
  bool ToRecaptureBattle(PageEvent& ev);
  engine::Task<> JoinThenRecapture();
  void Search();
  void ChooseForSearch(PageEvent& ev);
  void ChangeGuildMode();
  void AddExp();
  engine::Task<> ShowGrowth(int64_t oldMoney);
  void TellGuildExpInfo();
  bool BackToShop(PageEvent& ev);

  // The talk
  void SendChat();
  void ToBottom();
  void ToggleChatManage();
  void AskToDelete(PageEvent& ev);
  void Delete(int64_t chatid);
  bool ToAccusation(PageEvent& ev);
  void ChangeFilter(PageEvent& ev);
  void ToggleStamps();
  void ChangeStampTab(PageEvent& ev);
  void TapStamp(PageEvent& ev);
  engine::Task<bool> AskForChat(AutoFocusType focus);
  engine::Task<> FetchChat(AutoFocusType focus, Done cb = {});
  engine::Task<> ShowSentStamp();
  void ShowNewLines();
  Refused ChatWarning();
  Refused ChatFailure(); // of a question that nobody waits for
  void ChatWarningCallback(int64_t code, const std::string& text);

  bool isFetched_ = false;
  bool isInitialized_ = false; // the news have been told since the page is there
  bool isRecvStamina_ = false; // to be told
  bool isTelling_ = false;
  bool hasNews_ = false;   // the guild was fetched anew
  bool isInGuild_ = false; // when it was fetched last
  bool isViaShop_ = false;
  Done returnCB_;                 // when the page above this one is closed
  int64_t updatedTradeTime_ = -1; // for which the guild was fetched anew
  std::shared_ptr<const proto::GetGuildOfficeWorkSupportListReceiveData> supportList_;
  bool isAskingChat_ = false;
  AutoFocusType chatFocus_{}; // the strongest that was asked for since the last answer
  double chatSnap_ = 0;       // when the chat was asked for last
  double timeSnap_ = 0;       // and when the second began
};
