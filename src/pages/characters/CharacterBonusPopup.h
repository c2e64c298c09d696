#pragma once

#include <memory>

#include "engine/base/Hold.h"
#include "game/characters/CardSortFilter.h"
#include "ui/navigation/Page.h"

class CardList;
class CardSortFilterTab;
class CharacterBonusEffectInfo;
class ICardInfo;
enum class CardSortType : int32_t;

namespace proto {
struct UserDeckInfo;
}

// Which cards earn more in the event on the screen, and how much at each limit break. Opened with a deck it also shows
// what that deck earns. The page below remembers it, as a CharacterBonusList.
class CharacterBonusPopup : public Page, public CardSortFilter::IListener {
 public:
  enum class Display : int32_t { Detail, DeckInfo };

  engine::Ref<engine::SceneObject> go_Tab;
  engine::Ref<SwitcherGroup> cmp_TabSwitcherGroup;
  engine::Ref<Switcher> cmp_DisplaySwitcherGroup;
  engine::Ref<CardSortFilterTab> cmp_SortFilter;
  engine::Ref<DynamicList> lst_Detail_List;

  // The deck
  engine::Ref<DynamicList> lst_Info_List;
  engine::Ref<DynamicList> lst_Info_TotalBonusList;
  int32_t totalBonusListScrollCount = 4; // so many are seen at once
  engine::Ref<engine::SceneObject> go_Caution;
  engine::Ref<engine::SceneObject> cmp_CharacterBonusEffectList; // of the chosen card
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<CharacterBonusEffectInfo> cmp_CardEffect;

  std::shared_ptr<ICardInfo> CardAt(int32_t index) const; // null outside the list
  CardSortType sortType() const;
  bool IsSelected(const ICardInfo& card) const;
  bool IsInDeck(const ICardInfo& card) const;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;
  void OnUpdateCardListSortFilter() override;

  COMPONENT_CLASS(CharacterBonusPopup, Page)

 private:
  void Remember(bool isOpen);
  void ReopenCard();
  void ShowCards();
  void ShowSelected();

  bool Close(PageEvent& ev);
  void Select(PageEvent& ev);
  void OpenCard(PageEvent& ev);
  void SelectTab(PageEvent& ev);
  void SortSwitch();

  engine::Ref<PageBase> below_; // remembers all this
  Display display_{};
  std::shared_ptr<proto::UserDeckInfo> deck_; // null without one
  engine::Hold open_;
  std::shared_ptr<CardList> cards_;
  int32_t selectDeckCardId_ = -1;
};
