/*
 * Builds the layers of pictures behind the pages and switches them. OnCreated makes the widgets,
 * which the setters and FitSize then work on. SetBGImage and SetEffectImage share one mask and one
 * default picture, so the later call decides both. FitSize lays out scale and mask again when the
 * screen changes its size.
 */
#include "shared/backgrounds/BackGroundScreen.h"

#include "engine/draw/Shader.h"
#include "settings/GlobalSettings.h"
#include "ui/root/UIManager.h"

using engine::RectTransform;
using engine::SceneObject;
using engine::Texture;

SceneObject& BackGroundScreen::AddCover(std::string_view name, SceneObject& parent) {
  SceneObject& object = SceneObject::Create(name, &parent);
  object.SetLayer(parent.Layer());
  engine::Stretch(object.Add<RectTransform>());
  return object;
}

void BackGroundScreen::OnCreated() {
  rt_BackScreen = &AddCover("BackScreen", Object());
  rt_BackScreenNonScale = &AddCover("BackScreenNonScale", Object());
  img_DefaultBG = &AddImage<RawImageEx>("DefaultBG", *rt_BackScreen);

  cmp_BGMask_ = &AddCover("BGMask", *rt_BackScreen).Add<RectMask2DSoft>();
  cmp_BGMask_->left = cmp_BGMask_->top = cmp_BGMask_->bottom = 0;
  SceneObject& masked = AddCover("BGMaskRecv", cmp_BGMask_->Object());
  rt_BGMaskRecv_ = masked.Get<RectTransform>();
  img_BGImage = &AddImage<RawImageEx>("BGImage", masked);
  img_Effect = &AddImage<SplitAlphaRawImage>("Effect", masked);
  img_BGMovie = &AddImage<RawImageEx>("BGMovie", masked);
  img_CardCutinImage = &AddImage<SplitAlphaImage>("CardCutin", masked);
  img_CardCutinImage->SetPreserveAspect(true);
  Reset(nullptr);
}

void BackGroundScreen::Reset(Texture* default_texture) {
  img_DefaultBG->SetTexture(default_texture);
  img_DefaultBG->SetColor(default_texture ? engine::Color::White : UIManager::ClearColor);
  img_BGMovie->Object().SetActive(false);
  SetEffectImage(false, nullptr, nullptr);
  SetCardCutin(nullptr, nullptr);
  SetBGImage(false, nullptr, BackGroundProcessType::Default);
  FitSize();
}

void BackGroundScreen::SetBGImage(bool is_mask, Texture* tex, BackGroundProcessType process_type) {
  SetMask(is_mask);
  // A masked picture leaves the right of the screen open, so the default one must show behind it
  // too.
  ShowDefault(!tex || is_mask);
  img_BGImage->SetTexture(tex);
  img_BGImage->Object().SetActive(tex != nullptr);
  SetShader(process_type);
}

void BackGroundScreen::SetEffectImage(bool is_mask, Texture* tex, Texture* alpha) {
  SetMask(is_mask);
  ShowDefault(!tex || is_mask);
  img_Effect->SetTexture(tex);
  img_Effect->SetAlphaTexture(alpha);
  img_Effect->Object().SetActive(tex != nullptr);
}

void BackGroundScreen::SetCardCutin(engine::Sprite* sprite, Texture* alpha) {
  img_CardCutinImage->SetSpriteData({sprite, alpha});
  img_CardCutinImage->Object().SetActive(sprite != nullptr);
}

void BackGroundScreen::SetShader(BackGroundProcessType process_type) {
  // The image lets go of the old material before that is destroyed, so that it keeps no pointer to
  // it.
  img_BGImage->SetMaterial(nullptr);
  bgImageMaterial_.reset();
  const auto index = size_t(process_type);
  if (process_type == BackGroundProcessType::Default) return;
  const auto& shaders = GlobalSettings::Current().background.processShaders;
  // The type is the index: ColorInversion reads entry 1. A type without an entry leaves the
  // picture without a material.
  engine::Shader* shader = index < shaders.size() ? engine::Shader::Find(shaders[index]) : nullptr;
  if (!shader || !shader->IsSupported()) return;
  bgImageMaterial_ = std::make_unique<engine::Material>(shader);
  img_BGImage->SetMaterial(bgImageMaterial_.get());
}

void BackGroundScreen::PlaceMovie(bool is_leftshift) {
  // Dividing by the scale makes the shift a quarter of the real screen: at 1600 and scale 1.25,
  // width is 1280 and the shift 320, which is drawn as 400.
  const float width = Get<RectTransform>()->Size().x / rt_BackScreen->LocalScale().x;
  img_BGMovie->Get<RectTransform>()->SetAnchoredPosition({is_leftshift ? -0.25f * width : 0, 0});
}

void BackGroundScreen::FitSize() {
  if (!rt_BGMaskRecv_) return;
  const engine::Vector3 scale = UIUtility::ScaleOfWidePicture();
  rt_BackScreen->SetLocalScale(scale);
  const float width = Get<RectTransform>()->Size().x / scale.x; // of the screen, in units of the pictures
  // The scaled root juts out by (scale - 1) / 2 of the screen on either side, which is added to
  // the share left open. With 1600 and scale 1.25, cut is 1280 * 0.505 = 646.4, drawn as 808; less
  // the 200 outside the screen, 608 stay open, or 38%.
  const float cut = width * (maskRightOffsetRate + (scale.x - 1) * 0.5f);
  cmp_BGMask_->Get<RectTransform>()->SetOffsetMax({-cut, 0});
  // Undoes the cut for the pictures inside, which would otherwise shrink with the mask.
  rt_BGMaskRecv_->SetOffsetMax({cut, 0});
  cmp_BGMask_->right = width * maskRightBorderRate;
}
