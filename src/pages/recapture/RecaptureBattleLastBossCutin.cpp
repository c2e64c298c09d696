/*
 * Introduces the first place of type RaidLastBoss in the event's data. OnInitialize finds it and
 * fills the texts and the picture, then OnPageStart starts the animation, which runs beside the
 * handling of touches. The two meet in isSkipped_: OnEvent sets it, and Appear stops waiting when
 * it sees it.
 */
#include "pages/recapture/RecaptureBattleLastBossCutin.h"

#include <algorithm>

#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/methods/RecaptureBattle.h"
#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RecaptureBattleLastBossCutin, img_CharacterImageSprite, txt_BossNameText, txt_StageNameText,
                 twn_CutinAnim, clr_ElementColors)

namespace {

// Whether they still stand or not.
RecaptureBattleManager::Location FirstLastBoss() {
  const auto top = Recapture().topData;
  if (!top) return nullptr;
  const auto boss = std::ranges::find(top->locations, RecaptureBattleLocationType::RaidLastBoss,
                                      [](const auto& place) { return place.location_base.location_type; });
  // This pointer shares ownership of the whole top data while pointing at one place inside it, so
  // the place stays valid even if the manager takes new data.
  return boss != top->locations.end() ? RecaptureBattleManager::Location(top, &*boss) : nullptr;
}

} // namespace

engine::Task<> RecaptureBattleLastBossCutin::OnInitialize(PageEvent&) {
  location_ = FirstLastBoss();
  if (!location_) return {};
  const auto& enemies = location_->location_base.enemies;
  const auto card = enemies.empty() ? nullptr : BattleCardContainer::Find(enemies[0].battle_cardid);
  const auto element = size_t(card ? card->element : ElementType::None);
  SetText(txt_StageNameText, Words("recapture_battle", 40, location_->location_base.number));
  SetText(txt_BossNameText, card ? BattleCardContainerEx::shortName(*card) : Words("story_enemy_detail", 1));
  // An element without an entry in the list leaves the name in the colour it had.
  if (element < clr_ElementColors.size()) txt_BossNameText->SetColor(clr_ElementColors[element]);
  Show(img_CharacterImageSprite, card != nullptr);
  if (card) ShowPicture(img_CharacterImageSprite, LoadSupportUtility::GetCardCutinImageAssetPath(card->imageid));
  return {};
}

void RecaptureBattleLastBossCutin::OnPageStart() {
  StartTask(Appear());
}

engine::Task<> RecaptureBattleLastBossCutin::Appear() {
  constexpr float sight = 3.95f; // seconds
  twn_CutinAnim->PlayTweens();
  // Waits frame by frame so that a skip is noticed at the next one. The effect follows in either
  // case, after the full 3.95 seconds or early.
  for (float passed = 0; passed < sight && !isSkipped_; passed += engine::Clock::Current().FrameTime()) {
    co_await engine::NextFrame();
  }
  co_await PlayFrontEffect(std::string(EFFECT_NAME), &Object());
}

// The first touch shows everything at once.
bool RecaptureBattleLastBossCutin::OnEvent(PageEvent& ev) {
  // While the animation runs, any event is used up here, even "[STAGE]", so leaving for the map
  // takes another touch.
  if (twn_CutinAnim->isUnderWay()) {
    twn_CutinAnim->FinishImmediate();
    return isSkipped_ = true;
  }
  if (ev.name != "[STAGE]") return Page::OnEvent(ev);
  // Stored before going back, so the choice is already made when the map returns.
  if (location_) Recapture().selectStageNo = location_->location_base.number;
  RecaptureBattleManager::BackToMap("Focus");
  return true;
}
