/*
 * Declares a poolable reward mark that keeps nothing of its reward beyond what its widgets hold.
 */
#pragma once

#include <cstdint>
#include <string>

#include "core/objects/SceneObjectPool.h"
#include "engine/math/Color.h"
#include "records/data/Common.h"
#include "records/enums/Story.h"
#include "ui/WidgetClasses.h"

class Icon;

// A reward for so many stars, on a MissionStarGauge.
class QuestStoryChapterSelectMissionStar : public engine::Component, public IPoolableSceneObject {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Image> img_StarOn;
  engine::Ref<engine::Image> img_StarOff;
  engine::Ref<Icon> cmp_itemIcon;
  engine::Ref<TweenGroup> twn_itemIconAnim; // it can be had
  engine::Ref<engine::SceneObject> go_getIcon;
  engine::Ref<engine::SceneObject> go_getFrame;
  engine::Ref<engine::Text> txt_count;
  // SetupState takes the On colour for Open and Received, and this one for the rest.
  engine::Color countTextOffColor = engine::Color::White;
  engine::Color countTextOnColor = engine::Color::White;

  void SetupState(StoryBookSubgoalTotalRewardState state);
  void SetItemIcon(const cache::RewardSimple& reward, int32_t count);
  void SetupButtonClickEvent(const std::string& name, int32_t id);
  // Nothing is cleared here, so a mark used again needs all three setters, or the former reward's
  // state, icon or click event stays on it.
  void OnPool() override {}

  COMPONENT_CLASS(QuestStoryChapterSelectMissionStar, Component)
};
