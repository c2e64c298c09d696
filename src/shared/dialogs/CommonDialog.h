#pragma once

#include <array>

#include "ui/navigation/CommonDialogBase.h"

// The base of the game's dialogs: see SystemDialogs for what opens them. Its message wraps by the rules of Japanese,
// its buttons sound as their labels ask for, and icons in it open the details of what they show.
class CommonDialog : public CommonDialogBase {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(CommonDialog, CommonDialogBase)

 protected:
  std::array<engine::Text*, 3> Labels() const { return {txt_Button1.Get(), txt_Button2.Get(), txt_Button3.Get()}; }

 private:
  void SetButtonSE(const engine::Text& label, int number) const;
};
