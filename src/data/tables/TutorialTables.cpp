#include "data/tables/TutorialTables.h"

namespace {

const TableClass<TutorialFlowContainer> tutorialFlow("tutorialflow");
const TableClass<SubTutorialContainer> subTutorials("subtutorial");
const TableClass<TitleBackgroundContainer> titleBackgrounds("titlebackground");
const TableClass<TitleSettingContainer> titleSettings("titlesetting");

} // namespace

Found<TutorialStep> TutorialFlowContainerEx::Get(const TutorialFlowContainer* self, TutorialType key, int32_t id) {
  const auto tutorial = self ? self->Get(static_cast<int32_t>(key)) : nullptr;
  return tutorial ? tutorial->container.Get(id) : nullptr;
}
