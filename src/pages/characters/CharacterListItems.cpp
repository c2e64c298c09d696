/*
 * Fills the rows of the card lists and the count of owned cards. An element brings its list and an
 * index into it; Refresh looks up the card, and ShowCard sets the events, the icon and the marks.
 * A row can be refreshed with another card, so ShowCard switches its marks off as well as on.
 */
#include "pages/characters/CharacterListItems.h"

#include "cards/CardManager.h"
#include "cards/lists/CardList.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharacterCardIcon.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(CharacterList2Item, cmp_CharIcon, go_InDeck, go_Disable, go_Available, go_OpenRuneSlot,
                 go_CompleteRuneSlot, btn)
COMPONENT_FIELDS(CharacterList2LabelItem, txt_Label)
COMPONENT_FIELDS(NumOfCardsPossession, txt_Num)

void CharacterList2Item::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto list = element.obj.GetShared<CardList>();
  std::shared_ptr<ICardInfo> card;
  CardSortType sortType;
  // Without a list, or a card at that index, the row stays as it was.
  if (!list || !list->GetItem(element.id, card, sortType)) return;
  ShowCard(card, CardManager::instance()->editCardListParamType());
  if (list->IsOpenRuneSlotList()) ShowRuneSlots(*card);
}

void CharacterList2Item::ShowCard(const std::shared_ptr<ICardInfo>& card, CardSortType param) {
  btn->clickEventID = btn->longDownEventID = card->cardId();
  // In CharacterList2 the first leads to the detail page, the second to the popup.
  btn->clickEventName = card->isHave() ? "CharIcon" : "CharacterLong";

  CharacterCardIcon& icon = *cmp_CharIcon->Icon();
  const int32_t limitBreak = card->status()->limitBreak();
  // True when the number differs from the one shown last: from -1 to 2 it is, from 2 to 2 it
  // isn't.
  icon.SetCard(card, std::exchange(beforeLimitBreak_, limitBreak) != limitBreak);
  icon.SetViewStatus(param);

  const GrowCardInfo& grow = card->grow();
  const bool canBreak = card->isHave() && grow.limitBreak.condition().IsSuccess();
  const bool canGrow = card->isHave() && (grow.level.condition().IsSuccess() || grow.power.condition().IsSuccess() ||
                                          grow.skill1.condition().IsSuccess());
  // Limit breaking goes first: when both are possible, the growth mark stays hidden.
  icon.ShowCanGrow(canGrow && !canBreak);
  icon.ShowCanLimitBreak(canBreak);

  // An owned card can have the first mark; one not owned gets exactly one of the other two.
  Show(go_InDeck, card->isHave() && DeckManager::instance()->IsUseDeck(CardInfoEx::IsBattle(*card), card->uniqueId()));
  Show(go_Available, !card->isHave() && card->Available());
  Show(go_Disable, !card->isHave() && !card->Available());
}

void CharacterList2Item::ShowRuneSlots(const ICardInfo& card) {
  constexpr int32_t all = 5;
  Show(go_OpenRuneSlot, card.isHave() && card.grow().openRuneSlot.condition().IsSuccess());
  Show(go_CompleteRuneSlot, card.isHave() && card.GetTotalRuneSlotNum() == all);
}

void CharacterList2LabelItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const std::string label = element.obj.Get<std::string>();
  if (!label.empty()) SetText(txt_Label, label);
}

void NumOfCardsPossession::Set(int32_t num, int32_t max) {
  // Kept for the Set that gets the number alone.
  max_ = max;
  SetText(txt_Num, std::to_string(num) + "/" + std::to_string(max));
}
