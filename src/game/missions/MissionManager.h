#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "core/objects/EventSender.h"
#include "records/data/EventTops.h"
#include "records/enums/Home.h"
#include "records/enums/Missions.h"
#include "ui/WidgetClasses.h"

class PageHistory;
struct MissionRow;
namespace cache {
struct CompleteCountCommon;
}
namespace proto {
struct DiffUserMission;
struct EventTopCacheInfo;
struct MissionPassCacheInfo;
struct UserMissionInfo;
} // namespace proto

// A panel has up to six pages, and each of them a category.
namespace MissionManagerEx {

bool IsPanelMission(MissionCategory category);
MissionCategory GetPanelMissionCategory(int32_t page); // None for a page that there can't be
int32_t GetPanelMissionPage(MissionCategory category); // -1 for other categories
MissionCategory GetNextPanelMission(MissionCategory category);

} // namespace MissionManagerEx

// The player's missions, sorted into the lists in which they are shown, and the events that have some. Start-up adds it
// to the main object; it sorts anew whenever the server has changed missions or events.
//
// MissionEvents.cpp knows the events, their tabs and the passes, MissionLimits.cpp whether rewards fit,
// MissionDestinations.cpp where a mission is done.
class MissionManager : public ComponentSingleton<MissionManager> {
 public:
  using Mission = std::shared_ptr<proto::UserMissionInfo>;
  using Missions = std::vector<Mission>;
  using Categories = std::span<const MissionCategory>;
  using EventTop = std::shared_ptr<proto::EventTopCacheInfo>;

  // What speaks against receiving the rewards of a mission; the last one wins.
  enum class StackOverState : int32_t { None, WarnReceivable, GuildNotJoin, Over };
  enum class Expired : int32_t { None, Mission, Day, Event };

  // The id of a mission tells its type, the id of its event top, and which event of that.
  struct MissionIDItems {
    int32_t type, large, middle, small;
  };
  static constexpr MissionIDItems GetMissionIDItems(int32_t missionid) {
    return {missionid / 100000000, missionid % 100000000 / 10000, missionid % 10000 / 100, missionid % 100};
  }

  // The tabs of the mission page, from left to right.
  static constexpr std::array MissionTabCategorys{MissionCategory::Beginner, MissionCategory::Daily,
                                                  MissionCategory::Total};
  static constexpr std::array EventMissionTabCategorys{MissionCategory::EventDaily, MissionCategory::Event,
                                                       MissionCategory::Special1, MissionCategory::Special2};
  static constexpr std::array PointTotalTabCategorys{MissionCategory::EventPointTotal,
                                                     MissionCategory::EventPurchasePointTotal};
  static constexpr std::array PanelMissionTabCategorys{MissionCategory::EventPanel1, MissionCategory::EventPanel2,
                                                       MissionCategory::EventPanel3, MissionCategory::EventPanel4,
                                                       MissionCategory::EventPanel5, MissionCategory::EventPanel6};
  static constexpr std::array MissionPassTabCategorys{MissionCategory::MissionpassDaily};
  static constexpr std::array EventFloodCoopMissionTabCategorys{
      MissionCategory::EventDaily, MissionCategory::EventFloodCoop_Personal, MissionCategory::EventFloodCoop_Guild};

  // Everywhere below an event top of 0 means any.

  // Lists

  const Missions& GetMissionList(MissionCategory category) const; // None has all missions
  Missions GetMissionInfos(int32_t topId, MissionCategory category, MissionState state) const;
  // What a tab shows: what can be received comes first, and what was received is left out. Panels show everything.
  Missions GetShowMissionInfos(int32_t topId, MissionCategory category) const;
  // All steps of such a track, in their order.
  Missions GetShowPointTotalMissionInfos(MissionCategory track = MissionCategory::EventPointTotal) const;
  Mission GetMissionInfo(int32_t missionid, MissionCategory category) const; // null when it isn't there
  Missions GetUserMissionInfoList(int32_t topId, CompleteCountType type) const;
  MissionCategory GetMissionCategory(int32_t missionid) const;
  bool isSetEventPointTotal() const;

  // The event whose points lead through the main quest: its step from 1 on, and how long it lasts.
  struct MainStoryCampaign {
    int32_t eventTopId = -1;
    int32_t step = -1;
    std::optional<cache::ScheduleSimple> schedule;
  };
  MainStoryCampaign GetMainStoryCampaignPointTotalMissionData() const;

