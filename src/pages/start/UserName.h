#pragma once

#include <string>

#include "ui/navigation/Page.h"

// Asks a new player's name; from the profile the same page changes it. The server has the last word on names: one that
// it refuses stays in the field, to be mended.
class UserName : public Page {
 public:
  static constexpr int MaxLength = 10; // in 16-bit units

  engine::Ref<engine::InputField> txt_Name;
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::SceneObject> go_ButtonDisable; // its look as long as there is no name
  engine::Ref<engine::SceneObject> go_ProhibitedWord;
  engine::Ref<engine::SceneObject> go_Message;
  engine::Ref<engine::SceneObject> go_Overlay;
  engine::Ref<engine::SceneObject> go_CloseButton;
  // For developers.
  engine::Ref<engine::SceneObject> go_DebugButton;
  engine::Ref<engine::SceneObject> cmp_DebugSlider;
  engine::Ref<engine::SceneObject> tgl_DebugToggle;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

 private:
  void OnNameChanged(const std::string& name);
  void Confirm();

  engine::Connection typing_;
  bool isTutorialSkip_ = false;

  COMPONENT_CLASS(UserName, Page)
};
