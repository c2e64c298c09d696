/*
 * Draws what the tags of a TextEx ask for, through function pointers that Init sets in TextEx and
 * TipsArea. OnRichTextProcess has the letters drawn first, then lets TagEffects move some of them
 * and add quads for readings and underlines. Runs count 16-bit units of the marked text, and the
 * same numbers find the letters' quads and their styles. The areas that take taps are children of
 * the text object and are used again from one drawing to the next.
 */
#include "ui/text/RichTextEx.h"

#include <algorithm>
#include <vector>

#include "data/tables/TextTables.h"
#include "engine/fonts/StandardFont.h"
#include "engine/fonts/StyledText.h"
#include "engine/objects/World.h"
#include "engine/text/Numbers.h"
#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/GlyphLine.h"
#include "ui/text/TextEx.h"
#include "ui/text/TextParser.h"
#include "ui/text/TipsArea.h"
#include "ui/text/VertexHelperEx.h"

using engine::Color32;
using engine::Rect;
using engine::UiMesh;
using engine::UiVertex;
using TextParser::MarkedText;
using TextParser::Run;

namespace {

// Constructing this object is what gets Init called.
const engine::AtFirstScene firstScene(engine::AtFirstScene::After, &RichTextEx::Init);

// Adds to the mesh of one text what its tags ask for.
class TagEffects {
 public:
  TagEffects(TextEx& text, const MarkedText& marked, UiMesh& mesh) : text_(text), marked_(marked), mesh_(mesh) {
    const engine::TextStyle base = {text.BuiltLayout().FontSize(), text.GetFontStyle(), Color32(text.GetColor())};
    styled_.Read(marked.text, base, 1, true);
    const auto letters = mesh.Vertices().last(marked.text.size() * 4); // before them lie their shadow and outline
    // Copied, since the mesh grows with the effects. The copy is also taken before ShiftDown, so
    // readings and underlines keep to where the letters stood before.
    letters_.assign(letters.begin(), letters.end());
  }

  // In all copies of the letters.
  void ShiftDown(const Run& sub) {
    const float way = float(engine::ParseInt(engine::ToUtf8(sub.argument)).value_or(0));
    // The mesh may hold only whole copies of the letters here, so this has to run before quads are
    // added. With 5 letters and one shadow it has 40 vertices, a copy is 20, and a run from 1 to 3
    // moves vertices 4 to 11 and 24 to 31.
    const size_t copy = letters_.size();
    const std::span<UiVertex> vertices = mesh_.Vertices();
    for (size_t first = 0; first < vertices.size(); first += copy) {
      VertexHelperEx::Move(vertices.subspan(first + sub.start * 4, (sub.end - sub.start) * 4), {0, -way});
    }
  }

  void AddReading(const Run& ruby) {
    // A reading written in the tag goes before that of the table.
    const std::u16string reading = ruby.argument.empty() ? FindReading(WordOf(ruby)) : ruby.argument;
    const std::optional<Rect> word = VertexHelperEx::GetRect(letters_, ruby.start, ruby.end);
    if (reading.empty() || !word) return;
    engine::TextStyle style = StyleAt(ruby.start);
    style.size /= 2;
    GlyphLine line(text_, reading, style);

    // A long one stays inside of the text's rectangle.
    const Rect room = text_.Rectangle().LocalRect();
    const float width = std::max(word->width, line.width);
    float left = word->x;
    if (width > word->width) {
      // In a room from 0 to 200, a reading 60 wide over a word centred at 190 would begin at 160;
      // it is held at 140. The left edge is applied last, so it wins where the reading is wider
      // than the room.
      left = std::max(std::min(word->Center().x - width / 2, room.Max().x - width), room.x);
    }
    constexpr float gap = 4;
    line.PlaceOver(left, width, word->Center().y + float(style.size) + gap);

    // Its letters appear along with those of the word.
    const size_t count = line.quads.size() / 4, length = ruby.end - ruby.start;
    for (size_t i = 0; i < line.quads.size(); i++) {
      // uv1.x holds the unit with which a quad appears. For 4 letters over a word of 2 that starts
      // at 10, the whole-number division gives 10, 10, 11, 11. The last letter of a reading always
      // goes with the last unit of the word.
      line.quads[i].uv1.x = float(ruby.start + ((i / 4 + 1) * length - 1) / count);
    }
    text_.AddTextVertices(mesh_, line.quads);
  }

