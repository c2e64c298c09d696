// The events that have missions, their tabs and badges, and the passes.

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/ShopTables.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/HomeManager.h"
#include "game/missions/MissionManager.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"

using enum MissionCategory;

namespace {

// The place in this list is the page number, so its order sets both the pages and what comes next.
constexpr auto& panelPages = MissionManager::PanelMissionTabCategorys;

const UISettings& Looks() {
  return OutGameSettings::Current().uiSettings;
}

// What an event is about, for one that doesn't say how its missions look; null when it has none.
const cache::EventCache* MainEventOf(const proto::EventTopCacheInfo& top) {
  // The order decides when an event has several contents. The pointer leads into top, so it is
  // valid only as long as top and its lists are unchanged.
  if (!top.stories.empty()) return &top.stories[0].event_info;
  if (!top.story_republishes.empty()) return &top.story_republishes[0].event_info;
  if (!top.raids.empty()) return &top.raids[0];
  if (!top.recapture_battle.empty()) return &top.recapture_battle[0].event_info;
  if (!top.panel_missions.empty()) return &top.panel_missions[0].event_info;
  return top.competitions.empty() ? nullptr : &top.competitions[0];
}

// Gives the first match in the order of the cache, or null. The condition gets the event itself,
// not the handle to it.
template <class Condition>
MissionManager::EventTop FindTop(Condition condition) {
  const auto& tops = DiffResultDataManagerGen::Current().event_top_cache();
  const auto found = std::find_if(tops.begin(), tops.end(), [&](const auto& top) { return condition(*top); });
  return found != tops.end() ? *found : nullptr;
}

int32_t Or(int32_t own, int32_t usual) {
  // An id of 0 or less means that the event names none of its own.
  return own > 0 ? own : usual;
}

} // namespace

// Panels

bool MissionManagerEx::IsPanelMission(MissionCategory category) {
  // Rests on GetPanelMissionPage giving -1 for a category that isn't in the list.
  return GetPanelMissionPage(category) >= 0;
}

MissionCategory MissionManagerEx::GetPanelMissionCategory(int32_t page) {
  // Pages outside the list give None, so callers may ask for one without checking it first.
  return page >= 0 && size_t(page) < panelPages.size() ? panelPages[size_t(page)] : None;
}

int32_t MissionManagerEx::GetPanelMissionPage(MissionCategory category) {
  const auto found = std::ranges::find(panelPages, category);
  return found != panelPages.end() ? int32_t(found - panelPages.begin()) : -1;
}

MissionCategory MissionManagerEx::GetNextPanelMission(MissionCategory category) {
  if (!IsPanelMission(category)) return None;
  // The last panel is its own successor: with three pages, page 1 leads to 2 and page 2 stays at
  // 2. The check above has ruled out the -1 that would otherwise lead to page 0.
  return category == panelPages.back() ? category : GetPanelMissionCategory(GetPanelMissionPage(category) + 1);
}

// Turns an event index into its page. An unknown event or index gives 0, which can't be told apart
// from page 0.
int32_t MissionManager::GetPanelMissionPage(int32_t topId, int32_t eventIndex) const {
  const auto panels = panelMissions_.find(topId);
  if (panels == panelMissions_.end()) return 0;
  for (const auto& panel : panels->second) {
    if (EventCacheEx::GetIndex(panel.event_info) == eventIndex) return panel.page_index;
  }
  return 0;
}

// The way back from a page to the event index. Unlike GetPanelMissionPage, it answers -1 when
// nothing is found.
int32_t MissionManager::GetPanelMissionEventIndex(int32_t topId, int32_t page) const {
  const auto panels = panelMissions_.find(topId);
  if (panels == panelMissions_.end()) return -1;
  // Compares the page number each panel carries, not its place in the list.
  const auto found = std::ranges::find(panels->second, page, &cache::EventPanelMissionCache::page_index);
  return found != panels->second.end() ? EventCacheEx::GetIndex(found->event_info) : -1;
}

int32_t MissionManager::GetPanelMissionBG(int32_t topId, int32_t page) {
  const EventTop top = GetEventTopCacheInfoToTopID(topId);
  // Here the page is the place in the event's list of panels, so it is held against the size of
  // that list before use.
  const bool isThere = top && page >= 0 && size_t(page) < top->panel_missions.size();
  return isThere ? top->panel_missions[size_t(page)].panel_bgid : 0;
}

