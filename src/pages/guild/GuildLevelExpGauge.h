#pragma once

#include <cstdint>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"

// How far a guild is on its way to the next level, and what is still missing.
class GuildLevelExpGauge : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_GaugeAnime; // shines while the gauge fills
  engine::Ref<engine::Text> txt_Exp;
  engine::Ref<SliderEx> sld_Exp;
  engine::Ref<SliderEx> sld_SubExp; // shows beforehand how far it will go

  void InitExpText();
  void ShowExp(int32_t level, int32_t total_exp);

  // From what ShowExp has shown at the first level to this experience, through all levels between them. Each one
  // reached is told.
  engine::Task<> DoGaugeAnime(int32_t before_rank, int32_t after_rank, int32_t after_exp,
                              engine::Callback<void(int32_t level)> onLevelup);

  COMPONENT_CLASS(GuildLevelExpGauge, Component)

 private:
  void SetGauges(float share);
  void SetMissing(float exp);
};
