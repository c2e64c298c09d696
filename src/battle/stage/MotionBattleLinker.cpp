#include "battle/stage/MotionBattleLinker.h"

#include "assets/files/SettingsAssets.h"
#include "stage/objects/AnimatorDummyClipBehaviour.h"

static const SettingsClass<MotionBattleLinkerBase> registered;

void MotionBattleLinker::ApplyOverrideController(engine::OverrideController& override_controller) const {
  constexpr std::string_view dummy = AnimatorDummyClipBehaviour::dummyClipKey;
  if (!override_controller.States()) return;
  for (engine::AnimationClip* placeholder : override_controller.States()->Clips()) {
    const std::string_view name = placeholder->Name();
    if (!name.starts_with(dummy)) continue;
    const AssetLinkDataInfo* info = GetLinkInfo(name.substr(dummy.size()));
    if (info && info->data) override_controller.Replace(placeholder, info->data.Get());
  }
}
