/*
 * Checks how the Utility functions open websites and comics, without a browser or a network. The
 * fixture puts its own screens and device in place of the real ones; what would open is written
 * into one string, and the callbacks are kept. A test then plays the other side: it answers the
 * access check, closes the page and looks at how often onClosed was called.
 */
#include "assets/files/TextAsset.h"
#include "data/tables/TextTables.h"
#include "engine/device/Device.h"
#include "engine/files/Folders.h"
#include "game/system/WebScreens.h"
#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"
#include "sound/SoundManagerEx.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/engine/files/ZipMaker.h"
#include "ui/navigation/SystemDialogs.h"

namespace {

// Notes which pages open. They stay open until the test closes them.
struct WebScreensInTest : WebScreens {
  // Kept rather than answered, so a test can look at the state between the question and the
  // answer. A second check replaces the first callback.
  void CheckURLAccess(const std::string& url, const engine::Callback<void(bool)>& callback) override {
    opened += "check " + url + "\n";
    checked = callback;
  }
  // A page becomes one line of title, address, " local" if it is a local one, and the HTML given
  // with it.
  void OpenSystemBrowser(const std::string& title, const std::string& url, const Closed& onClosed,
                         const WebDialogFlags& flags, const std::string& html) override {
    opened += title + ": " + url + (flags.isLocalHTML ? " local" : "") + html + "\n";
    close = onClosed;
  }
  void OpenSystemMessage(const std::string& message, const Closed& onClosed) override {
    opened += "message " + message + "\n";
    close = onClosed;
  }
  // Answers within the call, with null as long as GiveComic wasn't called.
  void LoadComic(const std::string&, const engine::Callback<void(const TextAsset*)>& callback) override {
    callback(comic.get());
  }
  // Reads the page from its file at the moment of opening, so a test sees whether it was unpacked
  // by then. HTML that is handed over goes first, and a file that can't be read gives "nothing".
  void OpenSystemComic(const std::string& url, const Closed& onClosed, const WebDialogFlags&, const std::string& html,
                       const Closed& not_found_page) override {
    opened += html.empty() ? engine::ReadFile(url).value_or("nothing") : html;
    notFound = not_found_page;
    close = onClosed;
  }

  std::string opened;
  engine::Callback<void(bool)> checked;
  Closed close, notFound;
  std::unique_ptr<TextAsset> comic;
};

struct WebsitesTest : PlayerDataTest {
  // Joined addresses are built on these two: web_url for the usual pages, loginUrl for
  // ShowWebsiteAddQueryLoginUrl.
  WebsitesTest() {
    Network::ilogin()->gateinData = std::make_shared<proto::GateinReceiveData>();
    Network::ilogin()->gateinData->web_url = "https://web/";
    Network::ilogin()->loginUrl = "https://login/";
  }

  void GiveComic(const std::string& bytes) { screens.comic = std::make_unique<TextAsset>(SharedBytes(bytes)); }

  WebScreensInTest screens;
  // Declared after screens, so it is destroyed before the object it points to. The same holds for
  // the device below.
  engine::ScopedValue<WebScreens*> shown{WebScreens::replacement, &screens};
  engine::Device device;
  engine::ScopedValue<engine::Device*> used{engine::Device::replacement, &device};
  int closedCount = 0;
  const Utility::Closed onClosed{&screens, [this] { closedCount++; }};
};

} // namespace

TEST_F(WebsitesTest, MakeTheAddressOutOfTheSetting) {
  using namespace Utility;
  // Takes the record out as it returns it, so an expectation sees the one page it asked for.
  const auto address = [&](auto show, const char* url, bool isJoined) {
    WebViewSetting setting{.isWebView = true, .isUrlJoinSv = isJoined, .url = url, .title = "T"};
    show(setting);
    return std::exchange(screens.opened, "");
  };
  // Without the check the page opens within the call; otherwise it would wait for screens.checked.
  const Opening unchecked{.check_access = false};
  const auto plain = [&](const WebViewSetting& setting) { ShowWebsite(setting, "path/", onClosed, unchecked); };
  const auto withQuery = [&](const WebViewSetting& setting) { ShowWebsiteAddQuery(setting, "p", onClosed, unchecked); };
  const auto login = [&](const WebViewSetting& setting) {
    ShowWebsiteAddQueryLoginUrl(setting, "p", onClosed, unchecked);
  };

  EXPECT_EQ(address(plain, "news/", true), "T: https://web/news/path/?is_login=0\n");
  Login();
  EXPECT_EQ(address(plain, "news/", true), "T: https://web/news/path/?is_login=1\n");
  // An address with its own host gets neither web_url nor "path/". It has a query already, so the
  // login state is joined with & instead of ?.
  EXPECT_EQ(address(plain, "https://other/?a=b", true), "T: https://other/?a=b&is_login=1\n");
  EXPECT_EQ(address(plain, "https://other/", false), "T: https://other/\n");
  // Here the login state is added even though isUrlJoinSv is false, while "p" is left out.
  EXPECT_EQ(address(withQuery, "https://other/", false), "T: https://other/?is_login=1\n");
  EXPECT_EQ(address(login, "out/", true), "T: https://login/out/p?is_login=1\n");

  Network::ilogin()->loginData->native_tag_name = "tag";
  EXPECT_EQ(GetShowWebsiteQueryParam(), "tagname=tag&is_login=1");
}

