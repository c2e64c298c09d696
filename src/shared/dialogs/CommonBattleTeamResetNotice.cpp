/*
 * Counts the decks that are still unused, labels the used ones, and fills the title, message and
 * warning from the event.
 */
#include "shared/dialogs/CommonBattleTeamResetNotice.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CommonBattleTeamResetNotice, txt_Title, go_BottomWarning, txt_WarningMessage, txt_ResetNum,
                 txt_ResetMaxNum, go_DisableLabel)

engine::Task<> CommonBattleTeamResetNotice::OnInitialize(PageEvent& ev) {
  const int32_t count = DeckUtility::GetDeckLength();
  int32_t fresh = 0;
  for (int32_t i = 0; i < count; i++) {
    const auto deck = DeckUtility::GetDeckInfoFromIndex(i);
    // A place without a deck counts as fresh: of five places with two used decks and one missing,
    // 3 are fresh.
    const bool isUsed = deck && UserDeckInfoEx::IsUsed(*deck);
    // There may be fewer labels than decks; the count still takes in all decks.
    if (size_t(i) < go_DisableLabel.size()) Show(go_DisableLabel[size_t(i)], isUsed);
    fresh += !isUsed;
  }
  SetNumber(txt_ResetNum, fresh);
  SetText(txt_ResetMaxNum, Words("battle_party_reset_max", 1, count));
  // Without a title in the event, the text keeps what it has.
  if (const auto title = ev.GetObject(0).Get<std::string>(); !title.empty()) SetText(txt_Title, title);
  const std::string warning = ev.GetString(1);
  Show(go_BottomWarning, !warning.empty());
  SetText(txt_WarningMessage, warning);
  SetText(txt_Message, ev.GetString(0));
  // The base takes the second text for that of a button.
  return {};
}
