/*
 * Shows the full picture of a card in two layers: the card itself, and an effect drawn over it
 * with its own material. The Set overloads narrow down to the last one, which stores what is
 * wanted and loads nothing; Load turns that into asset paths and asks for the textures. The
 * answers arrive in LoadLayer's callback, which fills the images, counts down and reports when the
 * last layer is there.
 */
#include "shared/icons/CardFullImage.h"

#include "assets/load/AssetLoader.h"
#include "assets/load/LoadSupportUtility.h"
#include "cards/CardUtility.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/info/ICardInfo.h"
#include "settings/OutGameSettings.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/root/UIUtility.h"

COMPONENT_FIELDS(CardFullImage, img_Image, img_Effect)

void CardFullImage::Initialize() {
  imageId = 0;
  isLimitBreakMax = false;
  isShowSREffect = false;
  effectMaterial.clear();
  lastImagePath_.clear();
  loadCount_ = 0;
  // Answers still on their way carry the older number and are dropped, so they can't refill the
  // images that Clear empties next.
  loads_++;
  Clear();
}

void CardFullImage::Clear() {
  for (const auto* image : {&img_Image, &img_Effect}) {
    if (!*image) continue;
    (*image)->SetTexture(nullptr);
    (*image)->SetAlphaTexture(nullptr);
  }
}

void CardFullImage::Set(const ICardIllustInfo& illustInfo, bool is_limit_break_change, bool is_valid_sheader,
                        bool is_draw_effect) {
  // The flags are turned into values that pass or fail the same tests as a real card: isEffect
  // counts as all limits broken, otherwise 0 are.
  Set(illustInfo.imageId, illustInfo.isSpecial ? Rarity::Sr : Rarity::None,
      illustInfo.isEffect ? GrowLimitBreakCardEx::GetMaxLimitBreak() : 0, is_limit_break_change,
      is_valid_sheader ? illustInfo.effectMaterial : "", is_draw_effect);
}

void CardFullImage::Set(int32_t image_id, Rarity rarity, int32_t limit_break_count, bool is_limit_break_change,
                        const std::string& material_name, bool is_draw_effect) {
  Set(image_id, CardUtility::IsLimitBreakMax(limit_break_count),
      is_draw_effect && CardUtility::IsShowSREffect(rarity, limit_break_count), is_limit_break_change, material_name);
}

void CardFullImage::Set(int32_t image_id, bool limit_break_max, bool is_show_sreffect, bool /*is_limit_break_change*/,
                        const std::string& material_name) {
  // loader_ stays empty until a Load has needed it. Initialize must come before the fields are
  // stored, since it resets them.
  if (!loader_) Initialize();
  effectMaterial = material_name;
  imageId = image_id;
  isLimitBreakMax = limit_break_max;
  isShowSREffect = is_show_sreffect;
  // The effect is only hidden here. FinishEffect shows it, once its texture and material are in
  // place.
  if (!isShowSREffect) img_Effect->Object().SetActive(false);
}

void CardFullImage::CoverScreen() {
  coversScreen_ = true;
  Object().SetLocalScale(UIUtility::ScaleOfWidePicture());
}

AssetLoader& CardFullImage::loader() {
  if (!loader_) loader_ = &Object().GetOrAdd<AssetLoader>();
  return *loader_;
}

void CardFullImage::Load(const engine::Callback<void()>& on_complete) {
  const AssetPath path = LoadSupportUtility::GetCardFullAssetPath(imageId, isLimitBreakMax);
  if (lastImagePath_ == path.ToString()) return on_complete();
  lastImagePath_ = path.ToString();
  loader().ReleaseAllAssetLoadObjects();
  loads_++;
  // Both layers are counted before the first is asked for. With 2, one answer leaves 1 and only
  // the second reaches 0, in whichever order they come.
  loadCount_ = isShowSREffect ? 2 : 1;
  LoadLayer(path, img_Image, on_complete);
  if (isShowSREffect) LoadLayer(LoadSupportUtility::GetCardFullEffectAssetPath(imageId), img_Effect, on_complete);
}

void CardFullImage::LoadLayer(const AssetPath& path, engine::Ref<SplitAlphaRawImage> image,
                              const engine::Callback<void()>& onShown) {
  LoadSupportUtility::LoadTexture(loader(), path, true,
                                  {this, [=, this, load = loads_](engine::Texture* texture, engine::Texture* alpha) {
                                     // An answer to an earlier Load must not lower the count,
                                     // which now belongs to the newer one.
                                     if (load != loads_) return;
                                     loadCount_--;
                                     if (image) {
                                       image->SetTexture(texture);
                                       image->SetAlphaTexture(alpha);
                                     }
                                     if (image == img_Effect) FinishEffect();
                                     if (loadCount_ == 0) onShown();
                                   }});
}

void CardFullImage::FinishEffect() {
  img_Effect->SetMaterial(OutGameSettings::Current().materials.GetCardEffectMaterial(effectMaterial));
  // A Set may have come since the request, so the flag is read now and not when the loading began.
  img_Effect->Object().SetActive(isShowSREffect);
}
