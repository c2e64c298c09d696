#pragma once

#include "game/story/StoryManager.h"
#include "ui/navigation/Page.h"

// Whose books stand on the shelf of people: those with something new, or those whose names begin with some letters. It
// tells at once how many there are; going back leaves everything as it was.
class StoryScenarioFilter : public Page {
 public:
  engine::Ref<SwitcherGroup> swt_SwitcherTop; // as TitleFilter, without None
  engine::Ref<engine::Text> txt_HitNum;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnPostProcess(PageEvent& ev) override;

  COMPONENT_CLASS(StoryScenarioFilter, Page)

 private:
  void UpdateFilterToggle(StoryManager::TitleFilter filter);

  StoryManager::TitleFilter oldFilter_{};
};
