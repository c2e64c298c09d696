/*
 * Edits the sorting and the filter of the shared rune inventory. The two are handled differently:
 * a filter goes into the inventory with each change, so that the number of runes left can be told,
 * while the order stays in the popup until Store. Hence the filter found on opening is kept and
 * put back unless the player agrees. ShowFilter sets the toggles from flags, and Filter reads
 * flags back from the toggles.
 */
#include "pages/items/RuneSortFilterPopup.h"

#include <array>

#include "data/tables/TextTables.h"
#include "engine/base/Hold.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Toggle.h"
#include "pages/items/RuneListPopups.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RuneSortFilterPopup, tgl_Filter, tgl_SortElement, go_SortDir, tgl_Tab, tgl_TabSwitch,
                 go_SortFilterRoot, txt_SelectSetName, txt_FilterResult, txt_BaseSortElementTitle)

namespace {

using Inventory = RuneInventoryManager;

// What each toggle stands for.
constexpr std::array<uint32_t, 11> toggleBits{
    Inventory::Eye, Inventory::Cross, Inventory::Diamond, Inventory::Hexagon,   Inventory::N,      Inventory::R,
    Inventory::Sr,  Inventory::Ssr,   Inventory::Ur,      Inventory::UnRefined, Inventory::Refined};

} // namespace

engine::Task<> RuneSortFilterPopup::OnInitialize(PageEvent& ev) {
  const Inventory& inventory = *Inventory::instance();
  flagsBefore_ = inventory.GetNowFilterFlag();
  setNameBefore_ = inventory.GetFilterSetName();
  isAsc_ = inventory.GetSortDir();
  SetText(txt_BaseSortElementTitle, Words("base_sort_element", 1));
  tgl_SortElement->SetActiveSwitcherIndex(int32_t(inventory.GetSortElement()));
  for (size_t i = 0; i < tgl_Tab.size(); i++) {
    if (!tgl_Tab[i]) continue;
    tgl_Tab[i]->clickEventName = "SelectTab";
    // SelectTab turns this number back into a SettingsTab.
    tgl_Tab[i]->clickEventID = int32_t(i);
  }
  for (const auto& toggle : tgl_Filter) {
    // The connections are kept in toggled_ together with the page.
    if (toggle) toggled_.push_back(toggle->onValueChanged.Connect({this, [this](bool) { Filter(); }}));
  }
  ShowTab(ev.Take<Inventory::SettingsTab>());
  ShowDirection();
  ShowFilter(flagsBefore_, setNameBefore_);
  return {};
}

engine::Task<> RuneSortFilterPopup::OnReturn(PageEvent& ev) {
  // The flags come from the inventory, which Filter keeps up to date, so only the name of the set
  // changes.
  if (ev.Has<RuneSetName>()) ShowFilter(Inventory::instance()->GetNowFilterFlag(), ev.Take<RuneSetName>().name);
  return {};
}

// Whoever leaves by another way than its own keys hasn't agreed either.
engine::Task<> RuneSortFilterPopup::OnFinalize(PageEvent& ev) {
  if (ev.name != "[YES]" && ev.name != "[BACK]") Inventory::instance()->SetFilter(flagsBefore_, setNameBefore_);
  return {};
}

void RuneSortFilterPopup::ShowTab(Inventory::SettingsTab tab) {
  tab_ = tab;
  for (size_t i = 0; i < 2; i++) {
    const bool isShown = i == size_t(tab);
    if (i < go_SortFilterRoot.size()) Show(go_SortFilterRoot[i], isShown);
    if (i < tgl_TabSwitch.size() && tgl_TabSwitch[i]) tgl_TabSwitch[i]->SetOn(isShown);
    // The open tab can't be pressed again.
    if (i < tgl_Tab.size() && tgl_Tab[i]) tgl_Tab[i]->SetInteractable(!isShown);
  }
}

void RuneSortFilterPopup::ShowDirection() {
  // Shows the key of the present direction: the first when ascending, otherwise the other.
  for (size_t i = 0; i < go_SortDir.size(); i++) Show(go_SortDir[i], (i == 0) == isAsc_);
}

void RuneSortFilterPopup::ShowFilter(uint32_t flags, const std::string& setName) {
  {
    // Setting a toggle may call Filter, which would store flags from toggles only half set. The
    // block ends the hold before the call of Filter below, which would otherwise do nothing.
    const engine::ScopedValue filling(isFilling_, true);
    for (size_t i = 0; i < std::min(tgl_Filter.size(), toggleBits.size()); i++) {
      // Toggles go by their place in toggleBits: the flag Inventory::R, for instance, switches the
      // sixth one.
      if (tgl_Filter[i]) tgl_Filter[i]->SetIsOn((flags & toggleBits[i]) != 0);
    }
  }
  // Must be set before Filter, which stores it along with the flags.
  setName_ = setName;
  SetText(txt_SelectSetName,
          Words("rune_sort_dir", 2) + (setName.empty() ? Words("rune_filter_setname_default", 1) : setName));
  Filter();
}

void RuneSortFilterPopup::Filter() {
  if (isFilling_) return;
  uint32_t flags = 0;
  for (size_t i = 0; i < std::min(tgl_Filter.size(), toggleBits.size()); i++) {
    // A toggle that is missing counts as off.
    if (tgl_Filter[i] && tgl_Filter[i]->IsOn()) flags |= toggleBits[i];
  }
  Inventory& inventory = *Inventory::instance();
  inventory.SetFilter(flags, setName_);
  // The count below is right only after the inventory has been filtered anew.
  inventory.UpdateInventory();
  SetText(txt_FilterResult, Words("rune_filter_result_count", 1, inventory.GetInventoryRuneCount()));
}

// What the player does

bool RuneSortFilterPopup::OnEvent(PageEvent& ev) {
  using This = RuneSortFilterPopup;
  static const PageActions<This> actions{{"Sort", &This::Sort},           {"Order", &This::ReverseOrder},
                                         {"SelectTab", &This::SelectTab}, {"SelectSetName", &This::SelectSetName},
                                         {"SelectReset", &This::Reset},   {"[YES]", &This::Store},
                                         {"[BACK]", &This::GoBack}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Moves the switcher only; the inventory hears of it in Store.
void RuneSortFilterPopup::Sort(PageEvent& ev) {
  tgl_SortElement->SetActiveSwitcherIndex(ev.id);
}

void RuneSortFilterPopup::ReverseOrder() {
  isAsc_ = !isAsc_;
  ShowDirection();
}

void RuneSortFilterPopup::SelectTab(PageEvent& ev) {
  ShowTab(Inventory::SettingsTab(ev.id));
}

bool RuneSortFilterPopup::SelectSetName(PageEvent& ev) {
  // Tells the next page which set is chosen now; its answer comes back through OnReturn.
  ev.Give(RuneSetName{setName_});
  return false;
}

// Clears the filter and the set name but leaves the sorting alone.
void RuneSortFilterPopup::Reset() {
  ShowFilter(0, "");
}

// The filter is in the inventory already, so only the order is left to store. The tab goes back to
// the page that opened this one.
bool RuneSortFilterPopup::Store(PageEvent& ev) {
  Inventory::instance()->SetSortElement(Inventory::SortElement(tgl_SortElement->activeSwitcherIndex()), isAsc_);
  ev.Give(tab_);
  return false;
}

bool RuneSortFilterPopup::GoBack(PageEvent&) {
  // Sorting needs no undoing, as it was never stored.
  ShowFilter(flagsBefore_, setNameBefore_);
  return false;
}
