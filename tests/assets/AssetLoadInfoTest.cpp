/*
 * Checks how asset loads are counted and how one load record carries a download. The first test
 * moves the counters by hand and opens no connection. The second sends HTTP requests to a loopback
 * server in the same process, one after the other on a single record, and lets Finish step the
 * engine's web requests until that record reports that it is done.
 */
#include <gtest/gtest.h>

#include "assets/load/AssetLoadInfo.h"
#include "tests/engine/web/LoopbackServer.h"

namespace {

using Info = AssetLoadInfo::Info;

// Has no time limit of its own, so a request that is never reported as done hangs the test.
void Finish(const Info& info) {
  while (!info.isDownloadDone()) {
    engine::WebRequest::Rest(0.01);
    engine::WebRequest::StepAll();
  }
}

TEST(AssetLoadInfo, CountsOneBurstOfLoading) {
  AssetLoadInfo loads;
  EXPECT_EQ(loads.GetLoadProgress(), 1);
  EXPECT_EQ(loads.GetDownLoadProgress(), 1);
  EXPECT_EQ(loads.downloadProgress(), -1);

  Info* first = loads.GetInfo();
  Info* second = loads.GetInfo();
  Info* third = loads.GetInfo();
  first->isWWWDownload = second->isWWWDownload = true;
  // Two downloads begun and one finished make downloadProgress 1 / 2 = 0.5, while the 1 / 3 is
  // measured against three loads.
  for (int i = 0; i < 2; i++) loads.IncDownloadCount();
  loads.IncDownloadedCount();
  third->isDependenciesLoadEnd = true;
  EXPECT_EQ(loads.GetLoadProgress(), 0);
  EXPECT_FLOAT_EQ(loads.GetDownLoadProgress(), 1 / 3.f);
  EXPECT_EQ(loads.downloadProgress(), 0.5f);

  // Releasing with true takes the load out of the count, 3 to 2, and sets the caller's pointer to
  // null.
  loads.ReleaseInfo(first, true); // its repeat counts anew
  EXPECT_EQ(first, nullptr);
  EXPECT_EQ(loads.downloadProgress(), 0);
  EXPECT_EQ(loads.GetLoadCount(), 2);
  // With false the load stays in the count as finished: still 2 loads, 1 of them remaining.
  loads.ReleaseInfo(third, false);
  EXPECT_EQ(loads.GetLoadCount(), 2);
  EXPECT_EQ(loads.GetLoadRemainingCount(), 1);
  // Once the last load is released the burst is over, so the values return to those of a new
  // object.
  loads.ReleaseInfo(second, true);
  EXPECT_EQ(loads.GetLoadCount(), 0);
  EXPECT_EQ(loads.downloadProgress(), -1);
}

TEST(AssetLoadInfo, Downloads) {
  engine::LoopbackServer server([](const std::string& request) -> std::string {
    // The blank after /bundle rules out longer paths. A failed find gives npos, which is not below
    // the size, so a request without that header gets the 404.
    const bool isFound =
        request.starts_with("GET /bundle ") && request.find("Accept-Encoding: identity") < request.size();
    return std::string(isFound ? "HTTP/1.1 200 OK" : "HTTP/1.1 404 Not Found") + "\r\nContent-Length: 4\r\n\r\nbody";
  });
  AssetLoadInfo loads;
  Info* info = loads.GetInfo();
  EXPECT_FALSE(info->isDownloading());
  EXPECT_EQ(info->downloadedBytes(), nullptr);

  info->RequestDownload(server.Address("/bundle"), 20);
  Finish(*info);
  EXPECT_EQ(info->downloadProgress(), 1);
  EXPECT_EQ(info->downloadedSize(), 4);
  EXPECT_EQ(*info->downloadedBytes(), "body");
  // Two strings joined are empty only if both are: a success leaves no error, and its body is read
  // as bytes, not through downloadText.
  EXPECT_EQ(info->downloadText() + info->downloadError(), "");

  // The same record is used again without disposing of it first; a 404 keeps its body as text next
  // to the error.
  info->RequestDownload(server.Address("/other"), 20);
  Finish(*info);
  EXPECT_EQ(info->downloadText(), "body");
  EXPECT_NE(info->downloadError(), "");
  info->DisposeDownloadRequest();
  EXPECT_FALSE(info->isDownloading());
  EXPECT_EQ(info->downloadText(), "");
}

} // namespace
