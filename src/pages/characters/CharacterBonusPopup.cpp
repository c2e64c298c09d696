#include "pages/characters/CharacterBonusPopup.h"

#include "cards/lists/CardLists.h"
#include "cards/lists/CardSortFilterTab.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "game/events/CharacterBonusList.h"
#include "game/events/CharacterBonusManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "pages/characters/CharacterBonusListItems.h"
#include "records/player/Cards.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(CharacterBonusPopup, go_Tab, cmp_TabSwitcherGroup, cmp_DisplaySwitcherGroup, cmp_SortFilter,
                 lst_Detail_List, lst_Info_List, lst_Info_TotalBonusList, totalBonusListScrollCount, go_Caution,
                 cmp_CharacterBonusEffectList, txt_Name, cmp_CardEffect)

namespace {

CharacterBonusManager& Bonuses() {
  return *CharacterBonusManager::instance();
}

} // namespace

// Its life

engine::Task<> CharacterBonusPopup::OnInitialize(PageEvent& ev) {
  below_ = PageManager::instance()->mainContext->TopPage();
  const CharacterBonusList left = below_ ? below_->Visit<CharacterBonusList>() : CharacterBonusList();
  deck_ = ev.Take<std::shared_ptr<proto::UserDeckInfo>>();
  if (!deck_) deck_ = left.deck;
  display_ = deck_ ? Display(left.display) : Display::Detail;
  if (deck_) Bonuses().UpdateDeckBonus(*deck_);
  open_ = Bonuses().HoldPopup();
  Remember(true);

  std::vector<int32_t> ids;
  for (const auto& card : Bonuses().iCardInfoListCache) ids.push_back(card->cardId());
  cards_ = std::make_shared<FreedomCardList>(ids);
  cards_->Sort(CardSortType::Bonus, false);
  if (const auto first = CardAt(0)) selectDeckCardId_ = first->cardId();

  const auto show = [this](auto& row, int index) { row.Show(*this, index); };
  FillList<CharacterBonusPopupDetailListItem>(lst_Detail_List, 0, this, show);
  FillList<CharacterBonusPopupListItem>(lst_Info_List, 0, this, show);
  Show(go_Tab, deck_ != nullptr);
  ShowCards();
  ReopenCard();
  return {};
}

void CharacterBonusPopup::Remember(bool isOpen) {
  if (below_) below_->Visit<CharacterBonusList>() = {isOpen, int32_t(display_), deck_};
}

// The player comes back from a card's page, or from the way to where something for it is found.
void CharacterBonusPopup::ReopenCard() {
  const PageBase* below = PageManager::instance()->mainContext->TopPage();
  if (below && below->hierarchyData->name == "CharacterDetailTop_Quorin") PostEvent("[BACK]");
  const auto* left = PageHistoryDataManager::instance()->LeftAbove(hierarchyData->name);
  if (left) ::Open(CardPopup{.cardId = left->selectCharaID});
}

engine::Task<> CharacterBonusPopup::OnReturn(PageEvent&) {
  ShowCards();
  return {};
}

engine::Task<> CharacterBonusPopup::OnFinalize(PageEvent&) {
  if (PageHistoryDataManager::instance()->isExistHistory()) {
    PageManager::mainHistory().Forget(hierarchyData->name);
  }
  return {};
}

// What is seen

std::shared_ptr<ICardInfo> CharacterBonusPopup::CardAt(int32_t index) const {
  return index >= 0 && index < cards_->num() ? cards_->cards()[index] : nullptr;
}

CardSortType CharacterBonusPopup::sortType() const {
  return cards_->sortType();
}

bool CharacterBonusPopup::IsSelected(const ICardInfo& card) const {
  return card.cardId() == selectDeckCardId_;
}

bool CharacterBonusPopup::IsInDeck(const ICardInfo& card) const {
  return deck_ && CharacterBonusManager::IsInDeck(*deck_, card.cardId());
}

void CharacterBonusPopup::ShowCards() {
  cmp_TabSwitcherGroup->SetActiveSwitcherIndex(int(display_));
  cmp_DisplaySwitcherGroup->SetCurrentIndex(int(display_));
  cmp_SortFilter->Set(*cards_);
  if (display_ == Display::Detail) return DynamicListEx::Update(*lst_Detail_List, cards_->num());

  DynamicListEx::Update(*lst_Info_List, cards_->num());
  const auto total = int32_t(Bonuses().currentDeckBonus.size());
  DynamicListEx::Update(*lst_Info_TotalBonusList, total);
  lst_Info_TotalBonusList->vertical = total > totalBonusListScrollCount;
  Show(go_Caution, total == 0);
  ShowSelected();
}

void CharacterBonusPopup::OnUpdateCardListSortFilter() {
  ShowCards();
}

// None is left when the filter hides it.
void CharacterBonusPopup::ShowSelected() {
  int32_t index;
  const bool isThere = cards_->GetCardIndex(selectDeckCardId_, index);
  Show(cmp_CharacterBonusEffectList, isThere);
  if (!isThere) {
    selectDeckCardId_ = -1;
    return;
  }
  const ICardInfo& card = *cards_->cards()[index];
  const int32_t step = card.isHave() ? card.status()->limitBreak() : int32_t(card.data()->rarity);
  SetText(txt_Name, card.data()->name);
  cmp_CardEffect->Show(Bonuses().GetBonusType(card.cardId(), step),
                       {Bonuses().GetBonusValue(card.cardId(), step, EventRewardBonusType::None)});
}

// What the player does

bool CharacterBonusPopup::OnEvent(PageEvent& ev) {
  using This = CharacterBonusPopup;
  static const PageActions<This> actions{{"[BACK]", &This::Close},        {"BLOCKER", &This::Close},
                                         {"Select", &This::Select},       {"SelectLong", &This::OpenCard},
                                         {"SelectTab", &This::SelectTab}, {"SortSwitch", &This::SortSwitch}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void CharacterBonusPopup::OnQuery(PageEvent& ev) {
  if (ev.name == "ToSortFilter") ev.Give(CardSortFilter{.listener = this, .cards = {cards_}});
}

// After a tap beside it, it opens again as it was.
bool CharacterBonusPopup::Close(PageEvent& ev) {
  if (ev.name == "BLOCKER") {
    Remember(false);
  } else if (below_) {
    below_->Visit<CharacterBonusList>() = {};
  }
  return false;
}

void CharacterBonusPopup::Select(PageEvent& ev) {
  if (const auto card = CardAt(ev.id)) selectDeckCardId_ = card->cardId();
  lst_Info_List->UpdateAllItem();
  ShowSelected();
}

void CharacterBonusPopup::OpenCard(PageEvent& ev) {
  const auto card = CardAt(ev.id);
  if (card && card->isHave()) {
    Remember(false);
    PageManager::mainHistory().Forget(hierarchyData->name);
    ::Open(CardDetail{.cardId = card->cardId()});
  } else if (card) {
    ::Open(CardPopup{.cardId = card->cardId(), .isDrawStatusOnly = true});
  }
}

void CharacterBonusPopup::SelectTab(PageEvent& ev) {
  display_ = ev.id == 1 ? Display::DeckInfo : Display::Detail;
  Remember(true);
  ShowCards();
}

void CharacterBonusPopup::SortSwitch() {
  cards_->SortSwitch();
  OnUpdateCardListSortFilter();
}
