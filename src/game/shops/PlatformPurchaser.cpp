/*
 * Drives a purchase by what the store tells, with the journal as its memory. Buy and Retry keep
 * the caller's callbacks and ask the server to begin; the store's delivery then arrives in
 * ProcessPurchase, which goes on with the current purchase or lets TakeIn queue it. OnSucceeded
 * and OnFailed end a purchase: they reset the shared state through EndPurchase, answer the caller,
 * and only then let a waiting one start.
 */
#include "game/shops/PlatformPurchaser.h"

#include <algorithm>

#include "engine/describe/Json.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/StoreReceipt.h"
#include "game/shops/PurchaseLogManager.h"
#include "game/shops/PurchaseShopManager.h"

using engine::Store;
using engine::StoreFailure;
using engine::StoreProduct;

namespace {

// Reads the state out of the receipt's json; an empty or unreadable receipt counts as not awaited.
bool IsAwaited(const StoreProduct& product) {
  engine::StorePurchase purchase;
  const std::string json = engine::ReadReceipt(product.receipt).json;
  return !json.empty() && engine::FromJson(json, purchase) && purchase.purchaseState == engine::StorePurchase::Awaited;
}

PurchaseError ErrorOf(StoreFailure reason, const StoreProduct& product) {
  using enum StoreFailure;
  switch (reason) {
    case PurchasingUnavailable:
      return PurchaseError::PurchasingUnavailable;
    case ExistingPurchasePending:
      return PurchaseError::ExistingPurchasePending;
    case ProductUnavailable:
    case SignatureInvalid:
      return PurchaseError::Error;
    case UserCancelled:
    case PaymentDeclined:
      return PurchaseError::Cancelled;
    // The store gives no reason here, so the receipt decides: a payment still awaited must not be
    // offered for a retry.
    case Unknown:
      return IsAwaited(product) ? PurchaseError::ExistingPurchasePending : PurchaseError::Retry;
    default:
      return PurchaseError::Retry;
  }
}

} // namespace

// Setup and end

void PlatformPurchaser::Initialize(const std::vector<Goods>& goodses, const Succeeded& on_succeeded,
                                   const Failed& on_failed) {
  if (isInitialized_) return on_failed(PurchaseError::Error);
  if (!engine::Device::Current().HasNetwork()) return on_failed(PurchaseError::NetworkOffline);
  PurchaseLogManager::Create();
  std::vector<std::string> products;
  for (const Goods& goods : goodses) {
    // Goods that share a product ask the store for it once, and the first of them stays in the
    // map.
    if (goodses_.emplace(goods.productId, goods).second) products.push_back(goods.productId);
  }
  for (const auto& log : PurchaseLogManager::instance()->logs) { // also what isn't for sale any more
    products.push_back(log->productId());
    // A paid order that the store delivers again is thereby recognised as old and can't be
    // mistaken for the result of a new buy.
    if (log->isPaid()) knownOrders_.insert(log->storeTransId());
  }
  onSucceeded_ = on_succeeded;
  onFailed_ = on_failed;
  Store::Current().Initialize(
      products,
      {.onInitialized = {this, &PlatformPurchaser::OnInitialized},
       .onInitializeFailed = {this,
                              [this](engine::StoreSetupFailure reason) {
                                const bool isClosed = reason == engine::StoreSetupFailure::PurchasingUnavailable;
                                OnFailed(isClosed ? PurchaseError::PurchasingUnavailable : PurchaseError::Error, false);
                              }},
       .onPurchase = {this, &PlatformPurchaser::ProcessPurchase},
       .onPurchaseFailed = {this, &PlatformPurchaser::OnPurchaseFailed},
       .onDeferredPurchase = {this, &PlatformPurchaser::OnDeferredPurchase}});
}

