/*
 * Fills a page of three tabs about one round of the cup, each tab once, when it first comes on
 * show. OnPretreat gathers the cards before it calls UpdateDisplay, since the fill functions read
 * what was gathered. The handlers, the sorter and the list of rows share bonusCards_, so a change
 * of order made in one place is seen in the others once OnUpdateCardListSortFilter has redrawn the
 * rows. That list can be null, and the code tests it before use.
 */
#include "pages/arena/LimitedPvpStageInfoDialog.h"

#include "cards/lists/CardLists.h"
#include "cards/lists/CardSortFilterTab.h"
#include "data/EnumExtensions.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RegulationTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/characters/CardDetail.h"
#include "game/events/CharacterBonusManager.h"
#include "game/quests/OfferUtility.h"
#include "records/data/PvpAndRaids.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharacterCardIcon.h"
#include "shared/quests/QuestLists.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(LimitedPvpStageInfoDialog, go_TabControls, swt_Tab, txt_MapName, lst_OrderList, txt_OrderEmptyLabel,
                 txt_Regulation, lst_ElementTagBonusFilterList, lst_ElementTagBonusCharacterList, txt_ParamType,
                 img_ParamType, xIdxMax, spaceX, spaceY, cmp_CharacterBonusSortFilter, lst_CharacterBonusList)

engine::Task<> LimitedPvpStageInfoDialog::OnPretreat(PageEvent&) {
  SetupCards();
  std::vector<int32_t> ids;
  // Takes the ids out of the manager's cache at this moment; cards that enter the cache later
  // don't reach this page. With no ids bonusCards_ stays null, which the last tab shows as an
  // empty list.
  for (const auto& card : CharacterBonusManager::instance()->iCardInfoListCache) ids.push_back(card->cardId());
  if (!ids.empty()) {
    bonusCards_ = std::make_shared<FreedomCardList>(ids);
    bonusCards_->Sort(CardSortType::Bonus, false);
  }
  UpdateDisplay();
  return {};
}

void LimitedPvpStageInfoDialog::UpdateDisplay() {
  // Leaves before isLoaded_ is touched, so a tab isn't marked as filled while there is nothing to
  // fill it with.
  if (!LimitedPvp().eventLimitedPvpInfo) return;
  const auto tab = size_t(swt_Tab->activeSwitcherIndex());
  for (size_t i = 0; i < go_TabControls.size(); i++) Show(go_TabControls[i], i == tab);
  // The range test must come first, as it keeps isLoaded_ from being read past its end. The
  // exchange sets the mark and returns the old one: for tab 2 the first call gets false and goes
  // on to fill, the second gets true and leaves what is there.
  if (tab >= isLoaded_.size() || std::exchange(isLoaded_[tab], true)) return;
  if (Tab(tab) == Tab::StageInfo) UpdateStageInfo();
  if (Tab(tab) == Tab::ElementTagBonus) UpdateElementTagBonus();
  if (Tab(tab) == Tab::CharaBonus) UpdateCharaBonus();
}

// The place

void LimitedPvpStageInfoDialog::UpdateStageInfo() {
  // Not tested for null here: UpdateDisplay, the caller, has already turned back without it.
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  SetText(txt_MapName, EnumExtensions::ToNameString(info->place));
  ShowRegulation();
  const auto texts = OfferUtility::GetOfferDescriptions(info->offer_detail);
  Show(txt_OrderEmptyLabel, texts.empty());
  Show(lst_OrderList, !texts.empty());
  QuestLists::ShowOffers(lst_OrderList, this, texts);
}

void LimitedPvpStageInfoDialog::ShowRegulation() {
  const auto battle = BattleContentContainerEx::Get(BattleContentContainer::instance(), BattleType::LimitedPvp,
                                                    LimitedPvp().selectEventTopid);
  // Without a battle for this event the text keeps what it had; the fallback below is for a battle
  // whose rule is missing or has no description.
  if (!battle) return;
  const auto rule = BattleRegulationContainer::Find(battle->regulationid);
  const std::string text = rule ? rule->description : "";
  SetText(txt_Regulation, text.empty() ? Words("limited_pvp_empty_regulation", 1) : text);
}

