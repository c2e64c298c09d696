/*
 * Keeps the list of running loads and works out their progress. GetInfo takes an Info from the
 * pool and counts it; ReleaseInfo gives it back. The counts keep growing while loads overlap and
 * return to 0 when the list runs empty.
 */
#include "assets/load/AssetLoadInfo.h"

#include "core/utility/KavikExtention.h"

using Info = AssetLoadInfo::Info;

void Info::RequestDownload(const std::string& url, float limit_time, const std::string& path, int64_t most_bytes) {
  req = std::make_unique<engine::WebRequest>(url);
  // Asks for an uncompressed reply, so that the bytes received are those of the file itself.
  req->SetHeader("Accept-Encoding", "identity");
  if (!path.empty()) req->SetReplyFile(path);
  req->SetReplyLimit(most_bytes);
  req->Send();
  // Only stored here; the request itself isn't given the limit.
  limitTime = limit_time;
}

bool Info::HasFailed() const {
  return req && KavikExtention::IsNetworkErrorOrHttpError(*req);
}

// Clears requests and flags, so that the next load to use this Info doesn't start with the last
// one's state.
void Info::OnPool() {
  req.reset();
  request.reset();
  oldProgress = limitTime = 0;
  isDependenciesLoadEnd = isDownLoad = isWWWDownload = false;
}

Info* AssetLoadInfo::GetInfo() {
  Info* info = Info::Get();
  loadInfos_.Add(info);
  loadCountMax_++;
  return info;
}

void AssetLoadInfo::ReleaseInfo(Info*& info, bool is_retry) {
  if (!info) return;
  // A retry will be counted anew, so its counts are taken back here. The flag is read before
  // Release, which gives the Info away.
  if (info->isWWWDownload && is_retry) {
    downloadCount_--;
    downloadedCount_--;
  }
  loadInfos_.Remove(info);
  Info::Release(info);
  if (loadInfos_.Count() == 0) {
    loadCountMax_ = downloadCount_ = downloadedCount_ = 0;
  } else if (is_retry) {
    loadCountMax_--;
  }
}

void AssetLoadInfo::Clear() {
  for (Info* info : loadInfos_.datas) Info::Release(info);
  loadInfos_.Clear();
}

float AssetLoadInfo::GetLoadProgress() const {
  if (loadInfos_.Count() == 0) return 1;
  float sum = 0;
  // A load without a request yet counts as 0: beside one at 0.5 the result is 0.25.
  for (const Info* info : loadInfos_) sum += info->request ? info->request->progress() : 0;
  return sum / static_cast<float>(loadInfos_.Count());
}

float AssetLoadInfo::GetDownLoadProgress() const {
  if (loadInfos_.Count() == 0) return 1;
  float sum = 0;
  for (const Info* info : loadInfos_) {
    // A load whose isDownLoad is unset adds 1 as soon as its dependencies have ended.
    sum += !info->isDownLoad && info->isDependenciesLoadEnd ? 1 : 0;
    sum += info->downloadProgress();
  }
  return sum / static_cast<float>(loadInfos_.Count());
}

float AssetLoadInfo::downloadProgress() const {
  // -1 means that no download is counted, as distinct from 0 for one that has just begun. With 4
  // counted, 2 downloaded and one under way at 0.5, the result is 2.5 / 4 = 0.625.
  if (downloadCount_ < 1) return -1;
  float sum = static_cast<float>(downloadedCount_);
  for (const Info* info : loadInfos_) {
    if (info->isWWWDownload) sum += info->downloadProgress();
  }
  return sum / static_cast<float>(downloadCount_);
}
