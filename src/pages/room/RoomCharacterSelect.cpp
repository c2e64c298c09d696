/*
 * Lets the player put a character at each place of the room and sends the result to the server as
 * the charas of home's tabs. A tap on a place selects it; a tap on a row leads to the costume
 * page, and the card that comes back in OnReturn goes to the selected place. The group holds the
 * cards, the selection and a copy of the first state, and the page asks it which rows to mark and
 * whether there is anything to send. Until Agree sends them, changes live only in the group.
 */
#include "pages/room/RoomCharacterSelect.h"

#include <algorithm>

#include "cards/lists/CardListSettings.h"
#include "cards/lists/CardLists.h"
#include "data/tables/CharaTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/room/RoomCharacterCostumeSelect.h"
#include "pages/room/RoomCharacterListItemCharaIcon.h"
#include "records/methods/Cards.h"
#include "records/player/User.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsChara.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(RoomCharaSelectGroup::SelectCharacter, cmp_CharaIconImage, go_SelectFrame, btn)
COMPONENT_FIELDS(RoomCharaSelectGroup, cmp_SelectCharacters)
COMPONENT_FIELDS(RoomCharacterSelect, lst_CharaList, cmp_RoomCharaSelectGroup)
COMPONENT_FIELDS(RoomCharacterSelectListItem, cmp_CharacterCardIcon, txt_CharaName, txt_CPNum, go_Selected, btn,
                 go_CharaFrame, go_Remove)

// The places

void RoomCharaSelectGroup::Initialize(CardArray cards) {
  cardInfos_ = std::move(cards);
  // Gives each place an entry, null where no card was passed, so that slot numbers index the
  // array. The copy for later comparison is taken after this; taken before, it could differ in
  // length and count as a change.
  cardInfos_.resize(groupNum());
  initialCardInfos_ = cardInfos_;
  for (size_t i = 0; i < groupNum(); i++) {
    if (const auto& button = cmp_SelectCharacters[i].btn) {
      button->clickEventName = "ChangeEditCharaSelect";
      button->clickEventID = int32_t(i);
    }
    ShowSlot(i);
  }
}

void RoomCharaSelectGroup::ShowSlot(size_t slot) {
  const auto& [face, frame, button] = cmp_SelectCharacters[slot];
  if (face) {
    face->LoadImage(cardInfos_[slot] ? cardInfos_[slot]->cardId() : 0, RewardType::BattleCard, nullptr);
    const Icon& icon = face->icon();
    if (icon.chara) icon.chara->SetVisbleElement(false);
  }
  Show(frame, int32_t(slot) == selectIndex_);
}

int32_t RoomCharaSelectGroup::setNum() const {
  return int32_t(std::ranges::count_if(cardInfos_, [](const auto& card) { return card != nullptr; }));
}

void RoomCharaSelectGroup::ChangeChara(std::shared_ptr<ICardInfo> card) {
  // A negative index turns into a huge size_t, so one test covers both ends, and also a group not
  // yet initialized, whose cardInfos_ is empty.
  if (size_t(selectIndex_) >= cardInfos_.size()) return;
  cardInfos_[size_t(selectIndex_)] = std::move(card);
  ShowSlot(size_t(selectIndex_));
}

void RoomCharaSelectGroup::ChangeEditCharaSelect(int32_t slot) {
  if (size_t(slot) >= groupNum()) return;
  // The old frame goes before the new one is shown, so choosing the selected place again still
  // ends with its frame visible.
  Hide(cmp_SelectCharacters[size_t(selectIndex_)].go_SelectFrame);
  Show(cmp_SelectCharacters[size_t(slot)].go_SelectFrame);
  selectIndex_ = slot;
}

void RoomCharaSelectGroup::FocusSlot() {
  const auto count = int32_t(cardInfos_.size());
  for (int32_t i = 1; i < count; i++) {
    // Starts after the selected place and wraps round: with 4 places and 2 selected it tries 3, 0
    // and 1. If these are all taken, the selection stays.
    const int32_t slot = (selectIndex_ + i) % count;
    if (!cardInfos_[size_t(slot)]) return ChangeEditCharaSelect(slot);
  }
}

bool RoomCharaSelectGroup::IsStanding(int32_t charaId) const {
  return std::ranges::any_of(cardInfos_, [&](const auto& card) { return card && card->data()->charaid == charaId; });
}

bool RoomCharaSelectGroup::CheckSetCharacter(const std::string& name) const {
  for (size_t i = 0; i < cardInfos_.size(); i++) {
    // The selected place is left out, so the character who stands there can be chosen again in
    // another costume.
    if (int32_t(i) != selectIndex_ && cardInfos_[i] && cardInfos_[i]->data()->name == name) return true;
  }
  return false;
}

bool RoomCharaSelectGroup::CheckUpdateSetCharacter() const {
  return !std::ranges::equal(cardInfos_, initialCardInfos_, [](const auto& now, const auto& before) {
    // Two cards are compared by id, so another object for the same card is no change. If either is
    // null, the pointers are equal only when both are.
    return now && before ? now->cardId() == before->cardId() : now == before;
  });
}

