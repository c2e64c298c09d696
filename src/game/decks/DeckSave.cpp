/*
 * Sends the edited decks and brings the copies in line with the outcome: flags are cleared on
 * success, copies are read again on refusal.
 */
#include "game/decks/DeckSave.h"

#include "game/arena/LimitedPvpManager.h"
#include "records/SvErr.h"
#include "ui/navigation/PageManager.h"

void DeckSave::Send(const Done& saved, const Done& refused) {
  DeckManager* decks = DeckManager::instance().Get();
  const Done restore(decks, [decks, refused] {
    decks->UpdateGroupDeckInfos();
    refused();
  });
  decks->SendUpdateDeck({decks,
                         [decks, saved] {
                           // Cleared before `saved` runs, so a page that asks IsEdit there finds
                           // nothing unsaved.
                           decks->ResetEditFlag();
                           saved();
                         }},
                        OrTell(restore));
}

Refused DeckSave::OrTell(const Done& refused) {
  return {DeckManager::instance().Get(), [refused](int64_t code, const std::string& text) {
            // Runs before the message, so the decks are already restored when it appears.
            refused();
            if (SvErr(code) == SvErr::LimitedPvpNotDeckEditPeriodWarn) {
              return LimitedPvpManager::RecvLimitedPvpNotDeckEditPeriodWarn();
            }
            PageManager::instance()->OpenSystemMessage(text);
          }};
}
