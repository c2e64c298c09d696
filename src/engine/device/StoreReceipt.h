#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/describe/Description.h"

namespace engine {

// What the store's proof of a payment says, as JSON.
struct StorePurchase {
  static constexpr int32_t Paid = 0, Awaited = 4; // states

  std::string orderId;
  std::string productId;
  int32_t purchaseState = Paid;
  int64_t purchaseTime = 0; // milliseconds since 1970
  DESCRIBE(StorePurchase, orderId, productId, purchaseState, purchaseTime)
};

// That JSON, letter by letter, with the store's signature of it: a server believes nothing else.
struct SignedPurchase {
  std::string json;
  std::string signature;
  DESCRIBE(SignedPurchase, json, signature)
};

// The texts that stores give: {"Payload": "{\"json\": ..., \"signature\": ...}"}, or the inner object by itself.
std::string MakeReceipt(const SignedPurchase& purchase);
SignedPurchase ReadReceipt(const std::string& receipt); // both empty for anything else

// How the store that is played here signs: HMAC-SHA256 in lower-case hex.
std::string SignPurchase(std::string_view key, std::string_view json);
bool IsSignedBy(std::string_view key, const SignedPurchase& purchase);

} // namespace engine
