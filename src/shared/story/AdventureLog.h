#pragma once

#include <memory>

#include "shared/story/AdventureTop.h"

// All that was said in the story so far, the last line in sight. The story waits below.
class AdventureLog : public Page {
 public:
  engine::Ref<DynamicList> lst_Items;
  engine::Ref<engine::Text> txt_ChapterText;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(AdventureLog, Page)

 private:
  void PlayVoice(PageEvent& ev);
  void StopVoice();
  engine::Task<> WatchVoice();
  bool GoBack(PageEvent& ev);

  std::shared_ptr<AdventureTop::LogList> lines_;
  OneVoice voice_;
  int playing_ = -1; // the row whose voice plays
  engine::TaskHandle watch_;
};
