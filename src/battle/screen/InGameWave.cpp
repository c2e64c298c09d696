/*
 * Writes the wave's numbers into the text and, through a handler for the created effect, into its
 * particle systems.
 */
#include "battle/screen/InGameWave.h"

#include "engine/effects/ParticleSystem.h"
#include "engine/text/Format.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameWave, txt_Number)

void InGameWave::Setup(int32_t waveNow, int32_t waveMax) {
  SetText(txt_Number, engine::Format("{0} / {1}", waveNow, waveMax));
  // Both numbers are captured by value, as the effect may come after Setup has returned.
  onCreateFx = {this, [waveNow, waveMax](EffectCtrl& effect) {
                  SetupFxNumber(effect, "__text_number_bunshi_0~9", waveNow);
                  SetupFxNumber(effect, "__text_number_bunbo_0~9", waveMax);
                }};
}

void InGameWave::SetupFxNumber(EffectCtrl& effect, std::string_view objectName, int32_t number) {
  constexpr float picturesOfSheet = 16;
  for (const engine::Ref<engine::ParticleSystem>& particles : effect.particles) {
    if (!particles || particles->Object().Name() != objectName) continue;
    // The start is given as a fraction of the sheet: 3 becomes 3 / 16 = 0.1875.
    for (engine::ParticleEmitter& emitter : particles->emitters) emitter.startFrame = float(number) / picturesOfSheet;
  }
}
