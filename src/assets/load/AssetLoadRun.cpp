#include "assets/load/AssetLoadRun.h"

#include <algorithm>
#include <utility>

#include "assets/files/AssetBundleUtility.h"
#include "assets/load/AssetLoader.h"
#include "assets/load/ManifestPaths.h"
#include "core/objects/InstantiateManager.h"
#include "engine/base/Log.h"
#include "engine/device/Clock.h"
#include "engine/files/Files.h"
#include "engine/tasks/BackgroundWork.h"

using engine::Task;
using engine::Until;
using ID = AssetLoadManager::Manifest::ID;

namespace {

// Counts as long as it lives.
class Counted {
 public:
  explicit Counted(int& count) : count_(count) { count_++; }
  ~Counted() { count_--; }
  Counted(const Counted&) = delete;
  Counted& operator=(const Counted&) = delete;

 private:
  int& count_;
};

AssetEncrypt ProtectionOf(const AssetPath& path) {
  const AsciiString& name = path.category == ManifestPaths::dependency ? path.bundle : path.category;
  if (name.StartsWith("xor")) return AssetEncrypt::xor_;
  return name.StartsWith("off") ? AssetEncrypt::off : AssetEncrypt::not_;
}

} // namespace

AssetLoadRun::~AssetLoadRun() {
  Unlock();
  if (!info_) return;
  manager_.loadInfo_.ReleaseInfo(info_, retries_);
  manager_.loadingCount_--;
}

bool AssetLoadRun::IsDependency() const {
  return request_.path.category == ManifestPaths::dependency;
}

Task<bool> AssetLoadRun::Run() {
  // A dependency belongs to a load under way, whose lock the screen that shows the failure may be waiting for.
  const bool waits = !Has(AssetLoadFlag::Preferential) && !IsDependency();
  if (waits) co_await Until([this] { return !manager_.errorBlock_; });
  Begin();
  if (Has(AssetLoadFlag::LoadResources)) {
    co_await LoadResource();
  } else if (!FindAsset()) {
    co_await LoadFromBundle();
  } else if (Has(AssetLoadFlag::FoundCacheWillCompleteInNextFrame)) {
    co_await engine::NextFrame();
  }
  co_await Finish();
  co_return retries_;
}

void AssetLoadRun::Begin() {
  manager_.loadingCount_++;
  info_ = manager_.loadInfo_.GetInfo();
  isRepeat_ = Has(AssetLoadFlag::LoadBundleRetry);
  request_.flags &= ~AssetLoadFlag::LoadBundleRetry;
  uniqID_ = ++manager_.uniqID_;
  Tell(&AssetLoader::OnLoadStart, uniqID_, *info_);
}

bool AssetLoadRun::FindAsset() {
  if (Has(AssetLoadFlag::DownloadOnly) || Has(AssetLoadFlag::ShippedOnly) || IsCategory()) return false;
  load_.asset = manager_.cache_.GetAsset(request_.path, request_.fits);
  // Somebody may have loaded it without the others of its bundle: it makes room for one that has them.
  const bool lacksOthers = load_.asset && load_.asset->objs.empty() && Has(AssetLoadFlag::LoadAllAssets);
  if (lacksOthers) manager_.cache_.ForceReleaceAssetObject(load_.asset);
  return bool(load_.asset);
}

// Out of the files of the program, where each resource is a bundle of its own.
Task<> AssetLoadRun::LoadResource() {
  const Counted risk(manager_.errorCount_);
  const std::string name = request_.path.ToResourceName();
  const std::string path = AssetLoadManager::streamingAssetsPath + "/Resources/" + name;
  const std::optional<BundleBytes> bytes = engine::FileExists(path) ? BundleBytes::FromFile(path) : std::nullopt;
  const std::shared_ptr<AssetBundle> bundle = bytes ? AssetBundle::Open(name, *bytes) : nullptr;
  const AssetObject::Objects found = bundle ? co_await LoadObjects(RequestAsset(bundle)) : AssetObject::Objects();
  if (found.empty()) {
    error_ = ErrorType::LoadResources;
  } else {
    load_.asset.Create();
    load_.asset->obj = found.front();
  }
}

