/*
 * Downloads a set of bundles with a limited number of requests at a time. StartDownload resets the
 * counters and LoadRequests fills the free places. The notices then drive the rest: OnDownloading
 * records the bytes of an attempt, and OnLoadEnd frees its place and calls LoadRequests again.
 * When no file is left and nothing is loading, the download is finished.
 */
#include "assets/load/AssetBundleDownloader.h"

#include <utility>

bool AssetBundleDownloader::StartDownload(const AssetBundleFiles& files, int concurrent_requests_num) {
  if (files.count() == 0) return false;
  const AssetLoadManager& manager = *AssetLoadManager::instance();
  if (concurrent_requests_num < 1) concurrent_requests_num = manager.ParallelDownloads();
  it_ = files.iterator();
  totalDownloadSize_ = files.totalSize();
  fixedDownloadedSize_ = 0;
  downloadingDatas_.Clear();
  isFinished_ = false;
  isDownloading_ = true;
  const AssetBundleManifestInfo* reserve = manager.reserveManifest();
  // Compares where the two lists begin, not their entries: only the reserve manifest's own data
  // counts as the reserve.
  isReferenceReserve_ = reserve && files.mainData.begin() == reserve->data.begin();
  freeRequests_ = concurrent_requests_num;
  LoadRequests();
  return true;
}

void AssetBundleDownloader::LoadRequests() {
  if (isRequesting_) return; // a stored file is done at once: the loop below goes on
  {
    const engine::ScopedValue requesting(isRequesting_, true);
    // The order of the conditions matters: Next moves on only when a place is free, or a file
    // would be skipped. A file done at once raises the count before the loop lowers it: 1 becomes
    // 2, then 1 again, and the loop goes on.
    for (; freeRequests_ > 0 && it_.Next(); freeRequests_--) LoadFile();
  }
  // The exchange lets only the first call that finds nothing loading pass, so completion is told
  // once for each start. The scope above has closed by then, so OnDownloadComplete may start
  // another download.
  if (isLoading() || !std::exchange(isDownloading_, false)) return;
  isFinished_ = true;
  OnDownloadComplete();
}

// The load goes on by itself; the notices tell what becomes of it.
void AssetBundleDownloader::LoadFile() {
  AsciiString name;
  it_.file.GetAssetBundleName(name);
  engine::Ref<AssetLoadObject> load = Load<engine::Object>(
      AssetPath(name), AssetLoadFlag::DownloadOnly | AssetLoadFlag::NoDependencies |
                           (isReferenceReserve_ ? AssetLoadFlag::ReferenceReserve : AssetLoadFlag::None));
  ReleaseAssetLoadObject(load);
}

void AssetBundleDownloader::OnLoadStart(int uniq_id, AssetLoadInfo::Info& /*info*/) {
  downloadingDatas_.Add(uniq_id, {});
}

void AssetBundleDownloader::OnDownloading(int uniq_id, AssetLoadInfo::Info& info) {
  Data* data = downloadingDatas_.Find(uniq_id);
  if (!data) return;
  // The size is the attempt's total so far, so it is replaced, not added to.
  data->size = info.downloadedSize();
  OnDownloadProgress(*data);
}

// An attempt that is made again keeps its place among the requests.
void AssetBundleDownloader::OnLoadEnd(int uniq_id, AssetLoadInfo::Info& /*info*/, bool is_retry) {
  // Taking the entry out drops the bytes of a failed attempt: if it had 300, downloadedSize()
  // falls by 300 before the retry counts from 0.
  const Data data = downloadingDatas_.Pop(uniq_id);
  if (is_retry) return;
  fixedDownloadedSize_ += data.size;
  freeRequests_++;
  LoadRequests();
}

int64_t AssetBundleDownloader::downloadedSize() const {
  // After completion this falls back to 0, and progress() with it; isFinished() tells that the
  // download is done.
  int64_t size = isDownloading_ ? fixedDownloadedSize_ : 0;
  for (const auto& attempt : downloadingDatas_.list) size += attempt.value.size;
  return size;
}

float AssetBundleDownloader::progress() const {
  const int64_t size = downloadedSize();
  if (totalDownloadSize_ < 1 || size < 1) return 0;
  // Held at 1 when more arrives than the set announced: 50 of 200 bytes give 0.25, 210 give 1.
  return size < totalDownloadSize_ ? static_cast<float>(size) / static_cast<float>(totalDownloadSize_) : 1;
}
