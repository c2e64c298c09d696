#pragma once

#include "engine/describe/Description.h"
#include "engine/math/Color.h"
#include "engine/tasks/Task.h"
#include "engine/ui/EventHandlers.h"

namespace engine {

class MeshGraphic;
class Sprite;

enum class SelectionState : int32_t { Normal, Highlighted, Pressed, Selected, Disabled };

// How a widget shows its state on its target graphic.
enum class Transition : int32_t { None, ColorTint, SpriteSwap };
ENUM_NAMES(Transition, None, ColorTint, SpriteSwap)

// The tint of each state.
struct StateColors {
  Color normal = Color::White;
  Color highlighted{0.95f, 0.95f, 0.95f};
  Color pressed{0.78f, 0.78f, 0.78f};
  Color selected = Color::White;
  Color disabled{0.78f, 0.78f, 0.78f, 0.5f};
  float fadeTime = 0.1f; // seconds from one to the next

  const Color& Of(SelectionState state) const;
  DESCRIBE(StateColors, normal, highlighted, pressed, selected, disabled, fadeTime)
};

// What an image shows in place of its own sprite; null leaves that.
struct StateSprites {
  Ref<Sprite> highlighted;
  Ref<Sprite> pressed;
  Ref<Sprite> selected;
  Ref<Sprite> disabled;

  Sprite* Of(SelectionState state) const;
  DESCRIBE(StateSprites, highlighted, pressed, selected, disabled)
};

// The base of all widgets that react to touches. A press selects it: it then gets what the keyboard does.
class Selectable : public UiComponent,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public ISelectHandler,
                   public IDeselectHandler {
 public:
  Ref<MeshGraphic> targetGraphic; // the one on its own object when there is none
  Transition transition = Transition::ColorTint;
  StateColors colors;
  StateSprites sprites;

  // Its own switch, and whether it reacts: the canvas groups above it must agree.
  bool Interactable() const { return interactable_; }
  void SetInteractable(bool interactable);
  bool IsInteractable() const { return interactable_ && groupsAllow_; }

  SelectionState State() const { return state_; }
  bool Select(); // false when it can't be: without an event system, or while another selection is being told

  void OnPointerDown(PointerEventData& pointer) override;
  void OnPointerUp(PointerEventData& pointer) override;
  void OnPointerEnter(PointerEventData& pointer) override;
  void OnPointerExit(PointerEventData& pointer) override;
  void OnSelect() override;
  void OnDeselect() override;

  void OnCreated() override;
  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnParentChanged() override { OnCanvasGroupChanged(); }
  void OnCanvasGroupChanged() override;

  void Needs(TemplateNeeds& needs);

 protected:
  // Shows the state that it has now.
  virtual void DoStateTransition(SelectionState state, bool instant);

 private:
  SelectionState FindState() const;
  void ChangeState(bool& part, bool value);
  void UpdateState();
  void Deselect();
  void TintTarget(const Color& tint, bool instant);
  Task<> FadeTint(Color to);

  bool interactable_ = true;
  bool groupsAllow_ = true;
  bool isPressed_ = false;
  bool isUnderPointer_ = false;
  bool isSelected_ = false;
  SelectionState state_ = SelectionState::Normal;
  TaskHandle fade_;

  COMPONENT_CLASS(Selectable, UiComponent)
};

} // namespace engine
