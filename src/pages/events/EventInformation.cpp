/*
 * Fills the announcement of one event and leads the player on to it. The event's record is fetched
 * into eventTopCache_ before the page is filled; without it the page stays as the scene has it,
 * and "ToEvent" is taken but does nothing. UpdateInfo works out kind, stage and day once, hides
 * what may be left on, and hands the three to helpers that show what fits. GoToEvent picks the way
 * by the same kind, and the two story kinds first ask whether the event is still open.
 */
#include "pages/events/EventInformation.h"

#include <algorithm>

#include "core/collections/ItemAt.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/guild/GuildManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/QuestUtility.h"
#include "game/rewards/RewardManager.h"
#include "game/story/StoryManager.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/MultiShift.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageManager.h"

DESCRIPTION_OF(EventInformation::EventFloodCoop, go_OpenSeasons, go_LastDay, go_ScheduleRoot, txt_ScheduleLabel,
               txt_Schedule, txt_SeasonScheduleLabel, txt_SeasonSchedule)
DESCRIPTION_OF(EventInformation::LimitedPvp, txt_Phase, txt_Round, go_NormalRoundRoot, go_FinalRoundRoot,
               go_OffenseState, go_OffenseMessage, go_DeffenceState, go_DeffenceMessage)
COMPONENT_FIELDS(EventInformation, img_Banner, cmp_CharaImage, go_EventStatus01, go_EventStatus02, go_EventStatus03,
                 go_EventStatus04, go_Now, go_Middle, go_Last, txt_Day1, txt_Day2, txt_Day4, img_EventName1,
                 img_EventName2, img_EventName3, img_EventName4, img_ScheduleBase, img_ScheduleBase2, img_InnerBase,
                 txt_Schedule, txt_Schedule2, txt_GuildTournamentMessage, txt_BossName, img_BossElement, elementIcon,
                 go_EventBase, eventNameIcon, charaColor, scheduleColor, innerColor, eventFloodCoop, limitedPvp)

namespace {

using Stage = EventInformationScheduleType;

// The format is a row of the text group: 1 for a plain period, while the guild tournament passes 3
// and 4 for its boss and rest times. Row 2 is handed over every time.
std::string PeriodText(const cache::ScheduleSimple& schedule, int32_t format = 1) {
  return ScheduleSimpleEx::ToString(schedule, Words("event_information_schedule", format),
                                    Words("event_information_schedule", 2));
}

// One day of an event, counted from 0: the game day, but the first begins with the event.
cache::ScheduleSimple DayOf(const cache::ScheduleSimple& event, int32_t day) {
  // Only the date is kept, read in Japan time, so that whole days are added to midnight and not to
  // the hour at which the event happens to start.
  const engine::DateTime first = UnixTime::FromUnixTimeToJapan(event.start_time).Date();
  // The moment the game day changes, so many days after the first date. If the change hour is 4
  // and the event starts on the 10th at 15:00, change(1) is the 11th at 4:00.
  const auto change = [first](int32_t days) {
    const auto time = first + std::chrono::days(days) + std::chrono::hours(SvTime::GetDateChangeHour());
    return UnixTime::ToUnixTime(UnixTime::FromJapanToUnixDateTime(time));
  };
  constexpr int64_t minute = 60;
  // A day ends one minute before the next begins, but never after the event. With a change hour of
  // 4 and an event from the 10th 15:00 to the 13th 14:59, day 0 runs to the 11th 3:59, day 1 from
  // the 11th 4:00 to the 12th 3:59, and day 3 is cut from the 14th 3:59 to the 13th 14:59.
  return {.start_time = day < 1 ? event.start_time : change(day),
          .end_time = std::min(change(day + 1) - minute, event.end_time)};
}

// Some look alike.
EventStoryType PanelOf(EventStoryType type) {
  using enum EventStoryType;
  // Both parts of the guild tournament share the raid's panel, so code that fills that panel has
  // to ask for PanelOf(type) and not for the type itself.
  if (type == GuildPreliminary || type == GuildLeague) return GuildRaid;
  // These three borrow the story's panel. Any other kind picks its own entry of go_EventBase, so
  // that list has to follow the order of the enum.
  return type == None || type == World || type == Auction ? Story : type;
}

} // namespace

void EventInformation::EventFloodCoop::Clear() const {
  for (const auto& season : go_OpenSeasons) Hide(season);
  Hide(go_LastDay);
  Hide(go_ScheduleRoot);
}

