/*
 * Dresses the marker of one place and plays its lock and jump tweens. SetUp hides the icons and
 * then shows those that the place calls for, so it can be called again when the state changes. It
 * also hides the lock and stops the jump, so a tween has to be started after SetUp, not before.
 */
#include "pages/recapture/RecaptureBattleResultObjectStage.h"

#include "data/tables/RecaptureTables.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/MultiShift.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RecaptureBattleResultObjectStage, img_CharacterIcon, img_CharacterIconOutLine, characterIconMultiShift,
                 img_Aura, img_SpotAreaIcon, twn_Lock, twn_Jump, txt_Rank, img_StageBase, spr_StageBases,
                 characterIconOutLineColor)

namespace {

void Load(const engine::Ref<ImageEx>& image, const AssetPath& path) {
  Show(image);
  ShowPicture(image, path);
}

} // namespace

void RecaptureBattleResultObjectStage::SetUp(const Place& place) {
  // Index into both spr_StageBases and characterIconOutLineColor. A taken place whose enemies can
  // be fought again counts as 1, like one not taken.
  const size_t state = place.is_recapture && !place.is_resmash ? 0 : 1;
  for (const auto& part : {img_CharacterIcon, img_CharacterIconOutLine, img_Aura, img_SpotAreaIcon}) Hide(part);
  Hide(twn_Lock);
  SetText(txt_Rank, Words("recapture_battle_result", 7, place.enemy_rank));
  const auto row = RecaptureBattleMapObjectContainerEx::Get(RecaptureBattleMapObjectContainer::instance(),
                                                            place.map_layoutid, place.number);
  // Without a row, or with a param2 of 0, the icon appears with the picture it already has.
  if (row && row->param2 != 0) {
    Load(img_SpotAreaIcon, LoadSupportUtility::GetSpotAreaIconPath(row->param2));
  } else {
    Show(img_SpotAreaIcon);
  }
  // A charaid of 0 means that no boss is known; the icons and the aura then stay hidden.
  const bool isBoss = place.type != RecaptureBattleLocationType::RaidEnemy && place.charaid >= 1;
  if (isBoss && characterIconMultiShift) {
    Show(img_Aura, place.type == RecaptureBattleLocationType::RaidLastBoss);
    if (state < characterIconOutLineColor.size()) {
      characterIconMultiShift->SetBaseColor(engine::Color32(characterIconOutLineColor[state]));
    }
    for (const auto& icon : {img_CharacterIcon, img_CharacterIconOutLine}) {
      Load(icon, LoadSupportUtility::GetSpotCharacterIconPath(place.charaid));
    }
  }
  if (state < spr_StageBases.size()) {
    for (const auto& base : img_StageBase) SetSprite(base, spr_StageBases[state]);
  }
  StopJumpTween();
}

void RecaptureBattleResultObjectStage::PlayLockTween() {
  Show(twn_Lock);
  twn_Lock->ResetTweens();
  twn_Lock->PlayTweens();
}

void RecaptureBattleResultObjectStage::PlayJumpTween() {
  // StopJumpTween leaves the group disabled, so it is enabled before it plays.
  twn_Jump->SetEnabled(true);
  twn_Jump->ResetTweens();
  twn_Jump->PlayTweens();
}

void RecaptureBattleResultObjectStage::StopJumpTween() {
  twn_Jump->ResetTweens();
  twn_Jump->StopTweens();
  twn_Jump->SetEnabled(false);
}
