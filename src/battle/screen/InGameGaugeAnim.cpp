/*
 * Moves a gauge's two images to a new rate through one motion, "Anime", whose first two tweens get
 * new targets and ends at each Play. OnCreated looks the motion up, and without a fitting one
 * canPlay stays false, so callers have to ask before Play. InGameGaugeImage sets a gauge at once,
 * without a motion.
 */
#include "battle/screen/InGameGaugeAnim.h"

#include <algorithm>

#include "battle/screen/BattleMotions.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "settings/FeatureSettings.h"

COMPONENT_FIELDS(InGameGaugeAnim, img_GaugeMain, img_GaugePreview, colorDamage, colorHeal)

namespace {

void Aim(TweenAction& tween, engine::Image& gauge, float from, float to) {
  tween.targetObject = &gauge;
  tween.from = from;
  tween.to = to;
}

} // namespace

void InGameGaugeAnim::OnCreated() {
  TweenGroup* found = BattleMotions::Find(&Object(), "Anime");
  if (!found || !img_GaugeMain || !img_GaugePreview || found->tweenArray.size() < 2) return;
  const auto fills = [&](size_t i) { return found->tweenArray[i].actionType() == TweenActionType::UIImageFillAmount; };
  if (fills(0) && fills(1)) motion_ = found;
}

void InGameGaugeAnim::Play(float rate) {
  const bool isMainCurrent = FeatureEx::IsFix(Feature::Type::InGameGaugeDirection);
  const float current = (isMainCurrent ? img_GaugeMain : img_GaugePreview)->FillAmount();
  // A running motion may just be passing this rate on its way elsewhere, so an equal rate is
  // skipped only at rest.
  if (rate == current && !BattleMotions::IsPlaying(motion_)) return;
  const bool isFalling = rate < current;
  motion_->StopTweens();
  // The two images swap tweens with the direction. From 0.8 to 0.5 the main image takes tween 0
  // and the preview tween 1; from 0.5 to 0.8 it is the other way round.
  Aim(motion_->tweenArray[isFalling ? 0 : 1], *img_GaugeMain, isMainCurrent ? current : img_GaugeMain->FillAmount(),
      rate);
  Aim(motion_->tweenArray[isFalling ? 1 : 0], *img_GaugePreview, img_GaugePreview->FillAmount(), rate);
  BattleMotions::Play(motion_);
  img_GaugePreview->SetColor(isFalling ? colorDamage : colorHeal);
}

void InGameGaugeAnim::Stop() {
  BattleMotions::Stop(motion_);
}

void InGameGaugeImage::SetRate(engine::Image& image, float rate) {
  rate = std::clamp(rate, 0.0f, 1.0f);
  if (image.GetSprite() && image.Type() == engine::ImageType::Filled) return image.SetFillAmount(rate);
  auto* place = image.Get<engine::RectTransform>();
  // At 1 the right anchor meets the left one, and it moves left by what is missing: with the left
  // at 0, a rate of 0.25 gives -0.75.
  if (place) place->SetAnchorMax({rate + place->AnchorMin().x - 1, place->AnchorMax().y});
}
