/*
 * Looks a stamp up by its id and loads its picture through the shared icon code.
 */
#include "shared/quests/StampIcon.h"

#include "assets/load/AssetLoader.h"
#include "data/tables/SceneTables.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(StampIcon, go_Base, cmp_btn)

bool StampIcon::Initialize(int32_t stampId, const Done& onComplete) {
  // An unknown id clears stampItem_ and starts no load, so onComplete doesn't run and the caller
  // must look at the result.
  stampItem_ = StampContainer::Find(stampId);
  if (stampItem_) LoadIconImage(LoadSupportUtility::GetStampAssetPath(stampItem_->iconid), onComplete);
  return stampItem_;
}

void StampIcon::SetTouchEnabled(bool isEnabled) {
  cmp_btn->SetEnabled(isEnabled);
}

bool StampIcon::isLoading() {
  return loader().isLoading();
}
