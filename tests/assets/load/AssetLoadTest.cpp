/*
 * Runs the loading of assets from end to end against a local server whose replies can be spoiled.
 * A test builds a game on the shared folder, usually begins it so that the manifest is there,
 * loads through the game's loader and steps frames until everything rests. Then it compares what
 * was loaded, which requests the server saw, which errors were shown and what is still held. The
 * server's list of requests is emptied by reading it, so tests read it once just before the part
 * they count. An `engine::Ref` to a load doesn't keep it alive, which lets a test see it go.
 */
#include <set>

#include "LoadingGame.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/load/BundleFile.h"
#include "tests/engine/files/FullDisk.h"

namespace {

using ErrorType = AssetLoadManager::ErrorType;
using Names = std::vector<std::string>;

// `fields` goes in as raw JSON, so it has to be empty or well-formed pairs. The values are paths
// of other templates, and these make the dependencies.
std::string Signpost(const std::string& name, const std::string& fields) {
  return "{\"name\": \"" + name + "\", \"components\": [{\"class\": \"SignpostForTests\", \"fields\": {" + fields +
         "}}]}";
}

// Nothing that packs well.
std::string Noise(size_t length) {
  // The same start gives the same bytes, so a short noise is the beginning of a long one:
  // `Noise(20)` is what `TextOf` cuts out of the 200,000 bytes. The unsigned state wraps around by
  // design, and its top byte is the one used.
  std::string noise = "noise";
  for (uint32_t state = 1; noise.size() < length; state = state * 1664525 + 1013904223) noise += char(state >> 24);
  return noise;
}

// The first part of a path decides how the bundle's bytes lie in the file: plain for `not`, behind
// filler for `off`, under a pad for `xor`. The second decides what shares a bundle: `one` has a
// bundle for each file, `dir` one for the folder, `all` one for the category. The signposts form a
// diamond: tree needs left and right, and both need leaf. `shipped.txt` lists what comes with the
// program and needs no download.
const BundleServer::Content content = {
    {"not/one/text/plain.csv", "plain"},
    {"off/one/text/moved.csv", "moved"},
    {"xor/one/text/padded.csv", "padded"},
    {"xor/one/text/large.csv", Noise(200'000)},
    {"not/one/text/packed.csv", std::string(1000, 'p')},
    {"xor/dir/text/many/a.csv", "a of many"},
    {"xor/dir/text/many/b.csv", "b of many"},
    {"xor/all/signs/stop.csv", "stop"},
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
  // The callback is bound to this object, so a screen is declared after its game and goes before
  // it.
  explicit ErrorScreen(AssetLoadManager& manager) {
    manager.onError = {
        this, [this](engine::Callback<void(bool)> is_retry, const AssetPath&, ErrorType type, const std::string& text) {
          // Recorded before `beforeRetry` runs, which may thus count the present error too.
          shown.push_back(type);
          texts += text;
          if (beforeRetry) beforeRetry();
          // Answers from within the callback, so the manager has to bear a retry before its own
          // call has returned.
          is_retry(true);
        }};
  }
  std::vector<ErrorType> shown;
  std::string texts;
  std::function<void()> beforeRetry;
};

// Cuts to 20 characters to keep failure messages short; longer texts are compared by their
// beginning. A load without a text asset gives "nothing", which no text in the content equals.
std::string TextOf(const engine::Ref<AssetLoadObject>& load) {
  const auto* asset = load->GetAsset<TextAsset>();
  return asset ? std::string(asset->text().substr(0, 20)) : "nothing";
}

class AssetLoadTest : public testing::Test {
 protected:
  // The name of the stored file comes from the manifest's record, so the game must have begun.
  std::string StoredPath(LoadingGame& game, const std::string& bundle) {
    return game.manager->mainManifest()->data.Get(AsciiString(bundle)).localStorageFilePath();
  }
  // Leaves the bundle in the storage, as an earlier start did.
  void Store(LoadingGame& game, const std::string& path) {
    // Goes through the manager and not the loader, so the loader's counters stay at zero for the
    // load under test. The requests are thrown away for the same reason.
    game.manager->Load<engine::Object>({.path = AssetPath(path), .flags = AssetLoadFlag::DownloadOnly});
    game.Rest();
    server.TakeAsked();
  }

  // The server is given the folder's path and therefore has to follow it.
  StorageFolder folder;
  BundleServer server{folder.path, content};
};

// One row of the table below. `downloads` counts requests to the server, `attempts` how often the
// loader saw a load start and end. A broken stored file costs a second attempt, while repeated
// requests stay within one.
struct Scenario {
  const char* name;
  const char* path;
  std::string text;
  int downloads;
  std::vector<ErrorType> errors = {};
  std::function<void(LoadingGame& game, BundleServer& server, const std::string& storedPath)> prepare = {};
  bool isStored = false;
  int attempts = 1;
};

TEST_F(AssetLoadTest, EveryRoadLeadsToTheAsset) {
  // Spoils the first `times` requests and lets later ones through. The count begins at 1, so
  // `fail(2, ...)` is followed by a good third request.
  const auto fail = [](int times, const std::string& reply) {
    return [=](LoadingGame&, BundleServer& server, const std::string&) {
      server.SetFault([=](const std::string& right, int count) { return count <= times ? reply : right; });
    };
  };
  // Needs the file to be there already, as it reads it without a check; its rows therefore set
  // `isStored`.
  const auto writeStored = [](std::function<std::string(std::string)> change) {
    return [=](LoadingGame&, BundleServer&, const std::string& path) {
      engine::WriteFile(path, change(*engine::ReadFile(path)));
    };
  };
  const std::string missing = BundleServer::Reply("not now", "503 Service Unavailable");
  // Three requests are made before an error is shown, and a retry begins another round. Refused
  // twice: the third succeeds and nobody is told, 3 downloads. Refused four times: three fail, the
  // error is shown, the fourth fails in the new round and the fifth succeeds, 5 downloads and one
  // error. Damaged stored files never reach the screen: they are fetched anew with a single
  // request.
  const Scenario scenarios[] = {
      {"from the network, plain", "not/one/text/plain", "plain", 1},
      {"behind filler bytes", "off/one/text/moved", "moved", 1},
      {"under a pad", "xor/one/text/padded", "padded", 1},
      {"beside the game", "xor/one/text/large", Noise(20), 1},
      {"out of a folder's bundle", "xor/dir/text/many/b", "b of many", 1},
      {"stored", "xor/one/text/padded", "padded", 0, {}, {}, true},
      {"stored behind filler bytes", "off/one/text/moved", "moved", 0, {}, {}, true},
      {"shipped", "xor/one/text/shipped", "shipped", 0},
      {"stored but damaged",
       "xor/one/text/padded",
       "padded",
       1,
       {},
       writeStored([](std::string bytes) { return bytes.replace(0, 4, "oops"); }),
       true,
       2},
      {"stored but cut off",
       "not/one/text/plain",
       "plain",
       1,
       {},
       writeStored([](const std::string& bytes) { return bytes.substr(0, bytes.size() - 3); }),
       true,
       2},
      {"stored but damaged beyond its head",
       "not/one/text/packed",
       std::string(20, 'p'),
       1,
       {},
       writeStored([](std::string bytes) { return bytes.replace(bytes.size() - 1, 1, "?"); }),
       true,
       2},
      {"stored but empty",
       "not/one/text/plain",
       "plain",
       1,
       {},
       writeStored([](const std::string&) { return ""; }),
       true,
       2},
      {"refused twice", "not/one/text/plain", "plain", 3, {}, fail(2, missing)},
      {"refused four times", "not/one/text/plain", "plain", 5, {ErrorType::DownLoad}, fail(4, missing)},
      {"lost on the way",
       "not/one/text/plain",
       "plain",
       2,
       {},
       fail(1, "HTTP/1.1 200 OK\r\nContent-Length: 500\r\nConnection: close\r\n\r\nhalf")},
      {"other bytes than announced",
       "not/one/text/plain",
       "plain",
       2,
       {},
       fail(1, BundleServer::Reply("an error page"))},
      {"other bytes than announced, again and again",
       "not/one/text/plain",
       "plain",
       4,
       {ErrorType::DownLoad},
       fail(3, BundleServer::Reply("an error page"))},
      {"more bytes than recorded, without end",
       "not/one/text/plain",
       "plain",
       4,
       {ErrorType::DownLoad},
       fail(3, "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + std::string(100'000, '?'))},
      {"a silent server",
       "not/one/text/plain",
       "plain",
       4,
       {ErrorType::DownLoad},
       [&](LoadingGame& game, BundleServer& server, const std::string& path) {
         fail(3, "")(game, server, path);
         // An empty reply shows itself only by the timeout, which is waited out three times here,
         // about 1.5 seconds in all.
         game.manager->downloadTimeout = 0.5;
       }},
  };
  for (const Scenario& scenario : scenarios) {
    SCOPED_TRACE(scenario.name);
    // The rows share one folder, so what the last one stored has to go before the next game
    // begins.
    AssetLoadManager::ClearStorageCaches();
    LoadingGame game(server);
    game.Begin();
    ErrorScreen screen(*game.manager);
    AssetPath path(scenario.path);
    AsciiString bundle;
    path.ToAssetBundleName(bundle);
    // The order matters: first the file is stored, then it is damaged, and last the requests made
    // so far are forgotten.
    if (scenario.isStored) Store(game, scenario.path);
    if (scenario.prepare) scenario.prepare(game, server, StoredPath(game, bundle.ToString()));
    server.TakeAsked();

    const auto load =
        game.loader->Load<TextAsset>(path, AssetLoadFlag::None, {game.loader.Get(), &LoaderForTests::Count});
    game.Rest();
    EXPECT_FALSE(game.loader->isLoading());
    EXPECT_EQ(TextOf(load), scenario.text);
    EXPECT_EQ(server.TakeAsked().size(), scenario.downloads);
    EXPECT_EQ(screen.shown, scenario.errors);
    EXPECT_EQ(game.loader->started, scenario.attempts);
    EXPECT_EQ(game.loader->ended, scenario.attempts);
    EXPECT_EQ(game.loader->completed, 1);
    EXPECT_EQ(game.loader->succeeded, 1);
    // Holds for the shipped bundle too: it is copied into the storage although nothing was
    // downloaded.
    EXPECT_EQ(engine::ReadFile(StoredPath(game, bundle.ToString())).has_value(), true);
    game.ExpectNothingLeft();
    EXPECT_EQ(game.manager->cache().cachedSize(), game.baseline);
    // The next game fetches its manifest from the same server and needs right replies.
    server.SetFault(nullptr);
  }
}

TEST_F(AssetLoadTest, DependenciesAreOpenWhileTheAssetIsLoaded) {
  LoadingGame game(server);
  game.Begin();
  server.TakeAsked();
  // Leaf is wanted three times, by left, by right and by itself, yet the four bundles are asked
  // for once each.
  const auto tree = game.loader->Load<engine::SceneObject>(AssetPath("xor/one/ui/tree"));
  const auto leaf = game.loader->Load<engine::SceneObject>(AssetPath("xor/one/ui/leaf"));
  game.Rest();
  Names asked = server.TakeAsked();
  EXPECT_EQ(std::set(asked.begin(), asked.end()).size(), 4);
  EXPECT_EQ(asked.size(), 4);
  // Once the asset is loaded, the load gives up its own bundle and those it depended on.
  EXPECT_TRUE(tree->dependencies.empty());
  EXPECT_FALSE(tree->bundle);

  const auto* signpost = tree->GetAsset<engine::SceneObject>()->Get<SignpostForTests>();
  // Goes by way of right to the leaf. It must be the very object that the separate load got, not a
  // second copy of it.
  const auto inner = signpost->second->Get<SignpostForTests>()->first;
  EXPECT_EQ(inner.Get(), leaf->GetAsset<engine::SceneObject>());

  // A copy keeps what it shows, whoever lets go of the template.
  engine::SceneObject& copy = engine::SceneObject::Clone(*tree->GetAsset<engine::SceneObject>());
  game.ExpectNothingLeft();
  EXPECT_EQ(inner->Name(), "leaf");
  engine::DestroyNow(&copy);
  // The copy was the last to hold the leaf, which is let go within the next frame.
  game.Frame();
  EXPECT_FALSE(inner);
}

TEST_F(AssetLoadTest, ADamagedDependencyIsFetchedAnew) {
  LoadingGame game(server);
  game.Begin();
  ErrorScreen screen(*game.manager);
  for (const char* path : {"xor/one/ui/leaf", "xor/one/ui/left"}) Store(game, path);
  const std::string leaf = StoredPath(game, "xor/one/ui/leaf");
  std::string bytes = *engine::ReadFile(leaf);
  // Flipping a bit changes the byte whatever it was, and the length stays the same.
  bytes.back() ^= 1;
  engine::WriteFile(leaf, bytes);
  const auto left = game.loader->Load<engine::SceneObject>(AssetPath("xor/one/ui/left"));
  game.Rest();
  EXPECT_TRUE(left->GetAsset<engine::SceneObject>()->Get<SignpostForTests>()->first);
  // The leaf alone is fetched again; left was sound and comes from the storage.
  EXPECT_EQ(server.TakeAsked().size(), 1);
  EXPECT_TRUE(screen.shown.empty());
}

TEST_F(AssetLoadTest, ManyAskersShareOneDownload) {
  LoadingGame game(server);
  game.Begin();
  server.TakeAsked();
  const AssetPath a("xor/dir/text/many/a"), b("xor/dir/text/many/b");
  // `UseBundle` makes this load keep the bundle after it has completed, so its count can be looked
  // at below.
  const auto kept = game.loader->Load<TextAsset>(a, AssetLoadFlag::UseBundle);
  // Asks for b, a and b. With the load above, each of the two texts has two askers.
  for (int i = 0; i < 3; i++) game.loader->Load<TextAsset>(i % 2 ? a : b);
  game.Rest();
  EXPECT_EQ(server.TakeAsked().size(), 1);
  EXPECT_EQ(game.loader->completed, 4);
  EXPECT_EQ(kept->asset->GetRefCount(), 4); // the cache, the bundle and two loads
  EXPECT_EQ(kept->bundle->GetRefCount(), 2);

  // What is in the cache is there at once, or in the next frame where that is asked for.
  EXPECT_EQ(TextOf(game.loader->Load<TextAsset>(b)), "b of many");
  // Finds the load the loader already holds and starts nothing, so the count of completions
  // doesn't move.
  EXPECT_EQ(game.loader->Get<TextAsset>(a), kept);
  game.loader->Load<TextAsset>(a, AssetLoadFlag::FoundCacheWillCompleteInNextFrame);
  EXPECT_EQ(game.loader->completed, 5);
  game.Frame();
  EXPECT_EQ(game.loader->completed, 6);

  AssetUser& other = AssetUser::Get(*game.main);
  engine::Ref<AssetLoadObject> moved = kept;
  // Moves the loader's hold on the load to the other user and empties the reference passed in; the
  // count stays at 1.
  other.Transfer(game.loader.Get(), moved);
  EXPECT_FALSE(moved);
  EXPECT_EQ(kept->GetRefCount(), 1);
  other.Share(game.loader.Get());
  // The loader gave its hold away, so this was the last one and the load ends.
  other.ReleaseAllAssetLoadObjects();
  EXPECT_FALSE(kept);
  game.ExpectNothingLeft();
}

TEST_F(AssetLoadTest, TheProgramHasResourcesOfItsOwn) {
  AssetBundleWriter resource;
  resource.Add(AssetType::Text, "hello", "from the program");
  // A resource's file is named after its path with each slash written as two underscores. It is
  // written before the game starts.
  engine::WriteFile(server.ShippedFolder() + "/Resources/not__one__text__hello", resource.Write());
  LoadingGame game(server);
  // Works without `Begin`, so without a main manifest.
  const auto load = game.loader->Load<TextAsset>(AssetPath("not/one/text/hello"), AssetLoadFlag::LoadResources);
  game.Rest();
  EXPECT_EQ(TextOf(load), "from the program");
  // The load is the only holder: such an asset doesn't enter the cache.
  EXPECT_EQ(load->asset->GetRefCount(), 1);
  game.ExpectNothingLeft();
}

TEST_F(AssetLoadTest, AFailureCompletesWithoutAnAsset) {
  // In order: a path the manifest lacks, a file its bundle lacks, an asset of another kind, and a
  // resource that isn't there.
  const struct {
    const char* path;
    AssetLoadFlag flags;
    ErrorType shown;
  } cases[] = {
      {"xor/one/text/nowhere", AssetLoadFlag::None, ErrorType::NotFoundInManifest},
      {"xor/dir/text/many/nowhere", AssetLoadFlag::None, ErrorType::LoadAsset},
      {"xor/one/ui/leaf", AssetLoadFlag::None, ErrorType::LoadAsset}, // no text
      {"xor/one/text/plain", AssetLoadFlag::LoadResources, ErrorType::LoadResources},
  };
  for (const auto& [path, flags, shown] : cases) {
    SCOPED_TRACE(path);
    LoadingGame game(server);
    game.Begin();
    const auto load = game.loader->Load<TextAsset>(AssetPath(path), flags, {game.loader.Get(), &LoaderForTests::Count});
    game.Rest();
    EXPECT_EQ(TextOf(load), "nothing");
    EXPECT_EQ(game.loader->completed, 1);
    EXPECT_EQ(game.loader->succeeded, 0);
    // With nobody listening on `onError` the load ends without an asset and the failure goes to
    // the log.
    EXPECT_TRUE(game.log.Has(std::string(path) + " : " + std::string(engine::EnumName(shown)))) << game.log.entries;

    ErrorScreen screen(*game.manager);
    game.loader->Load<TextAsset>(AssetPath(path), flags | AssetLoadFlag::IgnoreError);
    game.Rest();
    EXPECT_EQ(screen.shown.size(), 0);
    game.loader->Load<TextAsset>(AssetPath(path), flags);
    // These failures are lasting and the screen always retries, so the load would never end by
    // itself. Three errors are enough to show that it goes round.
    ASSERT_TRUE(game.Reaches([&] { return screen.shown.size() == 3; }));
    EXPECT_EQ(screen.shown.back(), shown);
    // With the listener gone, the next failure ends the load as in the first part.
    game.manager->onError = nullptr;
    game.ExpectNothingLeft();
  }
}

TEST_F(AssetLoadTest, AFullDiskIsToldAndLeavesNothingBehind) {
  LoadingGame game(server);
  game.Begin();
  ErrorScreen screen(*game.manager);
  const std::string stored = StoredPath(game, "xor/one/text/large");
  // Room for 10,000 bytes against a bundle of more than 200,000 that can't be packed smaller, so
  // saving has to fail midway.
  auto disk = std::make_unique<FullDisk>(10'000);
  screen.beforeRetry = [&] {
    // What was written of the bundle is already removed when the error is shown.
    EXPECT_TRUE(engine::ListFiles(stored.substr(0, stored.rfind('/'))).empty());
    // The second error makes room, so the third try succeeds and exactly two errors are seen.
    if (screen.shown.size() == 2) disk.reset();
  };
  const auto load = game.loader->Load<TextAsset>(AssetPath("xor/one/text/large"));
  game.Rest();
  EXPECT_EQ(screen.shown, std::vector(2, ErrorType::SaveBundle));
  EXPECT_EQ(load->GetAsset<TextAsset>()->text().size(), 200'000);
  game.ExpectNothingLeft();
}

TEST_F(AssetLoadTest, WhatCameWithTheProgramNeedsNoRoom) {
  LoadingGame game(server);
  game.Begin();
  ErrorScreen screen(*game.manager);
  const FullDisk disk;
  const auto load = game.loader->Load<TextAsset>(AssetPath("xor/one/text/shipped"));
  game.Rest();
  EXPECT_EQ(TextOf(load), "shipped");
  // Copying the shipped bundle into the storage failed and was noted, but the load reads it where
  // it lies and nobody is bothered.
  EXPECT_TRUE(game.manager->hasStorageFailed());
  EXPECT_TRUE(screen.shown.empty());
  game.ExpectNothingLeft();
}

// Two clients in one folder: neither takes away what the other one is writing, and both end with the right file.
TEST_F(AssetLoadTest, AnotherClientMayUseTheFolder) {
  LoadingGame game(server);
  game.Begin();
  const AssetBundleData::File record = game.manager->mainManifest()->data.Get(AsciiString("not/one/text/plain"));
  const std::string path = record.localStorageFilePath();
  // A file being received carries the number of the process that writes it. 99999999 is above what
  // Linux gives out, so that writer counts as dead.
  const std::string others = path + ".1.received", killed = path + ".99999999.received"; // 1 runs always
  engine::WriteFile(others, "half");
  engine::WriteFile(killed, "half");
  // Downloading clears away leftovers of dead writers and spares those of living ones.
  Store(game, "not/one/text/plain");
  EXPECT_TRUE(engine::FileExists(others));
  EXPECT_FALSE(engine::FileExists(killed));

  const BundleFile file = {.path = path, .record = record};
  // This process has no received file to move into place, but the finished one is there, which is
  // as good as having saved it.
  EXPECT_EQ(file.KeepReceived(), BundleFile::Saved::Yes) << "the other one was faster";
  engine::DeleteFile(path);
  // With neither a received nor a finished file, nothing was kept.
  EXPECT_EQ(file.KeepReceived(), BundleFile::Saved::Unwritable);
}

// Damage that nothing but the hash of the bytes tells.
TEST_F(AssetLoadTest, VerifiesStoredBundlesWhereAsked) {
  LoadingGame game(server);
  game.Begin();
  Store(game, "not/one/text/plain");
  const std::string path = StoredPath(game, "not/one/text/plain");
  std::string bytes = *engine::ReadFile(path);
  bytes.back() = '?';
  engine::WriteFile(path, bytes);
  // The flag has the stored bytes checked before they are used; the one request below shows that
  // the changed file was replaced.
  const auto load = game.loader->Load<TextAsset>(AssetPath("not/one/text/plain"), AssetLoadFlag::VerifyAtLoad);
  game.Rest();
  EXPECT_EQ(TextOf(load), "plain");
  EXPECT_EQ(server.TakeAsked().size(), 1);
  game.ExpectNothingLeft();
}

TEST_F(AssetLoadTest, TheGameMayExcuseAndRedirect) {
  LoadingGame game(server);
  game.Begin();
  // Set after `Begin`, which still needs the real address. Nothing answers at the new one, so a
  // download can succeed only by way of the redirection.
  game.manager->SetDownloadURL("http://127.0.0.1:1/and");
  ErrorScreen screen(*game.manager);
  // True excuses the missing path: the load ends without an asset and no error is shown.
  game.manager->onNotFoundInManifest = {game.main, [](const AssetPath&) { return true; }};
  game.manager->onDownloadURL = {game.main, [&](const AssetPath&, AssetLoadFlag& flags, std::string& url) {
                                   // The callback may change the flags too. `NoSave` keeps the
                                   // bundle out of the storage, which is checked at the end.
                                   flags |= AssetLoadFlag::NoSave;
                                   // Puts what follows "/and" behind the address of the real
                                   // server.
                                   url = server.Address() + url.substr(url.find("/and") + 4);
                                 }};
  const auto missing = game.loader->Load<TextAsset>(AssetPath("xor/one/text/nowhere"));
  const auto load = game.loader->Load<TextAsset>(AssetPath("not/one/text/plain"));
  game.Rest();
  EXPECT_TRUE(screen.shown.empty());
  EXPECT_EQ(TextOf(missing), "nothing");
  EXPECT_EQ(TextOf(load), "plain");
  EXPECT_FALSE(engine::FileExists(StoredPath(game, "not/one/text/plain")));
  game.ExpectNothingLeft();
}

TEST_F(AssetLoadTest, WhoeverLeavesInTheMiddleLeavesNothingBehind) {
  // Ends the loader or the manager after 0 to 11 frames, so the end falls into different stages:
  // requesting, receiving, opening, instantiating.
  for (int frames = 0; frames < 12; frames++) {
    for (const bool isManager : {false, true}) {
      SCOPED_TRACE(testing::Message() << (isManager ? "manager" : "loader") << " after frame " << frames);
      AssetLoadManager::ClearStorageCaches();
      LoadingGame game(server);
      game.Begin();
      const auto load = game.loader->LoadAndInstantiate<engine::SceneObject>(AssetPath("xor/one/ui/tree"));
      game.loader->Load<TextAsset>(AssetPath("xor/one/text/large"));
      for (int i = 0; i < frames; i++) {
        game.Frame();
        // Gives the network half a millisecond a frame, so that transfers advance between the
        // steps.
        engine::WebRequest::Rest(0.0005);
      }
      if (isManager) {
        engine::DestroyNow(game.main);
        // The manager's end finishes the loads under way, though the loader still holds them. They
        // are given up only when the loader goes too.
        EXPECT_FALSE(game.loader->isLoading());
        EXPECT_FALSE(load->isLoading());
        engine::DestroyNow(&game.loader->Object());
        game.Frame();
        EXPECT_EQ(AssetLoadObject::HeldCount(), 0);
        EXPECT_EQ(AssetBundle::FindOpen("xor/one/ui/leaf"), nullptr);
      } else {
        engine::DestroyNow(&game.loader->Object());
        game.ExpectNothingLeft();
      }
    }
  }
}

TEST_F(AssetLoadTest, ACallbackMayEndTheGame) {
  // Once the callback comes in a later frame, after the text was read, and once out of the cache,
  // while `Load` itself is still running. The manager has to survive its own end in both places.
  for (const bool isCached : {false, true}) {
    LoadingGame game(server);
    game.Begin();
    const AssetPath path("not/one/text/plain");
    if (isCached) game.loader->Load<TextAsset>(path);
    game.Rest();
    game.loader->Load<TextAsset>(path, AssetLoadFlag::None,
                                 {game.loader.Get(), [&] { engine::DestroyNow(game.main); }});
    EXPECT_TRUE(game.Reaches([&] { return !game.manager; }));
    game.Frame();
    EXPECT_FALSE(game.loader->isLoading());
    engine::DestroyNow(&game.loader->Object());
    game.Frame();
    EXPECT_EQ(AssetLoadObject::HeldCount(), 0);
    // Not a word in the log, neither of failures nor of things left over.
    EXPECT_EQ(game.log.entries, "");
  }
}

TEST_F(AssetLoadTest, ALoaderThatNeverWokeLetsGoToo) {
  LoadingGame game(server);
  game.Begin();
  engine::SceneObject& sleeper = engine::SceneObject::Create("sleeper");
  // Switched off before the loader is added, so the component never wakes. Giving back its loads
  // must not depend on that.
  sleeper.SetActive(false);
  sleeper.Add<AssetLoader>().Load<TextAsset>(AssetPath("not/one/text/plain"));
  game.Rest();
  EXPECT_EQ(AssetLoadObject::HeldCount(), 1);
  // Only marks the object; the frame after it carries the destruction out.
  engine::Destroy(&sleeper);
  game.Frame();
  game.ExpectNothingLeft();
}

TEST_F(AssetLoadTest, OneFailureAtATimeAndNoneAfterANo) {
  LoadingGame game(server);
  game.Begin();
  int shown = 0;
  engine::Callback<void(bool)> answer;
  game.manager->onError = {game.main,
                           [&](engine::Callback<void(bool)> is_retry, const AssetPath&, ErrorType, const std::string&) {
                             shown++;
                             // `current` is set while a callback of the manager runs, and is empty
                             // again outside it, as checked below.
                             EXPECT_TRUE(AssetLoadManager::current);
                             // The answer is kept and given long after the callback has returned.
                             // Until then the second failure isn't shown.
                             answer = is_retry;
                           }};
  for (const char* path : {"xor/one/text/no", "xor/one/text/never"}) game.loader->Load<TextAsset>(AssetPath(path));
  for (int i = 0; i < 20; i++) game.Frame();
  EXPECT_EQ(shown, 1);
  EXPECT_FALSE(AssetLoadManager::current);
  // After a no, ordinary loads stay where they are and no further error comes. Only preferential
  // ones go on, such as those of a screen that tells the player.
  answer(false);
  const AssetPath sound("not/one/text/plain");
  const auto waits = game.loader->Load<TextAsset>(sound);
  const auto runs = game.loader->Load<TextAsset>(sound, AssetLoadFlag::Preferential);
  EXPECT_TRUE(game.Reaches([&] { return !runs->isLoading(); }));
  EXPECT_EQ(TextOf(runs), "plain");
  for (int i = 0; i < 20; i++) game.Frame();
  EXPECT_TRUE(waits->isLoading());
  EXPECT_EQ(shown, 1);
}

// The screen that tells of the failure needs what a waiting load has locked.
TEST_F(AssetLoadTest, AFailureCanBeShownWhileOtherLoadsAreUnderWay) {
  LoadingGame game(server);
  game.Begin();
  const AssetPath left("xor/one/ui/left");
  bool isShown = false;
  game.manager->onError = {game.main, [&](const engine::Callback<void(bool)>&, const AssetPath&, ErrorType,
                                          const std::string&) { isShown = true; }};
  // The first load fails by its kind, the second is then under way for the same path. The error is
  // never answered, so both stay in the way of the screen's load.
  game.loader->Load<TextAsset>(left); // is no text
  game.loader->Load<engine::SceneObject>(left);
  EXPECT_TRUE(game.Reaches([&] { return isShown; }));
  game.Frame();
  const auto screen = game.loader->Load<engine::SceneObject>(left, AssetLoadFlag::Preferential);
  EXPECT_TRUE(game.Reaches([&] { return !screen->isLoading(); }));
  EXPECT_TRUE(screen->GetAsset<engine::SceneObject>());
}

TEST_F(AssetLoadTest, AFailureCanBeShownByWhatHasFailedAtTheSameTime) {
  LoadingGame game(server);
  game.Begin();
  std::string told;
  game.manager->onError = {game.main, [&](const engine::Callback<void(bool)>&, const AssetPath& path, ErrorType,
                                          const std::string&) { told = path.ToString(); }};
  // Both loads run into the same refusal, and which one is told first isn't fixed. The screen then
  // asks for the other one.
  server.SetFault([](const std::string&, int) { return BundleServer::Reply("not now", "503 Service Unavailable"); });
  const AssetPath plain("not/one/text/plain"), padded("xor/one/text/padded");
  for (const AssetPath& path : {plain, padded}) game.loader->Load<TextAsset>(path);
  EXPECT_TRUE(game.Reaches([&] { return !told.empty(); }));
  // Put right before the screen loads, or its own load would fail like the rest.
  server.SetFault(nullptr);
  const auto screen =
      game.loader->Load<TextAsset>(told == plain.ToString() ? padded : plain, AssetLoadFlag::Preferential);
  EXPECT_TRUE(game.Reaches([&] { return !screen->isLoading(); }));
  EXPECT_TRUE(screen->GetAsset<TextAsset>());
}

// Such paths are never looked up in the cache.
TEST_F(AssetLoadTest, AWholeCategoryIsOpenedAnewForEachAsker) {
  LoadingGame game(server);
  game.Begin();
  const AssetPath category("xor/all/signs");
  const auto first = game.loader->Load<engine::Object>(category, AssetLoadFlag::UseBundle);
  const auto second = game.loader->Load<engine::Object>(category, AssetLoadFlag::UseBundle);
  game.Rest();
  // Two open bundles of one category exist side by side, each belonging to its load.
  EXPECT_TRUE(first->bundle && second->bundle && first->bundle.obj() != second->bundle.obj());
  const auto sign = game.loader->Load<TextAsset>(AssetPath("xor/all/signs/stop"));
  game.Rest();
  EXPECT_EQ(TextOf(sign), "stop");
  game.ExpectNothingLeft();
  EXPECT_EQ(game.manager->cache().cachedSize(), game.baseline);
}

TEST_F(AssetLoadTest, AFailureWaitsForTheResetButNotForWhoIsGone) {
  for (const bool isReset : {true, false}) {
    LoadingGame game(server);
    game.Begin();
    engine::SceneObject& screen = engine::SceneObject::Create("Screen");
    int shown = 0;
    game.manager->onError = {&screen, [&](const engine::Callback<void(bool)>&, const AssetPath&, ErrorType,
                                          const std::string&) { shown++; }};
    const auto load = game.loader->Load<TextAsset>(AssetPath("xor/one/text/no"));
    EXPECT_TRUE(game.Reaches([&] { return shown == 1; }));
    if (isReset) {
      // Taking the listener away leaves the question open, and the load goes on waiting. If the
      // listener's owner is destroyed, nobody can answer any more and the load ends.
      game.manager->onError = nullptr;
    } else {
      engine::DestroyNow(&screen);
    }
    for (int i = 0; i < 20; i++) game.Frame();
    EXPECT_EQ(load->isLoading(), isReset);
  }
}

} // namespace
