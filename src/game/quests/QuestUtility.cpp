/*
 * Works out from the event tops in the player's data what can be played, is announced or can still
 * be seen, and when. Most lookups go from an event top id through FindTop to schedules derived
 * from that one event. Limited PvP has a path of its own, because its end comes from the last
 * battle of its last phase. The schedules can then be given to the availability checks, which run
 * the failure callback and may show a message. Nothing is stored here between calls.
 */
#include "game/quests/QuestUtility.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/ItemTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "game/arena/CompetitionUtility.h"
#include "game/missions/CampaignManager.h"
#include "game/story/StoryUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "ui/navigation/PageManager.h"

namespace QuestUtility {
namespace {

std::shared_ptr<EventTop> FindTop(int32_t event_topid) {
  return DiffResultDataManagerGen::Current().event_top_cache().Find(event_topid);
}

// Null stands both for an unknown event and for one without that content, so callers need a single
// check.
std::shared_ptr<EventTop> FindTop(int32_t event_topid, ContentType type) {
  const auto top = FindTop(event_topid);
  return top && HasContent(*top, type) ? top : nullptr;
}

// The notice fills the gap before play. An event that is opened on day 1 and played from day 3 is
// announced from day 1 to day 3.
Schedule NoticeOf(const EventTop& top, const Schedule& main) {
  return {.start_time = top.schedule.start_time, .end_time = main.start_time};
}

SessionStatus StatusOf(const EventTop& top) {
  SessionStatus status{.schedule = {}, .notice = NoticeOf(top, top.main_schedule)};
  status.isNotice = EventTopCacheInfoEx::IsNotice(top);
  // During the notice the main schedule is given although it hasn't begun, so a check against it
  // still fails. When play is over but the pages remain open, the whole schedule takes its place.
  // Otherwise `schedule` stays empty, while `notice` is filled in any case.
  if (status.isNotice || EventTopCacheInfoEx::IsOpen(top)) {
    status.schedule = top.main_schedule;
  } else if (EventTopCacheInfoEx::IsAvailable(top)) {
    status.schedule = top.schedule;
  }
  return status;
}

SessionStatus FirstStatus(ContentType type) {
  SessionStatus status;
  for (const auto& top : DiffResultDataManagerGen::Current().event_top_cache()) {
    if (HasContent(*top, type)) status = StatusOf(*top);
    // An event without a schedule doesn't end the search, but its status is kept until another
    // event with that content replaces it. When none has a schedule, the result is the status of
    // the last one that holds the content.
    if (status.schedule) break;
  }
  return status;
}

using PvpEntry = cache::EventLimitedPvpTypeScheduleInfoCache;

bool IsBattle(const PvpEntry& entry) {
  return entry.sched_type == EventLimitedPvpScheduleType::Battle;
}

// Null without phases or without a battle in the last one. The pointer leads into `phases`, so it
// must not outlive them.
const PvpEntry* FindFinalBattle(const LimitedPvpPhases& phases) {
  if (phases.empty()) return nullptr;
  const auto& entries = phases.back().type_schedules;
  const auto found = std::ranges::find_if(
      entries, [&](const PvpEntry& entry) { return IsBattle(entry) && IsLimitedPvpFinalRound(entry.day, phases); });
  return found == entries.end() ? nullptr : &*found;
}

const std::string& Caution(int32_t entry) {
  return Words("event_deadline_caution", entry);
}

bool IsAvailable(const std::optional<Schedule>& schedule, const Done& failure, const std::string& message, bool is_stay,
                 const Done& closed) {
  if (schedule && ScheduleSimpleEx::Available(*schedule)) return true;
  // A missing schedule counts as closed. The callback runs before any page opens, and an empty
  // message ends it here: the player is neither told nor sent home. `closed` is used only when the
  // player stays.
  failure();
  if (message.empty()) return false;
  PageManager& pages = *PageManager::instance();
  is_stay ? pages.OpenSystemMessage(message, closed) : pages.OpenSystemMessageAndChangeHomeTop(message);
  return false;
}

} // namespace

bool HasContent(const EventTop& top, ContentType type) {
  switch (type) {
    // Both story types share one test, in which republished stories count like new ones.
    case ContentType::StoryEvent:
    case ContentType::EventQuest:
      return !top.stories.empty() || !top.story_republishes.empty();
    case ContentType::EventCompetition:
      return !top.competitions.empty();
    case ContentType::EventGuildBattle:
      return !top.guild_battles.empty();
    case ContentType::EventWorldStepupCount:
      return !top.worlds.empty();
    case ContentType::EventRecaptureBattle:
      return !top.recapture_battle.empty();
    case ContentType::EventFloodCoop:
      return !top.flood_coops.empty();
    case ContentType::EventLimitedPvp:
      return !top.limited_pvps.empty();
    default:
      return true;
  }
}

std::optional<ContentType> GetSelectEventTopIDContentType(int32_t event_topid) {
  using enum ContentType;
  const auto top = FindTop(event_topid);
  if (!top) return std::nullopt;
  // The order is the priority: an event with both a competition and stories gives
  // EventCompetition. StoryEvent isn't in the list, as EventQuest has the same test.
  for (const ContentType type : {EventCompetition, EventQuest, EventGuildBattle, EventWorldStepupCount,
                                 EventRecaptureBattle, EventFloodCoop, EventLimitedPvp}) {
    if (HasContent(*top, type)) return type;
  }
  return std::nullopt;
}

std::shared_ptr<EventTop> GetEventTopCacheInfoToTopID(int32_t event_topid) {
  const auto top = FindTop(event_topid);
  return top && EventTopCacheInfoEx::IsHeld(*top) ? top : nullptr;
}

// Schedules

SessionStatus CheckContentSessionStatus(ContentType type, int32_t event_topid) {
  const auto top = FindTop(event_topid, type);
  if (!top) return {};
  return type == ContentType::EventLimitedPvp ? GetLimitedPvpSchedule(*top) : StatusOf(*top);
}

SessionStatus CheckCompetitionSessionStatus() {
  return FirstStatus(ContentType::EventCompetition);
}

SessionStatus CheckRecaptureBattleStatus() {
  return FirstStatus(ContentType::EventRecaptureBattle);
}

std::optional<Schedule> GetCheckContentMainSchedule(ContentType type, int32_t event_topid) {
  const auto top = FindTop(event_topid, type);
  if (!top) return std::nullopt;
  return type == ContentType::EventLimitedPvp ? GetLimitedPvpSchedule(*top).schedule : top->main_schedule;
}

std::optional<Schedule> GetCheckContentSchedule(ContentType type, int32_t event_topid) {
  const auto top = FindTop(event_topid, type);
  if (!top) return std::nullopt;
  Schedule schedule = top->schedule;
  // GetLimitedPvpSchedule fills `schedule` on every path, which this access relies on. The start
  // remains that of the event's pages; only the end moves to that of the last battle.
  if (type == ContentType::EventLimitedPvp) schedule.end_time = GetLimitedPvpSchedule(*top).schedule->end_time;
  return schedule;
}

AvailableSchedules CheckContentSchedule(ContentType type, int32_t event_topid) {
  AvailableSchedules schedules;
  const auto top = FindTop(event_topid, type);
  if (top && EventTopCacheInfoEx::IsOpen(*top)) schedules.main = top->main_schedule;
  if (top && EventTopCacheInfoEx::IsAvailable(*top)) schedules.publish = top->schedule;
  return schedules;
}

// Limited PvP

SessionStatus GetLimitedPvpSchedule(const EventTop& top) {
  // The main schedule remains the answer when there are no phases or no final battle. Only the
  // first limited PvP of the event is looked at.
  Schedule played = top.main_schedule;
  const PvpEntry* last = top.limited_pvps.empty() ? nullptr : FindFinalBattle(top.limited_pvps[0].schedules);
  if (last) played = {.start_time = top.main_schedule.start_time, .end_time = last->end_time};
  return {.schedule = played, .isNotice = EventTopCacheInfoEx::IsNotice(top), .notice = NoticeOf(top, played)};
}

EventLimitedPvpScheduleType GetNowLimitedPvpScheduleType(const EventTop* top) {
  if (!top || top->limited_pvps.empty()) return EventLimitedPvpScheduleType::None;
  for (const auto& phase : top->limited_pvps[0].schedules) {
    for (const PvpEntry& entry : phase.type_schedules) {
      // Every entry is tested from the start of the main schedule, so only its end matters and the
      // first one that hasn't ended wins. With ends on days 2 and 4, day 3 fails the first and
      // takes the second. This needs the entries in order of their ends.
      if (ScheduleSimpleEx::Available(top->main_schedule.start_time, entry.end_time)) return entry.sched_type;
    }
  }
  return EventLimitedPvpScheduleType::None;
}

bool IsLimitedPvpFinalPahse(int32_t phase, const LimitedPvpPhases& phases) {
  // Phases count from 1, so of three phases the final one is 3, not 2.
  return !phases.empty() && phase == static_cast<int32_t>(phases.size());
}

bool IsLimitedPvpFinalRound(int32_t round, const LimitedPvpPhases& phases) {
  if (phases.empty()) return false;
  int32_t last = 0;
  for (const PvpEntry& entry : phases.back().type_schedules) {
    // The last battle in list order decides, not the highest day. Entries of other types are
    // passed over, and without a battle `last` stays 0.
    if (IsBattle(entry)) last = entry.day;
  }
  return round == last;
}

// With messages

bool IsAvailableMainSchedule(const std::optional<Schedule>& schedule, const Done& failure, bool is_message,
                             bool is_stay, const Done& closed) {
  return IsAvailable(schedule, failure, is_message ? Caution(2) : "", is_stay, closed);
}

bool IsAvailablePublishSchedule(const std::optional<Schedule>& schedule, const Done& failure, bool is_message,
                                bool is_stay) {
  return IsAvailable(schedule, failure, is_message ? Caution(0) : "", is_stay, {});
}

bool IsAvailableNoticeSchedule(const EventTop& top, bool is_message) {
  const bool isNotice = EventTopCacheInfoEx::IsNotice(top);
  if (isNotice && is_message) PageManager::instance()->OpenSystemMessage(Caution(6));
  return isNotice;
}

// Others

std::optional<LimitBreakItems> GetEventCardLimitBreakItemNum(int32_t event_topid, RewardType reward_type) {
  const auto top = FindTop(event_topid);
  if (!top || top->card_limit_breaks.empty()) return std::nullopt;
  const auto& params = top->card_limit_breaks[0].itemids;
  // Any reward type other than the first parameter means the second item. An event that lists just
  // one item then gives nothing.
  const size_t place = reward_type == RewardType::EventCardLimitBreakParam1 ? 0 : 1;
  if (place >= params.size()) return std::nullopt;
  return LimitBreakItems{ItemContainerEx::GetLimitBreakItemNum(params[place]), params[place]};
}

std::string GetQuestChapterName(int32_t story_id) {
  if (story_id < 1) return "";
  const bool isHard = StoryId::IsStoryHard(story_id) || StoryId::IsEventHard(story_id);
  // Events show 1 as their chapter, whatever their middle id is. Small ids of hard stories are
  // shifted by a constant, which is taken off again: the constant plus 3 is shown as 3.
  return Words("story_title", 6, StoryId::IsEvent(story_id) ? 1 : StoryId::MiddleId(story_id),
               StoryId::SmallId(story_id) - (isHard ? ConstGen::StoryIdGroupSHard : 0));
}

int32_t GetBookImageId(int32_t book_id) {
  const auto book = StoryBookContainer::Find(book_id);
  // A book that is missing from the table, or has no image id of at least 1, falls back to its own
  // id.
  return book && book->imageid >= 1 ? book->imageid : book_id;
}

bool HasCampaign(ContentType type, bool countsPurchases) {
  // The lock is checked first, so a running campaign doesn't count while a tutorial still bars the
  // content.
  if (TutorialManager::IsContentLock(TutorialManager::GetContentTutorialType(type))) return false;
  // The main quest is asked for twice, with the second argument false and then true, and either
  // answer is enough.
  return CampaignManager::IsCampaign(type, false, 0, countsPurchases) ||
         (type == ContentType::StoryMainQuest && CampaignManager::IsCampaign(type, true, 0, countsPurchases));
}

std::vector<ContentType> GetDrawQuestType() {
  // Co-op and arena are listed whatever is open; the open competitions follow in the order they
  // are given.
  std::vector<ContentType> types{ContentType::Coop, ContentType::Arena};
  std::ranges::copy(CompetitionUtility::GetOpenCompetition(), std::back_inserter(types));
  return types;
}

int32_t GetQuestChallengeContentIndex(ContentType type) {
  switch (type) {
    case ContentType::Coop:
      return 1;
    case ContentType::Arena:
      return 2;
    case ContentType::EventCompetition:
      return 3;
    case ContentType::TrainingCompetition:
      return 4;
    // 0 stands for every type without a place of its own.
    default:
      return 0;
  }
}

} // namespace QuestUtility
