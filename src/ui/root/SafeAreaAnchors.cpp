/*
 * Passes the current safe area and the four side shares to UIUtility.
 */
#include "ui/root/SafeAreaAnchors.h"

#include "engine/ui/RectTransform.h"
#include "ui/root/UIUtility.h"

bool SafeAreaAnchors::Apply() {
  return UIUtility::ApplySafeArea(Get<engine::RectTransform>(), UIUtility::safeArea(), left, bottom, right, top);
}
