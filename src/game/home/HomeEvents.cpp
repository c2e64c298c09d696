/*
 * Fills HomeManager's lists of events from the cached event tops of the player's data. For the
 * main list EventsOfTop turns each top into entries by the kinds of event it holds, Sort orders
 * them, and the banners by event top are filled from the sorted result. Carnivals and the events
 * to be told of have lists of their own, built from the same tops. Each update empties its list
 * first, so entries don't pile up over repeated calls.
 */
#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "game/events/EventInformationSchedule.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/HomeManager.h"
#include "game/quests/QuestUtility.h"
#include "game/tutorials/TutorialManager.h"

// Which events run, for the banners of home and for the menus.

namespace {

using EventData = HomeManager::EventData;
using EventTop = proto::EventTopCacheInfo;
using Event = cache::EventCache;

// Lets AddFirstRunning treat plain events like caches that hold theirs in event_info; for an Event
// this overload wins over the template below.
const Event& EventOf(const Event& event) {
  return event;
}
const Event& EventOf(const auto& cache) {
  return cache.event_info;
}

template <class Action>
void ForEachEventTop(Action action) {
  for (const auto& top : DiffResultDataManagerGen::Current().event_top_cache()) action(top);
}

// Collects what one event top has running.
class EventsOfTop {
 public:
  // Both references are kept, not copied, so the object mustn't outlive the top or the list.
  EventsOfTop(const std::shared_ptr<EventTop>& top, std::vector<EventData>& found) : top_(top), found_(found) {}

  void Collect() {
    const bool isHeld = EventTopCacheInfoEx::IsHeld(*top_);
    // A top with any boosts adds at most its story event points, and those only while it is held;
    // trailers, battles and the rest are skipped.
    if (!top_->battle_boosts.empty() || !top_->coop_boosts.empty() || !top_->raid_boosts.empty()) {
      if (isHeld) AddPoints();
      return;
    }
    // These two check the schedules themselves and may add entries for a top that isn't held yet.
    AddTrailer();
    AddBattles();
    if (isHeld) AddHeld();
  }

 private:
  void Add(const std::optional<Event>& event, bool isTrailer = false) {
    // The entry carries the main schedule of the top, not that of the event.
    found_.push_back({top_, event, top_->main_schedule, true, isTrailer});
  }
  void AddPoints() {
    for (const auto& point : top_->drop_story_event_points) Add(point.event_info);
  }

  void AddTrailer() {
    for (const auto& trailer : top_->trailers) {
      const auto& schedule = trailer.event_info.schedule;
      const bool isTrailer = ScheduleSimpleEx::HasPeriod(schedule) && ScheduleSimpleEx::Available(schedule);
      // At most one trailer is added, as the return ends the loop. One whose own period runs is
      // marked as trailer; otherwise it is added unmarked if the top's schedule runs.
      if (isTrailer || ScheduleSimpleEx::Available(top_->schedule)) return Add(trailer.event_info, isTrailer);
    }
  }

  void AddBattles() {
    const bool isNotice = EventTopCacheInfoEx::IsNotice(*top_),
               isAvailable = ScheduleSimpleEx::Available(top_->schedule);
    if (!top_->competitions.empty()) {
      if (!isAvailable && !ScheduleSimpleEx::Available(top_->main_schedule)) return;
      // The first competition with a period is taken, whether or not that period runs now.
      const auto first = std::ranges::find_if(
          top_->competitions, [](const Event& event) { return ScheduleSimpleEx::HasPeriod(event.schedule); });
      if (first != top_->competitions.end()) Add(*first, isNotice);
    } else if (!top_->flood_coops.empty()) {
      if (isAvailable) Add(top_->flood_coops[0].event_info, isNotice);
    } else if (!top_->limited_pvps.empty() && isAvailable && !TutorialManager::IsContentLock(TutorialType::Arena)) {
      Add(top_->limited_pvps[0].event_info, isNotice);
      // Has to follow Add, as it puts the schedule of the limited PvP into the entry just
      // appended.
      if (const auto status = QuestUtility::GetLimitedPvpSchedule(*top_); status.schedule) {
        found_.back().schedule = *status.schedule;
      }
    }
  }

