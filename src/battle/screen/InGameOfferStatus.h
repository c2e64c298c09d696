#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "net/action/messages/CommonMsgPackGen.h"
#include "ui/WidgetClasses.h"
#include "ui/tweens/Tween.h"

class InGameManager;

namespace engine {
class LayoutElement;
class VerticalLayoutGroup;
} // namespace engine

// A mission of an order: what is to be done, how far it is, and what it gives. Who contributes lets it flash in their
// colour. It keeps its height while it comes or goes.
//
// A mission has a slot, by its rarity and number: the next one in that slot takes over the same row.
class InGameOfferStatus : public engine::Component {
 public:
  using Mission = CommonMsgPackGen::BattleOfferMissionInfo;
  using Slot = std::pair<BattleOfferMissionRarity, int32_t>;

  engine::Ref<TextEx> txt_Name;
  engine::Ref<TextEx> txt_Value;
  engine::Ref<engine::SceneObject> go_Complete;
  engine::Ref<SplitAlphaImage> img_Gauge;
  engine::Ref<SplitAlphaImage> img_Badge;
  engine::Ref<engine::SceneObject> go_GetOrderTpBegin;
  engine::Ref<engine::SceneObject> go_OrderTypeColor;
  engine::Ref<engine::SceneObject> go_Trigger; // a child for each tension point that it gives, each with one "On"
  engine::Color gaugeBegin, gaugeEnd;          // of the gauge, empty and full
  Tween gaugeTween{Tween::ValueType::Float};
  engine::Color topUserColor{0, 0, 0}; // from which the contributors' colours come

  void Initialize(InGameManager& battle);
  void Setup(const Mission& mission);
  void UpdateByMission(); // as far as it is now

  Slot slot() const { return slot_; }
  bool IsMatch(int32_t gen_id) const { return gen_id_ == gen_id; }
  bool isFinished() const { return !manager_; } // its mission has gone
  int32_t GetSortPriority() const { return int32_t(slot_.first) * 100 + slot_.second; }
  engine::Vector3 GetOrderTpBeginPos() const; // where its tension points begin to fly

  void SetupReady(); // hidden at once
  engine::Task<> DoPlayTweenAnim(bool isShown);
  // Over before the motion is; the callback runs when that is.
  engine::Task<> DoPlayTweenAnimHaste(bool isShown, engine::Callback<void()> onComplete = {});
  void FinishMission(); // it stays in its place, for the next one in its slot
  void Clear();         // and this one in any

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT_CLASS(InGameOfferStatus, Component)

 private:
  void Show(const Mission& mission);
  void ShowGauge(float rate);
  void AddUpdateUsers(const std::vector<int32_t>& userids);
  engine::Task<> DoPlayUpdateUser();
  engine::Task<> DoPlayThen(bool isShown, engine::Callback<void()> onComplete);
  void EndMission();
  void PauseLayoutGroup();
  void ResetLayoutComponent();
  TweenGroup* Motion(std::string_view name) const;
  engine::Graphic* FlashOf(size_t tween) const;

  engine::Ref<InGameManager> manager_;
  int32_t gen_id_ = 0;
  Slot slot_{BattleOfferMissionRarity::None, -1};
  std::vector<int32_t> updateUserids_;
  engine::TaskHandle updatingUser_;
  std::optional<engine::Color> defaultUserColor_; // before anybody has contributed
};
