#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "stage/story/AdventureFacade.h"

// What is told after a battle has the stage and the camera for itself. The battle's result page ends the rest later.

namespace {

const engine::Connection stories = AdventureFacade::onStageOpened.Connect([] {
  if (!InGameMediator::isValid()) return;
  for (const InGameCard* card : InGameMediator::manager()->entities->cards) {
    if (card->stageObjects) card->stageObjects->Destroy();
  }
  if (InGameCameraManager* camera = InGameCameraManager::instance()) camera->Object().SetActive(false);
});

} // namespace
