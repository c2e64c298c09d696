/*
 * Draws one entry of a card list, either a card with its marks or, when there is no card, a button
 * for removal. Show hides every mark before ShowUse turns on the ones that apply, so an entry
 * filled again keeps nothing from its last card. The marks come from the deck and place held by
 * DeckManager, so Show must run again when either changes.
 */
#include "pages/decks/DeckCardSelectListItem.h"

#include "cards/CardManager.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckInHand.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/TeamsEdit.h"
#include "shared/icons/CharacterCardIcon.h"
#include "shared/icons/DeckBonusIconEffect.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(DeckCardSelectListItem, btn, cmp_CharIcon, go_RemoveButton, go_Select, go_NoSelect, go_InDeck,
                 go_AssistSlot_1, go_AssistSlot_2, go_RecaptureBattleNotSelect, txt_RecaptureBattleNotSelect)

void DeckCardSelectListItem::Show(const std::shared_ptr<ICardInfo>& card, ElementType element) {
  const bool isCard = card && card->cardId() > 0;
  btn->clickEventName = isCard ? "CharIcon" : "RemoveChar";
  btn->longDownEventName = isCard ? "CharacterLong" : "RemoveChar";
  // Both events carry the card's cardId, not its uniqueId; -1 goes with the removal entry.
  btn->clickEventID = btn->longDownEventID = isCard ? card->cardId() : -1;
  ::Show(cmp_CharIcon, isCard);
  ::Show(go_RemoveButton, !isCard);
  for (const auto& mark :
       {go_Select, go_NoSelect, go_InDeck, go_AssistSlot_1, go_AssistSlot_2, go_RecaptureBattleNotSelect}) {
    Hide(mark);
  }
  if (!isCard) return;
  cmp_CharIcon->SetCard(card, false);
  cmp_CharIcon->SetViewStatus(CardManager::instance()->editCardListParamType());
  if (cmp_CharIcon->bonusIconEffect) cmp_CharIcon->bonusIconEffect->SetCard(card.get());
  // A battle card gets no element here; an assist card is matched against the element passed in.
  cmp_CharIcon->SetBonusEffect(CardInfoEx::IsBattle(*card) ? ElementType::None : element);
  ShowUse(*card);
}

void DeckCardSelectListItem::ShowUse(const ICardInfo& card) {
  constexpr int32_t members = 4;
  const int32_t place = DeckManager::instance()->editCardIndex;
  const bool isBattle = CardInfoEx::IsBattle(card);
  // Negative when the edited deck doesn't use the card. Assist places follow the four battle
  // places, so a battle index is compared with the place as it is, while assist index 5 means
  // place 9 and the second assist slot.
  const int32_t index = DeckUtility::IndexOfEditUseDeck(isBattle, card.uniqueId());
  const bool isHere = !isBattle && DeckUtility::IsEditSelectCard(false, card.uniqueId());
  ::Show(go_Select, index >= 0 && place == (isBattle ? index : index + members));
  ::Show(go_NoSelect, isBattle && !DeckUtility::IsCanSelect(card.uniqueId()));
  ::Show(go_InDeck, index >= 0 && !isHere);
  ::Show(go_AssistSlot_1, isHere && index < members);
  ::Show(go_AssistSlot_2, isHere && index >= members);
  if (DeckUtility::IsCanSelectRecaptureBattle(isBattle, card.uniqueId())) return;
  ::Show(go_RecaptureBattleNotSelect);
  // A negative team means that no other team holds the card, and the label then gives the deck's
  // number, counted from 1.
  const int32_t team = DeckManager::instance()->OtherTeamOf(isBattle, card.uniqueId());
  const int32_t deck = DeckUtility::GetUseDeckIndex(DeckType::RecaptureBattle, isBattle, card.uniqueId());
  SetText(txt_RecaptureBattleNotSelect,
          team >= 0 ? TrinityDeckEdit::GetName(team) : Words("deck_menu_copyandpaste", 2, deck + 1));
}

void DeckCardSelectListItem::OnFrame() {
  cmp_CharIcon->PlayBonusEffect();
  cmp_CharIcon->PlayFadeAnime();
}
