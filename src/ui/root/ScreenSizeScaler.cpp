/*
 * Multiplies the scale by the quotient of both aspect ratios, turned to be at least 1: 1.5 against
 * 2 gives 1.33.
 */
#include "ui/root/ScreenSizeScaler.h"

#include "ui/root/UIUtility.h"

void ScreenSizeScaler::OnCreated() {
  UiComponent::OnCreated();
  const engine::Vector2 screen = UIUtility::realScreenSize();
  const float designed = UIUtility::screenSize.x / UIUtility::screenSize.y, real = screen.x / screen.y;
  const float scale = std::max(real / designed, designed / real);
  Object().SetLocalScale(Object().LocalScale() * engine::Vector3(scale, scale, 1));
}
