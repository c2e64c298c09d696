#include "net/crypt/DeviceSecret.h"

#include <optional>
#include <stdexcept>

#include <openssl/rand.h>

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace {

std::string RandomText(size_t length) {
  static constexpr char characters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
  std::string text(length, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(text.data()), int(length)) != 1) {
    throw std::runtime_error("this machine gives no random bytes");
  }
  for (char& c : text) c = characters[c & 63];
  return text;
}

} // namespace

std::string DeviceSecret(std::string_view name, size_t length, SecretState* state) {
  SecretState unasked;
  SecretState& found = state ? *state : unasked;
  found = SecretState::Kept;
  const std::string path = engine::DataFolder() + "/secrets/" + std::string(name);
  const engine::FolderLock lock(engine::DataFolder()); // another client may be making it
  std::optional<std::string> stored = engine::ReadFile(path);
  if (stored && stored->ends_with('\n')) stored->pop_back(); // written with an editor
  if (stored && stored->size() == length) return *stored;

  std::string secret = RandomText(length);
  // A file that is there but can't be used may still be mended: it is what stored data depends on.
  if (!engine::FileIsMissing(path)) {
    found = SecretState::Unreadable;
    engine::LogError("secrets", path + " can't be used; what it protects can't be read in this run");
  } else if (!engine::WriteFile(path, secret, {.userOnly = true})) {
    found = SecretState::Unwritable;
    engine::LogError("secrets", path + " can't be written; what is stored now can't be read in the next run");
  }
  return secret;
}
