#pragma once

#include <memory>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/device/Input.h"
#include "engine/objects/Component.h"
#include "engine/ui/PointerEventData.h"

namespace engine {

class EventSystem;

// Turns what fingers, mouse and keyboard do into events, in the world's input phase. A press goes: down, potential
// drag; past the threshold begin drag; drag with each movement; at its end up, click, drop, end drag. A finger that
// stops or begins to drag what it didn't press gives up its press.
class InputModule : public Component {
 public:
  // Forgets hover, presses, drags and the selection. A finger that is still down does nothing until it comes anew.
  void Clear();

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;

 private:
  using Pointer = std::shared_ptr<PointerEventData>;

  void Process();
  void ServeSelected(EventSystem& system);
  void FollowTouch(EventSystem& system, const Touch& touch);
  void FollowMouse(EventSystem& system);

  Pointer Find(int pointerId) const;
  Pointer Begin(int pointerId);
  bool IsFollowed(const PointerEventData& pointer) const;
  void Move(const EventSystem& system, PointerEventData& pointer, const Vector2& position);
  void HoverOver(PointerEventData& pointer, SceneObject* object);
  void Press(EventSystem& system, PointerEventData& pointer);
  void GiveUpPress(PointerEventData& pointer);
  void CountClick(PointerEventData& pointer);
  void Drag(const EventSystem& system, PointerEventData& pointer);
  void Release(PointerEventData& pointer, bool isCancelled);

  Connection input_;
  std::vector<Pointer> pointers_;
  std::vector<RaycastResult> results_; // kept for its memory
  Vector2 lastPlace_{};

  Ref<SceneObject> lastPressed_;
  double lastPressAt_ = 0;
  int clickCount_ = 0;

  COMPONENT(InputModule, Component)
};

} // namespace engine
