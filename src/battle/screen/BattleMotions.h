#pragma once

#include <string_view>

#include "ui/tweens/TweenGroup.h"

// How the battle's widgets move. Whole parts of the screen are hidden and shown again while something plays there: it
// then goes on where it was, and nobody waits for what can't be seen.
namespace BattleMotions {

// Null where the object has no such motion.
TweenGroup* Find(const engine::SceneObject* object, std::string_view name);
// From the start, which shows at once. The callback runs at its end.
void Play(const engine::Ref<TweenGroup>& motion, const engine::Callback<void()>& onComplete = {});
void PlayToEnd(const engine::Ref<TweenGroup>& motion); // at once
void Stop(const engine::Ref<TweenGroup>& motion);
bool IsPlaying(const engine::Ref<TweenGroup>& motion);

} // namespace BattleMotions
