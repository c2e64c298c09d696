#pragma once

#include <array>
#include <memory>
#include <vector>

#include "cards/CardManager.h"
#include "game/characters/CardSortFilter.h"
#include "ui/navigation/Page.h"

class CardList;
class CardSortFilterTab;
class NumOfCardsPossession;
struct CardListSettings;

// All cards: those that the player owns, below them those still to be found, on a tab for battle cards and one for
// assist cards. How they are sorted and filtered is remembered, and so is the card from which the player went on a long
// way: coming back opens it again.
class CharacterList2 : public Page, public CardSortFilter::IListener, public CardManager::IDiffUserCard {
 public:
  enum class Tab : int32_t { Battle, Assist, Sizeof };
  enum class Kind : int32_t { Have, Unowned, Sizeof };

  engine::Ref<NumOfCardsPossession> cmp_CardNum;
  engine::Ref<SwitcherGroup> swt_Tab;
  engine::Ref<CardSortFilterTab> cmp_SortFilter;
  engine::Ref<DynamicElements> lst_DynamicElements;
  engine::Ref<engine::Text> txt_ParamType;
  engine::Ref<ImageEx> img_ParamType;
  std::vector<engine::Ref<engine::SceneObject>> go_CanGetBattleCharaBadge;
  std::vector<engine::Ref<engine::SceneObject>> go_CanGetAssistCharaBadge;

  void OnUpdateCardListSortFilter() override;
  void OnDiffUserCard(const CardManager::DiffUserCard& diff) override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  void OnRectSizeChanged() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterList2, Page)

 protected:
  using List = std::shared_ptr<CardList>;

  // What a page of other lists does otherwise.
  virtual void CreateAllCardList();
  virtual void UpdateTabBadge();
  virtual Tab ToFocusTabByEventId(int32_t id) const { return id == 1 ? Tab::Assist : Tab::Battle; }

  const List& mainCards() const { return Cards(tab_, Kind::Have); }
  const List& otherCards() const { return Cards(tab_, Kind::Unowned); }
  const List& Cards(Tab tab, Kind kind) const { return cards_[size_t(tab)][size_t(kind)]; }

  std::vector<std::array<List, size_t(Kind::Sizeof)>> cards_; // of each tab
  std::shared_ptr<CardListSettings> settings_;

 private:
  struct Left {
    std::optional<Tab> tab;
    engine::Vector2 place{0}; // to which it was scrolled
  };

  void Setup(const PageEvent& ev);
  Tab TabOfSelectedCard(Tab otherwise) const;
  void SwitchTab(Tab next);
  void ReopenCard();
  bool IsOnTop() const;

  void ShowLists();
  void ShowCounts();
  void RefreshElements();
  void CreateDynamicElements();

  bool ChangeParam(PageEvent& ev);
  bool OpenDetail(PageEvent& ev);
  bool OpenPopup(PageEvent& ev);
  bool SortSwitch(PageEvent& ev);
  bool ShowNewCard(PageEvent& ev);
  void ChangeTab(PageEvent& ev);
  bool SelectCard(PageEvent& ev);

  Tab tab_ = Tab::Sizeof;
  std::pair<int32_t, int32_t> shownNums_; // of main and other cards
  bool isReCreate_ = false;               // the player's cards have changed while another page was on top
  CardSortFilter::Tab sortFilterTab_ = CardSortFilter::Tab::Filter;
};
