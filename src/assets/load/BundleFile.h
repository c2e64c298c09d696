#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "assets/files/AssetBundleData.h"
#include "assets/files/AssetPath.h"
#include "assets/files/BundleBytes.h"

// A bundle as it is stored: where, and how its bytes are read and kept. Any thread may call it.
struct BundleFile {
  std::string path;
  AsciiString name; // of the stored file: the key of its protection
  AssetEncrypt encrypt = AssetEncrypt::not_;
  AssetBundleData::File record; // what the bytes must be; manifests have none

  // The readable bytes: of the file, or those that were received when there are some. Nothing when the file can't be
  // read or when they should be verified and are others.
  std::optional<BundleBytes> Read(std::optional<std::string> received, bool need_verify) const;

  enum class Saved { Yes, Damaged, Unwritable };
  // Keeps received bytes that are what they must be, in place of older builds of the bundle, which go first. The file
  // is there whole, or as it was before. A download goes to receivedPath first, and is kept from there. Several clients
  // may share the folder: what another one has stored meanwhile is as good.
  Saved Save(std::string_view bytes) const;
  Saved KeepReceived() const;
  std::string receivedPath() const; // of this process alone
  bool IsStoredRight() const { return record.Verify(path) == 1; }

 private:
  bool IsRight(const Int4& hash) const;
  Saved Finish(bool isWritten) const;
  void DeleteOlderBuilds() const;
};
