/*
 * Turns the moments of a battle into calls to the camera manager, and does nothing while there is
 * none.
 */
#include "battle/stage/InGameCamera.h"

#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"

void InGameCamera::Change(Type type) {
  auto* camera = InGameCameraManager::instance();
  if (!camera) return;
  switch (type) {
    case Type::Default:
      camera->PlayDefaultLerp(false, 0, false);
      break;
    case Type::WaveStart:
      camera->PlayDefaultLerp(false, 0, true);
      break;
    case Type::BattleStart: {
      InGamePlayer* self = InGameManager::isValid() ? InGameManager::instance()->entities->self() : nullptr;
      const InGameCard* first = self && self->cards.Count() > 0 ? self->cards.Front() : nullptr;
      // Leaves at once, so without a character to film both the camera and its tracing of the UI
      // camera stay as they were.
      if (!first || !first->hasCharacterObject()) return;
      camera->Play("battle_start", &first->characterObject()->Object());
      break;
    }
    case Type::Entry:
      camera->Play("preset_enemy_2");
      break;
    case Type::None:
      break;
  }
  // Reached by None as well, which changes nothing but this.
  camera->SetTraceUICamera(false);
}

bool InGameCamera::isPlaying() const {
  return InGameCameraManager::isValid() && InGameCameraManager::instance()->isPlayingTask();
}
