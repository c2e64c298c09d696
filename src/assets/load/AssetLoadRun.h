#pragma once

#include <functional>
#include <optional>
#include <string>

#include "assets/load/AssetLoadManager.h"
#include "assets/load/BundleFile.h"

// One run of a load through the asset-load manager, from the lock of its bundle to the notices of its loader. The
// manager's task makes it and lives around it: whenever that ends, locks and counts are given back.
class AssetLoadRun : public engine::Tracked {
 public:
  AssetLoadRun(AssetLoadManager& manager, AssetLoadObject& load, AssetLoadManager::Request& request)
      : manager_(manager), load_(load), request_(request) {}
  ~AssetLoadRun() override;

  // True when the load has to run again.
  engine::Task<bool> Run();

 private:
  using ErrorType = AssetLoadManager::ErrorType;

  bool Has(AssetLoadFlag flag) const { return ::Has(request_.flags, flag); }
  bool IsDependency() const;
  // The path names a whole category: such bundles are opened anew each time.
  bool IsCategory() const { return request_.path.bundle.isEmpty() && request_.path.asset.isEmpty(); }

  void Begin();
  bool FindAsset();
  engine::Task<> LoadResource();
  engine::Task<> LoadFromBundle();
  bool Resolve();
  engine::Task<> Lock();
  void Unlock();
  engine::Task<> LoadDependencies();
  bool FindBundle();

  engine::Task<> FetchBundle();
  engine::Task<> Receive(std::string url, bool isShipped);
  engine::Task<std::string> Download(std::string url);
  int64_t MostBytes() const;
  engine::Task<> ReadShipped(std::string path);
  engine::Task<> Keep();
  engine::Task<> OpenBundle();
  void FetchAnew();
  engine::Task<> LoadReferred();
  engine::Task<> LoadAsset();
  bool IsAskedVersion(const engine::Object& asset) const;
  std::string_view AssetName() const;
  std::shared_ptr<AssetRequest> RequestAsset(const std::shared_ptr<AssetBundle>& bundle) const;
  engine::Task<AssetObject::Objects> LoadObjects(std::shared_ptr<AssetRequest> request);

  engine::Task<> Finish();
  engine::Task<> Complete();
  engine::Task<> Instantiate();
  engine::Task<bool> AskForRetry(std::string error_text);

  // Small work is done at once, large work beside the game.
  engine::Task<> Aside(std::function<void()> work, int64_t size);
  template <class... Parameters, class... Arguments>
  void Tell(void (AssetLoader::*notice)(Parameters...), Arguments&&... arguments);

  AssetLoadManager& manager_;
  AssetLoadObject& load_;
  AssetLoadManager::Request& request_; // its flags change on the way

  int uniqID_ = 0;
  AssetLoadInfo::Info* info_ = nullptr; // from Begin to the end
  bool isRepeat_ = false;               // of a load whose stored bundle was damaged
  ErrorType error_ = ErrorType::None;
  bool retries_ = false;
  std::optional<bool> answer_; // of the error handler

  AssetLoadManager::Source source_;
  bool isLocked_ = false;
  std::vector<AssetLoadObject::Var> dependencies_;
  BundleFile file_;                     // where the bundle is or will be stored
  bool isReceived_ = false;             // in this run
  std::optional<std::string> received_; // where the bytes aren't in a file
};