  void AddTips(const Run& tips, std::vector<TipsArea*>& freeAreas) {
    const std::optional<Rect> word = VertexHelperEx::GetRect(letters_, tips.start, tips.end);
    if (!word) return;
    std::string key = engine::ToUtf8(tips.argument);
    // Without a key in the tag the word is its own key, if the table has it. Otherwise the key
    // stays empty, though the word still gets its area and underline.
    if (key.empty() && TipsContainer::Find(WordOf(tips))) key = WordOf(tips);
    TipsArea* area = nullptr;
    if (freeAreas.empty()) {
      // The new area hangs below the text object, where AreasOf finds it at the next drawing.
      area = &engine::SceneObject::Create(TipsArea::ObjectName, &text_.Object()).Add<TipsArea>();
    } else {
      area = freeAreas.back();
      freeAreas.pop_back();
    }
    area->Setup(*word, key);
    Underline(*word, StyleAt(tips.start));
  }

 private:
  std::string WordOf(const Run& run) const {
    std::string word; // without tags of style
    for (size_t i = run.start; i < run.end; i++) {
      // Units that belong to a tag have no character.
      if (const char32_t letter = styled_.Units()[i].character) engine::AppendUtf8(word, letter);
    }
    return word;
  }
  static std::u16string FindReading(const std::string& word) {
    const RubyRow* row = RubyContainer::Find(word);
    return row ? engine::ToUtf16(row->ruby) : std::u16string();
  }
  engine::TextStyle StyleAt(size_t unit) const {
    const engine::TextUnit& style = styled_.Units()[unit];
    return {style.size, style.style, style.color};
  }

  // With dashes, the last of which ends with the word. They appear when the whole text is there.
  void Underline(const Rect& word, engine::TextStyle style) {
    const engine::Font* font = text_.GetFont() ? text_.GetFont() : &engine::StandardFont();
    style.size = font->baseSize;
    // With a gradient the line takes the gradient's colour instead of that of the letters.
    if (text_.enableGradient && text_.gradientColor != text_.GetColor()) style.color = Color32(text_.gradientColor);
    GlyphLine dash(text_, u"—", style);
    dash.PlaceUnder(word.x, word.y);
    const float end = word.Max().x;
    for (UiVertex& corner : dash.quads) corner.uv1.x = float(marked_.text.size());
    for (float x = word.x; x < end; x += dash.width) {
      std::vector<UiVertex> quad = dash.quads;
      // Under a word from 0 to 50, dashes of 20 begin at 0, 20 and 40, and the third is pressed
      // together to end at 50. The quad is a copy, so the dash itself keeps its shape for the next
      // step.
      for (UiVertex& corner : quad) corner.position.x = std::min(corner.position.x, end);
      mesh_.AddQuads(quad);
      VertexHelperEx::Move(dash.quads, {dash.width, 0});
      // A dash without width would never reach the end of the word.
      if (dash.width <= 0) break;
    }
  }

  TextEx& text_;
  const MarkedText& marked_;
  UiMesh& mesh_;
  engine::StyledText styled_;
  std::vector<UiVertex> letters_;
};

std::vector<TipsArea*> AreasOf(const engine::SceneObject& text) {
  std::vector<TipsArea*> areas;
  for (size_t i = 0; i < text.ChildCount(); i++) {
    if (auto* area = text.Child(i).Get<TipsArea>()) areas.push_back(area);
  }
  return areas;
}

} // namespace

namespace RichTextEx {

void Init() {
  TextEx::onRichTextProcess = &OnRichTextProcess;
  TextEx::parseRichText2 = &TextParser::ParsedText;
  TipsArea::OnClickTips = &OnClickTips;
}

bool OnRichTextProcess(TextEx& text, UiMesh& mesh) {
  const MarkedText marked = TextParser::ParseRichText(engine::ToUtf16(text.ShownText()));
  text.PopulateMeshEx(marked.text, mesh);
  std::vector<TipsArea*> freeAreas = AreasOf(text.Object()); // of the words that it had before
  if (!marked.subs.empty() || !marked.rubies.empty() || !marked.tips.empty()) {
    TagEffects effects(text, marked, mesh);
    // Lowering comes first, while the mesh has nothing but copies of the letters; the two loops
    // below add quads.
    for (const Run& sub : marked.subs) effects.ShiftDown(sub);
    for (const Run& ruby : marked.rubies) effects.AddReading(ruby);
    for (const Run& tips : marked.tips) effects.AddTips(tips, freeAreas);
  }
  // Areas left over are emptied but kept for later words. A text that has lost all its tags gets
  // here too, so its old areas stop answering.
  for (TipsArea* area : freeAreas) area->Setup({}, "");
  return true;
}

void OnClickTips(const std::string& tips) {
  const engine::Ref<PageManager> pages = PageManager::instance();
  const TipsRow* row = TipsContainer::Find(tips);
  if (pages && row) pages->OpenSystemScrollMessage(row->desc, {}, row->key);
}

} // namespace RichTextEx
