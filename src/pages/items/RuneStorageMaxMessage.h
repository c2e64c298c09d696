#pragma once

#include "shared/dialogs/CommonMessage.h"

// The storage of runes is full: the player goes there, or buys more room while there is any.
class RuneStorageMaxMessage : public CommonMessage {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(RuneStorageMaxMessage, CommonMessage)
};
