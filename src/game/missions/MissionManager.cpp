/*
 * Sorts the player's missions into one list per category and answers questions about those lists.
 * Whenever missions or event tops arrive, Sort throws away everything derived and builds it anew
 * from DiffResultDataManagerGen: events first, then special missions, then the missions
 * themselves, because a mission's category depends on the special events already listed. The
 * queries filter these lists by state and by the event top that is encoded in the mission id.
 * Lists and results share the mission objects through shared pointers, so a query copies pointers
 * and not missions. Schedules are partly checked again at query time, so counts can change without
 * a new Sort.
 */
#include "game/missions/MissionManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/MissionTables.h"
#include "data/time/UnixTime.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/missions/AchievementUtility.h"
#include "records/player/Events.h"
#include "records/player/User.h"

namespace {

using enum MissionCategory;
using proto::UserMissionInfo;

int32_t TopIdOf(const UserMissionInfo& mission) {
  // The id is cut by decimal places: 300120105 gives type 3, event top 12, middle 1 and small 5.
  return MissionManager::GetMissionIDItems(mission.missionid).large;
}

bool IsOf(int32_t topId, const UserMissionInfo& mission) {
  return topId == 0 || TopIdOf(mission) == topId;
}

// Their missions count only while the event lasts.
bool IsOfEvents(MissionCategory category) {
  // Relies on the order of the enum: whatever is declared from EventPanel2 on counts as belonging
  // to an event, including categories added there later.
  return category == EventDaily || category == Event || category == EventPanel1 || category >= EventPanel2;
}

bool IsOn(const MissionManager::EventTop& top) {
  // A null top counts as not running, so callers can pass on the result of a lookup unchecked.
  return top && ScheduleSimpleEx::Available(top->schedule);
}

bool ById(const MissionManager::Mission& a, const MissionManager::Mission& b) {
  // Since the id starts with type and event top, this order also keeps the missions of one event
  // together.
  return a->missionid < b->missionid;
}

// Returns a new vector sorted by id, so callers may reorder or erase without touching
// missionLists_.
template <class Condition>
MissionManager::Missions Chosen(const MissionManager::Missions& among, Condition condition) {
  MissionManager::Missions chosen;
  std::ranges::copy_if(among, std::back_inserter(chosen), [&](const auto& mission) { return condition(*mission); });
  std::ranges::stable_sort(chosen, ById);
  return chosen;
}

template <size_t Count>
bool Contains(const std::array<MissionCategory, Count>& categories, MissionCategory category) {
  return std::ranges::count(categories, category) > 0;
}

} // namespace

void MissionManager::OnCreated() {
  ComponentSingleton::OnCreated();
  // Enters this object with the hooks that call the OnDiff methods, which in turn run Sort.
  PlayerDataHooks::Enter<MissionManager>(this);
}

void MissionManager::OnDiffUserMissionReceive(const proto::DiffUserMission& diff) {
  // Sorts once for the whole diff, before the achievements are handled.
  Sort();
  for (const UserMissionInfo& mission : diff.modify) {
    // Compares by enum order, so every state with a value above Open unlocks, not Clear alone.
    if (mission.state > MissionState::Open) AchievementUtility::UnlockAchievementForMission(mission.missionid);
  }
}

// Sorting

