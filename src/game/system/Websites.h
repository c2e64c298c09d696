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

// The address that a setting opens: where it says so below the server's, with the path and the game's query.
// An absolute address gets no path.
std::string GetWebsiteURL(const WebViewSetting& setting, const std::string& path = "");

// What the game's pages are told of the player: "tagname=...&is_login=1".
std::string GetShowWebsiteQueryParam();

// Shows a comic that comes as an archive of web pages. It lies in the cache while it is read. Meanwhile its own music
// plays; with isResetBgm the former one comes back.
void ShowComic(const std::string& comic_name, const Closed& on_complete, bool isResetBgm = true);

} // namespace Utility
