/*
 * Shows a value, the one after a growth and the gain. Set comes before SetAfter, which subtracts
 * the stored value: 120, then 135, gives "+(15)".
 */
#include "shared/cards/LevelupBeforeAfterParam.h"

#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(LevelupBeforeAfterParam, txt_Value, txt_BeforeValue, txt_PlusValue)

void LevelupBeforeAfterParam::Set(int32_t value) {
  value_ = value;
  SetNumber(txt_Value, value);
}

void LevelupBeforeAfterParam::SetAfter(int32_t value) {
  afterValue_ = value;
  SetNumber(txt_BeforeValue, value);
  Show(txt_PlusValue, value > value_);
  SetText(txt_PlusValue, "+(" + std::to_string(value - value_) + ")");
}
