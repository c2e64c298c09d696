#pragma once

#include <span>
#include <string>
#include <string_view>

#include "assets/files/AssetPath.h"
#include "core/text/AsciiString.h"
#include "core/text/Int4.h"

// The rules for names and contents of stored bundles, shared by the client and the packer.
namespace AssetBundleUtility {

// The folder of all stored bundles.
const std::string& GetStoragePath();
// The folder on the bundle server and among the shipped files; also the bundle part of manifest paths.
constexpr std::string_view GetActivePlatformName() {
  return "and";
}

// "5e/" and 56 digits: each build of a bundle has a file of its own.
AsciiString GetStoredFileName(const AsciiString& bundle_name, const Int4& bundle_hash);
// The stored name of the main manifest. The internal one's ends in "_internal".
AsciiString GetManifestName();
AsciiString GetInternalManifestName();

// The pad of "xor" bundles; applied twice it restores the bytes.
void Encrypt(std::span<char> bytes, int key_value);
inline void Decrypt(std::span<char> bytes, int key_value) {
  Encrypt(bytes, key_value);
}
// The key belongs to the name of the stored file.
int GetKey(const AsciiString& file_name);
// How many filler bytes stand before an "off" bundle.
int GetLoadAssetBundleOffset(const AsciiString& file_name);
// The stored form of a bundle's bytes.
std::string Protect(std::string bytes, AssetEncrypt encrypt, const AsciiString& file_name);

} // namespace AssetBundleUtility
