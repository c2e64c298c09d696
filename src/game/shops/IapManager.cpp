/*
 * Holds one purchaser from setup to end and lets purchases through to it only once its setup has
 * succeeded. Display takes the state from Uninitialized through Initializing to Initialized, or
 * back to the start when setup fails, so that it can be called again. Buy and Retry answer with an
 * Error at once in any other state.
 */
#include "game/shops/IapManager.h"

void IapManager::Display(std::unique_ptr<PlatformPurchaser> purchaser, const std::vector<Goods>& goodses,
                         const engine::Callback<void()>& on_succeeded, const Failed& on_failed) {
  if (state_ != State::Uninitialized) return on_failed(PurchaseError::Error);
  purchaser_ = std::move(purchaser);
  state_ = State::Initializing;
  purchaser_->Initialize(goodses,
                         {this,
                          [this, on_succeeded](const PlatformPurchaser::Lineups&, bool) {
                            state_ = State::Initialized;
                            on_succeeded();
                          }},
                         {this, [this, on_failed](PurchaseError err) {
                            state_ = State::Uninitialized;
                            on_failed(err);
                          }});
}

void IapManager::Buy(const std::string& product_id, const Succeeded& on_succeeded, const Failed& on_failed) {
  isInitialized() ? purchaser_->Buy(product_id, on_succeeded, on_failed) : on_failed(PurchaseError::Error);
}

void IapManager::Retry(PurchaseLog* log, const Succeeded& on_succeeded, const Failed& on_failed) {
  isInitialized() ? purchaser_->Retry(log, on_succeeded, on_failed) : on_failed(PurchaseError::Error);
}

engine::Task<> IapManager::Terminate() {
  // The purchaser has to outlive its own end, which may wait for the server. Buy still gets
  // through to it meanwhile, but its IsBusy() then refuses.
  if (purchaser_) co_await purchaser_->Terminate();
  purchaser_ = nullptr;
  state_ = State::Uninitialized;
}
