#include <filesystem>
#include <fstream>

#include "Program.h"
#include "engine/describe/Json.h"
#include "servers/Settings.h"
#include "tests/engine/files/FullDisk.h"

// The real programs: packer, servers and client.

namespace fs = std::filesystem;

namespace {

class StartTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    content_ = testing::TempDir() + "start_content";
    fs::remove_all(content_);
    fs::create_directories(content_);
    fs::copy("content", content_ + "/sources", fs::copy_options::recursive);
    // The client has all pictures: fetching a thousand files would take minutes here.
    std::ofstream(content_ + "/sources/shipped.txt") << "xor\noff/one/effect\n";
    AddNews("first");
    Pack();
  }
  static void TearDownTestSuite() { fs::remove_all(content_); }

  static void Pack() {
    Program packer("packer", {"--content", content_ + "/sources", "--output", content_ + "/packed", "--sketch"},
                   content_);
    ASSERT_EQ(packer.Wait(), 0) << packer.Output();
  }

  // Something that the client fetches.
  static void AddNews(const std::string& name) {
    fs::create_directories(content_ + "/sources/off/one/news");
    std::ofstream(content_ + "/sources/off/one/news/" + name + ".csv") << "key,message\n1,new\n";
  }

  void SetUp() override {
    folder_ = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name();
    fs::remove_all(folder_);
    fs::create_directories(folder_);
  }
  void TearDown() override { fs::remove_all(folder_); }

  std::unique_ptr<Program> StartServers(std::vector<std::string> arguments = {}) {
    const std::vector<std::string> usual{"--verbose", "--state", folder_ + "/players.json", "--bundles",
                                         content_ + "/packed/server"};
    arguments.insert(arguments.begin(), usual.begin(), usual.end()); // of two the last one counts
    auto servers = std::make_unique<Program>("servers", arguments, folder_);
    EXPECT_TRUE(servers->WaitFor("}\n")) << servers->Output();
    std::string line = servers->Output();
    EXPECT_TRUE(engine::FromJson(line.substr(0, line.find('\n')), addresses_));
    return servers;
  }

  // Somebody taps "Start", then agrees to whatever is asked.
  std::unique_ptr<Program> StartClient(const std::string& taps = "btn_Start,btn_Button1,btn_Button1") {
    return std::make_unique<Program>(
        "client",
        std::vector<std::string>{"--headless", "--visit", taps, "--login", addresses_.login, "--accounts",
                                 addresses_.accounts, "--shipped",
                                 shipped_.empty() ? content_ + "/packed/shipped" : shipped_},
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
    EXPECT_EQ(client->Wait(120), 0) << client->Output();
    return client->Output();
  }

  static std::string PlayerIn(const std::string& log) {
    size_t at = log.find("as player ");
    return at == log.npos ? "" : log.substr(at, log.find('\n', at) - at);
  }

  static inline std::string content_;
  std::string folder_;
  std::string shipped_; // in place of what was packed last
  servers::Addresses addresses_;
};

} // namespace

TEST_F(StartTest, TheSecondStartFindsTheSamePlayerAndFetchesOnlyWhatIsNew) {
  auto servers = StartServers();
  std::string first = Play();
  EXPECT_NE(first.find("fetch"), first.npos);

  std::string second = Play();
  EXPECT_EQ(PlayerIn(second), PlayerIn(first));
  EXPECT_EQ(second.find("fetch"), second.npos);
  servers->End();

  // A page has changed since the application was made.
  shipped_ = folder_ + "/shipped";
  fs::copy(content_ + "/packed/shipped", shipped_, fs::copy_options::recursive);
  std::ofstream(content_ + "/sources/pages/start/username.page.txt", std::ios::app)
      << "  touch btn_New ->New l0 w40 t0 h40\n";
  Pack();
  servers = StartServers();
  std::string third = PlayToTheEnd("btn_Start,btn_Button1,btn_Yes");
  EXPECT_EQ(PlayerIn(third), PlayerIn(first));
  EXPECT_NE(third.find("fetch"), third.npos);
  EXPECT_EQ(PlayerIn(PlayToTheEnd("btn_Start,btn_Yes,btn_New")), PlayerIn(first));
}