void PlatformPurchaser::OnInitialized() {
  // Set before the callback in OnSucceeded runs, since until then IsBusy() would refuse a purchase
  // that it starts.
  isInitialized_ = true;
  setupTime_ = engine::Clock::Current().RealTime();
  PurchaseLogManager& journal = *PurchaseLogManager::instance();
  journal.DeleteDeferredLogs();
  std::set<std::string> products;
  for (const auto& [id, goods] : goodses_) products.insert(id);
  pendingProducts_ = journal.GetPendingProducts(products);
  // Answers the caller of Initialize, whose callbacks were kept in the same fields as those of a
  // purchase.
  OnSucceeded(nullptr, "", false, false);
}

engine::Task<> PlatformPurchaser::Terminate() {
  // Comes first: from here on new buys are refused and the store's deliveries are ignored while
  // the wait below lasts.
  isInitialized_ = false;
  pendingProducts_.clear();
  pendingTask_.Stop();
  co_await engine::Until([this] { return answer_ == 0; });
  Store::Current().Terminate();
  isPendingProductPurchasing_ = false;
  onSucceeded_ = {};
  onFailed_ = {};
  EndPurchase();
  goodses_.clear();
  // Goes last, as an answer that arrives during the wait may still have to finish its entry.
  PurchaseLogManager::Delete();
}

// A purchase of the player

void PlatformPurchaser::Buy(const std::string& product_id, const Succeeded& on_succeeded, const Failed& on_failed) {
  const StoreProduct* product = Store::Current().Find(product_id);
  // Checked before the callbacks are stored, so a refused call can't overwrite those of a purchase
  // under way.
  if (IsBusy() || !product || !product->isAvailable) return on_failed(PurchaseError::Error);
  onSucceeded_ = on_succeeded;
  onFailed_ = on_failed;
  RequestGameServerToBegin(product_id);
}

void PlatformPurchaser::Retry(PurchaseLog* log, const Succeeded& on_succeeded, const Failed& on_failed) {
  if (!log || IsBusy()) return on_failed(PurchaseError::Error);
  // With RETRY_MAX at 3 the count goes from 0 to 3 over three retries and the fourth gets
  // RetryLimit; OnSucceeded sets it back to 0.
  if (retryCount_ == RETRY_MAX) return on_failed(PurchaseError::RetryLimit);
  retryCount_++;
  currentPurchaseLog_ = log;
  Buy(log->productId(), on_succeeded, on_failed);
}

// What the store tells. It tells a purchase again at every setup until that is confirmed.

void PlatformPurchaser::ProcessPurchase(const StoreProduct& product) {
  // Must come before the order is noted below: an awaited one would otherwise count as old when it
  // is told again as paid.
  if (!isInitialized_ || IsAwaited(product)) return;
  const bool isOld = !knownOrders_.insert(product.transactionId).second;
  if (!isOld && IsOfCurrentBuy(product)) {
    currentPurchaseLog_->SetProduct(product);
    if (!currentPurchaseLog_->isReceiptValid()) return;
    // Without a server transaction, id 0, the end can't be asked for yet; the comeback gets one by
    // the receipt first.
    return currentPurchaseLog_->gameServerTransId() != 0 ? RequestGameServerToEnd(false)
                                                         : RequestGameServerToComeback(false);
  }
  TakeIn(product, isOld);
}

// One that was known before the store was asked for this one is another.
bool PlatformPurchaser::IsOfCurrentBuy(const StoreProduct& product) const {
  return stat_ == Stat::PurchasingInStore && !isPendingProductPurchasing_ && currentPurchaseLog_ &&
         currentPurchaseLog_->productId() == product.id;
}

// It was paid before, or for something else than what is being bought: it waits.
void PlatformPurchaser::TakeIn(const StoreProduct& product, bool isOld) {
  PurchaseLogManager& journal = *PurchaseLogManager::instance();
  PurchaseLog* log = journal.FindLog(product.id, product.transactionId);
  // The exact order is looked for first; an entry found by product alone may belong to another
  // purchase, which the next lines sort out.
  if (!log) log = journal.FindLog(product.id);
  const bool isOthers = log && log == currentPurchaseLog_.Get() && !log->isPaid(); // of the purchase under way
  // If an earlier order of a product arrives while the same product is being bought, the unpaid
  // entry found is that of the current buy. It is left alone, and the earlier order gets its own
  // entry with transaction 0.
  if (!log || isOthers) log = journal.CreateLog(product.id, 0);
  if (!log || (log == currentPurchaseLog_.Get() && log->isReceiptValid())) return; // told twice
  log->SetProduct(product);
  log->isPending = true;
  // Already queued: the entry has its fresh receipt now, and a second place in the queue would
  // process it twice.
  if (std::ranges::count(pendingProducts_, log, [](const auto& one) { return one.Get(); }) > 0) return;
  log->SetDeferred(isOld && stat_ != Stat::Idling);
  pendingProducts_.push_back(log);
  StartPending();
}

