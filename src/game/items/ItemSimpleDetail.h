#pragma once

#include "engine/objects/SceneObject.h"
#include "records/data/Common.h"

class PageEvent;

// What the small note beside an icon opens with.
struct ItemSimpleDetail {
  cache::RewardSimple reward;
  bool isPurchase = false; // what was paid for

  static ItemSimpleDetail Of(const PageEvent& ev);
};
void Open(const ItemSimpleDetail& with, const engine::Ref<engine::SceneObject>& beside);