// Who earns more

void LimitedPvpStageInfoDialog::UpdateCharaBonus() {
  if (!bonusCards_) {
    cmp_CharacterBonusSortFilter->SetNullCardList("ボーナス値");
    return;
  }
  cmp_CharacterBonusSortFilter->Set(*bonusCards_);
  // Fills one row from the list as it is sorted and filtered now. An index that the list can't
  // answer leaves the row untouched.
  const auto fill = [this](CharIconListItem& row, int index) {
    std::shared_ptr<ICardInfo> card;
    CardSortType sortType{};
    if (!row.Icon() || !bonusCards_->GetItem(index, card, sortType)) return;
    row.Icon()->SetCard(card, false);
    row.Icon()->SetViewStatus(sortType);
    // The long press carries the row's index and not the card's id, so OpenBonusCard has to look
    // the card up in the same list.
    if (auto* button = row.Object().GetBelow<LongDownableButton>()) button->longDownEventID = index;
  };
  FillList<CharIconListItem>(lst_CharacterBonusList, bonusCards_->num(), this, fill);
}

void LimitedPvpStageInfoDialog::OnUpdateCardListSortFilter() {
  if (!bonusCards_) return;
  cmp_CharacterBonusSortFilter->Set(*bonusCards_);
  const int count = bonusCards_->num();
  // With the same count the rows are refreshed in place: 40 cards in a new order are still 40. If
  // a filter leaves 12 of them, the list is set up anew for 12.
  if (lst_CharacterBonusList->settings.itemCount == count) {
    DynamicListEx::Update(*lst_CharacterBonusList, count);
  } else { // other cards begin at their top
    DynamicListEx::Initialize(*lst_CharacterBonusList, count);
  }
}

// What the player does

bool LimitedPvpStageInfoDialog::OnEvent(PageEvent& ev) {
  using This = LimitedPvpStageInfoDialog;
  // Built once for all instances, which works because it holds member pointers and takes the page
  // in Run. The ids differ: OpenCard expects a card's id, OpenBonusCard a row's index.
  static const PageActions<This> actions{{"Tab", &This::SwitchTab},
                                         {"ToggleCheck", &This::ToggleCheck},
                                         {"ResetFilter", &This::ResetFilter},
                                         {"ChangeParam", &This::ChangeParam},
                                         {"CharIcon", &This::OpenCard},
                                         {"CharacterLong", &This::OpenCard},
                                         {"SelectLong", &This::OpenBonusCard},
                                         {"SortSwitch", &This::SortSwitch}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void LimitedPvpStageInfoDialog::OnQuery(PageEvent& ev) {
  if (ev.name == "ToSortFilter") {
    if (bonusCards_) {
      // Hands over the shared pointer and not a copy of the cards, and names this page as the
      // listener for the changes.
      ev.Give(CardSortFilter{.listener = this, .cards = {bonusCards_}, .tab = {}});
    } else {
      ev.name.clear(); // there is nothing to sort
    }
  }
}

void LimitedPvpStageInfoDialog::SwitchTab(PageEvent& ev) {
  // The switcher must move first, because UpdateDisplay reads the active index from it.
  swt_Tab->SetActiveSwitcherIndex(ev.id);
  UpdateDisplay();
}

void LimitedPvpStageInfoDialog::OpenCard(PageEvent& ev) {
  Open(CardPopup{.cardId = ev.id, .isDrawStatusOnly = true});
}

void LimitedPvpStageInfoDialog::OpenBonusCard(PageEvent& ev) {
  std::shared_ptr<ICardInfo> card;
  CardSortType sortType{};
  // The index is looked up at the time of the press, so it means the card that stands in that row
  // after the latest sorting. If the lookup fails, no popup opens.
  if (bonusCards_ && bonusCards_->GetItem(ev.id, card, sortType)) {
    Open(CardPopup{.cardId = card->cardId(), .isDrawStatusOnly = true});
  }
}

void LimitedPvpStageInfoDialog::SortSwitch() {
  // Turns the order before the redraw, which reads the list anew. With no list both steps do
  // nothing.
  if (bonusCards_) bonusCards_->SortSwitch();
  OnUpdateCardListSortFilter();
}
