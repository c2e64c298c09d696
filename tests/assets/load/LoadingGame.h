/*
 * Provides a complete small game for loading tests: content is packed into bundles, a loopback
 * server hands them out, and a world with a load manager runs frame by frame. BundleServer writes
 * and packs the files, then answers requests from the packer's output, optionally altered by a
 * fault. LoadingGame points the manager at the shipped folder and at the server's address, so the
 * BundleServer has to be built first and outlive the game. Tests call `Begin()` or load manifests
 * themselves, then advance with `Rest()` or `Reaches()`.
 */
#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include <gtest/gtest.h>

#include "assets/files/TextAsset.h"
#include "assets/load/AssetLoadManager.h"
#include "assets/load/AssetLoader.h"
#include "engine/device/ManualClock.h"
#include "engine/files/Preferences.h"
#include "engine/objects/World.h"
#include "engine/web/WebRequest.h"
#include "tests/LogCapture.h"
#include "tests/assets/StorageFolder.h"
#include "tests/engine/web/LoopbackServer.h"
#include "tools/packer/Packer.h"

// Refers to another template, which then is another bundle that its own needs.
class SignpostForTests : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> first;
  engine::Ref<engine::SceneObject> second;

  COMPONENT(SignpostForTests, Component, first, second)
};

// Packed content, and a server on this machine that gives it out as the test says.
class BundleServer {
 public:
  using Content = std::map<std::string, std::string>;
  // What becomes of a reply; the count starts at 1 for each file.
  using Fault = std::function<std::string(std::string reply, int count)>;

  BundleServer(const std::string& folder, const Content& content, int version = 7, bool sketch = false)
      : content_(folder + "/content/"), output_(folder + "/output"), sketch_(sketch) {
    Pack(content, version);
  }

  // Nothing here deletes earlier files, so a second call packs the old content too, with the given
  // paths added or overwritten. Packing just a.csv as version 8 still leaves b.csv and c.csv in
  // the content folder.
  void Pack(const Content& content, int version) {
    for (const auto& [path, text] : content) engine::WriteFile(content_ + path, text, {.durable = false});
    Packer packer({.content = content_, .output = output_, .version = version, .digest = "tests", .sketch = sketch_});
    ASSERT_TRUE(packer.Run()) << testing::PrintToString(packer.complaints);
  }

  std::string ShippedFolder() const { return output_ + "/shipped"; }
  std::string Address() const { return server_.Address("/and"); }
  void SetFault(Fault fault) {
    std::lock_guard lock(mutex_);
    fault_ = std::move(fault);
    // Counts start over, so a new fault sees 1 for the first request of a file.
    counts_.clear();
  }
  size_t AskedCount() {
    std::lock_guard lock(mutex_);
    return asked_.size();
  }
  std::vector<std::string> TakeAsked() {
    std::lock_guard lock(mutex_);
    return std::exchange(asked_, {});
  }

  // Content-Length tells the client where the body ends; a fault that wants a broken transfer
  // writes its own header instead.
  static std::string Reply(const std::string& body, const std::string& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  }

 private:
  std::string Answer(const std::string& request) {
    // Skips a three-letter method and its space, then stops at the query or the next space. "GET
    // /and/7?x HTTP/1.1" gives "/and/7", which is read from output/server/and/7.
    const std::string path = request.substr(4, request.find_first_of(" ?", 4) - 4);
    const std::string file = output_ + "/server" + path;
    const std::string reply =
        engine::FileExists(file) ? Reply(*engine::ReadFile(file)) : Reply("no " + path, "404 Not Found");
    // Held while the fault runs, so a fault must not call SetFault, AskedCount or TakeAsked.
    std::lock_guard lock(mutex_);
    asked_.push_back(path);
    // The count rises only while a fault is set, since the other branch does not touch it.
    return fault_ ? fault_(reply, ++counts_[path]) : reply;
  }

  std::string content_, output_;
  bool sketch_;
  std::mutex mutex_;
  std::vector<std::string> asked_;
  std::map<std::string, int> counts_;
  Fault fault_;
  // Declared last, so it is destroyed first, while the members that Answer uses still exist.
  engine::LoopbackServer server_{[this](const std::string& request) { return Answer(request); }};
};

// Notes what it is told.
class LoaderForTests : public AssetLoader {
 public:
  using AssetLoader::OnLoadComplate;
  // Hides the other overloads of this name, which the using line above brings back.
  void OnLoadComplate(const AssetPath&, AssetLoadObject&) override { completed++; }
  void OnLoadStart(int, AssetLoadInfo::Info&) override { started++; }
  void OnLoadEnd(int, AssetLoadInfo::Info&, bool) override { ended++; }
  void Count() { succeeded++; }

  int started = 0, ended = 0, completed = 0, succeeded = 0;

  COMPONENT(LoaderForTests, AssetLoader)
};

// A game that does nothing but load, frame by frame.
class LoadingGame {
 public:
  explicit LoadingGame(const BundleServer& server) {
    // A static path, so it outlasts this game; the next LoadingGame sets it anew.
    AssetLoadManager::streamingAssetsPath = server.ShippedFolder();
    main = &engine::SceneObject::Create("Main");
    manager = &main->Add<AssetLoadManager>();
    manager->SetDownloadURL(server.Address());
    loader = &engine::SceneObject::Create("Loader").Add<LoaderForTests>();
  }

  // As after a login: both manifests are there.
  void Begin(const std::string& version = "7") {
    manager->LoadInternalManifest(false, true);
    manager->LoadMainManifest(version, version, false, true);
    EXPECT_TRUE(Reaches([this] { return !manager->isLoading(); }));
    EXPECT_TRUE(manager->isLoadedMainManifest());
    baseline = manager->cache().cachedSize();
  }

  void Frame() {
    clock.Pass(0.02);
    world.Frame();
  }
  testing::AssertionResult Reaches(const std::function<bool()>& condition) {
    // The condition is tested before the first frame, so one that already holds costs no time. It
    // can be asked twice in a round and should therefore change nothing. 3000 rounds of 0.02
    // seconds let up to a minute pass on the game's clock.
    for (int i = 0; i < 3000; i++) {
      if (condition()) return testing::AssertionSuccess();
      Frame();
      if (!condition()) engine::WebRequest::Rest(0.0005);
    }
    return testing::AssertionFailure() << "it never came to this";
  }
  void Rest() {
    EXPECT_TRUE(Reaches([this] { return !manager->isLoading(); }));
  }

  // Nobody holds anything but the manifests, and the cache finds out.
  void ExpectNothingLeft() {
    Rest();
    // The loader is gone after this, so the check belongs at the end of a test.
    if (loader) engine::DestroyNow(&loader->Object());
    manager->cache().RequestClearCache();
    Frame();
    Frame();
    EXPECT_EQ(AssetLoadObject::HeldCount(), 0);
    EXPECT_EQ(manager->cache().bundles().list.Count(), 0);
    EXPECT_EQ(manager->loadInfo().GetLoadRemainingCount(), 0);
    EXPECT_FALSE(log.Has("nobody gave back")) << log.entries;
  }

  engine::ManualClock clock;
  engine::LogCapture log;
  engine::World world;
  // Lets the world drive the web requests. It is declared after world because it connects to its
  // event, and so it is cut before world goes.
  engine::Connection transfers = world.onNetwork.Connect(&engine::WebRequest::StepAll);
  engine::SceneObject* main;
  engine::Ref<AssetLoadManager> manager;
  engine::Ref<LoaderForTests> loader;
  int64_t baseline = 0;
};
