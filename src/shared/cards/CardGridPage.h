#pragma once

#include <memory>

#include "engine/math/Vectors.h"
#include "game/characters/CardSortFilter.h"
#include "records/enums/CardLists.h"
#include "ui/navigation/Page.h"

class CardList;
class CardSortFilterTab;
class ICardInfo;
struct CardListSettings;
struct DynamicElement;

// The base of pages on which the player chooses among cards: they lie side by side, sorted and filtered as the player
// last did it there.
class CardGridPage : public Page, public CardSortFilter::IListener {
 public:
  // What an element of the list shows.
  struct Cell {
    std::shared_ptr<ICardInfo> card; // null where nobody is to be chosen
    CardSortType sortType{};
    const CardGridPage* page = nullptr;

    static Cell Of(const DynamicElement& element);
  };

  engine::Ref<DynamicElements> lst_DynamicElements;
  engine::Ref<CardSortFilterTab> cmp_SortFilter;

  void OnUpdateCardListSortFilter() override;

  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnRectSizeChanged() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(CardGridPage, Page)

 protected:
  virtual std::shared_ptr<CardList> MakeCards(const CardListSettings& settings) const = 0;
  virtual bool HasRemoveCell() const { return false; } // the list begins with one for nobody
  virtual engine::Vector2 gap() const { return engine::Vector2(10); }

  void ListCards();
  bool OpenCard(PageEvent& ev);

 private:
  void ShowCards();

  std::shared_ptr<CardListSettings> settings_;
  std::shared_ptr<CardList> cards_;
};
