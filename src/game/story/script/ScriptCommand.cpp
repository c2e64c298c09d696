#include "game/story/script/ScriptCommand.h"

#include "engine/device/Clock.h"

engine::Task<> MoveEvenly(float seconds, std::function<void(float share)> move) {
  for (float passed = engine::Clock::Current().FrameTime(); passed < seconds;
       passed += engine::Clock::Current().FrameTime()) {
    move(passed / seconds);
    co_await engine::NextFrame();
  }
  move(1);
}
