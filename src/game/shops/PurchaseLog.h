#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Tracked.h"
#include "engine/describe/Description.h"
#include "engine/device/Store.h"

// A purchase that the social server hasn't finished yet, as this device keeps it. Its journal owns it: whoever refers
// to one that was deleted sees none. What changes is on the device at once, enciphered. It is never logged: receipt and
// signature are worth money.
class PurchaseLog : public engine::Tracked {
 public:
  PurchaseLog() = default;
  PurchaseLog(int32_t idx, std::string_view product_id, int64_t game_server_trans_id);

  int32_t index = 0;      // in the journal
  bool isPending = false; // waits to be finished outside of a page's own purchase
  int32_t price = 0;      // what the store asked for, without what is behind the point

  const std::string& productId() const { return productId_; }
  int64_t gameServerTransId() const { return gameServerTransId_; }  // 0 until the server has given one
  const std::string& storeTransId() const { return storeTransId_; } // empty until it is paid
  bool isDeferred() const { return isDeferred_; } // came during a later purchase; the next setup drops it
  const std::optional<engine::StoreProduct>& product() const { return product_; } // as delivered in this run

  void SetGameServerTransId(int64_t id);
  void SetDeferred(bool isDeferred);
  void SetProduct(const engine::StoreProduct& product);

  bool isPaid() const { return !storeTransId_.empty(); }
  bool isReceiptValid() const { return isPaid() && product_ && !product_->receipt.empty(); }
  bool isEqualProduct(std::string_view product_id, std::string_view store_trans_id) const;

  void Save(bool immediate) const;
  // What the journal holds of it: JSON.
  virtual const engine::Type& StoredAs() const;

  DESCRIBE(PurchaseLog, (productId_, "_productId"), (gameServerTransId_, "_gameServerTransId"),
           (storeTransId_, "_storeTransId"), (isDeferred_, "_isDeferred"))

 protected:
  virtual void UpdateFromProduct(const engine::StoreProduct& product);

 private:
  std::string productId_;
  int64_t gameServerTransId_ = 0;
  std::string storeTransId_;
  bool isDeferred_ = false;
  std::optional<engine::StoreProduct> product_;
};

// Has what the server needs of the store's receipt.
class AndroidPurchaseLog : public PurchaseLog {
 public:
  using PurchaseLog::PurchaseLog;

  const std::string& json() const { return json_; }
  const std::string& signature() const { return signature_; }

  const engine::Type& StoredAs() const override;

  DESCRIBE_FROM(AndroidPurchaseLog, PurchaseLog, (json_, "_json"), (signature_, "_signature"))

 protected:
  void UpdateFromProduct(const engine::StoreProduct& product) override;

 private:
  std::string json_;
  std::string signature_;
};
