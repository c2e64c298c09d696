#pragma once

#include <cstdint>

#include "engine/base/Signal.h"
#include "engine/objects/Component.h"

class ButtonEx;
namespace engine {
class RectTransform;
class Text;
} // namespace engine

// How often the player can still fight together with others, and the coins that this has brought.
class QuestMultiChallengeNum : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_BoostNum;
  engine::Ref<engine::Text> txt_BoostMax;
  engine::Ref<engine::Text> txt_CoinNum;
  engine::Ref<engine::RectTransform> rt_Bar;
  engine::Ref<ButtonEx> btn_info;

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT_CLASS(QuestMultiChallengeNum, Component)

 private:
  int32_t stamina_ = -1; // as it is shown
  int64_t coins_ = -1;
  engine::Connection info_;
};
