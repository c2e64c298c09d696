/*
 * Fills the result's card grid from the first deck of the current deck info, and passes skipping
 * and the question of whether anything still plays on to the rows. Setup, SkipGaugeAnim and
 * isPlaying reach the rows through ForEach, whose place and column serve Setup as indices into the
 * deck's slots and their assists.
 */
#include "battle/result/InGameBattleResultDeck.h"

#include <set>

#include "battle/result/InGameBattleResultCharaItem.h"
#include "cards/CardManager.h"
#include "game/decks/DeckUtility.h"
#include "records/player/Cards.h"

void InGameBattleResultDeck::ForEach(auto action) const {
  for (size_t place = 0; go_Decks && place < go_Decks->ChildCount(); place++) {
    const engine::SceneObject& rows = go_Decks->Child(place);
    for (size_t column = 0; column < rows.ChildCount(); column++) {
      if (auto* row = rows.Child(column).Get<InGameBattleResultCharaItem>()) action(place, column, *row);
    }
  }
}

void InGameBattleResultDeck::Setup() {
  const auto deck = DeckUtility::GetDeckInfo();
  if (!deck || deck->decks.empty()) return;
  const auto& slots = deck->decks.front().slots;
  std::set<int32_t> characters; // a character that fought twice is shown once
  ForEach([&](size_t place, size_t column, InGameBattleResultCharaItem& row) {
    // A place beyond the deck's slots is set up with id 0 instead of being passed over.
    if (place >= slots.size()) return row.Setup(0, CardType::BattleChara, false);
    const cache::CardDeckSlot& slot = slots[place];
    if (column > 0) {
      const auto& assists = slot.assist_card_uniqids;
      // Column 0 is the battle card, so column 2 reads assists[1]. With a single assist, 2 <= 1
      // fails and the id is 0.
      return row.Setup(column <= assists.size() ? assists[column - 1] : 0, CardType::AssistChara, false);
    }
    std::shared_ptr<BattleCardInfo> card;
    const bool isOwn = CardManager::isValid() && CardManager::instance()->GetCard(slot.battle_card_uniqid, card);
    // insert runs last, so a charaid is noted only once its card has data.
    const bool isFirst = isOwn && card->data() && characters.insert(card->data()->charaid).second;
    row.Setup(slot.battle_card_uniqid, CardType::BattleChara, isFirst);
  });
}

void InGameBattleResultDeck::SkipGaugeAnim() {
  ForEach([](size_t, size_t, InGameBattleResultCharaItem& row) { row.SkipGaugeAnim(); });
}

bool InGameBattleResultDeck::isPlaying() const {
  bool isPlaying = false;
  ForEach([&](size_t, size_t, const InGameBattleResultCharaItem& row) { isPlaying |= row.isPlaying(); });
  return isPlaying;
}
