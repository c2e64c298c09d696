/*
 * Puts a lent deck into the place of the one being edited. The page keeps no choice of its own:
 * the deck in the middle of the row is the choice, and each scroll resizes the rows, moves the
 * mark and asks Refusal() whether that deck can be had. A press on the rental button asks
 * Refusal() again and then goes through Rent(), which may ask the player first, to SendRental().
 * The offers are looked up afresh through Offer(), which gives null when there is none at that
 * index.
 */
#include "pages/decks/DeckRental.h"

#include <cmath>

#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/math/Scalars.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/RentalDecks.h"
#include "game/decks/UserDeckCards.h"
#include "records/data/EventTops.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(DeckRentalListItem, btn_RentalButton, img_Thumbnail, img_Elements, txt_TotalPower, go_Rental,
                 rect_Base, maxWidth, minWidth)
COMPONENT_FIELDS(DeckRental, lst_RentalList, swt_ListIndicator, btn_RentalButton, txt_RentalMax, txt_RentalRemainCount,
                 color_RentalNumColor)

namespace {

// The cast turns a negative index into a huge one, so the one comparison catches both ends.
const cache::EventRentalDeckOneCache* Offer(int32_t index) {
  const auto* offered = RentalDecks::Offered();
  return offered && size_t(index) < offered->rental_deck_infos.size() ? &offered->rental_deck_infos[size_t(index)]
                                                                      : nullptr;
}

// Zero while the constants aren't there, so that Refusal() then lets no further deck be lent.
int32_t MostRentals() {
  const auto* constants = ServerConstants();
  return constants ? constants->recapture_battle_rental_deck_set_max : 0;
}

} // namespace

void DeckRentalListItem::UpdateItem(int index, int x, int) {
  const auto* offer = Offer(index);
  if (!offer) return;
  // The id of the touch is the column, not the index of the offer: "Select" hands its id on to
  // GoTo().
  btn_RentalButton->clickEventID = x;
  SetNumber(txt_TotalPower, offer->rental_deck_total_power);
  Show(go_Rental, DeckUtility::IsRentalOther(DeckType::RecaptureBattle, offer->rental_deckid));
  ShowRowPicture(img_Thumbnail, LoadSupportUtility::GetRentalTeamImageAssetPath(offer->rental_deckid));
  for (size_t i = 0; i < img_Elements.size(); i++) {
    Show(img_Elements[i], i < offer->rental_deck_elements.size());
    if (i < offer->rental_deck_elements.size()) {
      LoadSupportUtility::LoadElementIcon(*img_Elements[i], offer->rental_deck_elements[i]);
    }
  }
}

void DeckRentalListItem::SetWidthScale(float scale) {
  // Not clamped: with sizes of 0.8 and 1, a scale of 0.5 gives 0.9, and a row two cells away, at
  // -1, shrinks on to 0.6.
  const float size = engine::LerpUnclamped(minWidth, maxWidth, scale);
  rect_Base->SetLocalScale({size, size, 1});
}

engine::Task<> DeckRental::OnInitialize(PageEvent&) {
  if (!Offer(0)) {
    ShowBelt("rental_deck_warning", 8);
    PostEvent("[BACK]");
  }
  RentalDecks::SetSeen();
  ShowList();
  const int32_t left = MostRentals() - DeckUtility::GetRentalCount(DeckType::RecaptureBattle);
  SetText(txt_RentalMax, engine::Format("/ {0}", MostRentals()));
  SetText(txt_RentalRemainCount, Words("rental_deck", 1, left));
  const size_t color = left < 1 ? 1 : 0;
  if (color < color_RentalNumColor.size()) {
    // Works on the text that the field already holds, so it has to follow SetText().
    ZunUIUtility::ReplaceColorTagToColorCode(*txt_RentalRemainCount, color_RentalNumColor[color]);
  }
  return {};
}

void DeckRental::ShowList() {
  const auto* offered = RentalDecks::Offered();
  const size_t count = offered ? offered->rental_deck_infos.size() : 0;
  const auto& marks = swt_ListIndicator->switchers;
  for (size_t i = 0; i < marks.size(); i++) Show(marks[i], i < count);
  DynamicListEx::Initialize(*lst_RentalList, int(count));
  scrolled_ = lst_RentalList->onValueChanged.Connect({this, [this](const engine::Vector2&) { OnValueChanged(); }});
  // The connection is made after the list was filled, so the first sizes, mark and button state
  // are set by hand.
  OnValueChanged();
}

