/*
 * Hands out the model kept for a place in the room and forgets it in the same step.
 */
#include "shared/story/RoomCharaSetCmd.h"

#include "engine/base/Statics.h"

namespace {

const engine::ClearedOnReset cleared([] { RoomCharaSetCmd::models.clear(); });

} // namespace

std::optional<int32_t> RoomCharaSetCmd::TryGetModelIDFromTutorial(int32_t index) {
  // A place without a model gives an empty node, which becomes nullopt.
  const auto kept = models.extract(index);
  return kept ? std::optional(kept.mapped()) : std::nullopt;
}
