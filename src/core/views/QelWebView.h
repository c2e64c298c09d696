#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/views/QelPlatformView.h"
#include "engine/views/WebView.h"

struct WebViewSettings {
  std::string url;
  int32_t manualWidth = 0;
  int32_t manualHeight = 0;
  bool longClickDisable = false;
  bool addressLinkDisable = false;
  std::string userAgent = "";
};
// An empty text is another than none.
struct WebViewStart {
  std::optional<std::string> body = {}; // sent to the address
  std::optional<std::string> html = {}; // shown in its place
  bool show = true;
  bool removeAllCookies = false;
};

// Shows web pages above the game's screen. It starts by itself with its own address, unless somebody starts it before.
class QelWebView : public QelPlatformView {
 public:
  using EvtHookLoadRequest = engine::Callback<void(const std::string& message)>;
  using EvtShouldStartLoad = engine::Callback<void(const std::string& url)>;
  using EvtDidFinishLoad = engine::Callback<void(const std::string& url)>;

  std::string url = "about:blank";
  bool longClickDisable = false;
  bool addressLinkDisable = false;
  std::string userAgent;
  bool isLocalHTML = false;
  bool enableAccessLocalHTMLDir = false;
  std::vector<std::string> messageWords; // see engine::WebView

  EvtHookLoadRequest cbHookLoadRequest; // the page has a message for the game
  EvtShouldStartLoad cbShouldStartLoad;
  EvtDidFinishLoad cbDidFinishLoad;

  engine::Ref<engine::WebView> pluginObject; // null before it is initialised
  std::string inputString;                   // typed, not yet forwarded

  // False when it was initialised before. The first one goes by the view's own fields.
  virtual bool Init(const WebViewStart& start = {});
  virtual bool InitAndSettings(const WebViewSettings& settings, const WebViewStart& start = {});
  virtual void LoadURL(const std::string& address);
  virtual void LoadURL(const std::string& address, const std::string& body);
  virtual void LoadHTML(const std::string& html, const std::string& baseAddress);
  virtual void LoadFileURL(const std::string& address);
  virtual void EvaluateJS(const std::string& script);
  void ReloadURL(const std::string& address) { LoadURL(address); }
  void RemoveAllCookies();

  virtual void OnHookLoadRequest(const std::string& text) { cbHookLoadRequest(text); }
  virtual void OnShouldStartLoad(const std::string& address) { cbShouldStartLoad(address); }
  virtual void OnDidFinishLoad(const std::string& text) { cbDidFinishLoad(text); }

  void OnFirstFrame() override { Init(); }
  void OnFrame() override;
  void OnTeardown() override;

 protected:
  engine::NativeView* View() const override { return pluginObject.Get(); }

 private:
  void MakePlugin();
  void ReplacePlugin();

  COMPONENT(QelWebView, QelPlatformView, url, longClickDisable, addressLinkDisable, userAgent, isLocalHTML,
            enableAccessLocalHTMLDir)
};
