/*
 * Filters a batch of newly added stories into a sorted list and turns a tap on a row into a jump
 * to another page. Each row event carries a story id, from which a handler works out the target
 * page and the events to replay there. The handlers meet in LeadTo, which stores the way in wayOn_
 * before it posts "[YES]". Event stories and event quests first check the event's publish
 * schedule.
 */
#include "pages/story/CommonStoryChapterUnlock.h"

#include <algorithm>

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/QuestUtility.h"
#include "game/story/PlayerStories.h"
#include "shared/story/CommonStoryChapterUnlockListItem.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/SystemDialogs.h"

COMPONENT_FIELDS(CommonStoryChapterUnlock, txt_Info, lst_DynamicList)

namespace {

bool IsOpen(int32_t event_topid) {
  return QuestUtility::IsAvailablePublishSchedule(
      QuestUtility::CheckContentSchedule(ContentType::EventQuest, event_topid).publish);
}

// An event may bring back the stories of an earlier one.
int32_t HostOf(int32_t event_topid) {
  // Only the first republished story of each event is compared, and the first match wins. If event
  // 30 republishes stories of event 12, 12 gives 30; an event that no other brings back gives
  // itself.
  for (const auto& event : PlayerStories::Events()) {
    const auto& again = event->story_republishes;
    if (!again.empty() && StoryId::EventTopIdbyEventId(again.front().event_info.eventid) == event_topid) {
      return event->event_topid;
    }
  }
  return event_topid;
}

// Keeps the stories of the batch's own type. With a nonzero category, types other than Event keep
// only ids whose middle part is 0, and stories of type Other also need a row in the book table.
// Sorting by id makes the order independent of the batch's.
AddedStories::List Choose(const AddedStories& added) {
  AddedStories::List chosen;
  std::ranges::copy_if(added.stories, std::back_inserter(chosen), [&](const auto& story) {
    const int32_t id = story->storyid;
    if (StoryId::GetStoryType(id) != added.type) return false;
    if (added.category != 0 && added.type != StoryType::Event && StoryId::MiddleId(id) != 0) return false;
    return added.type != StoryType::Other || StoryBookContainer::Find(StoryId::BookId(id));
  });
  std::ranges::sort(chosen, {}, [](const auto& story) { return story->storyid; });
  return chosen;
}

} // namespace

engine::Task<> CommonStoryChapterUnlock::OnPretreat(PageEvent& ev) {
  const auto added = ev.Take<AddedStories>();
  FillList(lst_DynamicList, Choose(added), this, &CommonStoryChapterUnlockListItem::Show);
  // Category 1 of the event type has a name of its own; the rest are named after their story type.
  const bool isEventStory = added.type == StoryType::Event && added.category == 1;
  SetText(txt_Info, Words("story_unlock_info", 1,
                          isEventStory ? Words("content_name", 9) : Words("story_type_name", int32_t(added.type))));
  return {};
}

// Where the stories are

bool CommonStoryChapterUnlock::OnEvent(PageEvent& ev) {
  using Popup = CommonStoryChapterUnlock;
  static const PageActions<Popup> actions{
      {"ToMainStory", &Popup::ToShelf},       {"ToCharaStory", &Popup::ToShelf},
      {"ToSideStory", &Popup::ToShelf},       {"ToMainAnimeStory", &Popup::ToShelf},
      {"ToExtra", &Popup::ToShelf},           {"ToGrowStory", &Popup::ToGrowStory},
      {"ToEventStory", &Popup::ToEventStory}, {"ToEventQuest", &Popup::ToEventQuest}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void CommonStoryChapterUnlock::ToShelf(PageEvent& ev) {
  LeadTo("StoryScenarioTop", {{"StoryTab", int32_t(StoryId::GetStoryType(ev.id))}, {"JumpChapter", ev.id}});
}

void CommonStoryChapterUnlock::ToGrowStory(PageEvent& ev) {
  LeadTo("QuestSelectTop", {{"ToGrow", 0}, {"ToGrowChapter", ev.id}});
}

// They can still be read when the event is over.
void CommonStoryChapterUnlock::ToEventStory(PageEvent& ev) {
  // The schedule is checked for the hosting event, not the story's own: a story of event 12
  // brought back by event 30 opens chapter 30 while 30 is available, and otherwise goes to the
  // shelf.
  const int32_t host = HostOf(StoryId::LargeId(ev.id));
  if (!IsOpen(host)) return ToShelf(ev);
  LeadTo("QuestSelectTop", {{"ToEvent", 0}, {"ToEventChapter", host}, {"ToEventStory", 0}});
}

void CommonStoryChapterUnlock::ToEventQuest(PageEvent& ev) {
  const int32_t event = StoryId::LargeId(ev.id);
  // A closed event leads nowhere, and the popup stays open.
  if (!IsOpen(event)) return;
  LeadTo("QuestSelectTop",
         {{"ToEvent", 0}, {"ToEventChapter", event}, {"ToEventQuest", 0}, {"ToEventQuestCategory", 1}});
}

void CommonStoryChapterUnlock::LeadTo(const std::string& page, const Taps& taps) {
  std::vector<AutoEventData> events;
  // The events keep the order of the taps, since later ones build on earlier ones, as a tab before
  // its chapter.
  for (const auto& [name, id] : taps) events.push_back({.eventName = name, .eventID = id, .data = {}});
  wayOn_.To(page, std::move(events));
  PostEvent("[YES]");
}

engine::Task<> CommonStoryChapterUnlock::OnFinalize(PageEvent&) {
  wayOn_.OnFinalize();
  return {};
}
