/*
 * Stands between the shop's pages and the purchaser, and guards each call against a store that
 * isn't set up. The state tells how far the setup is, while whether a purchase runs is asked of
 * the purchaser itself.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "game/shops/PlatformPurchaser.h"

// The device's store, as long as a page sells for real money: the manager of the shop adds it for each setup and ends
// it afterwards.
class IapManager : public ComponentSingleton<IapManager> {
 public:
  using Succeeded = PlatformPurchaser::Succeeded;
  using Failed = PlatformPurchaser::Failed;
  enum class State { Uninitialized, Initializing, Initialized };

  void Display(std::unique_ptr<PlatformPurchaser> purchaser, const std::vector<Goods>& goodses,
               const engine::Callback<void()>& on_succeeded, const Failed& on_failed);
  void Buy(const std::string& product_id, const Succeeded& on_succeeded, const Failed& on_failed);
  void Retry(PurchaseLog* log, const Succeeded& on_succeeded, const Failed& on_failed);
  // False without a purchaser, and also when the purchase is at a step that can't be given up.
  bool GiveUpOnStore() { return purchaser_ && purchaser_->GiveUpOnStore(); }
  engine::Task<> Terminate();

  State state() const { return state_; }
  bool isInitialized() const { return state_ == State::Initialized; }
  bool isPurchasing() const { return purchaser_ && purchaser_->IsPurchasing(); }
  // Covers the setup too, during which the purchaser itself doesn't count as purchasing.
  bool isBusy() const { return state_ == State::Initializing || isPurchasing(); }
  // Tells only that the product was among the goods of the setup; whether the store has it
  // available is checked in Buy.
  bool isSelling(const std::string& product_id) const { return isInitialized() && purchaser_->IsSelling(product_id); }

  COMPONENT(IapManager, ComponentSingleton<IapManager>)

 private:
  State state_ = State::Uninitialized;
  std::unique_ptr<PlatformPurchaser> purchaser_;
};
