/*
 * Plays a sound when a slider with a SliderSE changes: the common one for Normal, otherwise the
 * component's own soundName, if it isn't empty.
 */
#include "ui/widgets/SliderSE.h"

#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/widgets/SliderEx.h"

void SliderSE::OnValueChanged() const {
  if (!SoundManagerEx::isValid()) return;
  std::string name = soundName;
  if (seType == SEType::Normal) name = SoundSettings::Current().SE.slider;
  if (!name.empty()) SoundManagerEx::instance()->PlaySE(name);
}

void SliderSE::OnValueChangedSent(SliderEx& slider) {
  if (const auto* own = slider.Get<SliderSE>()) own->OnValueChanged();
}
