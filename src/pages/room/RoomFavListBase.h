#pragma once

#include <memory>

#include "game/characters/CardSortFilter.h"
#include "game/home/HomeManager.h"
#include "ui/navigation/Page.h"

class CardList;
class CardSortFilterTab;
class DynamicElements;
class ICardInfo;
struct CardListSettings;

// The base of the pages on which those are chosen who live at home: cards side by side, sorted and filtered as the
// player last did it there. What is chosen stays with the home manager, as an edit, until the player agrees.
class RoomFavListBase : public Page, public CardSortFilter::IListener {
 public:
  engine::Ref<DynamicElements> lst_DynamicElements;
  engine::Ref<CardSortFilterTab> cmp_SortFilter;

  void OnUpdateCardListSortFilter() override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnRectSizeChanged() override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(RoomFavListBase, Page)

 protected:
  using Data = HomeManager::HomeCharaDataType;

  int32_t selectCardIndex = 0; // the place that is being changed

  static HomeManager& Home() { return *HomeManager::instance(); }
  static std::shared_ptr<ICardInfo> FindCard(int32_t cardId); // of either kind; null when there is none

  virtual std::shared_ptr<CardList> MakeCards(const CardListSettings& settings) const = 0;
  virtual bool HasRemoveCell() const { return false; }
  virtual bool isEditLabel() const { return false; } // chosen cards tell their place
  // For the place with this number.
  virtual void Setup(int32_t index);

 private:
  void CreateCardList();

  std::shared_ptr<CardListSettings> settings_;
  std::shared_ptr<CardList> haveCard_;
};
