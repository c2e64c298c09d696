#include "assets/load/AssetLoadManager.h"

#include <utility>

#include "assets/files/AssetBundleUtility.h"
#include "assets/load/AssetLoadRun.h"
#include "assets/load/AssetLoader.h"
#include "assets/load/BundleFile.h"
#include "assets/load/ManifestPaths.h"
#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"

using Manifest = AssetLoadManager::Manifest;
using Source = AssetLoadManager::Source;

namespace {

std::string WithSlash(std::string url) {
  if (!url.ends_with('/')) url += '/';
  return url;
}

} // namespace

const AssetBundleManifestInfo* Manifest::info() const {
  return obj ? static_cast<const AssetBundleManifestInfo*>(obj->obj.get()) : nullptr;
}

AssetBundleData::File Manifest::Find(const AsciiString& bundle_name) const {
  const AssetBundleManifestInfo* manifest = info();
  return manifest ? manifest->data.Get(bundle_name) : AssetBundleData::File();
}

void AssetLoadManager::OnCreated() {
  ComponentSingleton::OnCreated();
  SetInternalURL("");
}

void AssetLoadManager::OnFrame() {
  if (!isLoading()) cache_.OnFrame();
}

void AssetLoadManager::OnTeardown() {
  ComponentSingleton::OnTeardown();
  EndTasks();
  for (Manifest& manifest : manifests_) manifest.obj.Release();
  formerManifest_.Release();
  cache_.Dispose();
}

// Loads

AssetLoadObject::Var AssetLoadManager::Load(Request request) {
  AssetLoadObject::Var load = AssetLoadObject::Create();
  if (AssetLoader* loader = request.loader.Get()) request.loading = loader->Add(load);
  StartTask(DoLoad(load, std::move(request)));
  return load;
}

engine::Task<> AssetLoadManager::DoLoad(AssetLoadObject::Var load, Request request) {
  const engine::Hold end([load] { load->EndLoading(); }); // also when the manager ends first
  bool isAgain = true;
  while (isAgain) {
    AssetLoadRun run(*this, *load.obj(), request);
    isAgain = co_await run.Run();
  }
}

// Names and addresses

void AssetLoadManager::SetDownloadURL(const std::string& url) {
  if (!url.empty()) Slot(Manifest::ID::Main).url = WithSlash(url);
}

void AssetLoadManager::SetInternalURL(const std::string& url) {
  const std::string shipped =
      streamingAssetsPath + "/AssetBundles/" + std::string(AssetBundleUtility::GetActivePlatformName());
  Slot(Manifest::ID::Internal).url = WithSlash(url.empty() ? shipped : url);
}

Source AssetLoadManager::GetAssetBundleName(const AssetPath& asset_path, bool reference_reserve,
                                            bool check_internal_assetbundle) const {
  using ID = Manifest::ID;
  Source source;
  if (ManifestPaths::IsManifest(asset_path)) {
    const bool isInternal = asset_path.category == ManifestPaths::internal;
    source.manifest = isInternal ? ID::Internal : ID::Main;
    source.fileName =
        isInternal ? AssetBundleUtility::GetInternalManifestName() : AssetBundleUtility::GetManifestName();
    source.bundleName = source.fileName;
    return source;
  }
  const Source shipped = FindShippedBundle(asset_path);
  source.bundleName = shipped.bundleName;
  const ID asked = reference_reserve && reserveManifest() ? ID::Reserve : ID::Main;
  source.file = Slot(asked).Find(source.bundleName);
  const bool isSameBuild = source.file.isValid() && shipped.file.isValid() && check_internal_assetbundle &&
                           shipped.file.assetBundleHash() == source.file.assetBundleHash();
  if (!source.file.isValid() || isSameBuild) return shipped;
  source.manifest = asked;
  source.file.GetFileName(source.fileName);
  return source;
}

