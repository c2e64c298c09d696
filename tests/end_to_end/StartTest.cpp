#include <filesystem>
#include <fstream>
#include <future>

#include "PackedContent.h"
#include "Program.h"
#include "engine/describe/Json.h"
#include "engine/text/Numbers.h"
#include "servers/Settings.h"
#include "tests/engine/files/FullDisk.h"

// The real programs: packer, servers and client.

namespace fs = std::filesystem;

namespace {

class StartTest : public testing::Test {
 protected:
  void SetUp() override {
    folder_ = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name();
    fs::remove_all(folder_);
    fs::create_directories(folder_);
  }
  void TearDown() override { fs::remove_all(folder_); }

  std::unique_ptr<Program> StartServers(std::vector<std::string> arguments = {}) {
    const std::vector<std::string> usual{"--verbose", "--state", folder_ + "/players.json", "--bundles",
                                         content_->Server()};
    arguments.insert(arguments.begin(), usual.begin(), usual.end()); // of two the last one counts
    auto servers = std::make_unique<Program>("servers", arguments, folder_);
    EXPECT_TRUE(servers->WaitFor("}\n")) << servers->Output();
    std::string line = servers->Output();
    EXPECT_TRUE(engine::FromJson(line.substr(0, line.find('\n')), addresses_));
    return servers;
  }

  // Somebody taps "Start", then agrees to whatever is asked. Who is new is shown a film before, and skips it.
  std::unique_ptr<Program> StartClient(std::string taps = "btn_Start,btn_Button1,btn_Button1") {
    if (!fs::exists(folder_ + "/data/client") && taps.starts_with("btn_Start")) taps.insert(0, "btn_Skip,");
    return std::make_unique<Program>(
        "client",
        std::vector<std::string>{"--headless", "--width", "284", "--height", "160", // few pixels are drawn fast
                                 "--visit", taps, "--login", addresses_.login, "--accounts", addresses_.accounts,
                                 "--shipped", application_->Shipped()},
        folder_);
  }

  // The client's whole log once it greets its player; it has then ended without a complaint.
  std::string Play() {
    auto client = StartClient();
    EXPECT_TRUE(client->WaitFor("logged in as player")) << client->Output();
    EXPECT_EQ(client->End(), 0) << client->Output();
    return client->Output();
  }

  // Taps until the client ends by itself, at home or wherever they lead.
  std::string PlayToTheEnd(const std::string& taps) {
    auto client = StartClient(taps + ",quit");
    EXPECT_EQ(client->Wait(), 0) << client->Output();
    return client->Output();
  }

  static std::string PlayerIn(const std::string& log) {
    size_t at = log.find("as player ");
    return at == log.npos ? "" : log.substr(at, log.find('\n', at) - at);
  }

  std::string folder_;
  const PackedContent* content_ = &PackedContent::Shared();     // what the servers give out
  const PackedContent* application_ = &PackedContent::Shared(); // whose files the client came with
  servers::Addresses addresses_;
};

// Packing the content takes long: it goes on while other tests run.
class PackingAhead : public testing::Environment {
 public:
  void SetUp() override {
    const auto& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); i++) {
      const testing::TestSuite& suite = *all.GetTestSuite(i);
      if (suite.name() != std::string_view("StartTest") || !suite.should_run()) continue;
      packing_ = std::async(std::launch::async, [] { PackedContent::Shared(); });
    }
  }

 private:
  std::future<void> packing_;
};
[[maybe_unused]] const auto* const packing = testing::AddGlobalTestEnvironment(new PackingAhead);

} // namespace

TEST_F(StartTest, TheSecondStartFindsTheSamePlayerAndFetchesOnlyWhatIsNew) {
  auto servers = StartServers({"--grown"}); // whoever is new fetches the whole game later
  std::string first = Play();
  EXPECT_NE(first.find("fetch"), first.npos);

  std::string second = Play();
  EXPECT_EQ(PlayerIn(second), PlayerIn(first));
  EXPECT_EQ(second.find("fetch"), second.npos);
  servers->End();

  // A page has changed since the application was made.
  PackedContent newer(folder_ + "/newer");
  std::ofstream(newer.Source("pages/start/titletop.page.txt"), std::ios::app)
      << "  touch btn_New ->New l0 w40 t0 h40\n";
  newer.Pack();
  content_ = &newer;
  servers = StartServers({"--grown"});
  std::string third = PlayToTheEnd("btn_Start,btn_Button1,home");
  EXPECT_EQ(PlayerIn(third), PlayerIn(first));
  EXPECT_NE(third.find("fetch"), third.npos);
  PlayToTheEnd("btn_New");
}

