/*
 * Gives tests that look at drawn pixels a canvas, a camera and a way to take a picture. A test
 * adds widgets with Add or AddColor, calls Draw and then examines the picture or the number of
 * draw calls. GoogleTest makes a new fixture for every test, so scene, log and picture aren't
 * carried over.
 */
#pragma once

#include "TestScreen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "tests/LogCapture.h"

namespace engine {

// GoogleTest finds this through the namespace of Color32, so it has to stay there. The casts make
// the channels print as numbers even if they are bytes.
inline void PrintTo(const Color32& color, std::ostream* out) {
  *out << int(color.r) << ' ' << int(color.g) << ' ' << int(color.b) << ' ' << int(color.a);
}

// A canvas before a camera, whose units are the pixels of the screen. Nothing may be logged in any test.
class CanvasStudio : public testing::Test, protected TestScreen {
 protected:
  CanvasStudio() {
    camera.isOrthographic = true;
    canvas->SetCamera(&camera);
  }
  ~CanvasStudio() override { EXPECT_EQ(log.entries, ""); }

  template <class Widget>
  Widget& Add(const Rect& rect, SceneObject* parent = nullptr) {
    return Box("widget", parent ? *parent : canvas->Object(), rect).Object().Add<Widget>();
  }
  Image& AddColor(const Rect& rect, const Color& color, SceneObject* parent = nullptr) {
    auto& image = Add<Image>(rect, parent);
    image.SetColor(color);
    return image;
  }

  const Picture& Draw() {
    GraphicsContext::Current().Present();
    world.Frame();
    GraphicsContext::Current().Present();
    // The reference returned is to the member, which the next Draw overwrites. Copy it to compare
    // two pictures.
    return shown = GraphicsContext::Current().ReadScreen();
  }
  static uint32_t DrawCalls() { return DrawStatistics::lastFrame.drawCalls; }

  LogCapture log;
  Camera& camera = SceneObject::Create("camera").Add<Camera>();
  Picture shown;
};

} // namespace engine
