/*
 * Draws pictures of 40 by 40 pixels through a CameraEffect and compares single pixels with the
 * colours expected. A test usually gives Show an effect code, which the controller applies to the
 * Stage parameters without a blend; a frame then passes and At reads the picture back. Values that
 * a test sets on the parameters directly take effect through a call of Change. Effects stay on
 * until they are switched off, so tests that try several in a row end each one before the next.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/draw/Shader.h"
#include "engine/math/Scalars.h"
#include "settings/ShaderSettings.h"
#include "stage/posteffect/CameraEffect.h"
#include "tests/engine/draw/Studio.h"

namespace {

using camera_effect::Section;
using engine::Color;
using engine::Color32;

constexpr Color32 White(255, 255, 255);

// A camera with effects that draws into a texture. Its background is blue, or a white square on black.
struct CameraEffectTest : engine::Studio {
  CameraEffectTest() {
    camera.backgroundColor = Color(0.2f, 0.4f, 0.6f);
    // The effect needs its picture and depth before the first frame can draw into them.
    effect.Initialize(&picture, &depth);
    Pass(0);
  }
  void PlaceSquare(const Color& color = Color::White) {
    camera.backgroundColor = Color::Black;
    // The member keeps the material alive while the square is drawn and lets a test change its
    // colour or shader later.
    square = Colored(color);
    Place(engine::Mesh::Square(), square.get());
  }
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }
  void Show(std::string_view code, engine::Texture* texture = nullptr) {
    // The flag is true just when a texture is given, so a code without one leaves the textures as
    // they are.
    effect.controller().ApplyCode(code, 0, texture != nullptr, texture);
    Pass(0.1);
  }
  Color32 At(int x, int y) { return engine::RenderTarget{&picture}.Read().At(x, y); }

  engine::ManualClock clock;
  engine::RenderTexture picture{40, 40, engine::TextureFormat::Rgba8, engine::DepthBuffer::No};
  engine::RenderTexture depth{40, 40, engine::TextureFormat::Depth};
  std::unique_ptr<engine::Material> square;
  CameraEffect& effect = camera.Object().Add<CameraEffect>();
};

// Each channel may be off by 3 of 255, which leaves room for rounding in the shaders. Alpha isn't
// compared.
void ExpectNear(const Color32& color, const Color32& expected, std::string_view what) {
  const int off =
      std::max({std::abs(color.r - expected.r), std::abs(color.g - expected.g), std::abs(color.b - expected.b)});
  EXPECT_LE(off, 3) << what << ": " << testing::PrintToString(color) << " is not " << testing::PrintToString(expected);
}

TEST_F(CameraEffectTest, EachEffectChangesTheColoursAsItsNameSays) {
  // The numbers come from the background 51, 102, 153. Invert gives 255 - 51 = 204, and at half
  // the mean of both, about 128. The grey of the background is about 93, or 0.36, which lies
  // between the two thresholds of Binarization; Tone multiplies it by 1, 0.5 and 0. Contrast
  // doubles the distance from 0.4, so 0.2 becomes 0, 0.4 stays and 0.6 becomes 0.8.
  struct Case {
    const char* code;
    Color32 middle;
    int x, y; // and another place
    Color32 there;
  } cases[] = {
      {"", {51, 102, 153}, 0, 0, {51, 102, 153}},
      {"Invert('fade', 1)", {204, 153, 102}, 0, 0, {204, 153, 102}},
      {"Invert('fade', 0.5)", {128, 128, 128}, 0, 0, {128, 128, 128}},
      {"Binarization('fade', 1, 'threshold', 0.3)", White, 0, 0, White},
      {"Binarization('fade', 1, 'threshold', 0.4)", {0, 0, 0}, 0, 0, {0, 0, 0}},
      {"Tone('fade', 1, 'color', 1, 0.5, 0, 1, 'multiply', 1)", {93, 46, 0}, 0, 0, {93, 46, 0}},
      {"Contrast('fade', 1, 'threshold', 0.4, 'strength', 1)", {0, 102, 204}, 0, 0, {0, 102, 204}},
      {"Exposure('fade', 1)", White, 0, 0, White},
      {"ColorGrading('fade', 1)", {51, 102, 153}, 0, 0, {51, 102, 153}},
      {"VertexColor('fade', 1, 'color00', 1, 0, 0, 1, 'color11', 0, 0, 0, 0)", {85, 108, 147}, 0, 0, {250, 8, 9}},
      {"Vignette('fade', 1, 'strength', 1)", {51, 102, 153}, 0, 0, {17, 34, 52}},
      {"SideColor('fade', 1, 'colorL', 1, 0, 0, 1, 'scaleL', 0.5, 'scaleB', 0, 'scaleU', 0)",
       {51, 102, 153},
       0,
       20,
       {250, 3, 4}},
      {"SideColor('fade', 1, 'scaleB', 0, 'scaleU', 0.4, 'colorU', 0, 1, 0, 1)", {51, 102, 153}, 20, 39, {1, 251, 4}},
  };
  for (const Case& test : cases) {
    Show(test.code);
    ExpectNear(At(20, 20), test.middle, test.code);
    ExpectNear(At(test.x, test.y), test.there, test.code);
    // Nothing may be left over for the next case: Stage doesn't count while its effects are
    // switched off one by one, and counts again with none active.
    effect.controller().SetSoloSection(Section::Disable); // all off
    for (size_t type = 0; type < camera_effect::Params::Count; type++) {
      effect.controller().SetActive(Section::Stage, CameraEffectType(type), false);
    }
    effect.controller().ClearSolo();
    Pass(0.1);
  }
  // The plain background shows that switching off reached every effect of the cases.
  ExpectNear(At(20, 20), {51, 102, 153}, "all off");
}

TEST_F(CameraEffectTest, EffectsMoveAndSoftenShapes) {
  PlaceSquare(); // from 10 to 30
  Show("ChromaticAberration('fade', 1, 'shiftFade', 1, 'shiftScale', 0.1)");
  // Red is shifted to the right and blue to the left, so two pixels beyond either edge just one of
  // them is seen.
  EXPECT_EQ(At(32, 20), engine::Red);
  EXPECT_EQ(At(8, 20), engine::Blue);
  Show("ChromaticAberration('fade', 0, 'shiftFade', 0)");

  engine::Texture right(engine::Picture{1, 1, {Color32(255, 128, 0)}}); // what lies to the right moves here
  Show("Distortion('fade', 1, 'strength', 0.2, 0, 'scroll', 0, 0)", &right);
  // The square now covers what was black at 8 and has left 28, so it has moved to the left.
  EXPECT_EQ(At(8, 20), White);
  EXPECT_EQ(At(28, 20), engine::Black);
  Show("Distortion('fade', 0)");

  for (const char* kind : {"0", "1", "2", "3", "4", "5", "6"}) {
    Show("Blur('fade', 1, 'strength', 150, 'type', " + std::string(kind) + ")");
    // The edge at 30 must soften on at least one side, inside or outside; the middle is too far
    // from it to change.
    EXPECT_TRUE(At(28, 20).r < 250 || At(31, 20).r > 5) << kind;
    EXPECT_EQ(At(20, 20), White) << kind;
  }
  Show("Blur('fade', 0)");
  // One pixel inside the edge is pure white again, so no blur is left to disturb what follows.
  EXPECT_EQ(At(29, 20), White);

  Show("Diffusion('fade', 1, 'overlay', 0, 'screen', 1)");
  EXPECT_GT(At(31, 20).r, 20);
  // One code may hold several calls. This one ends one effect and starts the next, so the white
  // square is in the frame that is blended later.
  Show("Diffusion('fade', 0) FrameBlend('fade', 1, 'rate', 0.5, 'scale', 1, 1)");
  square->SetColor(engine::colorId, Color::Black);
  Pass(0.1);
  // Half of the former white and half of the new black: 0.5 * 255 is about 128.
  EXPECT_NEAR(At(20, 20).r, 128, 3); // of the frame before
}

TEST_F(CameraEffectTest, BloomGlowsAroundBrightThingsOnly) {
  // Gives the red in the middle of the square and three pixels outside its right edge, where only
  // a glow can bring light.
  const auto draw = [&](float light) {
    square->SetColor(engine::colorId, Color(light, light, light));
    Pass(0.1);
    return std::pair(At(20, 20).r, At(33, 20).r);
  };
  PlaceSquare();
  // The shaders of the scene draw half as bright meanwhile.
  Show("Bloom('fade', 1, 'threshold', 1, 'intensity', 1)");
  EXPECT_TRUE(Kavik::ShaderSettings::enableDynamicRangeScale());
  // 0.4 is 102 but shows as 204: with bloom the picture comes out twice as bright, and this
  // square's shader doesn't draw at half to make up for it. Even doubled, 0.8 is below the
  // threshold of 1, so nothing glows.
  EXPECT_THAT(draw(0.4f), testing::Pair(testing::AllOf(testing::Ge(203), testing::Le(205)), 0));
  const auto [inside, beside] = draw(1);
  EXPECT_EQ(inside, 255);
  EXPECT_GT(beside, 30);

  // Many levels of a small picture: none is smaller than a pixel.
  effect.controller().GetEffects(Section::Stage).bloom.radius = 14;
  // Values written straight into the parameters need this call to take effect; with a time of 0
  // there is no blend.
  effect.controller().Change(CameraEffectType::Bloom, 0);
  Pass(0.1);
  EXPECT_GT(At(33, 20).r, 30);

  Show("Bloom('fade', 0)");
  EXPECT_FALSE(Kavik::ShaderSettings::enableDynamicRangeScale());
  EXPECT_EQ(At(33, 20).r, 0);
}

TEST_F(CameraEffectTest, ParticlesAreAsBrightWithBloomAsWithout) {
  Kavik::ShaderSettings::Initialize();
  PlaceSquare();
  square->SetShader(engine::Shader::Find("Particles"));
  square->SetVector(engine::PropertyId("_Look"), {22, 0, 0, 0}); // a full square
  square->SetColor(engine::colorId, Color(0.6f, 0.4f, 0.2f));
  Pass(0.1);
  // 0.6, 0.4 and 0.2 of 255. The same must come out below with bloom on, so this shader, unlike
  // that of the plain square, has to follow the scale.
  ExpectNear(At(20, 20), {153, 102, 51}, "without bloom");
  Show("Bloom('fade', 1, 'threshold', 1, 'intensity', 1)");
  ExpectNear(At(20, 20), {153, 102, 51}, "with bloom");
}

TEST_F(CameraEffectTest, WhoDrawsIntoThePictureBeforeKnowsOfBloomAtOnce) {
  auto& before = engine::SceneObject::Create("Before").Add<engine::Camera>();
  before.target = &picture;
  // A lower depth draws earlier, so this camera comes before the one that has the effect.
  before.depth = camera.depth - 1;
  Pass(0.1);
  std::vector<bool> darkened;
  const auto drawing =
      engine::Camera::onBeforeRender.Connect({&before, [&darkened](engine::Camera&) {
                                                darkened.push_back(Kavik::ShaderSettings::enableDynamicRangeScale());
                                              }});
  Show("Bloom('fade', 1, 'threshold', 1, 'intensity', 1)");
  // One frame with two cameras. Both must find the scale switched on, which means it is set before
  // the first of them draws and not when the effect's own turn comes.
  EXPECT_THAT(darkened, testing::ElementsAre(true, true));
}

TEST_F(CameraEffectTest, DepthOfFieldKeepsWhatIsInFocusSharp) {
  camera.isOrthographic = false;
  // At the distance 10 half the height is 10 * 0.2 = 2 units, so 4 units fill the 40 pixels and
  // the square keeps its place from 10 to 30.
  camera.fieldOfView = 2 * engine::RadiansToDegrees * std::atan(0.2f); // 10 to a unit at the distance 10
  PlaceSquare();
  camera_effect::DepthOfField& lens = effect.controller().GetEffects(Section::Stage).depthOfField;
  lens.fade = 1;
  lens.linearMaxRate = 0.1f;
  // The square is in focus at 10, behind the focus at 4 and in front of it at 30.
  for (const auto& [focus, isSharp] : {std::pair(10.0f, true), {4.0f, false}, {30.0f, false}}) {
    lens.focusDistance = focus;
    effect.controller().Change(CameraEffectType::DepthOfField, 0);
    Pass(0.1);
    // The last pixel inside the right edge. Blur mixes it with the black outside.
    const int edge = At(29, 20).r;
    EXPECT_EQ(edge > 250, isSharp) << focus << ": " << edge;
  }
}

TEST_F(CameraEffectTest, FxaaSmoothsSlantedEdges) {
  camera.backgroundColor = Color::Black;
  const auto white = Colored(Color::White);
  // Turned by 10 degrees, so that its edges cross the pixels in steps.
  Place(engine::Mesh::Square(), white.get()).Object().SetLocalEulerAngles({0, 0, 10});
  const auto countGray = [&] {
    const auto pixels = engine::RenderTarget{&picture}.Read().pixels;
    // Counts pixels that are clearly neither black nor white. Without smoothing there are none.
    return std::ranges::count_if(pixels, [](const Color32& pixel) { return pixel.r > 20 && pixel.r < 235; });
  };
  Pass(0.1);
  EXPECT_EQ(countGray(), 0);
  for (const char* quality : {"-1", "0", "2", "4", "9"}) { // those that there aren't count as the nearest
    Show("Fxaa('fade', 1, 'quality', " + std::string(quality) + ")");
    EXPECT_GT(countGray(), 20) << quality;
  }
  engine::GlobalKeywords().Set(engine::PropertyId("QUALITY_LOW"), true);
  Pass(0.1);
  EXPECT_GT(countGray(), 20);
  // Global keywords outlive the test, so the next one must not find this set.
  engine::GlobalKeywords().Set(engine::PropertyId("QUALITY_LOW"), false);
}

TEST_F(CameraEffectTest, CurvesGradeColoursFromTheFirstFrameOn) {
  camera_effect::ColorGrading& grading = effect.controller().GetEffects(Section::Stage).colorGrading;
  // The curve is falling, so red 0.2 becomes 0.8, or 204, while green and blue keep their curves
  // and values.
  effect.model.colorGrading.curveR = engine::Curve::Linear(0, 1, 1, 0);
  grading.fade = 1;
  effect.controller().Change(CameraEffectType::ColorGrading, 0);
  Pass(0.1);
  ExpectNear(At(20, 20), {204, 102, 153}, "red is turned round");
  grading.fade = 0;
  effect.controller().Change(CameraEffectType::ColorGrading, 0);
  Pass(0.1);
  // With the effect off, its table is let go.
  EXPECT_FALSE(effect.lut);
}

TEST_F(CameraEffectTest, LetsGoOfTheCameraAndComesBack) {
  Show("Invert('fade', 1)");
  effect.SetEnabled(false);
  // Disabled, the effect gives the camera back its usual target and drops its materials, so the
  // next frame shows the plain background outside the picture.
  EXPECT_EQ(camera.Target(), engine::RenderTarget());
  EXPECT_FALSE(effect.material(CameraMaterial::Main));
  Pass(0.1);
  EXPECT_EQ(Pixel(20, 20), Color32(51, 102, 153));
  effect.SetEnabled(true);
  // The camera has lost its target, so the effect must be given the picture again. The parameters
  // have lasted, and no code is needed to invert.
  effect.Initialize(&picture, &depth);
  Pass(0.1);
  ExpectNear(At(20, 20), {204, 153, 102}, "inverted again");
}

} // namespace
