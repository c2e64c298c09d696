#pragma once

#include <set>
#include <utility>
#include <vector>

#include "game/missions/MissionReceipt.h"
#include "game/shops/IUpdatePassEvent.h"
#include "pages/missions/PanelMissionBoard.h"
#include "pages/missions/PointTotalBoard.h"
#include "ui/navigation/Page.h"

namespace proto {
struct ReceiveMissionRewardReceiveData;
}

// The player's missions. On the left stands what there are missions for: the usual ones, a pass, events. The right side
// shows those of the chosen one, in tabs. From here the player goes to where a mission is done, and receives rewards.
//
// MissionTopRewards.cpp receives them, MissionTopWays.cpp leads away.
class MissionTop : public Page, public IUpdatePassEvent {
 public:
  // MissionManager::MakePageEventID made the id of the event that opens it.
  static constexpr int32_t GetPageEventTopID(int32_t eventId) { return eventId / 10000; }
  static constexpr MissionCategory GetPageEventCategory(int32_t eventId) { return MissionCategory(eventId % 10000); }

  engine::Ref<DynamicList> lst_EventList;
  // Tabs. The last one that is used stands at the right end; a single one is no button.
  std::vector<engine::Ref<ToggleEx>> tgl_MissionTabs;
  std::vector<engine::Ref<engine::Text>> txt_MissionTabNames;
  std::vector<engine::Ref<engine::Text>> txt_MissionNums;
  engine::Ref<engine::SceneObject> go_onlyTab;
  engine::Ref<engine::Text> txt_onlyTabName;
  engine::Ref<engine::Text> txt_onlyTabNum;
  engine::Ref<engine::SceneObject> go_MissionTab;   // all of them
  engine::Ref<engine::SceneObject> go_MissionBadge; // there are daily ones left
  engine::Ref<engine::SceneObject> go_EventMissionBadge;

  engine::Ref<engine::SceneObject> go_MissionListGrp;
  engine::Ref<DynamicList> lst_MissionList;
  engine::Ref<engine::SceneObject> go_NoMissionText;
  engine::Ref<ButtonEx> btn_GetItemsBtn;
  engine::Ref<engine::SceneObject> go_GetItemsBtnOverlay;
  // When the event ends, and when its rewards do: below a list, above a panel
  std::vector<engine::Ref<engine::SceneObject>> go_ScheduleRoot;
  std::vector<engine::Ref<engine::Text>> txt_ScheduleTime;
  std::vector<engine::Ref<engine::Text>> txt_ScheduleMissionTime;
  // What the player has done for the guild
  engine::Ref<engine::SceneObject> go_EventFloodCoopRoot;
  engine::Ref<engine::SceneObject> go_EventFloodCoopGuildScorePointRoot;
  engine::Ref<engine::Text> txt_EventFloodCoopGuildScorePoint;
  engine::Ref<engine::SceneObject> t_EventFloodCoopGuildScoreGauge;
  // A pass that has to be bought
  engine::Ref<SplitAlphaImage> img_PurchaseItemImage;
  engine::Ref<ButtonEx> btn_PurchaseShopBtn;

  PointTotalBoard pointTotals;
  PanelMissionBoard panels;

  const MissionManager::Missions& missions() const { return missions_; }

  void UpdatePassEvent() override { UpdateDisplay(true); }

  engine::Task<> OnPretreat(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(MissionTop, Page)

 private:
  // What is shown: one of the left side, and one of its tabs.
  struct Place {
    int32_t displayId = 0;
    MissionCategory category = MissionCategory::None; // or the first tab
    int32_t missionid = 0;                            // the first one in sight, where it isn't that of the list
  };
  enum class Kind { List, Pass, PointTotal, Panel };

  int32_t TopId() const;
  Kind KindOfDisplay() const;
  bool IsPassOpen() const;

  Place FirstPlace(const PageEvent& ev);
  Place PlaceInEvent(int32_t topId, MissionCategory category) const;
  Place PlaceWithRewards(MissionCategory otherwise) const;

  void ConnectTabs();
  bool ChangeDisplay(PageEvent& ev);
  void ChangePlace(const Place& place);
  void ShowEvent(PageEvent& ev);
  void ListDisplays(int32_t focused);
  void UpdateDisplays();
  void ShowPlace(const Place& place);
  void ShowTutorial();
  void UpdateDisplay(bool isUpdateList);
  std::vector<MissionCategory> FindTabs() const;
  void UpdateTab();
  void ShowMissionTabs();
  std::string TabName(MissionCategory category) const;
  size_t ToggleOf(size_t tab) const;
  const std::vector<engine::Ref<ToggleEx>>& Toggles() const;
  void ChooseTab(MissionCategory category);
  void OnToggleChange(const ToggleEx& toggle);

  void UpdateList();
  void ShowList();
  void ShowGuildScore();
  void ShowPass();
  void InitSchedule();
  void UpdateTime();
  void UpdateGetButton();

  // MissionTopRewards.cpp
  void Get(PageEvent& ev);
  void GetAll(PageEvent& ev);
  void GetTotalPointItem(PageEvent& ev);
  void GetTotalPointPurchaseItem(PageEvent& ev);
  void TellWhyNot(PageEvent& ev);
  bool IsUnderMaintenance(PageEvent& ev);
  std::vector<int32_t> AllIds() const;
  void ReceiveRewards(const std::vector<int32_t>& ids);
  void SendReceipt(std::shared_ptr<const MissionReceipt> receipt);
  void OnReceived(const MissionReceipt& receipt, const proto::ReceiveMissionRewardReceiveData& reply);
  void OnNothingReceived(const std::vector<int32_t>& errorCodes);
  void CheckPanelMissionComplete();
  engine::Task<> DoPanelMissionComplete(int32_t missionid);

  // MissionTopWays.cpp
  bool Exec(PageEvent& ev);
  bool GoTo(PageEvent& ev, const MissionManager::Destination& to, ContentType content);
  bool GoToEventStory(PageEvent& ev, const MissionManager::Destination& to);
  bool GoToCompetition(int32_t topId);
  bool TellContentLock(int32_t storyId);
  void GoHomeForDay();
  void GoHomeForEvent();
  void ToChangeStory();
  void ShowEventNotice();
  bool ToPanelDetail(PageEvent& ev);
  void ToCharaDetail(PageEvent& ev);
  bool ShowNewCard(PageEvent& ev);
  bool ToPurchaseShop(PageEvent& ev);

  std::vector<engine::Connection> tabChanges_;
  MissionManager::Missions missions_;         // of the chosen tab
  MissionManager::Missions purchaseMissions_; // the second row of a track
  std::vector<MissionCategory> tabs_;
  MissionCategory category_ = MissionCategory::None; // the chosen tab
  std::pair<int32_t, MissionCategory> list_;         // of a display and its tab: shown again, it stays where it is
  bool isChoosing_ = false;                          // the toggles are being set: they tell nobody
  struct End {
    engine::Ref<engine::Text> text;
    int64_t time = 0;
    int32_t textWhenOver = 0;
  };
  std::vector<End> ends_;                                         // those that are still to come
  std::set<int32_t> clearedPanels_;                               // received just now: the panel shows it
  std::set<std::pair<int32_t, MissionCategory>> completedPanels_; // by event: their last reward was asked for
  int32_t openedCard_ = 0;                                        // above the page, to be exchanged for its pieces
};
