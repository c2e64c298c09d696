/*
 * Keeps the card under choice in selectCardId_, apart from the saved one in UserManager. A tap
 * changes only the former and refreshes the cells, which compare their card with both to set their
 * marks. "OK" sends the choice and goes back once the server has agreed.
 */
#include "pages/home/UserProfileFavCardList.h"

#include "cards/CardManager.h"
#include "cards/lists/CardLists.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/ui/graphics/Image.h"
#include "game/home/UserManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharacterCardIcon.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(UserProfileFavCardListItem, cmp_CharIcon, img_Select, go_AlreadySelect, btn)

// Its life

engine::Task<> UserProfileFavCardList::OnPretreat(PageEvent&) {
  // A choice made earlier in this visit comes before the saved card, so it isn't lost when the
  // page is built again.
  selectCardId_ = Visit<std::optional<int32_t>>().value_or(UserManager::instance()->userProfileCardId());
  ListCards();
  return {};
}

engine::Task<> UserProfileFavCardList::OnReturn(PageEvent& ev) {
  if (!ev.Has<CardSortFilter::Tab>()) ListCards();
  return {};
}

std::shared_ptr<CardList> UserProfileFavCardList::MakeCards(const CardListSettings& settings) const {
  return std::make_shared<HaveBattleAssistCardList>(settings);
}

// What the player does

bool UserProfileFavCardList::OnEvent(PageEvent& ev) {
  static const PageActions<UserProfileFavCardList> actions{{"CharIcon", &UserProfileFavCardList::SelectCard},
                                                           {"CharacterLong", &UserProfileFavCardList::OpenCard},
                                                           {"OK", &UserProfileFavCardList::SendChangeUserProfileCard}};
  return actions.Run(*this, ev) || CardGridPage::OnEvent(ev);
}

bool UserProfileFavCardList::SelectCard(PageEvent& ev) {
  // Both are written: the cells read the member, and OnPretreat reads the Visit value.
  Visit<std::optional<int32_t>>() = selectCardId_ = ev.id;
  lst_DynamicElements->RefreshAllInstance();
  return false;
}

bool UserProfileFavCardList::SendChangeUserProfileCard(PageEvent&) {
  // The saved card was chosen again, so there is nothing to send.
  if (selectCardId_ == UserManager::instance()->userProfileCardId()) {
    PostEvent("[BACK]");
    return false;
  }
  // The card is copied here, since another one may be tapped before the answer comes. The
  // preference must hold the card that was sent.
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
  const auto [card, sortType, page] = CardGridPage::Cell::Of(element);
  const auto* chooser = dynamic_cast<const UserProfileFavCardList*>(page);
  // Without a card, or on another kind of page, the cell stays as it was.
  if (!card || !chooser) return;
  const int32_t cardId = card->cardId();
  // A tap and a long press carry the same id; SelectCard takes it from the event.
  btn->clickEventID = btn->longDownEventID = cardId;
  CharacterCardIcon& icon = *cmp_CharIcon->Icon();
  icon.SetCard(card, false);
  icon.SetViewStatus(sortType);
  // The two marks are independent: both may be on one card, and a tap on another moves only this
  // one.
  Show(img_Select, chooser->selectCardId() == cardId);
  Show(go_AlreadySelect, UserManager::instance()->userProfileCardId() == cardId);
}
