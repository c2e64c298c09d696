/*
 * Draws a sample page of panels, texts, gauges, a masked list and two buttons, and compares it
 * with a stored picture. The sprites are computed here instead of loaded, so the page needs no
 * image files of its own for them. Small helpers build the parts from coloured images and texts,
 * and later parts are drawn over earlier ones. The test ends with a limit on draw calls, which
 * holds only while most of the page is drawn together.
 */
#include <gtest/gtest.h>

#include "CanvasStudio.h"
#include "ReferencePicture.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/graphics/RectMask.h"

namespace engine {
namespace {

// Draws by asking for the colour of each pixel.
template <class ColorAt>
Picture Paint(int width, int height, ColorAt colorAt) {
  Picture picture{width, height, {}};
  for (int i = 0; i < width * height; i++) {
    // Half a pixel is added so that the colour is asked for at the pixel's centre, which keeps the
    // shapes symmetric.
    picture.pixels.push_back(Color32(colorAt(Vector2(i % width, i / width) + 0.5f)));
  }
  return picture;
}

// White with round corners.
Picture RoundedSquare(int size, float radius) {
  return Paint(size, size, [=](const Vector2& point) {
    // The way is how far the point lies outside an inner square whose corners are the centres of
    // the round ones; inside it is 0. With size 24 and radius 8, a pixel in the middle of an edge
    // is 7.5 away and gets 8 - 7.5 + 0.5 = 1, while the corner pixel is about 10.6 away and gets
    // 0.
    Vector2 half(float(size) / 2), way = max(abs(point - half) - half + radius, Vector2(0));
    return Color(1, 1, 1, std::clamp(radius - length(way) + 0.5f, 0.0f, 1.0f));
  });
}

Picture Ring(int size, float width) {
  return Paint(size, size, [=](const Vector2& point) {
    float radius = float(size) / 2, distance = length(point - radius);
    // The nearer of the two edges decides. For size 96 and width 12 the ring is opaque from 37 to
    // 47 away from the centre and fades out to 36 and 48.
    return Color(1, 1, 1, std::clamp(std::min(radius - distance, distance - radius + width), 0.0f, 1.0f));
  });
}

class SampleCanvas : public CanvasStudio {
 protected:
  Image& AddPanel(const Rect& rect, const Color& color, SceneObject* parent = nullptr) {
    Image& panel = AddColor(rect, color, parent);
    panel.SetSprite(&panelSprite);
    panel.SetType(ImageType::Sliced);
    return panel;
  }
  Text& AddText(const Rect& rect, std::string_view words, int size, TextAnchor anchor, SceneObject* parent = nullptr) {
    auto& text = Add<Text>(rect, parent);
    text.SetText(words);
    text.SetFontSize(size);
    text.SetAlignment(anchor);
    text.SetColor({0.95f, 0.96f, 1});
    return text;
  }
  // The order matters: a pale full ring, the filled part over it, then the number, which is cut
  // and not rounded, so 0.729 would read 72%.
  void AddGauge(const Rect& rect, float amount, const Color& color) {
    AddColor(rect, {1, 1, 1, 0.12f}).SetSprite(&ringSprite);
    Image& gauge = AddColor(rect, color);
    gauge.SetSprite(&ringSprite);
    gauge.SetType(ImageType::Filled);
    gauge.SetFillOrigin(FillOrigin::Top);
    gauge.SetFillAmount(amount);
    AddText(rect, std::to_string(int(amount * 100)) + "%", 20, TextAnchor::MiddleCenter);
  }
  void AddList(const Rect& rect) {
    SceneObject& list = AddPanel(rect, {0.09f, 0.11f, 0.17f}).Object();
    SceneObject& view = Box("view", list, {8, 8, rect.width - 16, rect.height - 16}).Object();
    view.Add<RectMask>().softness = {0, 32, 0, 0};
    const char* names[] = {"薬草 Herb",       "鉄の剣 Iron Sword", "革の盾 Shield",
                           "魔法の書 Spells", "銀の鍵 Silver Key", "古い地図 Old Map"};
    for (int i = 0; i < 6; i++) {
      // Rows are placed from the top down, 44 apart. In a list 224 high they start at 168, so the
      // fifth, at -8, is cut by the mask and the sixth, at -52, lies wholly outside it.
      float width = rect.width - 16, top = rect.height - 56 - float(i) * 44;
      SceneObject& row = AddPanel({0, top, width, 40}, {0.2f, 0.25f, 0.38f}, &view).Object();
      AddText({14, 0, width - 80, 40}, names[i], 18, TextAnchor::MiddleLeft, &row);
      AddText({width - 74, 0, 60, 40}, "×" + std::to_string(i * 7 + 3), 18, TextAnchor::MiddleRight, &row)
          .SetColor({1, 0.8f, 0.35f});
    }
  }

  // The textures come before the sprites that take their addresses: members are built in this
  // order and destroyed in reverse.
  Texture panelTexture{RoundedSquare(24, 8)};
  Texture ringTexture{Ring(96, 12)};
  // The border of 10 covers the corner radius of 8, so only the plain middle is stretched when a
  // panel is sliced.
  Sprite panelSprite{&panelTexture, {0, 0, 24, 24}, Vector4(10)};
  Sprite ringSprite{&ringTexture};
};

TEST_F(SampleCanvas, LooksAsItDid) {
  screen.Resize(560, 320);
  camera.backgroundColor = {0.13f, 0.16f, 0.24f};
  AddPanel({16, 16, 250, 288}, {0.17f, 0.21f, 0.32f});
  AddText({32, 260, 218, 32}, "<b>冒険の記録</b>  Journal", 22, TextAnchor::MiddleLeft);
  AddText({32, 150, 218, 104},
          "昨日、<color=#FFD166>北の森</color>で古い塔を見つけた。 The door was locked, but somebody had left "
          "a <i>silver key</i> under the stone.",
          16, TextAnchor::UpperLeft)
      .SetLineSpacing(1.25f);
  AddGauge({36, 40, 96, 96}, 0.72f, {0.3f, 0.85f, 0.6f});
  AddGauge({150, 40, 96, 96}, 0.35f, {1, 0.45f, 0.4f});
  AddList({282, 80, 262, 224});
  SceneObject& button = AddPanel({282, 16, 124, 48}, {0.25f, 0.5f, 0.95f}).Object();
  AddText({0, 0, 124, 48}, "決定 OK", 20, TextAnchor::MiddleCenter, &button);
  SceneObject& faded = AddPanel({420, 16, 124, 48}, {0.25f, 0.5f, 0.95f}).Object();
  AddText({0, 0, 124, 48}, "戻る Back", 20, TextAnchor::MiddleCenter, &faded);
  // The group's alpha reaches the label below the panel as well, so the whole button fades.
  faded.Add<CanvasGroup>().SetAlpha(0.4f);

  // Has to come before both checks, which look at what was drawn.
  Draw();
  ExpectLooksLike("tests/engine/ui/sample_canvas.png");
  EXPECT_LE(DrawCalls(), 4u);
}

} // namespace
} // namespace engine