  void AddHeld() {
    // The first kind that matches decides. If the top has stories but none runs, nothing is added
    // and the raids or guild battles aren't tried. With flood co-ops the stories are passed over
    // and the later kinds get their turn.
    if (!top_->stories.empty() && top_->flood_coops.empty()) {
      AddFirstRunning(top_->stories);
    } else if (!top_->story_republishes.empty()) {
      AddFirstRunning(top_->story_republishes);
    } else if (!top_->recapture_battle.empty()) {
      if (ScheduleSimpleEx::Available(top_->schedule)) Add(top_->recapture_battle[0].event_info);
    } else if (!top_->raids.empty()) {
      AddFirstRunning(top_->raids);
    } else if (!top_->guild_battles.empty()) {
      AddFirstRunning(top_->guild_battles);
    } else if (!top_->worlds.empty()) {
      // Worlds give one entry each without an event, so three worlds make three entries that
      // differ in nothing.
      for (size_t i = 0; i < top_->worlds.size(); i++) Add(std::nullopt);
    } else {
      AddPoints();
    }
  }

  void AddFirstRunning(const auto& caches) {
    const auto isRunning = [](const auto& cache) {
      const auto& schedule = EventOf(cache).schedule;
      return ScheduleSimpleEx::HasPeriod(schedule) && ScheduleSimpleEx::Available(schedule);
    };
    const auto first = std::ranges::find_if(caches, isRunning);
    if (first != caches.end()) Add(EventOf(*first));
  }

  const std::shared_ptr<EventTop>& top_;
  std::vector<EventData>& found_;
};

// More important ones first, then by their ids; what runs now before what doesn't.
void Sort(std::vector<EventData>& events) {
  const auto keyOf = [now = SvTime::Now()](const EventData& data) {
    const bool runs = SvTime::Available(data.schedule.start_time, data.schedule.end_time);
    // Smaller keys come first: sort_order 5 becomes -5 and goes before 3, which becomes -3.
    // Entries without an event count as id 0, and !runs is false, thus smaller, for what runs now.
    // The start time settles what is left.
    return std::tuple(-data.eventTopInfo->sort_order, data.eventInfo ? data.eventInfo->eventid : 0, !runs,
                      data.schedule.start_time);
  };
  std::ranges::stable_sort(events, {}, keyOf);
}

} // namespace

void HomeManager::UpdateEventList() {
  eventDatas.clear();
  homeBannerEventDatas.Clear();
  ForEachEventTop([this](const std::shared_ptr<EventTop>& top) { EventsOfTop(top, eventDatas).Collect(); });
  Sort(eventDatas);
  // Runs after Sort, so that of several entries with the same event top the most important is
  // added first.
  for (const EventData& data : eventDatas) homeBannerEventDatas.Add(data.eventTopInfo->event_topid, data);
}

void HomeManager::UpdateEventCarnivalsList() {
  eventCarnivalsDatas.clear();
  ForEachEventTop([this](const std::shared_ptr<EventTop>& top) {
    if (!EventTopCacheInfoEx::IsHeld(*top)) return;
    for (size_t i = 0; i < top->event_carnivals.size(); i++) {
      // One entry for each carnival, none of which names its event.
      eventCarnivalsDatas.push_back({top, std::nullopt, top->main_schedule});
    }
  });
  Sort(eventCarnivalsDatas);
}

engine::TimeSpan HomeManager::GetEventCarnivalsRemainingTime() const {
  int64_t end = 0;
  // The latest end among the tops counts, by their schedule and not the main one. With an empty
  // list the end stays 0 and the time returned is zero.
  for (const EventData& data : eventCarnivalsDatas) end = std::max<int64_t>(end, data.eventTopInfo->schedule.end_time);
  engine::TimeSpan remain{};
  if (end > 0) SvTime::Remain(end, remain);
  return remain;
}

void HomeManager::CreateEventInformationList() {
  eventInformations.clear();
  ForEachEventTop([this](const std::shared_ptr<EventTop>& top) {
    // Forgetting comes before the question whether the top is due.
    EventInformationSchedule::ForgetIfOver(*top);
    if (EventInformationSchedule::IsDue(*top)) eventInformations.push_back(top);
  });
  // What ends soonest comes first.
  std::ranges::stable_sort(eventInformations, {}, [](const auto& top) { return top->main_schedule.end_time; });
}