// ShowLimitedPvp only turns parts on, so both sides and both round layouts have to be off before
// it runs.
void EventInformation::LimitedPvp::Clear() const {
  Hide(txt_Phase);
  Hide(txt_Round);
  for (const auto& part : {go_NormalRoundRoot, go_FinalRoundRoot, go_OffenseState, go_OffenseMessage, go_DeffenceState,
                           go_DeffenceMessage}) {
    Hide(part);
  }
}

engine::Task<> EventInformation::OnPretreat(PageEvent& ev) {
  // The page shares ownership of the record, so it can go on reading it whatever happens to the
  // player's data meanwhile.
  eventTopCache_ = DiffResultDataManagerGen::Current().event_top_cache().Find(ev.id);
  return {};
}

engine::Task<> EventInformation::OnInitialize(PageEvent&) {
  if (eventTopCache_) UpdateInfo();
  return {};
}

// What it shows

void EventInformation::UpdateInfo() {
  const proto::EventTopCacheInfo& top = *eventTopCache_;
  // A home_iconid of 0 or less means that none is set: with 0 and an event_topid of 120, the
  // banner is number 120.
  const int32_t banner = top.home_iconid > 0 ? top.home_iconid : top.event_topid;
  ShowPicture(img_Banner, AssetPath(LoadSupportUtility::GetEventBigBanner(banner)));
  // Has to come before the helpers below, since a panel or badge of another kind that is still on
  // would otherwise stay beside the right one.
  Reset();
  const EventStoryType type = EventTopCacheInfoEx::GetEventStoryType(&top);
  // The same news is drawn and at the end handed to SetTold, so both go by one stage even if the
  // day changes in between.
  const EventInformationSchedule::News news = EventInformationSchedule::Today(top);
  // Counts from 0; the helpers add 1 where they print it or compare it with the server's days.
  const int32_t day = ScheduleSimpleEx::GetNowDays(top.main_schedule);
  ShowKind(type);
  ShowSchedule(type, day);
  ShowPanel(type, day);
  // These two tell how far they are in parts of their own, so the shared badges of ShowStatus stay
  // hidden for them.
  if (type == EventStoryType::LimitedPvp) {
    ShowLimitedPvp();
  } else if (type == EventStoryType::EventFloodCoop) {
    ShowFloodCoop(news.stage);
  } else {
    ShowStatus(news.stage, day, EventInformationSchedule::SettingOf(type).everyday);
  }
  EventInformationSchedule::SetTold(top, news);
}

// Hides what later steps only turn on. The schedule frames are left out because ShowSchedule sets
// them both ways, and so are go_Now, go_Middle and go_Last, which ShowStatus sets whenever it
// shows go_EventStatus03.
void EventInformation::Reset() const {
  for (const auto& panel : go_EventBase) Hide(panel);
  for (const auto& status : {go_EventStatus01, go_EventStatus02, go_EventStatus03, go_EventStatus04}) Hide(status);
  eventFloodCoop.Clear();
  limitedPvp.Clear();
}

// The colours and name pictures are lists with one entry for each kind, so a new kind needs its
// entry in all of them, at the place of its enum value.
void EventInformation::ShowKind(EventStoryType type) {
  for (const auto& shadow : cmp_CharaImage) {
    if (shadow) shadow->SetBaseColor(engine::Color32(ItemAt(charaColor, type)));
  }
  img_ScheduleBase->SetColor(ItemAt(scheduleColor, type));
  img_InnerBase->SetColor(ItemAt(innerColor, type));
  for (const auto& name : {img_EventName1, img_EventName2, img_EventName3, img_EventName4}) {
    SetSprite(name, ItemAt(eventNameIcon, type));
  }
}

void EventInformation::ShowSchedule(EventStoryType type, int32_t day) const {
  using namespace EventTopCacheInfoEx;
  const proto::EventTopCacheInfo& top = *eventTopCache_;
  const bool isTournament = type == EventStoryType::GuildPreliminary || type == EventStoryType::GuildLeague;
  Show(img_ScheduleBase, type != EventStoryType::EventFloodCoop); // it tells them in its own panel
  Show(img_ScheduleBase2, isTournament);
  if (isTournament) {
    SetText(txt_Schedule, PeriodText(GetGuildBattleBossSchedule(top, 0), 3));
    SetText(txt_Schedule2, PeriodText(GetGuildBattleRestSchedule(top, 0), 4));
  } else if (type == EventStoryType::GuildRaid) {
    // A raid tells the hours of today only, not those of the whole event.
    SetText(txt_Schedule, PeriodText(DayOf(top.main_schedule, day)));
  } else if (type == EventStoryType::LimitedPvp) {
    // When no schedule is current, the period of the whole event stands in.
    SetText(txt_Schedule, PeriodText(GetLimitedPvpNowSchedule(top).value_or(top.main_schedule)));
  } else {
    SetText(txt_Schedule, PeriodText(top.main_schedule));
  }
}