  // Whose rewards wait for the player

  int32_t GetClearCount() const; // all of them
  int32_t GetClearCount(int32_t topId, MissionCategory category) const;
  int32_t GetClearCounts(int32_t topId, Categories categories) const;
  int32_t GetNormalClearCount() const { return GetClearCounts(0, MissionTabCategorys); }
  int32_t GetEventClearCount(int32_t topId) const { return GetClearCounts(topId, EventMissionTabCategorys); }
  int32_t GetPointTotalClearCount(int32_t topId) const { return GetClearCounts(topId, PointTotalTabCategorys); }
  int32_t GetPanelMissionClearCount(int32_t topId) const { return GetClearCounts(topId, PanelMissionTabCategorys); }
  int32_t GetMissionPassTotalClearCount() const { return GetClearCounts(0, MissionPassTabCategorys); }
  int32_t GetEventFloodCoopClearCount(int32_t topId) const {
    return GetClearCounts(topId, EventFloodCoopMissionTabCategorys);
  }
  // Leaves out missions of the evening until 18 o'clock.
  int32_t GetConditionMatchMissionCount(int32_t topId, MissionCategory category, MissionState state) const;

  std::vector<int32_t> GetClearMissionIds(int32_t topId, MissionCategory category) const;
  // Those that can be received together; of a panel also what doesn't fit.
  std::vector<int32_t> GetGetRewardMissionIds(int32_t topId, MissionCategory category) const;
  // How many can be received now, and what speaks against the others.
  int32_t GetGetRewardCount(int32_t topId, MissionCategory category, StackOverState& state) const;
  static bool IsReceivableUserGuildExpPoint(const proto::UserMissionInfo* mission);
  // Whether the rewards fit. `gathered` tells how much more of each there is by then.
  static StackOverState GetStackOverState(const proto::UserMissionInfo* mission,
                                          std::span<const int64_t> gathered = {});

  bool IsExistMission(int32_t topId, MissionCategory category) const;
  bool IsExistMission(int32_t topId, Categories categories) const;
  bool isExistEventMission(int32_t topId) const;
  bool isShowEventMission() const;
  static bool IsHeldEvent();
  bool IsAllReceivedMission(int32_t topId, MissionCategory category) const;
  bool IsAllReceivedAllMission(int32_t topId, Categories categories) const;
  static bool IsExistEventMissionCategory(int32_t topId, MissionCategory category);
  // Whether a list that was shown is out of date.
  static Expired CheckExistExpiredMission(const Missions& shown, MissionCategory category);

  // Events that show missions. The player sees them once the tutorials allow it; indices count those.

  struct EventListCache {
    cache::EventUIMissionCache ui_cache;
    cache::ScheduleSimple main_schedule;
    int32_t home_iconid = 0;
  };
  int32_t missionEventCount() const { return int32_t(VisibleEvents().size()); }
  bool IsOfHiddenEvent(int32_t missionid) const;
  const EventListCache* GetEventData(int32_t index) const; // null outside, and so are the values below 0
  int32_t GetEventMissionTopID(int32_t index) const;
  ZunEventType GetZunEventType(int32_t index) const;
  int64_t GetEventMissionEndTime(int32_t index) const;
  int32_t GetEventMissionHomeIconID(int32_t index) const;
  int64_t GetEventMissionEndTime(int32_t topId, MissionCategory category, bool ignoreExistence) const;
  const cache::EventSpecialMissionCache* GetSpecialMissionCache(int32_t index) const;

  // Null when the event isn't held.
  static EventTop GetEventTopCacheInfoToTopID(int32_t eventTopId, bool ignoreSchedule = false);
  static EventTop GetEventTopCacheInfo(int32_t missionid);

  // How the chosen event looks on the mission page.
  void ChangeUiMissionCache(int32_t eventIndex);
  int32_t eventMissionIconID() const;
  int32_t eventMissionBGID() const;
  int32_t eventMissionStoryCharaID() const;
  int32_t GetEventMissionIconID(int32_t topId) const;
  // What the points of an event look like; 0 when it isn't held.
  static int32_t GetEventPointIconID(int32_t eventTopId);

