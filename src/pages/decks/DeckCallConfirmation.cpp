/*
 * Shows a deck before and after it takes over another line-up, and saves the outcome on OK. The
 * change is made on a clone in result_, so the target itself stays as it is if the player goes
 * back.
 */
#include "pages/decks/DeckCallConfirmation.h"

#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "pages/decks/DeckCallSelect.h"
#include "pages/decks/DeckLineUp.h"
#include "records/player/Cards.h"

COMPONENT_FIELDS(DeckCallConfirmation, cmp_Before, cmp_After)

engine::Task<> DeckCallConfirmation::OnInitialize(PageEvent& ev) {
  if (const auto call = ev.Take<DeckCall>(); call.source) {
    result_ = UserDeckInfoEx::Clone(*call.target);
    result_->keeps.clear();
    const bool isRecapture = result_->deck_type == DeckType::RecaptureBattle;
    if (isRecapture) {
      DeckUtility::CopyDeckRecaptureBattle(*call.source, *result_);
    } else {
      UserDeckInfoEx::CopyCards(*result_, *call.source);
    }
    cmp_Before->ShowDeck(*call.target);
    // The right side draws the source, for a recapture battle together with the index of the deck
    // that gets its cards, else with -1.
    cmp_After->ShowDeck(*call.source, isRecapture ? DeckUtility::ConvDeckID2DeckIndex(result_->deckid) : -1);
  }
  return {};
}

bool DeckCallConfirmation::OnEvent(PageEvent& ev) {
  if (ev.name != "OK") return Page::OnEvent(ev);
  const auto saved = [this] {
    DeckManager::instance()->UpdateGroupDeckInfos();
    PostEvent("[BACK_2]"); // past the list
  };
  // Opened without a source there is no result_, and OK then does nothing.
  if (result_) DeckManager::SendUpdateDeckDirect(*result_, {this, saved}, DeckSave::OrTell());
  return true;
}
