/*
 * Plays whole downloads against a bundle server on this machine, from the first question to the
 * reset, with the failures between. A test usually calls ShowTitle to announce address and
 * version, Check to start, Answer for each dialog in turn and ExpectResult for the outcome;
 * StartAnew then stands in for the restart. The waiting is done by game.Reaches, which runs the
 * game until a condition holds. Faults of the server and a FullDisk cause the failures, and a test
 * sets and lifts them between two dialogs, so the order of the calls matters.
 */
#include <atomic>
#include <optional>
#include <thread>

#include "assets/files/AssetBundleUtility.h"
#include "data/tables/CharaTables.h"
#include "data/tables/StoryTables.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Texture.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/widgets/Slider.h"
#include "game/story/StoryManager.h"
#include "records/methods/Account.h"
#include "settings/GlobalSettings.h"
#include "shared/dialogs/PageScreens.h"
#include "shared/download/DownloadBar.h"
#include "shared/download/DownloadDialog.h"
#include "shared/download/DownloadManager.h"
#include "shared/download/DownloadScreen.h"
#include "tests/app/CountedResets.h"
#include "tests/assets/load/LoadingGame.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/engine/files/FullDisk.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Connecting.h"
#include "ui/root/UIManager.h"

namespace {

using CheckAndLoadType = DownloadManager::CheckAndLoadType;

// A bundle under xor/dir is a whole folder: its file is this name with "/line" added. Under
// xor/one each file is a bundle, as xor/one/text/a.
const std::string voice = "xor/dir/voice_story/000000001";

// A title with the download manager behind it, and the bundle server of this machine.
struct DownloadTest : testing::Test {
  static constexpr size_t large = 20000; // bytes: all others are smaller

  DownloadTest() : server(folder.path, Content(), version), game(server) {
    // A static outlives the fixture, and one of the tests sets it to true.
    DownloadManager::isForceResetOnError = false;
    game.main->Add<GlobalSettings>().option.systemVoiceDownload = SystemVoiceDownloadType::Confirm;
    game.main->Add<UIManager>();
    pages = &game.main->Add<PageManager>();
    auto container = std::make_shared<PageSceneContainer>();
    container->contexts = {{"Normal", 5}, {"Download", 20}, {"System", 18}};
    container->scenes = {{.name = "Downloads", .contextName = "Download"}, {.name = "System", .contextName = "System"}};
    int guid = 0;
    const auto define = [&](PageSceneData& scene, const char* page) {
      // The pages differ in name only and share the plain DownloadDialog. The tests therefore pass
      // the ints of an answer themselves, such as {1} for a yes with voices.
      scene.pages.push_back({.guid = {++guid, 1}, .name = page, .className = "DownloadDialog", .noHistory = true});
    };
    for (const char* page : {"DownloadUpdate", "DownloadAdditionContents", "DownloadAll", "DownloadAllAlready",
                             "DownloadCapacityError", "DownloadComplete", "DownloadCompleteWithVoice", "DownloadError",
                             "DownloadSaveError", "DownloadRepair", "DownloadRepairComplete"}) {
      define(container->scenes[0], page);
    }
    define(container->scenes[1], "SystemReset");
    container->scenes[1].pages.back().className = "Page"; // it stays, and resets nothing
    pages->Initialize(container, nullptr);
    PageScreens::Attach(*pages);
    game.world.Load("Empty", engine::LoadScene::Add); // from the first one on, the game's own scenes are known
    game.Frame();
    resets.emplace();
    downloads = &game.main->Add<DownloadManager>();
    downloads->Initialize();
    game.manager->downloadTimeout = 1;
    game.manager->LoadInternalManifest(true, true);
    game.Rest();
  }

