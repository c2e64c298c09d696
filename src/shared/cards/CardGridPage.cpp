/*
 * Lays cards out in a grid and remembers sorting, filter and scroll place. ListCards has to run
 * before the player's events, as it makes the list and settings they use. The elements carry an
 * index and the shared list, not a card, and Cell::Of looks the card up when it is needed. Changes
 * to the order or filter come through OnUpdateCardListSortFilter.
 */
#include "shared/cards/CardGridPage.h"

#include "cards/info/ICardInfo.h"
#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardList.h"
#include "cards/lists/CardSortFilterTab.h"
#include "game/characters/CardDetail.h"
#include "ui/lists/ElementGrid.h"

COMPONENT_FIELDS(CardGridPage, lst_DynamicElements, cmp_SortFilter)

namespace {

struct Cards {
  std::shared_ptr<CardList> list;
  engine::Ref<CardGridPage> page;
};

// Where the player was when they left for a card's own page.
struct GridLeft {
  engine::Vector2 place{0};
};

} // namespace

CardGridPage::Cell CardGridPage::Cell::Of(const DynamicElement& element) {
  const auto cards = element.obj.GetShared<Cards>();
  Cell cell;
  // The id is an index into the list, and -1 for the remove cell. That one, like an index the list
  // can't serve, gives an empty cell.
  if (!cards || element.id < 0 || !cards->list->GetItem(element.id, cell.card, cell.sortType)) return {};
  cell.page = cards->page.Get();
  return cell;
}

void CardGridPage::ListCards() {
  // Asked before cards_ is set: the first listing returns to the place that OnFinalize stored,
  // later ones don't.
  const bool isOpening = !cards_;
  settings_ = CardInventoryManager::instance()->Get(hierarchyData->name, CardSortType::Level);
  cards_ = MakeCards(*settings_);
  cmp_SortFilter->Set(*cards_);
  ShowCards();
  if (isOpening) lst_DynamicElements->SetFocus(Visit<GridLeft>().place, 0);
}

engine::Task<> CardGridPage::OnFinalize(PageEvent&) {
  Visit<GridLeft>().place = lst_DynamicElements->elementViewPosition();
  return {};
}

void CardGridPage::ShowCards() {
  constexpr int cardModel = 0, removeModel = 1;
  DynamicElements& view = *lst_DynamicElements;
  const ElementGrid grid(view, cardModel, gap());
  const engine::Value data = std::make_shared<Cards>(cards_, this);
  engine::Vector2 total{0};
  int32_t cell = 0;
  // Places and ids are counted apart: with a remove cell at place 0, card 0 takes place 1.
  const auto add = [&](int model, int32_t id) { view.AddElement(model, total, grid.PlaceOf(cell++), id, data); };
  view.ClearElements();
  if (HasRemoveCell()) add(removeModel, -1);
  for (int32_t i = 0; i < cards_->num(); i++) add(cardModel, i);
  view.ApplyElements(total);
}

void CardGridPage::OnRectSizeChanged() {
  // The size may change before ListCards has made a list.
  if (cards_) ShowCards(); // another number fits side by side
}

void CardGridPage::OnUpdateCardListSortFilter() {
  // With as many cards as before, places and ids still hold, and the elements just read their
  // cards anew. Another number, say 12 after 40, needs a new layout.
  cards_->num() == cards_->prevNum() ? lst_DynamicElements->RefreshAllInstance() : ShowCards();
  cmp_SortFilter->Set(*cards_);
  // Written back because ListCards builds its next list from these settings.
  settings_->SetSort(cards_->sortType(), cards_->reverse());
  settings_->SetFilter(cards_->filterTypeFlasg(), cards_->filterWordList());
}

// What the player does

bool CardGridPage::OnEvent(PageEvent& ev) {
  if (ev.name != "SortSwitch") return Page::OnEvent(ev);
  cards_->SortSwitch();
  OnUpdateCardListSortFilter();
  return true;
}

void CardGridPage::OnQuery(PageEvent& ev) {
  // The page passes itself as listener, so that changes made there come back to
  // OnUpdateCardListSortFilter.
  if (ev.name == "ToSortFilter") ev.Give(CardSortFilter{.listener = this, .cards = {cards_}, .tab = {}});
}

bool CardGridPage::OpenCard(PageEvent& ev) {
  int32_t index;
  // The event carries a card's id, not its index; a card that is not in the list opens nothing.
  if (!cards_->GetCardIndex(ev.id, index)) return false;
  settings_->SetCard(cards_, ev.id);
  Open(CardDetail{.settings = settings_});
  lst_DynamicElements->StopMovement();
  return true;
}
