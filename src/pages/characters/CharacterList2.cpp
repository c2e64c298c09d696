/*
 * Shows the two card lists of one tab in a scrolling view, owned cards first, and hands a chosen
 * card on to the detail page or popup. OnPretreat fetches the remembered settings, builds the
 * lists from them, picks the tab and places the elements; OnFinalize stores tab and scroll place
 * for the next visit. A change of sorting goes from the main list to the others and into the
 * settings, after which RefreshElements decides between redrawing and rebuilding. When the
 * player's cards change, the lists are made anew at once if the page is on top, otherwise in
 * OnReturn.
 */
#include "pages/characters/CharacterList2.h"

#include <algorithm>

#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardLists.h"
#include "cards/lists/CardSortFilterTab.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "game/decks/DeckManager.h"
#include "game/gacha/NewCard.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/characters/CharacterListItems.h"
#include "shared/cards/CardListChoices.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/ElementGrid.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(CharacterList2, cmp_CardNum, swt_Tab, cmp_SortFilter, lst_DynamicElements, txt_ParamType,
                 img_ParamType, go_CanGetBattleCharaBadge, go_CanGetAssistCharaBadge)

// Its life

engine::Task<> CharacterList2::OnPretreat(PageEvent& ev) {
  StoryManager::instance()->ChooseBattle(WorkerType::None);
  DeckManager::instance()->InitDeck(DeckType::Common);
  CardManager& manager = *CardManager::instance();
  // The last kind of value is replaced by the first: with 6 kinds, index 5 becomes 0.
  if (manager.drawCardListParamTypeIndex() == std::ssize(CardManager::drawCardListParamType) - 1) {
    manager.SetDrawCardListParamTypeIndex(0); // only competitions know costs
  }
  Setup(ev);
  // Comes after Setup, which still needs the selected card to find its tab; ReopenCard clears it.
  ReopenCard();
  ShowValueChoice(txt_ParamType, img_ParamType);
  return {};
}

void CharacterList2::Setup(const PageEvent& ev) {
  CardInventoryManager& inventory = *CardInventoryManager::instance();
  const std::string& page = hierarchyData->name;
  const bool isKnown = inventory.IsAlreadySet(page);
  settings_ = inventory.Get(page);
  // This and the changes below come before CreateAllCardList, as the lists are made from the
  // settings.
  if (!isKnown) settings_->reverse = true;
  if (!ev.isSpecial()) settings_->ResetCard();
  if (const auto* left = PageHistoryDataManager::instance()->LeftAbove(page)) settings_->SetCard(left->selectCharaID);
  if (TutorialManager::isTutorial()) {
    settings_->SetSort(CardSortType::EntryNumber, false);
    settings_->ResetFilter();
  }
  CreateAllCardList();
  const Left& left = Visit<Left>(); // made anew on the way back, the page shows the same
  // A selected card decides the tab, then the tab last left, then the id of the event.
  SwitchTab(TabOfSelectedCard(left.tab.value_or(ToFocusTabByEventId(ev.id))));
  // The stored place belongs to the stored tab, so it doesn't count if the selected card led to
  // the other one. It has to come after SwitchTab, which resets the scrolling.
  if (left.tab == tab_) lst_DynamicElements->SetFocus(left.place, 0);
  UpdateTabBadge();
  CardManager::instance()->AddNotificationRequet(this);
}

void CharacterList2::CreateAllCardList() {
  using enum SpCardSortTypeFlags;
  cards_ = {{{std::make_shared<HaveBattleCardList>(*settings_),
              std::make_shared<UnownedBattleCardList>(*settings_, Available)},
             {std::make_shared<HaveAssistCardList>(*settings_),
              std::make_shared<UnownedAssistCardList>(*settings_, Available)}}};
}

CharacterList2::Tab CharacterList2::TabOfSelectedCard(Tab otherwise) const {
  for (size_t tab = 0; tab < cards_.size(); tab++) {
    for (const List& list : cards_[tab]) {
      int32_t index;
      if (list->GetCardIndex(settings_->selectCardId, index)) return Tab(tab);
    }
  }
  return otherwise;
}

