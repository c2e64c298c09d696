/*
 * Lets the player fill the places of the selected slot's party from a grid of cards. There are two
 * parties for the slot: every touch changes the edit party, and only Agree copies it to the order
 * party, while going back copies the order party over the edit party. After a change ShowParty
 * rebuilds selectCardIds_, FocusSlot may look there for a free place, and OnPartyChanged redraws
 * the grid and the rate. The items of the grid keep no choice of their own but ask the page about
 * their card each time they are refreshed.
 */
#include "pages/room/RoomOfficeWorkPartyCardList.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/EnumExtensions.h"
#include "engine/ui/graphics/Text.h"
#include "game/room/OfficeWorkUtility.h"
#include "pages/room/OfficeWorkDeckAutoBuild.h"
#include "pages/room/OfficeWorkEditPartyCardList.h"
#include "pages/room/RoomOfficeWorkPartyCardListInfo.h"
#include "pages/room/RoomOfficeWorkPartyCardListItem.h"
#include "pages/room/UserSelectFavCards.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharacterCardIcon.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(RoomOfficeWorkPartyCardList, cmp_RoomOfficeWorkPartyCardListInfo, txt_ParamType, img_ParamType,
                 cmp_UserSelectFavCards, spaceX, spaceY)
COMPONENT_FIELDS(RoomOfficeWorkPartyCardListItem, img_SelectFrame, img_Select, img_AlreadySelect, go_Chara, btn_Button,
                 go_RemoveButton, cmp_CharIcon, txt_MatchSkillTagCount, go_SkillTagCount)

engine::Task<> RoomOfficeWorkPartyCardList::OnPretreat(PageEvent&) {
  CardManager& cards = *CardManager::instance();
  // The last entry of the list is the costs; if that is the one in use, the first entry takes its
  // place.
  constexpr int32_t costs = int32_t(CardManager::drawCardListParamType.size()) - 1; // only competitions know them
  if (cards.drawCardListParamTypeIndex() == costs) cards.SetDrawCardListParamTypeIndex(0);
  editing_ = Office().HoldEditParty();
  // Setup comes first, since it fills selectCardIds_, in which FocusSlot looks for a free place.
  Setup();
  FocusSlot();
  return {};
}

engine::Task<> RoomOfficeWorkPartyCardList::OnReturn(PageEvent&) {
  // FocusSlot isn't called here, so the place chosen before is still the chosen one.
  Setup();
  return {};
}

// The way back takes the choice back, before home shows who goes. Behind a look at something else it is still there.
engine::Task<> RoomOfficeWorkPartyCardList::OnPostProcess(PageEvent& ev) {
  if (ev.name != "[BACK]") return {};
  const OfficeWorkManager::Party party = Office().orderParty(Slot());
  for (size_t i = 0; i < party.size(); i++) Office().SetEditPartyAssistCard(Slot(), int32_t(i), party[i]);
  return {};
}

void RoomOfficeWorkPartyCardList::Setup() {
  if (const auto* order = Office().SelectedOrder()) {
    // MakeCards takes the ticked tags from this info, so it is set up before the cards are listed.
    cmp_RoomOfficeWorkPartyCardListInfo->SetUp(order->order, Office().editParty(Slot()));
  }
  ListCards();
  ShowParamType();
  ShowParty();
}

std::shared_ptr<CardList> RoomOfficeWorkPartyCardList::MakeCards(const CardListSettings& settings) const {
  const RoomOfficeWorkPartyCardListInfo* info = cmp_RoomOfficeWorkPartyCardListInfo.Get();
  return std::make_shared<OfficeWorkEditPartyCardList>(settings,
                                                       info ? info->CheckedTags() : std::vector<std::string>());
}

void RoomOfficeWorkPartyCardList::ShowParamType() {
  const CardSortType type = CardManager::instance()->editCardListParamType();
  SetText(txt_ParamType, EnumExtensions::ToNameString(type));
  bool isSet = false;
  LoadSupportUtility::LoadStatusIcon(*img_ParamType, type, isSet);
  // Not every sort type need have an icon; without one the image is hidden rather than left with
  // the icon before.
  Show(img_ParamType, isSet);
}

