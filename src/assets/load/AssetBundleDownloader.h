#pragma once

#include <cstdint>

#include "assets/files/AssetBundleFiles.h"
#include "assets/load/AssetLoader.h"

// Fetches a set of bundles into the storage before they are needed, a few at a time, and tells how far it is. Added to
// an object for one download, and destroyed with it.
class AssetBundleDownloader : public AssetLoader {
 public:
  // What one attempt has received.
  struct Data {
    int64_t size = 0;
  };

  // False for an empty set. Below 1, as many as the asset-load manager begins at once.
  bool StartDownload(const AssetBundleFiles& files, int concurrent_requests_num = -1);

  bool isDownloading() const { return isDownloading_; }
  bool isFinished() const { return isFinished_; }
  int64_t totalDownloadSize() const { return totalDownloadSize_; }
  int64_t downloadedSize() const; // 0 when nothing is being downloaded
  float progress() const;         // 0 to 1

  void OnLoadStart(int uniq_id, AssetLoadInfo::Info& info) override;
  void OnDownloading(int uniq_id, AssetLoadInfo::Info& info) override;
  void OnLoadEnd(int uniq_id, AssetLoadInfo::Info& info, bool is_retry) override;

  virtual void OnDownloadProgress(Data& /*data*/) {}
  virtual void OnDownloadComplete() {}

  COMPONENT(AssetBundleDownloader, AssetLoader)

 private:
  void LoadRequests();
  void LoadFile();

  AssetBundleFiles::Iterator it_;
  Kavik::Collections::IntKeyDictionary<Data> downloadingDatas_; // by the number of the attempt
  int64_t totalDownloadSize_ = 0;
  int64_t fixedDownloadedSize_ = 0; // of the attempts that have ended
  int freeRequests_ = 0;
  bool isRequesting_ = false;
  bool isReferenceReserve_ = false;
  bool isDownloading_ = false;
  bool isFinished_ = false;
};
