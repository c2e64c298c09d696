#pragma once

#include "shared/dialogs/CommonMessage.h"

// Asks to agree to the terms of use before the first game. The title hears the answer.
class Agreement : public CommonMessage {
 public:
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(Agreement, CommonMessage)
};
