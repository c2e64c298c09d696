/*
 * Handles the buttons for speed and auto play without keeping either choice. OnEvent passes a new
 * choice to the page of the battle, and the update methods read it back to set the pictures and
 * the speed. Initialize must have succeeded before those updates, since they use manager_
 * unchecked.
 */
#include "battle/screen/InGameConfigs.h"

#include <algorithm>

#include "battle/screen/InGameTop.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "engine/draw/Sprite.h"
#include "game/quests/AutoManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageEvent.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(InGameConfigs, btn_Speed, img_SpeedOverlay, btn_Auto, go_AutoLock, spr_Speed, spr_Auto,
                 spr_UpdateSpeedSprites, spr_AutoSprites, speedLimit)

bool InGameConfigs::Initialize(InGameManager& battle) {
  // One index picks both picture and time scale, so the lists must be equally long. On a mismatch
  // manager_ isn't set, and OnEvent then declines whatever comes.
  if (spr_UpdateSpeedSprites.size() != InGameSettings::Current().config.TimeScaleSpeed.size()) return false;
  manager_ = &battle;
  Object().SetActive(!battle.isSimulator());
  SetUsable(btn_Auto, !battle.isReplay());
  Show(go_AutoLock, battle.isReplay());
  if (AutoManager::isValid()) {
    repeatsCleared_ = AutoManager::instance()->onCleared.Connect({this, &InGameConfigs::OnRepeatsCleared});
  }
  return true;
}

void InGameConfigs::OnRepeatsCleared() {
  // Only a battle with other players takes its speed from whether it is being repeated.
  if (!manager_ || !manager_->pageTop || manager_->isSinglePlay()) return;
  OnUpdateMultiSpeed();
  manager_->pageTop->OnUpdateAuto(false);
}

int32_t InGameConfigs::NextSpeed(int32_t step, int32_t steps, int32_t limit) {
  // With 3 steps and a limit of 2 the choice goes 0, 1, 0; with a limit of 0 it goes 0, 1, 2, 0.
  // The outer max prevents a division by zero when there are no steps.
  return (step + 1) % std::max(limit > 0 ? std::min(limit, steps) : steps, 1);
}

bool InGameConfigs::OnEvent(PageEvent& ev) {
  InGameTop* page = manager_ ? manager_->pageTop.Get() : nullptr;
  if (!page) return false;
  if (ev.name == "Speed") {
    page->SetUpdateSpeed(NextSpeed(page->updateSpeed(), int32_t(spr_UpdateSpeedSprites.size()), speedLimit));
  } else if (ev.name == "Auto") {
    page->SetAuto(!page->isAuto(), true);
  } else {
    return false;
  }
  return true;
}

void InGameConfigs::OnUpdateUpdateSpeed() {
  const auto& scales = InGameSettings::Current().config.TimeScaleSpeed;
  const auto step = size_t(manager_->pageTop->updateSpeed());
  // This check covers the sprites as well, whose number Initialize compared. A negative step turns
  // into a huge one and stops here too.
  if (step >= scales.size()) return;
  SetSprite(spr_Speed, spr_UpdateSpeedSprites[step]);
  manager_->ChangeSpeed(scales[step]);
}

void InGameConfigs::OnUpdateAuto() {
  // A replay shows the picture for on, whatever the page says.
  const size_t shown = manager_->pageTop->isAuto() || manager_->isReplay() ? 1 : 0;
  if (shown < spr_AutoSprites.size()) SetSprite(spr_Auto, spr_AutoSprites[shown]);
}

void InGameConfigs::OnUpdateMultiSpeed() {
  const auto& config = InGameSettings::Current().config;
  Show(img_SpeedOverlay, manager_->isRealTime());
  SetUsable(btn_Speed, manager_->isTurn());
  const bool isRepeating = AutoManager::isValid() && AutoManager::instance()->isPlay();
  manager_->ChangeSpeed(isRepeating ? config.TimeScaleAutoPilot : config.TimeScaleMulti);
}
