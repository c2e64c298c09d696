#pragma once

#include "ui/navigation/Page.h"

// A new part of the event's story: the first object of the opening event, a proto::UserStoryInfo. Whoever closes it
// with "PlayStory" wants to read it.
class EventFloodCoopStoryChapterUnlock : public Page {
 public:
  engine::Ref<DynamicList> lst_StoryList;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopStoryChapterUnlock, Page)
};
