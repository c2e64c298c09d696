#pragma once

#include "battle/state/InGame.h"
#include "engine/tasks/Task.h"

// Shows one message after the other. Who handles a message that has something to show starts its direction here and
// does not consume the message before that has ended: so all later messages wait.
//
//   return actor.Show(isSkipped, [&] { return Directions::DoShow(entity, data.value); });
class InGameDirectionActor {
 public:
  explicit InGameDirectionActor(engine::Tracked& executor) : executor_(executor) {}

  // Nothing was started for the message that is offered now.
  bool isInitial() const { return isInitial_; }
  bool isRunning() const { return direction_.IsRunning(); }
  // Runs it to its first wait.
  void Start(engine::Task<> direction) {
    isInitial_ = false;
    direction_ = executor_.StartTask(std::move(direction));
  }
  // Starts the direction when its message is offered for the first time; answers whether the message is consumed.
  template <class Direction>
  bool Show(bool isSkipped, Direction direction) {
    if (isInitial_) {
      if (isSkipped) return true;
      Start(direction());
    }
    return TryReset();
  }
  // True when the direction is over: then the next message may start one.
  bool TryReset() {
    if (isRunning()) return false;
    isInitial_ = true;
    return true;
  }
  // The next message may start one although the last still runs.
  void Forget() {
    direction_ = {};
    isInitial_ = true;
  }

 private:
  engine::Tracked& executor_;
  engine::TaskHandle direction_;
  bool isInitial_ = true;
};

// The directions of a battle. They end with the battle.
class InGameDirector {
 public:
  explicit InGameDirector(engine::Tracked& executor) : instantPacket_(executor) {}

  // All handlers of a battle share it.
  InGameDirectionActor& GetActor(InGame::Direction) { return instantPacket_; }

 private:
  InGameDirectionActor instantPacket_;
};
