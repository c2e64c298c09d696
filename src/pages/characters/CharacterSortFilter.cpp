/*
 * Lets the player sort and filter clones of the caller's lists and writes to those lists only on
 * "[OK]". OnPretreat makes the clones, OnEvent passes events to the open tab, which works on them,
 * and TakeOver copies the results back.
 */
#include "pages/characters/CharacterSortFilter.h"

#include "cards/lists/CardList.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "pages/characters/CharacterFilter.h"
#include "pages/characters/CharacterSort.h"
#include "shared/cards/CardListChoices.h"
#include "ui/Widgets.h"
#include "ui/widgets/SwitcherGroup.h"

ENUM_NAMES(CardSortFilter::Tab, Sort, Filter)
COMPONENT_FIELDS(CharacterSortFilter, swt_Tab, swt_SortFilter, cmp_SortRoot, cmp_FilterRoot, txt_BaseSortElementTitle,
                 initTabType)

namespace {

bool IsSame(const CardList& a, const CardList& b) {
  return a.sortType() == b.sortType() && a.reverse() == b.reverse() && a.filterTypeFlasg() == b.filterTypeFlasg() &&
         *a.filterWordList() == *b.filterWordList();
}

} // namespace

engine::Task<> CharacterSortFilter::OnPretreat(PageEvent& ev) {
  with_ = ev.Take<CardSortFilter>();
  for (const auto& list : with_.cards) tempCards_.push_back(list->Clone());
  SetText(txt_BaseSortElementTitle, Words("base_sort_element", 1));
  if (!tempCards_.empty()) {
    cmp_SortRoot->Initialize(*tempCards_.front(), with_.isCompetition);
    cmp_FilterRoot->Initialize(tempCards_);
    // Each change of the text searches at once, without passing through OnEvent.
    if (const auto* word = cmp_FilterRoot->skillTagNameItem(); word && word->txt_filterName) {
      typed_ = word->txt_filterName->onValueChanged.Connect(
          {this, [this](const std::string&) { cmp_FilterRoot->SearchSkillTagName(tempCards_); }});
    }
  }
  ShowTab(with_.tab.value_or(initTabType));
  return {};
}

bool CharacterSortFilter::OnEvent(PageEvent& ev) {
  if (ev.name == "Tab") {
    ShowTab(static_cast<Tab>(ev.id));
  } else if (ev.name == "Cancel") {
    // Renamed before Page::OnEvent sees it, so cancelling goes the way back without TakeOver.
    ev.name = "[BACK]";
  } else if (ev.name == "[OK]") {
    TakeOver();
    ev.Give(tab_);
  } else if (tab_ == Tab::Sort) {
    cmp_SortRoot->OnEvent(ev, tempCards_);
  } else {
    cmp_FilterRoot->OnEvent(ev, tempCards_);
  }
  return Page::OnEvent(ev);
}

void CharacterSortFilter::ShowTab(Tab tab) {
  // tab_ starts as Sizeof, which is no real tab, so the first call gets past this test and sets
  // both switchers.
  if (tab == tab_) return;
  tab_ = tab;
  swt_Tab->SetActiveSwitcherIndex(static_cast<int>(tab));
  swt_SortFilter->SetCurrentIndex(static_cast<int>(tab));
}

void CharacterSortFilter::TakeOver() {
  bool isChanged = false;
  for (size_t i = 0; i < tempCards_.size(); i++) {
    // The clones were pushed in the order of with_.cards, so i means the same list in both. Equal
    // lists are skipped, and an "[OK]" without changes therefore doesn't call the listener.
    if (IsSame(*with_.cards[i], *tempCards_[i])) continue;
    with_.cards[i]->Copy(*tempCards_[i]);
    isChanged = true;
  }
  if (isChanged && with_.listener) with_.listener->OnUpdateCardListSortFilter();
}
