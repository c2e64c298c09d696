/*
 * Carries the number of the place being changed through the page's life: the event brings it at
 * first, the visit keeps it while the page is made anew, and the field has it on a return.
 */
#include "pages/room/RoomFavListBase.h"

#include <optional>

#include "cards/CardManager.h"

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
  // A kept number wins over the event's id, even when it is 0, as the optional tells 0 from
  // nothing.
  Setup(left.value_or(ev.id));
  return {};
}

engine::Task<> RoomFavListBase::OnFinalize(PageEvent& ev) {
  Visit<PlaceLeft>().index = selectCardIndex;
  return CardGridPage::OnFinalize(ev);
}

engine::Task<> RoomFavListBase::OnReturn(PageEvent&) {
  Setup(selectCardIndex);
  return {};
}

void RoomFavListBase::Setup(int32_t index) {
  selectCardIndex = index;
  ListCards();
}
