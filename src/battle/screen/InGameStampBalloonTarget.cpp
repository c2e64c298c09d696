/*
 * Reports this place to the overlay on every frame, as long as battle and overlay are there.
 */
#include "battle/screen/InGameStampBalloonTarget.h"

#include "battle/screen/InGameOverlay.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameManager.h"

void InGameStampBalloonTarget::OnFrame() {
  if (InGameOverlay* overlay = manager_ ? PartOf(*manager_, &InGameTop::cmp_Overlay) : nullptr)
    overlay->OnUpdateStampBalloon(*this);
}
