#pragma once

#include <memory>
#include <vector>

#include "engine/base/Signal.h"
#include "game/characters/CardSortFilter.h"
#include "ui/navigation/Page.h"

class CharacterFilter;
class CharacterSort;

// The popup in which the player sorts and filters the cards of a page: see CardSortFilter.
class CharacterSortFilter : public Page {
 public:
  using IListener = CardSortFilter::IListener;
  using Tab = CardSortFilter::Tab;

  engine::Ref<SwitcherGroup> swt_Tab;
  engine::Ref<Switcher> swt_SortFilter;
  engine::Ref<CharacterSort> cmp_SortRoot;
  engine::Ref<CharacterFilter> cmp_FilterRoot;
  engine::Ref<engine::Text> txt_BaseSortElementTitle;
  Tab initTabType = Tab::Filter;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterSortFilter, Page)

 private:
  void ShowTab(Tab tab);
  void TakeOver();

  CardSortFilter with_;
  std::vector<std::shared_ptr<CardList>> tempCards_; // copies of those lists, in their order
  Tab tab_ = Tab::Sizeof;
  engine::Connection typed_;
};
