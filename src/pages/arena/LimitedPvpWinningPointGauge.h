#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/RectTransform.h"
#include "records/data/PvpAndRaids.h"

namespace engine {
class Image;
}

// How far the winning points have led through the classes of a phase: each class has its marker where its points end.
class LimitedPvpWinningPointGauge : public engine::Component {
 public:
  using RankUps = std::vector<proto::EventLimitedPvpResultRankUpInfo>;

  engine::Ref<engine::Image> img_BeforeGauge;
  engine::Ref<engine::Image> img_Gauge;
  std::vector<engine::Ref<engine::RectTransform>> rankMarkers; // of C, B and A, then that of S at the very end

  void Setup(EventLimitedPvpRank now, int32_t winPoint, const RankUps& rankups);

  COMPONENT_CLASS(LimitedPvpWinningPointGauge, Component)

 protected:
  // Places the markers, and finds the points up to the class now held and up to the one before. Whoever calls it has
  // added the points of all classes to totalRate.
  void SetupMarker(EventLimitedPvpRank now, const RankUps& rankups, EventLimitedPvpRank before);
  float ShareOf(float points) const; // of all points, from 0 to 1

  float drawRate = 0;
  float beforeRate = 0;
  float totalRate = 0;
};
