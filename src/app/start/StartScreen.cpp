/*
 * Draws the start's card by code: a title, a list of steps, a progress bar, a notice and a
 * greeting. OnCreated builds the fixed parts, and the other methods only change them or add rows.
 * Begin appends a line and marks the one before it as finished, so the last entry of lines_ is the
 * step under way and the one SetDetail writes to. End finishes that last line, which has no
 * follower to do it.
 */
#include "app/start/StartScreen.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/widgets/Stretch.h"

using engine::Color;
using engine::Image;
using engine::RectTransform;
using engine::SceneObject;
using engine::Text;
using engine::TextAnchor;
using engine::Vector2;

namespace {

constexpr Color sky{0.92f, 0.93f, 0.95f}, paper{1, 1, 1, 0.97f}, hollow{0.91f, 0.93f, 0.955f};
constexpr Color ink{0.16f, 0.21f, 0.29f}, paleInk{0.46f, 0.52f, 0.61f}, accent{0.22f, 0.47f, 0.6f};

// Tops are counted down from the card's upper edge. Five steps end at 92 + 5 * 34 = 262, above the
// bar at 290; a sixth would reach 296 and touch it.
constexpr float width = 640, height = 500, edge = 36, lineHeight = 34, listTop = 92, barTop = 290;

// A box so far below the upper edge of its parent, over the width between both margins.
RectTransform& AddRow(SceneObject& parent, float top, float rowHeight, float left = edge, float right = edge) {
  auto& row = SceneObject::Create("row", &parent).Add<RectTransform>();
  // Both anchors lie on the parent's upper edge and y grows upwards, so distances down are
  // negative. A row with top 32 and height 36 spans y from -68 to -32, and x from 36 to 36 short
  // of the right edge.
  row.SetAnchors({0, 1}, {1, 1});
  row.SetOffsetMin({left, -top - rowHeight});
  row.SetOffsetMax({-right, -top});
  return row;
}

Image& Fill(RectTransform& box, const Color& color) {
  auto& image = box.Object().Add<Image>();
  image.SetColor(color);
  image.raycastTarget = false;
  return image;
}

Text& Write(RectTransform& box, std::string_view words, int size, const Color& color,
            TextAnchor anchor = TextAnchor::MiddleLeft) {
  auto& text = box.Object().Add<Text>();
  text.SetText(words);
  text.SetFontSize(size);
  text.SetColor(color);
  text.SetAlignment(anchor);
  text.SetVerticalWrap(engine::VerticalWrap::Overflow);
  text.SetRichText(false); // a player's name is shown here
  text.raycastTarget = false;
  return text;
}

} // namespace

void StartScreen::OnCreated() {
  SceneObject& sheet = SceneObject::Create("StartScreen", &Object());
  sheet.Add<engine::Canvas>().isPixelPerfect = true;
  sheet.Add<engine::CanvasScaler>().screenMatchMode = engine::ScreenMatchMode::Expand;
  // The sky comes before the card, so that the card is drawn over it.
  auto& background = SceneObject::Create("sky", &sheet).Add<RectTransform>();
  engine::Stretch(background);
  sky_ = &Fill(background, sky);
  auto& card = SceneObject::Create("card", &sheet).Add<RectTransform>();
  card.SetSizeDelta({width, height});
  Fill(card, paper);
  card_ = &card.Object();
  AddCard();
}

void StartScreen::SetBackground(engine::Sprite& picture) {
  sky_->SetSprite(&picture);
  // The color tints the picture; white leaves it as it is.
  sky_->SetColor(Color::White);
}

void StartScreen::AddCard() {
  Fill(AddRow(*card_, 0, 4, 0, 0), accent);
  Write(AddRow(*card_, 32, 36), "冒険の支度", 26, ink).SetFontStyle(engine::FontStyle::Bold);
  RectTransform& rail = AddRow(*card_, barTop, 6);
  Fill(rail, hollow);
  auto& bar = SceneObject::Create("bar", &rail.Object()).Add<RectTransform>();
  Fill(bar, accent);
  bar_ = &bar;
  // Uses bar_, so it must follow the assignment above.
  SetProgress(0);
  notice_ = &Write(AddRow(*card_, barTop + 18, 40), "", 14, ink, TextAnchor::UpperLeft);
  greeting_ = &Write(AddRow(*card_, barTop + 54, 34), "", 24, ink);
}

void StartScreen::Begin(std::string_view step) {
  if (!lines_.empty()) Finish(lines_.back());
  // The third line, with two before it, begins at 92 + 2 * 34 = 160.
  float top = listTop + float(lines_.size()) * lineHeight;
  constexpr float mark = 10;
  // The square is centered in its line, 12 below the top. Its right margin of 640 - 36 - 10 = 594
  // leaves it 10 wide.
  RectTransform& square = AddRow(*card_, top + (lineHeight - mark) / 2, mark, edge, width - edge - mark);
  Write(AddRow(*card_, top, lineHeight, edge + 26), step, 16, ink);
  // Shares its row with the step's words, which begin at the left while this ends at the right.
  Text& detail = Write(AddRow(*card_, top, lineHeight), "", 14, paleInk, TextAnchor::MiddleRight);
  lines_.push_back({&Fill(square, paleInk), &detail});
  SetProgress(0);
  SetNotice("");
}

void StartScreen::Finish(Line& line) {
  line.mark->SetColor(accent);
}

void StartScreen::SetDetail(std::string_view detail) {
  if (!lines_.empty()) lines_.back().detail->SetText(detail);
}

void StartScreen::SetNotice(std::string_view words) {
  notice_->SetText(words);
}

void StartScreen::SetProgress(float progress) {
  // The right anchor is the share of the rail that is filled: 0.25 ends the bar at a quarter. The
  // offsets must be 0, or the bar would differ from that share.
  bar_->SetAnchors({0, 0}, {std::clamp(progress, 0.0f, 1.0f), 1});
  bar_->SetOffsetMin(Vector2(0));
  bar_->SetOffsetMax(Vector2(0));
}

void StartScreen::End() {
  if (!lines_.empty()) Finish(lines_.back());
  SetProgress(1);
  SetNotice("");
}

void StartScreen::Greet(std::string_view greeting, const std::vector<Fact>& facts) {
  greeting_->SetText(greeting);
  // The facts share 568 units, so two get 284 each. The 1 keeps an empty list from dividing by
  // zero.
  float column = (width - 2 * edge) / float(std::max<size_t>(facts.size(), 1));
  // Only columns that are still lacking are made; a second greeting keeps names and places and
  // changes the values.
  for (size_t i = facts_.size(); i < facts.size(); i++) {
    // Of two columns, the first has the margins 36 and 320, the second 320 and 36.
    float left = edge + float(i) * column, right = width - left - column;
    Write(AddRow(*card_, barTop + 108, 18, left, right), facts[i].name, 13, paleInk);
    facts_.push_back(&Write(AddRow(*card_, barTop + 130, 28, left, right), "", 20, accent));
  }
  // The loop above has made facts_ at least as long as facts, so each index exists.
  for (size_t i = 0; i < facts.size(); i++) facts_[i]->SetText(facts[i].value);
}
