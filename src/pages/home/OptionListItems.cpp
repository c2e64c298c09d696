/*
 * Ties the rows of the options page to fields of GlobalSettings::Option and draws them. For radio
 * rows, tables give each row its text number and a pair of functions to read and write its option;
 * UpdateItem uses the first and Choose the second, and both find the row by display and index.
 * Slider rows show the three volumes and report moves through the callback given to Initialize,
 * which has to run before UpdateItem so that filling in the stored volume isn't taken for a move.
 */
#include "pages/home/OptionListItems.h"

#include <span>

#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "settings/GlobalSettings.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SliderEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(OptionRadioListItem, txt_Title, txt_Body, swt_RadioGroup, radioButtons, txt_RadioTexts,
                 txt_RadioOffTexts, wideButtonExpandWidth)
COMPONENT_FIELDS(OptionSliderListItem, txt_Title, sld_Slider, btn_MinButton, btn_MaxButton)

namespace {

using Options = GlobalSettings::Option;

// The numbers of its texts: of the title, of what stands below it, and from there on of its buttons.
constexpr int32_t bodyText = 1, buttonTexts = 10;

// Plain function pointers let the tables be constexpr and let fields of different types stand side
// by side, with an int32_t as the common form of a choice.
struct Row {
  int32_t title = 0;
  int32_t (*read)(const Options& options) = nullptr;
  void (*write)(Options& options, int32_t choice) = nullptr;
};

// The field is a template argument, so the lambdas need no capture and can turn into function
// pointers. For a bool field, button 0 stores false and button 1 stores true.
template <auto option>
constexpr Row RowOf(int32_t title) {
  using Value = std::remove_reference_t<decltype(std::declval<Options&>().*option)>;
  return {title, [](const Options& options) { return static_cast<int32_t>(options.*option); },
          [](Options& options, int32_t choice) { options.*option = static_cast<Value>(choice); }};
}

// The order here is the order on the screen and the row number in the click ids. A row's texts
// follow from its own number: 400 has its title at 400, the text below at 401 and its buttons from
// 410 on.
constexpr Row inGame[] = {
    RowOf<&Options::ingameDirectionSkipType>(400),
    RowOf<&Options::ingameInheritAutoMode>(200),
    RowOf<&Options::ingameInheritSpeedMode>(300),
    RowOf<&Options::ingameSaveCoopEditDeck>(500),
};
constexpr Row graphic[] = {
    RowOf<&Options::ingameQuality>(1000),
    RowOf<&Options::graphicQuorinAdventureQuality>(1100),
};
constexpr Row system[] = {
    RowOf<&Options::systemVoiceDownload>(3000),
    RowOf<&Options::systemVoiceDelete>(3900),
    RowOf<&Options::systemPushStamina>(3100),
    RowOf<&Options::systemPushTowerQuestPoint>(3600),
    RowOf<&Options::systemPushOfficeWorkComplete>(3200),
    RowOf<&Options::systemPushAdmin>(3400),
    RowOf<&Options::systemNoticeCoopStamina>(3300),
    RowOf<&Options::systemPushSaveDeck>(3500),
    RowOf<&Options::systemDrawButtonEffect>(3700),
};
// Also the size of the array in OptionSliderListItem::UpdateItem; a further volume needs a place
// there and in Option::SetVolume.
constexpr int32_t volumeCount = 3;

std::span<const Row> RowsOf(Option::Display display) {
  switch (display) {
    case Option::Display::InGame:
      return inGame;
    case Option::Display::Graphic:
      return graphic;
    case Option::Display::System:
      return system;
    // Volume ends up here too: its rows are sliders and have no entry in these tables.
    default:
      return {};
  }
}

const Row* FindRow(Option::Display display, int32_t row) {
  const auto rows = RowsOf(display);
  // The cast turns a negative row into a huge number, so one comparison refuses both ends. The
  // pointer stays valid, as the tables live as long as the program.
  return size_t(row) < rows.size() ? &rows[size_t(row)] : nullptr;
}

void Enable(ButtonEx* button, bool isEnabled) {
  if (!button) return;
  button->SetInteractable(isEnabled);
  ZunUIUtility::ShowButtonDisable(button, !isEnabled);
}

} // namespace

