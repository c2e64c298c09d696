#include <sys/resource.h>

#include <csignal>

#include "LoadingGame.h"

namespace {

using ErrorType = AssetLoadManager::ErrorType;
using Names = std::vector<std::string>;

std::string Signpost(const std::string& name, const std::string& fields) {
  return "{\"name\": \"" + name + "\", \"components\": [{\"class\": \"SignpostForTests\", \"fields\": {" + fields + "}}]}";
}

const BundleServer::Content content = {
    {"not/one/text/plain.csv", "plain"},
    {"off/one/text/moved.csv", "moved"},
    {"xor/one/text/padded.csv", "padded"},
    {"xor/one/text/large.csv", std::string(200'000, 'x')},
    {"xor/dir/text/many/a.csv", "a of many"},
    {"xor/dir/text/many/b.csv", "b of many"},
    {"xor/one/text/shipped.csv", "shipped"},
    {"xor/one/ui/leaf.template.json", Signpost("leaf", "")},
    {"xor/one/ui/left.template.json", Signpost("left", R"("first": "xor/one/ui/leaf")")},
    {"xor/one/ui/right.template.json", Signpost("right", R"("first": "xor/one/ui/leaf")")},
    {"xor/one/ui/tree.template.json", Signpost("tree", R"("first": "xor/one/ui/left", "second": "xor/one/ui/right")")},
    {"shipped.txt", "xor/one/text/shipped\n"},
};

// What a player who always tries again has seen.
class ErrorScreen : public engine::Tracked {
 public:
  explicit ErrorScreen(AssetLoadManager& manager) {
    manager.onError = {this, [this](engine::Callback<void(bool)> is_retry, const AssetPath&, ErrorType type,
                                    const std::string& text) {
                         shown.push_back(type);
                         texts += text;
                         if (beforeRetry) beforeRetry();
                         is_retry(true);
                       }};
  }
  std::vector<ErrorType> shown;
  std::string texts;
  std::function<void()> beforeRetry;
};

std::string TextOf(const engine::Ref<AssetLoadObject>& load) {
  const auto* asset = load->GetAsset<TextAsset>();
  return asset ? std::string(asset->text().substr(0, 20)) : "nothing";
}

class AssetLoadTest : public testing::Test {
 protected:
  std::string StoredPath(LoadingGame& game, const std::string& bundle) {
    return game.manager->mainManifest()->data.Get(AsciiString(bundle)).localStorageFilePath();
  }
  // Leaves the bundle in the storage, as an earlier start did.
  void Store(LoadingGame& game, const std::string& path) {
    game.manager->Load<engine::Object>({.path = AssetPath(path), .flags = AssetLoadFlag::DownloadOnly});
    game.Rest();
    server.TakeAsked();
  }

  StorageFolder folder;
  BundleServer server{folder.path, content};
};

struct Scenario {
  const char* name;
  const char* path;
  const char* text;
  int downloads;
  std::vector<ErrorType> errors = {};
  std::function<void(LoadingGame& game, BundleServer& server, const std::string& storedPath)> prepare = {};
  bool isStored = false;
  int attempts = 1;
};

TEST_F(AssetLoadTest, EveryRoadLeadsToTheAsset) {
  const auto fail = [](int times, const std::string& reply) {
    return [=](LoadingGame&, BundleServer& server, const std::string&) {
      server.SetFault([=](const std::string& right, int count) { return count <= times ? reply : right; });
    };
  };
  const auto writeStored = [](std::function<std::string(std::string)> change) {
    return [=](LoadingGame&, BundleServer&, const std::string& path) {
      engine::WriteFile(path, change(*engine::ReadFile(path)));
    };
  };
  const std::string missing = BundleServer::Reply("not now", "503 Service Unavailable");
  const Scenario scenarios[] = {
      {"from the network, plain", "not/one/text/plain", "plain", 1},
      {"behind filler bytes", "off/one/text/moved", "moved", 1},
      {"under a pad", "xor/one/text/padded", "padded", 1},
      {"beside the game", "xor/one/text/large", "xxxxxxxxxxxxxxxxxxxx", 1},
      {"out of a folder's bundle", "xor/dir/text/many/b", "b of many", 1},
      {"stored", "xor/one/text/padded", "padded", 0, {}, {}, true},
      {"stored behind filler bytes", "off/one/text/moved", "moved", 0, {}, {}, true},
      {"shipped", "xor/one/text/shipped", "shipped", 0},
      {"stored but damaged", "xor/one/text/padded", "padded", 1, {},
       writeStored([](std::string bytes) { return bytes.replace(0, 4, "oops"); }), true, 2},
      {"stored but cut off", "not/one/text/plain", "plain", 1, {},
       writeStored([](const std::string& bytes) { return bytes.substr(0, bytes.size() - 3); }), true, 2},
      {"stored but empty", "not/one/text/plain", "plain", 1, {}, writeStored([](const std::string&) { return ""; }),
       true, 2},
      {"refused twice", "not/one/text/plain", "plain", 3, {}, fail(2, missing)},
      {"refused four times", "not/one/text/plain", "plain", 5, {ErrorType::DownLoad}, fail(4, missing)},
      {"lost on the way", "not/one/text/plain", "plain", 2, {},
       fail(1, "HTTP/1.1 200 OK\r\nContent-Length: 500\r\nConnection: close\r\n\r\nhalf")},
      {"other bytes than announced", "not/one/text/plain", "plain", 2, {ErrorType::SaveBundle},
       fail(1, BundleServer::Reply("an error page"))},
      {"a silent server", "not/one/text/plain", "plain", 4, {ErrorType::DownLoad}, fail(3, "")},
  };
  for (const Scenario& scenario : scenarios) {
    SCOPED_TRACE(scenario.name);
    AssetLoadManager::ClearStorageCaches();
    LoadingGame game(server);
    game.Begin();
    ErrorScreen screen(*game.manager);
    AssetPath path(scenario.path);
    AsciiString bundle;
    path.ToAssetBundleName(bundle);
    if (scenario.isStored) Store(game, scenario.path);
    if (scenario.prepare) scenario.prepare(game, server, StoredPath(game, bundle.ToString()));
    server.TakeAsked();

    const auto load = game.loader->Load<TextAsset>(path, AssetLoadFlag::None, {game.loader.Get(), &LoaderForTests::Count});
    EXPECT_TRUE(game.loader->isLoading());
    game.Rest();
    EXPECT_FALSE(game.loader->isLoading());
    EXPECT_EQ(TextOf(load), scenario.text);
    EXPECT_EQ(server.TakeAsked().size(), scenario.downloads);
    EXPECT_EQ(screen.shown, scenario.errors);
    EXPECT_EQ(game.loader->started, scenario.attempts);
    EXPECT_EQ(game.loader->ended, scenario.attempts);
    EXPECT_EQ(game.loader->completed, 1);
    EXPECT_EQ(game.loader->succeeded, 1);
    EXPECT_EQ(engine::ReadFile(StoredPath(game, bundle.ToString())).has_value(), true);
    game.ExpectNothingLeft();
    EXPECT_EQ(game.manager->cache().cachedSize(), game.baseline);
    server.SetFault(nullptr);
  }
}

} // namespace
