#pragma once

#include <cstdint>

// Why something wasn't bought, for the pages of the shop.
enum class PurchaseError : int32_t {
  PurchasingUnavailable,
  NetworkOffline,
  Cancelled,
  Retry,
  RetryLimit,
  Error,
  OverLimitRefund,
  RefundWarn,
  CompletedWarn, // it was credited before
  ExistingPurchasePending,
  MaintenanceContentWarn,
  OverHoldingLimitCurrency,
  OverHoldingLimitFreeCurrency,
  DoNotWarn,
};
