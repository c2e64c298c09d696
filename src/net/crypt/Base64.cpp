/*
 * Converts between bytes and Base64 text with OpenSSL's block functions, sizing each buffer
 * beforehand.
 */
#include "net/crypt/Base64.h"

#include <algorithm>

#include <openssl/evp.h>

#include "net/crypt/TextBytes.h"

std::string Base64::Encode(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4, '\0');
  EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()));
  return text;
}

std::string Base64::Decode(std::string_view text) {
  std::string bytes(text.size() / 4 * 3, '\0');
  const int length = EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size()));
  // A failed decode reports -1, which becomes an empty result.
  bytes.resize(size_t(std::max(length, 0)));
  return bytes;
}