  static BundleServer::Content Content() {
    BundleServer::Content content{{"shipped.txt", "xor/one/text/shipped\n"}, {"xor/one/text/shipped.csv", "shipped"}};
    for (const char* name : {"a", "b", "c", "d"}) {
      // Seeded with the letter of the name, so the four files differ from each other but are the
      // same in each run. The state wraps around at 32 bits, which is well defined for unsigned
      // numbers, and its top byte is taken. The loop ends at exactly 20000 bytes. Since this
      // hardly shrinks, a test can tell the replies with these files by their length.
      std::string& noise = content["xor/one/text/" + std::string(name) + ".csv"]; // which doesn't pack well
      for (uint32_t state = uint32_t(name[0]); noise.size() < large; state = state * 1664525 + 1013904223) {
        noise += char(state >> 24);
      }
    }
    content[voice + "/line.csv"] = "voice";
    content["xor/one/stage/hill.csv"] = "a place";
    content["xor/one/chara_tex/mira.csv"] = "a dress";
    // Names the folder of hill but not that of mira, which is why the first download brings only
    // the former.
    content["xor/one/bundle_settings/copybasicassetbundlesettings.settings.json"] =
        R"({"class": "CopyAssetBundleSettings", "assetPathList": ["xor/one/stage/"]})";
    const std::string picture = engine::Picture{2, 2, std::vector<engine::Color32>(4)}.EncodePng();
    // There is no picture 2: the group that would need it isn't shown during downloads.
    for (const char* id : {"1", "3"})
      content["xor/one/background/download_pmc_00000000" + std::string(id) + ".png"] = picture;
    content["xor/one/ui_prefab/downloadscreen.template.json"] = R"({
      "name": "screen",
      "components": [{"class": "RectTransform"},
                     {"class": "DownloadScreen", "fields": {"img_PMC": "picture", "t_GaugePos": "place",
                                                               "inputArea": "place"}}],
      "children": [{"name": "place", "components": [{"class": "RectTransform"}, {"class": "InputArea"}]},
                   {"name": "picture", "components": [{"class": "SplitAlphaRawImage"}]}]
    })";
    return content;
  }

  // Marks the point from which failures are handled as on the title. Tests about earlier failures
  // leave it out. After a new Pack it must be called again, since it passes on the current
  // version.
  void ShowTitle() {
    downloads->OnTitle();
    DownloadManager::assetbundleUrl = server.Address();
    DownloadManager::assetbundleVersion = std::to_string(version);
    game.manager->SetDownloadURL(server.Address());
  }

  // What the reset does to the data.
  void StartAnew() {
    // The page stays open in place of a restart, so it is closed by hand. Only when its context is
    // inactive is the manifest read again, which makes IsStored answer from what the download has
    // left on the disk.
    ASSERT_TRUE(game.Reaches([this] { return pages->systemContext->FindPage("SystemReset") != nullptr; }));
    pages->systemContext->Change("[BACK_ALL]");
    ASSERT_TRUE(game.Reaches([this] { return !pages->systemContext->isActive(); }));
    game.manager->LoadInternalManifest(true, true);
    game.Rest();
  }

  // Ends as "success, reset".
  void Check(bool is_all = false) {
    // ExpectResult waits for a text that isn't empty, so a result of an earlier run has to go
    // first.
    result.clear();
    // Gives "success" or "stopped", with ", reset" added when the game has to restart. It stays
    // empty if the callback is never called, which some tests check after a refusal.
    const DownloadManager::OnCheckAndLoadComplete complete(downloads.Get(), [this](bool is_success, bool is_reset) {
      result = std::string(is_success ? "success" : "stopped") + (is_reset ? ", reset" : "");
      return engine::Task<>();
    });
    if (is_all) return downloads->CheckAndDownloadAll(true, complete);
    auto connected = std::make_shared<proto::ConnectReceiveData>();
    connected->tutorial_download_idx = 1;
    downloads->StartTask(downloads->CheckAndLoadAfterLogin(connected, complete, {}));
  }

  bool IsOpen(const std::string& page) const {
    // Only the topmost page counts, and only while its context is at rest, so a dialog that is
    // still opening or closing isn't taken for an open one.
    const PageHierarchy::Data* top = pages->downloadContext->hierarchy.last();
    return top && top->name == page && !pages->downloadContext->isBusyTotal();
  }
  // Waits for a dialog, and presses one of its buttons.
  void Answer(const std::string& page, const std::string& button, const std::vector<int32_t>& ints = {}) {
    // A failed ASSERT leaves this helper only, and the test goes on with its next line.
    ASSERT_TRUE(game.Reaches([&] { return IsOpen(page); })) << page;
    dialogs += page + " ";
    // Taken before the button is pressed, while the page is surely there.
    size = pages->downloadContext->TopPage()->initEvent()->GetLong(0);
    PageEvent* ev = PageEvent::Get(nullptr, button);
    ev->ints.SetArray(ints);
    PageEvent::Send(*pages->downloadContext->TopPage(), ev);
    // Waits until the dialog has gone. Otherwise a second one of the same name, as after a failed
    // retry, could be confused with the first.
    ASSERT_TRUE(game.Reaches([&] { return !IsOpen(page); }));
  }
  void ExpectResult(const std::string& wanted) {
    ASSERT_TRUE(game.Reaches([this] { return !result.empty(); }));
    EXPECT_EQ(result, wanted);
  }
  void LoadFromBrokenServer() {
    const std::string name = std::to_string(version);
    // The manifest is fetched while the server still works, so the fault set afterwards hits the
    // asset alone.
    game.manager->LoadMainManifest(name, name, false, true);
    game.Rest();
    server.SetFault([](const std::string&, int) { return BundleServer::Reply("", "500 Broken"); });
    // Count is called on success, which a test can read from the loader later.
    game.loader->Load<TextAsset>(AssetPath("xor/one/text/a"), AssetLoadFlag::None,
                                 {game.loader.Get(), &LoaderForTests::Count});
  }
  bool IsStored(const std::string& bundle) const {
    // Without a main manifest nothing counts as stored.
    return game.manager->mainManifest() && game.manager->mainManifest()->data.Get(AsciiString(bundle)).isDownloaded();
  }

  static inline int lastVersion = 100; // the process remembers what it has saved
  // Each fixture takes a number not used before, the first one 101, so saved state of an earlier
  // test never matches.
  int version = ++lastVersion;
  // Members are built in the order of their declaration: the server needs version and folder, and
  // the game needs the server. The screen and the input are replaced before the game exists, and
  // given back after it is gone.
  const StorageFolder folder;
  engine::Screen screen;
  engine::ScopedValue<engine::Screen*> usedScreen{engine::Screen::replacement, &screen};
  engine::Input input;
  engine::ScopedValue<engine::Input*> usedInput{engine::Input::replacement, &input};
  BundleServer server;
  LoadingGame game;
  engine::Ref<PageManager> pages;
  engine::Ref<DownloadManager> downloads;
  std::string result, dialogs;
  int64_t size = 0;
  // Optional because it may only begin late in the constructor, after the first scene has been
  // loaded.
  std::optional<CountedResets> resets;
};