// The title's picture comes with the application: of the build that the last list names nothing is left.
TEST_F(StartTest, WhoUpdatesAgainAndAgainStillGetsIn) {
  auto servers = StartServers({"--grown"});
  const std::string player = PlayerIn(PlayToTheEnd("home"));
  PackedContent newer(folder_ + "/newer");
  fs::create_directories(newer.Source("xor/one/background"));
  content_ = application_ = &newer;
  for (const char* picture : {"docs/home.jpg", "docs/battle.jpg"}) {
    servers->End();
    fs::copy_file(picture, newer.Source("xor/one/background/bg_000001001.jpg"), fs::copy_options::overwrite_existing);
    newer.Pack();
    servers = StartServers({"--grown"});
    const std::string log = PlayToTheEnd("home");
    EXPECT_EQ(PlayerIn(log), player) << log;
  }
}

TEST_F(StartTest, TheTitlesMenuServesWhoHasFetchedNothing) {
  auto servers = StartServers();
  const std::string log = PlayToTheEnd("btn_Menu,btn_DLButton,btn_Button2,btn_RepairButton,btn_Button2");
  EXPECT_EQ(log.find("fetch"), log.npos);
}

TEST_F(StartTest, AServerThatIsDownOrRefusesIsTold) {
  StartServers()->End();
  auto client = StartClient("btn_Button1");
  EXPECT_TRUE(client->WaitFor("サーバーにつながりませんでした")) << client->Output();
  EXPECT_TRUE(client->WaitFor("サーバーにつながりませんでした", 2)) << "it was asked again: " << client->Output();
  EXPECT_EQ(client->End(), 0) << client->Output();

  auto servers = StartServers({"--orders", R"({"faults": [{"at": "login.php", "error": -100}]})"});
  client = StartClient("btn_Start,btn_Button1,btn_Button2,btn_Start,btn_Button1");
  EXPECT_TRUE(client->WaitFor("logged in as player")) << client->Output();
  EXPECT_EQ(client->End(), 0) << client->Output();
}

TEST_F(StartTest, WhatIsSaidCanBeEnciphered) {
  auto servers = StartServers({"--cipher"});
  EXPECT_NE(PlayerIn(Play()), "");
}

TEST_F(StartTest, ADamagedDataFolderIsMended) {
  auto servers = StartServers();
  std::string first = Play();
  for (const auto& entry : fs::recursive_directory_iterator(folder_ + "/data")) {
    if (entry.is_regular_file() && entry.path().string().find("/data/client/data/") != std::string::npos) {
      fs::resize_file(entry, fs::file_size(entry) / 2);
    }
  }
  EXPECT_EQ(PlayerIn(Play()), PlayerIn(first));
}

// Whoever has played on this device stays who they are.
TEST_F(StartTest, NobodyNewTakesThePlaceOfAPlayer) {
  const auto servers = StartServers();
  const std::string storage = folder_ + "/data/client";
  auto client = StartClient();
  EXPECT_TRUE(client->WaitFor("logged in as player")) << client->Output();
  fs::rename(storage, folder_ + "/gone"); // at once: the client may be writing there
  EXPECT_EQ(client->End(), 0) << client->Output();
  const std::string player = PlayerIn(client->Output());
  ASSERT_NE(player, "");

  fs::remove(storage + "/preferences.json");
  std::fstream(storage + "/secrets/preferences_key", std::ios::in | std::ios::out) << '!';
  EXPECT_EQ(PlayerIn(Play()), player);

  // The record is out of reach for a while, as nobody reads a folder. Who looks into the menu for another account and
  // takes over none is asked again, and loses nothing.
  const std::string record = storage + "/preferences.json";
  fs::rename(record, folder_ + "/record");
  fs::remove(record + ".copy");
  fs::create_directory(record);
  const std::string log = PlayToTheEnd("btn_Button1,@TitleAccountMenu,back,btn_Button2,btn_Button1,@TitleAccountMenu");
  EXPECT_EQ(PlayerIn(log), "");
  EXPECT_TRUE(fs::is_directory(record)) << log;
  fs::remove_all(record);
  fs::rename(folder_ + "/record", record);
  EXPECT_EQ(PlayerIn(Play()), player);

  fs::remove_all(storage + "/secrets");
  client = StartClient("btn_Button2,btn_Button1,@TitleAccountMenu,quit");
  EXPECT_EQ(client->Wait(), 0) << client->Output();
  EXPECT_NE(client->Output().find("プレイヤーの記録を読めません"), std::string::npos) << client->Output();
  EXPECT_EQ(PlayerIn(client->Output()), "");
}

