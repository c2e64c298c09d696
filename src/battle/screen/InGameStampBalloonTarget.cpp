#include "battle/screen/InGameStampBalloonTarget.h"

#include "battle/screen/InGameOverlay.h"
#include "battle/state/InGameManager.h"

void InGameStampBalloonTarget::OnFrame() {
  if (InGameOverlay* overlay = manager_ ? manager_->overlay() : nullptr) overlay->OnUpdateStampBalloon(*this);
}
