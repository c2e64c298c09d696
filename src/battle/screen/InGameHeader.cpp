/*
 * Shows the wave and the time left, and shifts its group sideways in battles of several players.
 * Initialize has to run before OnInitializeAfter, which uses the manager without a check. Waves
 * are pushed in through OnUpdateWave, while OnFrame polls the time and writes it only when the
 * second changes.
 */
#include "battle/screen/InGameHeader.h"

#include <algorithm>

#include "battle/state/InGameManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(InGameHeader, txt_WaveNow, txt_WaveAll, txt_Time, go_Group, multiOffsetX)

void InGameHeader::Initialize(InGameManager& battle) {
  manager_ = &battle;
  shownSeconds_ = -1;
  SetText(txt_Time, "");
  if (battle.playerGame) OnUpdateWave(battle.playerGame->waveNow, battle.playerGame->waveMax);
}

void InGameHeader::OnInitializeAfter() {
  if (manager_->isBattlePvP()) Object().SetActive(false);
  SetupPositionX(manager_->isMultiPlay());
}

void InGameHeader::OnUpdateWave(int32_t now, int32_t max) {
  SetNumber(txt_WaveNow, now);
  SetNumber(txt_WaveAll, max);
}

void InGameHeader::SetupPositionX(bool isMulti) {
  engine::Vector3 place = go_Group->LocalPosition();
  // Kept from the first call, so that repeated calls don't add up: from 10 with an offset of 30 it
  // is 40 each time.
  if (!startX_) startX_ = place.x;
  place.x = *startX_ + (isMulti ? multiOffsetX : 0);
  go_Group->SetLocalPosition(place);
}

void InGameHeader::OnFrame() {
  const InGamePlayerGame* game = manager_ ? manager_->playerGame.get() : nullptr;
  const bool isLimited = game && game->hasLimitTime();
  Show(txt_Time, isLimited);
  if (!isLimited) return;
  const int32_t most = InGameSettings::Current().config.limitTimeMaxSec, left = game->limitTimeRemainSec();
  // Above the limit the text keeps what it showed before.
  if (left > most) return;
  const int32_t seconds = std::max(left, 0);
  // The starting -1 equals no clamped time, so the first one is written even when it is 0. 125
  // seconds are passed on as 2 and 5.
  if (seconds == shownSeconds_) return;
  shownSeconds_ = seconds;
  ZunUIUtility::SetTimeText(*txt_Time, seconds / 60, seconds % 60, 2, 2);
}
