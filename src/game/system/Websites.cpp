/*
 * Builds the addresses of web pages and comics and opens them, inside the game through WebScreens
 * or outside it through the device. The variants that take a WebViewSetting make a Website of it
 * and end in the first ShowWebsite, which like the ShowComic for a Comic leaves the decision to
 * OpenPage. A comic given by name is first loaded, unpacked into the cache and given its music;
 * closing it undoes this. Answers may come later, so the lambdas hold copies of what they need,
 * and on_complete is passed along until the page is closed.
 */
#include "game/system/Websites.h"

#include <algorithm>
#include <functional>

#include "assets/files/TextAsset.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/ZipArchive.h"
#include "engine/text/Strings.h"
#include "game/system/WebScreens.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "settings/OutGameSettings.h"
#include "settings/WebViewSetting.h"
#include "sound/SoundManagerEx.h"
#include "ui/navigation/SystemDialogs.h"

namespace {

// "shop.html" gets "?is_login=1" and "shop.html?id=3" gets "&is_login=1". Adding it twice would
// repeat the parameters, so an address from GetWebsiteURL must not come here again.
std::string AddQuery(const std::string& url) {
  return url + (url.find('?') == std::string::npos ? '?' : '&') + Utility::GetShowWebsiteQueryParam();
}

// True also means that ilogin() is not null; the callers use the pointer without another test.
bool JoinsServer(const WebViewSetting& setting) {
  return setting.isUrlJoinSv && NetworkTmpl::ilogin();
}

Utility::Website SiteOf(const WebViewSetting& setting, const std::string& url) {
  return {.title = setting.title, .url = url, .is_webview = setting.isWebView, .isReturnTop = setting.isReturnTop};
}

// Puts the pages of a comic into their folder in the cache, and gives that. Empty after a failure, of which nothing is
// left.
std::string UnpackComic(const std::string& name, const TextAsset& archive) {
  // Letters, digits, "_" and "-" can't lead out of the cache folder, as "/" or ".." could. An
  // empty name would pass this test and stand for the cache folder itself, so the caller has to
  // rule it out, as ShowComic does.
  const bool isFolderName = std::ranges::all_of(
      name, [](char c) { return engine::IsLetter(c) || engine::IsDigit(c) || c == '_' || c == '-'; });
  if (!isFolderName) { // that folder will be deleted
    engine::LogError("comics", "there can't be one named " + name);
    return "";
  }
  const std::string folder = engine::CacheFolder() + "/" + name;
  // Unpacks into the cache folder and not into `folder`, so the archive has to bring a folder of
  // the comic's name with it.
  if (engine::UnpackZip(archive.bytes(), engine::CacheFolder())) return folder;
  engine::DeleteFolder(folder);
  return "";
}

// Plays the comic's music, and gives the number of the one before.
int32_t StartComicMusic() {
  if (!SoundManagerEx::isValid()) return -1;
  // Read before the change, which would otherwise make the comic's own music the one to go back
  // to.
  const int32_t before = SoundManagerEx::instance()->currentBGMID;
  SoundManagerEx::instance()->ChangeBGM(OutGameSettings::Current().tutorialComicBGMID, 1, 1);
  return before;
}

void ResumeMusic(int32_t bgm_id) {
  engine::LogInfo("comics", "BGM:" + std::to_string(bgm_id));
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(bgm_id, 1, 1);
}

// `open` hears whether the address was asked for an answer. One that gives none is told of instead.
void OpenPage(const std::string& url, bool isInside, bool isChecked, const Utility::Closed& on_complete,
              const std::function<void(bool isChecked)>& open) {
  if (!isInside) {
    // Outside the game an empty address ends the call here, and on_complete is not called.
    if (url.empty()) return;
    engine::Device::Current().OpenAddress(url);
    // Nothing tells when the browser outside is closed, so the call counts as complete once the
    // address is handed over.
    return on_complete();
  }
  // Without an address or a wish to check, the page opens straight away, and false lets the caller
  // send its own html along.
  if (url.empty() || !isChecked) return open(false);
  WebScreens& screens = WebScreens::Current();
  // Everything but screens is copied, as the answer may come after OpenPage has returned. If the
  // address gives none, on_complete waits until the message is closed.
  screens.CheckURLAccess(url, {&screens, [=, &screens](bool isThere) {
                                 isThere ? open(true)
                                         : screens.OpenSystemMessage(Words("webview_error", 1), on_complete);
                               }});
}

} // namespace

