#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "records/data/Common.h"
#include "ui/WidgetClasses.h"

// The badges on a button of the gacha: one for each special gacha that runs, a second each. Its page starts them and
// stops them when it goes.
class RoomGachaBadgeController : public engine::Component {
 public:
  static constexpr int32_t SpBadgeIdFestival = -1;

  engine::Ref<engine::SceneObject> go_Decoration;
  std::vector<engine::Ref<ImageEx>> img_Decorations;                    // the badge that goes, the one that comes
  std::vector<engine::Ref<engine::CanvasGroup>> cmp_TargetCanvasGroups; // around these, and that of the festival

  void UpdateDecoration();
  void StopBadgeDraw();

  COMPONENT_CLASS(RoomGachaBadgeController, Component)

 private:
  engine::Task<> PlayDecorations();
  void TakeBadges();
  engine::CanvasGroup* SetupDeco(int32_t badgeId, size_t place);
  engine::CanvasGroup* GroupAt(size_t place) const;
  void ShowOnly(const engine::CanvasGroup* group);

  std::vector<int32_t> badges_;       // their ids
  std::array<int32_t, 2> pictured_{}; // what the two images show
  engine::Ref<TweenGroup> change_;
  engine::TaskHandle playDecorations_;
};