Task<> AssetLoadRun::LoadFromBundle() {
  if (!Resolve()) co_return;
  if (manager_.loadLock_.ContainsKey(source_.bundleName)) {
    co_await Until([this] { return !manager_.loadLock_.ContainsKey(source_.bundleName); });
    if (FindAsset()) co_return;
  }
  co_await Lock();
  co_await LoadDependencies();
  if (error_ == ErrorType::None && !FindBundle()) {
    co_await FetchBundle();
    if (error_ == ErrorType::None && !Has(AssetLoadFlag::DownloadOnly)) co_await OpenBundle();
  }
  if (error_ != ErrorType::None || !load_.bundle) co_return;
  co_await LoadReferred();
  co_await LoadAsset();
}

bool AssetLoadRun::Resolve() {
  source_ = Has(AssetLoadFlag::ShippedOnly)
                ? manager_.FindShippedBundle(request_.path)
                : manager_.GetAssetBundleName(request_.path, Has(AssetLoadFlag::ReferenceReserve),
                                              manager_.isPriorityInternalBundle);
  if (source_.manifest == ID::None) {
    error_ = ErrorType::NotFoundInManifest;
    if (manager_.onNotFoundInManifest(request_.path)) request_.flags |= AssetLoadFlag::IgnoreError;
    return false;
  }
  if (source_.manifest == ID::Internal && !manager_.isInternalBundleSave) request_.flags |= AssetLoadFlag::NoSave;
  file_ = {.path = AssetBundleUtility::GetStoragePath() + "/" + source_.fileName.ToString(),
           .name = source_.fileName,
           .encrypt = ProtectionOf(request_.path),
           .record = source_.file};
  return true;
}

// Keeps others from loading the same bundle.
Task<> AssetLoadRun::Lock() {
  co_await Until([this] { return !manager_.loadLock_.ContainsKey(source_.bundleName); });
  manager_.loadLock_.Add(source_.bundleName, 1);
  isLocked_ = true;
}

void AssetLoadRun::Unlock() {
  if (std::exchange(isLocked_, false)) manager_.loadLock_.Remove(source_.bundleName);
}

Task<> AssetLoadRun::LoadDependencies() {
  constexpr AssetLoadFlag passedOn = AssetLoadFlag::DownloadOnly | AssetLoadFlag::NoLoadAsset |
                                     AssetLoadFlag::VerifyAtDownload | AssetLoadFlag::VerifyAtLoad |
                                     AssetLoadFlag::ReferenceReserve | AssetLoadFlag::Preferential |
                                     AssetLoadFlag::ShippedOnly;
  // The record lists all that it needs, also what its dependencies need.
  const bool needsNone = Has(AssetLoadFlag::NoDependencies) || IsDependency();
  for (int i = 0; !needsNone && i < source_.file.dependencyCount(); i++) {
    AssetPath path;
    path.category = ManifestPaths::dependency;
    source_.file.GetDependency(i).GetAssetBundleName(path.bundle);
    dependencies_.push_back(manager_.Load<engine::Object>({.path = path, .flags = request_.flags & passedOn}));
  }
  for (const AssetLoadObject::Var& needed : dependencies_) {
    co_await Until([&needed] { return needed->bundle || !needed->isLoading(); });
    if (!needed->bundle && !Has(AssetLoadFlag::DownloadOnly)) error_ = ErrorType::LoadBundle;
  }
  info_->isDependenciesLoadEnd = true;
}

bool AssetLoadRun::FindBundle() {
  if (Has(AssetLoadFlag::DownloadOnly) || IsCategory()) return false;
  if (Has(AssetLoadFlag::ShippedOnly)) manager_.cache_.ForceReleaceBundleObject(source_.bundleName);
  load_.bundle = manager_.cache_.GetBundle(source_.bundleName);
  return bool(load_.bundle);
}

// The bundle's bytes