Source AssetLoadManager::FindShippedBundle(const AssetPath& asset_path) const {
  Source source;
  if (asset_path.category == ManifestPaths::dependency) {
    source.bundleName = asset_path.bundle;
  } else {
    asset_path.ToAssetBundleName(source.bundleName);
  }
  source.file = Slot(Manifest::ID::Internal).Find(source.bundleName);
  if (source.file.isValid()) source.manifest = Manifest::ID::Internal;
  source.file.GetFileName(source.fileName);
  return source;
}

std::string AssetLoadManager::GetDownloadURL(Manifest::ID manifest_id, const AsciiString& file_name,
                                             bool add_cache_avoid_query, const std::string& download_name) const {
  const bool isInternal = manifest_id == Manifest::ID::Internal;
  std::string url = Slot(isInternal ? Manifest::ID::Internal : Manifest::ID::Main).url;
  url += download_name.empty() ? file_name.ToString() : download_name;
  if (!isInternal && add_cache_avoid_query) {
    url += "?" + std::to_string(static_cast<int64_t>(engine::Clock::Current().UnixTime() * 1000));
  }
  return url;
}

AssetBundleData::File AssetLoadManager::FindBundle(const AsciiString& bundle_name) const {
  return Slot(isLoadedMainManifest() ? Manifest::ID::Main : Manifest::ID::Internal).Find(bundle_name);
}

bool AssetLoadManager::CheckInternalData(const AsciiString& bundle_name) const {
  return Slot(Manifest::ID::Internal).Find(bundle_name).isValid();
}

void AssetLoadManager::ClearStorageCaches() {
  engine::DeleteFolder(AssetBundleUtility::GetStoragePath());
  savedVersion_.clear();
}

// Manifests

void AssetLoadManager::LoadManifest(const AsciiString& category, AssetLoadFlag flags, const std::string& download_name,
                                    const std::string& version) {
  Load<AssetBundleManifestInfo>({.path = ManifestPaths::Of(category),
                                 .flags = flags | AssetLoadFlag::NoDependencies,
                                 .downloadName = download_name,
                                 .manifestVersion = version});
}

// What a finished manifest load has brought, also when that is nothing.
void AssetLoadManager::TakeManifest(const AsciiString& category, const AssetObject::Var& manifest) {
  if (category == ManifestPaths::internal) {
    Slot(Manifest::ID::Internal).obj = manifest;
    return;
  }
  if (!manifest) return TakeBackFormerManifest();
  if (category == ManifestPaths::reserve) {
    Slot(Manifest::ID::Reserve).obj = manifest;
    return;
  }
  formerManifest_.Release();
  Slot(Manifest::ID::Main).obj = manifest;
  isMainManifestFromStorage_ = category == ManifestPaths::saved;
  if (isMainManifestFromStorage_) {
    SetDownloadURL(engine::Preferences::Current().GetText(MainManifestSavedDownloadURLKey));
  }
}

void AssetLoadManager::TakeBackFormerManifest() {
  if (formerManifest_) Slot(Manifest::ID::Main).obj = std::exchange(formerManifest_, {});
}

bool AssetLoadManager::LoadInternalManifest(bool with_saved_main_manifest_load, bool ignore_load_error) {
  isMainManifestFromStorage_ = false;
  Slot(Manifest::ID::Internal).obj.Release();
  LoadManifest(ManifestPaths::internal, AssetLoadFlag::ForceDownload | AssetLoadFlag::NoSave |
                                            (ignore_load_error ? AssetLoadFlag::IgnoreError : AssetLoadFlag::None));
  const std::string saved = MainManifestFile().path;
  if (!with_saved_main_manifest_load || !engine::FileExists(saved)) return false;

  // Another version of the program may not understand it.
  const std::string& version = engine::Application::Current().Version();
  if (version == "0.0" || version != engine::Preferences::Current().GetText(MainManifestSavedAppVerisonKey)) {
    engine::DeleteFile(saved);
    return false;
  }
  // Where it turns out to be damaged, the server's comes after the login.
  LoadManifest(ManifestPaths::saved, AssetLoadFlag::IgnoreError);
  return true;
}