MissionManager::PanelMissionData MissionManager::GetPanelMissionData() const {
  // Only the main schedule counts here, and if several events have panels, the first one in the
  // cache is taken.
  const EventTop top = FindTop(
      [](const auto& info) { return !info.panel_missions.empty() && ScheduleSimpleEx::Available(info.main_schedule); });
  if (!top) return {};
  return {top->event_topid, true, GetPanelMissionClearCount(top->event_topid)};
}

// Events

void MissionManager::ListEvent(const proto::EventTopCacheInfo& top) {
  // Panels are kept apart by event, and listing the same event again replaces its earlier panels.
  if (!top.panel_missions.empty()) panelMissions_[top.event_topid] = top.panel_missions;
  if (!top.ui_missions.empty()) {
    // An event gets one entry for each look it brings, so several entries can share one top id.
    for (const auto& look : top.ui_missions) missionEventList_.push_back({look, top.main_schedule, top.home_iconid});
  } else if (const cache::EventCache* event = MainEventOf(top)) {
    const cache::EventUIMissionCache look{.event_info = *event,
                                          .priority_desc = -1,
                                          .bgid = Looks().missionTopBGID,
                                          .charaid = Looks().missionTopStoryCharaID,
                                          .iconid = Looks().missionEventIconID};
    missionEventList_.push_back({look, top.main_schedule, top.home_iconid});
  }
}

// The list is built anew at each call, and an event index counts within it. When a lock opens, the
// same index can therefore mean another event. The pointers lead into missionEventList_ and must
// not be kept beyond a change to it.
std::vector<const MissionManager::EventListCache*> MissionManager::VisibleEvents() const {
  const bool isLocked = TutorialManager::IsContentLock(TutorialType::Event),
             isArenaLocked = TutorialManager::IsContentLock(TutorialType::Arena);
  std::vector<const EventListCache*> visible;
  for (const EventListCache& event : missionEventList_) {
    const cache::EventCache& info = event.ui_cache.event_info;
    if (isLocked) {
      // While events are locked, only these two types get through.
      const bool isForNewcomers =
          info.event_type == ZunEventType::UiMissionTotal || info.event_type == ZunEventType::PanelMission;
      if (!isForNewcomers) continue;
    } else if (isArenaLocked) {
      // Reached only once events are open: until the arena is open too, events with limited pvps
      // stay hidden. An event that can't be found stays visible.
      const EventTop top = GetEventTopCacheInfoToTopID(EventCacheEx::GetTopID(info));
      if (top && !top->limited_pvps.empty()) continue;
    }
    visible.push_back(&event);
  }
  return visible;
}

bool MissionManager::IsOfHiddenEvent(int32_t missionid) const {
  // Missions of no event have 0 here; the test below makes them match nothing, so they never count
  // as hidden.
  const auto isItsEvent = [top = GetMissionIDItems(missionid).large](const EventListCache& event) {
    return top > 0 && EventCacheEx::GetTopID(event.ui_cache.event_info) == top;
  };
  // Both halves are needed: the event must be listed, and none of its entries visible. Without the
  // first, missions of an event that was never listed would count as hidden.
  return std::ranges::any_of(missionEventList_, isItsEvent) &&
         std::ranges::none_of(VisibleEvents(), [&](const EventListCache* event) { return isItsEvent(*event); });
}

const MissionManager::EventListCache* MissionManager::GetEventData(int32_t index) const {
  const auto visible = VisibleEvents();
  // A bad index, such as the -1 from ToEventIndex, gives null, which the getters built on this
  // turn into 0 or None.
  return index >= 0 && size_t(index) < visible.size() ? visible[size_t(index)] : nullptr;
}

int32_t MissionManager::GetEventMissionTopID(int32_t index) const {
  const EventListCache* event = GetEventData(index);
  return event ? EventCacheEx::GetTopID(event->ui_cache.event_info) : 0;
}

ZunEventType MissionManager::GetZunEventType(int32_t index) const {
  const EventListCache* event = GetEventData(index);
  // An entry whose event has no id above 0 counts as None, even if it carries a type.
  return event && event->ui_cache.event_info.eventid > 0 ? event->ui_cache.event_info.event_type : ZunEventType::None;
}

int64_t MissionManager::GetEventMissionEndTime(int32_t index) const {
  const EventListCache* event = GetEventData(index);
  // A negative end time is told as 0.
  return event ? std::max<int64_t>(event->ui_cache.event_info.schedule.end_time, 0) : 0;
}

int32_t MissionManager::GetEventMissionHomeIconID(int32_t index) const {
  const EventListCache* event = GetEventData(index);
  return event ? event->home_iconid : 0;
}

