#pragma once

#include "shared/quests/QuestMultiResultReport.h"

// Who did what against the flood. An endless one is scored by the damage of all together.
class EventFloodCoopBattleReport : public QuestMultiResultReport {
 public:
  engine::Ref<ImageEx> img_rank;
  engine::Ref<engine::Text> txt_point;
  engine::Ref<engine::SceneObject> go_Score; // both

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(EventFloodCoopBattleReport, QuestMultiResultReport)
};
