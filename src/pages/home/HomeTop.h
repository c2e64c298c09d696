#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/home/HomeManager.h"
#include "game/missions/ILoginBonusRoom.h"
#include "game/room/IOfficeWork.h"
#include "game/shops/IUpdatePassEvent.h"
#include "game/story/IUnlockPage.h"
#include "pages/home/HomeEventMarks.h"
#include "pages/home/HomeMarks.h"
#include "pages/home/HomeOfficeMarks.h"
#include "shared/room/RoomTop.h"
#include "ui/root/CanvasItem.h"

class CardFullImage;
class CommonNoticeTag;
class EventBannerInfo;
class ICardInfo;
class NoticeBannerInfo;
class RoomGachaBadgeController;
namespace proto {
struct GetHome2ReceiveData;
struct GetHomeReceiveData;
} // namespace proto

// Home: the room in which the player's characters live, and from which everything is reached. Each time the player
// comes here, the server tells what is new.
//
// HomeTop.cpp has its life and its tabs, HomeRequest.cpp what the server tells, HomeMessages.cpp the messages that
// follow, HomeDoors.cpp what the player can do, HomePicture.cpp home as a picture.
class HomeTop : public RoomTop,
                public HomeManager::IHomeTop,
                public IUnlockPage,
                public IUpdatePassEvent,
                public ILoginBonusRoom,
                public IOfficeWorkHome {
 public:
  using Tab = HomeManager::Tab;

  engine::Ref<engine::SceneObject> go_Tab;       // the bar of tabs
  engine::Ref<engine::SceneObject> go_LeftDoors; // beside what a place offers
  engine::Ref<engine::SceneObject> go_Info;      // all but the room
  engine::Ref<engine::SceneObject> go_HomeHideBlocker;
  HomeMarks marks;
  HomeEventMarks eventMarks;
  HomeOfficeMarks officeMarks;
  engine::Ref<RoomGachaBadgeController> cmp_RoomGachaBadgeController;
  // What those who stand there say, one for each tab.
  std::vector<engine::Ref<engine::SceneObject>> go_MessageTexts;
  std::vector<engine::Ref<RichText>> txt_MessageTexts;
  engine::Ref<engine::SceneObject> go_OfficeWorkResultMessageText; // while somebody thanks for work
  engine::Ref<RichText> txt_OfficeWorkResultMessageText;
  std::vector<engine::Ref<engine::SceneObject>> go_CPIcons;
  engine::Ref<CommonNoticeTag> cmp_NoticeTag; // of missions
  engine::Ref<EventBannerInfo> cmp_HomeEventBannerInfo;
  engine::Ref<EventBannerInfo> cmp_EventBannerInfo;
  engine::Ref<NoticeBannerInfo> cmp_NoticeBannerInfo;
  // As a picture
  engine::Ref<CardFullImage> cmp_CardImage;
  engine::Ref<engine::SceneObject> go_Arrow;
  engine::Ref<ImageEx> img_ChangeIcon;
  engine::Ref<SwitcherGroup> swt_ImageIndicater; // a dot for each favourite

  void SetActiveTab(bool visible) override;
  void AgainGetHome() override;
  void Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) override;
  void UpdatePassEvent() override; // a pass was bought
  engine::Task<> DoChangeCharaModeByLoginBonusNormal(bool isBegin) override;
  void SetRoomTouchable(bool isOn) override;
  void RestartUpdateOfficeWorkBadgeTask() override;
  void StopUpdateOfficeWorkBadgeTask() { office_.Stop(); }
  void ShowMissionInfo() override;
  void SkipMissionInfo() override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  engine::Task<> OnLeave(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnBeforeFadeIn(PageEvent& ev) override;
  void OnPageStart() override;
  void OnFrame() override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  void SetActiveButton(int32_t index) override;
  void OnChangeActiveUI(int32_t index) override;
  void GetCharaMessageObject(engine::Ref<engine::SceneObject>& go, engine::Ref<RichText>& text) override;
  RoomNews News() const override;
  void OnInputDown(InputArea::EventData& touch) override;
  void OnInputFlick(InputArea::EventData& touch) override;
  bool IsRoomDragged() const override { return !HasPictures(); }
  bool IsSomebodyAt(const engine::Vector2& screenPosition) const override;

  COMPONENT_CLASS(HomeTop, RoomTop)

 private:
  using HomeData = std::shared_ptr<proto::GetHomeReceiveData>;
  using HomeData2 = std::shared_ptr<proto::GetHome2ReceiveData>;
  using Done = engine::Callback<void()>;

  static constexpr int32_t ToGifts = 7; // where a mission leads

  static HomeManager& Home() { return *HomeManager::instance(); }

  // Its life
  void SelectTab(const PageEvent& ev);
  void GoToMission(int32_t destination);
  void RaiseMessages();
  void UpdateMarks();
  engine::Task<> DoUpdateOffice();
  void OnTabChanged(Tab before, Tab now);
  void OpenOffice(const std::string& formerPage);
  IOfficeWorkView* Office() const; // while its tab is chosen
  void CheckNowTabSubTutorial();
  void ShowHeaderTopics(Tab tab) const;
  void UpdateEventSchedule();
  void ShowUI(bool isShown);
  engine::Task<> DoEndInterruptedCoop();
  AssetLoader& Loader();

  // What the server tells
  void SendGetHome(bool is_again, const Done& onNoticeEvent);
  engine::Task<> TakeHome(HomeData data, HomeData2 data2, bool is_again, Done onNoticeEvent, engine::Hold asked);
  engine::Task<> ShowExpiredRewards(HomeData data);
  static void ForgetDay();
  static bool HasPromotion();
  std::string ToNextLoginBonus() const; // the event that leads there; empty when none waits
  bool ShowLoginBonuses(bool is_again);
  bool GoTo(const std::string& event, bool is_again);

  // The messages, one after the other, until one of them leads away
  void ShowNotice();
  engine::Task<> DoShowNotices();
  engine::Task<bool> ShowPopups();
  engine::Task<> ShowInformationMessage();
  engine::Task<bool> ShowRuneRefineSelect();
  engine::Task<> ShowShortComebackLogins();
  engine::Task<> ShowPurchaseItemCoverInfos();
  engine::Task<> ShowSeasonPassNotice();
  bool OpenEventInformation();
  bool LeadsTo(const std::string& event);

  // What the player can do
  bool IsRoomAlone() const; // the player has hidden all else
  bool GiveGift(PageEvent& ev);
  bool ToNextTab(PageEvent& ev);
  bool ToOffice(PageEvent& ev);
  bool ToNextFavorite(PageEvent& ev);
  bool ToggleCharaMode(PageEvent& ev);
  bool ToggleUI(PageEvent& ev);
  bool OpenEventDetail(PageEvent& ev);
  bool ToNoticedMission(PageEvent& ev);
  bool ToMissionAbove(PageEvent& ev);
  bool ToCarnival(PageEvent& ev);

  // As a picture
  static bool IsPictureChosen() { return isHome2DProtoMode() && Home().selectTab() == Tab::Home; }
  engine::Task<> ChangeCharaMode(bool isDraw2D, bool isFade);
  engine::Task<> Draw2DCharaMode();
  void Draw3DCharaMode();
  void ShowBackground() const;
  engine::Task<> SetCardImage(int32_t favorite);
  engine::Task<> ReLoadChara();
  bool HasPictures() const; // of several favourites: then a flick leads from one to the next
  void StepFavorite(bool isForward);
  void UpdateCharaModeIcons();
  void ShowHeart();
  bool isListening() const { return !go_Tab->IsActiveSelf(); } // to thanks for a gift or for office work
  std::shared_ptr<ICardInfo> WhoGetsGifts() const;             // null where nobody does

  bool isHomeOutEvent_ = false; // somewhere else comes first
  bool isEndGetHome_ = false;   // the server hasn't answered yet
  bool isRuneRefine_ = false;   // the player has been reminded of what a refinement brought
  CanvasItem msgCanvas_;        // the lines float above the page
  int32_t msgCanvasOldSortingOrder_ = 0;
  engine::Ref<engine::Texture> backGroundTexture2D_;
  engine::Ref<AssetLoader> loader_;
  engine::Ref<IOfficeWorkView> officeView_; // null where a text has none
  engine::TaskHandle notices_, checkEndCoop_, office_;
};
