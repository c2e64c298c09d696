#include "engine/ui/widgets/Scrollbar.h"

#include "engine/math/Scalars.h"
#include "engine/objects/MakeTemplate.h"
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

void Scrollbar::MoveHandle(float place) {
  if (size_ < 1) SetValue((place - size_ / 2) / (1 - size_));
}

void Scrollbar::ShowValue() {
  float start = value_ * (1 - size_);
  Spread(handleRect.Get(), start, start + size_);
}

void Scrollbar::Needs(TemplateNeeds& needs) {
  TrackWidget::Needs(needs);
  Rectangle().SetSizeDelta({160, 12});
  Stretch(*handleRect);
  handleRect->Object().Add<Image>().SetColor({0.4f, 0.4f, 0.4f});
}

} // namespace engine
