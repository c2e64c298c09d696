/*
 * Lights random cells of a grid and draws each lit one as a quad whose alpha follows a curve.
 * SetupGrids makes the cells, and from then on each index is in either actives_ or inactives_,
 * never both. OnFrame emits new dots, ages the lit ones, returns the finished ones to the dark
 * list, and asks for a new mesh only if something visible changed.
 */
#include "ui/effects/HoloHoloDots.h"

#include "engine/device/Clock.h"
#include "engine/math/Random.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/UiMesh.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(HoloHoloDots, dotSize, alphaCurve, emitTime, lifeTime, boostButton, boostEmitTime, boostLifeTime,
                 boostMaxDots)

void HoloHoloDots::OnCreated() {
  RawImageEx::OnCreated();
  SetupGrids();
}

void HoloHoloDots::SetupGrids() {
  auto* rectangle = Get<engine::RectTransform>();
  if (!rectangle || dotSize <= 0) return;
  const auto columns = static_cast<int32_t>(rectangle->Size().x / dotSize);
  const auto rows = static_cast<int32_t>(rectangle->Size().y / dotSize);
  // Centres the whole cells: a width of 100 with dots of 16 gives 6 columns, 96 wide, which begin
  // at -48.
  const engine::Vector2 corner = engine::Vector2(columns, rows) * dotSize / -2.0f;
  grids_.clear();
  actives_.clear();
  inactives_.clear();
  for (int32_t i = 0; i < columns * rows; i++) {
    grids_.push_back({.corner = corner + engine::Vector2(i % columns, i / columns) * dotSize});
    inactives_.push_back(i);
  }
  actives_.reserve(grids_.size());
}

bool HoloHoloDots::Emit(bool isBoost) {
  // Ordinary dots count towards the boost limit too, but are themselves limited only by the dark
  // cells left.
  if (inactives_.empty() || (isBoost && activeCount() >= boostMaxDots)) return false;
  const auto at = inactives_.begin() + engine::Random::instance().Int(0, static_cast<int32_t>(inactives_.size()));
  Grid& grid = grids_[*at];
  grid = {.corner = grid.corner, .step = isBoost ? Step::Rising : Step::Ordinary};
  actives_.push_back(*at);
  inactives_.erase(at);
  return true;
}

void HoloHoloDots::OnFrame() {
  const float dt = engine::Clock::Current().SmoothedFrameTime();
  bool releases = false;
  bool hasChanged = UpdateEmission(dt);
  hasChanged |= UpdateBoost(dt, releases);
  // Runs backwards so that erasing doesn't skip a dot. It also means that a release goes to the
  // holding dot that was lit last.
  for (int i = activeCount() - 1; i >= 0; i--) {
    Grid& grid = grids_[actives_[i]];
    const float alpha = grid.alpha;
    const bool isLit = UpdateGrid(grid, dt, releases);
    hasChanged |= !isLit || grid.alpha != alpha;
    if (isLit) continue;
    inactives_.push_back(actives_[i]);
    actives_.erase(actives_.begin() + i);
  }
  if (hasChanged) SetVerticesDirty();
}

bool HoloHoloDots::UpdateEmission(float dt) {
  if (emitTime <= 0) return false;
  emitTimer_ += dt;
  if (emitTimer_ < emitTime) return false;
  // Keeps the surplus, and emits at most one dot a frame: after 1.2 s with an emitTime of 0.5, 0.7
  // is left and the next frame emits again.
  emitTimer_ -= emitTime;
  return Emit(false);
}

bool HoloHoloDots::UpdateBoost(float dt, bool& releases) {
  if (!boostButton || boostLifeTime <= 0) return false;
  const bool isDown = ButtonEx::isDown(*boostButton);
  // A short press boosts, too, until there are enough.
  if (isDown != isBoost_ && (isDown || activeCount() >= boostMaxDots)) {
    isBoost_ = isDown;
    boostEmitTimer_ = 0;
  }
  boostEmitTimer_ += dt;
  if (boostEmitTimer_ < boostEmitTime) return false;
  boostEmitTimer_ -= boostEmitTime;
  if (isBoost_) return Emit(true);
  // Once the boost is over, the same timer lets held dots go, one for each boostEmitTime.
  releases = true;
  return false;
}

bool HoloHoloDots::UpdateGrid(Grid& grid, float dt, bool& releases) const {
  if (grid.step == Step::Holding) {
    if (releases) grid.step = Step::Falling;
    // The first holding dot uses up the release, so the others wait for a later one.
    releases = releases && grid.step == Step::Holding;
    return true;
  }
  const float life = grid.step == Step::Ordinary ? lifeTime : boostLifeTime;
  grid.timer += dt;
  if (grid.step == Step::Rising && grid.timer >= life / 2) {
    // Stops exactly halfway, so that the held alpha is the curve's value at 0.5 and the fall goes
    // on from there.
    grid.timer = life / 2;
    grid.step = Step::Holding;
  }
  // Comes before the division, so a lifeTime of 0 ends the dot instead of dividing by 0.
  if (grid.timer >= life) return false;
  grid.alpha = alphaCurve.Evaluate(grid.timer / life);
  return true;
}

void HoloHoloDots::OnPopulateMesh(engine::UiMesh& mesh) {
  for (const int32_t active : actives_) {
    const Grid& grid = grids_[active];
    engine::Color color = GetColor();
    color.a *= grid.alpha;
    mesh.AddQuad({grid.corner.x, grid.corner.y, dotSize, dotSize}, {0, 0, 0, 0}, engine::Color32(color));
  }
}