std::vector<int32_t> RoomCharaSelectGroup::GetSelectCharacterCaraIDList() const {
  std::vector<int32_t> cards;
  // Empty places give 0 instead of being left out, because Agree matches positions to tabs.
  for (const auto& card : cardInfos_) cards.push_back(card ? card->cardId() : 0);
  return cards;
}

// The page

engine::Task<> RoomCharacterSelect::OnInitialize(PageEvent&) {
  CardListSettings settings;
  settings.SetSort(CardSortType::ABC, false);
  cardList_ = std::make_shared<HaveCharacterCardList>(settings);
  cmp_RoomCharaSelectGroup->Initialize({});
  CardArray rows = cardList_->cards();
  // The null row goes into a copy, so cardList_ keeps its own numbering, one less than that of the
  // rows.
  rows.insert(rows.begin(), nullptr);
  FillList<RoomCharacterSelectListItem>(lst_CharaList, rows, this, [this](auto& row, const auto& card) {
    row.ShowCharacter(card.get(), card && cmp_RoomCharaSelectGroup->IsStanding(card->data()->charaid));
  });
  return {};
}

void RoomCharacterSelect::OnPageStart() {
  if (Header* header = Header::Instance()) header->SetSubTutorial(HeaderSubTutorial::Room_Chara);
}

engine::Task<> RoomCharacterSelect::OnReturn(PageEvent& ev) {
  if (const auto card = ev.Take<ChosenCostume>().card) {
    // The card must go in before FocusSlot moves the selection, or it would land at the next
    // place.
    cmp_RoomCharaSelectGroup->ChangeChara(card);
    cmp_RoomCharaSelectGroup->FocusSlot();
    lst_CharaList->UpdateAllItem();
  }
  return {};
}

bool RoomCharacterSelect::OnEvent(PageEvent& ev) {
  static const PageActions<RoomCharacterSelect> actions{{"ChangeEditCharaSelect", &RoomCharacterSelect::ChooseSlot},
                                                        {"SelectChara", &RoomCharacterSelect::ChooseChara},
                                                        {"RemoveChar", &RoomCharacterSelect::RemoveChara},
                                                        {"OK", &RoomCharacterSelect::Agree}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool RoomCharacterSelect::ChooseSlot(PageEvent& ev) {
  cmp_RoomCharaSelectGroup->ChangeEditCharaSelect(ev.id);
  return false;
}

// Nobody can be at two places.
void RoomCharacterSelect::ChooseChara(PageEvent& ev) {
  std::shared_ptr<ICardInfo> card;
  CardSortType sortType;
  const bool isThere = cardList_->GetItem(ev.id, card, sortType);
  if (!isThere || cmp_RoomCharaSelectGroup->CheckSetCharacter(card->data()->name)) return;
  const PageEvent::Var to = PageEvent::Make();
  to->Give(CostumeSelect{.charaId = card->data()->charaid, .type = CostumeSelectType::CharacterSelect});
  PageManager::instance()->mainContext->Change("RoomCharacterCostumeSelect", to.obj());
}

bool RoomCharacterSelect::RemoveChara(PageEvent&) {
  cmp_RoomCharaSelectGroup->RemoveEditCharaSelect();
  lst_CharaList->UpdateAllItem();
  return false;
}

// The places are home's tabs in their order. Whoever stands at one for which nobody was chosen stays there.
void RoomCharacterSelect::Agree() {
  // Compares with the state from Initialize, so a card that was put in and taken out again causes
  // no request.
  if (!cmp_RoomCharaSelectGroup->CheckUpdateSetCharacter()) return PostEvent("[BACK]");
  constexpr HomeUitabType tabs[] = {HomeUitabType::Story, HomeUitabType::Chara, HomeUitabType::Home,
                                    HomeUitabType::Quest};
  proto::ChangeHomeCharaSendData chosen;
  const std::vector<int32_t> cards = cmp_RoomCharaSelectGroup->GetSelectCharacterCaraIDList();
  for (size_t i = 0; i < std::min(cards.size(), std::size(tabs)); i++) {
    // With cards {101, 0, 103, 0} this sends Story with 101 and Home with 103.
    if (cards[i] != 0) chosen.home_uitab_charas.push_back({tabs[i], cards[i]});
  }
  chosen.home_charas = UserManager::instance()->status->home_charas.home_charas; // the server takes them as a whole
  SocialsvProtoGen::Send(chosen, {this, [this](auto) { PostEvent("[BACK]", HomeManager::FavoritesChanged); }},
                         ShowRefusalWithMaintenance());
}

// A row

void RoomCharacterSelectListItem::ShowCharacter(const ICardInfo* card, bool isStanding) {
  Show(go_CharaFrame, card != nullptr);
  Show(go_Remove, !card);
  Show(go_Selected, isStanding);
  if (!card) return;
  const auto chara = CharaContainer::Find(card->data()->charaid);
  if (chara) cmp_CharacterCardIcon->SetIcon(chara->imageid);
  SetText(txt_CharaName, chara && !chara->short_name.empty() ? chara->short_name : card->data()->name);
  SetNumber(txt_CPNum, card->GetCP());
  // Row 3 sends 2, its index in cardList_, since row 0 is the one that removes. ChooseChara hands
  // this id to GetItem.
  if (btn) btn->clickEventID = nowIndex - 1;
}
