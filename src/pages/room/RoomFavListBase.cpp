#include "pages/room/RoomFavListBase.h"

#include <optional>

#include "cards/CardManager.h"
#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardList.h"
#include "cards/lists/CardSortFilterTab.h"
#include "pages/room/RoomFavListItems.h"
#include "ui/lists/ElementGrid.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(RoomFavListBase, lst_DynamicElements, cmp_SortFilter)

namespace {

// Made anew on the way back, the page goes on there.
struct PlaceLeft {
  std::optional<int32_t> index;
};

} // namespace

std::shared_ptr<ICardInfo> RoomFavListBase::FindCard(int32_t cardId) {
  std::shared_ptr<ICardInfo> card;
  return CardManager::instance()->GetCard(cardId, card) ? card : nullptr;
}

engine::Task<> RoomFavListBase::OnPretreat(PageEvent& ev) {
  const std::optional<int32_t> left = Visit<PlaceLeft>().index;
  if (!left) { // what was never agreed to is forgotten
    Home().ResetSelectHomeTabIds(HomeManager::Edit);
    Home().ResetSelectHomeCharaCaches(HomeManager::Edit);
  }
  Setup(left.value_or(ev.id));
  return Page::OnPretreat(ev);
}

engine::Task<> RoomFavListBase::OnFinalize(PageEvent& ev) {
  Visit<PlaceLeft>().index = selectCardIndex;
  return Page::OnFinalize(ev);
}

engine::Task<> RoomFavListBase::OnReturn(PageEvent& ev) {
  Setup(selectCardIndex);
  return Page::OnReturn(ev);
}

void RoomFavListBase::OnRectSizeChanged() {
  if (haveCard_) CreateCardList(); // another number fits side by side
}

void RoomFavListBase::Setup(int32_t index) {
  selectCardIndex = index;
  CardInventoryManager& inventory = *CardInventoryManager::instance();
  const bool isKnown = inventory.IsAlreadySet(hierarchyData->name);
  settings_ = inventory.Get(hierarchyData->name);
  if (!isKnown) settings_->SetSort(CardSortType::Level, true);
  haveCard_ = MakeCards(*settings_);
  if (cmp_SortFilter) cmp_SortFilter->Set(*haveCard_);
  CreateCardList();
}

void RoomFavListBase::CreateCardList() {
  constexpr int cardModel = 0, removeModel = 1;
  constexpr float gap = 10;
  DynamicElements& view = *lst_DynamicElements;
  const ElementGrid grid(view, cardModel, engine::Vector2(gap));
  const engine::Value data = std::make_shared<FavCardSelectData>(haveCard_, this, isEditLabel());
  engine::Vector2 total{0};
  int32_t cell = 0;
  const auto add = [&](int model, int32_t id) { view.AddElement(model, total, grid.PlaceOf(cell++), id, data); };
  view.ClearElements();
  if (HasRemoveCell()) add(removeModel, -1);
  for (int32_t i = 0; i < haveCard_->num(); i++) add(cardModel, i);
  view.ApplyElements(total);
}

void RoomFavListBase::OnUpdateCardListSortFilter() {
  haveCard_->num() == haveCard_->prevNum() ? lst_DynamicElements->RefreshAllInstance() : CreateCardList();
  if (cmp_SortFilter) cmp_SortFilter->Set(*haveCard_);
  settings_->SetSort(haveCard_->sortType(), haveCard_->reverse());
  settings_->SetFilter(haveCard_->filterTypeFlasg(), haveCard_->filterWordList());
}

bool RoomFavListBase::OnEvent(PageEvent& ev) {
  if (ev.name != "SortSwitch") return Page::OnEvent(ev);
  haveCard_->SortSwitch();
  OnUpdateCardListSortFilter();
  return true;
}

void RoomFavListBase::OnQuery(PageEvent& ev) {
  if (ev.name == "ToSortFilter") CardSortFilter{.listener = this, .cards = {haveCard_}, .tab = {}}.Write(ev);
  Page::OnQuery(ev);
}
