#pragma once

#include <string>

#include "ui/navigation/Page.h"

// The guild's word to its members. Those who lead can write another one.
class GuildInformation : public Page {
 public:
  engine::Ref<engine::Text> txt_Text;
  engine::Ref<engine::SceneObject> go_Empty;
  engine::Ref<engine::SceneObject> go_EditMode;
  engine::Ref<ButtonEx> btn_EditButton;
  engine::Ref<Switcher> cmp_Buttons; // to read, or to make a new text known

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildInformation, Page)

 private:
  void UpdateText(const std::string& text);
  void UpdateEditMode(bool isEditing);
  void Apply();

  std::string text_;
};

class GuildInformationEdit : public Page {
 public:
  engine::Ref<InputFieldEx> txt_Input;
  engine::Ref<engine::Text> txt_RemainCount;
  engine::Ref<engine::Text> txt_MaxLength;
  engine::Ref<ButtonEx> btn_Registration;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildInformationEdit, Page)

 private:
  void OnValueChanged();

  engine::Connection changed_;
};
