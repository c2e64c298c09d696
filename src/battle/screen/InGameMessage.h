#pragma once

#include "shared/dialogs/CommonMessage.h"

// A question during a battle. Whoever opens it may give a callback as the event's first object: it gets the event that
// closes the dialog.
class InGameMessage : public CommonMessage {
 public:
  using Finished = engine::Callback<void(PageEvent& ev)>;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;

  COMPONENT(InGameMessage, CommonMessage)

 private:
  Finished onFinish_;
};
