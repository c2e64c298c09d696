/*
 * Shows one paragraph with coloured spans and finds the link under a tap. Show keeps the text as
 * given and hands it to TextProhibition, which may put line feeds in. Since spans count units of
 * the given text, SourceUnits maps shown units back to it, and both the colouring of the mesh and
 * the search for a link go through that map and SpanAt.
 */
#include "shared/web/WebText.h"

#include <algorithm>

#include "engine/text/Utf.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/UiMesh.h"
#include "ui/text/TextProhibition.h"

using engine::HtmlPage;

void WebText::Show(const std::string& text, std::vector<HtmlPage::Span> spans) {
  SetRichText(false); // the page's words are no tags of ours
  enableShadow = enableOutline = enableGradient = false;
  source_ = engine::ToUtf16(text);
  spans_ = std::move(spans);
  // Without a link the paragraph takes no pointer hits.
  raycastTarget = std::ranges::any_of(spans_, [](const HtmlPage::Span& span) { return !span.link.empty(); });
  Object().GetOrAdd<TextProhibition>().SetText(text);
}

// For each unit that is shown: which one of the source it is. Line feeds were put in between.
std::vector<size_t> WebText::SourceUnits() const {
  std::vector<size_t> units;
  size_t unit = 0;
  for (const char16_t shown : engine::ToUtf16(GetText())) {
    units.push_back(unit);
    // A line feed that was put in doesn't match, so the source waits: for "abc" shown as "ab",
    // line feed, "c" the units are 0, 1, 2, 2.
    if (unit < source_.size() && source_[unit] == shown) unit++;
  }
  return units;
}

const HtmlPage::Span* WebText::SpanAt(size_t unit) const {
  const auto span =
      std::ranges::find_if(spans_, [unit](const HtmlPage::Span& one) { return unit >= one.start && unit < one.end; });
  return span != spans_.end() ? &*span : nullptr;
}

void WebText::OnPopulateMesh(engine::UiMesh& mesh) {
  TextEx::OnPopulateMesh(mesh);
  if (spans_.empty()) return;
  const std::vector<size_t> units = SourceUnits();
  // Four vertices in a row make one letter; the smaller count keeps both lists in range.
  for (size_t i = 0; i < std::min(units.size(), mesh.Vertices().size() / 4); i++) {
    const HtmlPage::Span* span = SpanAt(units[i]);
    if (!span) continue;
    const engine::Color32 color(span->link.empty() ? StrongColor : LinkColor);
    for (engine::UiVertex& corner : mesh.Vertices().subspan(i * 4, 4)) corner.color = color;
  }
}

void WebText::OnPointerClick(engine::PointerEventData& pointer) {
  const auto point = Rectangle().ScreenToLocal(pointer.position, pointer.PressCamera());
  const std::string link = point ? LinkAt(*point * PixelsPerUnit()) : "";
  if (!link.empty()) onLink(link);
}

// A finger is as wide as a letter.
std::string WebText::LinkAt(const engine::Vector2& point) {
  const float reach = float(FontSize()) * PixelsPerUnit() / 2;
  const std::vector<size_t> units = SourceUnits();
  const auto& characters = BuiltLayout().Characters();
  const auto& lines = BuiltLayout().Lines();
  for (size_t line = 0; line < lines.size(); line++) {
    // Heights grow upwards: a line reaches from its top down to top minus height.
    if (point.y > lines[line].top || point.y < lines[line].top - lines[line].height) continue;
    const size_t end = line + 1 < lines.size() ? size_t(lines[line + 1].start) : characters.size();
    for (size_t i = size_t(lines[line].start); i < std::min(end, units.size()); i++) {
      const float left = characters[i].position.x;
      const HtmlPage::Span* span = SpanAt(units[i]);
      // With a reach of 10, a letter at 100 that is 20 wide is hit between 90 and 130. Where
      // neighbours overlap, the first linked one wins.
      const bool isHit = point.x > left - reach && point.x < left + characters[i].advance + reach;
      if (isHit && span && !span->link.empty()) return span->link;
    }
  }
  return "";
}
