/*
 * Draws small widget scenes into a picture and compares single pixels, draw calls and uploads with
 * what is expected. Most scenes lie in the lower left corner of the screen, which is read back as
 * rows of letters, so that a whole image fits into one string. A change to a widget shows only
 * after the next drawing, and the pixels kept from the last one stay until then. Other scenes end
 * cameras, textures, materials or a whole canvas between or during drawings.
 */
#include <gtest/gtest.h>

#include "CanvasStudio.h"
#include "engine/draw/CommandList.h"
#include "engine/draw/Renderer.h"
#include "engine/fonts/GlyphAtlas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "engine/ui/graphics/MeshEffect.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/graphics/RectMask.h"
#include "engine/ui/graphics/UiMesh.h"

namespace engine {
namespace {

constexpr Color32 red(255, 0, 0), green(0, 255, 0), blue(0, 0, 255), white(255, 255, 255), black(0, 0, 0),
    violet(255, 0, 255);

// Shares one small texture and a sprite on it. Point filtering keeps stretched pixels in their
// pure colours; blended ones would match no letter.
class WidgetPictures : public CanvasStudio {
 protected:
  WidgetPictures() { texture.SetFilter(TextureFilter::Point); }

  // The lower left corner of the screen, from the top down, a letter a pixel.
  std::string Corner(int width, int height) {
    // Each call draws anew, so changes made just before it are seen.
    const Picture& picture = Draw();
    std::string rows;
    for (int y = height - 1; y >= 0; y--) {
      for (int x = 0; x < width; x++) {
        const Color32& color = picture.At(x, y);
        // A point stands for any other colour too, not just for the black background.
        rows += color == red ? 'r' : color == green ? 'g' : color == blue ? 'b' : color == white ? 'w' : '.';
      }
      if (y > 0) rows += ' ';
    }
    return rows;
  }