Task<> AssetLoadRun::FetchBundle() {
  info_->isDownLoad = true;
  const bool mayBeStored = !Has(AssetLoadFlag::NoSave) && !Has(AssetLoadFlag::ForceDownload);
  if (mayBeStored && engine::FileExists(file_.path)) co_return;
  if (request_.path.category == ManifestPaths::saved) { // the server has it under another name
    error_ = ErrorType::LoadBundle;
    co_return;
  }

  std::string url = manager_.GetDownloadURL(source_.manifest, source_.fileName, Has(AssetLoadFlag::AddCacheAvoidQuery),
                                            request_.downloadName);
  manager_.onDownloadURL(request_.path, request_.flags, url);
  const bool isShipped = source_.manifest == ID::Internal;
  info_->isWWWDownload = !isShipped;
  if (!isShipped) manager_.loadInfo_.IncDownloadCount();
  co_await Receive(std::move(url), isShipped);
  if (!isShipped) manager_.loadInfo_.IncDownloadedCount();
}

Task<> AssetLoadRun::Receive(std::string url, bool isShipped) {
  const int attempts = isShipped ? 1 : AssetLoadManager::downloadAttempts;
  for (int left = attempts - 1;; left--) {
    co_await Until([this] { return manager_.parallelDownloadCount_ < manager_.ParallelDownloads(); });
    std::string message;
    {
      const Counted download(manager_.parallelDownloadCount_), risk(manager_.errorCount_);
      if (isShipped) {
        co_await ReadShipped(url);
      } else {
        message = co_await Download(url);
      }
      if (isReceived_) co_await Keep();
      if (!isReceived_ && error_ == ErrorType::None && left == 0) error_ = ErrorType::DownLoad;
    }
    if (error_ == ErrorType::None) {
      if (isReceived_) co_return;
      co_await engine::UnscaledSeconds(AssetLoadManager::retryWait);
      continue;
    }
    if (Has(AssetLoadFlag::DownloadOnly) || Has(AssetLoadFlag::IgnoreError) || !manager_.onError) co_return;
    if (!co_await AskForRetry(message)) co_return;
    error_ = ErrorType::None;
    left = attempts;
  }
}

// Answers what the server said to a failure. What is to be stored goes straight to a file.
Task<std::string> AssetLoadRun::Download(std::string url) {
  const auto now = [] { return static_cast<float>(engine::Clock::Current().RealTime()); };
  const double timeout = manager_.downloadTimeout;
  info_->RequestDownload(url, now() + static_cast<float>(timeout),
                         Has(AssetLoadFlag::NoSave) ? "" : file_.receivedPath(), MostBytes());
  info_->oldProgress = 0;
  Tell(&AssetLoader::OnDownloadStart, uniqID_, *info_, source_.fileName);

  bool isTimeup = false;
  while (!isTimeup) {
    co_await engine::NextFrame();
    Tell(&AssetLoader::OnDownloading, uniqID_, *info_);
    if (info_->isDownloadDone()) break;
    if (info_->downloadProgress() != info_->oldProgress) {
      info_->oldProgress = info_->downloadProgress();
      info_->limitTime = now() + static_cast<float>(timeout);
    }
    isTimeup = timeout >= 0 && now() > info_->limitTime;
  }
  std::string message = isTimeup ? "Timeup" : info_->downloadText();
  const engine::WebResult result = info_->req->Result();
  const bool isUnwritable =
      result == engine::WebResult::DataProcessingError && !info_->req->IsTooLong() && !Has(AssetLoadFlag::NoSave);
  isReceived_ = result == engine::WebResult::Success || (isUnwritable && file_.IsStoredRight()); // by another client
  if (!isReceived_) {
    engine::LogWarning("Load",
                       source_.fileName.ToString() + " didn't come: " + (isTimeup ? message : info_->req->Error()));
  }
  if (isReceived_ && Has(AssetLoadFlag::NoSave)) received_ = info_->req->TakeReplyBytes();
  if (isUnwritable && !isReceived_) {
    error_ = ErrorType::SaveBundle;
    manager_.hasStorageFailed_ = true;
  }
  info_->DisposeDownloadRequest();
  info_->isDownLoad = false;
  co_return message;
}

