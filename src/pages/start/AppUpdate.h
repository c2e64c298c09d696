#pragma once

#include "shared/dialogs/CommonMessage.h"

// Tells of a newer version of the game. It stays until the player closes it.
class AppUpdate : public CommonMessage {
 public:
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(AppUpdate, CommonMessage)
};
