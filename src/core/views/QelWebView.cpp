#include "core/views/QelWebView.h"

#include "engine/text/Utf.h"

bool QelWebView::Init(const WebViewStart& start) {
  return InitAndSettings({url, manualWidth, manualHeight, longClickDisable, addressLinkDisable, userAgent}, start);
}

bool QelWebView::InitAndSettings(const WebViewSettings& settings, const WebViewStart& start) {
  if (isInit) return false;
  url = settings.url;
  userAgent = settings.userAgent;
  longClickDisable = settings.longClickDisable;
  addressLinkDisable = settings.addressLinkDisable;

  MakePlugin();
  InitCommonParam(settings.manualWidth, settings.manualHeight, start.show);
  if (start.removeAllCookies) RemoveAllCookies();

  if (isLocalHTML) {
    LoadFileURL(url);
  } else if (start.html) {
    LoadHTML(*start.html, "");
  } else if (start.body) {
    LoadURL(url, *start.body);
  } else {
    LoadURL(url);
  }
  return true;
}

void QelWebView::MakePlugin() {
  pluginObject = &engine::WebViews::Current().Make(Object().Name());
  pluginObject->userAgent = userAgent;
  pluginObject->messageWords = messageWords;
  pluginObject->onMessage = {this, &QelWebView::OnHookLoadRequest};
  pluginObject->onShouldStartLoad = {this, &QelWebView::OnShouldStartLoad};
  pluginObject->onDidFinishLoad = {this, &QelWebView::OnDidFinishLoad};
  pluginObject->onLost = {this, &QelWebView::ReplacePlugin};
}

void QelWebView::ReplacePlugin() {
  const engine::WebView::Page page = pluginObject->AskedFor();
  engine::Destroy(&pluginObject->Object());
  MakePlugin();
  SetScreenSize(screenW, screenH);
  SetScreenPosition(screenX, screenY);
  SetVisibility(visibility());
  pluginObject->Load(page);
}

void QelWebView::LoadURL(const std::string& address) {
  url = address;
  if (pluginObject) pluginObject->LoadURL(address);
}

void QelWebView::LoadURL(const std::string& address, const std::string& body) {
  url = address;
  if (pluginObject) pluginObject->LoadURL(address, body);
}

void QelWebView::LoadHTML(const std::string& html, const std::string& /*baseAddress*/) {
  url = "";
  if (pluginObject) pluginObject->LoadHTML(html);
}

void QelWebView::LoadFileURL(const std::string& address) {
  url = address;
  if (pluginObject) pluginObject->LoadFileURL(address);
}

void QelWebView::EvaluateJS(const std::string& script) {
  if (pluginObject) pluginObject->EvaluateJS(script);
}

void QelWebView::RemoveAllCookies() {
  if (pluginObject) pluginObject->RemoveAllCookies();
}

// One key a frame.
void QelWebView::OnFrame() {
  if (!pluginObject) return;
  const engine::Input& input = engine::Input::Current();
  inputString += input.TypedText();
  for (const engine::Key key : {engine::Key::Backspace, engine::Key::Left, engine::Key::Right}) {
    if (input.WentDown(key)) return pluginObject->PushKeyEvent(key);
  }
  if (input.WentDown(engine::Key::Escape)) return pluginObject->CloseKeyboard();
  if (inputString.empty()) return;
  size_t end = 0;
  engine::NextCharacter(inputString, end);
  pluginObject->PushStrKeyEvent(inputString.substr(0, end));
  inputString.erase(0, end);
}

void QelWebView::OnTeardown() {
  if (pluginObject) pluginObject->CloseKeyboard();
  QelPlatformView::OnTeardown();
}
