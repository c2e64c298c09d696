/*
 * Turns a value and a seen share, both kept within 0 to 1, into the stretch of track that the
 * handle covers, and a dragged place back into a value. The setters store, then redraw through
 * ShowValue. Only a new value is signalled, not a new size.
 */
#include "engine/ui/widgets/Scrollbar.h"

#include <algorithm>

#include "engine/math/Scalars.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/widgets/Stretch.h"

namespace engine {

COMPONENT_FIELDS(Scrollbar, value_, size_)

void Scrollbar::SetValue(float value) {
  float fitting = Clamp01(value);
  if (fitting == value_) return;
  value_ = fitting;
  ShowValue();
  onValueChanged.Emit(value_);
}

void Scrollbar::SetSize(float size) {
  float fitting = Clamp01(size);
  if (fitting == size_) return;
  size_ = fitting;
  ShowValue();
}

float Scrollbar::HandleShare() const {
  constexpr float shortest = 24;
  float room = Track().LocalRect().Size()[TrackAxis()];
  // On a track 120 long the handle covers at least 24 / 120 = 0.2. The test keeps that quotient
  // below 1 and its divisor above 0.
  return room > shortest ? std::max(size_, shortest / room) : size_;
}

float Scrollbar::HandlePlace() const {
  float share = HandleShare();
  return value_ * (1 - share) + share / 2;
}

void Scrollbar::MoveHandle(float place) {
  float share = HandleShare();
  // A handle that fills the track has nowhere to go, and 1 - share would be a zero divisor.
  if (share < 1) SetValue((place - share / 2) / (1 - share));
}

void Scrollbar::ShowValue() {
  float share = HandleShare();
  float start = value_ * (1 - share);
  Spread(handleRect.Get(), start, start + share);
}

void Scrollbar::Needs(TemplateNeeds& needs) {
  TrackWidget::Needs(needs);
  Rectangle().SetSizeDelta({160, 12});
  Stretch(*handleRect);
  handleRect->Object().Add<Image>().SetColor({0.4f, 0.4f, 0.4f});
}

} // namespace engine