// Whose popup lay above the list when the player went away for something.
void CharacterList2::ReopenCard() {
  const auto* left = PageHistoryDataManager::instance()->LeftAbove(hierarchyData->name);
  settings_->ResetCard();
  if (!left) return;
  // Played as if the player had pressed the card for long, so OpenPopup selects it again and opens
  // it.
  PageManager::instance()->mainContext->PlayAutoEvents({{.eventName = "CharacterLong", .eventID = left->selectCharaID}},
                                                       {}, false);
}

engine::Task<> CharacterList2::OnFinalize(PageEvent&) {
  Visit<Left>() = {tab_, lst_DynamicElements->elementViewPosition()};
  CardManager::instance()->RemoveNotificationRequet(this);
  return {};
}

engine::Task<> CharacterList2::OnReturn(PageEvent& ev) {
  lst_DynamicElements->SetEnabled(true);
  if (isReCreate_) ShowLists();
  ShowCounts();
  if (ev.page == "CharacterDetailGetDirection") {
    PageManager::instance()->mainContext->PlayAutoEvents(
        {{.eventName = "CharacterLong", .eventID = settings_->selectCardId}}, {}, false);
  }
  sortFilterTab_ = ev.Take(sortFilterTab_);
  return {};
}

void CharacterList2::OnPageStart() {
  SetHeaderHelp(HeaderHelp::Character_CharacterList, HeaderSubTutorial::CardList);
}

void CharacterList2::OnRectSizeChanged() {
  // Before the first SwitchTab there is no tab, and mainCards() would reach beyond cards_.
  if (tab_ == Tab::Sizeof) return;
  CreateDynamicElements();                // another number fits side by side
  lst_DynamicElements->UpdateImmediate(); // it rests while a card's popup lies above it
}

bool CharacterList2::IsOnTop() const {
  return PageManager::instance()->mainContext->TopPage() == this;
}

void CharacterList2::OnDiffUserCard(const CardManager::DiffUserCard&) {
  // ShowLists clears the mark again; under another page it stays set until OnReturn.
  isReCreate_ = true;
  if (IsOnTop()) ShowLists();
}

// What is seen

void CharacterList2::SwitchTab(Tab next) {
  // tab_ starts as Sizeof, so the first call gets past this. Choosing the tab already shown keeps
  // the scroll place.
  if (next == tab_) return;
  tab_ = next;
  swt_Tab->SetActiveSwitcherIndex(static_cast<int>(next));
  ShowCounts();
  CreateDynamicElements();
  lst_DynamicElements->ResetScroll();
}

void CharacterList2::ShowCounts() {
  cmp_CardNum->Set(mainCards()->num(), mainCards()->maxNum);
  cmp_SortFilter->Set(*mainCards());
}

void CharacterList2::UpdateTabBadge() {
  const auto show = [this](Tab tab, const auto& badges) {
    const CardArray& cards = Cards(tab, Kind::Unowned)->cards();
    const bool isAvailable = std::ranges::any_of(cards, [](const auto& card) { return card->Available(); });
    for (const auto& badge : badges) Show(badge, isAvailable);
  };
  show(Tab::Battle, go_CanGetBattleCharaBadge);
  show(Tab::Assist, go_CanGetAssistCharaBadge);
}

// The player's cards have changed.
void CharacterList2::ShowLists() {
  isReCreate_ = false;
  for (const auto& tab : cards_) {
    for (const List& list : tab) list->ReCraete();
  }
  UpdateTabBadge();
  RefreshElements();
}

// Both tabs are sorted and filtered in the same way.
void CharacterList2::OnUpdateCardListSortFilter() {
  const CardList& main = *mainCards();
  for (const auto& tab : cards_) {
    // This includes the lists of the tab not shown, so changing tabs needs no sorting.
    for (const List& list : tab) list->SortFilterLike(main);
  }
  settings_->SetSort(main.sortType(), main.reverse());
  settings_->SetFilter(main.filterTypeFlasg(), main.filterWordList());
  RefreshElements();
}

// The rows stay where they are as long as there are as many.
void CharacterList2::RefreshElements() {
  // Elements hold a list and an index, not a card, so with equal numbers a redraw is enough. If 40
  // and 12 were shown and the player gets one of the 12, the new numbers 41 and 11 need a new
  // layout.
  if (shownNums_ == std::pair(mainCards()->num(), otherCards()->num())) {
    lst_DynamicElements->RefreshAllInstance();
  } else {
    CreateDynamicElements();
  }
  ShowCounts();
}