// The places

void RoomOfficeWorkPartyCardList::ShowParty() {
  selectCardIds_.clear();
  for (const int64_t id : Office().editParty(Slot())) {
    std::shared_ptr<AssistCardInfo> card;
    // The party holds unique ids and the icons need card ids. A free place or a card that can't be
    // found becomes 0 instead of being left out, so that an index here is also the place in the
    // party.
    selectCardIds_.push_back(id > 0 && CardManager::instance()->GetCard(id, card) ? card->cardId() : 0);
  }
  cmp_UserSelectFavCards->Setup(selectCardIds_);
  cmp_UserSelectFavCards->SelectIndex(selectCardIndex_);
}

// On to the next empty place, if there is one.
void RoomOfficeWorkPartyCardList::FocusSlot() {
  const auto count = int32_t(selectCardIds_.size());
  // The search starts after the chosen place and goes round: with 3 places, place 2 chosen and
  // only place 0 free, the first step gives (2 + 1) % 3 = 0. The last step comes back to the
  // chosen place itself, so if no other is free it stays.
  for (int32_t step = 1; step <= count; step++) {
    const int32_t place = (selectCardIndex_ + step) % count;
    if (selectCardIds_[size_t(place)] > 0) continue;
    selectCardIndex_ = place;
    break;
  }
  // A full party leaves the index as it was. It must not stay below 0, because ChooseCard uses it
  // to index the party.
  selectCardIndex_ = std::max(selectCardIndex_, 0);
  cmp_UserSelectFavCards->SelectIndex(selectCardIndex_);
}

void RoomOfficeWorkPartyCardList::OnPartyChanged() {
  lst_DynamicElements->RefreshAllInstance();
  // The rate is worked out from the edit party, so this has to follow each change to it.
  cmp_RoomOfficeWorkPartyCardListInfo->UpdateGreatSuccessRate(Office().editParty(Slot()));
}

// What cards ask

bool RoomOfficeWorkPartyCardList::IsSameSelectCardIds(int64_t uniqueId) const {
  return Office().IsSetEditPartyCard(Slot(), uniqueId);
}

bool RoomOfficeWorkPartyCardList::IsSameAnotherPartySelectCardIds(int64_t uniqueId) const {
  return Office().IsInOtherParty(Slot(), uniqueId);
}

int32_t RoomOfficeWorkPartyCardList::GetMatchSkillTagCount(int32_t cardId) const {
  const auto* order = Office().SelectedOrder();
  std::shared_ptr<AssistCardInfo> card;
  // Looks the card up by its card id, unlike the two questions above, which take unique ids.
  // Without an order or a card nothing matches.
  if (!order || !CardManager::instance()->GetCard(cardId, card)) return 0;
  return OfficeWorkUtility::GetMatchSkillTagCount(*card, order->order.skilltags,
                                                  OfficeWorkUtility::GetOrderCharaId(order->order));
}

// What the player does

bool RoomOfficeWorkPartyCardList::OnEvent(PageEvent& ev) {
  using List = RoomOfficeWorkPartyCardList;
  static const PageActions<List> actions{
      {"CharIcon", &List::ChooseCard},     {"RemoveChar", &List::RemoveCard},    {"SelectSlot", &List::SelectPlace},
      {"CharacterLong", &List::OpenCard},  {"CheckSkillTag", &List::TickTag},    {"AllCheckSkillTag", &List::TickTag},
      {"ChangeParam", &List::ChangeParam}, {"QuickEditParty", &List::LetChoose}, {"[OK]", &List::Agree}};
  // What the table doesn't report as done goes on to the grid page.
  return actions.Run(*this, ev) || CardGridPage::OnEvent(ev);
}

