#pragma once

#include <cstdint>
#include <optional>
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
  std::string receipt;       // see StoreReceipt.h
};

// What comes of a purchase in the store that is played here.
struct StoreAnswer {
  std::optional<StoreFailure> failure; // nothing is paid
  double late = 0;                     // paid at once, told so many seconds later
  int32_t times = 1;                   // told so often, a frame apart
  double deferred = 0;                 // paid only after so many seconds
  double ahead = 0;                    // by which the store's clock is wrong
  bool forged = false;                 // signed with another key
  DESCRIBE(StoreAnswer, failure, late, times, deferred, ahead, forged)
};

struct StorePrice {
  std::string id;
  double price = 0;
  DESCRIBE(StorePrice, id, price)
};

// How the store here sells: content/server/payments.json.
struct Payments {
  std::string key;                               // of its signatures
  std::vector<StorePrice> products;              // none: any product there is, at the usual price
  std::vector<StoreAnswer> answers;              // of the next purchases, one each; then all is paid at once
  std::optional<StoreSetupFailure> setupFailure; // nothing can be bought
  DESCRIBE(Payments, key, products, answers, setupFailure)
};

// Sells for real money, by the device's own shop. All notices come in the input phase of a frame. A purchase isn't over
// before Confirm: until then the store delivers it again at every setup, also in the next run of the client.
//
// This class is a shop of its own, in which nobody is asked and nothing is paid: for tests and for devices without a
// shop, together with a server that knows its key. What was bought is kept in a file until it is confirmed.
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
  virtual void Confirm(const std::string& transactionId);
  // Nobody is told anything any more.
  virtual void Terminate();

  const StoreProduct* Find(std::string_view productId) const; // null when there is none

  std::string paymentsFile; // read anew for each setup and purchase; without one `payments` holds
  Payments payments;

 protected:
  std::vector<StoreProduct> products_;
  Notices notices_;

 private:
  // One that was never confirmed.
  struct Kept {
    std::string productId;
    std::string orderId;
    std::string receipt;
    double due = 0;         // seconds since 1970: told from then on
    bool isAwaited = false; // paid only then
    int32_t times = 1;      // still to be told in this run
    DESCRIBE(Kept, productId, orderId, receipt, due, isAwaited)
  };

  void ReadPayments();
  StoreAnswer NextAnswer();
  std::string Receipt(const std::string& productId, const std::string& orderId, int32_t state, double time,
                      bool isForged) const;
  void TellLater(Callback<void()> notice);
  void Fail(const std::string& productId, StoreFailure reason);
  void Tell();
  void TellPurchase(const std::string& orderId);
  void Save() const;

  std::vector<Kept> kept_;
  std::vector<Callback<void()>> waiting_;
  std::string answersRead_; // a new list begins with its first one
  size_t answered_ = 0;
  int setupNumber_ = 0; // notices of a former setup are not told
  Connection frames_;
};

} // namespace engine
