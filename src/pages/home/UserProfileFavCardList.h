#pragma once

#include <memory>

#include "game/characters/CardSortFilter.h"
#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/Page.h"

class CardList;
class CardSortFilterTab;
class CharIconListItem;
class DynamicElements;
class LongDownableButton;
struct CardListSettings;

// Chooses the card that stands for the player, among all that the player owns.
class UserProfileFavCardList : public Page, public CardSortFilter::IListener {
 public:
  engine::Ref<CardSortFilterTab> cmp_SortFilter;
  engine::Ref<DynamicElements> lst_DynamicElements;

  int32_t selectCardId() const { return selectCardId_; }
  void OnUpdateCardListSortFilter() override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnRectSizeChanged() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(UserProfileFavCardList, Page)

 private:
  void Setup();
  void CreateCardList();
  bool SwitchSort(PageEvent& ev);
  bool SelectCard(PageEvent& ev);
  bool OpenCard(PageEvent& ev);
  bool SendChangeUserProfileCard(PageEvent& ev);

  std::shared_ptr<CardListSettings> settings_;
  std::shared_ptr<CardList> cards_;
  int32_t selectCardId_ = 0;
};

// One of them.
class UserProfileFavCardListItem : public DynamicElementBase {
 public:
  engine::Ref<CharIconListItem> cmp_CharIcon;
  engine::Ref<engine::Component> img_Select;         // around the chosen one
  engine::Ref<engine::SceneObject> go_AlreadySelect; // on the one that stands for the player now
  engine::Ref<LongDownableButton> btn;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(UserProfileFavCardListItem, DynamicElementBase)
};
