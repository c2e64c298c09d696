#pragma once

#include <vector>

#include "pages/home/Option.h"

// An option of which one of several is chosen.
class OptionRadioListItem : public DynamicListItemBase {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_Body;
  engine::Ref<SwitcherGroup> swt_RadioGroup;
  std::vector<engine::Ref<ButtonEx>> radioButtons;
  std::vector<engine::Ref<engine::Text>> txt_RadioTexts; // of each button, while it is on
  std::vector<engine::Ref<engine::Text>> txt_RadioOffTexts;
  float wideButtonExpandWidth = 56;

  Option::Display display{};

  // What a choice does: button `choice` of the row.
  static void Choose(Option::Display display, int32_t row, int32_t choice);
  // For long labels the buttons are wider by that much.
  void SetupButtonWidth(bool isWide);

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(OptionRadioListItem, DynamicListItemBase)

 private:
  bool isWideButton_ = false;
};

// A volume.
class OptionSliderListItem : public DynamicListItemBase {
 public:
  using ValueChanged = engine::Callback<void(int32_t kind, float value)>;

  engine::Ref<engine::Text> txt_Title;
  engine::Ref<SliderEx> sld_Slider;
  engine::Ref<ButtonEx> btn_MinButton;
  engine::Ref<ButtonEx> btn_MaxButton;

  void Initialize(int32_t kind, const ValueChanged& onValueChanged);
  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(OptionSliderListItem, DynamicListItemBase)

 private:
  engine::Connection moved_;
};
