/*
 * Decides which quest tab opens, and what it focuses on, from the page and event the player came
 * from. Resolve looks the page up in the rules table and runs its rule; a page without an entry
 * goes to OfOtherPages, which works by event name alone. Several rules fall back on the events
 * table through OfEvent. A choice whose category is None means that nothing was decided, and rules
 * test for it before trying their next source.
 */
#include "pages/quests/QuestCategories.h"

#include <algorithm>
#include <array>

#include "core/text/IsOneOf.h"
#include "data/tables/StoryId.h"

namespace {

using Choice = QuestCategories::Choice;
using From = QuestCategories::From;
using enum QuestCategory;

// Names must stay unique, since FindEvent returns the first match. Two names may share a tab, as
// ToAuction and ToCompetition do.
constexpr std::array events{
    QuestCategories::TabEvent{"ToMainStory", MainQuest, 0, ContentType::StoryMainQuest},
    QuestCategories::TabEvent{"ToGrow", Grow, QuestCategories::GrowAll, ContentType::StoryGrow},
    QuestCategories::TabEvent{"ToGrowUser", Grow, QuestCategories::GrowUserRank},
    QuestCategories::TabEvent{"ToGrowChara", Grow, QuestCategories::GrowCharaRank},
    QuestCategories::TabEvent{"ToCoop", Coop, 0, ContentType::Coop},
    QuestCategories::TabEvent{"ToAuction", Auction, 0, ContentType::EventCompetition},
    QuestCategories::TabEvent{"ToCompetition", Auction, 0, ContentType::EventCompetition},
    QuestCategories::TabEvent{"ToArena", Arena, 0, ContentType::Arena},
    QuestCategories::TabEvent{"ToEvent", Event},
    QuestCategories::TabEvent{"ToSelectEvent", Event, QuestCategories::SelectedEvent, {}, true},
    QuestCategories::TabEvent{"ToSelectEventFloodCoop", Event, 0, {}, true},
    QuestCategories::TabEvent{"ToTower", Tower, 0, ContentType::StoryTower},
    QuestCategories::TabEvent{"ToSelectCampaignMain", MainQuest},
    QuestCategories::TabEvent{"ToSelectCampaignMulti", Coop},
    QuestCategories::TabEvent{"ToSelectCampaingEvent", Event},
    QuestCategories::TabEvent{"ToSelectMultiRscueRoomList", Coop},
};

// An unknown name gives an empty choice.
Choice OfEvent(std::string_view name) {
  const QuestCategories::TabEvent* event = QuestCategories::FindEvent(name);
  return event ? Choice{event->category, event->focusId} : Choice();
}

Choice OfMenus(const From& from) {
  if (from.event == "ToSelectEvent") {
    // Either id is enough: with id 0 and selectEventId 7 the selected event opens. With both at 0
    // it is the flood co-op event.
    const bool isChosen = from.id >= 1 || from.selectEventId >= 1;
    return {Event, isChosen ? QuestCategories::SelectedEvent : QuestCategories::FloodCoopEvent, true, from.id};
  }
  return OfEvent(from.event);
}

// The names checked here win over the events table. ToSelectEvent focuses on from.id, where
// OfMenus uses SelectedEvent.
Choice OfOtherPages(const From& from) {
  if (from.event == "ToSelectMainStory") return {MainQuest, from.id};
  if (from.event == "ToGrowUserRank") return {Grow, QuestCategories::GrowUserRank};
  if (from.event == "ToGrowCharaRank") return {Grow, QuestCategories::GrowCharaRank};
  if (from.event == "ToEventTop") return {Event, QuestCategories::SelectedEvent};
  if (IsOneOf(from.event, "ToSelectEvent", "ToSelectEventFloodCoop")) return {Event, from.id};
  return OfEvent(from.event);
}

QuestCategory OfStory(int32_t story_id) {
  switch (StoryId::GetStoryType(story_id)) {
    case StoryType::MainQuest:
      return MainQuest;
    case StoryType::Grow:
      return Grow;
    case StoryType::Event:
      return Event;
    case StoryType::TowerQuest:
      return Tower;
    default:
      // Callers take None as the sign to try the worker type or to give up.
      return None;
  }
}

Choice OfWorker(WorkerType type) {
  switch (type) {
    case WorkerType::Coop:
      return {Coop};
    case WorkerType::EventCompetition:
    case WorkerType::TrainingCompetition:
      return {Auction};
    case WorkerType::Arena:
      return {Arena};
    default:
      return {};
  }
}

// The story decides first and the worker type only when the id has no known story type.
// OfPreparation asks the other way round.
Choice OfBattle(const From& from) {
  const QuestCategory category = OfStory(from.id);
  return category != None ? Choice{category, from.id} : OfWorker(from.workerType);
}

// A co-op, competition or arena worker type wins even when selectStoryId names a story.
Choice OfPreparation(const From& from) {
  const Choice choice = OfWorker(from.workerType);
  if (choice.category != None) return choice;
  const QuestCategory category = OfStory(from.selectStoryId);
  return category != None ? Choice{category, from.selectStoryId, false} : Choice();
}

Choice OfSelectedEvent(const From& from) {
  const bool hasEvent = StoryId::IsEvent(from.selectStoryId) || from.selectEventId != 0;
  return hasEvent ? Choice{Event, QuestCategories::SelectedEvent} : Choice();
}

// A mission names a story, the first of a kind, or a tab by its negative number.
Choice OfMission(const From& from) {
  // An event that is already selected wins, even if the mission names another story.
  const Choice event = OfSelectedEvent(from);
  if (event.category != None || from.id == 0) return event;
  // An id of -2 means the category with the value 2. Numbers from Max upwards give None, so no
  // value outside the enum is made.
  if (from.id < 0) return {-from.id < int32_t(Max) ? QuestCategory(-from.id) : None};
  const QuestCategory category = OfStory(from.id);
  // A multiple of CategoryNum names a kind and no single stage, so nothing is focused on.
  const int32_t focus = from.id % StoryId::CategoryNum == 0 ? 0 : from.id;
  if (category != Event) return {category, category == None ? 0 : focus};
  // For events the focus is cut down to its large id, as the tab opens a whole event and not one
  // stage. A large id of 0 leaves just the tab.
  const int32_t event_topid = StoryId::LargeId(focus);
  return event_topid == 0 ? Choice{Event} : Choice{Event, QuestCategories::SelectedEvent, true, event_topid};
}

using Rule = Choice (*)(const From& from);
// The rule is a plain function pointer, so the lambdas in the table can't capture anything.
struct PageRule {
  std::string_view page;
  Rule rule;
};

// Differs from having no entry: a page listed with this rule never reaches OfOtherPages, so its
// event name is ignored.
Choice Nothing(const From&) {
  return {};
}
template <QuestCategory category>
Choice Always(const From&) {
  return {category};
}
// Only the way back restores the event; other events from such a page decide nothing.
Choice OfWayBack(const From& from) {
  return from.event == "[BACK]" ? OfSelectedEvent(from) : Choice();
}

// Pages are compared by their exact name and the first match counts, so a second entry for a page
// would have no effect.
constexpr std::array rules{
    PageRule{"StoryTop", OfMenus},
    PageRule{"GlobalMenu", OfMenus},
    PageRule{"HomeTop", OfMenus},
    PageRule{"ShopTop",
             [](const From& from) { return from.event == "[BACK]" ? OfSelectedEvent(from) : OfMenus(from); }},
    PageRule{"InGameBattleResult", OfBattle},
    PageRule{"Adventure", OfBattle},
    PageRule{"RecaptureBattleInfoTop", Always<Event>},
    PageRule{"RecaptureBattleTop", Always<Event>},
    PageRule{"ArenaTop", Always<MainQuest>}, // whose own tab shows nothing without it
    PageRule{"DeckQuestTop", OfPreparation},
    PageRule{"DeckTop", OfPreparation},
    PageRule{"StoryDetail", OfPreparation},
    PageRule{"CharacterDetailTop_Quorin", OfSelectedEvent},
    PageRule{"CharacterBonusTop",
             [](const From& from) {
               // Looks at the selected story alone; unlike in OfSelectedEvent, a selectEventId is
               // not enough.
               return StoryId::IsEvent(from.selectStoryId) ? Choice{Event, QuestCategories::SelectedEvent} : Choice();
             }},
    PageRule{"MissionTop_Quorin", OfMission},
    PageRule{"QuestMultiResultRewards", Always<Coop>},
    PageRule{"QuestMultiRoomNumEnterPopup", Nothing},
    PageRule{"QuestMultiRoomListPopup", Nothing},
    PageRule{"QuestMultiRoom", Always<Coop>},
    PageRule{"CompetitionTop", Always<Auction>},
    PageRule{"EventFloodCoopTop", Always<Event>},
    PageRule{"LimitedPvpTop", Always<Event>},
    PageRule{"RoomCharaDetail", OfWayBack},
    PageRule{"TicketResult",
             [](const From& from) {
               // Only ToGrow is answered here. An id of 0 opens all of the tab, any other id is
               // focused on.
               if (from.event != "ToGrow") return Choice();
               return Choice{Grow, from.id == 0 ? int32_t(QuestCategories::GrowAll) : from.id};
             }},
};

} // namespace

// The pointer leads into the constant table, so it stays valid and must not be freed. It is null
// for an unknown name.
const QuestCategories::TabEvent* QuestCategories::FindEvent(std::string_view name) {
  const auto found = std::ranges::find(events, name, &TabEvent::name);
  return found != events.end() ? &*found : nullptr;
}

Choice QuestCategories::Resolve(const From& from) {
  const auto found = std::ranges::find(rules, from.page, &PageRule::page);
  Choice choice = found != rules.end() ? found->rule(from) : OfOtherPages(from);
  // Done after the rule has run, so it holds for whichever rule or event led to the arena.
  if (choice.category == Arena) choice.hasNotices = false; // nobody stays on its tab
  return choice;
}
