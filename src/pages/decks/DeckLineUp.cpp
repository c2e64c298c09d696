/*
 * Fills three rows of small icons from a deck: the battle cards, the first assist cards and the
 * second ones. With a recapture deck given, ShowDeck asks for each card which recapture team uses
 * it, and ShowCard turns the answer into a shade and a team name.
 */
#include "pages/decks/DeckLineUp.h"

#include "cards/info/CardInfos.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "shared/icons/CharacterCardIcon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(DeckLineUp, icon_BattleSlots, icon_Assist01Slots, icon_Assist02Slots, txt_Teams)

void DeckLineUp::ShowDeck(const proto::UserDeckInfo& deck, int32_t recaptureDeck) const {
  const auto battles = UserDeckInfoEx::GetBattleCards(deck);
  const auto assists = UserDeckInfoEx::GetAssistCards(deck);
  const auto teamWith = [recaptureDeck](const ICardInfo* card) {
    return recaptureDeck < 0 ? -1 : DeckUtility::GetUsedTeamIndexRecaptureBattle(card, recaptureDeck);
  };
  for (size_t i = 0; i < std::min(battles.size(), icon_BattleSlots.size()); i++) {
    const int32_t team = teamWith(battles[i].get());
    ShowCard(*icon_BattleSlots[i], battles[i], team >= 0, 3 * i, team);
    const std::array icons = {icon_Assist01Slots[i].Get(), icon_Assist02Slots[i].Get()};
    for (size_t k = 0; k < icons.size(); k++) { // who stays behind keeps their assist cards
      // The first assist cards of all members come before the second ones, so member i has them at
      // i and i + memberCount. An assist card is shaded with its battle card too, but is named
      // only after its own team.
      const auto& assist = assists[i + k * UserDeckInfoEx::memberCount];
      const int32_t own = teamWith(assist.get());
      ShowCard(*icons[k], assist, assist && (team >= 0 || own >= 0), 3 * i + k + 1, own);
    }
  }
}

void DeckLineUp::ShowSecondAssists(bool isShown) const {
  for (const auto& icon : icon_Assist02Slots) Show(icon, isShown);
}

void DeckLineUp::ShowCard(CharacterCardIcon& icon, const std::shared_ptr<ICardInfo>& card, bool isLeftOut, size_t place,
                          int32_t team) const {
  card ? icon.SetCard(card, true) : icon.SetEmpty();
  icon.ShowFaceOnly();
  icon.ShowSkillIcon(card != nullptr);
  icon.ShowNoSelect(isLeftOut);
  // Three places per member: member 1 has 3, 4 and 5. A team below 0 clears the old name.
  if (place < txt_Teams.size()) SetText(txt_Teams[place], team < 0 ? "" : DeckManager::GetCopyDeckDefaultName(team));
}