int32_t Option::GetItemCount(Display display) {
  return display == Display::Volume ? volumeCount : int32_t(RowsOf(display).size());
}

void OptionRadioListItem::Choose(Option::Display display, int32_t row, int32_t choice) {
  // An unknown row is ignored. The choice is only written to the options in memory; storing and
  // redrawing are left to Option::Apply.
  if (const Row* chosen = FindRow(display, row)) chosen->write(GlobalSettings::instance()->option, choice);
}

void OptionRadioListItem::SetupButtonWidth(bool isWide) {
  // The width is changed by a difference, not set outright. Without this check, asking for wide
  // buttons twice would widen them by 112 instead of 56.
  if (std::exchange(isWideButton_, isWide) == isWide) return;
  for (const auto& button : radioButtons) {
    auto* shape = button->Get<engine::RectTransform>();
    shape->SetSizeDelta(shape->SizeDelta() +
                        engine::Vector2(isWide ? wideButtonExpandWidth : -wideButtonExpandWidth, 0));
  }
}

void OptionRadioListItem::UpdateItem(int index, int, int) {
  if (const Row* row = FindRow(display, index)) {
    SetText(txt_Title, Words("option", row->title));
    SetText(txt_Body, Words("option", row->title + bodyText));
    for (size_t i = 0; i < radioButtons.size(); i++) {
      // The texts decide how many buttons a row has: one whose label is empty is hidden. Button 2
      // of the row numbered 1000 takes text 1012.
      const std::string& label = Words("option", row->title + buttonTexts + int32_t(i));
      for (const auto* texts : {&txt_RadioTexts, &txt_RadioOffTexts}) {
        // The lists of texts may be shorter than that of the buttons or have gaps, so both are
        // checked.
        if (i < texts->size() && (*texts)[i]) (*texts)[i]->SetText(label);
      }
      radioButtons[i]->Object().SetActive(!label.empty());
      // Option::OnEvent divides by the same 100 to get the row and the button back; the two must
      // change together.
      radioButtons[i]->clickEventID = index * 100 + int32_t(i);
    }
    // The stored value is itself the number of the active button, so the buttons must stand in the
    // order of the option's values.
    swt_RadioGroup->SetActiveSwitcherIndex(row->read(GlobalSettings::Current().option));
  }
}

void OptionSliderListItem::Initialize(int32_t kind, const ValueChanged& onValueChanged) {
  sld_Slider->SetInteractable(false); // what it shows first is nobody's wish
  sld_Slider->SetRange(Option::VOL_MIN, Option::VOL_MAX);
  sld_Slider->SetWholeNumbers(true);
  // While the slider is locked, values are dropped. That lasts until UpdateItem has put in the
  // stored volume; otherwise that first value would be saved as if the player had chosen it.
  moved_ = sld_Slider->onValueChanged.Connect({this, [this, kind, onValueChanged](float value) {
                                                 if (sld_Slider->IsInteractable()) onValueChanged(kind, value);
                                               }});
  // Both buttons carry the same id; Option::OnEvent tells them apart by the names of their events.
  for (const auto& button : {btn_MinButton, btn_MaxButton}) button->clickEventID = kind;
}

void OptionSliderListItem::UpdateItem(int index, int, int) {
  const Options& options = GlobalSettings::Current().option;
  // In the order of the kinds in Option::SetVolume, since the index of the row is used for both.
  const int32_t volumes[volumeCount] = {options.volumeBGM(), options.volumeSE(), options.volumeVoice()};
  if (index >= 0 && index < volumeCount) {
    constexpr int32_t firstTitle = 2000;
    // Gives the titles 2000, 2100 and 2200.
    SetText(txt_Title, Words("option", firstTitle + index * 100));
    sld_Slider->Slider::SetValue(float(volumes[index])); // without the sound of a touch
    // Unlocked only after the value is in place, because from here on the listener passes changes
    // on.
    sld_Slider->SetInteractable(true);
    // A button that could change nothing is disabled: Min at 0, Max at 10. In between both can be
    // used.
    Enable(btn_MinButton.Get(), volumes[index] > Option::VOL_MIN);
    Enable(btn_MaxButton.Get(), volumes[index] < Option::VOL_MAX);
  }
}
