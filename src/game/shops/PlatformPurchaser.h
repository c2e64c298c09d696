#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "engine/device/Store.h"
#include "engine/tasks/Task.h"
#include "game/shops/PurchaseError.h"
#include "game/shops/PurchaseLog.h"
#include "records/data/Shops.h"

// One product of the store, and the goods that it pays for.
struct Goods {
  int32_t lineupId = 0;
  std::string productId;
  std::string lineupName;
};

// Buys for real money. Each purchase takes the same way: the social server opens a transaction, the store is paid, the
// server checks the receipt and gives the goods, and only then the store is told that all is done. Before each step the
// journal has what the next one needs, so whatever ends the client in between, the next setup goes on from there.
//
// One purchase is under way at a time. Those that were interrupted, or paid later, wait until nobody else is.
class PlatformPurchaser : public engine::Tracked {
 public:
  using Lineups = std::vector<proto::PurchaseShopLineupOneInfo>;
  using Succeeded = engine::Callback<void(const Lineups& lineup_info, bool is_deferred)>;
  using Failed = engine::Callback<void(PurchaseError err)>;

  static constexpr int32_t RETRY_MAX = 3;
  static constexpr double TIMEOUT_SEC = 30;

  void Initialize(const std::vector<Goods>& goodses, const Succeeded& on_succeeded, const Failed& on_failed);
  // Waits for an answer that the server owes, and for nothing else: what isn't finished stays in the journal.
  engine::Task<> Terminate();
  void Buy(const std::string& product_id, const Succeeded& on_succeeded, const Failed& on_failed);
  // Once more with a purchase that failed.
  void Retry(PurchaseLog* log, const Succeeded& on_succeeded, const Failed& on_failed);
  // Ends the player's purchase if only the store still owes an answer. Should it be paid later, that is taken in as any
  // payment that was interrupted: the journal keeps its entry.
  bool GiveUpOnStore();

  bool IsBusy() const { return !isInitialized_ || IsPurchasing(); }
  bool IsPurchasing() const { return stat_ != Stat::Idling || isPendingProductPurchasing_; }
  bool IsSelling(const std::string& product_id) const { return goodses_.contains(product_id); }

 protected:
  struct Completed {
    proto::PurchaseCompleteInfo comp;
    Lineups lineup_info;
  };
  using Warned = engine::Callback<void(int64_t code)>;
  using TransactionOpened = engine::Callback<void(int64_t gavrinTransId)>;

  // The requests, as the server has them for the store of this device. They end both callbacks, however they end.
  virtual void Send_PurchaseStart(int32_t lineup_id, const std::string& product_id,
                                  const TransactionOpened& on_succeeded, const Warned& on_failed) = 0;
  virtual void Send_PurchaseEnd(const PurchaseLog& log, const engine::Callback<void(const Completed&)>& on_succeeded,
                                const Warned& on_failed) = 0;
  virtual void Send_PurchaseCancel(int64_t gavrinTransId, const std::string& failure_reason) = 0;
  virtual void Send_PurchaseComeback(int32_t lineup_id, const PurchaseLog& log, const TransactionOpened& on_succeeded,
                                     const Warned& on_failed) = 0;

 private:
  enum class Stat { Idling, TransactionGetting, PurchasingInStore, ReceiptVerification };

  // What the store tells.
  void OnInitialized();
  void ProcessPurchase(const engine::StoreProduct& product);
  void OnPurchaseFailed(const engine::StoreProduct& product, engine::StoreFailure failure_reason);
  void OnDeferredPurchase(const engine::StoreProduct& product);
  bool IsOfCurrentBuy(const engine::StoreProduct& product) const;
  void TakeIn(const engine::StoreProduct& product, bool isOld);

  // What the server is asked.
  void RequestGameServerToBegin(const std::string& product_id);
  void RequestGameServerToEnd(bool is_pending);
  void OnEndRefused(int64_t code, bool is_pending);
  void RequestGameServerToComeback(bool is_pending);
  void RequestGameServerToCancel(engine::StoreFailure failure_reason);
  engine::Hold AwaitAnswer();
  engine::Task<> GoOnWithoutAnswer();

  void Finish(PurchaseLog& log); // with the store, and with the journal
  void OnSucceeded(const Completed* completed, const std::string& product_id, bool is_pending, bool is_deferred);
  void OnFailed(PurchaseError err, bool is_pending);
  void EndPurchase();

  // Those that wait.
  void StartPending();
  engine::Task<> PendingProductPurchaser();
  engine::Ref<PurchaseLog> NextPending();
  void DropForgotten();

  Stat stat_ = Stat::Idling;
  bool isInitialized_ = false;
  std::map<std::string, Goods> goodses_; // by product
  engine::Ref<PurchaseLog> currentPurchaseLog_;
  Succeeded onSucceeded_;
  Failed onFailed_;
  int32_t retryCount_ = 0;            // since the last success
  std::set<std::string> knownOrders_; // of the store, delivered before
  engine::Hold activeStop_;           // the session isn't kept alive by itself meanwhile
  int32_t answer_ = 0;                // the one that the server owes; 0 for none
  int32_t lastAnswer_ = 0;

  std::vector<engine::Ref<PurchaseLog>> pendingProducts_;
  bool isPendingProductPurchasing_ = false; // one of them is under way
  bool isSentAnew_ = false;                 // under a new transaction, once
  engine::TaskHandle pendingTask_;
  double setupTime_ = 0;
};
