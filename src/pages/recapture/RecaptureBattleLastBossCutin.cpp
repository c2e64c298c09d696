#include "pages/recapture/RecaptureBattleLastBossCutin.h"

#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RecaptureBattleLastBossCutin, img_CharacterImageSprite, txt_BossNameText, txt_StageNameText,
                 twn_CutinAnim, clr_ElementColors)

engine::Task<> RecaptureBattleLastBossCutin::OnInitialize(PageEvent&) {
  location_ = Recapture().GetLastBoss();
  const proto::EnemyInfo* boss = location_ ? RecaptureBattleLocationInfoEx::GetBoss(*location_) : nullptr;
  if (boss) {
    const auto card = BattleCardContainer::Find(boss->battle_cardid);
    const auto element = size_t(card ? card->element : ElementType::None);
    SetText(txt_StageNameText, Words("recapture_battle", 40, location_->location_base.number));
    SetText(txt_BossNameText, card ? BattleCardContainerEx::shortName(*card) : Words("story_enemy_detail", 1));
    if (txt_BossNameText && element < clr_ElementColors.size()) txt_BossNameText->SetColor(clr_ElementColors[element]);
  }
  if (boss && img_CharacterImageSprite) {
    ShowPicture(img_CharacterImageSprite, LoadSupportUtility::GetCardAlphaImageAssetPath(boss->imageid));
  }
  return {};
}

void RecaptureBattleLastBossCutin::OnPageStart() {
  StartTask(Appear());
}

engine::Task<> RecaptureBattleLastBossCutin::Appear() {
  co_await PlayToEnd(twn_CutinAnim);
  co_await PlayFrontEffect(std::string(EFFECT_NAME), &Object());
}

// The first touch shows everything at once.
bool RecaptureBattleLastBossCutin::OnEvent(PageEvent& ev) {
  if (twn_CutinAnim && twn_CutinAnim->isUnderWay()) return twn_CutinAnim->FinishImmediate(), true;
  if (ev.name != "[STAGE]") return Page::OnEvent(ev);
  if (location_) Recapture().selectStageNo = location_->location_base.number;
  RecaptureBattleManager::BackToMap("Focus");
  return true;
}