int64_t MissionManager::GetEventMissionEndTime(int32_t topId, MissionCategory category, bool ignoreExistence) const {
  if (category == Special1 || category == Special2) {
    // The index is the distance from Special1, so Special2 has to follow it directly in the enum
    // to reach the second cache. The top id isn't used for these two.
    const auto* special = GetSpecialMissionCache(int32_t(category) - int32_t(Special1));
    return special ? special->event_info.schedule.end_time : 0;
  }
  const EventTop top = GetEventTopCacheInfoToTopID(topId);
  // A tab without missions has no end time unless the caller asks to ignore that.
  if (!top || (!ignoreExistence && !IsExistMission(topId, category))) return 0;
  // Daily missions end with the main schedule, the other event tabs with the schedule of the event
  // itself. Categories that belong to no event give 0.
  if (category == EventDaily) return top->main_schedule.end_time;
  const bool isOfEvent = category == Event || category == EventFloodCoop_Personal || category == EventFloodCoop_Guild ||
                         MissionManagerEx::IsPanelMission(category);
  return isOfEvent ? top->schedule.end_time : 0;
}

const cache::EventSpecialMissionCache* MissionManager::GetSpecialMissionCache(int32_t index) const {
  return index >= 0 && size_t(index) < spmissionCacheList_.size() ? &spmissionCacheList_[size_t(index)] : nullptr;
}

MissionManager::EventTop MissionManager::GetEventTopCacheInfoToTopID(int32_t eventTopId, bool ignoreSchedule) {
  const EventTop top = DiffResultDataManagerGen::Current().event_top_cache().Find(eventTopId);
  // Null means either unknown or not held now; with ignoreSchedule it only means unknown.
  return top && (ignoreSchedule || EventTopCacheInfoEx::IsHeld(*top)) ? top : nullptr;
}

MissionManager::EventTop MissionManager::GetEventTopCacheInfo(int32_t missionid) {
  return GetEventTopCacheInfoToTopID(GetMissionIDItems(missionid).large);
}

bool MissionManager::isExistEventMission(int32_t topId) const {
  const Categories categories = EventMissionTabCategorys;
  constexpr size_t special = 2; // the last ones, which newcomers see too
  // Cuts from the back of the list, so the tabs for newcomers must stay its last two.
  return IsExistMission(topId,
                        TutorialManager::IsContentLock(TutorialType::Event) ? categories.last(special) : categories);
}

bool MissionManager::isShowEventMission() const {
  constexpr std::array forNewcomers{Special1, Special2, EventPanel1};
  // The lock holds back only the first half; missions in the newcomers' tabs are enough to show
  // the page even before events open.
  return (!TutorialManager::IsContentLock(TutorialType::Event) && IsHeldEvent()) || IsExistMission(0, forNewcomers);
}

bool MissionManager::IsHeldEvent() {
  return FindTop([](const auto& top) {
           // Panels, flood coops and limited pvps aren't in this list, so an event that has
           // nothing else doesn't count.
           const bool hasContent = !top.stories.empty() || !top.story_republishes.empty() || !top.raids.empty() ||
                                   !top.guild_battles.empty() || !top.ui_missions.empty() ||
                                   !top.competitions.empty() || !top.recapture_battle.empty();
           return hasContent && EventTopCacheInfoEx::IsHeld(top);
         }) != nullptr;
}

bool MissionManager::IsExistEventMissionCategory(int32_t topId, MissionCategory category) {
  // Asks what the event is made of, not what missions the player has, and does so outside its
  // schedule too.
  const EventTop top = GetEventTopCacheInfoToTopID(topId, true);
  if (!top) return false;
  const auto has = [&](ZunEventType type) {
    return std::ranges::count(top->missions, type, &cache::EventCache::event_type) > 0;
  };
  if (category == EventDaily) return has(ZunEventType::MissionDaily);
  if (category == Event) return has(ZunEventType::Mission);
  // The first special tab needs one special mission entry and the second needs two; any other
  // category ends in false.
  if (category == Special1) return !top->special_missions.empty();
  return category == Special2 && top->special_missions.size() > 1;
}

// Looks

void MissionManager::ChangeUiMissionCache(int32_t eventIndex) {
  const EventListCache* event = GetEventData(eventIndex);
  // Keeps a copy, so the look stays valid when the list of events changes. An index that shows no
  // event clears it, and the three getters below fall back to the settings.
  uimissionCache_ = event ? std::optional(event->ui_cache) : std::nullopt;
}

