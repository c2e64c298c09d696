/*
 * Lays a straight piece between two points of the map by moving, turning and stretching it in
 * Setup, and lights it by how many of its two places are taken. Setup also works out how often the
 * texture repeats along the way; OnFrame needs that number to move the light.
 */
#include "pages/recapture/RecaptureBattleObjectRoot.h"

#include <cmath>

#include "data/tables/RecaptureTables.h"
#include "engine/device/Clock.h"
#include "engine/draw/Texture.h"
#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"
#include "engine/ui/RectTransform.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/RawImageEx.h"

using engine::Vector2;

DESCRIPTION_OF(RecaptureBattleObjectRoot::UVScroll, image, baseScale, timeScale)
DESCRIPTION_OF(RecaptureBattleObjectRoot::Anim, sceneObject, uvScroll)
COMPONENT_FIELDS(RecaptureBattleObjectRoot, go_Base, img_Root, spr_Roots, anim)

void RecaptureBattleObjectRoot::Setup(const RecaptureBattleMapObjectRow& item) {
  const Vector2 from(item.x, item.y), to(item.param1, item.param2), way = to - from;
  Object().SetLocalPosition({(from + to) / 2.0f, 0});
  // It stands upright in its template, and light flows down along it: to the right, unless the row turns it round.
  const bool isTurned = (way.x < 0) != (item.param5 != 0);
  // Screen angles count from the right, the template from upright, hence the 90. A way of (100, 0)
  // gives 0 + 90; one of (-100, 0) gives 180 + 270 = 450, which is 90 again, so light flows to the
  // right in both.
  const float angle = std::atan2(way.y, way.x) * engine::RadiansToDegrees + (isTurned ? 270 : 90);
  Object().SetLocalRotation(engine::AngleAxis(angle, {0, 0, 1}));
  const auto* body = go_Base->Get<engine::RectTransform>();
  const float height = body ? body->Size().y : 0;
  const float stretch = height > 0 ? glm::length(way) / height : 1;
  // A way of 300 over a body 100 high stretches it by 3, and with a baseScale of 1 the texture
  // repeats 3 times instead of being drawn out.
  scaleV_ = stretch / anim.uvScroll.baseScale;
  Object().SetLocalScale({1, stretch, 1});
  Refresh(item.param3, item.param4);
}

void RecaptureBattleObjectRoot::Refresh(int32_t link1, int32_t link2) {
  const auto manager = RecaptureBattleManager::instance();
  const auto first = manager->GetLocation(link1), second = manager->GetLocation(link2);
  // If either place is unknown, sprite and light stay as they were.
  if (!first || !second) return;
  const int dark =
      2 - RecaptureBattleLocationInfoEx::IsComplete(*first) - RecaptureBattleLocationInfoEx::IsComplete(*second);
  if (size_t(dark) < spr_Roots.size()) SetSprite(img_Root, spr_Roots[size_t(dark)]);
  Show(anim.sceneObject, dark == 1);
}

void RecaptureBattleObjectRoot::OnFrame() {
  const UVScroll& flow = anim.uvScroll;
  if (!flow.image || !anim.sceneObject || !anim.sceneObject->IsActive()) return;
  // The whole turns are cut off while the number is still a double, so the float keeps its
  // precision however long the game runs: 12 * 0.6 = 7.2 becomes 0.2.
  const double passed = engine::Clock::Current().GameTime() * flow.timeScale;
  if (auto* texture = flow.image->GetTexture()) texture->SetWrap(engine::TextureWrap::Repeat);
  flow.image->SetUvRect({0, float(passed - std::floor(passed)), 1, scaleV_});
}
