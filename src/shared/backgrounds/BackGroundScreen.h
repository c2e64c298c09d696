#pragma once

#include <memory>

#include "engine/draw/Material.h"
#include "engine/ui/widgets/Stretch.h"
#include "ui/images/RectMask2DSoft.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/root/UIUtility.h"

// How a background picture is drawn; GlobalSettings::Background names the shader of each.
enum class BackGroundProcessType : int32_t { Default, ColorInversion };

// The widgets behind the pages, for the background manager, which puts them on the back-screen canvas. Pictures of 16:9
// cover a screen of any shape.
class BackGroundScreen : public engine::Component {
 public:
  // The right part of the screen that a masked background leaves to the default picture, and the width over which it
  // fades out there, as shares of the screen's width.
  static constexpr float maskRightOffsetRate = 0.38f;
  static constexpr float maskRightBorderRate = 0.4f;

  engine::Ref<RawImageEx> img_DefaultBG; // below all others
  engine::Ref<RawImageEx> img_BGImage;
  engine::Ref<SplitAlphaRawImage> img_Effect;
  engine::Ref<RawImageEx> img_BGMovie;
  engine::Ref<SplitAlphaImage> img_CardCutinImage;
  engine::Ref<engine::SceneObject> rt_BackScreen;         // with the pictures, as large as their shape needs
  engine::Ref<engine::SceneObject> rt_BackScreenNonScale; // for templates, which fit themselves

  // The default picture alone; without a texture it is plain.
  void Reset(engine::Texture* default_texture);
  void SetMask(bool is_mask) { cmp_BGMask_->SetEnabled(is_mask); }
  bool IsMasked() const { return cmp_BGMask_->IsEnabled(); }
  void SetBGImage(bool is_mask, engine::Texture* tex, BackGroundProcessType process_type);
  void SetEffectImage(bool is_mask, engine::Texture* tex, engine::Texture* alpha);
  void SetCardCutin(engine::Sprite* sprite, engine::Texture* alpha);
  // To the left, beside what stands on the right of a page.
  void PlaceMovie(bool is_leftshift);

  void OnCreated() override;
  void OnRectSizeChanged() override { FitSize(); }

  // A widget that covers all of its parent and takes no touches.
  template <class Image>
  static Image& AddImage(std::string_view name, engine::SceneObject& parent) {
    auto& image = AddCover(name, parent).Add<Image>();
    image.raycastTarget = false;
    return image;
  }
  static engine::SceneObject& AddCover(std::string_view name, engine::SceneObject& parent);

  COMPONENT(BackGroundScreen, Component)

 private:
  void FitSize();
  void ShowDefault(bool is_shown) { img_DefaultBG->SetEnabled(is_shown); }
  void SetShader(BackGroundProcessType process_type);

  engine::Ref<RectMask2DSoft> cmp_BGMask_;
  engine::Ref<engine::RectTransform> rt_BGMaskRecv_; // keeps the pictures in place while the mask is narrower
  std::unique_ptr<engine::Material> bgImageMaterial_;
};
