/*
 * Feeds parts into one OpenSSL context and ends it through Finish, as hex text or as four numbers.
 * Nothing may be added afterwards.
 */
#include "Digest.h"

#include <cstdio>
#include <cstring>

#include <openssl/evp.h>

Digest::Digest() : context_(EVP_MD_CTX_new()) {
  EVP_DigestInit_ex(context_, EVP_sha256(), nullptr);
}

Digest::~Digest() {
  EVP_MD_CTX_free(context_);
}

void Digest::Add(std::string_view part) {
  // With its length, so that parts can't run into one another.
  const uint64_t length = part.size();
  // Keeps "ab", "c" apart from "a", "bc".
  EVP_DigestUpdate(context_, &length, sizeof length);
  EVP_DigestUpdate(context_, part.data(), part.size());
}

std::string Digest::Finish() {
  std::string bytes(EVP_MAX_MD_SIZE, '\0');
  // Becomes 32 for SHA-256, to which the larger buffer is cut.
  unsigned length = 0;
  EVP_DigestFinal_ex(context_, reinterpret_cast<unsigned char*>(bytes.data()), &length);
  bytes.resize(length);
  return bytes;
}

std::string Digest::Text() {
  std::string text;
  for (unsigned char byte : Finish()) {
    char digits[3];
    snprintf(digits, sizeof digits, "%02x", byte);
    text += digits;
  }
  return text;
}

Int4 Digest::First() {
  Int4 first;
  // Copies the first 16 bytes while the temporary string still lives.
  memcpy(&first, Finish().data(), sizeof first);
  return first;
}
