#pragma once

#include "pages/start/DeleteConfirmation.h"

// Deletes only what was played; the account remains.
class MenuPlayDataDelete03 : public DeleteConfirmation {
 protected:
  void SendDelete(const engine::Callback<void()>& on_success, const Refused& on_refusal) override;
  // The data has gone on to another device.
  bool IsDeleted(SvErr error) const override { return error == SvErr::Php500GavrinOtherTakeOver; }

  COMPONENT(MenuPlayDataDelete03, DeleteConfirmation)
};