void MissionManager::Sort() {
  onMissionData.Invoke();
  // The vectors are emptied in place: a reference from GetMissionList stays valid, but iterators
  // into it and its old contents don't.
  for (Missions& list : missionLists_) list.clear();
  missionEventList_.clear();
  panelMissions_.clear();
  spmissionCacheList_.clear();
  uimissionCache_.reset();
  const auto& player = DiffResultDataManagerGen::Current();
  for (const auto& top : player.event_top_cache()) {
    if (EventTopCacheInfoEx::IsHeld(*top)) ListEvent(*top);
  }
  // Has to run before the missions are spread below. CategoryOfEventMission searches
  // spmissionCacheList_, and with that still empty no mission would reach Special1 or Special2.
  ListSpecialMissions();
  for (const Mission& mission : player.user_mission()) {
    // Every mission goes into the list of None, and into at most one more. One whose category
    // can't be told is still found there.
    missionLists_[size_t(None)].push_back(mission);
    if (const MissionCategory category = CategoryOf(*mission); category != None) {
      missionLists_[size_t(category)].push_back(mission);
    }
  }
  // Running events come first, and within both groups the earlier start. Starts of 100 (over), 200
  // and 300 (both running) end up as 200, 300, 100.
  std::ranges::stable_sort(missionEventList_, [](const EventListCache& a, const EventListCache& b) {
    const auto isOn = [](const EventListCache& event) { return ScheduleSimpleEx::Available(event.main_schedule); };
    if (const bool isOnA = isOn(a); isOnA != isOn(b)) return isOnA;
    return a.main_schedule.start_time < b.main_schedule.start_time;
  });
  // Only now, as an event index counts places in the sorted list. displayId keeps the choice by
  // id, so its place is looked up anew.
  ChangeUiMissionCache(ToEventIndex(displayIndex()));
  if (uimissionCache_ || missionEventList_.empty()) return;
  // Without a chosen event the one with the highest priority_desc is taken, and among equals the
  // one that opened first. The priority is negated because min looks for the smallest pair:
  // priority 5 opening at 100 beats 5 at 200 and 3 at 50.
  uimissionCache_ = std::ranges::min(missionEventList_, {}, [](const EventListCache& event) {
                      return std::pair(-event.ui_cache.priority_desc, event.ui_cache.event_info.schedule.open_time);
                    }).ui_cache;
}

void MissionManager::ListSpecialMissions() {
  for (const auto& top : DiffResultDataManagerGen::Current().event_top_cache()) {
    for (const auto& special : top->special_missions) {
      // Each special mission is tested by its own schedule, not by that of its event top.
      if (ScheduleSimpleEx::Available(special.event_info.schedule)) spmissionCacheList_.push_back(special);
    }
  }
  // The order decides the tab: CategoryOfEventMission gives the first place Special1 and later
  // ones Special2. Equal priorities keep the order of the event tops.
  std::ranges::stable_sort(spmissionCacheList_, std::greater(), &cache::EventSpecialMissionCache::priority_desc);
}

MissionCategory MissionManager::CategoryOf(const UserMissionInfo& mission) const {
  const auto [type, top, index, small] = GetMissionIDItems(mission.missionid);
  // This one type stands for all pages of a panel; the page, and with it the category, follows
  // from the event's index.
  if (type == int32_t(EventPanel1)) {
    return MissionManagerEx::GetPanelMissionCategory(GetPanelMissionPage(top, index));
  }
  if (type == int32_t(Event)) return CategoryOfEventMission(mission.missionid);
  // For the remaining types the number is the category itself. The range check keeps Sort from
  // indexing past missionLists_ when an id has an unknown type.
  return type > 0 && type < int32_t(sizeof_MissionCategory) ? MissionCategory(type) : None;
}

MissionCategory MissionManager::CategoryOfEventMission(int32_t missionid) const {
  const auto [type, top, index, small] = GetMissionIDItems(missionid);
  for (size_t i = 0; i < spmissionCacheList_.size(); i++) {
    const cache::EventCache& event = spmissionCacheList_[i].event_info;
    // Top and index both have to match, since one event top can have several events.
    if (EventCacheEx::GetTopID(event) == top && EventCacheEx::GetIndex(event) == index) {
      // Only the first place is told apart: a third running special event would share Special2
      // with the second.
      return i == 0 ? Special1 : Special2;
    }
  }
  // Looked up with ignoreSchedule set, so the kind of event doesn't depend on whether it runs now.
  // The temporary shared pointer lives until the call is over, which keeps get() valid.
  if (!EventTopCacheInfoEx::IsEventFloodCoopEvent(GetEventTopCacheInfoToTopID(top, true).get())) return Event;
  const auto row = MissionContainer::Find(missionid);
  // Without a table row personal and guild missions can't be told apart, so the mission stays in
  // the list of None alone.
  if (!row) return None;
  return MissionContainerEx::IsExistEventFloodCoopGuildMission(*row) ? EventFloodCoop_Guild : EventFloodCoop_Personal;
}

