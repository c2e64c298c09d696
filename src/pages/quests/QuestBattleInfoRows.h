#pragma once

#include <cstdint>

#include "engine/objects/Component.h"
#include "records/data/Common.h"

class Icon;
namespace engine {
class Text;
}

// What the page of a quest is made of.

// What there is of something, and what will be left.
class StaminaUIElements : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Before;
  engine::Ref<engine::Text> txt_After;

  void Show(int32_t before, int32_t after); // a dash for what is below 0

  COMPONENT_CLASS(StaminaUIElements, Component)
};

// A goal of the battle, with the reward for reaching it first.
class QuestGoalRow : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> StarOn;
  engine::Ref<engine::Text> txt_Goal;
  engine::Ref<Icon> cmp_Reward;
  engine::Ref<engine::Text> txt_Num;
  engine::Ref<engine::SceneObject> GetIcon; // the reward was received

  // Hidden for an id that isn't a goal.
  void Show(int32_t subgoalid, bool isReached, const cache::RewardSimple& reward);

  COMPONENT_CLASS(QuestGoalRow, Component)
};
