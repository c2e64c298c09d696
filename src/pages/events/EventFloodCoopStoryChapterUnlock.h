#pragma once

#include <memory>

#include "ui/navigation/Page.h"

namespace proto {
struct UserStoryInfo;
}

// What the page of the same name is opened with: a part of the event's story that is new.
struct FloodStory {
  std::shared_ptr<proto::UserStoryInfo> info;
};

// Offers it. Whoever closes the page with "PlayStory" wants to read it.
class EventFloodCoopStoryChapterUnlock : public Page {
 public:
  engine::Ref<DynamicList> lst_StoryList;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopStoryChapterUnlock, Page)
};
