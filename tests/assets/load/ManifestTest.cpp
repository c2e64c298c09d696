/*
 * Follows the main manifest through the starts, logins and updates of a game, and checks where
 * bundles come from and how missing ones are downloaded. A new manifest first lies in reserve;
 * saving makes it the one that the next start loads, and releasing it brings the former one back.
 * The saved manifest outlives a LoadingGame, so tests build several games in turn to play
 * successive starts. Faults on the server stand for failed or wrong replies, and the list of
 * requested paths shows how often the client tried.
 */
#include <filesystem>

#include "LoadingGame.h"
#include "assets/files/AssetBundleUtility.h"
#include "assets/load/AssetBundleDownloader.h"
#include "engine/device/Application.h"

namespace {

// shipped.txt names the bundles that also go into the shipped folder. So c is known to the
// internal manifest, while a and b come from the server alone.
const BundleServer::Content manifestContent = {{"xor/one/text/a.csv", "old a"},
                                               {"xor/one/text/b.csv", "old b"},
                                               {"xor/one/text/c.csv", "old c"},
                                               {"shipped.txt", "xor/one/text/c\n"}};

// How the patch versions of a game follow one another.
class ManifestTest : public testing::Test {
 protected:
  // The saved manifest would otherwise greet the next test. A short-lived game removes it; server
  // still exists here, since members are destroyed after this body.
  ~ManifestTest() override { LoadingGame(server).manager->RemoveSavedMainManifest(); }

  // The start of the game, with the manifest that the last one has saved.
  static bool Start(LoadingGame& game) {
    // The result tells whether a saved main manifest was found; the internal one is loaded in
    // either case.
    const bool isSaved = game.manager->LoadInternalManifest(true, true);
    game.Rest();
    return isSaved;
  }
  // The login names a version. True when it is a new one, which then waits in reserve.
  static bool LogIn(LoadingGame& game, const std::string& version) {
    // Differs from LoadingGame::Begin in the last two arguments: here a new manifest is kept in
    // reserve instead of being put to use.
    const bool isNew = game.manager->LoadMainManifest(version, version, true, false);
    game.Rest();
    return isNew;
  }
  static std::string ManifestPath() {
    return AssetBundleUtility::GetStoragePath() + "/" + AssetBundleUtility::GetManifestName().ToString();
  }

