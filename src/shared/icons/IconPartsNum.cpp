/*
 * Draws a number in one of two text layouts, chosen by its size, and remembers what was drawn so
 * that a repeated call leaves the widgets alone.
 */
#include "shared/icons/IconPartsNum.h"

#include "ui/text/TextEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(IconPartsNum, txt_UnderLabel, txt_UnderNumText, txt_OverLabel, txt_OverNumText, swt_NumType)

void IconPartsNum::SetValue(int32_t value) {
  SetValue(value, std::to_string(value));
}

void IconPartsNum::SetValue(int32_t value, const std::string& text) {
  const NumderType type = value > 99999 ? NumderType::Over6 : NumderType::Under5;
  const bool isOtherType = numderType_.Set(type);
  value_ = value;
  if (isOtherType) swt_NumType->SetCurrentIndex(static_cast<int>(type));
  // A change of layout needs the text written again even if the words are the same: going from
  // 99999 to 100000 with one fixed text moves it from the Under widget to the Over one.
  if (!drawText_.Set(text) && !isOtherType) return;
  txt_OverNumText->SetText(type == NumderType::Over6 ? text : "");
  txt_UnderNumText->SetText(type == NumderType::Over6 ? "" : text);
}

void IconPartsNum::SetVisbleLevel(bool isShow) {
  if (!visbleLevel_.Set(isShow)) return;
  ShowObject(txt_UnderLabel, isShow);
  ShowObject(txt_OverLabel, isShow);
}

void IconPartsNum::SetEmpty() {
  SetVisbleLevel(false);
  SetValue(0);
}
