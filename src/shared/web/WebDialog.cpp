/*
 * Connects a dialog with the web view it holds. A derived dialog sets url and calls StartWebView,
 * which hands the view its settings and callbacks, starts it and places it. Once the page has
 * started, each late frame places the view again, and OnFinalize hides it and puts back the canvas
 * order that SetDownloadMenu raised.
 */
#include "shared/web/WebDialog.h"

#include "core/views/QelWebView.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "settings/OutGameSettings.h"
#include "ui/root/UIOnScreen.h"
#include "ui/root/UISystemManager.h"

COMPONENT_FIELDS(WebDialog, web_WebView)

using engine::Vector2;

void WebDialog::StartWebView(const std::string& html, bool isLocalHTML, bool isVisible) {
  if (auto* onScreen = Get<UIOnScreen>()) onScreen->Apply();
  QelWebView& view = *web_WebView;
  view.userAgent = OutGameSettings::Current().webViewUserAgentAndroid;
  view.url = url;
  view.isLocalHTML = isLocalHTML || url.starts_with('/');
  view.messageWords = MessageWords();
  view.cbHookLoadRequest = {this, &WebDialog::onHookLoadRequest};
  view.cbShouldStartLoad = {this, &WebDialog::onShouldStartLoad};
  view.cbDidFinishLoad = {this, &WebDialog::onDidFinishLoad};
  view.Init({.html = html.empty() ? std::nullopt : std::optional(html), .show = isVisible});
  // Has to follow Init, because PlaceWebView does nothing while the view isn't initialised.
  PlaceWebView();
}

// Loads by url, even if StartWebView was given a text to show.
void WebDialog::LoadAgain() {
  if (web_WebView->isLocalHTML) {
    web_WebView->LoadFileURL(url);
  } else {
    web_WebView->LoadURL(url);
  }
}

void WebDialog::SetDownloadMenu(bool isOpen) {
  isDownloadMenu = isOpen;
  engine::Canvas* canvas = engine::Canvas::Above(Object());
  if (!isOpen || !canvas) return;
  // Call this once with true for each opening: a second call would remember the raised order as
  // the old one.
  beforeSortingOrder = canvas->sortingOrder;
  canvas->sortingOrder = CanvasContainer::maxSortingOrder;
}

void WebDialog::OnPageStart() {
  isOpen_ = true;
}

// The page has moved while it opened, and the window may get another size.
void WebDialog::OnLateFrame() {
  if (isOpen_) PlaceWebView();
}

engine::Task<> WebDialog::OnFinalize(PageEvent& ev) {
  engine::Canvas* canvas = engine::Canvas::Above(Object());
  if (isDownloadMenu && canvas) canvas->sortingOrder = beforeSortingOrder;
  web_WebView->SetVisibility(false); // it can't fade out with the page
  return CommonDialog::OnFinalize(ev);
}

void WebDialog::PlaceWebView() {
  const auto* place = web_WebView->Get<engine::RectTransform>();
  if (!place || !web_WebView->isInit || !UISystemManager::isValid()) return;
  const engine::Camera* camera = UISystemManager::instance()->uiCamera.Get();
  const Vector2 lowerLeft = place->LocalToScreen(place->LocalRect().Min(), camera);
  const Vector2 upperRight = place->LocalToScreen(place->LocalRect().Max(), camera);
  // The rectangle is measured from the bottom of the screen, the view from the top. On a screen
  // 720 high, a rectangle from 100 to 600 is placed at 120 with a height of 500.
  web_WebView->SetScreenPosition(lowerLeft.x, float(engine::Screen::Current().height) - upperRight.y);
  web_WebView->SetScreenSize(upperRight.x - lowerLeft.x, upperRight.y - lowerLeft.y);
}
