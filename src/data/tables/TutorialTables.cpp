#include "data/tables/TutorialTables.h"

namespace {

const TableClass<TutorialFlowContainer> tutorialFlow("tutorialflow");
const TableClass<SubTutorialContainer> subTutorials("subtutorial");
const TableClass<TitleBackgroundContainer> titleBackgrounds("titlebackground");
const TableClass<TitleSettingContainer> titleSettings("titlesetting");

} // namespace

Found<TutorialStep> TutorialFlowContainerEx::Get(const TutorialFlowContainer* self, TutorialType key, int32_t id) {
  return GetEntry(self, static_cast<int32_t>(key), id);
}
