#include "game/characters/CardDetail.h"

#include "cards/CardManager.h"
#include "cards/lists/CardListSettings.h"
#include "game/room/DispatchOrder.h"
#include "ui/navigation/PageManager.h"

namespace {

void Add(PageEvent& ev, const auto& with, std::initializer_list<int32_t> ints) {
  ev.ints.Add(with.settings ? with.settings->selectCardId : with.cardId);
  for (const int32_t value : ints) ev.ints.Add(value);
  if (with.settings) ev.objects.Add(with.settings);
}

void OpenPage(const std::string& page, const auto& with) {
  std::shared_ptr<ICardInfo> card;
  if (!CardManager::instance()->GetCard(with.settings ? with.settings->selectCardId : with.cardId, card)) return;
  const PageEvent::Var ev = PageEvent::Make();
  with.Write(*ev.obj());
  PageManager::instance()->mainContext->Change(page, ev.obj());
}

} // namespace

void CardDetail::Write(PageEvent& ev) const {
  Add(ev, *this, {isMaxStatus, static_cast<int32_t>(tab)});
}
CardDetail CardDetail::Of(const PageEvent& ev) {
  return {.cardId = ev.GetInt(0),
          .settings = ev.GetObject(0).GetShared<CardListSettings>(),
          .isMaxStatus = ev.GetInt(1) == 1,
          .tab = static_cast<Tab>(ev.GetInt(2))};
}

void CardPopup::Write(PageEvent& ev) const {
  Add(ev, *this, {isMaxStatus, isDrawStatusOnly, isNotUsePageHistoryData, isRental});
  if (dispatch) ev.objects.Add(dispatch);
}
CardPopup CardPopup::Of(const PageEvent& ev) {
  const auto settings = ev.GetObject(0).GetShared<CardListSettings>();
  return {.cardId = ev.GetInt(0),
          .settings = settings,
          .isMaxStatus = ev.GetInt(1) == 1,
          .isDrawStatusOnly = ev.GetInt(2) == 1,
          .isNotUsePageHistoryData = ev.GetInt(3) == 1,
          .isRental = ev.GetInt(4) == 1,
          .dispatch = ev.GetObject(settings ? 1 : 0).GetShared<DispatchOrderInfo>()};
}

void Open(const CardDetail& with) {
  OpenPage("CharacterDetailTop_Quorin", with);
}
void Open(const CardPopup& with) {
  OpenPage("CharacterDetailPopup_Quorin", with);
}
