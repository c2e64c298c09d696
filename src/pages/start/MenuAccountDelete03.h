/*
 * Supplies DeleteConfirmation with the request to send and keeps its rule that no failed login
 * means already deleted.
 */
#pragma once

#include "pages/start/DeleteConfirmation.h"

// Deletes the whole account.
class MenuAccountDelete03 : public DeleteConfirmation {
 protected:
  void SendDelete(const engine::Callback<void()>& on_success, const Refused& on_refusal) override;

  COMPONENT(MenuAccountDelete03, DeleteConfirmation)
};