// Who is in the party already changes places.
void RoomOfficeWorkPartyCardList::ChooseCard(PageEvent& ev) {
  std::shared_ptr<AssistCardInfo> card;
  // The event carries the card id that Refresh put on the button, while the party stores the
  // unique id. Cards the player doesn't own are ignored.
  if (!CardManager::instance()->GetCard(ev.id, card) || !card->isHave()) return;
  const OfficeWorkManager::Party party = Office().editParty(Slot());
  const auto now = std::ranges::find(party, card->uniqueId());
  if (now != party.end()) {
    // Whoever stood in the chosen place moves to where the new card was: from 11, 22, 0 with place
    // 1 chosen, touching 11 gives 22, 11, 0. With the free place 2 chosen it gives 0, 22, 11, and
    // FocusSlot goes to place 0. Without this step the card would stand in the party twice.
    Office().SetEditPartyAssistCard(Slot(), int32_t(now - party.begin()), party[size_t(selectCardIndex_)]);
  }
  Office().SetEditPartyAssistCard(Slot(), selectCardIndex_, card->uniqueId());
  ShowParty();
  FocusSlot();
  OnPartyChanged();
}

void RoomOfficeWorkPartyCardList::RemoveCard() {
  // The emptied place stays chosen, so the next card that is touched goes there.
  Office().SetEditPartyAssistCard(Slot(), selectCardIndex_, 0);
  ShowParty();
  OnPartyChanged();
}

void RoomOfficeWorkPartyCardList::SelectPlace(PageEvent& ev) {
  // The conversion makes a negative id huge, so one test covers both ends.
  if (size_t(ev.id) >= selectCardIds_.size()) return;
  selectCardIndex_ = ev.id;
  cmp_UserSelectFavCards->SelectIndex(ev.id);
}

void RoomOfficeWorkPartyCardList::TickTag(PageEvent& ev) {
  if (ev.name == "CheckSkillTag") {
    cmp_RoomOfficeWorkPartyCardListInfo->SetSkillTag(ev.id);
  } else {
    cmp_RoomOfficeWorkPartyCardListInfo->SetAllSkillTag();
  }
  // The ticks decide which tags MakeCards hands on, so the cards have to be listed again, not just
  // redrawn.
  Setup();
}

void RoomOfficeWorkPartyCardList::ChangeParam() {
  CardManager::instance()->NextCardParam(WorkerType::None);
  // Only the value shown on each card changes, so the instances are refreshed and the list stays
  // as it is.
  lst_DynamicElements->RefreshAllInstance();
  ShowParamType();
}

bool RoomOfficeWorkPartyCardList::LetChoose(PageEvent& ev) {
  // The event is only told which kind of choice is wanted; it isn't reported as done here.
  ev.Give(OfficeWorkDeckAutoBuild::EditDeckType::EditOnly);
  return false;
}

bool RoomOfficeWorkPartyCardList::Agree(PageEvent&) {
  const OfficeWorkManager::Party party = Office().editParty(Slot());
  // Free places are copied too, so a card that was removed also leaves the order party.
  for (size_t i = 0; i < party.size(); i++) Office().SetOrderPartyAssistCard(Slot(), int32_t(i), party[i]);
  return false;
}

// A card

void RoomOfficeWorkPartyCardListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto [card, sortType, page] = CardGridPage::Cell::Of(element);
  const auto* party = dynamic_cast<const RoomOfficeWorkPartyCardList*>(page);
  if (!card || !party) return; // the way to leave it empty
  Show(go_Chara);
  Hide(go_RemoveButton);
  const int32_t cardId = card->cardId();
  // A card in this party is framed but can still be touched, to change places. One in another
  // slot's party is marked and its button is switched off.
  const bool isChosen = party->IsSameSelectCardIds(card->uniqueId());
  const bool isAtWork = party->IsSameAnotherPartySelectCardIds(card->uniqueId());
  // A touch and a long press both send the card id, which is what ChooseCard looks up.
  btn_Button->clickEventID = btn_Button->longDownEventID = cardId;
  btn_Button->SetInteractable(!isAtWork);
  CharacterCardIcon& icon = *cmp_CharIcon->Icon();
  icon.SetCard(card, false);
  icon.ShowSkillIcon(false);
  icon.SetViewStatus(CardManager::instance()->editCardListParamType());
  Show(img_SelectFrame, isChosen);
  Show(img_Select, isChosen);
  Show(img_AlreadySelect, isAtWork);
  Show(go_SkillTagCount);
  SetNumber(txt_MatchSkillTagCount, party->GetMatchSkillTagCount(cardId));
}
