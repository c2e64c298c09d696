#pragma once

#include <string_view>

#include "ui/tweens/TweenGroup.h"

// Two motions by which something comes and goes: starting one ends the other.
class InOutMotion {
 public:
  InOutMotion() = default;
  InOutMotion(const engine::SceneObject* object, std::string_view in, std::string_view out)
      : in_(TweenGroup::Find(object, in)), out_(TweenGroup::Find(object, out)) {}

  // onEnd runs within the call when it has no such motion, and when it is to end at once.
  void Play(bool comes, bool instant = false, const engine::Callback<void()>& onEnd = {}) {
    TweenGroup* group = comes ? in_.Get() : out_.Get();
    if (TweenGroup* other = comes ? out_.Get() : in_.Get()) {
      other->StopTweens();
      other->onComplete = nullptr; // with what waits for its end
    }
    if (!group) return onEnd();
    group->PlayTweens(onEnd);
    if (instant) group->FinishImmediate();
  }
  void Finish() {
    for (const auto& group : {in_, out_}) {
      if (group && group->isPlaying()) group->FinishImmediate();
    }
  }
  bool isPlaying() const { return (in_ && in_->isPlaying()) || (out_ && out_->isPlaying()); }

 private:
  engine::Ref<TweenGroup> in_, out_;
};
