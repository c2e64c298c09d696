#pragma once

#include <cstdint>
#include <string>

#include "ui/navigation/Page.h"

class InGameManager;

// The menu of a battle. One that goes turn by turn waits meanwhile.
class InGameOption : public Page {
 public:
  engine::Ref<SwitcherGroup> tgl_Direction;
  engine::Ref<SwitcherGroup> tgl_Auto;
  engine::Ref<SwitcherGroup> tgl_Speed;
  engine::Ref<TextEx> txt_Button1;
  engine::Ref<ButtonEx> btn_GiveupButton;
  engine::Ref<engine::Sprite> img_BattleSkipButton; // where the battle can be skipped, not given up

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  // Asks whether to give the battle up, or to skip it; the battle's page gets the event "GiveUp" or "Skip".
  static void OpenGiveUpDialog(InGameManager& battle, bool canChangePause);
  // The texts of that question: the button that opens it, the message, yes and no.
  static std::string GetGiveUpStringKey(const InGameManager& battle, bool isNpcDeck);

  COMPONENT_CLASS(InGameOption, Page)

 private:
  void SetupGiveUpButton();

  engine::Hold pause_;
};
