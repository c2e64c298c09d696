#include "assets/load/BundleFile.h"

#include <utility>

#include "assets/files/AssetBundleUtility.h"
#include "core/text/Hash.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"

std::optional<SharedBytes> BundleFile::Read(std::optional<std::string> received, bool need_verify) const {
  const bool isPadded = encrypt == AssetEncrypt::xor_;
  if (isPadded && !received) received = engine::ReadFile(path);
  if (isPadded && !received) return std::nullopt;
  if (need_verify && received && !IsRight(Hash::FromBytes(*received))) return std::nullopt;
  if (isPadded) AssetBundleUtility::Decrypt(*received, AssetBundleUtility::GetKey(name));

  std::optional<SharedBytes> bytes = received ? SharedBytes(std::move(*received)) : SharedBytes::FromFile(path);
  if (!bytes || (need_verify && !received && !IsRight(Hash::FromBytes(bytes->View())))) return std::nullopt;
  return encrypt == AssetEncrypt::off ? bytes->Part(AssetBundleUtility::GetLoadAssetBundleOffset(name)) : bytes;
}

bool BundleFile::IsRight(const Int4& hash) const {
  if (!record.isValid() || hash == record.fileHash()) return true;
  engine::LogError("Load", "the bytes of " + name.ToString() + " are damaged");
  return false;
}

bool BundleFile::Save(std::string_view bytes) const {
  if (!IsRight(Hash::FromBytes(bytes)) || !engine::WriteFile(path, bytes, {.durable = !record.isValid()})) return false;
  DeleteOlderBuilds();
  return true;
}

bool BundleFile::KeepReceived() const {
  const std::string received = receivedPath();
  if (!IsRight(Hash::FromFile(received)) || !engine::MoveFile(received, path)) {
    engine::DeleteFile(received);
    return false;
  }
  DeleteOlderBuilds();
  return true;
}

// The first 24 digits name the bundle, the others its build. What a killed client left of it goes too: the names of
// unfinished files begin with a dot.
void BundleFile::DeleteOlderBuilds() const {
  const size_t slash = path.rfind('/') + 1;
  const std::string folder = path.substr(0, slash), own = path.substr(slash), bundle = own.substr(0, 24);
  for (const std::string& prefix : {bundle, "." + bundle}) {
    for (const std::string& found : engine::ListFiles(folder, prefix)) {
      if (found != own) engine::DeleteFile(folder + found);
    }
  }
}
