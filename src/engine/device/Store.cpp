#include "engine/device/Store.h"

#include <algorithm>
#include <utility>

#include "engine/describe/Json.h"
#include "engine/device/Clock.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

struct Purchase {
  std::string orderId;
  std::string productId;
  int32_t purchaseState = 0; // paid
  int64_t purchaseTime = 0;  // milliseconds since 1970
  DESCRIBE(Purchase, orderId, productId, purchaseState, purchaseTime)
};
struct Payload {
  std::string json, signature;
  DESCRIBE(Payload, json, signature)
};
struct Receipt {
  std::string Payload;
  DESCRIBE(Receipt, Payload)
};

std::string KeptFile() {
  return DataFolder() + "/store.json";
}

} // namespace

StoreProduct* Store::Find(std::string_view productId) {
  const auto found = std::ranges::find(products_, productId, &StoreProduct::id);
  return found != products_.end() ? &*found : nullptr;
}

void Store::Initialize(const std::vector<std::string>& productIds, Notices notices) {
  Terminate();
  notices_ = std::move(notices);
  frames_ = World::Current().onInput.Connect({this, &Store::Deliver});
  for (const std::string& id : productIds) {
    if (!Find(id)) products_.push_back({.id = id, .price = usualPrice});
  }
  if (products_.empty()) {
    return Await({this, [this] { notices_.onInitializeFailed(StoreSetupFailure::NoProductsAvailable); }});
  }
  Await({this, [this] { notices_.onInitialized(); }});
  for (const StoreProduct& purchase : ReadUnconfirmed()) {
    StoreProduct* product = Find(purchase.id);
    if (!product) continue;
    *product = purchase;
    Await({this, [this, purchase] { notices_.onPurchase(purchase); }});
  }
}

void Store::Buy(const std::string& productId) {
  StoreProduct* product = Find(productId);
  const bool isPending = product && std::ranges::count(ReadUnconfirmed(), productId, &StoreProduct::id) > 0;
  std::optional<StoreFailure> failure;
  if (!product || !product->isAvailable) {
    failure = StoreFailure::ProductUnavailable;
  } else if (isPending) {
    failure = StoreFailure::ExistingPurchasePending;
  } else if (!failures.empty()) {
    failure = failures.front();
    failures.erase(failures.begin());
  }
  if (failure) {
    const StoreProduct refused = product ? *product : StoreProduct{.id = productId, .isAvailable = false};
    return Await({this, [this, refused, reason = *failure] { notices_.onPurchaseFailed(refused, reason); }});
  }

  const auto time = int64_t(Clock::Current().UnixTime() * 1000);
  product->transactionId = productId + "-" + std::to_string(time);
  const std::string purchase = ToJson(Purchase{product->transactionId, productId, 0, time});
  product->receipt = ToJson(Receipt{ToJson(Payload{purchase, "local"})});
  std::vector<StoreProduct> unconfirmed = ReadUnconfirmed();
  unconfirmed.push_back(*product);
  KeepUnconfirmed(unconfirmed);
  Await({this, [this, bought = *product] { notices_.onPurchase(bought); }});
}

void Store::Confirm(const std::string& productId) {
  std::vector<StoreProduct> unconfirmed = ReadUnconfirmed();
  if (std::erase_if(unconfirmed, [&](const StoreProduct& product) { return product.id == productId; }) > 0) {
    KeepUnconfirmed(unconfirmed);
  }
}

void Store::Terminate() {
  waiting_.clear();
  products_.clear();
  notices_ = {};
  frames_.Disconnect();
}

void Store::Await(Callback<void()> notice) {
  waiting_.push_back(std::move(notice));
}

// What a notice causes is told in the next frame.
void Store::Deliver() {
  for (const Callback<void()>& notice : std::exchange(waiting_, {})) notice();
}

std::vector<StoreProduct> Store::ReadUnconfirmed() {
  std::vector<StoreProduct> purchases;
  const std::string file = KeptFile();
  if (FileExists(file)) FromJson(ReadFile(file).value_or("[]"), purchases);
  return purchases;
}

void Store::KeepUnconfirmed(const std::vector<StoreProduct>& purchases) {
  WriteFile(KeptFile(), ToJson(purchases), {.userOnly = true});
}

} // namespace engine
