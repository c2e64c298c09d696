/*
 * Declares a component that owns its gauge along with the widgets it draws on.
 */
#pragma once

#include "pages/quests/MissionStarGauge.h"

// A MissionStarGauge with widgets of its own.
class QuestAcquiredSter : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_AcquiredStarNum;
  engine::Ref<engine::Slider> cmp_AcquiredStarGauge;
  engine::Ref<engine::RectTransform> rt_SubGoalRewards;
  engine::Ref<engine::SceneObject> MissionStarTemplate;
  float missionStarGaugeAnimTime = 1; // seconds

  void UpdateAcquiredStarNum(const MissionStarGauge::Book& book, bool isImmediately);

  COMPONENT_CLASS(QuestAcquiredSter, Component)

 private:
  // Lives as long as the component, so the next update can stop a running fill and release the old
  // stars.
  MissionStarGauge gauge_;
};