TEST_F(DownloadTest, FetchesNewDataOnceThePlayerAgrees) {
  ShowTitle();
  Check();
  Answer("DownloadUpdate", "[NO]");
  EXPECT_GT(size, 0);
  ExpectResult("stopped");
  // A no leaves no version behind, so the next check asks the same question again.
  EXPECT_EQ(engine::Preferences::Current().GetText(DownloadManager::AssetbundleVersionSaveKey), "");

  Check();
  Answer("DownloadUpdate", "[YES]");
  ExpectResult("success, reset");
  EXPECT_EQ(engine::Preferences::Current().GetText(DownloadManager::AssetbundleUrlSaveKey), server.Address());

  StartAnew();
  EXPECT_TRUE(IsStored("xor/one/text/a"));
  EXPECT_FALSE(IsStored(voice)) << "comes before its story";
  EXPECT_TRUE(IsStored("xor/one/stage/hill")) << "its folder is listed";
  EXPECT_FALSE(IsStored("xor/one/chara_tex/mira")) << "comes before her first battle";
  // Nothing is left to fetch, so this ends without a dialog and without a reset.
  Check();
  ExpectResult("success");
}

TEST_F(DownloadTest, FetchesAllWithTheVoicesThatThePlayerWants) {
  ShowTitle();
  Check(true);
  // The int says whether voices are wanted. It decides which of the two closing dialogs appears,
  // and the third run finds nothing left to fetch.
  Answer("DownloadAll", "[YES]", {0});
  Answer("DownloadComplete", "[OK]");
  ExpectResult("success, reset");
  StartAnew();
  EXPECT_FALSE(IsStored(voice));

  Check(true);
  Answer("DownloadAll", "[YES]", {1});
  Answer("DownloadCompleteWithVoice", "[OK]");
  ExpectResult("success, reset");
  StartAnew();
  EXPECT_TRUE(IsStored(voice));
  Check(true);
  Answer("DownloadAllAlready", "[OK]");
  ExpectResult("success, reset");
}

TEST_F(DownloadTest, ThePlayerMayLookAtSomethingElseAtOnce) {
  // Declared before the scoped replacement, so the replacement ends first and nothing points to a
  // destroyed application.
  engine::Application application;
  const engine::ScopedValue usedApplication(engine::Application::replacement, &application);
  ShowTitle();
  Check();
  Answer("DownloadUpdate", "[YES]");
  ASSERT_TRUE(game.Reaches([] { return UIManager::instance()->isFadeOut(); })); // nothing is fetched yet
  application.SetPaused(true);
  ASSERT_TRUE(game.Reaches([&] { return !application.HasFrames(); }));
  // The pause came before the first file, yet the result is there when the frames stop: the game
  // keeps running until the download is done.
  EXPECT_EQ(result, "success, reset");
}

