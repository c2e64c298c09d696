/*
 * Draws the back screen into a texture with a camera of its own, shows that as a still and fades
 * it out, with a flash on request. A change calls TakeStill first, alters the screen beneath, and
 * then calls FadeOut and Flash. OnFrame drives both tweens, whose callbacks set the opacity and
 * finally hide the images. The texture lives from TakeStill until HideStill or the next still.
 */
#include "shared/backgrounds/BackGroundFader.h"

#include "core/math/Curves.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "shared/backgrounds/BackGroundScreen.h"
#include "ui/root/Bokeh.h"
#include "ui/root/UIManager.h"

using engine::Camera;
using engine::Canvas;
using engine::SceneObject;

namespace {

// Puts a canvas before another camera, also while something covers it.
class LentCanvas {
 public:
  LentCanvas(Canvas& canvas, Camera& camera)
      : canvas_(canvas), camera_(canvas.GetCamera()), isEnabled_(canvas.IsEnabled()) {
    canvas.SetEnabled(true);
    canvas.SetCamera(&camera);
  }
  // Runs at the end of the scope even when rendering throws, so the canvas can't stay with the
  // borrowed camera.
  ~LentCanvas() {
    canvas_.SetCamera(camera_);
    canvas_.SetEnabled(isEnabled_);
  }
  LentCanvas(const LentCanvas&) = delete;
  LentCanvas& operator=(const LentCanvas&) = delete;

 private:
  Canvas& canvas_;
  Camera* camera_;
  bool isEnabled_;
};

// The ring of a touch, and whatever else flies above the pages, is no part of the picture behind them.
class HiddenFrontEffects {
 public:
  explicit HiddenFrontEffects(const UIManager* ui) {
    // Without a UIManager canvas_ stays null, and the destructor has nothing to put back.
    if (!ui) return;
    canvas_ = ui->frontEffectCanvas.gameObject;
    layer_ = canvas_->Layer();
    constexpr int ofTheStage = 0; // which no camera of the pages draws
    canvas_->SetLayerDeep(ofTheStage);
  }
  ~HiddenFrontEffects() {
    if (canvas_) canvas_->SetLayerDeep(layer_);
  }
  HiddenFrontEffects(const HiddenFrontEffects&) = delete;
  HiddenFrontEffects& operator=(const HiddenFrontEffects&) = delete;

 private:
  engine::Ref<SceneObject> canvas_;
  int layer_ = 0;
};

void ShowAlpha(RawImageEx& image, float alpha) {
  image.SetTint({1, 1, 1, alpha});
}

} // namespace

void BackGroundFader::OnCreated() {
  const UISystemManager& ui = *UISystemManager::instance();
  bgCamera_ = &SceneObject::Create("UIBGCamera", &ui.uiCamera->Object()).Add<Camera>();
  // Stays off, since TakeStill calls Render itself.
  bgCamera_->SetEnabled(false);

  bgFaderImage_ = &BackGroundScreen::AddImage<RawImageEx>("Still", Object());
  flashMask_ = &BackGroundScreen::AddCover("FlashMask", Object()).Add<RectMask2DSoft>();
  flashMask_->left = flashMask_->top = flashMask_->bottom = 0;
  flashImage_ = &BackGroundScreen::AddImage<RawImageEx>("Flash", flashMask_->Object());
  // Comes last because it touches the images made above.
  Hide();
}

void BackGroundFader::OnFrame() {
  fade_.Update();
  flash_.Update();
}

void BackGroundFader::TakeStill(bool is_blurred) {
  // Otherwise a running flash would be drawn into the still.
  HideFlash();
  const engine::Vector2 size = UIUtility::realScreenSize();
  const auto taken = engine::RenderTexture::Temporary(int(size.x), int(size.y));
  const UISystemManager& ui = *UISystemManager::instance();
  // Copied anew for each still, to follow the camera of the pages. The clear mode and target must
  // be set afterwards, or the copy would overwrite them.
  engine::CopyFields(*ui.uiCamera, *bgCamera_);
  bgCamera_->clear = engine::CameraClear::Color;
  bgCamera_->target = taken.get();
  {
    Bokeh blur(*bgCamera_, taken.get(), UIMaterials::Get(UIMaterials::Type::Bokeh, false, UIMaterials::Type::Default));
    if (is_blurred) blur.SetRate(1);
    const HiddenFrontEffects hidden(UISystemManager::instance()->As<UIManager>());
    // The fader's own canvas is drawn too, so a still that is half faded goes into the new one and
    // the picture doesn't jump. Both canvases return to their cameras when the block ends.
    const LentCanvas back(*ui.backScreenCanvas.canvas, *bgCamera_), own(*Get<Canvas>(), *bgCamera_);
    bgCamera_->Render();
  }
  fade_.Stop();
  // This may release the older texture, so it has to wait until the render above has drawn it.
  bgScreenRenderTexture_ = taken;
  bgFaderImage_->SetTexture(taken.get());
  bgFaderImage_->Object().SetActive(true);
  // An earlier fade may have left the image nearly transparent.
  ShowAlpha(*bgFaderImage_, 1);
}

void BackGroundFader::FadeOut(float time) {
  if (time <= 0) return HideStill();
  fade_.Play(1, 0, time, 0, &Curves::easeIn(), {this, &BackGroundFader::HideStill},
             {this, [this] { ShowAlpha(*bgFaderImage_, fade_.value.x); }});
}

void BackGroundFader::Flash(BackGroundFadeType type) {
  if (type == BackGroundFadeType::Normal) return;
  // The left one lies over what a masked background shows.
  const bool isLeft = type == BackGroundFadeType::LeftFlash;
  auto& area = *flashMask_->Get<engine::RectTransform>();
  // The left flash ends where the mask's right part begins: were the offset rate 0.25, the anchor
  // would be at 0.75. Its soft edge grows with the width of the screen.
  area.SetAnchorMax({isLeft ? 1 - BackGroundScreen::maskRightOffsetRate : 1, 1});
  flashMask_->right = isLeft ? Get<engine::RectTransform>()->Size().x * BackGroundScreen::maskRightBorderRate : 0;
  flashMask_->Object().SetActive(true);
  constexpr float brightness = 0.8f, time = 0.5f;
  flash_.Play(brightness, 0, time, 0, &Curves::easeOut(), {this, &BackGroundFader::HideFlash},
              {this, [this] { ShowAlpha(*flashImage_, flash_.value.x); }});
}

void BackGroundFader::HideStill() {
  fade_.Stop();
  bgFaderImage_->Object().SetActive(false);
  // The image lets go of the texture before the last owner here does.
  bgFaderImage_->SetTexture(nullptr);
  bgScreenRenderTexture_.reset();
}

void BackGroundFader::HideFlash() {
  flash_.Stop();
  flashMask_->Object().SetActive(false);
}

void BackGroundFader::Hide() {
  HideStill();
  HideFlash();
}
