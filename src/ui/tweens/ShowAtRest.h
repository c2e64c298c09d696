#pragma once

#include <string_view>

#include "engine/objects/SceneObject.h"
#include "ui/tweens/TweenGroup.h"

// An object that is shown again begins its motions anew. Shows it with that one at its start instead.
inline void ShowAtRest(const engine::Ref<engine::SceneObject>& object, std::string_view motion) {
  if (!object) return;
  object->SetActive(true);
  TweenGroup* group = TweenGroup::Find(object.Get(), motion);
  if (!group) return;
  group->onComplete = nullptr;
  group->StopTweens();
  group->ResetTweens();
}
