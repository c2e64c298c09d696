#pragma once

#include "game/shops/PlatformPurchaser.h"

// Speaks with the social server as it wants it for the store of this device, and has the journal keep what that needs.
class AndroidPlatformPurchaser final : public PlatformPurchaser {
 public:
  AndroidPlatformPurchaser();

 private:
  void Send_PurchaseStart(int32_t lineup_id, const std::string& product_id, const TransactionOpened& on_succeeded,
                          const Warned& on_failed) override;
  void Send_PurchaseEnd(const PurchaseLog& log, const engine::Callback<void(const Completed&)>& on_succeeded,
                        const Warned& on_failed) override;
  void Send_PurchaseCancel(int64_t gavrinTransId, const std::string& failure_reason) override;
  void Send_PurchaseComeback(int32_t lineup_id, const PurchaseLog& log, const TransactionOpened& on_succeeded,
                             const Warned& on_failed) override;
};
