// How the purchaser speaks with the social server, and how it goes on with purchases that were interrupted.
#include <algorithm>

#include "engine/device/Clock.h"
#include "game/session/GameManager.h"
#include "game/shops/PlatformPurchaser.h"
#include "game/shops/PurchaseLogManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "records/SvErr.h"
#include "ui/navigation/PageManager.h"

namespace {

// While it stands the session isn't kept alive by itself: the player may be paying in another window.
engine::Hold StopActive() {
  const auto game = GameManager::instance();
  if (!game) return {};
  game->activeStopFlag |= GameManager::Purchase;
  return engine::Hold([game] {
    if (game) game->activeStopFlag &= ~GameManager::Purchase;
  });
}

bool IsCompleted(SvErr code) {
  return code == SvErr::PurchaseDepositCompletedWarn || code == SvErr::PurchaseDepositRefundWarn ||
         code == SvErr::PurchaseUsedReceipt;
}

PurchaseError StartErrorOf(SvErr code) {
  using enum SvErr;
  switch (code) {
    case PurchaseOverHoldingLimitFreeCurrency:
      return PurchaseError::OverHoldingLimitFreeCurrency;
    case PurchaseOverHoldingLimitCurrency:
      return PurchaseError::OverHoldingLimitCurrency;
    case PurchaseOverLimitRefundWarn:
      return PurchaseError::OverLimitRefund;
    case PurchaseDepositRemainPointWarn:
    case PurchaseDepositIgnoreWarn:
    case PurchaseOutOfScheduleWarn:
      return PurchaseError::Error;
    case MaintenanceContentWarn:
      return PurchaseError::MaintenanceContentWarn;
    default:
      return IsCompleted(code) ? PurchaseError::CompletedWarn : PurchaseError::Retry;
  }
}

PurchaseError EndErrorOf(SvErr code) {
  using enum SvErr;
  switch (code) {
    case PurchaseDepositRemainPointWarn:
    case PurchaseDepositIgnoreWarn:
    case PurchaseOutOfScheduleWarn:
      return PurchaseError::RefundWarn;
    case PurchaseOverLimitRefundWarn:
      return PurchaseError::OverLimitRefund;
    case MaintenanceContentWarn:
      return PurchaseError::MaintenanceContentWarn;
    case IosReceiptCheckConnected:
      return PurchaseError::Error;
    default:
      return PurchaseError::Retry;
  }
}

PurchaseError ComebackErrorOf(SvErr code) {
  using enum SvErr;
  switch (code) {
    case PurchaseOverHoldingLimitFreeCurrency:
    case PurchaseOverHoldingLimitCurrency:
    case PurchaseDepositRemainPointWarn:
    case PurchaseOutOfScheduleWarn:
    case PurchaseOverLimitCurrency:
    case SyncGavrinWarn:
      return PurchaseError::DoNotWarn;
    case PurchaseDepositIgnoreWarn:
      return PurchaseError::RefundWarn;
    case PurchaseOverLimitRefundWarn:
      return PurchaseError::OverLimitRefund;
    case MaintenanceContentWarn:
      return PurchaseError::MaintenanceContentWarn;
    default:
      return PurchaseError::Retry;
  }
}

} // namespace

// Requests. An error of the line ends them without an answer: then the purchase has failed for now, while the journal
// and the store keep it for the next setup.

engine::Hold PlatformPurchaser::AwaitAnswer() {
  const int32_t number = answer_ = ++lastAnswer_;
  return engine::Hold([purchaser = engine::Ref<PlatformPurchaser>(this), number] {
    if (!purchaser || purchaser->answer_ != number) return;
    purchaser->answer_ = 0;
    purchaser->StartTask(purchaser->GoOnWithoutAnswer());
  });
}

// Not before the request has ended with all that it holds.
engine::Task<> PlatformPurchaser::GoOnWithoutAnswer() {
  co_await engine::NextFrame();
  OnFailed(PurchaseError::Retry, false);
}

void PlatformPurchaser::RequestGameServerToBegin(const std::string& product_id) {
  const auto goods = goodses_.find(product_id);
  PurchaseLogManager& journal = *PurchaseLogManager::instance();
  if (!currentPurchaseLog_) currentPurchaseLog_ = journal.FindLog(product_id); // begun before, and never paid
  if (!currentPurchaseLog_) currentPurchaseLog_ = journal.CreateLog(product_id, 0);
  if (goods == goodses_.end() || !currentPurchaseLog_) return OnFailed(PurchaseError::Error, false);
  stat_ = Stat::TransactionGetting;
  const auto buy = [this, product_id, answer = AwaitAnswer()](int64_t gavrinTransId) {
    answer_ = 0;
    if (!currentPurchaseLog_) return OnFailed(PurchaseError::Error, false);
    currentPurchaseLog_->SetGameServerTransId(gavrinTransId);
    activeStop_ = StopActive();
    if (currentPurchaseLog_->isReceiptValid()) return RequestGameServerToEnd(false);
    stat_ = Stat::PurchasingInStore;
    engine::Store::Current().Buy(product_id);
  };
  const auto refused = [this, product_id](int64_t code) {
    answer_ = 0;
    PurchaseLogManager::instance()->DeleteUnpaidLogs(product_id);
    const PurchaseError err = StartErrorOf(SvErr(code));
    if (err == PurchaseError::Error) PurchaseShopManager::instance()->isRequestUpdateLineup = true;
    OnFailed(err, false);
  };
  Send_PurchaseStart(goods->second.lineupId, product_id, {this, buy}, {this, refused});
}

