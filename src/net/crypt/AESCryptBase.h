#pragma once

#include <memory>
#include <string>
#include <string_view>

struct evp_cipher_ctx_st;

// The payload cipher that client and servers share: AES-256-GCM under the SHA-256 digest of the key, with a random
// nonce before the enciphered bytes and a tag behind them. A payload grows by `Overhead`, and damage is noticed.
class AESCryptBase {
 public:
  static constexpr size_t NonceSize = 12;
  static constexpr size_t TagSize = 16;
  static constexpr size_t Overhead = NonceSize + TagSize;

  // Without a key, or with an empty one, the cipher is off.
  bool enabled() const { return encrypt_ != nullptr; }
  void SetKey(std::string_view key);

 protected:
  AESCryptBase() = default;
  explicit AESCryptBase(std::string_view key) { SetKey(key); }

  // False when the cipher is off or the bytes don't stand the test. The result's storage is used again.
  bool Encrypt(std::string_view bytes, std::string& result);
  bool Decrypt(std::string_view bytes, std::string& result);

 private:
  struct End {
    void operator()(evp_cipher_ctx_st* context) const;
  };
  using Context = std::unique_ptr<evp_cipher_ctx_st, End>;

  Context encrypt_;
  Context decrypt_;
};