bool AssetLoadManager::LoadMainManifest(const std::string& manifest_version, const std::string& download_name,
                                        bool add_cache_avoid_query, bool use_direct) {
  ReleaseReservingMainManifest();
  Manifest& main = Slot(Manifest::ID::Main);
  if (main.info() && main.info()->version == manifest_version) {
    isMainManifestFromStorage_ = false;
    return false;
  }
  if (main.url.empty()) return false;
  const bool wasSaved = !manifest_version.empty() && manifest_version == savedVersion_;
  use_direct |= wasSaved;
  formerManifest_ = main.obj;
  cache_.ForceReleaceAssetObject(main.obj); // another one will have its name

  const AsciiString category(use_direct ? ManifestPaths::direct : ManifestPaths::reserve);
  if (!manifest_version.empty() && TakeStoredManifest(manifest_version, ManifestPaths::Of(category))) {
    return !use_direct;
  }
  LoadManifest(category,
               AssetLoadFlag::ForceDownload | (use_direct && !wasSaved ? AssetLoadFlag::None : AssetLoadFlag::NoSave) |
                   (add_cache_avoid_query ? AssetLoadFlag::AddCacheAvoidQuery : AssetLoadFlag::None),
               download_name, manifest_version);
  return !wasSaved;
}

// The saved manifest serves when it is of that version. One that can't be read is deleted; one of another version stays
// until the new one takes its place.
bool AssetLoadManager::TakeStoredManifest(const std::string& version, const AssetPath& path) {
  const BundleFile file = MainManifestFile();
  std::optional<std::string> stored = engine::ReadFile(file.path);
  if (!stored) return false;
  const std::shared_ptr<AssetBundle> bundle = AssetBundle::Open(file.name.Bytes(), *file.Read(stored, false));
  const auto manifest = bundle ? bundle->Load<AssetBundleManifestInfo>(path.asset.Bytes()) : nullptr;
  if (!manifest) engine::DeleteFile(file.path);
  if (!manifest || manifest->version != version) return false;

  TakeManifest(path.category, cache_.AddAsset(path, manifest, {}, nullptr, static_cast<int>(stored->size())));
  if (path.category == ManifestPaths::reserve) manifestReserveBytes_ = std::move(*stored);
  return true;
}

bool AssetLoadManager::SaveReservingMainManifest() {
  const bool isReserved = reserveManifest() && !manifestReserveBytes_.empty(); // bytes alone may be damaged ones
  if (!isReserved || MainManifestFile().Save(manifestReserveBytes_) != BundleFile::Saved::Yes) return false;
  savedVersion_ = reserveManifest()->version;
  NoteSavedManifest();
  formerManifest_.Release();
  ReleaseReservingMainManifest();
  return true;
}

void AssetLoadManager::ReleaseReservingMainManifest() {
  cache_.ForceReleaceBundleObject(AssetBundleUtility::GetManifestName());
  cache_.ForceReleaceAssetObject(Slot(Manifest::ID::Reserve).obj);
  manifestReserveBytes_.clear();
  TakeBackFormerManifest();
}

void AssetLoadManager::RemoveSavedMainManifest() {
  engine::DeleteFile(MainManifestFile().path);
  savedVersion_.clear();
  engine::Preferences::Current().SetText(MainManifestSavedAppVerisonKey, "");
  engine::Preferences::Current().SetText(MainManifestSavedDownloadURLKey, "");
}

BundleFile AssetLoadManager::MainManifestFile() const {
  const AsciiString name = AssetBundleUtility::GetManifestName();
  return {.path = AssetBundleUtility::GetStoragePath() + "/" + name.ToString(),
          .name = name,
          .encrypt = AssetEncrypt::xor_};
}

// Who made the saved main manifest, and where its bundles are.
void AssetLoadManager::NoteSavedManifest() {
  engine::Preferences& preferences = engine::Preferences::Current();
  preferences.SetText(MainManifestSavedAppVerisonKey, engine::Application::Current().Version());
  preferences.SetText(MainManifestSavedDownloadURLKey, Slot(Manifest::ID::Main).url);
  preferences.Save();
}