// Manifests have no record that tells.
int64_t AssetLoadRun::MostBytes() const {
  constexpr int64_t manifest = 32 << 20;
  return source_.file.isValid() ? source_.file.size() : manifest;
}

Task<> AssetLoadRun::ReadShipped(std::string path) {
  co_await Aside([&] { received_ = engine::ReadFile(path); }, source_.file.size());
  isReceived_ = received_.has_value();
  info_->isDownLoad = false;
}

// Stores what was received, where it is to be stored. Other bytes than recorded count as not received.
Task<> AssetLoadRun::Keep() {
  const AsciiString& category = request_.path.category;
  if (Has(AssetLoadFlag::NoSave)) {
    if (category == ManifestPaths::reserve) manager_.manifestReserveBytes_ = *received_;
    co_return;
  }
  auto saved = BundleFile::Saved::Yes;
  co_await Aside([&] { saved = received_ ? file_.Save(*received_) : file_.KeepReceived(); }, source_.file.size());
  const bool isUnwritable = saved == BundleFile::Saved::Unwritable;
  manager_.hasStorageFailed_ |= isUnwritable;
  if (saved == BundleFile::Saved::Yes) {
    if (category == ManifestPaths::direct) manager_.NoteSavedManifest();
  } else if (isUnwritable && received_ && !Has(AssetLoadFlag::DownloadOnly)) {
    request_.flags |= AssetLoadFlag::NoSave; // it came with the program: its bytes are at hand
  } else {
    if (isUnwritable) error_ = ErrorType::SaveBundle;
    isReceived_ = false;
    received_.reset();
  }
}

// The bundle and its assets

Task<> AssetLoadRun::OpenBundle() {
  const Counted risk(manager_.errorCount_);
  if (AssetLoadManager::enableSingleAsync) co_await Until([this] { return manager_.asyncCount_ == 0; });
  const Counted reading(manager_.asyncCount_);

  const bool isVerified = isReceived_ && !Has(AssetLoadFlag::NoSave); // when it was stored
  // Opening reads no more than its head: whoever refers to its assets would only find them missing.
  const bool isToVerify = (Has(AssetLoadFlag::VerifyAtLoad) || IsDependency()) && !isVerified;
  std::optional<BundleBytes> bytes;
  co_await Aside([&] { bytes = file_.Read(std::move(received_), isToVerify); }, source_.file.size());
  received_.reset();
  std::shared_ptr<AssetBundle> bundle = bytes ? AssetBundle::Open(source_.bundleName.Bytes(), *bytes) : nullptr;
  if (bundle) {
    load_.bundle = manager_.cache_.AddBundle(source_.bundleName, std::move(bundle), source_.file.size());
    co_return;
  }
  error_ = ErrorType::LoadBundle;
  FetchAnew();
}

// Runs the load once more, before the player is told, without a stored file that is damaged.
void AssetLoadRun::FetchAnew() {
  if (!manager_.deleteStorageOnLoadBundleError || isRepeat_) return;
  if (!Has(AssetLoadFlag::NoSave)) engine::DeleteFile(file_.path);
  request_.flags |= AssetLoadFlag::LoadBundleRetry;
  retries_ = true;
}

// A page or a scene finds its pictures and meshes while it is made, in one frame: they are decoded before, beside the
// game.
Task<> AssetLoadRun::LoadReferred() {
  const std::shared_ptr<AssetBundle>& bundle = load_.bundle->assetBundle;
  if (IsCategory() || IsDependency() || !bundle->HasTemplate(AssetName())) co_return;
  if (AssetLoadManager::enableSingleAsync) co_await Until([this] { return manager_.asyncCount_ == 0; });
  const Counted reading(manager_.asyncCount_);
  std::vector<std::shared_ptr<AssetRequest>> requests;
  requests.push_back(AssetRequest::LoadLarge(bundle));
  for (const AssetLoadObject::Var& needed : dependencies_) {
    if (needed->bundle) requests.push_back(AssetRequest::LoadLarge(needed->bundle->assetBundle));
  }
  for (const auto& request : requests) {
    co_await Until([&] { return request->isDone(); });
    std::ranges::copy(request->assets(), std::back_inserter(load_.referred));
  }
}

