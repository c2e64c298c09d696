#include "assets/load/BundleFile.h"

#include <cerrno>
#include <csignal>
#include <utility>

#include <unistd.h>

#include "assets/files/AssetBundleUtility.h"
#include "core/text/Hash.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/text/Numbers.h"

namespace {

// By another client that is running.
bool IsBeingWritten(std::string_view name) {
  const size_t dot = name.find('.', 1);
  if (dot == name.npos) return false;
  const std::string_view digits = name.substr(dot + 1, name.find_first_not_of("0123456789", dot + 1) - dot - 1);
  const std::optional<int> process = engine::ParseInt(digits);
  return process && *process > 0 && *process != getpid() && (kill(*process, 0) == 0 || errno == EPERM);
}

} // namespace

std::string BundleFile::receivedPath() const {
  return path + "." + std::to_string(getpid()) + ".received";
}

std::optional<BundleBytes> BundleFile::Read(std::optional<std::string> received, bool need_verify) const {
  const size_t filler = encrypt == AssetEncrypt::off ? AssetBundleUtility::GetLoadAssetBundleOffset(name) : 0;
  const bool isPadded = encrypt == AssetEncrypt::xor_;
  if (isPadded && !received) received = engine::ReadFile(path);
  if (!received) {
    if (isPadded || (need_verify && !IsRight(Hash::FromFile(path)))) return std::nullopt;
    return BundleBytes::FromFile(path, filler);
  }
  if (need_verify && !IsRight(Hash::FromBytes(*received))) return std::nullopt;
  if (isPadded) AssetBundleUtility::Decrypt(*received, AssetBundleUtility::GetKey(name));
  return SharedBytes(std::move(*received)).Part(filler);
}

bool BundleFile::IsRight(const Int4& hash) const {
  if (!record.isValid() || hash == record.fileHash()) return true;
  engine::LogError("Load", "the bytes of " + name.ToString() + " are damaged");
  return false;
}

BundleFile::Saved BundleFile::Save(std::string_view bytes) const {
  if (!IsRight(Hash::FromBytes(bytes))) return Saved::Damaged;
  DeleteOlderBuilds();
  return Finish(engine::WriteFile(path, bytes, {.durable = !record.isValid()}));
}

BundleFile::Saved BundleFile::KeepReceived() const {
  const std::string received = receivedPath();
  if (!engine::FileExists(received)) return Finish(false);
  if (!IsRight(Hash::FromFile(received))) {
    engine::DeleteFile(received);
    return Saved::Damaged;
  }
  DeleteOlderBuilds();
  const bool isMoved = engine::MoveFile(received, path);
  if (!isMoved) engine::DeleteFile(received);
  return Finish(isMoved);
}

BundleFile::Saved BundleFile::Finish(bool isWritten) const {
  return isWritten || IsStoredRight() ? Saved::Yes : Saved::Unwritable;
}

// The first 24 digits name the bundle, the others its build. What a killed client left of it goes too: unfinished files
// are named after the stored one, some behind a dot, with the number of their process. All this goes before the new
// file comes into its place: once that is there, nobody looks for the rest.
void BundleFile::DeleteOlderBuilds() const {
  const size_t slash = path.rfind('/') + 1;
  const std::string folder = path.substr(0, slash), bundle = path.substr(slash, 24), received = receivedPath();
  for (const std::string& prefix : {bundle, "." + bundle}) {
    for (const std::string& found : engine::ListFiles(folder, prefix)) {
      const std::string file = folder + found;
      if (file != path && file != received && !IsBeingWritten(found)) engine::DeleteFile(file);
    }
  }
}