  StorageFolder folder;
  BundleServer server{folder.path, manifestContent};
  // Read once the server member has packed version 7, hence declared after it. The manifest's file
  // is named after its version.
  const std::string seventh = *engine::ReadFile(folder.path + "/output/server/and/7"); // its manifest
};

TEST_F(ManifestTest, ANewVersionWaitsUntilItIsSaved) {
  {
    LoadingGame game(server);
    EXPECT_FALSE(Start(game));
    EXPECT_TRUE(LogIn(game, "7"));
    EXPECT_FALSE(game.manager->isLoadedMainManifest());
    // While 7 is in reserve its bundles do not count: a is unknown, and c is found through the
    // internal manifest.
    EXPECT_FALSE(game.manager->CheckBundleExist(AsciiString("xor/one/text/a")));
    EXPECT_TRUE(game.manager->CheckBundleExist(AsciiString("xor/one/text/c")));
    EXPECT_EQ(game.manager->reserveManifest()->version, "7");
    EXPECT_TRUE(game.manager->SaveReservingMainManifest());
    EXPECT_FALSE(game.manager->isLoadedManifest() && game.manager->reserveManifest());
    // The first save has emptied the reserve, so there is nothing left to save.
    EXPECT_FALSE(game.manager->SaveReservingMainManifest());
  }
  {
    LoadingGame game(server);
    EXPECT_TRUE(Start(game));
    EXPECT_TRUE(game.manager->isMainManifestFromStorage());
    EXPECT_EQ(game.manager->mainManifest()->version, "7");
    EXPECT_FALSE(LogIn(game, "7"));
    // A login that names the saved version confirms it: nothing new goes into reserve, and the
    // manifest no longer counts as merely taken from storage.
    EXPECT_FALSE(game.manager->isMainManifestFromStorage());

    server.Pack({{"xor/one/text/a.csv", "new a"}}, 8);
    EXPECT_TRUE(LogIn(game, "8"));
    EXPECT_EQ(game.manager->reserveManifest()->version, "8");
  } // the player leaves before it is saved: the old one still serves
  LoadingGame game(server);
  EXPECT_TRUE(Start(game));
  EXPECT_EQ(game.manager->mainManifest()->version, "7");
}

TEST_F(ManifestTest, ASavedOneThatCannotServeIsDropped) {
  // Two ways to ruin a saved manifest: its file holds something else, or it is marked as saved by
  // a different version of the program.
  const std::function<void()> spoilings[] = {
      [] { engine::WriteFile(ManifestPath(), "what is this?"); },
      [] { engine::Preferences::Current().SetText(AssetLoadManager::MainManifestSavedAppVerisonKey, "0.9"); },
  };
  for (const auto& spoil : spoilings) {
    {
      LoadingGame game(server);
      // Clears what the former round left, so that 7 counts as new again and lands in reserve,
      // which the save below needs.
      game.manager->RemoveSavedMainManifest();
      LogIn(game, "7");
      ASSERT_TRUE(game.manager->SaveReservingMainManifest());
    }
    // Runs between two games: the first has saved and is gone, and the second finds the damage at
    // its start.
    spoil();
    server.TakeAsked();
    LoadingGame game(server);
    int shown = 0;
    game.manager->onError = {game.main, [&](const engine::Callback<void(bool)>&, const AssetPath&,
                                            AssetLoadManager::ErrorType, const std::string&) { shown++; }};
    Start(game);
    // Dropping the manifest is silent: no error is shown, the file is deleted and no request goes
    // out. The internal manifest still serves.
    EXPECT_EQ(shown, 0);
    EXPECT_FALSE(game.manager->isLoadedMainManifest());
    EXPECT_TRUE(game.manager->isLoadedInternalManifest());
    EXPECT_FALSE(engine::FileExists(ManifestPath()));
    EXPECT_TRUE(server.TakeAsked().empty());
    // It was saved for this start: to save it again for another one would go on for ever.
    EXPECT_FALSE(LogIn(game, "7"));
    EXPECT_EQ(game.manager->mainManifest()->version, "7");
    EXPECT_FALSE(game.manager->SaveReservingMainManifest());
  }
}

TEST_F(ManifestTest, TheFormerOneServesWhenNoNewOneComes) {
  // `asked` is the number of requests expected for one login. A missing file and a body that stays
  // incomplete are tried three times, a manifest of the wrong version twice.
  const struct {
    const char* name;
    BundleServer::Fault fault;
    int asked;
  } cases[] = {
      {"none", [](const std::string&, int) { return BundleServer::Reply("no", "404 Not Found"); }, 3},
      {"another version", [&](const std::string&, int) { return BundleServer::Reply(seventh); }, 2},
      {"one without end",
       [](const std::string&, int) {
         // Announces 999999999 bytes but sends 99, so the body is never complete.
         return "HTTP/1.1 200 OK\r\nContent-Length: 999999999\r\n\r\n" + std::string(99, 'M');
       },
       3},
  };
  LoadingGame game(server);
  LogIn(game, "7");
  ASSERT_TRUE(game.manager->SaveReservingMainManifest());
  // Loads the saved 7 as a new start would, which makes it the former manifest that has to survive
  // the failures below.
  Start(game);
  for (const auto& [name, fault, asked] : cases) {
    SCOPED_TRACE(name);
    server.TakeAsked();
    server.SetFault(fault);
    LogIn(game, "8");
    EXPECT_EQ(server.TakeAsked().size(), asked);
    EXPECT_FALSE(game.manager->reserveManifest());
    EXPECT_FALSE(game.manager->SaveReservingMainManifest());
    ASSERT_TRUE(game.manager->isLoadedMainManifest());
    EXPECT_EQ(game.manager->mainManifest()->version, "7");
  }

  // Nor is it lost with a new one that nobody wants to save.
  server.SetFault(nullptr);
  server.Pack({{"xor/one/text/a.csv", "new a"}}, 8);
  EXPECT_TRUE(LogIn(game, "8"));
  // While a new manifest waits in reserve the main one is not in use. Releasing the new one,
  // instead of saving it, puts 7 back.
  EXPECT_FALSE(game.manager->isLoadedMainManifest());
  game.manager->ReleaseReservingMainManifest();
  EXPECT_EQ(game.manager->mainManifest()->version, "7");
}

TEST_F(ManifestTest, WhatCameWithTheProgramCanBeAskedFor) {
  const std::string shipped = folder.path + "/shipped";
  // Copied before version 8 is packed, because Pack writes into the same output folder. The copy
  // keeps the old c that the program came with.
  std::filesystem::copy(server.ShippedFolder(), shipped, std::filesystem::copy_options::recursive);
  server.Pack({{"xor/one/text/c.csv", "new c"}}, 8);
  LoadingGame game(server);
  game.manager->SetInternalURL(shipped + "/AssetBundles/and");
  game.Begin("8");
  const auto load = [&](AssetLoadFlag flags) {
    const auto loaded = game.loader->Load<TextAsset>(AssetPath("xor/one/text/c"), flags);
    game.Rest();
    return std::string(loaded->GetAsset<TextAsset>()->text());
  };
  // Version 8 is in force, so a plain load gets the server's text. ShippedOnly turns the same path
  // to the copied folder.
  EXPECT_EQ(load(AssetLoadFlag::None), "new c");
  EXPECT_EQ(load(AssetLoadFlag::ShippedOnly | AssetLoadFlag::NoSave), "old c");
}

TEST_F(ManifestTest, ADamagedNewOneIsNotSaved) {
  LoadingGame game(server);
  server.SetFault([](const std::string&, int) { return BundleServer::Reply("an error page"); });
  // True although the reply is useless: the result speaks of the version's number, not of the
  // content. The save notices the damage and writes no file.
  EXPECT_TRUE(LogIn(game, "7"));
  EXPECT_FALSE(game.manager->SaveReservingMainManifest());
  EXPECT_FALSE(engine::FileExists(ManifestPath()));
}

TEST_F(ManifestTest, TellsWhereABundleComesFrom) {
  using ID = AssetLoadManager::Manifest::ID;
  server.Pack({{"xor/one/text/a.csv", "new a"}}, 7);
  LoadingGame game(server);
  game.Begin();
  const auto find = [&](const char* path, bool isShippedFirst) {
    return game.manager->GetAssetBundleName(AssetPath(path), false, isShippedFirst).manifest;
  };
  EXPECT_EQ(find("xor/one/text/a", true), ID::Main);
  // c is in both manifests, so isShippedFirst decides which one is named. a is in the main one
  // alone and d in neither.
  EXPECT_EQ(find("xor/one/text/c", true), ID::Internal);
  EXPECT_EQ(find("xor/one/text/c", false), ID::Main);
  EXPECT_EQ(find("xor/one/text/d", true), ID::None);

  const AsciiString file("file");
  game.manager->SetDownloadURL("http://bundles");
  EXPECT_EQ(game.manager->GetDownloadURL(ID::Reserve, file, false, ""), "http://bundles/file");
  // With a version, the version takes the place of the file name and a query follows. BundleServer
  // cuts the query off again when it looks up the file.
  EXPECT_TRUE(game.manager->GetDownloadURL(ID::Main, file, true, "8").starts_with("http://bundles/8?"));
  EXPECT_EQ(game.manager->GetDownloadURL(ID::Internal, file, true, ""),
            server.ShippedFolder() + "/AssetBundles/and/file");
}

class DownloaderForTests : public AssetBundleDownloader {
 public:
  // Counts the loads that run at the same time and keeps the highest number in `most`.
  void OnLoadStart(int id, AssetLoadInfo::Info& info) override {
    AssetBundleDownloader::OnLoadStart(id, info);
    most = std::max(most, ++running);
  }
  void OnLoadEnd(int id, AssetLoadInfo::Info& info, bool is_retry) override {
    // Counts down before the base class runs, so that a load started from within it would not be
    // added to the one that has just ended.
    running--;
    AssetBundleDownloader::OnLoadEnd(id, info, is_retry);
  }
  void OnDownloadProgress(Data&) override { EXPECT_LE(progress(), 1); }
  void OnDownloadComplete() override { completed++; }

