/*
 * Hides a layer and cancels its load when it is disabled; enabling alone does not show it.
 */
#include "shared/icons/IconPartsBase.h"

void IconPartsBase::SetVisble(bool visible) {
  if (isEnabled_ && isVisble_ == visible) return;
  isVisble_ = visible;
  Object().SetActive(visible);
}

void IconPartsBase::SetEnable(bool enable) {
  if (enable == isEnabled_) return;
  if (!enable) {
    SetVisble(false);
    OnCancelLoad();
  }
  isEnabled_ = enable;
}
