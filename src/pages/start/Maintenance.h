#pragma once

#include "shared/dialogs/CommonMessage.h"

// Tells that the servers are being looked after, in the words of the login server, and leads to the news about it.
class Maintenance : public CommonMessage {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(Maintenance, CommonMessage)
};
