#include "pages/events/EventFloodCoopStoryChapterUnlock.h"

#include "records/player/Story.h"
#include "shared/story/CommonStoryChapterUnlockListItem.h"
#include "ui/lists/FilledList.h"

COMPONENT_FIELDS(EventFloodCoopStoryChapterUnlock, lst_StoryList)

engine::Task<> EventFloodCoopStoryChapterUnlock::OnInitialize(PageEvent& ev) {
  const auto story = ev.Take<FloodStory>().info;
  if (story && lst_StoryList) {
    ShowRows<CommonStoryChapterUnlockListItem>(lst_StoryList, 1, this,
                                               [this, story](CommonStoryChapterUnlockListItem& row) {
                                                 row.getStory = {this, [story](int) { return story; }};
                                               });
  }
  return {};
}

bool EventFloodCoopStoryChapterUnlock::OnEvent(PageEvent& ev) {
  if (ev.name == "ToEventStory" || ev.name == "ToEventQuest" || ev.name == "[YES]") ev.name = "PlayStory";
  return Page::OnEvent(ev);
}
