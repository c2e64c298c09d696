#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Replaceable.h"
#include "engine/base/Signal.h"
#include "engine/describe/Description.h"

namespace engine {

enum class StoreSetupFailure : uint8_t { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };
ENUM_NAMES(StoreSetupFailure, PurchasingUnavailable, NoProductsAvailable, AppNotKnown)

enum class StoreFailure : uint8_t {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,
  Unknown,
};
ENUM_NAMES(StoreFailure, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid,
           UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown)

struct StoreProduct {
  std::string id;
  double price = 0; // in the player's currency
  bool isAvailable = true;
  std::string transactionId; // of its latest purchase
  std::string receipt;       // {"Payload": "{\"json\": the purchase as JSON, \"signature\": ...}"}
  DESCRIBE(StoreProduct, id, price, isAvailable, transactionId, receipt)
};

// Sells for real money, by the device's own shop. All notices come in the input phase of a frame. A purchase isn't over
// before Confirm: until then the store delivers it again at every setup, also in the next run of the client.
//
// This class is a shop of its own, in which all goods are free of charge and nobody is asked: for tests and for devices
// without a shop, together with a server that takes its receipts.
class Store : public Tracked, public Replaceable<Store> {
 public:
  struct Notices {
    Callback<void()> onInitialized;
    Callback<void(StoreSetupFailure reason)> onInitializeFailed;
    Callback<void(const StoreProduct& product)> onPurchase; // a new one, or one that was never confirmed
    Callback<void(const StoreProduct& product, StoreFailure reason)> onPurchaseFailed;
    Callback<void(const StoreProduct& product)> onDeferredPurchase; // it will be paid later
  };

  // They can all be bought any number of times.
  virtual void Initialize(const std::vector<std::string>& productIds, Notices notices);
  virtual void Buy(const std::string& productId);
  virtual void Confirm(const std::string& productId);
  // Nobody is told anything any more.
  virtual void Terminate();

  StoreProduct* Find(std::string_view productId); // null when there is none

  double usualPrice = 120;
  std::vector<StoreFailure> failures; // of the next purchases, in place of these

 protected:
  std::vector<StoreProduct> products_;
  Notices notices_;

 private:
  void Await(Callback<void()> notice);
  void Deliver();
  static std::vector<StoreProduct> ReadUnconfirmed();
  static void KeepUnconfirmed(const std::vector<StoreProduct>& purchases);

  std::vector<Callback<void()>> waiting_;
  Connection frames_;
};

} // namespace engine
