/*
 * Lists the one story part taken from the opening event, and closes with a single answer for three
 * event names.
 */
#include "pages/events/EventFloodCoopStoryChapterUnlock.h"

#include "records/player/Story.h"
#include "shared/story/CommonStoryChapterUnlockListItem.h"
#include "ui/lists/FilledList.h"

COMPONENT_FIELDS(EventFloodCoopStoryChapterUnlock, lst_StoryList)

engine::Task<> EventFloodCoopStoryChapterUnlock::OnInitialize(PageEvent& ev) {
  const auto story = ev.Take<FloodStory>().info;
  if (story) FillList(lst_StoryList, std::vector{story}, this, &CommonStoryChapterUnlockListItem::Show);
  return {};
}

bool EventFloodCoopStoryChapterUnlock::OnEvent(PageEvent& ev) {
  // EventFloodCoopTop::OnReturn compares the name with "PlayStory" alone.
  if (ev.name == "ToEventStory" || ev.name == "ToEventQuest" || ev.name == "[YES]") ev.name = "PlayStory";
  return Page::OnEvent(ev);
}
