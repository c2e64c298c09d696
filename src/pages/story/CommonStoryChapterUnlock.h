#pragma once

#include <string>
#include <utility>
#include <vector>

#include "ui/navigation/Page.h"
#include "ui/navigation/WayOn.h"

// Tells which stories of one kind have opened, and leads to the one that the player taps.
class CommonStoryChapterUnlock : public Page {
 public:
  engine::Ref<engine::Text> txt_Info;
  engine::Ref<DynamicList> lst_DynamicList;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CommonStoryChapterUnlock, Page)

 private:
  using Taps = std::vector<std::pair<std::string, int32_t>>; // events with their ids

  // The events of the rows, whose ids are those of the stories.
  void ToShelf(PageEvent& ev);
  void ToGrowStory(PageEvent& ev);
  void ToEventStory(PageEvent& ev);
  void ToEventQuest(PageEvent& ev);
  void LeadTo(const std::string& page, const Taps& taps); // closes the popup and taps there

  WayOn wayOn_;
};
