/*
 * Moves a cover's opacity towards its goal frame by frame, at a speed that would take it from 0 to
 * 1 in the given seconds; half the way takes half the time.
 */
#include "pages/gacha/FadeCover.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/ui/Graphic.h"

engine::Task<> FadeCover(engine::Ref<engine::Graphic> cover, engine::Color color, float seconds) {
  const float end = color.a;
  // With zero seconds the alpha starts at its goal, so the loop returns before it divides by
  // seconds.
  if (cover && seconds > 0) color.a = cover->GetColor().a;
  while (cover) {
    cover->SetColor(color);
    if (color.a == end) co_return;
    co_await engine::NextFrame();
    const float step = engine::Clock::Current().SmoothedFrameTime() / seconds;
    color.a = color.a < end ? std::min(color.a + step, end) : std::max(color.a - step, end);
  }
}

engine::Task<> FadeCoverAway(engine::Ref<engine::Graphic> cover, float seconds) {
  engine::Color color = cover ? cover->GetColor() : engine::Color();
  color.a = 0;
  return FadeCover(cover, color, seconds);
}
