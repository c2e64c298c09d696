#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"

struct WebViewSetting;

// Opens web pages and comics from any screen. on_complete runs when the page is closed, and at once when the device's
// own browser shows it.
namespace Utility {

using Closed = engine::Callback<void()>;

struct Website {
  std::string title;
  std::string url;
  bool is_webview = true;   // inside the game, not in the device's own browser
  bool isReturnTop = false; // its way back leads to the page that it began with
  std::string html;         // in place of what the address gives, unless that had to answer first
  bool isLocalHTML = false; // the address is a file on this device
};
struct Opening {
  bool check_access = true;      // a page inside the game opens only when its address answers; a message tells so
  bool is_download_menu = false; // above the screen of a download
};
void ShowWebsite(const Website& website, const Closed& on_complete, const Opening& how = {});

// The address is that of GetWebsiteURL.
void ShowWebsite(const WebViewSetting& setting, const std::string& path, const Closed& on_complete,
                 const Opening& how = {});
void ShowWebsite(const WebViewSetting& setting, const Closed& on_complete, const Opening& how = {});
// These always add the query, and go on from the server's address whatever that of the setting is.
void ShowWebsiteAddQuery(const WebViewSetting& setting, const std::string& path, const Closed& on_complete,
                         const Opening& how = {});
void ShowWebsiteAddQuery(const WebViewSetting& setting, const Closed& on_complete, const Opening& how = {});
void ShowWebsiteAddQueryLoginUrl(const WebViewSetting& setting, const std::string& path, const Closed& on_complete,
                                 const Opening& how = {});
void ShowWebsiteForShopDetail(int32_t shop_id, const Closed& on_complete);
void ShowWebsiteForPassDetail(int32_t shop_id, const Closed& on_complete);
// The page of the help whose address ends so.
void ShowHelp(const std::string& ending, const Closed& on_complete);

// The address that a setting opens: where it says so below the server's, with the path and the game's query.
// An absolute address gets no path.
std::string GetWebsiteURL(const WebViewSetting& setting, const std::string& path = "");

// What the game's pages are told of the player: "tagname=...&is_login=1".
std::string GetShowWebsiteQueryParam();

// A page that tells a comic.
struct Comic {
  std::string url;
  bool is_webview = true;
  std::string html;
  bool is_local_html = false;
  bool enable_access_local_html_dir = false; // it may read what lies beside that file
  Closed not_found_page;                     // when the comic's first page doesn't come; it stays hidden until then
};
void ShowComic(const Comic& comic, const Closed& on_complete, const Opening& how = {});

// Shows a comic that comes as an archive of web pages. It lies in the cache while it is read. Meanwhile its own music
// plays; with isResetBgm the former one comes back. Of `how` all but the page itself counts.
void ShowComic(const std::string& comic_name, const Closed& on_complete, bool isResetBgm = true, const Comic& how = {});

} // namespace Utility