// Lists

const MissionManager::Missions& MissionManager::GetMissionList(MissionCategory category) const {
  // Gives the live list, which the next Sort refills; at() throws for a category outside the
  // array.
  return missionLists_.at(size_t(category));
}

MissionManager::Missions MissionManager::GetMissionInfos(int32_t topId, MissionCategory category,
                                                         MissionState state) const {
  return Chosen(GetMissionList(category),
                [&](const UserMissionInfo& mission) { return mission.state == state && IsOf(topId, mission); });
}

MissionManager::Missions MissionManager::GetShowMissionInfos(int32_t topId, MissionCategory category) const {
  const bool isPanel = MissionManagerEx::IsPanelMission(category);
  Missions shown = Chosen(GetMissionList(category), [&](const UserMissionInfo& mission) {
    const bool isToDo = mission.state == MissionState::Open || mission.state == MissionState::Clear;
    return (isPanel || isToDo) && IsOf(topId, mission);
  });
  if (!isPanel) {
    // Stable, so both groups stay in order of id: 1 open, 2 clear, 3 open, 4 clear becomes 2, 4,
    // 1, 3. Panels skip this and keep their plain id order.
    std::ranges::stable_partition(shown, [](const Mission& mission) { return mission->state == MissionState::Clear; });
  }
  return shown;
}

MissionManager::Missions MissionManager::GetShowPointTotalMissionInfos(MissionCategory track) const {
  return Chosen(GetMissionList(track), [](const UserMissionInfo&) { return true; });
}

MissionManager::Mission MissionManager::GetMissionInfo(int32_t missionid, MissionCategory category) const {
  const Missions& list = GetMissionList(category);
  const auto found =
      std::ranges::find_if(list, [missionid](const auto& mission) { return mission->missionid == missionid; });
  return found != list.end() ? *found : nullptr;
}

// Searches all missions and compares the event top directly instead of through IsOf, so here 0
// finds only missions whose id has no event top.
MissionManager::Missions MissionManager::GetUserMissionInfoList(int32_t topId, CompleteCountType type) const {
  return Chosen(GetMissionList(None), [&](const UserMissionInfo& mission) {
    const auto row = MissionContainer::Find(mission.missionid);
    return row && row->completeCountType1 == type && TopIdOf(mission) == topId;
  });
}

// By the event top alone: panels and floods are told apart only when the lists are made.
MissionCategory MissionManager::GetMissionCategory(int32_t missionid) const {
  const auto [type, top, index, small] = GetMissionIDItems(missionid);
  if (type != int32_t(Event)) return MissionCategory(type);
  // The index isn't compared, so if both special events share a top, Special1 is the answer for
  // either.
  for (const auto& [place, category] : {std::pair(0, Special1), std::pair(1, Special2)}) {
    const auto* special = GetSpecialMissionCache(place);
    if (special && EventCacheEx::GetTopID(special->event_info) == top) return category;
  }
  return Event;
}

bool MissionManager::isSetEventPointTotal() const {
  return !GetMissionList(EventPointTotal).empty();
}

