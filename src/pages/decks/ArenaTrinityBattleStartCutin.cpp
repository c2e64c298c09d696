/*
 * Introduces both sides in the three-team arena with one title each, reusing the base class's
 * ShowArena and IsLoading. Setup fills the widgets, and Play starts the effect and both motions
 * once loading is over.
 */
#include "pages/decks/ArenaTrinityBattleStartCutin.h"

#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/UserTitleIcon.h"
#include "stage/effect/EffectManager.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(ArenaTrinityBattleStartCutin, rt_EFAnchor, lnk_NickNames)

namespace {

const std::string versusEffect = "ef_ui_01100_001_000_00";

} // namespace

void ArenaTrinityBattleStartCutin::Setup() {
  // Wraps the single title widget of a side in a list, as ShowArena expects; a missing widget
  // gives an empty list.
  const auto titleOf = [this](size_t side) {
    return side < lnk_NickNames.size() ? Titles{lnk_NickNames[side]} : Titles();
  };
  ShowArena(titleOf(0), titleOf(1));
}

engine::Task<> ArenaTrinityBattleStartCutin::Play(engine::Callback<void()> on_complete,
                                                  engine::Callback<void()> on_next) {
  EffectManager::instance()->LoadAhead(versusEffect);
  co_await engine::Until([this] { return !IsLoading(); });
  StartTask(PlayFrontEffect(versusEffect, rt_EFAnchor));
  // The task ends right after starting the motions; only the callbacks tell when those are over.
  twn_Anime->PlayTweens(on_complete);
  twn_Next->PlayTweens(on_next);
}
