#include "Tutorials.h"

#include "records/player/User.h"

namespace servers {

void LeaveTutorialStep(SocialTurn& turn, TutorialNextProtoType kind) {
  using enum TutorialNextProtoType;
  auto tutorial = turn.Find<proto::UserTutorialInfo>().value();
  const auto* flow = &turn.Table<TutorialFlowContainer>();
  const auto find = [&](int32_t step) { return TutorialFlowContainerEx::Get(flow, tutorial.play_tutorial_type, step); };
  // The client takes some steps alone, and tells nobody.
  auto step = find(tutorial.play_tutorial_idx);
  while (step && step->tutorialNextProtoType != kind) {
    const bool isAlone = step->tutorialNextProtoType == ClOnly || step->tutorialNextProtoType == ClOnlyOrSkipWithHome;
    if (!isAlone || step->next_tutorial_idx <= step->key) return;
    step = find(step->next_tutorial_idx);
  }
  if (!step) return;
  tutorial.play_tutorial_idx = step->next_tutorial_idx;
  if (!find(tutorial.play_tutorial_idx)) {
    tutorial.complete_flag |= int64_t{1} << int(tutorial.play_tutorial_type);
    tutorial.play_tutorial_type = TutorialType::None;
    tutorial.play_tutorial_idx = 0;
  }
  turn.Put(tutorial);
}

} // namespace servers
