/*
 * Drives the download gauge in two ways. In automatic mode OnFrame reads the asset-load manager
 * and shows or hides the bar; otherwise the owner calls SetVisible and SetProgress. The bar
 * registers itself with the download manager when created and withdraws at teardown.
 */
#include "shared/download/DownloadBar.h"

#include "assets/load/AssetLoadManager.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "shared/download/DownloadManager.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(DownloadBar, autoVisibleMode, go_Base, sld_Gauge, txt_ProgressText)

void DownloadBar::OnCreated() {
  if (DownloadManager::isValid()) DownloadManager::instance()->downloadBar = this;
  if (const auto* rect = go_Base->Get<engine::RectTransform>()) {
    // Kept before anybody moves the bar, as ResetBaseRectTransformPos returns to it.
    defaultAnchoredPosition_ = engine::Vector3(rect->AnchoredPosition(), 0);
  }
  go_Base->SetActive(false);
}

void DownloadBar::OnTeardown() {
  if (DownloadManager::isValid()) DownloadManager::instance()->downloadBar = nullptr;
}

void DownloadBar::SetVisible(bool is_visible) {
  Show(go_Base, is_visible);
  // The gauge starts from nothing each time, without a rest of the former download.
  SetProgress(0);
}

void DownloadBar::SetProgress(float progress) {
  sld_Gauge->SetValue(progress);
  // A progress of 0.256 reads 25.60%.
  SetText(txt_ProgressText, engine::Format("{0:0.00}%", progress * 100));
}

void DownloadBar::SetBaseRectTransformPos(const engine::Vector3& pos) {
  auto* rect = go_Base->Get<engine::RectTransform>();
  if (rect) rect->SetAnchoredPosition(engine::Vector2(pos));
}

void DownloadBar::OnFrame() {
  if (!autoVisibleMode) return;
  const bool isLoading = AssetLoadManager::isValid() && AssetLoadManager::instance()->isLoading();
  const float progress = isLoading ? AssetLoadManager::instance()->loadInfo().downloadProgress() : 0;
  // Both ends are left out, so the bar is hidden before the first data and once all has arrived.
  const bool isUnderWay = progress > 0 && progress < 1;
  go_Base->SetActive(isUnderWay);
  if (isUnderWay) SetProgress(progress);
}
