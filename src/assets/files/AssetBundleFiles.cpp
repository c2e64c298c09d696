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

bool AssetBundleFiles::IsLeftOut(const File& file, const Choice& choice) const {
  if (choice.exclude_downlodead && file.isDownloaded()) return true;
  if (!choice.exclude_internal) return false;
  const File shipped = FindIn(internalData, file);
  return shipped.isValid() && shipped.assetBundleHash() == file.assetBundleHash();
}

void AssetBundleFiles::Add(const File& file, const Choice& choice) {
  if (!file.isValid() || !fileDict || IsLeftOut(file, choice)) return;
  if (!fileDict->Add(file.GetHashCode(), file) || !choice.include_dependencies) return;
  for (int i = 0; i < file.dependencyCount(); i++) {
    const File needed = file.GetDependency(i);
    if (!IsLeftOut(needed, choice)) fileDict->Add(needed.GetHashCode(), needed);
  }
}

void AssetBundleFiles::AddNeedDownloadAll(bool exclude_internal) {
  const Choice choice{.exclude_internal = exclude_internal, .include_dependencies = false};
  for (File file = mainData.begin(); file.isValid(); file = file.next()) Add(file, choice);
}

void AssetBundleFiles::AddNeedDownloadInternal() {
  for (File shipped = internalData.begin(); shipped.isValid(); shipped = shipped.next()) {
    const File file = FindIn(mainData, shipped);
    if (file.assetBundleHash() == shipped.assetBundleHash()) continue;
    Add(file, {.exclude_internal = false, .include_dependencies = false});
  }
}

int64_t AssetBundleFiles::totalSize() const {
  int64_t size = 0;
  for (Iterator each = iterator(); each.Next();) size += each.file.size();
  return size;
}
