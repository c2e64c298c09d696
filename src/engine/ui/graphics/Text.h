#pragma once

#include <string>
#include <string_view>

#include "engine/describe/Description.h"
#include "engine/fonts/TextLayout.h"
#include "engine/ui/Layout.h"
#include "engine/ui/graphics/MeshGraphic.h"
#include "engine/ui/graphics/UiMesh.h"

namespace engine {

// Shows a text. Its mesh has one quad for each 16-bit unit, in order, whether it is seen or not: mesh effects find each
// character by its number.
class Text : public MeshGraphic, public ILayoutElement {
 public:
  // Somebody has set it since it was made, or its template says that its words stay: it is no sample.
  bool isTold = false;

  virtual const std::string& GetText() const { return text_; }
  virtual void SetText(std::string_view text);
  // What it draws and measures: a derived class may show another text than was set, such as one without its own tags.
  virtual std::string ShownText() const { return GetText(); }

  Font* GetFont() const { return font_.Get(); } // null: the standard font
  void SetFont(Font* font) { Change(font_, font); }
  int FontSize() const { return fontSize_; }
  void SetFontSize(int size) { Change(fontSize_, size); }
  FontStyle GetFontStyle() const { return fontStyle_; }
  void SetFontStyle(FontStyle style) { Change(fontStyle_, style); }
  TextAnchor Alignment() const { return alignment_; }
  void SetAlignment(TextAnchor anchor) { Change(alignment_, anchor); }
  HorizontalWrap GetHorizontalWrap() const { return horizontalWrap_; }
  void SetHorizontalWrap(HorizontalWrap wrap) { Change(horizontalWrap_, wrap); }
  VerticalWrap GetVerticalWrap() const { return verticalWrap_; }
  void SetVerticalWrap(VerticalWrap wrap) { Change(verticalWrap_, wrap); }
  float LineSpacing() const { return lineSpacing_; } // parts of the lines' own height
  void SetLineSpacing(float spacing) { Change(lineSpacing_, spacing); }
  bool HasRichText() const { return richText_; } // style tags take effect
  void SetRichText(bool hasTags) { Change(richText_, hasTags); }
  // The largest size between the two at which the text fits into its rectangle.
  bool HasBestFit() const { return bestFit_; }
  int BestFitMinSize() const { return bestFitMinSize_; }
  int BestFitMaxSize() const { return bestFitMaxSize_; }
  void SetBestFit(bool fits) { Change(bestFit_, fits); }

  // How it is set in a rectangle of that size, at the scale of its canvas.
  TextSettings SettingsFor(const Vector2& size) const;
  // As it was last built: where each character and line stands, in pixels from the pivot. Whoever builds the mesh in
  // another way uses it too.
  TextLayout& BuiltLayout() { return layout_; }
  // For measuring only: what was built stays.
  static TextLayout& MeasuringLayout();
  // A vertex of a layout as one of a mesh: from pixels to units, then moved.
  static UiVertex ToUiVertex(const TextVertex& vertex, float pixelsPerUnit, const Vector2& offset);

  // In units of the canvas.
  virtual float PreferredWidth();
  virtual float PreferredHeight(); // at the width that it has
  LayoutSizes SizesAlong(Axis axis) override;

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnCanvasHierarchyChanged() override;

 protected:
  void OnPopulateMesh(UiMesh& mesh) override;
  float PixelsPerUnit() const;
  Vector2 SnappingOffset() const; // puts the text on whole pixels where the canvas wants that

 private:
  template <class T>
  void Change(T& field, const std::type_identity_t<T>& value) {
    if (field == value) return;
    field = value;
    SetVerticesDirty();
    SetLayoutDirty();
  }

  std::string text_;
  Ref<Font> font_;
  int fontSize_ = 14;
  FontStyle fontStyle_ = FontStyle::Normal;
  TextAnchor alignment_ = TextAnchor::UpperLeft;
  HorizontalWrap horizontalWrap_ = HorizontalWrap::Wrap;
  VerticalWrap verticalWrap_ = VerticalWrap::Truncate;
  float lineSpacing_ = 1;
  bool richText_ = true;
  bool bestFit_ = false;
  int bestFitMinSize_ = 10;
  int bestFitMaxSize_ = 40;

  TextLayout layout_;
  float builtScale_ = 0;

  COMPONENT(Text, MeshGraphic, text_, font_, fontSize_, fontStyle_, alignment_, horizontalWrap_, verticalWrap_,
            lineSpacing_, richText_, bestFit_, bestFitMinSize_, bestFitMaxSize_, isTold)
};

} // namespace engine
