#pragma once

#include "shared/dialogs/CommonDialog.h"

// Asks before tickets are spent to skip the boss of an event.
class SkipConfirmTicket : public CommonDialog {
 public:
  engine::Ref<engine::Text> txt_Info;
  engine::Ref<engine::Text> txt_TicketNumBefore;
  engine::Ref<engine::Text> txt_TicketNumAfter;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(SkipConfirmTicket, CommonDialog)
};
