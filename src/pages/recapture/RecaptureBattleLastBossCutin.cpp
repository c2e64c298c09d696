#include "pages/recapture/RecaptureBattleLastBossCutin.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/methods/RecaptureBattle.h"
#include "shared/icons/WidgetPictures.h"
#include "stage/effect/EffectManagerEx.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/root/UIManager.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RecaptureBattleLastBossCutin, img_CharacterImageSprite, txt_BossNameText, txt_StageNameText,
                 twn_CutinAnim, clr_ElementColors)

engine::Task<> RecaptureBattleLastBossCutin::OnInitialize(PageEvent& ev) {
  if (const auto& top = Recapture().topData) {
    const auto boss = std::ranges::find(top->locations, RecaptureBattleLocationType::RaidLastBoss,
                                        [](const auto& place) { return place.location_base.location_type; });
    if (boss != top->locations.end()) location_ = {top, &*boss};
  }
  if (location_ && !location_->location_base.enemies.empty()) {
    const proto::EnemyInfo& boss = location_->location_base.enemies[0];
    const auto card = BattleCardContainer::Find(boss.battle_cardid);
    const auto element = size_t(card ? card->element : ElementType::None);
    SetText(txt_StageNameText, Words("recapture_battle", 40, location_->location_base.number));
    SetText(txt_BossNameText, card ? BattleCardContainerEx::shortName(*card) : Words("story_enemy_detail", 1));
    if (txt_BossNameText && element < clr_ElementColors.size()) txt_BossNameText->SetColor(clr_ElementColors[element]);
    if (img_CharacterImageSprite) {
      LoadSupportUtility::LoadSprite(img_CharacterImageSprite->Object().GetOrAdd<SingleAssetLoader>(),
                                     *img_CharacterImageSprite,
                                     LoadSupportUtility::GetCardAlphaImageAssetPath(boss.imageid), true, nullptr, false);
    }
  }
  return Page::OnInitialize(ev);
}

void RecaptureBattleLastBossCutin::OnPageStart() {
  StartTask(Appear());
}

engine::Task<> RecaptureBattleLastBossCutin::Appear() {
  if (twn_CutinAnim) twn_CutinAnim->PlayTweens();
  co_await engine::Until([this] { return !twn_CutinAnim || !twn_CutinAnim->isUnderWay(); });
  const auto effects = EffectManagerEx::instance();
  const auto ui = UIManager::instance();
  if (effects && ui) {
    effects->PlayOneShot2D(engine::Vector3(0), std::string(EFFECT_NAME), ui->frontEffectCanvas,
                           Object().Get<engine::RectTransform>());
  }
}

// The first touch shows everything at once.
bool RecaptureBattleLastBossCutin::OnEvent(PageEvent& ev) {
  if (twn_CutinAnim && twn_CutinAnim->isUnderWay()) return twn_CutinAnim->FinishImmediate(), true;
  if (ev.name == "[STAGE]" && location_) Recapture().selectStageNo = location_->location_base.number;
  return Page::OnEvent(ev);
}
