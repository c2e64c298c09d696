/*
 * Draws arena users as rows of a list. ShowUser writes what the rows have in common: rank, name,
 * level and titles. ArenaUserButton::Show also prepares the button and then calls ShowDecks, where
 * the row for one team and the row for three differ. The detail row has no such button and draws
 * its separate teams itself. ShowUsers fills a list through ArenaUserButton, so it need not know
 * which of the two button rows the list holds.
 */
#include "pages/arena/ArenaOpponentRows.h"

#include "core/objects/TemplateLinker.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "records/methods/Arena.h"
#include "shared/decks/DeckSimpleItem.h"
#include "shared/icons/ArenaRankPlate.h"
#include "shared/icons/UserTitles.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(ArenaUserRow, img_Ranking, txt_Rank, txt_PlayerNameText, txt_PlayerLvNum, lnk_NickName, rankingLabels)
COMPONENT_FIELDS(ArenaUserButton, btn_Button, lnk_Deck)
COMPONENT_FIELDS(ArenaOpponentListItem, txt_PlayerTotalPowerNum)
COMPONENT_FIELDS(ArenaTrinityOpponentListItem)
COMPONENT_FIELDS(ArenaTrinityOpponentDetailListItem, txt_TotalPowers, lnk_Decks)

void ArenaUserRow::ShowUser(const rocache::ReadOnlyArenaUser& user) const {
  ArenaRankPlate{img_Ranking, txt_Rank}.Show(ArenaRankPlate::RankOf(user), rankingLabels);
  SetWritten(txt_PlayerNameText, user.name);
  SetNumber(txt_PlayerLvNum, user.battle_user.rank);
  ShowTitles(lnk_NickName, user.battle_user.select_user_titles);
}

void ArenaUserButton::Show(const rocache::ReadOnlyArenaUser& user, bool canTouch) {
  // Multiplying by 65537, which is 65536 + 1, puts the index into both the upper and the lower 16
  // bits: row 3 gives 196611 = 3 * 65536 + 3. An index up to 32767 fits into int32_t this way.
  constexpr int32_t bothHalves = 65537;
  // This alone depends on canTouch; the event ids are set in either case.
  btn_Button->SetInteractable(canTouch);
  btn_Button->clickEventName = "Lock";
  btn_Button->clickEventID = nowIndex;
  btn_Button->longDownEventID = nowIndex * bothHalves;
  ShowUser(user);
  ShowDecks(user);
}

void ArenaOpponentListItem::ShowDecks(const rocache::ReadOnlyArenaUser& user) {
  auto* deck = ShowLinked<DeckSimpleItem>(lnk_Deck);
  if (!deck) return;
  const auto& decks = user.battle_user.player.decks;
  // Only the first team counts in this row, and null stands for a user without one. The total
  // power is read from the item afterwards, so it belongs to the team just set.
  deck->SetDeck(decks.empty() ? nullptr : &decks[0]);
  SetText(txt_PlayerTotalPowerNum, deck->GetTotalPowerString());
}

void ArenaTrinityOpponentListItem::ShowDecks(const rocache::ReadOnlyArenaUser& user) {
  // The linked item takes the whole list of teams at once, so no index is checked here.
  if (auto* deck = ShowLinked<ArenaTrinityDeckSimpleItem>(lnk_Deck)) deck->SetDeck(user.battle_user.player.decks);
}

void ArenaTrinityOpponentDetailListItem::Show(const rocache::ReadOnlyArenaUser& user) {
  ShowUser(user);
  const auto& decks = user.battle_user.player.decks;
  // The loop follows the slots of the layout and not the teams: with three slots and two teams,
  // slot 2 gets null. Further teams than slots are not shown.
  for (size_t i = 0; i < lnk_Decks.size(); i++) {
    auto* deck = ShowLinked<DeckSimpleItem>(lnk_Decks[i]);
    if (!deck) continue;
    deck->SetDeck(i < decks.size() ? &decks[i] : nullptr, true);
    if (i < txt_TotalPowers.size()) SetText(txt_TotalPowers[i], deck->GetTotalPowerString());
  }
}

void ShowUsers(const engine::Ref<DynamicList>& list, const ArenaUsers& users, bool canTouch) {
  // The flag is captured by value, so the row function does not depend on this call still running
  // when a row is filled.
  FillList<ArenaUserButton>(list, users, list.Get(),
                            [canTouch](ArenaUserButton& row, const auto& user) { row.Show(user, canTouch); });
}
