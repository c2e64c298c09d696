/*
 * Works out one state for a widget from whether it may react, is pressed, is selected or is under
 * the pointer, and shows it on the target graphic by a tint or another sprite. Pointer, selection
 * and canvas group events set one flag through ChangeState, which repaints when the resulting
 * state differs. The selection itself belongs to the event system: Select and Deselect ask it, and
 * isSelected_ follows in OnSelect and OnDeselect.
 */
#include "engine/ui/widgets/Selectable.h"

#include "engine/device/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/math/Scalars.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/widgets/Stretch.h"

namespace engine {

COMPONENT_FIELDS(Selectable, targetGraphic, transition, colors, sprites, interactable_)

const Color& StateColors::Of(SelectionState state) const {
  // In the order of SelectionState, whose number is the index. A state added to the enum needs its
  // place here and in StateSprites::Of.
  const Color* const all[] = {&normal, &highlighted, &pressed, &selected, &disabled};
  return *all[size_t(state)];
}

Sprite* StateSprites::Of(SelectionState state) const {
  const Ref<Sprite> all[] = {nullptr, highlighted, pressed, selected, disabled};
  return all[size_t(state)].Get();
}

// State

SelectionState Selectable::FindState() const {
  // The first that holds wins: a widget that is pressed, selected and under the pointer is
  // Pressed, and once released Selected.
  if (!IsInteractable()) return SelectionState::Disabled;
  if (isPressed_) return SelectionState::Pressed;
  if (isSelected_) return SelectionState::Selected;
  return isUnderPointer_ ? SelectionState::Highlighted : SelectionState::Normal;
}

void Selectable::UpdateState() {
  SelectionState now = FindState();
  // While it isn't running the flag is kept but nothing is shown; OnObjectEnabled finds the state
  // anew.
  if (now == state_ || !IsRunning()) return;
  state_ = now;
  DoStateTransition(now, false);
}

void Selectable::ChangeState(bool& part, bool value) {
  part = value;
  UpdateState();
}

void Selectable::SetInteractable(bool interactable) {
  ChangeState(interactable_, interactable);
  if (!IsInteractable()) Deselect();
}

void Selectable::OnCanvasGroupChanged() {
  ChangeState(groupsAllow_, CanvasGroup::At(Object()).interactable);
  if (!IsInteractable()) Deselect();
}

bool Selectable::Select() {
  auto* system = EventSystem::Current();
  if (system) system->SetSelected(&Object());
  return system && system->Selected() == &Object();
}

void Selectable::Deselect() {
  // Goes to the event system only while this object is selected, so that the selection of another
  // isn't cleared.
  auto* system = isSelected_ ? EventSystem::Current() : nullptr;
  if (system && system->Selected() == &Object()) system->SetSelected(nullptr);
}

// Look

void Selectable::DoStateTransition(SelectionState state, bool instant) {
  if (!targetGraphic) return;
  if (transition == Transition::ColorTint) TintTarget(colors.Of(state), instant);
  if (transition == Transition::SpriteSwap) {
    if (auto* image = targetGraphic->As<Image>()) image->SetOverrideSprite(sprites.Of(state));
  }
}

void Selectable::TintTarget(const Color& tint, bool instant) {
  // A fade still under way would go on writing its own tint over the new one.
  fade_.Stop();
  // Without a fadeTime the loop in FadeTint wouldn't run once, and the tint would never be set.
  if (instant || colors.fadeTime <= 0) {
    targetGraphic->SetTint(tint);
  } else {
    fade_ = StartTask(FadeTint(tint));
  }
}

// Takes the colour by value: the task runs on over later frames, when the caller's reference may
// no longer hold.
Task<> Selectable::FadeTint(Color to) {
  // Starts from the tint of this moment, so a fade that was cut short goes on without a jump.
  Color from = targetGraphic->Tint();
  for (float passed = 0; passed < colors.fadeTime;) {
    co_await NextFrame();
    // The graphic may have gone during the wait.
    if (!targetGraphic) co_return;
    passed += Clock::Current().UnscaledFrameTime();
    targetGraphic->SetTint(Lerp(from, to, passed / colors.fadeTime));
  }
}

// Events

void Selectable::OnPointerDown(PointerEventData&) {
  if (!IsInteractable()) return;
  Select();
  ChangeState(isPressed_, true);
}

void Selectable::OnPointerUp(PointerEventData&) {
  ChangeState(isPressed_, false);
}

void Selectable::OnPointerEnter(PointerEventData&) {
  ChangeState(isUnderPointer_, true);
}

void Selectable::OnPointerExit(PointerEventData&) {
  ChangeState(isUnderPointer_, false);
}

void Selectable::OnSelect() {
  ChangeState(isSelected_, true);
}

void Selectable::OnDeselect() {
  ChangeState(isSelected_, false);
}

// Life

void Selectable::OnCreated() {
  UiComponent::OnCreated();
  if (!targetGraphic) targetGraphic = Get<MeshGraphic>();
}

void Selectable::OnObjectEnabled() {
  groupsAllow_ = CanvasGroup::At(Object()).interactable;
  state_ = FindState();
  DoStateTransition(state_, true);
}

void Selectable::OnObjectDisabled() {
  // Comes before the flags are cleared, because Deselect does nothing once isSelected_ is false.
  Deselect();
  isPressed_ = isUnderPointer_ = isSelected_ = false;
  // Named by its class, so that an override in a derived widget isn't called here.
  if (state_ != SelectionState::Normal) Selectable::DoStateTransition(SelectionState::Normal, true);
  state_ = SelectionState::Normal;
}

void Selectable::Needs(TemplateNeeds&) {
  Stretch(targetGraphic->Rectangle());
}

} // namespace engine
