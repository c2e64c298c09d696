/*
 * Copies the state of a CardList onto the widgets of the tab. Set refreshes all of them through
 * three steps that don't depend on each other, so a caller may also run one alone.
 */
#include "cards/lists/CardSortFilterTab.h"

#include <bit>

#include "cards/lists/CardList.h"
#include "data/EnumExtensions.h"

void CardSortFilterTab::Set(const CardList& list) {
  SetSort(list);
  SetFilter(list);
  SetFilterCount(list);
}

void CardSortFilterTab::SetSort(const CardList& list) {
  txt_SortLabel->SetText(EnumExtensions::ToNameString(list.sortType()));
  SetSortIcon(list.reverse() ? 1 : 0);
}

void CardSortFilterTab::SetFilter(const CardList& list) {
  go_Badge->SetActive(list.filterTypeFlasg() != CardFilterTypeFlags::None);
}

void CardSortFilterTab::SetFilterCount(const CardList& list) {
  // One bit stands for one filter, so flags of binary 10110 count as 3. The cast is there because
  // std::popcount takes unsigned types alone.
  const int count = std::popcount(static_cast<uint32_t>(list.filterTypeFlasg()));
  txt_FilterNumText->SetText(std::to_string(count));
  swt_BtnSortFilter->SetCurrentIndex(count > 0 ? 1 : 0);
}

void CardSortFilterTab::SetSortIcon(int32_t direction) {
  // The cast turns a negative direction into a huge index, so this one check stops both ends and
  // the old icon stays.
  if (static_cast<size_t>(direction) < sortDirSprits.size()) {
    img_SortDirIcon->SetSprite(sortDirSprits[direction].Get());
  }
}

void CardSortFilterTab::SetNullCardList(const std::string& label) {
  txt_SortLabel->SetText(label);
  go_Badge->SetActive(false);
}