// In two blocks with a line between them.
void CharacterList2::CreateDynamicElements() {
  constexpr int cardModel = 0, labelModel = 1;
  constexpr engine::Vector2 gap{0, 10};
  DynamicElements& view = *lst_DynamicElements;
  const ElementGrid grid(view, cardModel, gap);
  // AddElement widens total to hold what it places, and place is where the next block starts. If
  // the owned cards end at y 500, the line goes to 510; if it is 40 high, the other cards start at
  // 560.
  engine::Vector2 total{0}, place{0};
  const auto add = [&](const List& list) {
    for (int32_t i = 0; i < list->num(); i++) view.AddElement(cardModel, total, place + grid.PlaceOf(i), i, list);
    // An empty list leaves no gap, so without owned cards the line is at the top.
    if (list->num() > 0) place.y = total.y + gap.y;
  };
  view.ClearElements();
  add(mainCards());
  if (otherCards()->num() > 0) {
    const engine::Vector2 line{view.viewportSize().x, view.GetModelElementSize(labelModel).y};
    view.AddElement(labelModel, total, place, 0, {}, line);
    place.y = total.y + gap.y;
    add(otherCards());
  }
  view.ApplyElements(total);
  shownNums_ = {mainCards()->num(), otherCards()->num()};
}

// What the player does

bool CharacterList2::OnEvent(PageEvent& ev) {
  // A handler returning false lets the event go on, with the name and data it may have put in.
  // OpenDetail and OpenPopup lead to other pages that way.
  static const PageActions<CharacterList2> actions{
      {"ChangeParam", &CharacterList2::ChangeParam},         {"CharIcon", &CharacterList2::OpenDetail},
      {"CharacterLong", &CharacterList2::OpenPopup},         {"SortSwitch", &CharacterList2::SortSwitch},
      {"ToCharaGetDirection", &CharacterList2::ShowNewCard}, {"Tab", &CharacterList2::ChangeTab}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void CharacterList2::OnQuery(PageEvent& ev) {
  if (ev.name == "ToSortFilter") {
    ev.Give(CardSortFilter{.listener = this, .cards = {mainCards(), otherCards()}, .tab = sortFilterTab_});
  }
}

bool CharacterList2::ChangeParam(PageEvent&) {
  CardManager::instance()->NextCardParam(WorkerType::None);
  // The items read the chosen value when they are refreshed; their order and number stay as they
  // are.
  lst_DynamicElements->RefreshAllInstance();
  ShowValueChoice(txt_ParamType, img_ParamType);
  return false;
}

bool CharacterList2::SelectCard(PageEvent& ev) {
  for (const List& list : {mainCards(), otherCards()}) {
    int32_t index;
    // An id in neither list selects nothing, and the callers then leave the event as it is.
    if (!list->GetCardIndex(ev.id, index)) continue;
    settings_->SetCard(list, ev.id);
    return true;
  }
  return false;
}

bool CharacterList2::OpenDetail(PageEvent& ev) {
  if (!SelectCard(ev)) return false;
  ev.Give(CardDetail{.cardId = settings_->selectCardId, .settings = settings_});
  ev.name = "ToCharacterDetail";
  return false;
}

bool CharacterList2::OpenPopup(PageEvent& ev) {
  if (!SelectCard(ev)) return false;
  lst_DynamicElements->StopMovement();
  // Off until OnReturn, so that the list rests under the popup.
  lst_DynamicElements->SetEnabled(false);
  ev.Give(CardPopup{.cardId = settings_->selectCardId, .settings = settings_});
  ev.name = "ToCharacterDetailPop";
  return false;
}

bool CharacterList2::SortSwitch(PageEvent&) {
  // Both lists of the tab are turned; the update below then carries the main list's order to the
  // other tab and the settings.
  for (const List& list : {mainCards(), otherCards()}) list->SortSwitch();
  OnUpdateCardListSortFilter();
  return false;
}

bool CharacterList2::ShowNewCard(PageEvent& ev) {
  ev.Give(NewCard{settings_->selectCardId});
  return false;
}

void CharacterList2::ChangeTab(PageEvent& ev) {
  SwitchTab(static_cast<Tab>(ev.id));
}