TEST_F(WebsitesTest, OpenOnlyWhatAnswers) {
  const TableMaker<StringContainer> strings("string", "group,key,text\nwebview_error,1,no way\n");
  const auto show = [&](const char* url, bool isInside) {
    Utility::ShowWebsite(Utility::Website{.title = "T", .url = url, .is_webview = isInside}, onClosed);
  };
  // Until the check is answered nothing but the question is noted; the page follows on true.
  show("https://a", true);
  screens.checked(true);
  EXPECT_EQ(std::exchange(screens.opened, ""), "check https://a\nT: https://a\n");
  // A refusal shows the text of the table's row webview_error 1 instead of the page. onClosed
  // waits until that message is closed.
  show("https://b", true);
  screens.checked(false);
  EXPECT_EQ(std::exchange(screens.opened, ""), "check https://b\nmessage no way\n");
  EXPECT_EQ(closedCount, 0);
  screens.close();
  EXPECT_EQ(closedCount, 1);

  // An empty address opens nothing and doesn't call onClosed either, so the count stays at 1.
  show("", false);
  EXPECT_EQ(closedCount, 1);
  show("https://c", false); // in the device's browser
  EXPECT_EQ(device.openedAddress, "https://c");
  // The game can't see when the device's browser is closed, so onClosed is called right away.
  EXPECT_EQ(closedCount, 2);
  EXPECT_EQ(screens.opened, "");
}

TEST_F(WebsitesTest, ShowWhatTheGameHasItself) {
  Utility::ShowWebsite(Utility::Website{.title = "T", .url = "a.html", .isLocalHTML = true}, onClosed);
  Utility::ShowWebsite(Utility::Website{.title = "T", .html = "<p>"}, onClosed);
  EXPECT_EQ(std::exchange(screens.opened, ""), "T: a.html local\nT: <p>\n") << "nobody is asked for it";
  // No comic was given to the screens, so the HTML alone must be enough. The callback for a page
  // that isn't found has to arrive at the screen unchanged.
  Utility::ShowComic(Utility::Comic{.html = "<b>", .not_found_page = onClosed}, {});
  EXPECT_EQ(screens.opened, "<b>");
  screens.notFound();
  EXPECT_EQ(closedCount, 1);
}

TEST_F(WebsitesTest, UnpackAComicWhileItIsRead) {
  // While the comic is open, 5 must play; 3, set below as the current music, has to come back when
  // it closes.
  engine::SceneObject::Create("Settings").Add<OutGameSettings>().tutorialComicBGMID = 5;
  auto& sound = engine::SceneObject::Create("Sound").Add<SoundManagerEx>();
  sound.currentBGMID = 3;
  // The page is looked for as name/name.html inside the archive, here hills/hills.html.
  GiveComic(MakeZip({{"hills/hills.html", "page"}, {"hills/1.png", ""}}));
  Utility::ShowComic("hills", onClosed);
  EXPECT_EQ(screens.opened, "page");
  EXPECT_EQ(sound.currentBGMID, 5);
  EXPECT_EQ(closedCount, 0);
  screens.close();
  EXPECT_EQ(closedCount, 1);
  EXPECT_EQ(sound.currentBGMID, 3);
  // What was unpacked into the cache folder is removed again on closing.
  EXPECT_FALSE(engine::FileExists(engine::CacheFolder() + "/hills/hills.html"));
}

TEST_F(WebsitesTest, GoOnWithoutAComicThatIsMissingOrDamaged) {
  log.Allow("an archive is refused");
  log.Allow("there can't be one named");
  // An empty name is no request at all: onClosed isn't called, unlike for a comic that can't be
  // found.
  Utility::ShowComic("", onClosed);
  EXPECT_EQ(closedCount, 0);
  Utility::ShowComic("hills", onClosed); // there is none
  EXPECT_EQ(closedCount, 1);

  // Lies directly in the cache folder. Names such as "." and ".." point at that folder or above
  // it, so unpacking or clearing up under them could take this file along.
  const std::string kept = engine::CacheFolder() + "/kept";
  engine::WriteFile(kept, "kept");
  GiveComic("no archive");
  Utility::ShowComic("hills", onClosed);
  EXPECT_EQ(closedCount, 2);
  GiveComic(MakeZip({{"a.html", ""}}));
  // These four are refused as names although the archive itself can be read. Each still calls
  // onClosed once, which brings the count from 2 to 6.
  for (const char* name : {".", "..", "../x", "a/b"}) Utility::ShowComic(name, onClosed);
  EXPECT_EQ(closedCount, 6);
  EXPECT_EQ(screens.opened, "");
  EXPECT_TRUE(engine::FileExists(kept));
}