MissionManager::MainStoryCampaign MissionManager::GetMainStoryCampaignPointTotalMissionData() const {
  const Missions steps = GetShowPointTotalMissionInfos();
  const auto next = std::ranges::find_if(steps, [](const Mission& step) {
    return step->state == MissionState::Open || step->state == MissionState::Clear;
  });
  MainStoryCampaign campaign;
  // Counts from 1 to the first step that is open or clear: with two of five received it is 3. When
  // all are received, next is the end and would give 6, so the size caps it at 5.
  if (!steps.empty()) campaign.step = int32_t(std::min(next - steps.begin() + 1, std::ssize(steps)));
  for (const auto& top : DiffResultDataManagerGen::Current().event_top_cache()) {
    // The first running event with story points is taken. If there is none, eventTopId stays -1
    // even when a step was found.
    if (top->drop_story_event_points.empty() || !ScheduleSimpleEx::Available(top->main_schedule)) continue;
    campaign.eventTopId = top->event_topid;
    campaign.schedule = top->main_schedule;
    break;
  }
  return campaign;
}

// Counts

int32_t MissionManager::GetClearCount() const {
  int32_t count = GetNormalClearCount() + GetMissionPassTotalClearCount();
  // The usual missions and passes were counted once for all events; here each visible event adds
  // only the set of tabs that fits its type.
  for (int32_t i = 0; i < missionEventCount(); i++) {
    const int32_t top = GetEventMissionTopID(i);
    if (GetZunEventType(i) == ZunEventType::PanelMission) {
      count += GetPanelMissionClearCount(top);
    } else if (GetZunEventType(i) == ZunEventType::UiMissionTotal) {
      count += GetPointTotalClearCount(top);
    } else {
      const bool isFlood = EventTopCacheInfoEx::IsEventFloodCoopEvent(GetEventTopCacheInfoToTopID(top).get());
      count += isFlood ? GetEventFloodCoopClearCount(top) : GetEventClearCount(top);
    }
  }
  return count;
}

int32_t MissionManager::GetClearCount(int32_t topId, MissionCategory category) const {
  return int32_t(std::ranges::count_if(GetMissionList(category), [&](const Mission& mission) {
    // For event categories the event is checked at the time of the call, so rewards stop counting
    // when it ends, even before the next Sort.
    return mission->state == MissionState::Clear && IsOf(topId, *mission) && UserMissionInfoEx::Available(*mission) &&
           (!IsOfEvents(category) || IsOn(GetEventTopCacheInfo(mission->missionid)));
  }));
}

int32_t MissionManager::GetClearCounts(int32_t topId, Categories categories) const {
  int32_t count = 0;
  // Sort puts a mission into one list besides None, so categories that differ and leave out None
  // count nothing twice.
  for (const MissionCategory category : categories) count += GetClearCount(topId, category);
  return count;
}

int32_t MissionManager::GetConditionMatchMissionCount(int32_t topId, MissionCategory category,
                                                      MissionState state) const {
  constexpr int32_t evening = 18; // in the game's zone
  // Taken once, so all missions are measured against the same hour. At 17:59 the hour is 17 and
  // the evening login is left out; from 18:00 it counts.
  const bool isEvening = UnixTime::FromUnixTimeToJapan(UnixTime::NowReal()).Hour() >= evening;
  return int32_t(std::ranges::count_if(GetMissionList(category), [&](const Mission& mission) {
    if (mission->state != state || !IsOf(topId, *mission)) return false;
    const auto row = MissionContainer::Find(mission->missionid);
    // A mission without a table row is kept, as nothing marks it as one of the evening.
    return isEvening || !row || row->completeCountrecordCountType1 != RecordCountType::DailyLoginHourAfter18;
  }));
}

// Follows the order of the list and checks neither dates nor limits, unlike
// GetGetRewardMissionIds, which leaves out what doesn't fit.
std::vector<int32_t> MissionManager::GetClearMissionIds(int32_t topId, MissionCategory category) const {
  std::vector<int32_t> ids;
  for (const Mission& mission : GetMissionList(category)) {
    if (mission->state == MissionState::Clear && IsOf(topId, *mission)) ids.push_back(mission->missionid);
  }
  return ids;
}

