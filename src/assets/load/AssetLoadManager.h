#pragma once

#include <algorithm>
#include <array>
#include <string>
#include <string_view>

#include "assets/cache/AssetCache.h"
#include "assets/cache/AssetLoadObject.h"
#include "assets/files/AssetBundleManifestInfo.h"
#include "assets/load/AssetLoadFlag.h"
#include "assets/load/AssetLoadInfo.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"

class AssetLoader;
struct BundleFile;

// Loads every asset of the game: it knows from the manifests which bundle holds it, and takes that from the cache, the
// storage, the files shipped with the program or the bundle server. Start-up adds it to the main object; with it end
// all loads and all open bundles. Features load through an AssetLoader.
class AssetLoadManager : public ComponentSingleton<AssetLoadManager> {
 public:
  enum class ErrorType {
    None,
    NotFoundInManifest,
    DownLoad,
    LoadBundle,
    SaveBundle,
    LoadAsset,
    LoadResources,
    LoadLocalAsset,
  };

  struct Manifest {
    enum class ID { None = -1, Main, Internal, Reserve, MAX };

    std::string url; // where its bundles are, ending in "/"
    AssetObject::Var obj;

    const AssetBundleManifestInfo* info() const;
    AssetBundleData::File Find(const AsciiString& bundle_name) const;
  };

  // What a path is called in the manifests and in the storage.
  struct Source {
    Manifest::ID manifest = Manifest::ID::None; // none when no manifest has it
    AsciiString bundleName;
    AsciiString fileName;
    AssetBundleData::File file;
  };

  // What to load, and who waits for it.
  struct Request {
    engine::Ref<AssetLoader> loader;
    AssetPath path;
    AssetFits fits = &IsAsset<engine::Object>;
    AssetLoadFlag flags = AssetLoadFlag::None;
    std::string downloadName = {};    // at the bundle server, where it isn't the name of the stored file
    std::string manifestVersion = {}; // that a manifest must have; empty for any
    engine::Callback<void()> onComplate = {};
    engine::Ref<engine::SceneObject> instantiatedParent = {};
    int instantiatedLayer = -1;
    engine::Callback<void()> onInstantiated = {};
    float instantiateWeight = -1;
    engine::Hold loading = {}; // set by the manager: the loader's count
  };

  // Asked when no manifest has a bundle: true when that is no error.
  using OnNotFoundInManifest = engine::Callback<bool(const AssetPath& asset_path)>;
  // May change how and from where a bundle is fetched.
  using OnDownloadURL = engine::Callback<void(const AssetPath& asset_path, AssetLoadFlag& flags, std::string& url)>;
  // Shows a failure, while other loads wait, and then calls is_retry once. After false, or as long as there is no
  // answer, they wait for the reset.
  using OnError = engine::Callback<void(engine::Callback<void(bool)> is_retry, const AssetPath& asset_path,
                                        ErrorType type, const std::string& error_text)>;

  static constexpr std::string_view MainManifestSavedAppVerisonKey = "MainManifestSavedAppVersion";
  static constexpr std::string_view MainManifestSavedDownloadURLKey = "MainManifestSavedDownloadURL";
  static constexpr int downloadAttempts = 3;
  static constexpr double retryWait = 0.1; // seconds

  // The folder of the files shipped with the program; what the packer makes, unless start-up says otherwise.
  static inline std::string streamingAssetsPath = "build/content/shipped";
  // Reads only one bundle or asset at a time, for devices with little memory.
  static inline bool enableSingleAsync = true;
  // The load whose completion, instantiation or error callback runs.
  static inline engine::Ref<AssetLoadObject> current;

  OnNotFoundInManifest onNotFoundInManifest;
  OnDownloadURL onDownloadURL;
  OnError onError;
  bool isInternalBundleSave = true;     // shipped bundles are stored like downloads
  bool isPriorityInternalBundle = true; // and used where they are the same build as the main manifest's
  double downloadTimeout = 20;          // seconds without any progress; below 0 for no limit
  int parallelDownloadMaxCount = 3;
  int ParallelDownloads() const { return std::max(parallelDownloadMaxCount, 1); }
  bool deleteStorageOnLoadBundleError = true; // a damaged stored bundle is fetched again

  // Under way already; a cached asset is there when this returns. Without a loader, the caller alone holds it.
  AssetLoadObject::Var Load(Request request);
  template <class T>
  AssetLoadObject::Var Load(Request request) {
    request.fits = &IsAsset<T>;
    return Load(std::move(request));
  }
  bool isLoading() const { return loadingCount_ > 0; }
  // Some bundle couldn't be stored, since the disk is full or refuses.
  bool hasStorageFailed() const { return hasStorageFailed_; }
  AssetLoadInfo& loadInfo() { return loadInfo_; }
  AssetCache& cache() { return cache_; }

