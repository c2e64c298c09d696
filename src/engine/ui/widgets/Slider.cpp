/*
 * Keeps a number within a range, rounded if wanted, and shows it by the place of a handle and the
 * length of a filling. Presses and drags arrive in MoveHandle as a place, which becomes a value;
 * NormalizedValue goes the other way for drawing. SetValue signals a change, while OnObjectEnabled
 * refits the stored value silently.
 */
#include "engine/ui/widgets/Slider.h"

#include "engine/math/Scalars.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/widgets/Stretch.h"

namespace engine {

COMPONENT_FIELDS(Slider, fillRect, minValue_, maxValue_, wholeNumbers_, value_)

float Slider::Fitting(float value) const {
  float whole = wholeNumbers_ ? std::round(value) : value;
  return std::max(minValue_, std::min(whole, maxValue_)); // also where the range is upside down
}

void Slider::SetValue(float value) {
  float fitting = Fitting(value);
  // NaN comes out of Fitting as minValue_, so without a test of its own it would send the slider
  // to the start.
  if (fitting == value_ || std::isnan(value)) return;
  value_ = fitting;
  ShowValue();
  onValueChanged.Emit(value_);
}

void Slider::SetRange(float minValue, float maxValue) {
  minValue_ = minValue;
  maxValue_ = maxValue;
  SetValue(value_);
  // SetValue returns early when the value still fits, though its place has moved: 5 lies at 0.5
  // between 0 and 10, but at 0.25 between 0 and 20.
  ShowValue();
}

void Slider::SetWholeNumbers(bool wholeNumbers) {
  wholeNumbers_ = wholeNumbers;
  SetValue(value_);
}

float Slider::NormalizedValue() const {
  return InverseLerp(minValue_, maxValue_, value_);
}

void Slider::MoveHandle(float place) {
  SetValue(Lerp(minValue_, maxValue_, place));
}

void Slider::ShowValue() {
  float place = NormalizedValue();
  Spread(handleRect.Get(), place, place);
  Spread(fillRect.Get(), 0, place);
}

void Slider::Turn() {
  TrackWidget::Turn();
  TrackWidget::Turn(fillRect.Get());
}

// One without a handle is moved by its filling.
RectTransform& Slider::Track() const {
  RectTransform* parent = !handleRect && fillRect ? fillRect->Parent() : nullptr;
  return parent ? *parent : TrackWidget::Track();
}

void Slider::OnObjectEnabled() {
  value_ = Fitting(value_);
  TrackWidget::OnObjectEnabled();
}

void Slider::Needs(TemplateNeeds& needs) {
  TrackWidget::Needs(needs);
  Rectangle().SetSizeDelta({160, 20});
  Stretch(*fillRect);
  fillRect->Object().Add<Image>().SetColor({0.3f, 0.55f, 0.9f});
  Stretch(*handleRect);
  handleRect->SetSizeDelta({20, 0});
  handleRect->Object().Add<Image>().SetColor({0.4f, 0.4f, 0.4f});
  handleRect->Object().SetSiblingIndex(handleRect->Object().Parent()->ChildCount() - 1);
}

} // namespace engine
