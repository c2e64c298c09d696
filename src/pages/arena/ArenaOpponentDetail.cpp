/*
 * Shows teams around an arena battle: the opponent's, those of all possible opponents, and the
 * player's own. The pages only read from ArenaManager and DeckUtility, and leave the drawing of
 * opponents to the shared rows.
 */
#include "pages/arena/ArenaOpponentDetail.h"

#include "core/objects/TemplateLinker.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/DeckUtility.h"
#include "pages/arena/ArenaOpponentRows.h"
#include "records/methods/Arena.h"
#include "shared/decks/DeckSimpleItem.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(ArenaOpponentDetail, lst_List)
COMPONENT_FIELDS(ArenaTrinityOpponentDetail, lst_List)
COMPONENT_FIELDS(ArenaTrinityBattleStartConfirm, txt_TotalPowers, lnk_Decks)

engine::Task<> ArenaOpponentDetail::OnInitialize(PageEvent&) {
  const ArenaManager& arena = *ArenaManager::instance();
  ArenaUsers opponent;
  // A battle that has its opponent on record takes precedence over the one chosen in the list. If
  // there is neither, the list is filled with nobody.
  if (const auto fought = arena.arenaBattleUserData) {
    opponent = {fought->user};
  } else if (const auto chosen = arena.selectOpponentData()) {
    opponent = {*chosen};
  }
  // The row is here to be looked at, hence false: its button takes no touch.
  ShowUsers(lst_List, opponent, false);
  return {};
}

engine::Task<> ArenaTrinityOpponentDetail::OnInitialize(PageEvent&) {
  const auto list = ArenaManager::instance()->targetUserListData;
  FillList(lst_List, list ? list->users : ArenaUsers(), this, &ArenaTrinityOpponentDetailListItem::Show);
  return {};
}

engine::Task<> ArenaTrinityBattleStartConfirm::OnInitialize(PageEvent& ev) {
  const auto own = DeckUtility::GetDeckInfo();
  for (size_t i = 0; i < lnk_Decks.size(); i++) {
    auto* deck = ShowLinked<DeckSimpleItem>(lnk_Decks[i]);
    if (!deck) continue;
    // All slots draw on one deck record, and the index picks the team within it. The record may be
    // null and is passed on as such.
    deck->SetDeck(own.get(), int32_t(i));
    if (i < txt_TotalPowers.size()) SetText(txt_TotalPowers[i], deck->GetTotalPowerString());
  }
  // The teams are set before the base begins, and its task is returned, so whoever awaits this one
  // waits for the base.
  return CommonDialog::OnInitialize(ev);
}
