/*
 * Shows a guild's experience as a share of the present level and as the amount still missing, at
 * once with ShowExp or filling up with DoGaugeAnime. Step turns total experience into that share
 * and back. The animation starts from where the slider stands, so ShowExp must have set it for the
 * first level before.
 */
#include "pages/guild/GuildLevelExpGauge.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildInfoEx.h"
#include "settings/GlobalSettings.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/SliderEx.h"

COMPONENT_FIELDS(GuildLevelExpGauge, go_GaugeAnime, txt_Exp, sld_Exp, sld_SubExp)

namespace {

// The experience between a level and the next one.
struct Step {
  explicit Step(int32_t level)
      : base(float(GuildInfoEx::GetRankTotalExp(level))), next(float(GuildInfoEx::GetRankTotalExp(level + 1))) {}

  float base, next;

  // A total below 1 for the following level means that there is none.
  bool IsHighest() const { return next < 1; }
  // With base 100 and next 300, an experience of 150 gives 0.25, and 150 are missing. Without a
  // span the share is 0, which avoids dividing by zero.
  float ShareOf(float exp) const { return next > base ? std::clamp((exp - base) / (next - base), 0.0f, 1.0f) : 0; }
  float ExpAt(float share) const { return base + share * (next - base); }
  float MissingAt(float exp) const { return IsHighest() ? 0 : next - exp; }
};

} // namespace

void GuildLevelExpGauge::InitExpText() {
  SetText(txt_Exp, "-");
}

void GuildLevelExpGauge::SetMissing(float exp) {
  SetNumber(txt_Exp, std::max(int32_t(exp), 0));
}

void GuildLevelExpGauge::SetGauges(float share) {
  for (const auto& gauge : {sld_Exp, sld_SubExp}) gauge->SetValue(share);
}

void GuildLevelExpGauge::ShowExp(int32_t level, int32_t total_exp) {
  const Step step(level);
  SetGauges(step.ShareOf(float(total_exp)));
  SetMissing(step.MissingAt(float(total_exp)));
}

engine::Task<> GuildLevelExpGauge::DoGaugeAnime(int32_t before_rank, int32_t after_rank, int32_t after_exp,
                                                engine::Callback<void(int32_t level)> onLevelup) {
  TweenGroup* shine = TweenGroup::Find(go_GaugeAnime.Get(), "LP");
  // LP starts when IN has ended; without an LP group neither is played.
  if (shine) PlayTweenGroup(go_GaugeAnime, "IN", {shine, [shine] { shine->PlayTweens(); }});
  co_await engine::Until([] { return !EffectManager::isValid() || !EffectManager::instance()->isLoading(); });
  const float duration = GlobalSettings::Current().gaugeAnimeTime;
  // Going from level 3 to 5, the gauge fills wholly for 3 and 4, telling of 4 and 5, and then up
  // to the share reached within 5.
  for (int32_t level = before_rank;; level++) {
    const Step step(level);
    const bool isLast = level >= after_rank;
    if (isLast && step.IsHighest()) SetGauges(0);
    if (isLast && step.IsHighest()) break;
    const float from = sld_Exp->Value(), to = isLast ? step.ShareOf(float(after_exp)) : 1;
    sld_SubExp->SetValue(to);
    co_await engine::Seconds(duration / 2);
    for (float passed = 0; passed < duration;) {
      co_await engine::NextFrame();
      passed += engine::Clock::Current().FrameTime();
      // Capped at 1, so a long last frame still ends exactly at the target.
      const float share = from + (to - from) * std::min(passed / duration, 1.0f);
      sld_Exp->SetValue(share);
      SetMissing(step.MissingAt(step.ExpAt(share)));
    }
    if (isLast) break;
    onLevelup(level + 1);
    SetGauges(0);
  }
  // Set from the exact experience, since the loop's number went through a share, and the highest
  // level leaves the loop without setting one.
  SetMissing(Step(after_rank).MissingAt(float(after_exp)));
  for (const char* name : {"IN", "LP"}) {
    if (TweenGroup* group = TweenGroup::Find(go_GaugeAnime.Get(), name)) group->StopTweens();
  }
  PlayTweenGroup(go_GaugeAnime, "OUT");
}