// The long download has a screen of its own, which shows the groups of the game one after the other.
TEST_F(DownloadTest, TheDownloadScreenCarriesTheBar) {
  // Group 2 has showDownload set to false, so Next goes from picture 1 straight to 3.
  const TableMaker<CharaOrganizationContainer> groups(
      "charaorganization", "key,name,ruby,showDownload,downloadImageID\n1,a,a,true,1\n2,b,b,false,2\n3,c,c,true,3\n");
  ShowTitle();
  UIManager& ui = *UIManager::instance();
  ui.downloadBarCanvas = ui.canvasContainer->Get("DownloadBar", 19, true, false);
  auto& bar = engine::SceneObject::Clone(*engine::MakeTemplate<DownloadBar>(), ui.downloadBarCanvas.gameObject.Get());
  Check();
  Answer("DownloadUpdate", "[YES]");
  DownloadScreen* screen = nullptr;
  // The screen appears some frames after the yes, and is used only when it is initialized. Its
  // pointer is set inside the condition, hence the capture by reference.
  ASSERT_TRUE(game.Reaches([&] {
    screen = pages->blockerCanvas().gameObject->GetBelow<DownloadScreen>();
    return screen && screen->isInit();
  }));
  // The bar has been moved from its own canvas to below the screen. HideTips must give it back,
  // which the last line checks a frame later.
  EXPECT_TRUE(bar.IsBelow(screen->Object()));
  const auto shown = [screen] { return screen->img_PMC->GetTexture() ? screen->img_PMC->GetTexture()->Name() : ""; };
  EXPECT_EQ(shown(), "download_pmc_000000001");
  screen->Next();
  EXPECT_EQ(shown(), "download_pmc_000000003");
  InputArea::EventData toTheRight;
  // Mostly sideways, with a little height as a finger has it, and still taken as a flick to turn
  // the picture.
  toTheRight.flickVector = {1, 0.2f};
  screen->inputArea->onInputFlick.Invoke(toTheRight);
  EXPECT_EQ(shown(), "download_pmc_000000001");
  ExpectResult("success, reset");
  downloads->HideTips();
  game.Frame();
  EXPECT_EQ(bar.Parent(), ui.downloadBarCanvas.gameObject.Get());
}

TEST_F(DownloadTest, ALateServerShowsThatTheGameWaits) {
  // Atomic because the server waits for it on another thread while the test goes on and sets it.
  std::atomic<bool> isReady = false;
  server.SetFault([&isReady](const std::string& reply, int) {
    while (!isReady) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return reply;
  });
  ShowTitle();
  Check();
  // EXPECT and not ASSERT, since isReady must become true even if this fails: the server's thread
  // would wait for it without end.
  EXPECT_TRUE(game.Reaches([] { return Connecting::dummyBusy(); }));
  isReady = true;
  Answer("DownloadUpdate", "[YES]");
  ExpectResult("success, reset");
  EXPECT_FALSE(Connecting::dummyBusy());
}

TEST_F(DownloadTest, ABrokenLineIsToldOnceAndTheDownloadGoesOn) {
  std::atomic<bool> isBroken = true;
  // Replies longer than 20000 bytes, those with the noise, are cut to 10000. Shorter ones pass
  // whole, so the download can get as far as its question and then fails.
  server.SetFault([&isBroken](const std::string& reply, int) {
    return isBroken && reply.size() > large ? reply.substr(0, large / 2) : reply;
  });
  ShowTitle();
  const auto& bar = *engine::SceneObject::Clone(*engine::MakeTemplate<DownloadBar>()).Get<DownloadBar>();
  float furthest = 0;
  Check();
  Answer("DownloadUpdate", "[YES]");
  ASSERT_TRUE(game.Reaches([&] {
    // The highest value is kept, as the gauge may have fallen back by the time the dialog opens.
    furthest = std::max(furthest, bar.sld_Gauge->Value());
    return IsOpen("DownloadError");
  }));
  EXPECT_GT(furthest, 0);
  isBroken = false;
  Answer("DownloadError", "[YES]");
  ExpectResult("success, reset");
  // Four large files fail, but only one error dialog may be told, and one yes must bring them all
  // back.
  EXPECT_EQ(dialogs, "DownloadUpdate DownloadError ") << "the others that failed with it are tried again unseen";
}