  // The page of a panel on which an event's missions are, and back; its picture.
  int32_t GetPanelMissionPage(int32_t topId, int32_t eventIndex) const;
  int32_t GetPanelMissionEventIndex(int32_t topId, int32_t page) const;
  static int32_t GetPanelMissionBG(int32_t topId, int32_t page);
  struct PanelMissionData {
    int32_t eventTopId = 0;
    bool hasPanel = false;
    int32_t clearCount = 0;
  };
  PanelMissionData GetPanelMissionData() const; // for home

  // What the mission page lists on its left: the usual missions, then passes, then events.

  // The chosen one by what stays when the list changes: the id of its event, 0 for the usual missions.
  static constexpr int32_t PassId = -1;
  int32_t displayId = 0;
  int32_t displayIndex() const { return FindDisplay(displayId); }
  int32_t FindDisplay(int32_t id) const; // its place, that of the usual missions when it isn't listed any more
  int32_t GetDisplayId(int32_t display) const;
  static int32_t CountMissionPassCacheInfo();
  int32_t ToMissionPassIndex(int32_t display) const; // -1 for all others
  int32_t ToEventIndex(int32_t display) const;
  MissionCategory GetToMissionCategory() const; // the tab to open
  struct TabChoice {
    bool checkExistence = false;
    bool checkAllReceived = false;
  };
  MissionCategory GetToEventMissionCategory(int32_t topId, TabChoice choice) const;
  // With which the page of missions opens on a tab of that event; without an event top on one of the usual missions.
  static constexpr int32_t MakePageEventID(int32_t topId, MissionCategory category) {
    return topId * 10000 + int32_t(category);
  }

  using Pass = std::shared_ptr<proto::MissionPassCacheInfo>;
  static Pass GetMissionPassCacheInfo(int32_t index); // null outside
  static bool IsUnlockMissionPass(const Pass& pass);
  // The player has bought what opens this step.
  static bool IsUnlockPurchaseSlot(const proto::UserMissionInfo& mission);

  // Badges: the number of rewards that wait, or else that there is something to do today.

  struct Badge {
    engine::Ref<engine::SceneObject> receivable, open;
    engine::Ref<engine::Text> count;
  };
  static std::string GetClearCountText(int32_t count);
  static void SetBadge(const Badge& badge, int32_t receivable, int32_t open);
  static void SetBadge(const Badge& badge); // of all missions
  static void SetBadgeEvent(int32_t topId, const Badge& badge);

  // Where a mission is done. Without a page it has no such place.
  struct Destination {
    std::string page;
    int32_t id = 0; // for that page: a story, an event, a tab
    bool isOpen = true;
    int32_t selectEventId = 0; // the event that the page of quests begins with
  };
  static Destination GetDestination(const MissionRow* mission);
  // The same by what is counted alone.
  static Destination GetDestination(const cache::CompleteCountCommon& condition);
  // For pages to which a mission may have led: from there the way back goes over the quests.
  static void ResetHistoryIfTransitionkMissionTop(PageHistory& history, const PageEvent& ev);

  EventSender<> onMissionData;            // before the lists change
  std::vector<int32_t> showInfoMissionID; // those that home still has to announce

  void OnCreated() override;
  // Called by PlayerDataHooks.
  void OnDiffUserMissionReceive(const proto::DiffUserMission& diff);
  void OnDiffEventTopCacheReceive() { Sort(); }

  COMPONENT(MissionManager, ComponentSingleton<MissionManager>)

 private:
  void Sort();
  void ListEvent(const proto::EventTopCacheInfo& top);
  void ListSpecialMissions();
  MissionCategory CategoryOf(const proto::UserMissionInfo& mission) const;
  MissionCategory CategoryOfEventMission(int32_t missionid) const;
  std::vector<const EventListCache*> VisibleEvents() const;

  std::array<Missions, size_t(MissionCategory::sizeof_MissionCategory)> missionLists_;
  std::vector<EventListCache> missionEventList_;
  std::vector<cache::EventSpecialMissionCache> spmissionCacheList_; // those that run, the most important one first
  std::map<int32_t, std::vector<cache::EventPanelMissionCache>> panelMissions_; // by event top
  std::optional<cache::EventUIMissionCache> uimissionCache_;                    // of the chosen event
};
