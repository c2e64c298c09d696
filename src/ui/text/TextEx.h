#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/base/Callback.h"
#include "engine/ui/graphics/Text.h"

// The text of all pages: with a shadow, an outline, a second colour towards the lower edge of its letters, and room
// between them.
class TextEx : public engine::Text {
 public:
  engine::Color gradientColor{1, 1, 1}; // of the lower edge of each letter
  engine::Color shadowColor{0, 0, 0, 0.5f};
  engine::Color outlineColor{0, 0, 0, 0.5f};
  engine::Vector2 shadowDisrance{1, -1};
  engine::Vector2 outlineDisrance{1, -1};
  bool enableGradient = false;
  bool enableShadow = false;
  bool enableOutline = false;
  bool enableCharSpacing = false;
  float charSpacing = 0; // behind each letter, in percent of the font size
  bool clipping = true;  // whether the masks above it clip it
  bool serif = false;    // in the lettering of titles

  // With style tags, its preferred width is that of its lines as they are broken now, not that of whole paragraphs.
  bool richTextMyOverflow = false;

  // The game's own tags. The first may build the mesh of a text with tags, and then answers true; the second gives a
  // text as it is to be measured, without them.
  static inline engine::Callback<bool(TextEx& text, engine::UiMesh& mesh)> onRichTextProcess;
  static inline engine::Callback<std::string(const std::string& text)> parseRichText2;

  // Builds the mesh of another text in place of its own, with one quad for each 16-bit unit. In uv1.x each quad has the
  // number of the unit with which it appears when the text comes letter by letter.
  void PopulateMeshEx(std::u16string_view text, engine::UiMesh& mesh);
  // Adds quads as it draws its letters: the shadow of them all, the four copies of their outline, then they themselves.
  void AddTextVertices(engine::UiMesh& mesh, std::span<engine::UiVertex> quads) const;

  void OnObjectEnabled() override;
  float PreferredWidth() override;
  float PreferredHeight() override;
  engine::Vector2 PreferredSize() { return {PreferredWidth(), PreferredHeight()}; }
  // How much more room a text would take here than the widget's own, or than a second one.
  float GetPreferredWidthDifference(const std::string& a, const std::string& b);
  float GetPreferredWidthDifference(const std::string& a) { return GetPreferredWidthDifference(a, GetText()); }
  float GetPreferredHeightDifference(const std::string& a, const std::string& b);
  float GetPreferredHeightDifference(const std::string& a) { return GetPreferredHeightDifference(a, GetText()); }

  // The room behind each letter.
  float Spacing() const { return enableCharSpacing ? charSpacing * float(FontSize()) / 100 : 0; }

  void SetClipRect(const engine::Rect& onCanvas, bool valid) override {
    Text::SetClipRect(onCanvas, valid && clipping);
  }

 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override;

 private:
  void SpaceOut(std::span<engine::UiVertex> quads);
  void AddCopy(engine::UiMesh& mesh, std::span<const engine::UiVertex> quads, const engine::Vector2& offset,
               const engine::Color& color) const;
  std::u16string ToMeasure(const std::string& text) const;
  float MeasureWidth(const std::string& text) const;
  float MeasureHeight(const std::string& text) const;

  COMPONENT(TextEx, Text, gradientColor, shadowColor, outlineColor, shadowDisrance, outlineDisrance, enableGradient,
            enableShadow, enableOutline, enableCharSpacing, charSpacing, richTextMyOverflow, clipping, serif)
};
