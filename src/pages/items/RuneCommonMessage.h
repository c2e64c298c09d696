#pragma once

#include <string>

#include "shared/dialogs/CommonDialog.h"

// Tells in large letters that something was done to a rune, with an effect. It closes when that has ended.
class RuneCommonMessage : public CommonDialog {
 public:
  std::string effectName;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT(RuneCommonMessage, CommonDialog, effectName)

 private:
  engine::Task<> PlayEffect();
};