TEST_F(StartTest, AServerThatIsDownOrRefusesIsTold) {
  StartServers()->End();
  auto client = StartClient("btn_Button1");
  EXPECT_TRUE(client->WaitFor("サーバーにつながりませんでした")) << client->Output();
  EXPECT_TRUE(client->WaitFor("サーバーにつながりませんでした", 60, 2)) << "it was asked again: " << client->Output();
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
  const std::string file = "/xor/one/settings/global_settings.template.json";
  shipped_ = folder_ + "/shipped";
  fs::copy(content_ + "/packed/shipped", shipped_, fs::copy_options::recursive);
  std::ofstream(content_ + "/sources" + file) << R"({"name": "nothing of the kind"})";
  Pack();
  auto servers = StartServers();
  const std::string log = Play();
  EXPECT_NE(log.find("settings can't be read"), log.npos);
  EXPECT_NE(PlayerIn(log), "");

  fs::copy("content" + file, content_ + "/sources" + file, fs::copy_options::overwrite_existing);
  Pack();
}

// Servers that are late, refuse, or lose the line cost a player some patience and a tap or two, never the way home.
// Then the game starts anew, again and again, and leaves nothing over.
TEST_F(StartTest, ANewPlayerComesHomeWhateverTheServersDo) {
  auto servers = StartServers({"--orders", R"({"faults": [
      {"at": "login.php", "late": 1}, {"at": "CreateUser", "lost": true}, {"at": "ChangeUserName", "warning": -1},
      {"at": "ChangeUserSex", "hangup": true}, {"at": "NextTutorial", "half": true}]})"});
  const std::string refused = "btn_Button1,btn_Button,";
  const std::string first =
      PlayToTheEnd("btn_Skip,btn_Start,btn_Button1,btn_Button1,btn_Yes,txt_Name,=Mira,btn_Button," + refused +
                   "btn_OkButton,btn_Button1,@HomeTop");

  std::string rounds;
  for (int i = 0; i < 3; i++) rounds += "btn_Skip,btn_Start,@HomeTop,reset,";
  const std::string popupAndQuestion = "btn_SwitchMenu,btn_Option,@Option,back,@HomeTop,back,btn_Button2,@HomeTop";
  const std::string log = PlayToTheEnd(rounds + "btn_Skip,btn_Start,@HomeTop," + popupAndQuestion);
  EXPECT_EQ(PlayerIn(log), PlayerIn(first));
  std::vector<std::string> left;
  for (size_t at = log.find("leaves "); at != log.npos; at = log.find("leaves ", at + 1)) {
    left.push_back(log.substr(at, log.find('\n', at) - at));
  }
  ASSERT_EQ(left.size(), 3u) << log;
  EXPECT_EQ(left[2], left[1]) << log;
}

// What it was fetching is gone from the server: back at the title, the player gets the new data.
TEST_F(StartTest, NewDataMayComeInTheMiddleOfADownload) {
  AddNews("third");
  Pack();
  const std::string old = folder_ + "/old";
  fs::copy(content_ + "/packed/server", old, fs::copy_options::recursive);
  std::ofstream(content_ + "/sources/off/one/news/third.csv") << "key,message\n1,newer\n";
  Pack();

  auto servers =
      StartServers({"--bundles", old, "--orders", R"({"faults": [{"at": "bundles", "times": 99, "late": 1}]})"});
  const std::string again = "btn_Button1,", toTitle = "btn_Button2,";
  auto client = StartClient("btn_Skip,btn_Start,btn_Button1,btn_Button1," + again + again + again + again + toTitle +
                            "btn_Start,btn_Button1,btn_Yes,quit");
  EXPECT_TRUE(client->WaitFor("fetch")) << client->Output();
  servers->End();
  const std::string address = addresses_.login.substr(0, addresses_.login.rfind('/'));
  servers = StartServers({"--port", address.substr(address.rfind(':') + 1)});
  EXPECT_EQ(client->Wait(120), 0) << client->Output();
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