Task<> AssetLoadRun::LoadAsset() {
  const bool loadsAll = Has(AssetLoadFlag::LoadAllAssets);
  const bool loadsOne = !Has(AssetLoadFlag::NoLoadAsset);
  if (IsCategory() || IsDependency() || (!loadsOne && !loadsAll)) co_return;

  const std::shared_ptr<AssetBundle> bundle = load_.bundle->assetBundle;
  AssetObject::Objects found, all;
  if (loadsOne) found = co_await LoadObjects(RequestAsset(bundle));
  if (loadsAll && (!loadsOne || !found.empty())) all = co_await LoadObjects(std::make_shared<AssetRequest>(bundle));
  if (!loadsOne) {
    std::ranges::copy_if(all, std::back_inserter(found), [this](const auto& asset) { return request_.fits(*asset); });
  }
  if (found.empty()) {
    error_ = ErrorType::LoadAsset;
    bool isDamaged = false; // or can't be read, beyond its head, which is all that opening it reads
    const auto verify = [&] {
      const int state = source_.file.Verify(file_.path);
      isDamaged = state == -1 || state == -4;
    };
    co_await Aside(verify, source_.file.size());
    if (!isDamaged) co_return;
    manager_.cache_.ForceReleaceBundleObject(source_.bundleName);
    FetchAnew();
    co_return;
  }
  if (!IsAskedVersion(*found.front())) {
    error_ = ErrorType::DownLoad;
    manager_.cache_.ForceReleaceBundleObject(source_.bundleName);
    request_.flags |= AssetLoadFlag::AddCacheAvoidQuery;
    FetchAnew();
    co_return;
  }
  const int size = source_.file.isValid() ? source_.file.size() : load_.bundle->size;
  load_.asset = manager_.cache_.AddAsset(request_.path, found.front(), std::move(all), load_.bundle.obj(), size);
}

// A server on the way may keep a manifest of another version for a while: it counts as not arrived.
bool AssetLoadRun::IsAskedVersion(const engine::Object& asset) const {
  const auto* manifest = dynamic_cast<const AssetBundleManifestInfo*>(&asset);
  if (!manifest || request_.manifestVersion.empty() || manifest->version == request_.manifestVersion) return true;
  engine::LogWarning("Load", "the manifest that came has version " + engine::CutText(manifest->version, 20) + ", not " +
                                 request_.manifestVersion);
  return false;
}

std::string_view AssetLoadRun::AssetName() const {
  return (request_.path.asset.isEmpty() ? request_.path.bundle : request_.path.asset).Bytes();
}

std::shared_ptr<AssetRequest> AssetLoadRun::RequestAsset(const std::shared_ptr<AssetBundle>& bundle) const {
  return AssetRequest::Load(bundle, AssetName(), request_.fits);
}

Task<AssetObject::Objects> AssetLoadRun::LoadObjects(std::shared_ptr<AssetRequest> request) {
  if (AssetLoadManager::enableSingleAsync) co_await Until([this] { return manager_.asyncCount_ == 0; });
  const Counted reading(manager_.asyncCount_);
  info_->request = request;
  co_await Until([&] { return request->isDone(); });
  info_->request.reset();
  co_return request->assets();
}

// The end

Task<> AssetLoadRun::Finish() {
  // A dependency keeps its bundle: who depends on it holds the load.
  if (!Has(AssetLoadFlag::UseBundle)) {
    load_.referred.clear();
    dependencies_.clear();
    if (!IsDependency()) load_.bundle.Release();
  }
  load_.dependencies = std::move(dependencies_);
  Unlock();
  if (error_ != ErrorType::None && !retries_ && !Has(AssetLoadFlag::IgnoreError)) retries_ = co_await AskForRetry("");
  if (request_.loader) co_await Complete();
  if (ManifestPaths::IsManifest(request_.path) && !retries_) {
    manager_.TakeManifest(request_.path.category, load_.asset);
  }
  Tell(&AssetLoader::OnLoadEnd, uniqID_, *info_, retries_);
}

