/*
 * Runs the canvas update each time the world's layout phase comes. The steps build on one another:
 * canvases get their size before the layout, masks clip what is laid out, and the marked widgets
 * rebuild after that.
 */
#include "engine/ui/CanvasUpdate.h"

#include <algorithm>
#include <utility>

#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/graphics/ScreenCamera.h"

namespace engine {

CanvasUpdate& CanvasUpdate::instance() {
  static CanvasUpdate update;
  return update;
}

void CanvasUpdate::JoinWorld() {
  World& world = World::Current();
  // Only a new world needs a new connection.
  if (world_.Get() == &world) return;
  world_ = &world;
  layout_ = world.onLayout.Connect([] { instance().Run(); });
}

void CanvasUpdate::Add(Canvas& canvas) {
  JoinWorld();
  canvases_.push_back(&canvas);
}

void CanvasUpdate::Remove(Canvas& canvas) {
  std::erase(canvases_, &canvas);
}

void CanvasUpdate::Run() {
  RunningGuard running; // hooks may destroy what comes next
  // By index, since hooks may add to the list while it is walked.
  for (size_t i = 0; i < canvases_.size(); i++) {
    if (canvases_[i]->Object().IsActive()) canvases_[i]->Fit();
  }
  Layout::Flush();
  for (size_t i = 0; i < masks_.size(); i++) {
    RunCaught("mask", [&] { masks_[i]->PerformClipping(); });
  }
  // Those that change meanwhile have their turn in the next update.
  for (const Ref<Graphic>& graphic : std::exchange(changed_, {})) {
    // Widgets gone since they were marked are skipped.
    if (graphic) RunCaught("widget", [&] { graphic->Rebuild(); });
  }
  if (!ScreenCamera::Current() && std::ranges::any_of(canvases_, &Canvas::NeedsScreenCamera)) ScreenCamera::Need();
}

} // namespace engine