int32_t MissionManager::eventMissionIconID() const {
  // Answers for the event last chosen with ChangeUiMissionCache, so that has to be called first; a
  // look without an icon gets the usual one.
  return Or(uimissionCache_ ? uimissionCache_->iconid : 0, Looks().missionEventIconID);
}
int32_t MissionManager::eventMissionBGID() const {
  return Or(uimissionCache_ ? uimissionCache_->bgid : 0, Looks().missionTopBGID);
}
int32_t MissionManager::eventMissionStoryCharaID() const {
  return Or(uimissionCache_ ? uimissionCache_->charaid : 0, Looks().missionTopStoryCharaID);
}

// Looks the event up by its top id and doesn't depend on the look chosen last. If several visible
// entries share the id, the first one counts.
int32_t MissionManager::GetEventMissionIconID(int32_t topId) const {
  for (const EventListCache* event : VisibleEvents()) {
    if (EventCacheEx::GetTopID(event->ui_cache.event_info) == topId) return event->ui_cache.iconid;
  }
  return Looks().missionEventIconID;
}

int32_t MissionManager::GetEventPointIconID(int32_t eventTopId) {
  const EventTop event = GetEventTopCacheInfoToTopID(eventTopId);
  if (!event) return 0;
  // The order matters: a box gacha's own point icon goes before that of story points, which is the
  // same for all events, and the event's icon comes last.
  if (!event->box_gachas.empty()) return event->box_gachas.front().point_iconid;
  const bool isStory = !event->drop_story_event_points.empty();
  return isStory ? GlobalSettings::Current().DefaultStoryPointIconID : event->point_iconid;
}

// Passes

int32_t MissionManager::CountMissionPassCacheInfo() {
  // Either 0 or 1. The displays below count with it, so the events move up by one place when the
  // season pass expires.
  return HomeManager::IsExpiredSeasonPass(SeasonPassType::DailyMission) ? 0 : 1;
}

MissionManager::Pass MissionManager::GetMissionPassCacheInfo(int32_t index) {
  const auto& player = DiffResultDataManagerGen::Current();
  // Held against the number of cached passes, not against CountMissionPassCacheInfo, so this finds
  // a pass whether or not it has expired.
  const bool isThere = index >= 0 && index < player.mission_pass_cache().Count();
  return isThere ? player.mission_pass_cache()[index] : nullptr;
}

bool MissionManager::IsUnlockMissionPass(const Pass& pass) {
  const auto& player = DiffResultDataManagerGen::Current();
  const auto bought = pass ? player.user_purchase_item().Find(pass->purchase_itemid) : nullptr;
  // Having bought the item isn't enough: its first time limit must still be running, and a
  // purchase without a limit doesn't unlock the pass. A null pass counts as locked.
  return bought && !bought->limit_time.empty() && SvTime::Available(bought->limit_time.front());
}

bool MissionManager::IsUnlockPurchaseSlot(const proto::UserMissionInfo& mission) {
  constexpr int32_t part = 100; // a purchase opens all missions of one event
  int32_t itemId = 0;
  const auto effects = PurchaseItemEffectGroupContainer::instance();
  // Without the table of effects nothing can be matched, so the slot counts as locked.
  if (!effects) return false;
  for (const auto& group : effects->items) {
    const bool opens = std::ranges::any_of(group.container.items, [&](const PurchaseItemEffect& effect) {
      // Dropping the last two digits leaves the event's part: mission 1234567 is compared as
      // 12345.
      return effect.type == PurchaseItemEffectType::Mission && effect.type_targetid == mission.missionid / part;
    });
    if (opens) itemId = group.key;
  }
  return DiffResultDataManagerGen::Current().user_purchase_item().Find(itemId) != nullptr;
}

// Displays and tabs

int32_t MissionManager::ToMissionPassIndex(int32_t display) const {
  // Display 0 is the page of normal missions; a pass, if there is one, follows at 1, and then the
  // events.
  const int32_t index = display - 1;
  return index >= 0 && index < CountMissionPassCacheInfo() ? index : -1;
}

int32_t MissionManager::ToEventIndex(int32_t display) const {
  // With a pass, display 2 is event 0; without one, display 1 is. The normal page and the pass
  // fall below 0 and give -1.
  const int32_t index = display - 1 - CountMissionPassCacheInfo();
  return index >= 0 && index < missionEventCount() ? index : -1;
}

// The way back from GetDisplayId: it finds where an id stands now, after passes or events may have
// come or gone.
int32_t MissionManager::FindDisplay(int32_t id) const {
  const int32_t passes = CountMissionPassCacheInfo();
  // The pass stands at 1. When there is none, passes is 0, which leads to the normal page.
  if (id == 0 || id == PassId) return id == PassId ? passes : 0;
  const auto events = VisibleEvents();
  const auto event =
      std::ranges::find_if(events, [id](const auto* entry) { return entry->ui_cache.event_info.eventid == id; });
  // With a pass, the third event has index 2 and gives 1 + 1 + 2 = 4. An event no longer visible
  // leads back to the normal page.
  return event != events.end() ? 1 + passes + int32_t(event - events.begin()) : 0;
}

