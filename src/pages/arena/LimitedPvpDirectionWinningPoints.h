#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/tasks/Task.h"
#include "pages/arena/LimitedPvpWinningPointGauge.h"
#include "ui/WidgetClasses.h"

// What a round has brought: the gauge moves on, and each class that it reaches is struck like a medal.
class LimitedPvpDirectionWinningPoints : public LimitedPvpWinningPointGauge {
 public:
  // Aims a tween of the first motion at the emblem of the class with which it begins.
  struct TweenChangeRectTransformElement {
    int32_t tweenIndex = 0;
    engine::Ref<engine::RectTransform> changeTargetObject;

    DESCRIBE(TweenChangeRectTransformElement, tweenIndex, changeTargetObject)
  };
  struct TweenChangeImageElement {
    int32_t tweenIndex = 0;
    engine::Ref<SplitAlphaImage> changeTargetObject;

    DESCRIBED_IN_SOURCE(TweenChangeImageElement)
  };
  struct TweenRankChangeElement {
    std::vector<TweenChangeRectTransformElement> rectElements;
    std::vector<TweenChangeImageElement> imageElements;

    DESCRIBED_IN_SOURCE(TweenRankChangeElement)
  };

  engine::Ref<engine::SceneObject> go_Gauges;
  engine::Ref<engine::Text> txt_GetWinPoint;
  engine::Ref<engine::Text> txt_NextClassPoint;
  engine::Ref<engine::Text> txt_NextClassPointLabel;
  engine::Ref<engine::SceneObject> go_NextClassPointBase;
  engine::Ref<engine::Image> img_Belt;
  engine::Ref<engine::Image> img_BeltEffect;
  // From class D on
  std::vector<engine::Color> belt_color;
  std::vector<std::string> rankTweenName;
  std::vector<TweenRankChangeElement> tweenRankChangeElement;

  engine::Ref<engine::SceneObject> go_Base; // has the motions
  std::string initTweenName;

  struct Gain {
    EventLimitedPvpRank beforeRank{};
    EventLimitedPvpRank nowRank{};
    int32_t beforePoint = 0; // in the class of before
    int32_t point = 0;       // that came
    int32_t phase = 0;
    int32_t nowClassPoint = 0;
    int32_t nextClassPoint = 0; // where the next class begins
    bool isChangePhase = false; // points begin anew with each phase
  };
  void Setup(const Gain& gain, const RankUps& rankups);
  engine::Task<> Play();

  COMPONENT_CLASS(LimitedPvpDirectionWinningPoints, LimitedPvpWinningPointGauge)

 private:
  void ShowClass(EventLimitedPvpRank rank);
  engine::Task<> MoveGauge(float share);

  RankUps rankups_;
  int32_t beforeRankIndex_ = -1; // D is 0
  int32_t nowRankIndex_ = -1;
  bool isChangePhase_ = false;
  float goal_ = 0; // where the gauge ends
};
