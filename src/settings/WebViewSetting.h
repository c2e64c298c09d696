#pragma once

#include <string>

#include "engine/describe/Description.h"

// A web page that a screen opens.
struct WebViewSetting {
  bool isWebView = false;   // inside the game, not in the device's browser
  bool isUrlJoinSv = false; // the address goes on from that of the login server, and tells who asks
  std::string url;
  std::string title;
  std::string subTitle;
  bool isReturnTop = false;

  DESCRIBE(WebViewSetting, isWebView, isUrlJoinSv, url, title, subTitle, isReturnTop)
};