// The nearer a deck is to the middle, the larger it is.
void DeckRental::OnValueChanged() {
  const float cell = lst_RentalList->listInfo().cellSize.x;
  // The middle of the view in the coordinates of the content: a view 600 wide with the content at
  // -200 has it at 500. With cells of 200, a row at 500 then gets the scale 1, one at 600 gets 0.5
  // and one at 700 gets 0.
  const float middle = lst_RentalList->viewport->Size().x / 2 - lst_RentalList->content->AnchoredPosition().x;
  for (const auto& item : lst_RentalList->GetItemList()) {
    auto* row = item ? item->As<DeckRentalListItem>() : nullptr;
    if (row) row->SetWidthScale(1 - std::abs(row->Object().LocalPosition().x - middle) / cell);
  }
  swt_ListIndicator->SetActiveSwitcherIndex(lst_RentalList->GetShowCenterIndex());
  ZunUIUtility::ShowButtonDisable(btn_RentalButton.Get(), Refusal() != 0);
}

// Brings that column into the middle, with one on its left.
void DeckRental::GoTo(int32_t column) {
  lst_RentalList->FocusIndex(column - 1, false);
}

int32_t DeckRental::SelectedId() const {
  const auto* offer = Offer(lst_RentalList->GetShowCenterIndex());
  return offer ? offer->rental_deckid : 0;
}

// The first reason that holds wins: the edited deck already is this one (4), there is no deck or
// it is lent elsewhere (5), none is left (6).
int32_t DeckRental::Refusal() const {
  const auto deck = DeckUtility::GetEditDeckInfo();
  const int32_t id = SelectedId();
  const bool isRental = deck && UserDeckInfoEx::IsRental(*deck);
  if (isRental && deck->rental_decks[0].rental_deckid == id) return 4;
  if (id == 0 || DeckUtility::IsRentalOther(DeckType::RecaptureBattle, id)) return 5;
  // Changing one lent deck for another uses up no further one, so the limit doesn't count there.
  // With 3 of 3 in use, an own deck gets 6 and a lent one 0.
  return isRental || DeckUtility::GetRentalCount(DeckType::RecaptureBattle) < MostRentals() ? 0 : 6;
}

bool DeckRental::OnEvent(PageEvent& ev) {
  const int32_t center = lst_RentalList->GetShowCenterIndex(0, 0, false);
  if (ev.name == "Select") GoTo(ev.id);
  if (ev.name == "Right") GoTo(center + 1);
  if (ev.name == "Left") GoTo(center - 1);
  // The moves above also go on to the base page; a rental ends here.
  if (ev.name != "Rental") return Page::OnEvent(ev);
  if (const int32_t text = Refusal()) {
    ShowBelt("rental_deck_warning", text);
  } else {
    Rent();
  }
  return true;
}

// Whether the lent team takes the place of a filled one is up to the player.
void DeckRental::Rent() {
  const auto deck = DeckUtility::GetEditDeckInfo();
  const int32_t id = SelectedId();
  if (!deck) return;
  // Nothing would be lost, so nobody is asked. A lent deck is asked about even when it counts as
  // empty.
  if (UserDeckInfoEx::IsEmptyTeamMember(*deck) && !UserDeckInfoEx::IsRental(*deck)) return SendRental(id);
  // The id is kept from the press, so the answer is for the deck that was asked about.
  const auto replace = [this, id](bool isYes) {
    if (isYes) SendRental(id);
  };
  PageManager::instance()->OpenSystemYesNo(Words("rental_deck_warning", 2), {this, replace},
                                           Words("rental_deck_warning", 3));
}

void DeckRental::SendRental(int32_t rentalId) {
  DeckManager& decks = *DeckManager::instance();
  // Used for both outcomes, and so bound to the manager instead of the page. After a success it
  // runs before the page is left.
  const engine::Callback<void()> refresh(&decks, [&decks] { decks.UpdateGroupDeckInfos(); });
  const engine::Callback<void()> rented(this, [this, refresh] {
    refresh();
    PostEvent("[BACK_2]");
  });
  decks.SendRentalDeck(DeckUtility::ConvDeckIndex2DeckID(decks.deckType(), decks.editDeckIndex()), rentalId, rented,
                       DeckSave::OrTell(refresh));
}