TEST_F(DownloadTest, AFailureIsToldAfterTheDialogThatIsOpen) {
  ShowTitle();
  // An empty callback will do, since only the order of the dialogs matters here.
  downloads->CheckAndRepair({});
  ASSERT_TRUE(game.Reaches([this] { return IsOpen("DownloadRepair"); }));
  LoadFromBrokenServer();
  Answer("DownloadRepair", "[NO]"); // which waits for all loads
  // The server is still broken, so this retry fails too, and its error has to wait behind the
  // repair dialog opened next.
  Answer("DownloadError", "[YES]");
  downloads->CheckAndRepair({}); // opens while another try fails
  Answer("DownloadRepair", "[NO]");
  // Lifted before the yes, so that the last retry succeeds and the loading ends.
  server.SetFault({});
  Answer("DownloadError", "[YES]");
  EXPECT_TRUE(game.Reaches([this] { return !game.manager->isLoading(); }));
}

TEST_F(DownloadTest, ThePlayerMayGiveUpARefusedDownload) {
  ShowTitle();
  // Set before the check, so the very first request is refused and the error comes without a
  // question about an update.
  server.SetFault([](const std::string&, int) { return BundleServer::Reply("", "403 Forbidden"); });
  Check();
  Answer("DownloadError", "[NO]");
  EXPECT_TRUE(game.Reaches([this] { return resets->Count() == 1; }));
  // Giving up leads to the reset directly; the callback of Check is not called.
  EXPECT_EQ(result, "");
}

TEST_F(DownloadTest, AFullDiskKeepsTheOldData) {
  ShowTitle();
  // More than a disk has, while half of the maximum leaves room to add the size of the download
  // without an overflow.
  GlobalSettings::instance()->downloadStorageFreeBuffer = INT64_MAX / 2;
  Check();
  Answer("DownloadUpdate", "[YES]");
  Answer("DownloadCapacityError", "[OK]");
  ExpectResult("stopped");

  GlobalSettings::instance()->downloadStorageFreeBuffer = 0;
  Check();
  Answer("DownloadUpdate", "[YES]");
  // Room for 10000 bytes, less than one of the large files needs. The first yes is given while the
  // disk is still full, so the same dialog has to come back.
  auto disk = std::make_unique<FullDisk>(large / 2);
  Answer("DownloadSaveError", "[YES]");
  // Waits for the second failure before the disk is freed; otherwise the retry might already find
  // room.
  ASSERT_TRUE(game.Reaches([this] { return IsOpen("DownloadSaveError"); }));
  disk.reset();
  Answer("DownloadSaveError", "[YES]");
  ExpectResult("success, reset");

  // All is there but the manifest.
  StartAnew();
  DownloadManager::RemoveTemporaryAssetBundleURL();
  // The same content under a new number: the stored bundles remain valid and only the manifest has
  // to be written. The member is changed too, since ShowTitle announces it.
  server.Pack(Content(), version = ++lastVersion);
  ShowTitle();
  disk = std::make_unique<FullDisk>();
  Check();
  Answer("DownloadSaveError", "[NO]");
  // The count is 1 although a reset page was closed in StartAnew before: that one isn't counted.
  EXPECT_TRUE(game.Reaches([this] { return resets->Count() == 1; }));
  EXPECT_EQ(result, "") << "the game starts anew as it was";
  EXPECT_EQ(engine::Preferences::Current().GetText(DownloadManager::AssetbundleVersionSaveKey), "");
}

TEST_F(DownloadTest, BeforeTheTitleAFailureStartsTheGameAnewOnce) {
  // As if an earlier run had left an address and a version. ShowTitle is missing on purpose, so
  // the failure falls before the title.
  engine::Preferences::Current().SetText(DownloadManager::AssetbundleUrlSaveKey, server.Address());
  engine::Preferences::Current().SetText(DownloadManager::AssetbundleVersionSaveKey, std::to_string(version));
  downloads->StartTask(downloads->LoadTemporaryAssetBundleURL());
  LoadFromBrokenServer();
  ASSERT_TRUE(game.Reaches([this] { return resets->Count() == 1; }));
  // The saved address is dropped with the reset, so the next start doesn't run into the same
  // failure.
  EXPECT_FALSE(engine::Preferences::Current().Has(DownloadManager::AssetbundleUrlSaveKey));
}