Task<> AssetLoadRun::Complete() {
  if (error_ == ErrorType::None) {
    const engine::ScopedValue running(AssetLoadManager::current, &load_);
    request_.onComplate();
  }
  if (Has(AssetLoadFlag::WithInstantiate)) co_await Instantiate();
  if (retries_) co_return;
  request_.loading.GiveBack();
  Tell<int, AssetLoadInfo::Info&>(&AssetLoader::OnLoadComplate, uniqID_, *info_);
  Tell<const AssetPath&, AssetLoadObject&>(&AssetLoader::OnLoadComplate, request_.path, load_);
}

Task<> AssetLoadRun::Instantiate() {
  const engine::Ref<engine::SceneObject> original = load_.GetAsset<engine::SceneObject>();
  if (!original) co_return;
  // The request alone holds its place: that ends when the copy is made, and when nobody will make it any more.
  auto place = std::make_shared<char>();
  const std::weak_ptr<char> waiting = place;
  InstantiateManager::Request(request_.loader, original,
                              {&load_, [load = &load_, place = std::move(place)] { load->OnInstantiateComplate(); }},
                              request_.instantiatedParent, request_.instantiatedLayer, request_.instantiateWeight);
  co_await Until([&] { return waiting.expired() || !request_.loader; });
  if (!load_.instantiatedObject || !request_.loader) co_return;
  const engine::ScopedValue running(AssetLoadManager::current, &load_);
  request_.onInstantiated();
}

// Shows the failure to the player, one at a time, when everything else that may fail has ended. Other loads wait
// meanwhile, and for good when the player doesn't want another try: the game is then reset.
Task<bool> AssetLoadRun::AskForRetry(std::string error_text) {
  engine::LogError("Load", request_.path.ToString() + " : " + std::string(engine::EnumName(error_)));
  if (!manager_.onError) co_return false;
  const bool wasLocked = isLocked_;
  // The screen that tells of another failure may need this very bundle.
  co_await Until([this] { return !manager_.errorBlock_ || manager_.errorCount_ == 0; });
  if (manager_.errorBlock_) Unlock();
  co_await Until([this] { return !manager_.errorBlock_; });
  manager_.errorBlock_ = true;
  co_await Until([this] { return manager_.errorCount_ == 0; });
  Unlock();

  answer_.reset();
  const engine::Callback<void(bool)> answer(this, [this](bool isRetry) { answer_ = isRetry; });
  {
    const engine::ScopedValue running(AssetLoadManager::current, &load_);
    manager_.onError(answer, request_.path, error_, error_text);
  }
  // Taken off, the handler is about to reset the game; gone without an answer, it lets the load fail.
  co_await Until([this] { return answer_.has_value() || (manager_.onError != nullptr && !manager_.onError); });
  if (answer_ == false) co_await Until([] { return false; });

  co_await engine::UnscaledSeconds(AssetLoadManager::retryWait);
  manager_.errorBlock_ = false;
  if (wasLocked) co_await Lock();
  co_return answer_.has_value(); // none when who showed it is gone
}

Task<> AssetLoadRun::Aside(std::function<void()> work, int64_t size) {
  constexpr int64_t large = 64 << 10;
  if (size < large) {
    work();
    co_return;
  }
  const engine::BackgroundWork beside(std::move(work));
  co_await Until([&] { return beside.IsDone(); });
}

template <class... Parameters, class... Arguments>
void AssetLoadRun::Tell(void (AssetLoader::*notice)(Parameters...), Arguments&&... arguments) {
  AssetLoader* loader = request_.loader.Get();
  if (!loader) return;
  try {
    (loader->*notice)(arguments...);
  } catch (...) {
    engine::ReportFailure("Load");
  }
}
