/*
 * Helpers for commands that move something over time or open the pages below to touches for a
 * while.
 */
#include "game/story/script/ScriptCommand.h"

#include "engine/device/Clock.h"
#include "game/story/script/IAdventureUIFacade.h"

engine::Task<> MoveEvenly(float seconds, std::function<void(float share)> move) {
  // Counts the present frame already: one second at 0.25 a frame gives 0.25, 0.5, 0.75 and 1.
  for (float passed = engine::Clock::Current().FrameTime(); passed < seconds;
       passed += engine::Clock::Current().FrameTime()) {
    move(passed / seconds);
    co_await engine::NextFrame();
  }
  move(1);
}

engine::Hold LetTouchesThrough(const AdvCommand& command, IAdventureUIFacade* screen) {
  if (!screen) return {}; // nothing covers them
  const bool before = screen->blockerFlag();
  screen->SetBlockerFlag(false);
  // Once the command is gone, the screen isn't touched any more.
  return engine::Hold([screen, before, alive = engine::Ref<const AdvCommand>(&command)] {
    if (alive) screen->SetBlockerFlag(before);
  });
}