int32_t MissionManager::GetDisplayId(int32_t display) const {
  if (ToMissionPassIndex(display) >= 0) return PassId;
  const EventListCache* event = GetEventData(ToEventIndex(display));
  // For display 0, ToEventIndex gives -1, so no event is found and the id is 0, which FindDisplay
  // takes back to display 0.
  return event ? event->ui_cache.event_info.eventid : 0;
}

MissionCategory MissionManager::GetToMissionCategory() const {
  // Two rounds over the same tabs: one with something to collect wins over an earlier one that
  // merely has missions. A single loop testing both would stop too soon.
  for (const MissionCategory category : MissionTabCategorys) {
    if (GetClearCount(0, category) > 0) return category;
  }
  for (const MissionCategory category : MissionTabCategorys) {
    if (IsExistMission(0, category)) return category;
  }
  return Beginner;
}

MissionCategory MissionManager::GetToEventMissionCategory(int32_t topId, TabChoice choice) const {
  // The order is the preference within each round. Panel tabs aren't among them, so this never
  // leads to a panel.
  constexpr std::array tabs{EventDaily, Event, Special1, Special2, EventFloodCoop_Personal, EventFloodCoop_Guild};
  const auto first = [&](auto condition) {
    const auto found = std::ranges::find_if(tabs, condition);
    return found != tabs.end() ? *found : None;
  };
  MissionCategory tab = first([&](MissionCategory category) { return GetClearCount(topId, category) > 0; });
  // Each further round runs only if the earlier ones found nothing and the caller asked for it;
  // None marks that nothing was found.
  if (tab == None && choice.checkExistence) {
    tab = first([&](MissionCategory category) { return IsExistMission(topId, category); });
  }
  if (tab == None && choice.checkAllReceived) {
    // Takes the first tab where something is still left to receive.
    tab = first([&](MissionCategory category) { return !IsAllReceivedMission(topId, category); });
  }
  return tab == None ? EventDaily : tab;
}

// Badges

std::string MissionManager::GetClearCountText(int32_t count) {
  // 99 is still written out; from 100 on it reads "99+", which keeps the text within three
  // characters.
  return count < 100 ? std::to_string(count) : "99+";
}

void MissionManager::SetBadge(const Badge& badge, int32_t receivable, int32_t open) {
  // The text is changed only when it will be seen; otherwise the hidden badge keeps its old
  // number.
  if (receivable > 0) SetText(badge.count, GetClearCountText(receivable));
  Show(badge.receivable, receivable > 0);
  // The two marks exclude each other: open missions show only when nothing can be received.
  Show(badge.open, receivable <= 0 && open > 0);
}

void MissionManager::SetBadge(const Badge& badge) {
  // Before the manager exists, the badge is left as it is, not cleared.
  if (!isValid()) return;
  const MissionManager& missions = *instance();
  const auto openOf = [&](int32_t topId, MissionCategory category) {
    return int32_t(missions.GetMissionInfos(topId, category, MissionState::Open).size());
  };
  // Everything receivable is counted, but open missions only from the daily tabs.
  int32_t receivable = missions.GetNormalClearCount(), open = openOf(0, Daily);
  const bool isLocked = TutorialManager::IsContentLock(TutorialType::Event);
  for (int32_t i = 0; i < missions.missionEventCount(); i++) {
    const int32_t top = missions.GetEventMissionTopID(i);
    // Panels are counted before the lock is checked, because newcomers see them while the other
    // event missions are still closed.
    receivable += missions.GetPanelMissionClearCount(top);
    if (isLocked) continue;
    receivable += missions.GetEventClearCount(top);
    open += openOf(top, EventDaily);
  }
  SetBadge(badge, receivable, open);
}

void MissionManager::SetBadgeEvent(int32_t topId, const Badge& badge) {
  if (!isValid()) return;
  // Two zeros hide both marks, so a badge shown earlier doesn't stay when events are locked.
  if (TutorialManager::IsContentLock(TutorialType::Event)) return SetBadge(badge, 0, 0);
  const MissionManager& missions = *instance();
  SetBadge(badge, missions.GetEventClearCount(topId),
           int32_t(missions.GetMissionInfos(topId, EventDaily, MissionState::Open).size()));
}
