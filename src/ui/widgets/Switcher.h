#pragma once

#include <vector>

#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// Shows one of several looks that designers made: another picture and colour, a button that reacts or not, an object of
// its own. Most have two, off and on: tabs, ticks, choices. In a group only one is on.
class Switcher : public engine::Component {
 public:
  struct Data {
    engine::Ref<engine::Sprite> sprite;
    engine::Color color = engine::Color::White;
    bool interactable = true;
    engine::Ref<engine::SceneObject> activateObject; // shown in this state only

    DESCRIBED_IN_SOURCE(Data)
  };

  engine::Ref<engine::MeshGraphic> graphic; // these three may be missing
  engine::Ref<ButtonEx> button;
  engine::Ref<SwitcherGroup> group;
  std::vector<Data> datas;

  int currentIndex() const { return currentIndex_; }
  void SetCurrentIndex(int index, bool use_group = true, bool force = false);
  bool IsOn() const { return currentIndex_ != 0; }
  void SetOn(bool is_on) { SetCurrentIndex(is_on ? 1 : 0); }
  void Switch() { SetOn(!IsOn()); }
  void UpdateSwitching();

  void OnObjectEnabled() override { UpdateSwitching(); }

 private:
  void Show(const Data& data);

  int currentIndex_ = 0;

  COMPONENT_CLASS(Switcher, Component)
};
