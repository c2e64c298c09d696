#pragma once

#include <string>

#include "engine/base/Signal.h"
#include "ui/navigation/Page.h"

// Gives a group of decks another name: the one that is edited, unless the player chooses another here.
class DeckMenuEditGroupName : public Page {
 public:
  engine::Ref<engine::InputField> txt_GroupName;
  engine::Ref<engine::Text> txt_GroupLabel; // the present name
  engine::Ref<ButtonEx> btn_OK;
  engine::Ref<engine::SceneObject> go_Disable;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckMenuEditGroupName, Page)

 private:
  void ShowGroup(int32_t index);
  void OnNameChanged(const std::string& name);
  void SendName();

  int32_t group_ = 0;
  engine::Connection typed_;
};