  // Manifests. Those of the program come first, then those of the server, whose version is the patch version.
  const AssetBundleManifestInfo* mainManifest() const { return Slot(Manifest::ID::Main).info(); }
  const AssetBundleManifestInfo* internalManifest() const { return Slot(Manifest::ID::Internal).info(); }
  const AssetBundleManifestInfo* reserveManifest() const { return Slot(Manifest::ID::Reserve).info(); }
  bool isLoadedMainManifest() const { return mainManifest() != nullptr; }
  bool isLoadedInternalManifest() const { return internalManifest() != nullptr; }
  bool isLoadedManifest() const { return isLoadedMainManifest() || isLoadedInternalManifest(); }
  bool isMainManifestFromStorage() const { return isMainManifestFromStorage_; }

  void SetDownloadURL(const std::string& url);
  void SetInternalURL(const std::string& url); // a folder
  // True when a saved main manifest of this version of the program is being loaded too.
  bool LoadInternalManifest(bool with_saved_main_manifest_load, bool ignore_load_error);
  // Loads a version that isn't in use yet, to take the main one's place at once (use_direct) or in reserve until it is
  // saved. True when there is one to wait for or to save. The main one is gone meanwhile, and back when no new one
  // comes or the reserve is given up. A version that was saved already in this run of the program, and yet isn't in
  // use, is used at once: saving it and starting anew would go on for ever.
  bool LoadMainManifest(const std::string& manifest_version, const std::string& download_name,
                        bool add_cache_avoid_query, bool use_direct);
  bool SaveReservingMainManifest();
  void ReleaseReservingMainManifest();
  void RemoveSavedMainManifest();

  // By full bundle names, in the main manifest, or the program's while there is none.
  bool CheckBundleExist(const AsciiString& bundle_name) const { return FindBundle(bundle_name).isValid(); }
  bool CheckBundleDownloaded(const AsciiString& bundle_name) const { return FindBundle(bundle_name).isDownloaded(); }
  bool CheckInternalData(const AsciiString& bundle_name) const;

  Source GetAssetBundleName(const AssetPath& asset_path, bool reference_reserve, bool check_internal_assetbundle) const;
  std::string GetDownloadURL(Manifest::ID manifest_id, const AsciiString& file_name, bool add_cache_avoid_query,
                             const std::string& download_name) const;

  // Deletes all stored bundles.
  static void ClearStorageCaches();

  void OnCreated() override;
  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(AssetLoadManager, ComponentSingleton<AssetLoadManager>)

 private:
  friend class AssetLoadRun;

  Manifest& Slot(Manifest::ID id) { return manifests_[static_cast<size_t>(id)]; }
  const Manifest& Slot(Manifest::ID id) const { return manifests_[static_cast<size_t>(id)]; }
  AssetBundleData::File FindBundle(const AsciiString& bundle_name) const;

  engine::Task<> DoLoad(AssetLoadObject::Var load, Request request);
  Source FindShippedBundle(const AssetPath& asset_path) const;
  void LoadManifest(const AsciiString& category, AssetLoadFlag flags, const std::string& download_name = "",
                    const std::string& version = "");
  void TakeManifest(const AsciiString& category, const AssetObject::Var& manifest);
  void TakeBackFormerManifest();
  bool TakeStoredManifest(const std::string& version, const AssetPath& path);
  void NoteSavedManifest();
  BundleFile MainManifestFile() const;

  AssetCache cache_;
  AssetLoadInfo loadInfo_;
  std::array<Manifest, static_cast<size_t>(Manifest::ID::MAX)> manifests_;
  AssetObject::Var formerManifest_;  // the main one, while another one is to take its place
  std::string manifestReserveBytes_; // the reserve manifest as it will be stored
  bool isMainManifestFromStorage_ = false;
  static inline std::string savedVersion_; // the last one that was saved; outlives the reset of the game

  Kavik::Collections::AsciiStringKeyDictionary<char> loadLock_; // the bundles that are being loaded
  int loadingCount_ = 0;
  int parallelDownloadCount_ = 0;
  int uniqID_ = 0;
  int errorCount_ = 0; // what is under way and may still fail
  bool errorBlock_ = false;
  int asyncCount_ = 0; // bundles and assets that are being read
  bool hasStorageFailed_ = false;
};

ENUM_NAMES(AssetLoadManager::ErrorType, None, NotFoundInManifest, DownLoad, LoadBundle, SaveBundle, LoadAsset,
           LoadResources, LoadLocalAsset)