void EventInformation::ShowPanel(EventStoryType type, int32_t day) const {
  Show(ItemAt(go_EventBase, PanelOf(type)));
  // Only the raid's panel has more to fill in. Asking PanelOf again lets the preliminary and the
  // league through as well.
  if (PanelOf(type) != EventStoryType::GuildRaid) return;
  ShowTournament(type, day);
  ShowBoss(day);
}

void EventInformation::ShowTournament(EventStoryType type, int32_t day) const {
  constexpr std::string_view group = "event_information_guild_tournament";
  const int32_t daysLeft = ScheduleSimpleEx::GetTotalDays(eventTopCache_->main_schedule) - day;
  Show(txt_GuildTournamentMessage, type != EventStoryType::GuildRaid);
  // The preliminary has one text for all its days. Otherwise the days left decide: if GetTotalDays
  // gives 4, day 4 leaves 0 and takes row 4, day 3 leaves 1 and takes row 3, and day 1 takes row 2
  // with the number 2. A plain raid gets a text too, but it is hidden.
  SetText(txt_GuildTournamentMessage, type == EventStoryType::GuildPreliminary ? Words(group, 1)
                                      : daysLeft == 0                          ? Words(group, 4)
                                      : daysLeft == 1                          ? Words(group, 3)
                                                                               : Words(group, 2, day + 1));
}

// Whom the guilds fight today.
void EventInformation::ShowBoss(int32_t day) const {
  const auto& battles = eventTopCache_->guild_battles;
  if (battles.empty() || battles[0].boss_schedules.empty()) return;
  const auto& days = battles[0].boss_schedules;
  // The server counts days from 1, so day 0 looks for the entry with day 1. Entries without a card
  // are passed over, which is what makes boss_cardids[0] valid further down.
  const auto today =
      std::ranges::find_if(days, [day](const auto& boss) { return boss.day == day + 1 && !boss.boss_cardids.empty(); });
  // Emptied before the search, so that the early returns below leave no name or element of another
  // boss.
  Hide(img_BossElement);
  SetText(txt_BossName, "");
  if (today == days.end()) return;
  // Several bosses have no single name or element, so a general phrase takes their place and the
  // element stays hidden.
  if (today->boss_cardids.size() > 1) {
    return SetText(txt_BossName, Words("event_information", today->type == ScheduleBossType::Choice ? 2 : 1));
  }
  const int32_t cardid = today->boss_cardids[0];
  const auto card = BattleCardContainer::Find(cardid);
  // The element is read from the card, so a card that the table doesn't know leaves both name and
  // element empty.
  if (!card) return;
  SetText(txt_BossName,
          RewardManager::instance()->GetRewardName(cache::RewardSimple{.type = RewardType::BattleCard, .id = cardid}));
  SetSprite(img_BossElement, ItemAt(elementIcon, card->element));
  Show(img_BossElement);
}

void EventInformation::ShowLimitedPvp() const {
  using enum EventLimitedPvpScheduleType;
  constexpr std::string_view group = "event_information_limited_pvp";
  const auto now = EventTopCacheInfoEx::GetLimitedPvpNowScheduleInfo(*eventTopCache_, true);
  const bool isSummary = now.sched_type == Summary;
  if (now.sched_type != None) {
    // A battle is offence, and so is the summary of the last phase; a summary of an earlier phase,
    // like the other types, shows the defence pair.
    const bool isOffence = now.sched_type == Battle || (isSummary && now.is_last_phase);
    Show(isOffence ? limitedPvp.go_OffenseState : limitedPvp.go_DeffenceState);
    Show(isOffence ? limitedPvp.go_OffenseMessage : limitedPvp.go_DeffenceMessage);
  }
  Show(limitedPvp.txt_Round);
  // The last phase has a fixed text instead of numbers, so txt_Phase stays hidden, as Reset left
  // it.
  if (now.is_last_phase) {
    Show(limitedPvp.go_FinalRoundRoot);
    return SetText(limitedPvp.txt_Round, Words(group, 3));
  }
  Show(limitedPvp.go_NormalRoundRoot);
  Show(limitedPvp.txt_Phase);
  SetText(limitedPvp.txt_Phase, Words(group, 1, now.phase + 1));
  // The flag adds 0 or 1: with round 2 the text gets 2 during a battle and 3 in the summary. The
  // phase above counts from 0 and is always raised by 1.
  SetText(limitedPvp.txt_Round, Words(group, 2, now.round + isSummary)); // that round is over
}

