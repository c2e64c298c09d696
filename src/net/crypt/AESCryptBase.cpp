/*
 * Seals payloads with AES-256-GCM and opens them again, through two OpenSSL contexts that are
 * keyed once and then reused. SetKey must have installed a key first; each message afterwards sets
 * only a nonce, which leaves the expanded key in place. Enciphering and deciphering change their
 * contexts, so two threads can't run the same one on one object at once.
 */
#include "net/crypt/AESCryptBase.h"

#include <new>
#include <stdexcept>

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/text/Utf.h"
#include "net/crypt/TextBytes.h"

namespace {

// One byte a character, its low 8 bits.
std::string KeyBytes(std::string_view key) {
  std::string bytes;
  for (char16_t unit : engine::ToUtf16(key)) bytes += char(unit);
  return bytes;
}

} // namespace

void AESCryptBase::End::operator()(evp_cipher_ctx_st* context) const {
  EVP_CIPHER_CTX_free(context);
}

void AESCryptBase::SetKey(std::string_view key) {
  // Dropped before anything can throw, so a failed change of key leaves the cipher off instead of
  // on the old key.
  encrypt_.reset();
  decrypt_.reset();
  if (key.empty()) return;

  std::string bytes = KeyBytes(key);
  unsigned char digest[32];
  bool isKeyed = EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_sha256(), nullptr) == 1;
  Context encrypt(EVP_CIPHER_CTX_new());
  Context decrypt(EVP_CIPHER_CTX_new());
  if (!encrypt || !decrypt) throw std::bad_alloc();
  isKeyed = isKeyed && EVP_EncryptInit_ex(encrypt.get(), EVP_aes_256_gcm(), nullptr, digest, nullptr) == 1 &&
            EVP_DecryptInit_ex(decrypt.get(), EVP_aes_256_gcm(), nullptr, digest, nullptr) == 1;
  OPENSSL_cleanse(digest, sizeof digest);
  OPENSSL_cleanse(bytes.data(), bytes.size());
  if (!isKeyed) throw std::runtime_error("the payload cipher can't be keyed");
  encrypt_ = std::move(encrypt);
  decrypt_ = std::move(decrypt);
}

bool AESCryptBase::Encrypt(std::string_view bytes, std::string& result) {
  if (!enabled()) return false;
  // Nonce, enciphered bytes, tag: 5 bytes become 12 + 5 + 16 = 33. GCM needs no padding, so the
  // middle part keeps its length.
  result.resize(bytes.size() + Overhead);
  unsigned char* nonce = Bytes(result);
  unsigned char* enciphered = nonce + NonceSize;
  int length = 0;
  int rest = 0;
  return RAND_bytes(nonce, NonceSize) == 1 &&
         EVP_EncryptInit_ex(encrypt_.get(), nullptr, nullptr, nullptr, nonce) == 1 &&
         EVP_EncryptUpdate(encrypt_.get(), enciphered, &length, Bytes(bytes), int(bytes.size())) == 1 &&
         EVP_EncryptFinal_ex(encrypt_.get(), enciphered + length, &rest) == 1 &&
         EVP_CIPHER_CTX_ctrl(encrypt_.get(), EVP_CTRL_GCM_GET_TAG, TagSize, enciphered + bytes.size()) == 1;
}

bool AESCryptBase::Decrypt(std::string_view bytes, std::string& result) {
  if (!enabled() || bytes.size() < Overhead) return false;
  const unsigned char* nonce = Bytes(bytes);
  const size_t size = bytes.size() - Overhead;
  void* tag = const_cast<char*>(bytes.data() + NonceSize + size);
  result.resize(size);
  int length = 0;
  int rest = 0;
  // The tag is compared only in the final step, so it must be set before, and the result already
  // holds unproven bytes when that step fails.
  return EVP_DecryptInit_ex(decrypt_.get(), nullptr, nullptr, nullptr, nonce) == 1 &&
         EVP_DecryptUpdate(decrypt_.get(), Bytes(result), &length, nonce + NonceSize, int(size)) == 1 &&
         EVP_CIPHER_CTX_ctrl(decrypt_.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag) == 1 &&
         EVP_DecryptFinal_ex(decrypt_.get(), Bytes(result) + length, &rest) == 1;
}
