/*
 * Finds the pass in the player's current data and measures the time to its first limit; a missing
 * pass, an empty limit_time or a false from RemainReal gives a default span.
 */
#include "game/shops/HeldPass.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/SvTime.h"
#include "records/player/Items.h"

engine::TimeSpan HeldPass::Left(int32_t purchaseItemId) {
  const auto pass = DiffResultDataManagerGen::Current().user_purchase_item().Find(purchaseItemId);
  engine::TimeSpan left;
  return pass && !pass->limit_time.empty() && SvTime::RemainReal(pass->limit_time[0], left) ? left : engine::TimeSpan();
}
