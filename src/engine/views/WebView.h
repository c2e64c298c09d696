#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Replaceable.h"
#include "engine/device/Input.h"
#include "engine/views/NativeView.h"

namespace engine {

// Shows one page of the web after another. This class shows nothing and only keeps account, for tests and devices
// without a browser; WebViews makes the one that the game uses.
//
// A page speaks to the game by asking for an address that begins with one of the agreed words, such as "browser:": the
// game hears of it, and the page stays.
class WebView : public NativeView {
 public:
  // Before the first page.
  std::string userAgent; // the device's own when empty
  // Those that end with a sign begin a message, others are the whole of it.
  std::vector<std::string> messageWords;

  Callback<void(const std::string& message)> onMessage;
  Callback<void(const std::string& address)> onShouldStartLoad;
  Callback<void(const std::string& address)> onDidFinishLoad;
  Callback<void()> onLost; // the device's browser has ended: another view must show what was asked for last

  struct Page {
    std::string address;
    std::string body; // sent to the address when it isn't empty
    std::string html;
    bool isOwn = false;
  };

  void LoadURL(const std::string& address) { Load({.address = address}); }
  void LoadURL(const std::string& address, const std::string& body) { Load({.address = address, .body = body}); }
  void LoadHTML(const std::string& html) { Load({.address = std::string(NoAddress), .html = html, .isOwn = true}); }
  // It may read the files of its folder and below.
  void LoadFileURL(const std::string& path) { Load({.address = std::string(FileScheme) + path, .isOwn = true}); }

  void Load(const Page& page);
  const Page& AskedFor() const { return asked_; }

  // In the page that is shown.
  virtual void EvaluateJS(const std::string& script) { lastScript = script; }
  virtual void RemoveAllCookies() {}
  virtual void PushKeyEvent(Key /*key*/) {}
  virtual void PushStrKeyEvent(const std::string& /*character*/) {}
  virtual void CloseKeyboard() {}

  // Where the page that is shown came from.
  const std::string& PageAddress() const { return page_.address; }
  // The game itself gave it, as a text or a file: no page of the web led there.
  bool IsOwnPage() const { return page_.isOwn; }

  std::string lastScript;

 protected:
  static constexpr std::string_view FileScheme = "file://";
  static constexpr std::string_view NoAddress = "about:blank";

  virtual void Open(const Page& page) {
    Arrive(page);
    onDidFinishLoad(page.address);
  }
  // For a link or a script of the page: true when it was a message, which the game has heard by now.
  bool TakeMessage(const std::string& request);
  // What follows comes from this page.
  void Arrive(Page page) { page_ = std::move(page); }

 private:
  Page asked_, page_;

  COMPONENT(WebView, NativeView)
};

// Makes the device's browser views.
class WebViews : public Replaceable<WebViews> {
 public:
  virtual ~WebViews() = default;
  virtual WebView& Make(std::string_view name) { return NativeView::Create<WebView>(name); }
};

} // namespace engine
