/*
 * Packs a signed purchase into a receipt and back, and signs and checks such texts. The purchase's
 * JSON stays a string throughout, because the signature covers its exact characters; in a receipt
 * it is therefore escaped twice, and reading undoes one level at a time.
 */
#include "engine/device/StoreReceipt.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "engine/describe/Json.h"

namespace engine {
namespace {

struct Receipt {
  std::string Payload;
  std::string json, signature;
  DESCRIBE(Receipt, Payload, json, signature)
};
struct Wrapped {
  std::string Payload;
  DESCRIBE(Wrapped, Payload)
};

} // namespace

std::string MakeReceipt(const SignedPurchase& purchase) {
  return ToJson(Wrapped{ToJson(purchase)});
}

SignedPurchase ReadReceipt(const std::string& receipt) {
  Receipt outer;
  if (receipt.empty() || !FromJson(receipt, outer)) return {};
  if (outer.Payload.empty()) return {outer.json, outer.signature};
  SignedPurchase purchase;
  return FromJson(outer.Payload, purchase) ? purchase : SignedPurchase();
}

std::string SignPurchase(std::string_view key, std::string_view json) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int length = 0;
  // A default-made view has a null data pointer, so an empty text takes its place.
  HMAC(EVP_sha256(), key.data() ? key.data() : "", int(key.size()), reinterpret_cast<const unsigned char*>(json.data()),
       json.size(), digest, &length);
  constexpr char digits[] = "0123456789abcdef";
  std::string hex;
  for (unsigned int i = 0; i < length; i++) {
    hex += digits[digest[i] >> 4];
    hex += digits[digest[i] & 15];
  }
  return hex;
}

bool IsSignedBy(std::string_view key, const SignedPurchase& purchase) {
  const std::string expected = SignPurchase(key, purchase.json);
  // The sizes must agree first, since the comparison reads that many bytes from both. Upper-case
  // hex does not match.
  return purchase.signature.size() == expected.size() &&
         CRYPTO_memcmp(purchase.signature.data(), expected.data(), expected.size()) == 0;
}

} // namespace engine
