/*
 * Runs the page that picks order and filters for limit break pieces. Each action of the player
 * changes a working copy of the stored choice, and ShowChoice then redraws the switches and the
 * count from it. The open tab and the typed name live outside that copy; Choice() merges them in
 * when the result is counted or stored. Derived pages supply loading, storing and counting.
 */
#include "shared/items/LimitBreakSort.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/text/Replace.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "shared/items/ItemSortChoices.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/NameField.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(LimitBreakSort, txt_BaseSortElementTitle, swt_Toggles, swt_Filters, swt_NameFilter, txt_filterName,
                 swt_SortTab, swt_FilterTab, btn_SortTab, btn_FilterTab, go_Sort, go_Filter, go_SortButton,
                 go_FilterButton, txt_SortButton, txt_FilterButton)

namespace {

const ItemSortChoices& SortChoices() {
  return ItemSortChoices::Of(ItemListType::LimitBreak);
}

void SetOn(const engine::Ref<Switcher>& switcher, bool isOn) {
  if (switcher) switcher->SetOn(isOn);
}

} // namespace

void LimitBreakSort::Needs(engine::TemplateNeeds& needs) {
  // One toggle for each sort offered; the five filters are bits 0 to 4 of the flags.
  needs.List(swt_Toggles, SortChoices().sorts.size());
  needs.List(swt_Filters, 5);
}

engine::Task<> LimitBreakSort::OnInitialize(PageEvent&) {
  choice_ = Stored();
  SetText(txt_BaseSortElementTitle, Words("base_sort_element", 1));
  RefuseEmoji(*txt_filterName);
  txt_filterName->SetText(choice_.name);
  // Connected only after the stored name has been filled in, so that this doesn't count as typing.
  typed_ = txt_filterName->onValueChanged.Connect({this, [this](const std::string&) { ShowChoice(); }});
  ShowTab(choice_.isFilterTab);
  ShowChoice();
  return {};
}

void LimitBreakSort::ShowTab(bool isFilter) {
  isFilterTab_ = isFilter;
  SetOn(swt_SortTab, !isFilter);
  SetOn(swt_FilterTab, isFilter);
  // The button of the open tab is locked, so a press can only mean the other one; SelectTab relies
  // on that and just flips.
  btn_SortTab->SetInteractable(isFilter);
  btn_FilterTab->SetInteractable(!isFilter);
  Show(go_Sort, !isFilter);
  Show(go_SortButton, !isFilter);
  Show(go_Filter, isFilter);
  Show(go_FilterButton, isFilter);
}

void LimitBreakSort::ShowChoice() {
  const int32_t place = SortChoices().PlaceOf(choice_.sort);
  for (size_t i = 0; i < swt_Toggles.size(); i++) SetOn(swt_Toggles[i], int32_t(i) == place);
  // Flags of 5 have bits 0 and 2 set, which turns on the first and the third switch.
  for (size_t i = 0; i < swt_Filters.size(); i++) SetOn(swt_Filters[i], (choice_.flags >> i & 1) != 0);
  SetOn(swt_NameFilter, (choice_.flags & ItemUtility::FilterName) != 0);
  SetText(txt_SortButton, ItemUtility::GetSortDirName(choice_.dir));
  SetText(txt_FilterButton, FoundBy(Choice()));
}

LimitBreakChoice LimitBreakSort::Choice() const {
  LimitBreakChoice choice = choice_;
  choice.isFilterTab = isFilterTab_;
  // Read from the field, since choice_.name still holds the name from when the page opened.
  choice.name = (choice.flags & ItemUtility::FilterName) != 0 ? txt_filterName->GetText() : "";
  // Spaces of both widths go first, so that う and a quote mark that they kept apart are joined in
  // time for the fourth pair. "ゔ ヴ" becomes "うう".
  for (const auto& [part, with] : {std::pair{" ", ""}, {"　", ""}, {"ゔ", "う"}, {"う\"", "う"}, {"ヴ", "う"}}) {
    choice.name = engine::Replace(choice.name, part, with);
  }
  return choice;
}

// What the player does

bool LimitBreakSort::OnEvent(PageEvent& ev) {
  using This = LimitBreakSort;
  static const PageActions<This> actions{{"Reset", &This::Reset},
                                         {"LimitBreakSortRow", &This::ReverseOrder},
                                         {"ChangeSort", &This::ChangeSort},
                                         {"ChangeFilter", &This::ChangeFilter},
                                         {"ChangeNameFilter", &This::ChangeNameFilter},
                                         {"SelectTab", &This::SelectTab},
                                         {"[YES]", &This::Agree}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void LimitBreakSort::Reset() {
  // Clears the name filter too, as it is one of the flags; order, direction and the typed text
  // stay.
  choice_.flags = 0;
  ShowChoice();
}

void LimitBreakSort::ReverseOrder() {
  choice_.dir = choice_.dir == ItemSortDir::Up ? ItemSortDir::Down : ItemSortDir::Up;
  ShowChoice();
}

void LimitBreakSort::ChangeSort(PageEvent& ev) {
  choice_.sort = SortChoices().At(ev.id);
  ShowChoice();
}

void LimitBreakSort::ChangeFilter(PageEvent& ev) {
  // XOR flips one bit: flags 5 with id 0 become 4. An id without a switch changes nothing.
  if (ev.id >= 0 && size_t(ev.id) < swt_Filters.size()) choice_.flags ^= 1u << ev.id;
  ShowChoice();
}

void LimitBreakSort::ChangeNameFilter() {
  choice_.flags ^= ItemUtility::FilterName;
  ShowChoice();
}

void LimitBreakSort::SelectTab() {
  ShowTab(!isFilterTab_);
}

// Returning false leaves the event unused, so that Page still handles the agreement.
bool LimitBreakSort::Agree(PageEvent&) {
  Store(Choice());
  return false;
}
