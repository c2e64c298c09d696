#include "pages/story/StoryScenarioFilter.h"

#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(StoryScenarioFilter, swt_SwitcherTop, txt_HitNum)

engine::Task<> StoryScenarioFilter::OnInitialize(PageEvent&) {
  oldFilter_ = StoryManager::instance()->currentSideTab;
  UpdateFilterToggle(oldFilter_);
  return {};
}

void StoryScenarioFilter::UpdateFilterToggle(StoryManager::TitleFilter filter) {
  StoryManager& stories = *StoryManager::instance();
  stories.currentSideTab = filter;
  swt_SwitcherTop->SetActiveSwitcherIndex(int(filter) - 1);
  SetNumber(txt_HitNum, stories.GetCharacterStoryLargeItems(StoryType::Chara, filter).size());
}

bool StoryScenarioFilter::OnEvent(PageEvent& ev) {
  if (ev.name == "Filter") UpdateFilterToggle(StoryManager::TitleFilter(ev.id));
  if (ev.name == "SelectReset") UpdateFilterToggle(StoryManager::TitleFilter::None);
  return Page::OnEvent(ev);
}

// Before the shelf shows again. Whoever leaves by another way hasn't agreed either.
engine::Task<> StoryScenarioFilter::OnPostProcess(PageEvent& ev) {
  if (ev.name != "[CLOSE]") StoryManager::instance()->currentSideTab = oldFilter_;
  return {};
}