void EventInformation::ShowFloodCoop(Stage stage) const {
  const proto::EventTopCacheInfo& top = *eventTopCache_;
  const int32_t season = EventTopCacheInfoEx::GetEventFloodCoopCurrentSeason(top);
  const auto period = EventTopCacheInfoEx::GetFloodCoopSeasonSchedule(top, season); // none between two seasons
  Show(eventFloodCoop.go_ScheduleRoot);
  SetText(eventFloodCoop.txt_ScheduleLabel, Words("event_information", 3));
  SetText(eventFloodCoop.txt_Schedule, PeriodText(top.main_schedule));
  // Without a season's period both season texts are emptied, and the event's own period stands
  // alone.
  SetText(eventFloodCoop.txt_SeasonScheduleLabel, period ? Words("event_information", 4, season) : "");
  SetText(eventFloodCoop.txt_SeasonSchedule, period ? PeriodText(*period) : "");
  // The last day goes before the season's badge, so the two never show together.
  if (stage == Stage::Last) {
    Show(eventFloodCoop.go_LastDay);
  } else if (stage != Stage::None) {
    // Seasons count from 1 and the list from 0, so season 2 takes entry 1.
    Show(ItemAt(eventFloodCoop.go_OpenSeasons, season - 1));
  }
}

void EventInformation::ShowStatus(Stage stage, int32_t day, bool isDaily) const {
  const bool isFirstHalf = stage == Stage::Open, isLastDay = stage == Stage::Last;
  if (stage == Stage::CountDown) {
    Show(go_EventStatus04);
    // Today counts among the days left: if GetTotalDays gives 4, day 2 shows 3.
    SetNumber(txt_Day4, ScheduleSimpleEx::GetTotalDays(eventTopCache_->main_schedule) - day + 1);
  } else if (isDaily && (isFirstHalf || isLastDay)) {
    Show(isLastDay ? go_EventStatus02 : go_EventStatus01);
    SetNumber(isLastDay ? txt_Day2 : txt_Day1, day + 1);
  } else if (stage != Stage::None) {
    // Daily events come here too in their latter half, when they show go_Middle instead of a
    // number. Each of the three parts is set on or off, so at most one is visible.
    Show(go_EventStatus03);
    Show(go_Now, isFirstHalf);
    Show(go_Middle, stage == Stage::Latter);
    Show(go_Last, isLastDay);
  }
}

// The way to the event

bool EventInformation::OnEvent(PageEvent& ev) {
  if (ev.name != "ToEvent") return Page::OnEvent(ev);
  if (eventTopCache_) GoToEvent();
  return true;
}

void EventInformation::GoToEvent() {
  using enum EventStoryType;
  const int32_t id = eventTopCache_->event_topid;
  PageContextBase& pages = *PageManager::instance()->mainContext;
  const PageEvent::Var ev = PageEvent::Make();
  switch (EventTopCacheInfoEx::GetEventStoryType(eventTopCache_.get())) {
    case Story:
      return GoToStories();
    case StoryEventPoint:
      if (IsToBeSeen()) wayOn_.To("QuestSelectTop", {});
      return;
    case EventFloodCoop:
      ev->id = id;
      // Going back leads through the quest selection to home, and not to this announcement.
      ev->wayBack = {"HomeTop", "QuestSelectTop"};
      return pages.Change("EventFloodCoopTop", ev.obj());
    case PanelMission:
      return PostEvent("ToMission", MissionManager::MakePageEventID(id, MissionCategory::EventPanel1));
    case RecaptureBattle:
      return Guilds().ChangeRecaptureBattleTop();
    case LimitedPvp:
      ev->id = id;
      return pages.Change("LimitedPvpTop", ev.obj());
    default: // the others have no door here
      return;
  }
}

// The server opens them when the player first goes there.
void EventInformation::GoToStories() {
  const int32_t id = eventTopCache_->event_topid;
  StoryManager::instance()->GetEventStoryTopSend(
      id,
      {this,
       [this, id] {
         // Asked only once the reply is there, since the event may have closed while the request
         // was on its way.
         if (!IsToBeSeen()) return;
         wayOn_.To("QuestSelectTop", {{.eventName = "ToEvent"}, {.eventName = "ToEventChapter", .eventID = id}});
       }},
      ShowRefusal());
}

bool EventInformation::IsToBeSeen() const {
  // The test goes by schedule, while the page prints main_schedule; they are separate fields, and
  // changing one doesn't change the other.
  return QuestUtility::IsAvailablePublishSchedule(eventTopCache_->schedule, {}, true);
}

engine::Task<> EventInformation::OnFinalize(PageEvent&) {
  wayOn_.OnFinalize();
  return {};
}
