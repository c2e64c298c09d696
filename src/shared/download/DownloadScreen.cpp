/*
 * Shows the pictures of the organization table one after the other while the download's progress
 * bar is borrowed from its canvas. OnCreated starts Init, which queues the textures, takes the
 * bar, waits for the loader and sets isInit_ last; until then OnFrame and flicks do nothing. The
 * timer, flicks and page events all end in Turn, which moves curIndex_ and leaves the wrapping to
 * SetPMC. The bar returns to its canvas through ResetBarPos; OnTeardown just resets its base
 * position and gives back the blocker.
 */
#include "shared/download/DownloadScreen.h"

#include "assets/load/AssetLoader.h"
#include "assets/load/LoadSupportUtility.h"
#include "core/objects/Hear.h"
#include "data/tables/CharaTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/widgets/Stretch.h"
#include "game/session/GameManager.h"
#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"
#include "shared/download/DownloadBar.h"
#include "shared/download/DownloadManager.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/root/UIUtility.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(DownloadScreen, switchTime, img_PMC, t_GaugePos, inputArea)

using engine::KeepPlacement;
using engine::SceneObject;

namespace {

engine::Ref<DownloadBar> Bar() {
  return DownloadManager::isValid() ? DownloadManager::instance()->downloadBar : nullptr;
}

} // namespace

void DownloadScreen::OnCreated() {
  inTween_ = Get<TweenGroup>();
  loader_ = &Object().GetOrAdd<AssetLoader>();
  if (inputArea) {
    flick_ = Hear(inputArea->onInputFlick, {this, [this](InputArea::EventData& touch) { OnFlick(touch); }});
  }
  if (DownloadManager::isValid()) StartTask(Init());
}

engine::Task<> DownloadScreen::Init() {
  // Back to the start of the opening tweens, which play at the end of Init, when the first picture
  // has been set.
  if (inTween_) {
    inTween_->StopTweens();
    inTween_->ResetTweens();
  }
  if (PageManager::instance()) blocker_ = PageManager::instance()->HoldBlocker();
  LoadPictures();
  TakeBar();
  // LoadPictures has filled the list by now, so an empty one means that no texture was asked for
  // and there is nothing to wait for.
  if (!organizationList_.empty()) co_await loader_->Wait();
  FitImage();
  SetPMC();
  isInit_ = true;
  if (inTween_) inTween_->PlayTweens();
}

// They may lie in the new data, which isn't in use yet.
void DownloadScreen::LoadPictures() {
  const auto table = CharaOrganizationContainer::instance();
  if (!table) return;
  for (const CharaOrganizationRow& row : table->items) {
    if (!row.showDownload) continue;
    const int32_t id = row.downloadImageID;
    organizationList_.push_back(id);
    const AssetPath path = GameManager::isCBT() ? LoadSupportUtility::GetCardFullAssetPath(id)
                                                : LoadSupportUtility::GetPMCLogoFullScreenAssetPath(id);
    // Kept by id, so the order on screen is that of organizationList_, not that in which the loads
    // finish.
    const auto keep = [this, id](engine::Texture* texture, engine::Texture* alpha) {
      pictures_[id] = {texture, alpha};
    };
    LoadSupportUtility::LoadTexture(*loader_, path, AssetLoadFlag::ReferenceReserve | AssetLoadFlag::LoadAllAssets,
                                    {this, keep});
  }
}

void DownloadScreen::TakeBar() {
  const engine::Ref<DownloadBar> bar = Bar();
  if (!bar) return;
  // Noted before the bar changes its parent, because ResetBarPos needs the place that it had on
  // its own canvas.
  gaugeDefaultPos_ = bar->Object().Position();
  bar->Object().SetParent(t_GaugePos.Get(), KeepPlacement::Local);
  if (auto* rect = bar->Get<engine::RectTransform>()) engine::Stretch(*rect);
  bar->SetBaseRectTransformPos(engine::Vector3(0));
}

void DownloadScreen::ResetBarPos() {
  const engine::Ref<DownloadBar> bar = Bar();
  const engine::Ref<UIManager> ui = UIManager::instance();
  if (bar && ui && ui->downloadBarCanvas.gameObject) {
    bar->Object().SetParent(ui->downloadBarCanvas.gameObject.Get(), KeepPlacement::Local);
    bar->Object().SetPosition(gaugeDefaultPos_);
  }
  pictures_.clear();
}

// In the middle of the canvas, whatever it lies in here, and large enough to cover it.
void DownloadScreen::FitImage() {
  SceneObject& image = img_PMC->Object();
  SceneObject* parent = image.Parent();
  // Zero position and size delta are meant relative to this object's parent, so the image hangs
  // there while they are set. Going back with World keeps that placement under the old parent, and
  // index 0 puts the image behind its siblings.
  image.SetParent(Object().Parent(), KeepPlacement::World);
  if (auto* rect = image.Get<engine::RectTransform>()) {
    rect->SetAnchoredPosition(engine::Vector2(0));
    rect->SetSizeDelta(engine::Vector2(0));
  }
  image.SetParent(parent, KeepPlacement::World);
  image.SetSiblingIndex(0);
  OnSafeAreaChanged();
}

void DownloadScreen::OnSafeAreaChanged() {
  img_PMC->Object().SetLocalScale(UIUtility::ScaleOfWidePicture());
}

void DownloadScreen::SetPMC() {
  const int count = int(organizationList_.size());
  if (count == 0) return;
  // Turn moves by one, so one correction is enough: of 3 pictures, Next at 2 gives 3 and becomes
  // 0, Prev at 0 gives -1 and becomes 2.
  if (curIndex_ >= count) curIndex_ = 0;
  if (curIndex_ < 0) curIndex_ = count - 1;
  const auto picture = pictures_.find(organizationList_[size_t(curIndex_)]);
  // Without a picture for this id the one before stays on view, though curIndex_ has moved on.
  if (picture == pictures_.end()) return;
  img_PMC->SetTexture(picture->second.texture.Get());
  img_PMC->SetAlphaTexture(picture->second.alpha.Get());
  img_PMC->Object().SetActive(true);
}

void DownloadScreen::OnFrame() {
  if (!isInit_) return;
  timer_ += engine::Clock::Current().FrameTime();
  if (timer_ > switchTime) Next();
}

void DownloadScreen::Turn(int step) {
  // The timer isn't reset here, so a turn that was due is tried again in the next frame.
  if (loader_->isLoading()) return;
  timer_ = 0;
  curIndex_ += step;
  SetPMC();
}

void DownloadScreen::OnFlick(const InputArea::EventData& touch) {
  // Sideways movement must outweigh the vertical: (-30, 10) goes on to the next picture, (10, -10)
  // is a tie and does nothing.
  if (!isInit_ || std::abs(touch.flickVector.x) <= std::abs(touch.flickVector.y)) return;
  Turn(touch.flickVector.x < 0 ? 1 : -1);
}

void DownloadScreen::OnReceive(PageEvent& ev) {
  if (ev.name == "Next") Next();
  if (ev.name == "Prev") Prev();
  if (ev.name == "DrawNotice") DrawNotice();
}

void DownloadScreen::DrawNotice() {
  // Stays set until the website's callback clears it, so a second press can't open the news twice.
  if (isLoadNotice_) return;
  isLoadNotice_ = true;
  Utility::ShowWebsite(OutGameSettings::Current().news, {this, [this] { isLoadNotice_ = false; }},
                       {.is_download_menu = true});
}

void DownloadScreen::OnTeardown() {
  blocker_.GiveBack();
  if (const engine::Ref<DownloadBar> bar = Bar()) bar->ResetBaseRectTransformPos();
}
