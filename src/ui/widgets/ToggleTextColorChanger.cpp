/*
 * Recolours the TextEx on its object, and a MultiShift if one is set, whenever the followed toggle
 * changes. Without a TextEx, neither is touched.
 */
#include "ui/widgets/ToggleTextColorChanger.h"

#include "settings/FeatureSettings.h"
#include "ui/images/MultiShift.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ToggleEx.h"

COMPONENT_FIELDS(ToggleTextColorChanger, tgl_TargetToggle, textColor, gradientColor, shadowColor, outlineColor,
                 ms_TargetMultiShift, baseColor)

void ToggleTextColorChanger::ChangeTextColor(bool is_on) {
  auto* text = Get<TextEx>();
  if (!text) return;
  text->SetColor(textColor.Of(is_on));
  text->gradientColor = gradientColor.Of(is_on);
  text->shadowColor = shadowColor.Of(is_on);
  text->outlineColor = outlineColor.Of(is_on);
  // The three colours above are plain fields, so the text must be told to rebuild its vertices.
  text->SetVerticesDirty();
  if (ms_TargetMultiShift) ms_TargetMultiShift->SetBaseColor(engine::Color32(baseColor.Of(is_on)));
}

void ToggleTextColorChanger::OnCreated() {
  if (!tgl_TargetToggle) tgl_TargetToggle = ToggleEx::OfParent(*this);
  if (!tgl_TargetToggle) return;
  // Without this feature the text keeps its colours until the toggle first changes.
  if (FeatureSettings::IsFix(Feature::Type::ToggleTextColorChangerAwake)) ChangeTextColor(tgl_TargetToggle->IsOn());
  followed_ = tgl_TargetToggle->onValueChanged.Connect({this, &ToggleTextColorChanger::ChangeTextColor});
}
