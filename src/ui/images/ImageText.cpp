/*
 * Lays out a text as rows of sprites. A changed text marks the widget dirty; when its mesh is next
 * built, the text is cut into lines, AddLine appends one entry per known character to the
 * inherited images, and MultiImage draws them. The images are therefore a result, and whatever
 * else is put there is lost at the next build.
 */
#include "ui/images/ImageText.h"

#include <algorithm>
#include <cmath>

#include "core/objects/SettingsClass.h"
#include "core/text/AsciiString.h"
#include "engine/text/Utf.h"

using engine::Vector2;

static const SettingsClass<ImageTextFontData> registeredImageTextFontData;

// Searches from the front, so the first of two equal keys wins. The pointer leads into the vector
// and goes stale when fonts changes.
const ImageTextFontData::Data* ImageTextFontData::Get(char16_t character) const {
  const auto found = std::ranges::find(fonts, int32_t(character), &Data::key);
  return found == fonts.end() ? nullptr : &*found;
}

// An equal text returns early, so setting it again does not show changed fields; that takes Dirty.
void ImageText::SetText(std::string_view text) {
  if (text == m_Text) return;
  m_Text = text;
  Dirty();
}

void ImageText::SetInt(int value, int digitCount, char padChar) {
  SetAsciiString(AsciiString(value, digitCount, padChar));
}

void ImageText::SetAsciiString(const AsciiString& text) {
  SetText(text.Bytes());
}

void ImageText::Dirty() {
  SetAllDirty();
}

// Asks the font rather than the images, which stay empty until the first mesh is built. One
// texture serves the whole text, so all pictures of a font have to lie in it.
engine::Texture* ImageText::MainTexture() const {
  if (m_FontData) {
    for (const ImageTextFontData::Data& data : m_FontData->fonts) {
      if (data.sprite && data.sprite->GetTexture()) return data.sprite->GetTexture();
    }
  }
  return MultiImage::MainTexture();
}

void ImageText::OnPopulateMesh(engine::UiMesh& mesh) {
  images.clear();
  const std::u16string text = engine::ToUtf16(m_Text);
  float bottom = 0, top = 0; // of the last line and of the next one
  // With <= a text that ends in a line break still gets its empty last line; the last pass leaves
  // start at size + 1, which ends the loop.
  for (size_t start = 0; m_FontData && start <= text.size();) {
    const size_t end = std::min(text.find(u'\n', start), text.size());
    AddLine(std::u16string_view(text).substr(start, end - start), top);
    start = end + 1;
  }
  for (const ImageData& image : images) bottom = std::min(bottom, image.rect.y);

  // From lines that hang from the centre to the whole block at its place.
  const float height = PixelAdjustedRect().height, anchor = engine::PivotOf(m_Alignment).y;
  for (ImageData& image : images) {
    // In a widget 100 high, two lines of 20 reach from 0 down to -40. Anchored at 0.5 they move by
    // -50 + 40 + 0.5 * 60 = 20 and so span -20 to 20.
    image.rect.y += -height / 2 - bottom + anchor * (height + bottom);
    for (float* value : {&image.rect.x, &image.rect.y, &image.rect.width, &image.rect.height}) {
      *value = std::nearbyint(*value);
    }
  }
  MultiImage::OnPopulateMesh(mesh);
}

void ImageText::AddLine(std::u16string_view line, float& top) {
  const size_t first = images.size();
  float pen = 0, width = 0, height = 0;
  for (const char16_t character : line) {
    const ImageTextFontData::Data* data = m_FontData->Get(character);
    if (!data) continue;
    // An entry without a sprite still moves the pen by a fixed size or step, and MultiImage skips
    // it when drawing, so it can act as a space.
    const Vector2 own = data->sprite ? data->sprite->Size() : Vector2(0);
    const Vector2 size = m_FontScale * (m_FixedFontSize ? m_FontSize : own);
    const float step = m_FixedFontStep ? m_FixedFontStepWidth * data->fixedStepWidthRate : size.x;
    // A picture 10 wide in a step of 16 moves in by 3 at an alignment of 0.5.
    const float inset = m_FixedFontStep ? m_FixedFontStepAlignment * (step - size.x) : 0;
    images.push_back({data->sprite, {pen + inset, 0, size.x, size.y}});
    // Measured before the spacing is added, so the gap after the last character does not push the
    // line off its place.
    width = std::max(width, pen + step);
    height = std::max(height, size.y);
    pen += step + m_FontSpace.x;
  }
  const float room = PixelAdjustedRect().width;
  const float left = -room / 2 + engine::PivotOf(m_Alignment).x * (room - width);
  for (size_t i = first; i < images.size(); i++) {
    images[i].rect.x += left;
    images[i].rect.y = top - height; // all stand on the line
  }
  top -= height + m_FontSpace.y;
}
