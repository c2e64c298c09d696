#include "assets/files/AssetBundleUtility.h"

#include <array>
#include <cstdint>

#include "core/device/PlatformUtility.h"
#include "core/text/Hash.h"
#include "engine/base/Statics.h"

namespace AssetBundleUtility {

namespace {

std::string cachedStoragePath;
const engine::ClearedOnReset cleared([] { cachedStoragePath.clear(); });

} // namespace

const std::string& GetStoragePath() {
  if (cachedStoragePath.empty()) cachedStoragePath = PlatformUtility::GetStoragePath() + "/data";
  return cachedStoragePath;
}

AsciiString GetStoredFileName(const AsciiString& bundle_name, const Int4& bundle_hash) {
  AsciiString name;
  name.AppendHex(Hash::GetHashCode(bundle_name, 0) & 255, 2);
  name.Append('/');
  for (int pattern = 1; pattern <= 3; pattern++) name.AppendHex(Hash::GetHashCode(bundle_name, pattern), 8);
  for (int word : {bundle_hash.x, bundle_hash.y, bundle_hash.z, bundle_hash.w}) name.AppendHex(word, 8);
  return name;
}

AsciiString GetManifestName() {
  return AsciiString(static_cast<unsigned>(Hash::GetHashCode(GetActivePlatformName(), 1)), 8);
}

AsciiString GetInternalManifestName() {
  AsciiString name = GetManifestName();
  name.Append("_internal");
  return name;
}

void Encrypt(std::span<char> bytes, int key_value) {
  const uint32_t low = key_value;
  const uint32_t high = key_value < 0 ? ~0u : ~low;
  std::array<char, 8> pad;
  for (int i = 0; i < 4; i++) {
    pad[i] = static_cast<char>(low >> 8 * i);
    pad[i + 4] = static_cast<char>(high >> 8 * i);
  }
  // Whole pads first: bundles can be large.
  size_t i = 0;
  for (; i + pad.size() <= bytes.size(); i += pad.size()) {
    for (size_t k = 0; k < pad.size(); k++) bytes[i + k] ^= pad[k];
  }
  for (size_t k = 0; i + k < bytes.size(); k++) bytes[i + k] ^= pad[k];
}

int GetKey(const AsciiString& file_name) {
  return Hash::GetHashCode(file_name, 0);
}

int GetLoadAssetBundleOffset(const AsciiString& file_name) {
  const int hash = GetKey(file_name);
  int offset = 1;
  for (int k = 0; k <= (hash & 3); k++) offset += 128 + (hash >> (4 + 4 * k) & 127);
  return offset;
}

std::string Protect(std::string bytes, AssetEncrypt encrypt, const AsciiString& file_name) {
  if (encrypt == AssetEncrypt::xor_) {
    Encrypt(bytes, GetKey(file_name));
  } else if (encrypt == AssetEncrypt::off) {
    std::string filler(GetLoadAssetBundleOffset(file_name), '\0');
    Encrypt(filler, GetKey(file_name));
    bytes.insert(0, filler);
  }
  return bytes;
}

} // namespace AssetBundleUtility
