/*
 * Chooses for each new view: BrowserView while the browser is installed and hasn't failed,
 * otherwise WebReader.
 */
#include "shared/web/GameWebViews.h"

#include "engine/views/BrowserView.h"
#include "shared/web/WebReader.h"

engine::WebView& GameWebViews::Make(std::string_view name) {
  const bool hasBrowser = engine::BrowserProcess::IsInstalled() && !engine::BrowserView::HasFailed();
  if (hasBrowser) return engine::NativeView::Create<engine::BrowserView>(name);
  return engine::NativeView::Create<WebReader>(name);
}
