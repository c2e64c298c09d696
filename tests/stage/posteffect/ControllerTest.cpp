/*
 * Checks by numbers, without drawing, how effect parameters are set, chosen and blended. A test
 * writes into the Stage parameters, directly or through effect code, and the controller then
 * brings effect.model, which holds what shows, towards them. That happens only in Update, which
 * Pass calls after stepping the clock, so the model lags behind until the next Pass. The last
 * tests leave the controller's blends aside and work on single sets of parameters.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "stage/posteffect/CameraEffect.h"
#include "tests/LogCapture.h"

namespace {

using camera_effect::Bloom;
using camera_effect::Controller;
using camera_effect::Distortion;
using camera_effect::Section;
using Type = CameraEffectType;

// Effects that nothing draws: the test steps the blends.
struct ControllerTest : testing::Test {
  void Pass(double seconds) {
    clock.Step(seconds);
    controller.Update();
  }

  engine::ManualClock clock;
  engine::World world;
  CameraEffect& effect = engine::SceneObject::Create("camera").Add<CameraEffect>();
  Controller& controller = effect.controller();
  // Refers to the controller's own parameters, so writing here changes what it blends to.
  camera_effect::Params& stage = controller.GetEffects(Section::Stage);
};

TEST_F(ControllerTest, BlendsFromWhatShowsToWhatIsWanted) {
  stage.bloom.fade = 1;
  stage.bloom.threshold = 3;
  controller.Change(Type::Bloom, 1);
  Pass(0.25);
  // A quarter of the way from the defaults: fade from 0 to 1 gives 0.25, threshold from 1 to 3
  // gives 1 + 2 * 0.25 = 1.5.
  EXPECT_FLOAT_EQ(effect.model.bloom.fade, 0.25f);
  EXPECT_FLOAT_EQ(effect.model.bloom.threshold, 1.5f);
  Pass(0.25);

  // Off: all goes back to the defaults, from where it is.
  controller.SetActive(Section::Stage, Type::Bloom, false, -1); // in half a second
  Pass(0.25);
  // The blend began at fade 0.5 and threshold 2. Half of its half second is over, so both are
  // midway to the defaults 0 and 1.
  EXPECT_FLOAT_EQ(effect.model.bloom.fade, 0.25f);
  EXPECT_FLOAT_EQ(effect.model.bloom.threshold, 1.5f);
  Pass(10);
  // Time far beyond the end doesn't carry the values past the defaults.
  EXPECT_EQ(effect.model.bloom.fade, 0);
  EXPECT_EQ(effect.model.bloom.threshold, 1);

  controller.SetActive(Section::Stage, Type::Bloom, true);
  EXPECT_EQ(effect.model.bloom.fade, 0);
  Pass(0.001); // the next frame
  // Stage kept its 3 while the effect was off, so switching it on is enough to bring it back.
  EXPECT_EQ(effect.model.bloom.threshold, 3);
}

TEST_F(ControllerTest, OnlyTheSoloSectionCounts) {
  controller.SetActive(Section::Stage, Type::Tone, true);
  EXPECT_EQ(controller.GetActiveSectionIndex(Type::Tone), Section::Stage);
  // Solo on Disable hides what Stage has without changing it, so ClearSolo brings the effect back
  // by itself.
  controller.SetSoloSection(Section::Disable);
  EXPECT_EQ(controller.GetActiveSectionIndex(Type::Tone), Section::Disable);
  Pass(0.1);
  EXPECT_FALSE(effect.model.tone.isActive());
  controller.ClearSolo();
  Pass(0.1);
  EXPECT_TRUE(effect.model.tone.isActive());
}

TEST_F(ControllerTest, EffectCodeSetsWhatItNames) {
  // Names may stand in either kind of quotes, numbers may be written as a division, and a number
  // with a fraction is still taken for a type.
  controller.ApplyCode("Bloom('fade', 1, \"mulColor\", 0.5, 0.25, 0, 1) Blur('fade', 1 / 2, 'type', 3.9)", 0);
  EXPECT_EQ(stage.bloom.fade, 1);
  EXPECT_EQ(stage.bloom.mulColor, engine::Color(0.5f, 0.25f, 0, 1));
  EXPECT_EQ(stage.blur.fade, 0.5f);
  EXPECT_EQ(stage.blur.type, camera_effect::BlurType::RadialBoth);
  controller.ApplyCode("DepthOfField('isFrontBlur', 0) Distortion('scale', 7, 8)", 0);
  EXPECT_FALSE(stage.depthOfField.isFrontBlur);
  // A vector takes as many numbers as it has parts.
  EXPECT_EQ(stage.distortion.scale, engine::Vector2(7, 8));

  // What isn't for code is skipped; the number behind it then ends the call.
  controller.ApplyCode("Bloom('threshold', 2, 'radius', 9, 'intensity', 5)", 0);
  EXPECT_EQ(stage.bloom.threshold, 2);
  // The name is skipped, and the 9 where a name should be ends the call. Radius and intensity
  // therefore keep their defaults, 4 and 0.4, while the threshold before them is set.
  EXPECT_EQ(stage.bloom.radius, 4);
  EXPECT_EQ(stage.bloom.intensity, 0.4f);
  Pass(0.1);
  EXPECT_TRUE(effect.model.Get(Type::Bloom).Equals(stage.bloom));
}

TEST_F(ControllerTest, WrongEffectCodeEndsWhereItIsWrong) {
  engine::LogCapture log;
  // What stands before the mistake counts and what follows is dropped: Tone is on at the end,
  // Invert isn't. The last code fails at its value and leaves the fade of Tone as it was.
  for (const char* code : {"Tone('fade', 1) Bloom2('fade', 1) Invert('fade', 1)", "sizeOf()", "Tone('fade', x1)"}) {
    controller.ApplyCode(code, 0);
    EXPECT_TRUE(log.Has("effect code")) << code;
    // Cleared so that each code has to log an error of its own.
    log.entries.clear();
  }
  controller.ApplyCode("", 0);
  EXPECT_EQ(log.entries, "");
  EXPECT_TRUE(stage.tone.isActive());
  EXPECT_FALSE(stage.invert.isActive());
}

TEST_F(ControllerTest, EffectCodeReplacesTexturesAndBringsTheUsualBack) {
  engine::Texture own(1, 1);
  // Each of the two textures has a flag of its own that says whether to replace it.
  controller.ApplyCode("Distortion('fade', 1) Tone('fade', 1)", 0, true, &own, true, &own);
  EXPECT_EQ(stage.distortion.texture.Get(), &own);
  EXPECT_EQ(stage.distortion.animTexture.Get(), &own);
  controller.ApplyCode("Distortion()", 0);
  EXPECT_EQ(stage.distortion.texture.Get(), &own);
  // The flag without a texture brings back the effect's usual one. The other flag isn't set, so
  // the animated texture stays.
  controller.ApplyCode("Distortion()", 0, true);
  EXPECT_EQ(stage.distortion.texture, effect.distortionTexture);
  EXPECT_EQ(stage.distortion.animTexture.Get(), &own);
}

// One effect, without a camera.

TEST_F(ControllerTest, TexturesChangeWhileTheEffectIsOut) {
  engine::Texture a(1, 1), b(1, 1);
  Distortion from, to, now;
  from.texture = &a;
  to.texture = &b;
  from.fade = 1;
  // With a target of 1 the fade stays full and the texture switches at half time. With 0.5 the
  // fade first goes from 1 to 0, is 0.5 at 0.25, and then rises with the new texture to 0.25 at
  // 0.75 and 0.5 at the end. The effect counts as active even at the point where its fade is 0.
  struct Case {
    float target, t, fade;
    engine::Texture* texture;
  } cases[] = {{1, 0.4f, 1, &a},    {1, 0.5f, 1, &b},         {0.5f, 0.25f, 0.5f, &a},
               {0.5f, 0.5f, 0, &b}, {0.5f, 0.75f, 0.25f, &b}, {0.5f, 1, 0.5f, &b}};
  for (const Case& test : cases) {
    to.fade = test.target;
    from.Lerp(to, test.t, now);
    EXPECT_FLOAT_EQ(now.fade, test.fade) << test.t;
    EXPECT_TRUE(now.isActive()) << test.t;
    EXPECT_EQ(now.texture.Get(), test.texture) << test.t;
  }
}

TEST_F(ControllerTest, EachKindOfValueHasItsRules) {
  Bloom from, to, now;
  to.highQuality = true;
  to.threshold = 2;
  to.mulColor = {0, 1, 1, 1};
  to.addColor = {0.000005f, 0, 0, 1}; // as good as the same
  from.Lerp(to, 0.5f, now);
  // A switch can't be half on and has taken the new value by the middle, while numbers and colours
  // are halfway.
  EXPECT_TRUE(now.highQuality);
  EXPECT_EQ(now.threshold, 1.5f);
  EXPECT_EQ(now.mulColor, engine::Color(0.5f, 1, 1));
  // A difference this small isn't blended; the colour stays exactly that of the start.
  EXPECT_EQ(now.addColor, from.addColor);
  EXPECT_FALSE(now.Equals(from));
  now.Copy(from);
  now.addColor = to.addColor;
  EXPECT_TRUE(now.Equals(from));
  // Colours are compared with a tolerance but numbers exactly, so the next larger float already
  // makes a difference.
  now.threshold = std::nextafter(now.threshold, 2.0f);
  EXPECT_FALSE(now.Equals(from));

  stage.fxaa.fade = stage.tone.fade = 1;
  stage.fxaa.quality = camera_effect::FxaaQuality::Quality;
  stage.Reset(effect);
  EXPECT_EQ(stage.tone.fade, 0);
  // Reset spares the fade of this effect but not its quality.
  EXPECT_EQ(stage.fxaa.fade, 1); // stays as it is switched
  EXPECT_EQ(stage.fxaa.quality, camera_effect::FxaaQuality::Default);
}

} // namespace
