/*
 * Keeps the code in the preferences with its name and its value enciphered. Entries are found by
 * the enciphered name, so the cipher must give the same text for it each time.
 */
#include "net/login/AuthCode.h"

#include "engine/files/Preferences.h"
#include "net/crypt/AES2.h"

using engine::Preferences;

namespace AuthCode {
namespace {

std::string StoredKey() {
  return AES2::EncryptRJ256(authCodeKey);
}

} // namespace

std::string Get() {
  return AES2::DecryptRJ256(Preferences::Current().GetText(StoredKey()));
}

void Set(std::string_view code) {
  // An empty code must not be stored: HasKey would be true from then on and keep the real one out.
  if (HasKey() || code.empty()) return;
  Preferences::Current().SetText(StoredKey(), AES2::EncryptRJ256(code));
  Preferences::Current().Save();
}

bool HasKey() {
  return Preferences::Current().Has(StoredKey());
}

void Delete() {
  Preferences::Current().Delete(StoredKey());
  Preferences::Current().Save();
}

} // namespace AuthCode
