#pragma once

#include "core/collections/List.h"
#include "engine/objects/SceneObject.h"
#include "ui/tweens/Tween.h"

// Moves the tweens that code takes for a short while:
//
//   TweenPool::Get(Tween::ValueType::Vector3, true)->Play(row.place, newPlace, 0.2f, 0, nullptr, {}, {this, ...});
//
// One component of it moves them all, and what SimpleTween moves; it stays for the whole game.
class TweenPool : public engine::Component {
 public:
  // One that is as new. With autoRelease it goes back by itself as soon as it stops: nobody may keep it.
  static Tween* Get(Tween::ValueType valueType, bool autoRelease = false);
  // Gives back one that was taken without; it goes after the next step.
  static void Release(Tween* tween) { release.Add(tween); }

  void OnCreated() override;
  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(TweenPool, Component)

 private:
  using Tweens = Kavik::Collections::List<Tween*>;
  static void ReturnToPool(Tween* tween);

  static inline Tweens tweens, autoTweens, release;
};
