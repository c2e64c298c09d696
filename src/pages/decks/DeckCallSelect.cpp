/*
 * Offers a list of decks, by groups where they are common ones, from which one is picked to swap
 * line-ups with the player's own deck. The call mode in Decks() decides the direction and the
 * texts. SelectGroup loads decks_, the rows read them by index, and Refusal decides both whether
 * OK looks disabled and which message a touch on it brings. An accepted pair leaves as a DeckCall
 * with the event.
 */
#include "pages/decks/DeckCallSelect.h"

#include "data/EnumExtensions.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/decks/DeckLineUp.h"
#include "pages/decks/Decks.h"
#include "records/player/Cards.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(DeckCallSelect::GroupUIItem, button, text, textSelect_base, textSelect, golock)
COMPONENT_FIELDS(DeckCallSelect, groupUIItems, lst_DeckCallMemberList, go_OKButtonDisable, txt_Title, txt_OKButton)
COMPONENT_FIELDS(DeckCallMember, txt_TeamName, txt_AllPower, txt_TeamCost, btn_BaseBtn, cmp_LineUp, go_Select)

using CallMode = DeckManager::CallMode;

namespace {

// Deck types that can share common decks are offered those, the others their own type.
DeckType OfferedType() {
  return EnumExtensions::IsSupportedShareCommon(Decks().deckType()) ? DeckType::Common : Decks().deckType();
}

} // namespace

void DeckCallMember::Show(const proto::UserDeckInfo& deck, int32_t recaptureDeck, bool isSelected) {
  SetWritten(txt_TeamName, UserDeckInfoEx::GetName(deck));
  SetNumber(txt_AllPower, UserDeckInfoEx::GetTotal(deck));
  SetNumber(txt_TeamCost, UserDeckInfoEx::GetTotalCost(deck));
  // The id comes back with "SelectDeck" as the index of the deck.
  btn_BaseBtn->clickEventID = nowIndex;
  cmp_LineUp->ShowDeck(deck, recaptureDeck);
  cmp_LineUp->ShowSecondAssists(TutorialManager::IsUnlockUserExpansion(UserExpansionType::DeckAssistAdd));
  ::Show(go_Select, isSelected);
}

// Its life

engine::Task<> DeckCallSelect::OnInitialize(PageEvent&) {
  auto& mode = Visit<CallMode>(); // made anew on the way back, the page is still for the same
  // Whoever opens the page sets the mode, and OnFinalize clears it. On the way back it is None, so
  // the one remembered for this visit is put into Decks() again, where the rest of the page reads
  // it.
  if (Decks().callMode != CallMode::None) mode = Decks().callMode;
  Decks().callMode = mode;
  own_ = DeckUtility::GetEditDeckInfo();
  const bool isLocked = TutorialManager::instance()->CheckContentLock(TutorialType::Coop, false);
  for (size_t i = 0; i < groupUIItems.size(); i++) {
    const GroupUIItem& item = groupUIItems[i];
    const std::string name = DeckManager::GetGroupName(int32_t(i), OfferedType());
    SetWritten(item.text, name);
    SetWritten(item.textSelect, name);
    item.button->clickEventID = int32_t(i);
    // The first group is open to everybody, the others only once the lock on Coop content is gone.
    item.button->SetInteractable(i == 0 || !isLocked);
    Show(item.golock, i > 0 && isLocked);
    Show(item.button, OfferedType() == DeckType::Common);
  }
  SetText(txt_Title, Words("deck_call_title", Decks().callMode));
  SetText(txt_OKButton, Words("deck_call_button", Decks().callMode));
  // This loads decks_, whose size the list below needs. It starts in the group of the player's own
  // deck when that is a common one.
  SelectGroup(Decks().deckType() == DeckType::Common ? Decks().editDeckGroupIndex() : 0);
  FillList<DeckCallMember>(lst_DeckCallMemberList, int(decks_.size()), this, [this](DeckCallMember& row, int index) {
    if (const auto deck = GetBaseDeckInfo(index)) row.Show(*deck, RecaptureDeck(), IsSelectedDeckIndex(index));
  });
  return {};
}

engine::Task<> DeckCallSelect::OnFinalize(PageEvent&) {
  // A mode left behind would win over the remembered one the next time the page is opened.
  Decks().callMode = CallMode::None;
  return {};
}

// What is seen

std::shared_ptr<proto::UserDeckInfo> DeckCallSelect::GetBaseDeckInfo(int32_t index) const {
  // An index out of range, a negative one included, gives nullptr, which the callers check.
  return size_t(index) < decks_.size() ? decks_[size_t(index)] : nullptr;
}

int32_t DeckCallSelect::RecaptureDeck() const {
  // Only calling cards into a recapture deck needs the index; in any other mode that deck gives
  // its cards and doesn't get any.
  const bool isCall = own_ && own_->deck_type == DeckType::RecaptureBattle && Decks().callMode == CallMode::Call;
  return isCall ? DeckUtility::ConvDeckID2DeckIndex(own_->deckid) : -1;
}

void DeckCallSelect::SelectGroup(int32_t group) {
  // The selected index stays, so the same row of the new group is then the selected one.
  group_ = group;
  decks_ = Decks().GetGroupDeckInfos(group, OfferedType());
  for (size_t i = 0; i < groupUIItems.size(); i++) Show(groupUIItems[i].textSelect_base, int32_t(i) == group);
  ShowSelected();
}

void DeckCallSelect::ShowSelected() {
  lst_DeckCallMemberList->UpdateAllItem();
  Show(go_OKButtonDisable, Refusal() != 0);
}

int32_t DeckCallSelect::Refusal() const {
  const auto other = GetBaseDeckInfo(selected_);
  // This comes first because the checks below read both decks. The results are numbers of
  // "deck_build" texts.
  if (!own_ || !other) return 26;
  // In the other modes the other deck is the one overwritten, so it may be empty.
  if (Decks().callMode != CallMode::Call) return 0;
  // Type and id together tell that it is the same deck; the id alone isn't relied on.
  if (other->deck_type == own_->deck_type && other->deckid == own_->deckid) return 24;
  if (UserDeckInfoEx::IsEmptyTeamMember(*other)) return 26;
  return RecaptureDeck() >= 0 && !DeckUtility::CanDeckCallRecaptureBattle(*other, *own_) ? 28 : 0;
}

// What the player does

bool DeckCallSelect::OnEvent(PageEvent& ev) {
  if (ev.name == "SelectDeck") {
    selected_ = ev.id;
    ShowSelected();
    return true;
  }
  if (ev.name == "ChangeGroup") {
    SelectGroup(ev.id);
    return true;
  }
  if (ev.name != "ToCallDeck") return Page::OnEvent(ev);
  if (const int32_t text = Refusal()) {
    PageManager::instance()->OpenSystemSimpleMessage(Words("deck_build", text));
    return true;
  }
  const auto other = GetBaseDeckInfo(selected_);
  // The source gives the cards and the target gets them: calling brings the other line-up here,
  // the other modes put this one there.
  ev.Give(Decks().callMode == CallMode::Call ? DeckCall{other, own_} : DeckCall{own_, other});
  return false;
}
