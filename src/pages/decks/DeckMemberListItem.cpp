/*
 * Shows one member of the deck being edited as a row with a battle card and two assist cards. The
 * row index is the member, and its cards are numbered index, index + 4 and index + 8, so member 2
 * has 2, 6 and 10. Both the buttons and the frames around the chosen place use these numbers,
 * which have to agree with editCardIndex.
 */
#include "pages/decks/DeckMemberListItem.h"

#include "cards/CardManager.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckMembers.h"
#include "pages/decks/DeckMember.h"
#include "shared/icons/CharacterCardIcon.h"
#include "shared/icons/DeckBonusIconEffect.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(DeckMemberListItem, cmp_BattleCardIcon, cmp_AssistCardIcon_01, cmp_AssistCardIcon_02, go_BattleSelect,
                 go_AssistSelect_01, go_AssistSelect_02, go_AssietLock)

namespace {

// An empty place tells of a touch, but has nothing to tell of itself.
void ShowCard(CharacterCardIcon& icon, const auto& card, int32_t place, ElementType element) {
  icon.SetCard(card, true);
  icon.ShowViewStatus(card != nullptr);
  if (card) icon.SetViewStatus(CardManager::instance()->editCardListParamType());
  icon.SetBonusEffect(element);
  if (icon.bonusIconEffect) icon.bonusIconEffect->SetCard(card.get());
  // An icon without such a button is left as it is. The long press name is set in both cases, so
  // that an emptied place doesn't keep the one of its former card.
  if (auto* button = icon.Object().GetBelow<LongDownableButton>()) {
    button->clickEventID = button->longDownEventID = place;
    button->longDownEventName = card ? "DeckLong" : "";
  }
}

} // namespace

void DeckMemberListItem::UpdateItem(int index, int, int) {
  const DeckManager& decks = *DeckManager::instance();
  // Without a deck being edited the row stays unchanged. The range check guards the index into the
  // four members below.
  if (!decks.tempEditDeck || index < 0 || index >= 4) return;
  const DeckMemberCards member = MembersOf(*decks.tempEditDeck)[size_t(index)];
  // The assist cards get the battle card's element for their bonus effect, or None if that place
  // is empty.
  const ElementType element = member.battle ? member.battle->data()->element : ElementType::None;
  ShowCard(*cmp_BattleCardIcon, member.battle, index, ElementType::None);
  ShowCard(*cmp_AssistCardIcon_01, member.assists[0], index + 4, element);
  ShowCard(*cmp_AssistCardIcon_02, member.assists[1], index + 8, element);
  for (const auto& icon : {cmp_AssistCardIcon_01, cmp_AssistCardIcon_02}) {
    icon->ShowRarity(false);
    Show(icon->go_IconBG); // also of an empty place
  }
  Show(go_BattleSelect, decks.editCardIndex == index);
  Show(go_AssistSelect_01, decks.editCardIndex == index + 4);
  Show(go_AssistSelect_02, decks.editCardIndex == index + 8);
  Show(go_AssietLock, DeckMember::Locks::Now().isAssist);
}

void DeckMemberListItem::OnFrame() {
  for (const auto& icon : {cmp_BattleCardIcon, cmp_AssistCardIcon_01, cmp_AssistCardIcon_02}) {
    icon->PlayBonusEffect();
    icon->PlayFadeAnime();
  }
}
