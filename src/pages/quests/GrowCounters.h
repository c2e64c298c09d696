#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Text;
}

// How often a series of quests to grow by can still be played.
class QuestGrowChallengeNum : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_ChallengeNum;
  std::vector<engine::Color> textColorType; // usually, and while a pass of the player adds plays

  void UpdateDisplay(int32_t book_id);
  void UpdateTextColor(bool hasPass);

  COMPONENT_CLASS(QuestGrowChallengeNum, engine::Component)
};

// What the player has of the items for which one plays them.
class QuestGrowRewardNum : public engine::Component {
 public:
  std::vector<int32_t> checkItemIdList;
  std::vector<engine::Ref<engine::Text>> txt_RewardNum; // one for each

  void UpdateDisplay();

  COMPONENT_CLASS(QuestGrowRewardNum, engine::Component)
};