TEST_F(StartTest, AFullDiskMakesNobodyNewAndLosesNobody) {
  auto servers = StartServers();
  {
    const FullDisk disk;
    auto client = StartClient();
    EXPECT_TRUE(client->WaitFor("保存できません")) << client->Output();
    EXPECT_EQ(client->Output().find("these are missing"), std::string::npos);
  }
  EXPECT_FALSE(fs::exists(folder_ + "/players.json"));
  const std::string player = PlayerIn(Play());
  EXPECT_NE(player, "");

  const FullDisk disk;
  EXPECT_EQ(PlayerIn(Play()), player);
}

TEST_F(StartTest, SettingsThatCannotBeReadAreReplaced) {
  PackedContent broken(folder_ + "/broken");
  std::ofstream(broken.Source("xor/one/settings/global_settings.template.json"))
      << R"({"name": "nothing of the kind"})";
  broken.Pack();
  content_ = &broken;
  auto servers = StartServers();
  const std::string log = Play();
  EXPECT_NE(log.find("settings can't be read"), log.npos);
  EXPECT_NE(PlayerIn(log), "");
}

// Servers that are late, refuse, or lose the line cost a player some patience and a tap or two.
TEST_F(StartTest, ANewPlayerBeginsWhateverTheServersDo) {
  auto servers = StartServers({"--orders", R"({"faults": [
      {"at": "login.php", "late": 1}, {"at": "CreateUser", "warning": -1}, {"at": "CreateUser", "lost": true}]})"});
  const std::string first = PlayToTheEnd("btn_Start,btn_Button1,btn_Button1,btn_Start,btn_Yes");
  EXPECT_NE(PlayerIn(first), "");
  EXPECT_EQ(PlayerIn(PlayToTheEnd("btn_Start,btn_Yes")), PlayerIn(first));
}

TEST_F(StartTest, TheGameStartsAnewAgainAndAgainAndLeavesNothingOver) {
  auto servers = StartServers({"--grown"});
  std::string rounds;
  for (int i = 0; i < 3; i++) rounds += "home,reset,";
  const std::string popupAndQuestion = "btn_SwitchMenu,btn_Option,@Option,back,@HomeTop,back,btn_Button2,@HomeTop";
  const std::string log = PlayToTheEnd(rounds + "home," + popupAndQuestion);
  const std::string_view mark = "leaves ";
  std::vector<int64_t> left;
  for (size_t at = log.find(mark); at != log.npos; at = log.find(mark, at + 1)) {
    const std::string_view count = std::string_view(log).substr(at + mark.size());
    left.push_back(engine::ParseInt(count.substr(0, count.find(' '))).value());
  }
  ASSERT_EQ(left.size(), 3u) << log;
  constexpr int64_t newsOfHome = 50; // a page that stayed would be hundreds
  EXPECT_LT(left[2], left[1] + newsOfHome) << log;
}

// What it was fetching is gone from the server: back at the title, the player gets the new data.
TEST_F(StartTest, NewDataMayComeInTheMiddleOfADownload) {
  PackedContent newer(folder_ + "/newer");
  newer.AddNews("first", "newer");
  newer.Pack();

  const std::string late = R"({"faults": [{"at": "bundles", "times": 99, "late": 1}]})";
  auto servers = StartServers({"--grown", "--orders", late});
  const std::string again = "btn_Button1,", toTitle = "btn_Button2,";
  auto client = StartClient("btn_Start,btn_Button1,btn_Button1," + again + again + again + again + toTitle +
                            "btn_Start,btn_Button1,home,quit");
  EXPECT_TRUE(client->WaitFor("fetch")) << client->Output();
  servers->End();
  content_ = &newer;
  const std::string address = addresses_.login.substr(0, addresses_.login.rfind('/'));
  servers = StartServers({"--grown", "--port", address.substr(address.rfind(':') + 1)});
  EXPECT_EQ(client->Wait(), 0) << client->Output();
  EXPECT_NE(PlayerIn(client->Output()), "") << client->Output();
}

// Both would play with one account.
TEST_F(StartTest, ASecondWindowSaysThatTheGameIsOpenAlready) {
  const auto servers = StartServers();
  const auto first = StartClient("btn_Skip");
  EXPECT_TRUE(first->WaitFor("visitor: btn_Skip")) << first->Output();
  const auto second = StartClient("btn_Skip");
  EXPECT_TRUE(second->WaitFor("別のウィンドウでも開いています")) << second->Output();
  EXPECT_EQ(first->Output().find("別のウィンドウ"), std::string::npos);
}
