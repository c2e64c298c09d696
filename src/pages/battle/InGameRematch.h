#pragma once

#include <cstdint>
#include <string>

#include "ui/navigation/Page.h"

class TextEx;

// Asks after a story's battle whether to fight it once more, and says what that takes.
class InGameRematch : public Page {
 public:
  engine::Ref<TextEx> txt_Message;
  engine::Ref<engine::SceneObject> go_Cost1;
  engine::Ref<TextEx> txt_StaminaType;
  engine::Ref<TextEx> txt_StaminaBefore;
  engine::Ref<TextEx> txt_StaminaAfter;
  engine::Ref<engine::SceneObject> go_Cost2; // tickets, which stories don't take

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  static std::string ToPointString(int64_t point);

  COMPONENT_CLASS(InGameRematch, Page)

 private:
  void Rematch();
};