TEST_F(DownloadTest, AnotherFailureBeforeTheTitleIsShown) {
  // Even with this flag the failure brings a dialog and no reset, as no address was saved that
  // could be given up.
  DownloadManager::isForceResetOnError = true;
  game.manager->SetDownloadURL(server.Address());
  LoadFromBrokenServer();
  ASSERT_TRUE(game.Reaches([this] { return IsOpen("DownloadError"); }));
  server.SetFault(nullptr);
  Answer("DownloadError", "[YES]");
  EXPECT_TRUE(game.Reaches([this] { return game.loader->succeeded == 1; }));
  EXPECT_EQ(resets->Count(), 0);
}

TEST_F(DownloadTest, AListOfTheLastRunIsForgottenWhenWhatItNamesIsGone) {
  ShowTitle();
  Check();
  Answer("DownloadUpdate", "[YES]");
  ExpectResult("success, reset");
  StartAnew();
  ShowTitle();
  server.SetFault([](const std::string&, int) { return BundleServer::Reply("", "404 Not Found"); });
  // The voice was left out of the download, so this load has to ask the server.
  game.loader->Load<TextAsset>(AssetPath(voice + "/line"));
  ASSERT_TRUE(game.Reaches([this] { return IsOpen("DownloadError"); })) << "the server still has that version";

  server.Pack(Content(), version = ++lastVersion);
  ShowTitle();
  Check(); // the player may log in while it is still asked for
  // The title has announced a newer version by now, so the yes ends in a reset instead of another
  // try with the old list.
  Answer("DownloadError", "[YES]");
  EXPECT_TRUE(game.Reaches([this] { return resets->Count() == 1; }));
}

TEST_F(DownloadTest, AStoryFetchesItsVoicesWhenTheyAreWanted) {
  const TableMaker<StoryContainer> stories("story", "key,hasScriptIntro\n1,true\n");
  ShowTitle();
  const std::string name = std::to_string(version);
  game.manager->LoadMainManifest(name, name, false, true);
  game.Rest();
  game.main->Add<StoryManager>().Choose({.story = 1});
  // The no comes first: voices once fetched would stay, and the check before LoadStartStory would
  // fail in a later round.
  for (const bool isWanted : {false, true}) {
    std::string told;
    downloads->CheckStartStory({downloads.Get(), [&told](bool isYes) { told = isYes ? "go on" : "stop"; }});
    Answer("DownloadAdditionContents", "[YES]", {isWanted});
    ASSERT_TRUE(game.Reaches([&told] { return !told.empty(); }));
    EXPECT_EQ(told, "go on");
    EXPECT_EQ(downloads->isPlayStoryVoice, isWanted);
    EXPECT_FALSE(IsStored(voice)) << "the server hasn't agreed yet";
    downloads->LoadStartStory({downloads.Get(), [&told] { told = "loaded"; }});
    EXPECT_TRUE(game.Reaches([&told] { return told == "loaded"; }));
    EXPECT_EQ(IsStored(voice), isWanted);
  }
}

TEST_F(DownloadTest, RepairsWhenThePlayerAgrees) {
  ShowTitle();
  Check();
  Answer("DownloadUpdate", "[YES]");
  ExpectResult("success, reset");
  StartAnew();
  std::string answer;
  const DownloadManager::YesNo take(downloads.Get(), [&answer](bool isYes) { answer = isYes ? "repaired" : "kept"; });
  downloads->CheckAndRepair(take);
  Answer("DownloadRepair", "[NO]");
  EXPECT_TRUE(game.Reaches([&] { return answer == "kept"; }));
  const std::string stored = AssetBundleUtility::GetStoragePath();
  // Shows that the no has kept the files; without it, the empty folder at the end would prove
  // little.
  EXPECT_FALSE(engine::ListFiles(stored, "").empty());
  downloads->CheckAndRepair(take);
  Answer("DownloadRepair", "[YES]");
  Answer("DownloadRepairComplete", "[OK]");
  EXPECT_TRUE(game.Reaches([&] { return answer == "repaired"; }));
  EXPECT_TRUE(engine::ListFiles(stored, "").empty());
  // The files and the version go together, so the next check can't take the emptied folder for
  // complete data.
  EXPECT_FALSE(DownloadManager::isValidAssetbundleVersion());
}

} // namespace