// What fails before the store was asked for this one is another.
void PlatformPurchaser::OnPurchaseFailed(const StoreProduct& product, StoreFailure failure_reason) {
  if (!isInitialized_) return;
  const bool isCurrent = IsOfCurrentBuy(product);
  // The cancel goes out before the unpaid entries are deleted, because it has to name the
  // transaction of the current one.
  if (isCurrent) RequestGameServerToCancel(failure_reason);
  PurchaseLogManager::instance()->DeleteUnpaidLogs(product.id, isCurrent ? nullptr : currentPurchaseLog_.Get());
  if (isCurrent) OnFailed(ErrorOf(failure_reason, product), false);
}

bool PlatformPurchaser::GiveUpOnStore() {
  // While answer_ isn't 0 the server is still working on a request, and ending the purchase then
  // would leave its answer without an owner.
  const bool isStoreAsked = stat_ == Stat::PurchasingInStore && !isPendingProductPurchasing_ && answer_ == 0;
  if (isStoreAsked) OnFailed(PurchaseError::DoNotWarn, false);
  return isStoreAsked;
}

// The store will tell once it is paid, and the server finds its transaction by the receipt.
void PlatformPurchaser::OnDeferredPurchase(const StoreProduct& product) {
  if (!IsOfCurrentBuy(product)) return;
  PurchaseLogManager::instance()->DeleteUnpaidLogs(product.id);
  OnSucceeded(nullptr, product.id, false, true);
}

// How a purchase ends

void PlatformPurchaser::Finish(PurchaseLog& log) {
  // The store is told before the entry goes. The other way round, a client that ended in between
  // would find the order again at the next setup with no entry for it.
  Store::Current().Confirm(log.storeTransId());
  PurchaseLogManager& journal = *PurchaseLogManager::instance();
  journal.DeleteUnpaidLogs(log.productId());
  // The journal owns the entry, so the reference must not be used after this.
  journal.DeleteLog(&log);
}

void PlatformPurchaser::OnSucceeded(const Completed* completed, const std::string& product_id, bool is_pending,
                                    bool is_deferred) {
  // Copied because EndPurchase clears the field; the state is idle again before the call, so the
  // callback may start the next purchase.
  const Succeeded succeeded = onSucceeded_;
  EndPurchase();
  retryCount_ = 0;
  succeeded(completed ? completed->lineup_info : Lineups(), is_deferred);
  const auto shop = PurchaseShopManager::instance();
  if (completed && is_pending && shop) {
    // Nothing is found for a product that came only from the journal and is no longer among the
    // goods.
    const auto goods = goodses_.find(product_id);
    if (goods != goodses_.end()) shop->CommonBuyPendingSuccessCallback(goods->second.lineupName);
    shop->isRequestUpdateLineup = true;
    if (shop->monthryInfo) shop->monthryInfo->now_currency = completed->comp.monthry_purchase.now_currency;
  }
  StartPending();
}

void PlatformPurchaser::OnFailed(PurchaseError err, bool is_pending) {
  const Failed failed = onFailed_;
  EndPurchase();
  failed(err);
  const auto shop = PurchaseShopManager::instance();
  if (is_pending && shop) shop->CommonBuyWarningCallback(nullptr, err);
  StartPending();
}

void PlatformPurchaser::EndPurchase() {
  onSucceeded_ = {};
  onFailed_ = {};
  currentPurchaseLog_ = nullptr;
  stat_ = Stat::Idling;
  isSentAnew_ = false;
  activeStop_.GiveBack();
}
