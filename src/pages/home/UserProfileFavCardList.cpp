#include "pages/home/UserProfileFavCardList.h"

#include "cards/CardManager.h"
#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardLists.h"
#include "cards/lists/CardSortFilterTab.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "game/characters/CardDetail.h"
#include "game/home/UserManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharacterCardIcon.h"
#include "ui/Widgets.h"
#include "ui/lists/ElementGrid.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(UserProfileFavCardList, cmp_SortFilter, lst_DynamicElements)
COMPONENT_FIELDS(UserProfileFavCardListItem, cmp_CharIcon, img_Select, go_AlreadySelect, btn)

namespace {

// What an element of the list shows, and who knows which one is chosen.
struct FavCardSelectData {
  std::shared_ptr<CardList> cardList;
  engine::Ref<UserProfileFavCardList> page;
};

} // namespace

// Its life

engine::Task<> UserProfileFavCardList::OnPretreat(PageEvent& ev) {
  selectCardId_ = Visit<std::optional<int32_t>>().value_or(UserManager::instance()->userProfileCardId());
  Setup();
  return Page::OnPretreat(ev);
}

engine::Task<> UserProfileFavCardList::OnReturn(PageEvent& ev) {
  if (!CardSortFilter::ChosenTab(ev)) Setup();
  return Page::OnReturn(ev);
}

void UserProfileFavCardList::OnRectSizeChanged() {
  if (cards_) CreateCardList(); // another number fits side by side
}

void UserProfileFavCardList::Setup() {
  CardInventoryManager& inventory = *CardInventoryManager::instance();
  const bool isKnown = inventory.IsAlreadySet(hierarchyData->name);
  settings_ = inventory.Get(hierarchyData->name);
  if (!isKnown) settings_->SetSort(CardSortType::Level, true);
  cards_ = std::make_shared<HaveBattleAssistCardList>(*settings_);
  if (cmp_SortFilter) cmp_SortFilter->Set(*cards_);
  CreateCardList();
}

void UserProfileFavCardList::CreateCardList() {
  constexpr int model = 0;
  constexpr float gap = 10;
  DynamicElements& view = *lst_DynamicElements;
  const ElementGrid grid(view, model, engine::Vector2(gap));
  const engine::Value data = std::make_shared<FavCardSelectData>(cards_, this);
  engine::Vector2 total{0};
  view.ClearElements();
  for (int32_t i = 0; i < cards_->num(); i++) {
    view.AddElement(model, total, grid.PlaceOf(i), i, data);
  }
  view.ApplyElements(total);
}

void UserProfileFavCardList::OnUpdateCardListSortFilter() {
  cards_->num() == cards_->prevNum() ? lst_DynamicElements->RefreshAllInstance() : CreateCardList();
  if (cmp_SortFilter) cmp_SortFilter->Set(*cards_);
  settings_->SetSort(cards_->sortType(), cards_->reverse());
  settings_->SetFilter(cards_->filterTypeFlasg(), cards_->filterWordList());
}

// What the player does

bool UserProfileFavCardList::OnEvent(PageEvent& ev) {
  static const PageActions<UserProfileFavCardList> actions{{"SortSwitch", &UserProfileFavCardList::SwitchSort},
                                                           {"CharIcon", &UserProfileFavCardList::SelectCard},
                                                           {"CharacterLong", &UserProfileFavCardList::OpenCard},
                                                           {"OK", &UserProfileFavCardList::SendChangeUserProfileCard}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void UserProfileFavCardList::OnQuery(PageEvent& ev) {
  if (ev.name == "ToSortFilter") CardSortFilter{.listener = this, .cards = {cards_}, .tab = {}}.Write(ev);
  Page::OnQuery(ev);
}

bool UserProfileFavCardList::SwitchSort(PageEvent&) {
  cards_->SortSwitch();
  OnUpdateCardListSortFilter();
  return false;
}

bool UserProfileFavCardList::SelectCard(PageEvent& ev) {
  Visit<std::optional<int32_t>>() = selectCardId_ = ev.id;
  lst_DynamicElements->RefreshAllInstance();
  return false;
}

// The way back from there leads to the profile, which opens this page again.
bool UserProfileFavCardList::OpenCard(PageEvent& ev) {
  int32_t index;
  if (!cards_->GetCardIndex(ev.id, index)) return false;
  PageManager::instance()->mainContext->history.GetList().Remove(hierarchyData->name);
  settings_->SetCard(cards_, ev.id);
  ::Open(CardDetail{.settings = settings_});
  lst_DynamicElements->StopMovement();
  return true;
}

bool UserProfileFavCardList::SendChangeUserProfileCard(PageEvent&) {
  if (selectCardId_ == UserManager::instance()->userProfileCardId()) {
    PostEvent("[BACK]");
    return false;
  }
  const auto chosen = [this, card = selectCardId_](auto) {
    constexpr std::string_view key = "select_profile_cardid"; // the voice of the profile follows it
    PlayerPrefsWrapper::SetInt(key, card);
    PostEvent("[BACK]");
  };
  SocialsvProtoGen::Send(proto::ChangeUserProfileCardSendData{selectCardId_}, {this, chosen}, ShowRefusal());
  return false;
}

// A card

void UserProfileFavCardListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto data = element.obj.GetShared<FavCardSelectData>();
  std::shared_ptr<ICardInfo> card;
  CardSortType sortType;
  if (!data || !data->cardList->GetItem(element.id, card, sortType)) return;
  const int32_t cardId = card->cardId();
  btn->clickEventID = btn->longDownEventID = cardId;
  CharacterCardIcon& icon = *cmp_CharIcon->Icon();
  icon.SetCard(card, false);
  icon.SetViewStatus(sortType);
  Show(img_Select, data->page->selectCardId() == cardId);
  Show(go_AlreadySelect, UserManager::instance()->userProfileCardId() == cardId);
}
