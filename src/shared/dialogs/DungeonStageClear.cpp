/*
 * Reveals a prize in one of two ways: Play opens a box with a normal or a rare look,
 * PlayPointGacha runs one of three motions found in OnCreated. Both start a one-shot effect beside
 * the motion and hand the caller's callback to the motion, not to the effect. Preload asks for all
 * five effects ahead of time.
 */
#include "shared/dialogs/DungeonStageClear.h"

#include "engine/ui/RectTransform.h"
#include "settings/OutGameSettings.h"
#include "stage/effect/EffectManagerEx.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/root/UIManager.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(DungeonStageClear, twn_Anime, img_Box00, img_Box01, itemNormalClose, itemNormalOpen, itemRareClose,
                 itemRareOpen)

void DungeonStageClear::OnCreated() {
  twn_PointGachaNormal_ = TweenGroup::Find(&Object(), "PointGacha_Normal");
  twn_PointGachaRare_ = TweenGroup::Find(&Object(), "PointGacha_Rare");
  twn_PointGachaSuperRare_ = TweenGroup::Find(&Object(), "PointGacha_SRare");
  for (const auto& group : {twn_PointGachaNormal_, twn_PointGachaRare_, twn_PointGachaSuperRare_}) {
    // Each of the three may be missing from the object.
    if (group) group->ResetTweens();
  }
}

void DungeonStageClear::Preload() {
  // Without an effect manager nothing is loaded ahead, and the box can still be played.
  if (!EffectManager::isValid()) return;
  const DungeonSetting& box = OutGameSettings::Current().dungeon;
  const UISettings& points = OutGameSettings::Current().uiSettings;
  for (const std::string* name :
       {&box.sategeClearEffectRare, &box.sategeClearEffect, &points.eventPointGachaEffectNormal,
        &points.eventPointGachaEffectRare, &points.eventPointGachaEffectSRare}) {
    EffectManager::instance()->LoadAhead(*name);
  }
}

bool DungeonStageClear::isPlaying() const {
  return twn_Anime->isPlaying();
}

void DungeonStageClear::Play(Rarity rarity, const Done& on_complete) {
  // Only R counts as rare here: Sr opens the normal box.
  const bool isRare = rarity == Rarity::R;
  img_Box00->SetSprite((isRare ? itemRareClose : itemNormalClose).Get());
  img_Box01->SetSprite((isRare ? itemRareOpen : itemNormalOpen).Get());
  const DungeonSetting& settings = OutGameSettings::Current().dungeon;
  PlayEffect(isRare ? settings.sategeClearEffectRare : settings.sategeClearEffect);
  // Back to the beginning, so that a box opened before can open again.
  twn_Anime->ResetTweens();
  twn_Anime->PlayTweens(on_complete);
}

void DungeonStageClear::PlayPointGacha(Rarity rarity, const Done& on_complete) {
  const UISettings& settings = OutGameSettings::Current().uiSettings;
  // Motion and effect are chosen as a pair. An Sr whose own motion is missing gets the normal
  // motion with the normal effect, not those of R.
  engine::Ref<TweenGroup> group = twn_PointGachaNormal_;
  const std::string* effect = &settings.eventPointGachaEffectNormal;
  if (rarity == Rarity::R && twn_PointGachaRare_) {
    group = twn_PointGachaRare_;
    effect = &settings.eventPointGachaEffectRare;
  } else if (rarity == Rarity::Sr && twn_PointGachaSuperRare_) {
    group = twn_PointGachaSuperRare_;
    effect = &settings.eventPointGachaEffectSRare;
  }
  PlayEffect(*effect);
  // With no motion to wait for, the callback runs at once, so the caller doesn't wait forever.
  if (!group) return on_complete();
  group->ResetTweens();
  group->PlayTweens(on_complete);
}

void DungeonStageClear::PlayEffect(const std::string& name) {
  const auto ui = UIManager::instance();
  const auto effects = EffectManagerEx::instance();
  // The effect is an extra: where it can't be shown, the motion and its callback go on without it.
  if (!ui || !effects) return;
  effects->PlayOneShot2D(Object().Position(), name, ui->frontEffectCanvas, Get<engine::RectTransform>());
}
