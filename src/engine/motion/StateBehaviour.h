#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Tracked.h"

namespace engine {

class Animator;
struct StateMoment;

// Code that belongs to a state of a controller. Each animator that plays it has one of its own for each state that
// names the class. A class makes itself known in its .cpp file:
//   static const StateBehaviourClass<AnimEventStateHook> registered("AnimEventStateHook");
class StateBehaviour : public Tracked {
 public:
  // When the state begins, with the first moment of the fade to it.
  virtual void OnStateEntered(Animator& /*animator*/, const StateMoment& /*moment*/, int /*layer*/) {}
  // At each later evaluation while it plays, also while it fades away.
  virtual void OnStateUpdated(Animator& /*animator*/, const StateMoment& /*moment*/, int /*layer*/) {}
  // When nothing of it is left.
  virtual void OnStateLeft(Animator& /*animator*/, const StateMoment& /*moment*/, int /*layer*/) {}

  // Null when no class has that name.
  static std::unique_ptr<StateBehaviour> Create(std::string_view className);

 protected:
  using Creator = std::unique_ptr<StateBehaviour> (*)();
  static void Register(std::string_view className, Creator create);
  template <class T>
  friend class StateBehaviourClass;
};

template <class T>
class StateBehaviourClass {
 public:
  explicit StateBehaviourClass(std::string_view name) {
    StateBehaviour::Register(name, []() -> std::unique_ptr<StateBehaviour> { return std::make_unique<T>(); });
  }
};

} // namespace engine