std::vector<int32_t> MissionManager::GetGetRewardMissionIds(int32_t topId, MissionCategory category) const {
  Missions clear = GetMissionInfos(topId, category, MissionState::Clear);
  if (!MissionManagerEx::IsPanelMission(category)) {
    std::erase_if(clear,
                  [](const Mission& mission) { return GetStackOverState(mission.get()) == StackOverState::Over; });
  }
  // The latest end comes first; missions that end together stay in order of id, as GetMissionInfos
  // returned them.
  std::ranges::stable_sort(clear, std::greater(), [](const Mission& mission) { return mission->end_time; });
  std::vector<int32_t> ids;
  for (const Mission& mission : clear) ids.push_back(mission->missionid);
  return ids;
}

int32_t MissionManager::GetGetRewardCount(int32_t topId, MissionCategory category, StackOverState& state) const {
  state = StackOverState::None;
  int32_t count = 0;
  for (const Mission& mission : GetMissionInfos(topId, category, MissionState::Clear)) {
    const StackOverState own = GetStackOverState(mission.get());
    // Covers all clear missions, including those counted below. With None, WarnReceivable and Over
    // the count is 2 and the state Over.
    state = std::max(state, own);
    // The second test leaves out guild experience for players without a guild, which
    // GetStackOverState reports as GuildNotJoin and not as Over.
    if (own != StackOverState::Over && IsReceivableUserGuildExpPoint(mission.get())) count++;
  }
  return count;
}

// Existence

bool MissionManager::IsExistMission(int32_t topId, MissionCategory category) const {
  const Missions& list = GetMissionList(category);
  // For None the event top is not looked at: any mission at all is enough.
  if (category == None) return !list.empty();
  return std::ranges::any_of(list, [topId](const Mission& mission) { return IsOf(topId, *mission); });
}

bool MissionManager::IsExistMission(int32_t topId, Categories categories) const {
  return std::ranges::any_of(categories, [&](MissionCategory category) { return IsExistMission(topId, category); });
}

bool MissionManager::IsAllReceivedMission(int32_t topId, MissionCategory category) const {
  // These tabs hold missions of several events at once, so those of other events are skipped. For
  // all other categories topId has no effect. An empty list counts as all received.
  const bool isOfOneEvent =
      Contains(EventMissionTabCategorys, category) || Contains(EventFloodCoopMissionTabCategorys, category);
  return std::ranges::all_of(GetMissionList(category), [&](const Mission& mission) {
    return mission->state == MissionState::Received || (isOfOneEvent && !IsOf(topId, *mission));
  });
}

bool MissionManager::IsAllReceivedAllMission(int32_t topId, Categories categories) const {
  return std::ranges::all_of(categories,
                             [&](MissionCategory category) { return IsAllReceivedMission(topId, category); });
}

MissionManager::Expired MissionManager::CheckExistExpiredMission(const Missions& shown, MissionCategory category) {
  if (shown.empty()) return Expired::None;
  // The first mission stands for the whole list, so the list should come from a single event.
  const EventTop top = GetEventTopCacheInfo(shown.front()->missionid);
  // Also relies on the enum order: categories from EventFloodCoop_Personal on skip the event check
  // and are judged by their missions alone.
  const bool isOfEvent = IsOfEvents(category) && category < EventFloodCoop_Personal;
  if (isOfEvent && !IsOn(top)) return Expired::Event;
  if (std::ranges::all_of(shown, [](const Mission& one) { return UserMissionInfoEx::Available(*one); })) {
    return Expired::None;
  }
  // An outdated list is put down to the change of day for daily missions, otherwise to the mission
  // itself. Reading top is fine only because a null one has already returned Expired::Event, which
  // needs EventDaily to stay before EventFloodCoop_Personal in the enum.
  const bool isOfToday =
      category == Daily || (category == EventDaily && ScheduleSimpleEx::Available(top->main_schedule));
  return isOfToday ? Expired::Day : Expired::Mission;
}
