#pragma once

#include <vector>

#include "engine/ui/RectTransform.h"
#include "ui/navigation/Page.h"
#include "ui/tweens/TweenComponents.h"

// The base of pages that show a room with several places, a tab for each.
class RoomTop : public Page {
 public:
  static constexpr std::string_view TabChangeSE = "se_60100007";

  engine::Ref<TweenLocalPosition> twn_TabCursorPos;
  engine::Ref<TweenUISize> twn_TabCursorSize;
  std::vector<engine::Ref<engine::SceneObject>> t_TabOns;
  std::vector<engine::Ref<engine::SceneObject>> t_TabOffs;
  std::vector<engine::Ref<engine::RectTransform>> t_Tabs;
  std::vector<engine::Ref<engine::SceneObject>> t_TabGroup; // what belongs to a tab; there may be none
  std::vector<engine::Ref<engine::SceneObject>> go_DragOffs;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  virtual void SetActiveButton(int index);
  virtual void OnChangeActiveUI(int /*index*/) {}
  // Moves the mark below the tabs there, within so many seconds.
  void SetActiveCursor(int index, float time = 0);

  // What floats beside things in the room.
  void SetPerspectiveUI(bool /*isShown*/) {}

  COMPONENT(RoomTop, Page, twn_TabCursorPos, twn_TabCursorSize, t_TabOns, t_TabOffs, t_Tabs, t_TabGroup, go_DragOffs)

 private:
  int lastTagIndex_ = -1;
};
