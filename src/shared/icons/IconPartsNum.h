#pragma once

#include <string>

#include "shared/icons/IconPartsBase.h"
#include "ui/WidgetClasses.h"

// How many there are, or a level. Numbers of six digits and more have a layout of their own.
class IconPartsNum : public IconPartsBase {
 public:
  enum class NumderType : int32_t { Under5, Over6 };

  engine::Ref<TextEx> txt_UnderLabel;
  engine::Ref<TextEx> txt_UnderNumText;
  engine::Ref<TextEx> txt_OverLabel;
  engine::Ref<TextEx> txt_OverNumText;
  engine::Ref<Switcher> swt_NumType;

  void SetValue(int32_t value);
  // Shows the text; the number only chooses the layout.
  void SetValue(int32_t value, const std::string& text);
  void SetVisbleLevel(bool isShow);
  void SetEmpty() override;

  int32_t value() const { return value_; }
  bool isVisbleLevel() const { return visbleLevel_.Get(); }

  COMPONENT_CLASS(IconPartsNum, IconPartsBase)

 private:
  int32_t value_ = 0;
  Known<std::string> drawText_;
  Known<NumderType> numderType_;
  Known<bool> visbleLevel_;
};
