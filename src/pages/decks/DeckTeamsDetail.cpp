/*
 * Shows the deck being edited with the values of its members, and sends the player on to a skill.
 * OnInitialize fills the page; OnEvent turns the id of a pressed skill into the card that holds it
 * and puts that card into the event for the page that opens.
 */
#include "pages/decks/DeckTeamsDetail.h"

#include "cards/info/CardInfos.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckMembers.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/story/StoryManager.h"
#include "pages/decks/DeckMemberList.h"
#include "records/player/Cards.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(DeckTeamsDetail, cmp_MemberList, txt_TeamName, txt_TeamStrength, go_TeamCost, txt_TeamCost)

engine::Task<> DeckTeamsDetail::OnInitialize(PageEvent&) {
  cmp_MemberList->isViewStatus = true;
  cmp_MemberList->ShowDeck(DeckManager::instance()->editDeckIndex());
  Show(go_TeamCost, StoryManager::instance()->IsSelectCompetiton());
  if (const auto deck = DeckUtility::GetEditDeckInfo()) {
    SetWritten(txt_TeamName, UserDeckInfoEx::GetName(*deck));
    SetNumber(txt_TeamStrength, UserDeckInfoEx::GetTotal(*deck));
    SetNumber(txt_TeamCost, UserDeckInfoEx::GetTotalCost(*deck));
  }
  return {};
}

// The id tells the member by fours, and whose skill: their own one, those of their assist cards, their special one.
bool DeckTeamsDetail::OnEvent(PageEvent& ev) {
  if (ev.name != "ToSkillDetail") return Page::OnEvent(ev);
  const auto deck = DeckUtility::GetEditDeckInfo();
  // Id 6 gives member 1 and skill 2, which is assists[1]; ids 4 and 7 both lead to the battle card
  // of that member.
  const auto member = size_t(ev.id / 4), skill = size_t(ev.id % 4);
  constexpr size_t special = 3;
  // True ends the event here, so nothing opens for a missing deck, a member out of range or,
  // below, an empty place.
  if (!deck || member >= UserDeckInfoEx::memberCount) return true;
  const DeckMemberCards cards = MembersOf(*deck)[member];
  const bool isAssist = skill == 1 || skill == 2;
  const std::shared_ptr<ICardInfo> card =
      isAssist ? std::shared_ptr<ICardInfo>(cards.assists[skill - 1]) : std::shared_ptr<ICardInfo>(cards.battle);
  if (!card) return true;
  ev.Give(CardView{.card = card, .skillCategory = skill == special});
  return false;
}
