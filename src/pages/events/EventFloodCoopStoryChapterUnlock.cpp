#include "pages/events/EventFloodCoopStoryChapterUnlock.h"

#include "records/player/Story.h"
#include "shared/story/CommonStoryChapterUnlockListItem.h"
#include "ui/lists/DynamicListEx.h"

COMPONENT_FIELDS(EventFloodCoopStoryChapterUnlock, lst_StoryList)

engine::Task<> EventFloodCoopStoryChapterUnlock::OnInitialize(PageEvent& ev) {
  const auto story = ev.GetObject(0).GetShared<proto::UserStoryInfo>();
  if (story && lst_StoryList) {
    lst_StoryList->OnCreateItemCallback = {this, [this, story](DynamicListItemBase& item, int, int, int) {
                                             auto* row = item.As<CommonStoryChapterUnlockListItem>();
                                             if (row) row->getStory = {this, [story](int) { return story; }};
                                           }};
    DynamicListEx::Initialize(*lst_StoryList, 1);
  }
  return Page::OnInitialize(ev);
}

bool EventFloodCoopStoryChapterUnlock::OnEvent(PageEvent& ev) {
  if (ev.name == "ToEventStory" || ev.name == "ToEventQuest" || ev.name == "[YES]") ev.name = "PlayStory";
  return Page::OnEvent(ev);
}
