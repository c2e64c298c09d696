/*
 * Holds what an animator plays: names as numbers, the clips of a state machine, and overrides that
 * exchange clips. An animator asks Played with the clip a state names, and each override looks
 * through its own replacements before it passes the same clip on to its base. States without a
 * clip get a shared, empty placeholder, so that there is something to replace.
 */
#include "engine/motion/AnimatorController.h"

#include <algorithm>

namespace engine {

int32_t MotionHash(std::string_view name) {
  uint32_t hash = 2166136261u;
  // Unsigned arithmetic wraps around, so the number is the same on every platform.
  for (char letter : name) hash = (hash ^ uint8_t(letter)) * 16777619u;
  // 0 is kept for the empty name; another name that happens to come out as 0 gets 1.
  return name.empty() ? 0 : hash ? int32_t(hash) : 1;
}

void StateMachine::OnCreated() {
  for (AnimatorLayer& layer : layers) {
    for (AnimatorState& state : layer.states) {
      if (state.clip || state.placeholder.empty()) continue;
      // States with the same placeholder name share one clip, so one replacement serves them all.
      auto same = std::ranges::find(placeholders_, state.placeholder, [](auto& clip) { return clip->Name(); });
      if (same == placeholders_.end()) {
        same = placeholders_.insert(same, std::make_unique<AnimationClip>());
        (*same)->SetName(state.placeholder);
      }
      state.clip = same->get();
    }
  }
}

std::vector<AnimationClip*> StateMachine::Clips() const {
  std::vector<AnimationClip*> clips;
  for (const AnimatorLayer& layer : layers) {
    for (const AnimatorState& state : layer.states) {
      AnimationClip* clip = state.clip.Get();
      if (clip && std::ranges::find(clips, clip) == clips.end()) clips.push_back(clip);
    }
  }
  return clips;
}

void OverrideController::Replace(AnimationClip* original, AnimationClip* clip) {
  auto same = std::ranges::find(replacements, Ref<AnimationClip>(original), &ClipReplacement::original);
  if (same != replacements.end()) {
    // Null is stored too; Played then passes over the entry and asks the base.
    same->clip = clip;
  } else if (original) {
    replacements.push_back({original, clip});
  }
}

bool OverrideController::Replace(std::string_view original, AnimationClip* clip) {
  if (!States()) return false;
  for (AnimationClip* known : States()->Clips()) {
    if (known->Name() != original) continue;
    Replace(known, clip);
    return true;
  }
  return false;
}

AnimationClip* OverrideController::Played(AnimationClip* clip) const {
  if (!clip) return nullptr;
  for (const ClipReplacement& replacement : replacements) {
    if (replacement.original.Get() != clip) continue;
    if (AnimationClip* played = replacement.clip.Get()) return played;
  }
  return base ? base->Played(clip) : clip;
}

} // namespace engine
