// What becomes of failed loads, and the repair.

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "engine/objects/World.h"
#include "engine/tasks/Answer.h"
#include "shared/download/DownloadManager.h"
#include "ui/navigation/PageManager.h"

using engine::Answer;
using engine::Task;

// A bundle that there isn't is no error: whoever asked for it gets nothing.
bool DownloadManager::OnNotFoundInManifest(const AssetPath& /*asset_path*/) {
  return true;
}

// The asset-load manager tells one failure at a time. Those that go with one which the player has tried again are tried
// again without a word, each once.
void DownloadManager::OnError(engine::Callback<void(bool)> is_retry, const AssetPath& asset_path,
                              AssetLoadManager::ErrorType type, const std::string& /*error_text*/) {
  const bool mayBeGone = IsListOld() && type != AssetLoadManager::ErrorType::SaveBundle;
  if ((isInitializeToTitle || mayBeGone) && !std::exchange(isForceResetOnError, true)) {
    ForgetNewData();
    StartTask(ForceReset());
    return;
  }
  const std::string path = asset_path.ToString();
  if (downloadErrorRetry_ > 0 && downloadErrorRetryCheckDic_.insert(path).second) {
    downloadErrorRetry_--;
    return is_retry(true);
  }
  StartTask(AskForRetry(is_retry, path, type));
}

// Until the login has brought today's list, the one of the last run may name what is nowhere any more.
bool DownloadManager::IsListOld() {
  const AssetLoadManager& assets = *AssetLoadManager::instance();
  const AssetBundleManifestInfo* list = assets.mainManifest();
  return list && assets.isMainManifestFromStorage() && list->version != assetbundleVersion;
}

Task<> DownloadManager::AskForRetry(engine::Callback<void(bool)> is_retry, std::string path,
                                    AssetLoadManager::ErrorType type) {
  const Answer<bool> answer;
  DownloadDialogs::OpenErrorMessage(type, {this, answer.Taker()});
  const bool isYes = co_await answer;
  if (!answer.IsGiven()) {      // there are no dialogs yet: all that helps is to try later
    constexpr int longest = 60; // seconds
    const int pause = std::min(2 << std::min(unseenFailures_++, 5), longest);
    co_await engine::UnscaledSeconds(pause);
  } else if (!isYes) {
    is_retry(false);
    co_await ForceReset();
    co_return;
  }
  if (AssetLoadManager::isValid()) {
    downloadErrorRetry_ = AssetLoadManager::instance()->ParallelDownloads() - 1;
  }
  downloadErrorRetryCheckDic_ = {path};
  is_retry(true);
}

// The game starts anew with what came with the program.
void DownloadManager::ForgetNewData() {
  if (AssetLoadManager::isValid()) {
    AssetLoadManager& assets = *AssetLoadManager::instance();
    if (assets.isInternalBundleSave && assets.isLoadedInternalManifest()) {
      const AssetBundleData& table = assets.internalManifest()->data;
      for (auto file = table.begin(); file.isValid(); file = file.next()) file.Remove();
    }
    assets.ReleaseReservingMainManifest();
    assets.RemoveSavedMainManifest();
  }
  RemoveTemporaryAssetBundleURL();
}

Task<> DownloadManager::ForceReset() {
  if (AssetLoadManager::isValid()) {
    AssetLoadManager::instance()->onError = nullptr;
    AssetLoadManager::instance()->onNotFoundInManifest = nullptr;
  }
  co_await engine::World::Current().LoadAndWait("Reset");
}

// Repair

void DownloadManager::CheckAndRepair(const YesNo& on_complete) {
  StartTask(DoCheckAndRepair(on_complete));
}

Task<> DownloadManager::DoCheckAndRepair(YesNo on_complete) {
  const Answer<bool> agreed;
  DownloadDialogs::OpenDownloadRepair({this, agreed.Taker()});
  if (!co_await agreed) {
    on_complete(false);
    co_return;
  }
  ClearAssetBundleStorage();
  const Answer<bool> closed;
  DownloadDialogs::OpenDownloadRepairComplete({this, closed.Closer()});
  co_await closed;
  on_complete(true);
  PageManager::instance()->systemContext->Change("SystemReset");
}

void DownloadManager::ClearAssetBundleStorage() {
  if (AssetLoadManager::isValid()) {
    AssetLoadManager::instance()->ReleaseReservingMainManifest();
    AssetLoadManager::instance()->RemoveSavedMainManifest();
    AssetLoadManager::ClearStorageCaches();
  }
  RemoveTemporaryAssetBundleURL();
}
