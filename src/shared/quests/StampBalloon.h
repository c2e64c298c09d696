#pragma once

#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"
#include "ui/WidgetClasses.h"

class StampIcon;

// A stamp that comes up above a player, and goes again.
class StampBalloon : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Base; // grows, and moves aside for later ones
  engine::Ref<StampIcon> cmp_StampIcon;
  engine::Ref<TweenGroup> twn_TweenGroup; // how it comes and goes
  engine::Ref<engine::SceneObject> go_PlayerName;
  engine::Ref<ImageEx> img_PlayerName;
  engine::Ref<engine::Text> txt_Text;

  bool isPlaying() const { return play_.IsRunning(); }
  // A stamp that can't be shown ends at once.
  void Play(int32_t stampId, const engine::Callback<void()>& onComplete);
  void Stop();
  void SetupPlayerName(const std::string& name, const engine::Color& color); // none for an empty one

  void OnCreated() override { Stop(); }

  COMPONENT_CLASS(StampBalloon, Component)

 private:
  engine::Task<> DoPlay(int32_t stampId, engine::Callback<void()> onComplete);

  engine::TaskHandle play_;
  bool isPictureThere_ = false;
};

// Shows a few balloons side by side. One more takes the place of the oldest.
class StampBalloonPool : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_CloneBaseObject; // the balloon that it makes copies of
  engine::Vector2 moveVelocityOverride{0, 0};          // how far a later one pushes the others; 0 for a balloon's width
  int32_t poolSize = 3;

  void Play(int32_t stampId);
  void Stop();
  void SetPlayerName(const std::string& name, const engine::Color& color);
  void SetMoveVelocityOverride(float x, float y) { moveVelocityOverride = {x, y}; }
  bool isReverseHorizontal() const { return isReverseHorizontal_; } // they go to the left
  void SetReverseHorizontal(bool isReverse);
  const std::vector<engine::Ref<StampBalloon>>& playing() const { return playing_; } // the oldest first

  void OnCreated() override;

  COMPONENT(StampBalloonPool, Component, go_CloneBaseObject, moveVelocityOverride, poolSize)

 private:
  engine::Vector2 Step() const;
  StampBalloon* Take();
  void Forget(const StampBalloon& balloon);
  void Arrange();

  std::vector<engine::Ref<StampBalloon>> balloons_;
  std::vector<engine::Ref<StampBalloon>> playing_;
  bool isReverseHorizontal_ = false;
  std::string name_;
  engine::Color color_ = engine::Color::White;
};
