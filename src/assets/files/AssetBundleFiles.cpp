#include "assets/files/AssetBundleFiles.h"

#include "assets/load/AssetLoadManager.h"

using File = AssetBundleData::File;

namespace {

// The record of the same bundle in another table.
File FindIn(const AssetBundleData& table, const File& file) {
  AsciiString name;
  file.GetAssetBundleName(name);
  return table.Get(name);
}

} // namespace

bool AssetBundleFiles::Iterator::Next() {
  const bool hasNext = files && index + 1 < files->list.Count();
  file = hasNext ? files->list.datas[++index].value : File();
  return hasNext;
}

void AssetBundleFiles::Initialize(const AssetBundleData& main_data, const AssetBundleData& internal_data) {
  mainData = main_data;
  internalData = internal_data;
  fileDict = std::make_shared<Files>(mainData.count());
}

bool AssetBundleFiles::Initialize(bool main_is_reserving) {
  if (!AssetLoadManager::isValid()) return false;
  const auto tableOf = [](const AssetBundleManifestInfo* manifest) {
    return manifest ? manifest->data : AssetBundleData();
  };
  const AssetLoadManager& manager = *AssetLoadManager::instance();
  Initialize(tableOf(main_is_reserving ? manager.reserveManifest() : manager.mainManifest()),
             tableOf(manager.internalManifest()));
  return mainData.isValid();
}

bool AssetBundleFiles::IsLeftOut(const File& file, bool exclude_downlodead, bool exclude_internal) const {
  if (exclude_downlodead && file.isDownloaded()) return true;
  if (!exclude_internal) return false;
  const File shipped = FindIn(internalData, file);
  return shipped.isValid() && shipped.assetBundleHash() == file.assetBundleHash();
}

void AssetBundleFiles::Add(const File& file, bool exclude_downlodead, bool exclude_internal,
                           bool include_dependencies) {
  if (!file.isValid() || !fileDict || IsLeftOut(file, exclude_downlodead, exclude_internal)) return;
  if (!fileDict->Add(file.GetHashCode(), file) || !include_dependencies) return;
  for (int i = 0; i < file.dependencyCount(); i++) {
    const File needed = file.GetDependency(i);
    if (!IsLeftOut(needed, exclude_downlodead, exclude_internal)) fileDict->Add(needed.GetHashCode(), needed);
  }
}

void AssetBundleFiles::AddNeedDownloadAll(bool exclude_internal) {
  for (File file = mainData.begin(); file.isValid(); file = file.next()) Add(file, true, exclude_internal, false);
}

void AssetBundleFiles::AddNeedDownloadInternal() {
  for (File shipped = internalData.begin(); shipped.isValid(); shipped = shipped.next()) {
    const File file = FindIn(mainData, shipped);
    if (file.assetBundleHash() != shipped.assetBundleHash()) Add(file, true, false, false);
  }
}

int64_t AssetBundleFiles::totalSize() const {
  int64_t size = 0;
  for (Iterator each = iterator(); each.Next();) size += each.file.size();
  return size;
}