namespace Utility {

void ShowWebsite(const Website& website, const Closed& on_complete, const Opening& how) {
  // A local page is not on the net, so it is opened without a check whatever `how` says.
  OpenPage(website.url, website.is_webview, how.check_access && !website.isLocalHTML, on_complete, [=](bool isChecked) {
    WebScreens::Current().OpenSystemBrowser(website.title, website.url, on_complete,
                                            {.isReturnTop = website.isReturnTop,
                                             .isDownloadMenu = how.is_download_menu,
                                             .isLocalHTML = website.isLocalHTML},
                                            isChecked ? "" : website.html);
  });
}

void ShowComic(const Comic& comic, const Closed& on_complete, const Opening& how) {
  OpenPage(comic.url, comic.is_webview, how.check_access && !comic.is_local_html, on_complete, [=](bool isChecked) {
    // After a successful check neither the html nor the page for a missing comic is handed over;
    // the address has proved to answer.
    WebScreens::Current().OpenSystemComic(comic.url, on_complete,
                                          {.isDownloadMenu = how.is_download_menu,
                                           .isLocalHTML = comic.is_local_html,
                                           .enableAccessLocalHTMLDir = comic.enable_access_local_html_dir},
                                          isChecked ? "" : comic.html, isChecked ? Closed() : comic.not_found_page);
  });
}

void ShowWebsite(const WebViewSetting& setting, const std::string& path, const Closed& on_complete,
                 const Opening& how) {
  ShowWebsite(SiteOf(setting, GetWebsiteURL(setting, path)), on_complete, how);
}
void ShowWebsite(const WebViewSetting& setting, const Closed& on_complete, const Opening& how) {
  ShowWebsite(setting, "", on_complete, how);
}

void ShowWebsiteAddQuery(const WebViewSetting& setting, const std::string& path, const Closed& on_complete,
                         const Opening& how) {
  // Puts the address together itself instead of calling GetWebsiteURL, which would add the query a
  // first time. Here the query is added even if the server isn't joined, but the path is then left
  // out.
  const std::string url = JoinsServer(setting) ? NetworkTmpl::ilogin()->webUrl() + setting.url + path : setting.url;
  ShowWebsite(SiteOf(setting, AddQuery(url)), on_complete, how);
}
void ShowWebsiteAddQuery(const WebViewSetting& setting, const Closed& on_complete, const Opening& how) {
  ShowWebsiteAddQuery(setting, "", on_complete, how);
}
void ShowWebsiteAddQueryLoginUrl(const WebViewSetting& setting, const std::string& path, const Closed& on_complete,
                                 const Opening& how) {
  // As in ShowWebsiteAddQuery, but the address begins with loginUrl instead of webUrl.
  const std::string url = JoinsServer(setting) ? NetworkTmpl::ilogin()->loginUrl + setting.url + path : setting.url;
  ShowWebsite(SiteOf(setting, AddQuery(url)), on_complete, how);
}

void ShowWebsiteForShopDetail(int32_t shop_id, const Closed& on_complete) {
  // Shop 12 has a folder, "12/", while a pass below has a file, "12.html".
  ShowWebsite(OutGameSettings::Current().shopDetail, std::to_string(shop_id) + "/", on_complete);
}
void ShowWebsiteForPassDetail(int32_t shop_id, const Closed& on_complete) {
  ShowWebsite(OutGameSettings::Current().shopPassDetail, std::to_string(shop_id) + ".html", on_complete);
}
void ShowHelp(const std::string& ending, const Closed& on_complete) {
  // A copy, so that the ending doesn't stay in the shared settings. It goes into url and not into
  // path, because GetWebsiteURL uses the path only for a relative address on the server.
  WebViewSetting page = OutGameSettings::Current().help;
  page.url += ending;
  ShowWebsite(page, on_complete);
}

std::string GetWebsiteURL(const WebViewSetting& setting, const std::string& path) {
  // An address that doesn't join the server is taken as it stands, without path or query.
  if (!JoinsServer(setting)) return setting.url;
  const bool isAbsolute = setting.url.starts_with("http://") || setting.url.starts_with("https://");
  // "news/" with the path "5.html" becomes webUrl + "news/5.html" and the query; an absolute
  // address gets the query but not the path.
  return AddQuery(isAbsolute ? setting.url : NetworkTmpl::ilogin()->webUrl() + setting.url + path);
}

std::string GetShowWebsiteQueryParam() {
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  // The tag brings its own "&", so the result reads "tagname=x&is_login=1" or just "is_login=1".
  // The "?" or "&" before it is AddQuery's part.
  const std::string tag = login && login->isNativeTagName() ? "tagname=" + login->nativeTagName() + "&" : "";
  return tag + "is_login=" + (DiffResultDataManagerGen::isValid() ? "1" : "0");
}

void ShowComic(const std::string& comic_name, const Closed& on_complete, bool isResetBgm, const Comic& how) {
  if (comic_name.empty()) return;
  WebScreens& screens = WebScreens::Current();
  // Copies the name, the callback and `how`, since the archive may arrive after this function has
  // returned.
  const auto show = [=, &screens](const TextAsset* archive) {
    const std::string folder = archive ? UnpackComic(comic_name, *archive) : "";
    // No archive and a failed unpacking end alike: no music is started, and on_complete is called
    // at once.
    if (folder.empty()) return on_complete();
    const int32_t musicBefore = StartComicMusic();
    // Runs when the comic is closed. The folder holds the pages being shown, so it must not be
    // deleted earlier, and on_complete comes last, when music and folder are dealt with. Without
    // isResetBgm the comic's music plays on.
    const Closed close(&screens, [=] {
      if (isResetBgm) ResumeMusic(musicBefore);
      engine::DeleteFolder(folder);
      on_complete();
    });
    Comic comic = how;
    // Replaces any url in `how`, whose other fields are kept. For "intro" it is the page
    // "intro.html" in the folder "intro".
    comic.url = folder + "/" + comic_name + ".html";
    // The page lies in the cache, so there is no server to ask whether it answers.
    ShowComic(comic, close, {.check_access = false});
  };
  screens.LoadComic(comic_name, {&screens, show});
}

} // namespace Utility
