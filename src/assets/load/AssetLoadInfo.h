#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "assets/files/AssetRequest.h"
#include "core/collections/List.h"
#include "core/objects/ObjectPool.h"
#include "engine/text/Utf.h"
#include "engine/web/WebRequest.h"

// What all loads in flight have done so far, for loading bars. The counts describe one burst of loading: they start
// again from 0 when the last load has ended.
class AssetLoadInfo {
 public:
  // One attempt of a load, filled by it.
  struct Info : PoolableObject<Info> {
    std::unique_ptr<engine::WebRequest> req; // fetches the bundle
    std::shared_ptr<AssetRequest> request;   // loads the asset
    float oldProgress = 0;                   // of the download, when it last changed
    float limitTime = 0;                     // until then it has to change again, in seconds since the start
    bool isDependenciesLoadEnd = false;
    bool isDownLoad = false;    // the bundle is being fetched, from the server or the storage
    bool isWWWDownload = false; // from the server

    // Into memory, or into a file. More bytes than wanted are a failure.
    void RequestDownload(const std::string& url, float limit_time, const std::string& path = "",
                         int64_t most_bytes = 1 << 30);
    void DisposeDownloadRequest() { req.reset(); }

    bool isDownloading() const { return req != nullptr; }
    bool isDownloadDone() const { return req && req->IsDone(); }
    float downloadProgress() const { return req ? req->Progress() : 0; }
    int64_t downloadedSize() const { return req ? req->ReceivedBytes() : 0; }
    const std::string* downloadedBytes() const { return req ? &req->ReplyBytes() : nullptr; }
    // What the server answered, as it may be shown, and the error, when the download has failed.
    std::string downloadText() const { return HasFailed() ? engine::CutText(req->ReplyBytes(), 200) : ""; }
    std::string downloadError() const { return HasFailed() ? req->Error() : ""; }

    void OnPool() override;

   private:
    bool HasFailed() const;
  };

  ~AssetLoadInfo() { Clear(); }

  // A new attempt, in the list from now on.
  Info* GetInfo();
  // Ends it; an attempt that will be repeated doesn't count.
  void ReleaseInfo(Info*& info, bool is_retry);
  void IncDownloadCount() { downloadCount_++; }
  void IncDownloadedCount() { downloadedCount_++; }
  void Clear(); // the counts stay

  // 0 to 1, and 1 when nothing is in flight.
  float GetLoadProgress() const;
  float GetDownLoadProgress() const;
  // Of all downloads from the server in this burst; -1 when there was none.
  float downloadProgress() const;
  int GetLoadRemainingCount() const { return loadInfos_.Count(); }
  int GetLoadCount() const { return loadCountMax_; }

 private:
  Kavik::Collections::List<Info*> loadInfos_;
  int loadCountMax_ = 0;
  int downloadCount_ = 0;
  int downloadedCount_ = 0;
};
