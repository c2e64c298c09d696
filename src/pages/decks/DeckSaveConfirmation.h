#pragma once

#include "shared/dialogs/CommonMessage.h"

// Asks whether to save a deck that was changed, and whether to ask that again.
class DeckSaveConfirmation : public CommonMessage {
 public:
  engine::Ref<engine::SceneObject> go_CheckBoxOff;
  engine::Ref<engine::SceneObject> go_CheckBoxOn; // ticked: it won't ask again

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckSaveConfirmation, CommonMessage)

 private:
  void SetAsked(bool isAsked);
};
