#pragma once

#include <string>

#include "assets/cache/AssetUser.h"
#include "assets/load/AssetLoadFlag.h"
#include "assets/load/AssetLoadInfo.h"
#include "assets/load/AssetLoadManager.h"
#include "core/objects/SceneObjectPool.h"
#include "engine/tasks/Task.h"

// Loads assets for the feature that adds it to an object, and holds them as long as it lives. A failed load completes
// too, without an asset. Derived loaders follow their loads by overriding the notices.
// On a pooled object, loads under way complete no more once the object returned to its pool.
class AssetLoader : public AssetUser, public IWorksForUser {
 public:
  using AssetUser::Get;

  // The answer is under way; an asset in the cache is there at once. on_complate runs after a success, with the load in
  // AssetLoadManager::current.
  template <class T>
  engine::Ref<AssetLoadObject> Load(const AssetPath& asset_path, AssetLoadFlag load_flag = AssetLoadFlag::None,
                                    engine::Callback<void()> on_complate = nullptr) {
    return Load({.path = asset_path, .fits = &IsAsset<T>, .flags = load_flag, .onComplate = std::move(on_complate)});
  }
  // Makes a copy of the loaded template as well, below the parent or where it sleeps.
  template <class T>
  engine::Ref<AssetLoadObject> LoadAndInstantiate(const AssetPath& asset_path,
                                                  engine::Ref<engine::SceneObject> instantiate_parent = nullptr,
                                                  int instantiate_layer = -1,
                                                  AssetLoadFlag load_flag = AssetLoadFlag::None,
                                                  engine::Callback<void()> on_complate = nullptr,
                                                  engine::Callback<void()> on_instantiated = nullptr,
                                                  float instantiate_weight = -1) {
    return Load({.path = asset_path,
                 .fits = &IsAsset<T>,
                 .flags = load_flag | AssetLoadFlag::WithInstantiate,
                 .onComplate = std::move(on_complate),
                 .instantiatedParent = instantiate_parent,
                 .instantiatedLayer = instantiate_layer,
                 .onInstantiated = std::move(on_instantiated),
                 .instantiateWeight = instantiate_weight});
  }
  // The finished load that it holds, or null. For LoadAllAssets it must have the others of its bundle, too.
  template <class T>
  engine::Ref<AssetLoadObject> Get(const AssetPath& asset_path, AssetLoadFlag load_flag = AssetLoadFlag::None) const {
    const engine::Ref<AssetLoadObject> held = GetAssetLoadObject<T>(asset_path);
    const bool lacksOthers = held && held->asset->objs.empty() && Has(load_flag, AssetLoadFlag::LoadAllAssets);
    return lacksOthers ? nullptr : held;
  }

  // Opens the scene of a bundle. It counts as one more load until it is there.
  void LoadScene(const AssetPath& asset_path, bool is_additive, engine::Callback<void()> on_complate = nullptr,
                 bool is_additive_scene_active = false, AssetLoadFlag load_flag = AssetLoadFlag::None);

  bool isLoading() const { return loadingCount_ > 0; }
  // Ends when nothing is being loaded any more.
  engine::Task<> Wait();

  void OnUseEnded() override { uses_++; }

  // For the asset-load manager: holds one more load, and counts it until the answer is given back.
  engine::Hold Add(const AssetLoadObject::Var& asset_load_obj);

  // Notices of each load. It may take several attempts; uniq_id is the number of the attempt.
  virtual void OnLoadComplate(const AssetPath& /*asset_path*/, AssetLoadObject& /*load_obj*/) {}
  virtual void OnLoadStart(int /*uniq_id*/, AssetLoadInfo::Info& /*info*/) {}
  virtual void OnDownloadStart(int /*uniq_id*/, AssetLoadInfo::Info& /*info*/, const AsciiString& /*file_name*/) {}
  virtual void OnDownloading(int /*uniq_id*/, AssetLoadInfo::Info& /*info*/) {}
  virtual void OnLoadEnd(int /*uniq_id*/, AssetLoadInfo::Info& /*info*/, bool /*is_retry*/) {}
  virtual void OnLoadComplate(int /*uniq_id*/, AssetLoadInfo::Info& /*info*/) {}

  COMPONENT(AssetLoader, AssetUser)

 protected:
  virtual void OnLoadSceneComplate(const AssetPath& /*asset_path*/, AssetLoadObject& /*load_obj*/,
                                   const std::string& /*scene_name*/) {}

 private:
  engine::Ref<AssetLoadObject> Load(AssetLoadManager::Request request);
  engine::Hold CountLoad();
  engine::Callback<void()> ForThisUse(engine::Callback<void()> action);
  engine::Task<> OpenScene(AssetLoadObject::Var load, AssetPath asset_path, bool is_additive,
                           bool is_additive_scene_active, engine::Callback<void()> on_complate, engine::Hold loading);

  int loadingCount_ = 0;
  uint32_t uses_ = 0;
};
