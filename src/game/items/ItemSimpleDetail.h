#pragma once

#include <optional>

#include "engine/objects/SceneObject.h"
#include "records/data/Common.h"

// What the small note beside an icon opens with.
struct ItemSimpleDetail {
  cache::RewardSimple reward;
  std::optional<bool> isPurchase{}; // in the store, where gems that are paid for and free ones are told apart
};
void Open(const ItemSimpleDetail& with, const engine::Ref<engine::SceneObject>& beside);
