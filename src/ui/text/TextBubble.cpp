/*
 * Sets the width of its object from the preferred width of the words, and does so again in a late
 * frame once the canvas scale is no longer the one it was fitted for.
 */
#include "ui/text/TextBubble.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"

namespace {

float ScaleOf(const engine::Text& words) {
  engine::Canvas* canvas = words.GetCanvas();
  return canvas ? canvas->ScaleFactor() : 1;
}

} // namespace

void TextBubble::Fit(engine::Text& words, float edges, float most) {
  words_ = &words;
  edges_ = edges;
  most_ = most;
  Fit();
}

void TextBubble::Fit() {
  scale_ = ScaleOf(*words_);
  // The cap is for the words alone: 350 wide with a most of 300 and edges of 20 gives 320.
  Get<engine::RectTransform>()->SetSize(engine::AxisX, std::min(words_->PreferredWidth(), most_) + edges_);
}

void TextBubble::OnLateFrame() {
  if (words_ && ScaleOf(*words_) != scale_) Fit();
}