  int running = 0, most = 0, completed = 0;

  COMPONENT(DownloaderForTests, AssetBundleDownloader)
};

TEST_F(ManifestTest, TheDownloaderFetchesWhatIsMissing) {
  BundleServer::Content many;
  for (int i = 0; i < 28; i++) many["xor/one/many/" + std::to_string(i) + ".csv"] = "text " + std::to_string(i);
  // Two more bundles, in other folders, join the 28 numbered ones.
  many["off/dir/many/pair/a.csv"] = many["xor/all/many/b.csv"] = "among others";
  server.Pack(many, 8);
  LoadingGame game(server);
  Start(game);
  LogIn(game, "8");
  // Set after the login, so the manifest itself arrives unharmed. Bundles whose whole reply has an
  // odd length fail their first three requests and then come through; the others pass at once.
  // "200 OK" is looked for near the start, which leaves other replies as they are.
  server.SetFault([](const std::string& reply, int count) {
    return count <= 3 && reply.find("200 OK") < 20 && reply.size() % 2 ? BundleServer::Reply("", "500 Oops") : reply;
  });
  // Answers yes whenever the manager asks whether to try again, so failures delay the download but
  // do not end it.
  game.manager->onError = {game.main, [](const engine::Callback<void(bool)>& is_retry, const AssetPath&,
                                         AssetLoadManager::ErrorType, const std::string&) { is_retry(true); }};
  server.TakeAsked();

  const AssetBundleData& table = game.manager->reserveManifest()->data;
  AssetBundleFiles files;
  EXPECT_FALSE(files.Initialize(false)); // there is only the new one
  EXPECT_TRUE(files.Initialize(true));
  auto& downloader = game.main->Add<DownloaderForTests>();
  // An empty list is refused.
  EXPECT_FALSE(downloader.StartDownload(files));
  files.AddNeedDownloadAll(true);
  // 28 numbered files, the two in other folders, and a and b from the fixture make 32. c came with
  // the program and is not needed.
  EXPECT_EQ(files.count(), 32);
  EXPECT_TRUE(downloader.StartDownload(files, 4));
  EXPECT_TRUE(game.Reaches([&] { return downloader.isFinished(); }));
  // The limit of 4 is reached but not exceeded, even with the retries.
  EXPECT_EQ(downloader.most, 4);
  EXPECT_EQ(downloader.completed, 1);
  for (auto file = table.begin(); file.isValid(); file = file.next()) {
    AsciiString name;
    file.GetAssetBundleName(name);
    // c was not downloaded, so it alone has no stored copy to verify.
    EXPECT_EQ(file.Verify(), name.Equals("xor/one/text/c") ? 0 : 1) << name.ToString();
  }

  server.TakeAsked();
  EXPECT_TRUE(downloader.StartDownload(files));
  EXPECT_TRUE(downloader.isFinished()); // all are stored
  EXPECT_TRUE(server.TakeAsked().empty());
}

} // namespace
