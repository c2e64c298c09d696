#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Ref.h"

namespace engine {
class SceneObject;
}

// A lock over what the player can't use yet. Once they can it fades before their eyes, by its motion "LockAnim".
namespace FadingLock {

void Show(const engine::Ref<engine::SceneObject>& lock, bool isShut);
// At once where the lock has no such motion.
void Open(const engine::Ref<engine::SceneObject>& lock, const engine::Callback<void()>& onEnd);

} // namespace FadingLock
