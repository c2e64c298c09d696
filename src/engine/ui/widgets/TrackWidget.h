#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

class RectTransform;
enum Axis : int;

// Which way a value grows.
enum class TrackDirection : int32_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
ENUM_NAMES(TrackDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom)

// The base of widgets with a handle on a track. A press beside the handle brings it to the pointer; one on it takes
// hold where it is. From then on it follows.
class TrackWidget : public Selectable,
                    public IInitializePotentialDragHandler,
                    public IBeginDragHandler,
                    public IDragHandler {
 public:
  Ref<RectTransform> handleRect; // moves along its parent, by its anchors
  Signal<void(float value)> onValueChanged;

  TrackDirection Direction() const { return direction_; }
  void SetDirection(TrackDirection direction);

  void OnPointerDown(PointerEventData& pointer) override;
  void OnInitializePotentialDrag(PointerEventData& pointer) override;
  void OnBeginDrag(PointerEventData& pointer) override;
  void OnDrag(PointerEventData& pointer) override;

  void OnObjectEnabled() override;

 protected:
  // Places along the track are shares of its length, in its direction.
  virtual float HandlePlace() const = 0; // of its middle
  virtual void MoveHandle(float place) = 0;
  virtual void ShowValue() = 0;
  // Makes what was wide high, when the track now runs along the other axis.
  virtual void Turn();
  static void Turn(RectTransform* part);

  Axis TrackAxis() const;
  // Makes a part cover the track from one place to the other.
  void Spread(RectTransform* part, float from, float to) const;

  // What the places are shares of: the parent of the handle.
  virtual RectTransform& Track() const;

 private:
  bool IsReversed() const;
  bool MayMove() const { return IsRunning() && IsInteractable(); }
  float PlaceAt(const Vector2& screenPoint, const PointerEventData& pointer) const;
  void TakeHold(const PointerEventData& pointer);

  TrackDirection direction_ = TrackDirection::LeftToRight;
  float heldAt_ = 0; // from the middle of the handle

  COMPONENT_CLASS(TrackWidget, Selectable)
};

} // namespace engine
