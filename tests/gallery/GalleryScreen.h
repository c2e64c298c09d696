#pragma once

#include "Crystal.h"
#include "Kit.h"
#include "engine/ui/widgets/ToggleGroup.h"

namespace gallery {

// The sample screen: a workshop for crystals, in which every kind of widget has something to do. Lives in the world
// that stands when it is made, and ends before it.
class GalleryScreen : public engine::Tracked {
 public:
  GalleryScreen();

 private:
  void AddStage(engine::SceneObject& canvas);
  void AddHeader(engine::SceneObject& canvas);
  void AddStones(engine::SceneObject& canvas);
  void AddStoneRow(engine::SceneObject& list, engine::ToggleGroup& group, int number);
  void AddNamePlate(engine::SceneObject& canvas);
  void AddSettings(engine::SceneObject& canvas);
  engine::Slider& AddSetting(engine::SceneObject& card, float below, std::string_view label, float value);

  void Choose(int number);
  void ShowOwnName();
  void ShowTime();
  void Frame();

  template <class Signal, class Action>
  void On(Signal& signal, Action action) {
    connections_.push_back(signal.Connect({this, action}));
  }

  Kit kit_;
  engine::Texture sky_{1, 2}; // from one colour at the bottom to another at the top
  Crystal crystal_;
  std::vector<engine::Connection> connections_;
  int chosen_ = 0;
  float flash_ = 0; // after a click on the main button: from 1 down to 0

  engine::Text* drawCalls_ = nullptr;
  engine::Text* name_ = nullptr;
  engine::Text* latinName_ = nullptr;
  engine::Text* tale_ = nullptr;
  engine::InputField* ownName_ = nullptr;
  engine::Dropdown* time_ = nullptr;
  engine::Slider* light_ = nullptr;
  engine::Slider* speed_ = nullptr;
  engine::Toggle* turns_ = nullptr;
};

} // namespace gallery
