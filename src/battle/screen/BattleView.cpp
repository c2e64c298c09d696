/*
 * Projects points of the stage onto a panel of the interface, through the stage's camera and then
 * through that of the interface. The depth is kept in z, which tells whether a point can be seen.
 */
#include "battle/screen/BattleView.h"

#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameCard.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "ui/root/UISystemManager.h"

using engine::Vector3;

namespace BattleView {

Vector3 PlaceOf(const Vector3& point, const engine::RectTransform& panel) {
  const engine::Camera* camera = RenderManager::isValid() ? RenderManager::instance()->mainCamera.Get() : nullptr;
  if (!camera || !UISystemManager::isValid()) return Vector3(0);
  const Vector3 seen = camera->WorldToScreen(point);
  // The stage's picture can have another size than the screen: at a renderScale of 0.5, its pixel
  // 400 is 800 on the screen.
  const engine::Vector2 onScreen = engine::Vector2(seen) / RenderManager::instance()->renderScale;
  const auto place = panel.ScreenToLocal(onScreen, UISystemManager::instance()->uiCamera.Get());
  return {place.value_or(engine::Vector2(0)), seen.z};
}

bool TryGetPlaceAbove(const InGameCard& card, const engine::RectTransform& panel, engine::Vector2& place) {
  constexpr float aboveHead = 0.5f;
  const InGameCharacterObject* model = card.characterObject();
  if (!model) return false;
  // A height of 1.6 with a modelScale of 2 gives 1.6 + 0.5 * 2 = 2.6 above the model's position.
  const float height = card.stageObjects->CacheCharaHeight() + aboveHead * model->modelScale();
  const Vector3 seen = PlaceOf(model->_position() + Vector3(0, height, 0), panel);
  const bool isThere = model->Object().IsActive() && model->rendererOffFlag == RendererOffFlag::None;
  const bool isStage = !StageGroundManager::isValid() || StageGroundManager::instance()->stageVisible;
  // Depth 0 or less means behind the camera, or that PlaceOf had no camera.
  const bool isSeen = seen.z > 0 && isThere && isStage;
  place = isSeen ? engine::Vector2(seen) : engine::Vector2(0, -1000);
  return true;
}

} // namespace BattleView