void PlatformPurchaser::RequestGameServerToEnd(bool is_pending) {
  if (stat_ != Stat::TransactionGetting && stat_ != Stat::PurchasingInStore) return;
  if (!currentPurchaseLog_ || !currentPurchaseLog_->isReceiptValid()) return OnFailed(PurchaseError::Error, is_pending);
  stat_ = Stat::ReceiptVerification;
  const auto completed = [this, is_pending, answer = AwaitAnswer()](const Completed& reply) {
    answer_ = 0;
    const std::string product_id = currentPurchaseLog_->productId();
    Finish(*currentPurchaseLog_);
    OnSucceeded(&reply, product_id, is_pending, false);
  };
  Send_PurchaseEnd(*currentPurchaseLog_, {this, completed}, {this, [this, is_pending](int64_t code) {
                                                               answer_ = 0;
                                                               OnEndRefused(code, is_pending);
                                                             }});
}

void PlatformPurchaser::OnEndRefused(int64_t code, bool is_pending) {
  if (IsCompleted(SvErr(code))) {
    Finish(*currentPurchaseLog_);
    return OnFailed(PurchaseError::CompletedWarn, is_pending);
  }
  const PurchaseError err = EndErrorOf(SvErr(code));
  const bool isDead = err == PurchaseError::Retry && currentPurchaseLog_->gameServerTransId() != 0;
  if (!is_pending || !isDead || isSentAnew_) return OnFailed(err, is_pending);
  isSentAnew_ = true; // the server doesn't know that transaction any more: it knows the receipt
  currentPurchaseLog_->SetGameServerTransId(0);
  stat_ = Stat::PurchasingInStore;
  RequestGameServerToComeback(is_pending);
}

void PlatformPurchaser::RequestGameServerToComeback(bool is_pending) {
  const bool isReady = currentPurchaseLog_ && currentPurchaseLog_->isReceiptValid();
  const auto goods = isReady ? goodses_.find(currentPurchaseLog_->productId()) : goodses_.end();
  // What isn't sold any more can't be asked for anew: that payment stays open, and nobody did anything just now.
  if (goods == goodses_.end())
    return OnFailed(is_pending ? PurchaseError::DoNotWarn : PurchaseError::Error, is_pending);
  const auto opened = [this, is_pending, answer = AwaitAnswer()](int64_t gavrinTransId) {
    answer_ = 0;
    currentPurchaseLog_->SetGameServerTransId(gavrinTransId);
    RequestGameServerToEnd(is_pending);
  };
  const auto refused = [this, is_pending](int64_t code) {
    answer_ = 0;
    const bool isCompleted = IsCompleted(SvErr(code));
    if (isCompleted) Finish(*currentPurchaseLog_);
    OnFailed(isCompleted ? PurchaseError::CompletedWarn : ComebackErrorOf(SvErr(code)), is_pending);
  };
  Send_PurchaseComeback(goods->second.lineupId, *currentPurchaseLog_, {this, opened}, {this, refused});
}

void PlatformPurchaser::RequestGameServerToCancel(engine::StoreFailure failure_reason) {
  Send_PurchaseCancel(currentPurchaseLog_->gameServerTransId(), std::string(engine::EnumName(failure_reason)));
}

// Purchases that wait

void PlatformPurchaser::StartPending() {
  if (!pendingProducts_.empty() && !pendingTask_) pendingTask_ = StartTask(PendingProductPurchaser());
}

// One after the other, while the player does nothing else, and not before they have told their age. Only an answer that
// the server owes keeps them from touching anything.
engine::Task<> PlatformPurchaser::PendingProductPurchaser() {
  while (!pendingProducts_.empty()) {
    co_await engine::NextFrame();
    const auto pages = PageManager::instance();
    const auto shop = PurchaseShopManager::instance();
    const bool isFree = !pages || (pages->isQuiet() && !pages->isOpenPurchaseShopBuyPopup());
    if (stat_ != Stat::Idling || !isFree || (shop && !shop->isAgeVerified())) continue;
    DropForgotten();
    const engine::Ref<PurchaseLog> next = NextPending();
    if (!next) continue;

    const engine::Hold blocker = pages ? pages->HoldBlocker() : engine::Hold();
    isPendingProductPurchasing_ = true;
    currentPurchaseLog_ = next;
    stat_ = Stat::PurchasingInStore;
    activeStop_ = StopActive();
    next->gameServerTransId() != 0 ? RequestGameServerToEnd(true) : RequestGameServerToComeback(true);
    co_await engine::Until([this] { return stat_ == Stat::Idling; });
    isPendingProductPurchasing_ = false;
  }
}

// The first one whose receipt the store has given.
engine::Ref<PurchaseLog> PlatformPurchaser::NextPending() {
  const auto isReady = [](const auto& log) { return log && log->isReceiptValid(); };
  const auto ready = std::ranges::find_if(pendingProducts_, isReady);
  if (ready == pendingProducts_.end()) return nullptr;
  const engine::Ref<PurchaseLog> next = *ready;
  pendingProducts_.erase(ready);
  return next;
}

// The store tells at once what it has: of the others it was told already that they are done. Should it remember one
// later, that gets a new entry.
void PlatformPurchaser::DropForgotten() {
  std::erase(pendingProducts_, nullptr);
  if (engine::Clock::Current().RealTime() - setupTime_ < TIMEOUT_SEC) return;
  std::erase_if(pendingProducts_, [](const auto& log) {
    if (log->isReceiptValid()) return false;
    PurchaseLogManager::instance()->DeleteLog(log.Get());
    return true;
  });
}