  // A red edge around a green and a blue pixel, each two pixels high.
  Texture texture{Picture{4,
                          4,
                          {red, red, red, red, red, green, blue, red, //
                           red, green, blue, red, red, red, red, red}}};
  // The border of one pixel on each side is what sliced and tiled images keep at its size.
  Sprite sprite{&texture, {0, 0, 4, 4}, Vector4(1)};
};

// Sliced to 6 wide, the two border pixels stay and the green and blue stretch over the 4 between:
// rggbbr. Tiled to 7 wide, the 5 between are filled by repeating them, the last pair cut: rgbgbgr.
// Keeping its proportions, the image fills only 4 of 8.
TEST_F(WidgetPictures, ImageCoversItsRectangle) {
  struct Case {
    const char* what;
    Vector2 size;
    std::function<void(Image&)> set;
    const char* shown;
  } cases[] = {
      {"simple", {4, 4}, [](Image&) {}, "rrrr rgbr rgbr rrrr"},
      {"stretched", {8, 4}, [](Image&) {}, "rrrrrrrr rrggbbrr rrggbbrr rrrrrrrr"},
      {"own proportions",
       {8, 4},
       [](Image& image) { image.SetPreserveAspect(true); },
       "rrrr.... rgbr.... rgbr.... rrrr...."},
      {"sliced", {6, 4}, [](Image& image) { image.SetType(ImageType::Sliced); }, "rrrrrr rggbbr rggbbr rrrrrr"},
      {"sliced, too small", {2, 2}, [](Image& image) { image.SetType(ImageType::Sliced); }, "rr rr"},
      {"only the border",
       {6, 4},
       [](Image& image) {
         image.SetType(ImageType::Sliced);
         image.SetFillCenter(false);
       },
       "rrrrrr r....r r....r rrrrrr"},
      {"tiled, the last one cut",
       {7, 4},
       [](Image& image) { image.SetType(ImageType::Tiled); },
       "rrrrrrr rgbgbgr rgbgbgr rrrrrrr"},
      {"no sprite", {2, 2}, [](Image& image) { image.SetSprite(nullptr); }, "ww ww"},
  };
  for (const Case& c : cases) {
    Image& image = AddColor({0, 0, c.size.x, c.size.y}, Color::White);
    // Set before the case's own change, which may take the sprite away again. A new image for each
    // case keeps settings from carrying over.
    image.SetSprite(&sprite);
    c.set(image);
    EXPECT_EQ(Corner(int(c.size.x), int(c.size.y)), c.shown) << c.what;
    DestroyNow(&image.Object());
  }
}

// Round fills turn from their origin: a quarter clockwise from the top is the upper right, three
// quarters the other way leave just that quarter empty. Half of a half turn about the middle of
// the lower edge, clockwise, covers the left side. At 0.9999 the missing sliver is too thin to
// cost a pixel.
TEST_F(WidgetPictures, FilledImageShowsAPart) {
  struct Case {
    FillMethod method;
    FillOrigin origin;
    float amount;
    bool clockwise;
    const char* shown;
  } cases[] = {
      {FillMethod::Horizontal, FillOrigin::Left, 0.25f, true, "w... w... w... w..."},
      {FillMethod::Horizontal, FillOrigin::Right, 0.5f, true, "..ww ..ww ..ww ..ww"},
      {FillMethod::Vertical, FillOrigin::Top, 0.25f, true, "wwww .... .... ...."},
      {FillMethod::Vertical, FillOrigin::Bottom, 0, true, ".... .... .... ...."},
      {FillMethod::Radial360, FillOrigin::Top, 0.25f, true, "..ww ..ww .... ...."},
      {FillMethod::Radial360, FillOrigin::Top, 0.75f, false, "ww.. ww.. wwww wwww"},
      {FillMethod::Radial360, FillOrigin::Left, 0.5f, true, "wwww wwww .... ...."},
      {FillMethod::Radial180, FillOrigin::Bottom, 0.5f, true, "ww.. ww.. ww.. ww.."},
      {FillMethod::Radial180, FillOrigin::Right, 0.5f, false, "wwww wwww .... ...."},
      {FillMethod::Radial90, FillOrigin::LowerLeft, 0.9999f, true, "wwww wwww wwww wwww"},
      {FillMethod::Radial360, FillOrigin::Top, 1, true, "wwww wwww wwww wwww"},
  };
  Image& image = AddColor({0, 0, 4, 4}, Color::White);
  image.SetType(ImageType::Filled);
  // One image serves all cases, so each sets all four properties.
  for (const Case& c : cases) {
    image.SetFillMethod(c.method);
    image.SetFillOrigin(c.origin);
    image.SetFillAmount(c.amount);
    image.SetFillClockwise(c.clockwise);
    EXPECT_EQ(Corner(4, 4), c.shown) << EnumName(c.method) << " from " << EnumName(c.origin) << " " << c.amount;
  }
}

TEST_F(WidgetPictures, RawImageShowsAPartOfItsTexture) {
  texture.SetWrap(TextureWrap::Repeat);
  auto& image = Add<RawImage>({0, 0, 4, 2});
  image.SetTexture(&texture);
  // Starts one pixel in from the left and from below and takes the full width but half the height:
  // columns 1, 2, 3 and then 0 again, in the two middle rows, which reads gbrr.
  image.SetUvRect({0.25f, 0.25f, 1, 0.5f});
  EXPECT_EQ(Corner(4, 2), "gbrr gbrr");
  Texture opacity(Picture{1, 1, {black}});
  // The second texture gives the opacity, and its black hides the image whole.
  image.SetAlphaTexture(&opacity);
  EXPECT_EQ(Corner(4, 2), ".... ....");
}

// What overlaps keeps its order, all else is drawn together.
TEST_F(WidgetPictures, WidgetsShareDrawCalls) {
  Texture other(Picture{1, 1, {green}});
  Sprite otherSprite(&other);
  // Icon and text of a row don't overlap, but both lie on the row's background. So 90 widgets need
  // only two draw calls.
  for (int i = 0; i < 30; i++) {
    SceneObject& row = AddColor({0, float(i) * 10, 300, 10}, Color::White).Object();
    Image& icon = AddColor({0, 0, 10, 10}, Color::White, &row);
    icon.SetSprite(&otherSprite);
    Add<Text>({20, 0, 100, 10}, &row).SetText("row");
  }
  Draw();
  EXPECT_EQ(DrawCalls(), 2u);
  EXPECT_EQ(shown.At(5, 295), green);

  // The strip must come after the icons that it covers, which costs a third call. Joined to an
  // earlier one it would lie below them, and the pixel at 15 would stay green.
  AddColor({0, 0, 400, 20}, {0, 0, 1}); // over the lowest rows
  Draw();
  EXPECT_EQ(DrawCalls(), 3u);
  EXPECT_EQ(shown.At(5, 15), blue);
  EXPECT_EQ(shown.At(5, 25), green);
}

TEST_F(WidgetPictures, StillScreenUploadsNothing) {
  Image& image = AddColor({0, 0, 10, 10}, {1, 0, 0});
  auto& text = Add<Text>({0, 20, 100, 20});
  text.SetText("still");
  auto& group = canvas->Object().Add<CanvasGroup>();
  Draw();
  // The first drawing uploads the new meshes, and the second must find nothing changed.
  Draw();
  EXPECT_EQ(DrawStatistics::lastFrame.uploads, 0u);

  // Moving the image and fading its group must show without a new mesh, so the version has to stay
  // as it is.
  uint32_t version = image.Drawing().version;
  image.Rectangle().SetAnchoredPosition({100, 0});
  Draw();
  EXPECT_EQ(shown.At(5, 5), black);
  EXPECT_EQ(shown.At(105, 5), red);
  group.SetAlpha(0.5f);
  Draw();
  EXPECT_NEAR(shown.At(105, 5).r, 128, 1);
  EXPECT_EQ(image.Drawing().version, version); // its mesh is the same
  image.SetTint({0, 1, 1, 1});
  Draw();
  EXPECT_EQ(shown.At(105, 5), black);
  // What is wholly transparent isn't drawn at all.
  group.SetAlpha(0);
  Draw();
  EXPECT_EQ(DrawCalls(), 0u);
}

// Effects and the like lie between canvases, by their sorting orders.
TEST_F(WidgetPictures, CanvasesAndRenderersAreSortedTogether) {
  auto& front = SceneObject::Create("front").Add<Canvas>();
  front.SetCamera(&camera);
  front.sortingOrder = 2;
  AddColor({0, 0, 2, 1}, {0, 0, 1}, &front.Object());
  AddColor({0, 0, 6, 1}, {1, 0, 0});

  Material material("Unlit");
  auto& renderer = SceneObject::Create("effect").Add<MeshRenderer>();
  renderer.mesh = &Mesh::Square();
  renderer.materials = {&material};
  renderer.sortingOrder = 1;
  renderer.Object().SetLocalPosition(camera.ScreenToWorld({0, 0, 50}));
  // The screen is 300 pixels high and shows twice the orthographic size, so that quotient is one
  // pixel in world units. The square is 8 of them wide around the corner, and 4 are seen to the
  // right. The blue in front covers 2 of these, which gives bbwwrr.
  renderer.Object().SetLocalScale(Vector3(8 * 2 * camera.orthographicSize / 300)); // 4 pixels to each side
  EXPECT_EQ(Corner(6, 1), "bbwwrr");
  renderer.sortingOrder = -1;
  EXPECT_EQ(Corner(6, 1), "bbrrrr");
  front.Object().SetLayer(3); // which the camera doesn't see
  // The layers are bits: 1 stands for layer 0 alone, so the canvas on layer 3 drops out.
  camera.layers = 1;
  EXPECT_EQ(Corner(6, 1), "rrrrrr");
}

// Such a canvas needs no camera at all: it covers what the camera has drawn and stays when the
// camera is turned off, while the canvas that belongs to the camera goes with it.
TEST_F(WidgetPictures, CanvasWithoutCameraLiesOverTheScreen) {
  AddColor({0, 0, 4, 2}, {1, 0, 0});
  auto& over = SceneObject::Create("over").Add<Canvas>();
  AddColor({2, 0, 4, 1}, {0, 0, 1}, &over.Object());
  EXPECT_EQ(Corner(6, 2), "rrrr.. rrbbbb");
  camera.SetEnabled(false);
  EXPECT_EQ(Corner(6, 2), "...... ..bbbb");
}

TEST_F(WidgetPictures, CanvasGoesFromOneCameraToAnother) {
  AddColor({0, 0, 4, 1}, {1, 0, 0});
  EXPECT_EQ(Corner(6, 1), "rrrr..");
  auto& other = SceneObject::Create("other").Add<Camera>();
  // The view of this camera starts at half the height, so the canvas' lower edge moves to row 150.
  // The camera draws later and clears nothing, which leaves the picture of the first one below it.
  other.viewportCorner = {0, 0.5f};
  other.clear = CameraClear::Nothing;
  other.depth = 1;
  canvas->SetCamera(&other);
  EXPECT_EQ(Corner(6, 1), "......");
  EXPECT_EQ(shown.At(3, 150), red);
  DestroyNow(&other.Object());
  EXPECT_EQ(Corner(6, 1), "rrrr.."); // over the screen
}

// What lies behind a dialog may be drawn into a smaller texture, worked on there, and shown through a widget.
TEST_F(WidgetPictures, CanvasIsShownThroughATexture) {
  RenderTexture behind(200, 150);
  auto& filming = SceneObject::Create("filming").Add<Camera>();
  // The lower depth makes it draw before the main camera, so the texture is finished when the
  // widget shows it.
  filming.depth = -1;
  filming.target = &behind;
  filming.layers = 1 << 8;
  canvas->Object().SetLayer(8);
  // Keeps the canvas at 400 x 300 units on a target of half that size. The 8 x 4 rectangle becomes
  // 4 x 2 pixels there, and the widget stretches it back to 8 x 4.
  canvas->Object().Add<CanvasScaler>().referenceResolution = {400, 300};
  canvas->SetCamera(&filming);
  AddColor({0, 0, 8, 4}, {1, 0, 0});

  auto& front = SceneObject::Create("front").Add<Canvas>();
  front.SetCamera(&camera);
  // The main camera sees only layer 0, so the canvas on layer 8 reaches the screen through the
  // texture alone.
  camera.layers = 1;
  Add<RawImage>({0, 0, 400, 300}, &front.Object()).SetTexture(&behind);
  behind.SetFilter(TextureFilter::Point);
  EXPECT_EQ(Corner(10, 6), ".......... .......... rrrrrrrr.. rrrrrrrr.. rrrrrrrr.. rrrrrrrr..");

  Material inverting("Copy");
  // White times one minus the target, plus nothing of the target, inverts what is there: black
  // turns white, and red turns to a mix of green and blue, which reads as a point.
  inverting.state = RenderState{.blend = {BlendFactor::OneMinusTargetColor, BlendFactor::Zero},
                                .depthTest = DepthTest::Always,
                                .writesDepth = false};
  CommandList work("invert");
  work.Copy(&Texture::White(), CommandTexture::CameraTarget(), &inverting);
  filming.AddCommands(CameraPoint::AfterEverything, work);
  EXPECT_EQ(Corner(10, 6), "wwwwwwwwww wwwwwwwwww ........ww ........ww ........ww ........ww");
}

// Ends the canvas above it as soon as its own rectangle changes size, that is, from within the
// layout.
class EndsItsCanvas : public UiComponent {
 public:
  void OnRectSizeChanged() override { DestroyNow(&Canvas::Above(Object())->Object()); }
  COMPONENT(EndsItsCanvas, UiComponent)
};

// The first drawing leaves the image at its size. In the second, the handler that runs just before
// rendering lets the list size its children, so the canvas ends in the middle of that drawing.
// Nothing may be drawn of it then, and its pointer in the fixture is no longer valid.
TEST_F(WidgetPictures, CanvasMayEndWhileItIsDrawn) {
  auto& list = Box("list", {0, 0, 100, 100}).Object().Add<VerticalLayoutGroup>();
  list.SetControlsChildren(false, false);
  Image& image = AddColor({0, 0, 10, 10}, {1, 0, 0}, &list.Object());
  image.Object().Add<EndsItsCanvas>();
  Draw();
  Connection drawing = Camera::onBeforeRender.Connect({&list, [&](Camera&) { list.SetControlsChildren(true, true); }});
  Draw();
  EXPECT_EQ(DrawCalls(), 0u);
}

// A canvas exactly on the near or far plane could be cut off by rounding. The uneven positions and
// angles bring up many different roundings, and three corners of the screen must stay red in all
// of them.
TEST_F(WidgetPictures, CanvasIsSeenOnThePlanesOfItsCamera) {
  AddColor({0, 0, 400, 300}, {1, 0, 0});
  camera.nearPlane = 0;
  camera.farPlane = 10;
  for (float step = 0; step < 10; step++) {
    camera.Object().SetLocalPosition({step * 0.37f, -10.1f, -10 + step * 0.73f});
    camera.Object().SetLocalEulerAngles({step * 7, step * 11, step});
    for (float plane : {camera.nearPlane, camera.farPlane}) {
      canvas->SetPlaneDistance(plane);
      Draw();
      EXPECT_TRUE(shown.At(5, 5) == red && shown.At(390, 290) == red && shown.At(5, 290) == red)
          << step << " " << plane;
    }
  }
}

TEST_F(WidgetPictures, MasksCutOffWhatIsBelowThem) {
  SceneObject& outer = Box("outer", {10, 10, 20, 20}).Object();
  SceneObject& inner = Box("inner", outer, {10, 0, 100, 100}).Object(); // 20 to 120
  auto& outerMask = outer.Add<RectMask>();
  auto& innerMask = inner.Add<RectMask>();
  // Reaches far beyond both masks, so each edge seen is that of a mask. Together they leave 20 to
  // 30 across and 10 to 30 upwards.
  Image& image = AddColor({-100, -100, 300, 300}, {1, 0, 0}, &inner);
  auto isShown = [&](int x, int y) { return shown.At(x, y) == red; };

  Draw();
  EXPECT_TRUE(isShown(20, 10) && isShown(29, 29));
  EXPECT_FALSE(isShown(19, 15) || isShown(30, 15) || isShown(25, 9) || isShown(25, 30));
  // Each mask answers for its own rectangle only: 15 is left of the inner one but within the
  // outer.
  EXPECT_FALSE(innerMask.IsRaycastLocationValid({15, 15}, &camera));
  EXPECT_TRUE(outerMask.IsRaycastLocationValid({15, 15}, &camera));

  innerMask.SetEnabled(false);
  Draw();
  EXPECT_TRUE(isShown(10, 10) && isShown(29, 29));
  EXPECT_FALSE(isShown(9, 15) || isShown(30, 15));

  // The order is left, lower, right, upper: 12 to 30 remain across and 10 to 27 upwards, for the
  // pointer as well as for the eye.
  outerMask.inset = {2, 0, 0, 3};
  Draw();
  EXPECT_TRUE(isShown(12, 26));
  EXPECT_FALSE(isShown(11, 15) || isShown(15, 27) || outerMask.IsRaycastLocationValid({11, 15}, &camera));
  outerMask.inset = {};

  // The left edge fades in over 10 pixels. Pixel 14 has its middle at 14.5, which is 4.5 of 10, so
  // 0.45 of the red is seen.
  outerMask.softness = {10, 0, 0, 0};
  Draw();
  EXPECT_NEAR(shown.At(14, 15).r, 255 * 0.45f, 2);
  EXPECT_TRUE(isShown(21, 15));

  // A mask may leave the fading to a material.
  outerMask.softness = {};
  Material fading("Widget");
  for (const char* keyword : {"CLIPPING", "SOFT_CLIPPING"}) fading.SetKeyword(PropertyId(keyword), true);
  fading.SetVector(PropertyId("_ClipRectSoft"), {-0.1f, -1000, 1000, 1000});
  image.SetMaterial(&fading);
  Draw();
  EXPECT_NEAR(shown.At(14, 15).r, 255 * 0.45f, 2);

  // Now it starts far to the right of the outer mask, which ends at 30, so no draw call is spent
  // on it. Moved out to the canvas it must lose that clipping and appear.
  image.Rectangle().SetAnchoredPosition({50, 0}); // hidden whole
  Draw();
  EXPECT_EQ(DrawCalls(), 0u);
  image.Object().SetParent(&canvas->Object());
  Draw();
  EXPECT_TRUE(isShown(80, 15));
}

// Takes the mesh apart into triangles, scales and then shifts their corners, and puts it back. The
// mesh has to be cleared in between, or the old triangles would stay too. Corners are no longer
// shared afterwards, so a quad has 6 vertices instead of 4. The quads are counted before that, on
// the mesh as it comes in.
class Shift : public MeshEffect {
 public:
  void ModifyMesh(UiMesh& mesh) override {
    quads = mesh.VertexCount() / 4;
    std::vector<UiVertex> corners;
    mesh.GetTriangleStream(corners);
    for (UiVertex& corner : corners) corner.position = corner.position * factor + Vector3(by, 0);
    mesh.Clear();
    mesh.AddTriangleStream(corners);
  }
  int quads = 0;
  float factor = 1;
  Vector2 by;
  COMPONENT(Shift, MeshEffect)
};

// Leaves triangles whose corners don't exist and then fails.
class Broken : public MeshEffect {
 public:
  void ModifyMesh(UiMesh& mesh) override {
    mesh.AddTriangle(0, 1, 1000);
    mesh.AddTriangle(-1, 1, 2);
    throw std::runtime_error("broken effect");
  }
  COMPONENT(Broken, MeshEffect)
};

// Shifted by 1 and then doubled, the 2 pixels wide image reaches from 2 to 6; the other way round
// it would be 1 to 5. The effect that fails between them is logged and doesn't keep the last one
// from running.
TEST_F(WidgetPictures, MeshEffectsRunInTheirOrder) {
  Image& image = AddColor({0, 0, 2, 2}, {1, 0, 0});
  image.Object().Add<Shift>().by = {1, 0};
  image.Object().Add<Broken>();
  image.Object().Add<Shift>().factor = 2;
  EXPECT_EQ(Corner(8, 5), "........ ..rrrr.. ..rrrr.. ..rrrr.. ..rrrr..");
  EXPECT_TRUE(log.Has("broken effect"));
  log.entries.clear();
}

TEST_F(WidgetPictures, TextHasAQuadForEachUnit) {
  auto& text = Add<Text>({0, 0, 200, 20});
  text.SetText("a<b>b</b>c");
  auto& effect = text.Object().Add<Shift>();
  Draw();
  // Every character of the string counts, those of the tags too: 3 letters and 7 for the tags.
  // Only the letters have a size.
  EXPECT_EQ(effect.quads, 10);
  const WidgetDrawing& drawing = text.Drawing();
  int seen = 0;
  // Six vertices a quad, since the effect has split it into triangles. The first and third are
  // opposite corners and coincide when it has no size.
  for (size_t i = 0; i < drawing.vertices.size(); i += 6) {
    seen += drawing.vertices[i].position != drawing.vertices[i + 2].position;
  }
  EXPECT_EQ(seen, 3);

  // It is set in the pixels of the screen, whatever they measure on the canvas.
  float width = text.PreferredWidth(), pixels = text.BuiltLayout().Bounds().width;
  canvas->SetScaleFactor(2);
  Draw();
  EXPECT_NEAR(text.BuiltLayout().Bounds().width, pixels * 2, 4);
  EXPECT_NEAR(text.PreferredWidth(), width, 2);
}

TEST_F(WidgetPictures, PixelPerfectTextStaysSharpWhereverItStops) {
  canvas->isPixelPerfect = true;
  auto& text = Add<Text>({0, 0, 40, 16});
  text.SetText("鋭");
  std::vector<Color32> pixels = Draw().pixels;
  // Less than half a pixel each way, so the text must land on the same pixels as before. The
  // comparison is made at the second drawing after the move.
  text.Rectangle().SetAnchoredPosition({0.3f, 0.4f});
  Draw();
  EXPECT_EQ(Draw().pixels, pixels);
}

TEST_F(WidgetPictures, TextSurvivesACrowdedAtlas) {
  auto& text = Add<Text>({0, 0, 100, 20});
  text.SetText("Ab あ");
  std::vector<Color32> pixels = Draw().pixels;
  // Large blocks are reserved until the atlas has all its pages. The text must then look the same
  // although the epoch has changed, so it can't rely on the places its glyphs had before.
  GlyphAtlas& atlas = GlyphAtlas::instance();
  uint32_t epoch = atlas.Epoch();
  while (atlas.PageCount() < GlyphAtlas::MaxPages) atlas.Reserve(2000, 2000);
  EXPECT_EQ(Draw().pixels, pixels);
  EXPECT_NE(atlas.Epoch(), epoch);
}

TEST_F(WidgetPictures, WhatIsBrokenIsStoodInFor) {
  // Held by a pointer so that it can end while the sprite still refers to it.
  auto lost = std::make_unique<Texture>(Picture{1, 1, {green}});
  Sprite lostSprite(lost.get());
  AddColor({0, 0, 1, 1}, Color::White).SetSprite(&lostSprite);
  lost.reset();

  Material unknown("No/Such Shader");
  AddColor({1, 0, 1, 1}, Color::White); // what lies below it is no reason to hide it
  AddColor({1, 0, 1, 1}, Color::White).SetMaterial(&unknown);
  auto material = std::make_unique<Material>("Widget");
  AddColor({2, 0, 1, 1}, {1, 0, 0}).SetMaterial(material.get());
  // Uses the material once, so that it ends after its widget was drawn with it and not before.
  Draw();
  material.reset();

  Font font("torn.ttf", "no font at all");
  auto& text = Add<Text>({10, 0, 100, 30});
  text.SetFont(&font);
  text.SetText("W");
  Draw();
  EXPECT_EQ(shown.At(0, 0), violet);
  EXPECT_EQ(shown.At(1, 0), violet);
  EXPECT_EQ(shown.At(2, 0), violet);
  // A font that can't be read still gives the text something to show, and the log names it.
  EXPECT_FALSE(text.BuiltLayout().Vertices().empty());
  EXPECT_TRUE(log.Has("No/Such Shader") && log.Has("torn.ttf"));
  log.entries.clear();
}

} // namespace
} // namespace engine
