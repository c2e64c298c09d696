#pragma once

#include "engine/ui/UiComponent.h"

namespace engine {

// What canvas groups make of everything on their object and below it.
struct CanvasGroupState {
  float alpha = 1;
  bool interactable = true;
  bool blocksRaycasts = true;
};

// Fades, switches off or lets touches through a whole part of a canvas. A group adds to those above it.
class CanvasGroup final : public UiComponent {
 public:
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha); // 0 to 1
  // Whether widgets react.
  bool IsInteractable() const { return interactable_; }
  void SetInteractable(bool interactable) { Change(interactable_, interactable); }
  // Whether touches end here, or reach what lies behind.
  bool BlocksRaycasts() const { return blocksRaycasts_; }
  void SetBlocksRaycasts(bool blocks) { Change(blocksRaycasts_, blocks); }
  bool IgnoresParentGroups() const { return ignoresParentGroups_; }
  void SetIgnoresParentGroups(bool ignores) { Change(ignoresParentGroups_, ignores); }

  // What all groups on the object and above it come to.
  static CanvasGroupState At(const SceneObject& object);
  // What this one makes of the state above it; a disabled group changes nothing.
  CanvasGroupState Below(const CanvasGroupState& above) const;

  void OnObjectEnabled() override { TellChange(); }
  void OnObjectDisabled() override { TellChange(); }

 private:
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    if (IsRunning()) TellChange();
  }
  void TellChange();

  float alpha_ = 1;
  bool interactable_ = true;
  bool blocksRaycasts_ = true;
  bool ignoresParentGroups_ = false;

  COMPONENT(CanvasGroup, UiComponent, alpha_, interactable_, blocksRaycasts_, ignoresParentGroups_)
};

} // namespace engine
