#pragma once

#include <optional>

#include "engine/base/Signal.h"
#include "engine/describe/Description.h"
#include "engine/math/Rect.h"
#include "engine/ui/EventHandlers.h"

namespace engine {

class RectTransform;
class Scrollbar;
enum Axis : int;

// What becomes of content that is moved past its ends.
enum class MovementType : int32_t {
  Unrestricted, // it goes on
  Elastic,      // it follows less and less, and comes back
  Clamped,      // it stops there
};
ENUM_NAMES(MovementType, Unrestricted, Elastic, Clamped)

enum class ScrollbarVisibility : int32_t {
  Permanent,
  AutoHide,                  // hidden while all content is seen
  AutoHideAndExpandViewport, // the view then takes its room
};
ENUM_NAMES(ScrollbarVisibility, Permanent, AutoHide, AutoHideAndExpandViewport)

// Shows a part of something larger, which fingers drag and throw, and the wheel and scroll bars move.
class ScrollRect : public UiComponent,
                   public IInitializePotentialDragHandler,
                   public IBeginDragHandler,
                   public IDragHandler,
                   public IEndDragHandler,
                   public IScrollHandler {
 public:
  Ref<RectTransform> content;  // a child of the viewport
  Ref<RectTransform> viewport; // null: its own rectangle
  bool horizontal = true;      // the ways in which it moves
  bool vertical = true;
  MovementType movementType = MovementType::Elastic;
  float elasticity = 0.1f; // seconds to come most of the way back
  bool inertia = true;
  float decelerationRate = 0.135f; // what a second leaves of the speed
  float scrollSensitivity = 40;    // units for a notch of the wheel

  Ref<Scrollbar> horizontalScrollbar;
  Ref<Scrollbar> verticalScrollbar;
  ScrollbarVisibility horizontalScrollbarVisibility = ScrollbarVisibility::Permanent;
  ScrollbarVisibility verticalScrollbarVisibility = ScrollbarVisibility::Permanent;
  float horizontalScrollbarSpacing = 0; // between the bar and an expanding viewport
  float verticalScrollbarSpacing = 0;

  Vector2 velocity{0}; // units a second
  void StopMovement() { velocity = {}; }
  bool IsDragging() const { return draggingPointer_.has_value(); }

  // 0 to 1, from the left to the right and from the bottom to the top.
  Vector2 NormalizedPosition() const;
  void SetNormalizedPosition(Axis axis, float position);
  Signal<void(const Vector2& normalizedPosition)> onValueChanged; // also when sizes changed

  void OnInitializePotentialDrag(PointerEventData& pointer) override;
  void OnBeginDrag(PointerEventData& pointer) override;
  void OnDrag(PointerEventData& pointer) override;
  void OnEndDrag(PointerEventData& pointer) override;
  void OnScroll(PointerEventData& pointer) override;

  void OnLateFrame() override;
  void OnObjectDisabled() override;

  void Needs(TemplateNeeds& needs);

 protected:
  // The wheel was turned by so many notches; positive ones bring what lies further to the right or below.
  virtual void ScrollBy(Axis axis, float notches);
  // For views that go on by whole cells: the small parts of a notch that some wheels turn add up.
  int WholeNotches(float notches);
  // The view has another size than in the last frame. What was seen stays where it was, as far as the content reaches,
  // and comes back there with the former size.
  virtual void OnViewResized();
  bool IsViewResized() const; // and not yet told

 private:
  struct Bar {
    Ref<Scrollbar> connected;
    Connection news;
  };
  // Where all stands; told when it changes.
  struct Arrangement {
    Vector2 position;
    Rect content;
    Rect view;
    friend bool operator==(const Arrangement&, const Arrangement&) = default;
  };

  bool Moves(Axis axis) const;
  bool CanMove(Axis axis) const;
  ScrollRect* Around() const; // the view that it lies in
  const RectTransform& View() const;
  Rect ContentRect() const; // in the view's space
  float HiddenLength(Axis axis) const;
  float Overshoot(Axis axis) const;
  void MoveContent(Axis axis, float way);

  void Glide(Axis axis, float time);
  void SpringBack(Axis axis, float overshoot, float time);
  void MeasureVelocity(float time);
  void FollowView();

  Scrollbar* BarOf(Axis axis) const;
  ScrollbarVisibility VisibilityOf(Axis axis) const;
  void UpdateBars();
  void Connect(Axis axis);
  float RoomForBar(Axis axis) const;
  void ShowBars();
  void TellChange();

  std::optional<int> draggingPointer_; // of several fingers the last one that began
  Vector2 dragStart_{0};               // the pointer, on the view
  Vector2 contentStart_{0};
  Vector2 lastPosition_{0};
  Bar bars_[2];
  bool isUpdatingBars_ = false;
  Arrangement told_;
  Vector2 viewSize_{0};
  Vector2 place_{0};       // of the content, in the last frame
  Vector2 chosenPlace_{0}; // where it was moved to, which may be beyond its end by now
  float wheel_ = 0;        // less than a notch

  COMPONENT_CLASS(ScrollRect, UiComponent)
};

} // namespace engine
