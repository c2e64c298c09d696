#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/describe/Description.h"
#include "engine/math/Color.h"
#include "ui/WidgetClasses.h"

namespace engine {
struct TimeSpan;
} // namespace engine

// How the office work goes, a mark for each of its slots, and a badge while one is free or somebody is back.
struct HomeOfficeMarks {
  engine::Ref<engine::SceneObject> go_OfficeWorkSlots;
  engine::Ref<engine::SceneObject> go_OfficeWorkBadge;
  std::vector<engine::Ref<engine::Text>> officeWorkTime;
  std::vector<engine::Ref<Switcher>> officeWorkStatus; // free or at work; locked
  std::vector<engine::Color> officeWorkStatusColor;    // as usual; back again

  // False when nothing will change by itself.
  bool Update() const;

  DESCRIBED_IN_SOURCE(HomeOfficeMarks)
};
