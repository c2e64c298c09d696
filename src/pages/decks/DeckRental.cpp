#include "pages/decks/DeckRental.h"

#include "assets/load/SingleAssetLoader.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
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

COMPONENT_FIELDS(DeckRentalListItem, btn_RentalButton, img_Thumbnail, img_Elements, txt_TotalPower, go_Rental,
                 go_Select)
COMPONENT_FIELDS(DeckRental, lst_RentalList, btn_RentalButton, txt_RentalMax, txt_RentalRemainCount)

namespace {

const cache::EventRentalDeckOneCache* Offer(int32_t index) {
  const auto* offered = RentalDecks::Offered();
  return offered && size_t(index) < offered->rental_deck_infos.size() ? &offered->rental_deck_infos[size_t(index)]
                                                                      : nullptr;
}

int32_t MostRentals() {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto constants = player ? player->server_const() : nullptr;
  return constants ? constants->recapture_battle_rental_deck_set_max : 0;
}

} // namespace

void DeckRentalListItem::UpdateItem(int index, int x, int y) {
  DynamicListItemBase::UpdateItem(index, x, y);
  const auto* offer = Offer(index);
  if (!offer) return;
  btn_RentalButton->clickEventID = index;
  SetText(txt_TotalPower, std::to_string(offer->rental_deck_total_power));
  Show(go_Rental, DeckUtility::IsRentalOther(DeckType::RecaptureBattle, offer->rental_deckid));
  Show(go_Select, page && page->IsSelected(index));
  LoadSupportUtility::LoadSprite(Object().GetOrAdd<SingleAssetLoader>(), *img_Thumbnail,
                                 LoadSupportUtility::GetRentalTeamImageAssetPath(offer->rental_deckid));
  for (size_t i = 0; i < img_Elements.size(); i++) {
    Show(img_Elements[i], i < offer->rental_deck_elements.size());
    if (i < offer->rental_deck_elements.size()) {
      LoadSupportUtility::LoadElementIcon(*img_Elements[i], offer->rental_deck_elements[i]);
    }
  }
}

void DeckRental::Needs(engine::TemplateNeeds& needs) {
  needs.On<DeckRentalListItem>(*lst_RentalList->settings.itemTemplate);
}

engine::Task<> DeckRental::OnInitialize(PageEvent& ev) {
  RentalDecks::SetSeen();
  lst_RentalList->OnCreateItemCallback = {this, [this](DynamicListItemBase& item, int, int, int) {
                                            if (auto* row = item.As<DeckRentalListItem>()) row->page = this;
                                          }};
  const auto* offered = RentalDecks::Offered();
  DynamicListEx::Initialize(*lst_RentalList, offered ? int32_t(offered->rental_deck_infos.size()) : 0);
  const int32_t left = MostRentals() - DeckUtility::GetRentalCount(DeckType::RecaptureBattle);
  SetText(txt_RentalMax, engine::Format("/ {0}", MostRentals()));
  SetText(txt_RentalRemainCount, std::to_string(left));
  Select(0);
  return Page::OnInitialize(ev);
}

void DeckRental::Select(int32_t index) {
  selected_ = index;
  lst_RentalList->UpdateAllItem();
  ZunUIUtility::ShowButtonDisable(btn_RentalButton.Get(), Refusal() != 0);
}

int32_t DeckRental::SelectedId() const {
  const auto* offer = Offer(selected_);
  return offer ? offer->rental_deckid : 0;
}

int32_t DeckRental::Refusal() const {
  const auto deck = DeckUtility::GetEditDeckInfo();
  const int32_t id = SelectedId();
  const bool isRental = deck && UserDeckInfoEx::IsRental(*deck);
  if (isRental && deck->rental_decks[0].rental_deckid == id) return 4;
  if (id == 0 || DeckUtility::IsRentalOther(DeckType::RecaptureBattle, id)) return 5;
  return isRental || DeckUtility::GetRentalCount(DeckType::RecaptureBattle) < MostRentals() ? 0 : 6;
}

bool DeckRental::OnEvent(PageEvent& ev) {
  if (ev.name == "Select") {
    Select(ev.id);
    return true;
  }
  if (ev.name != "Rental") return Page::OnEvent(ev);
  if (const int32_t text = Refusal()) {
    PageManager::instance()->OpenSystemMessageBelt(Words("rental_deck_warning", text));
  } else {
    Rent();
  }
  return true;
}

// A deck that is filled is emptied first, when the player agrees.
void DeckRental::Rent() {
  const auto deck = DeckUtility::GetEditDeckInfo();
  const int32_t id = SelectedId();
  if (!deck) return;
  if (UserDeckInfoEx::IsEmptyTeamMember(*deck) && !UserDeckInfoEx::IsRental(*deck)) return SendRental(id);
  const engine::Callback<void(bool)> empty(this, [this, id](bool isYes) {
    if (!isYes) return;
    DeckManager& decks = *DeckManager::instance();
    decks.SendRemoveDeck(decks.editDeckIndex(), {this, [this, id] { SendRental(id); }}, DeckSave::OrTell());
  });
  PageManager::instance()->OpenSystemYesNo(Words("rental_deck_warning", 2), empty, Words("rental_deck_warning", 3));
}

void DeckRental::SendRental(int32_t rentalId) {
  DeckManager& decks = *DeckManager::instance();
  const engine::Callback<void()> refresh(&decks, [&decks] { decks.UpdateGroupDeckInfos(); });
  const engine::Callback<void()> rented(this, [this, refresh] {
    refresh();
    PostEvent("[BACK_2]");
  });
  decks.SendRentalDeck(DeckUtility::ConvDeckIndex2DeckID(decks.deckType, decks.editDeckIndex()), rentalId, rented,
                       DeckSave::OrTell(refresh));
}
