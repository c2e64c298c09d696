#include "game/decks/DeckManager.h"

#include <algorithm>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/UserDeckInfoEx.h"
#include "game/decks/DeckUtility.h"

namespace {

int32_t CardIdOf(int64_t uniqueId, bool is_battle) {
  if (!CardManager::isValid()) return 0;
  std::shared_ptr<BattleCardInfo> battleCard;
  std::shared_ptr<AssistCardInfo> assistCard;
  if (is_battle && CardManager::instance()->GetCard(uniqueId, battleCard)) return battleCard->cardId();
  return CardManager::instance()->GetCard(uniqueId, assistCard) ? assistCard->cardId() : 0;
}

} // namespace

int32_t DeckManager::GetCardId(int32_t deck_index, bool is_battle, int32_t index) const {
  const int32_t deckId = selectDeckID - selectDeckIndex() + deck_index; // in the same group
  const auto deck = DeckUtility::GetDeckInfo(deckType == DeckType::None ? DeckType::Common : deckType, deckId);
  if (!deck) return 0;
  return CardIdOf(is_battle ? UserDeckInfoEx::GetBattleCardUniqID(*deck, index, deck_index)
                            : UserDeckInfoEx::GetAssistCardUniqID(*deck, index, deck_index),
                  is_battle);
}

bool DeckManager::IsUseDeck(bool is_battle, int64_t uniq_id) const {
  const auto* player = DiffResultDataManagerGen::Current();
  return player && std::ranges::any_of(player->user_deck(), [&](const auto& deck) {
           return (deckType == DeckType::None || deck->deck_type == deckType) &&
                  UserDeckInfoEx::FindCard(*deck, is_battle, uniq_id) >= 0;
         });
}

bool DeckManager::IsEditUseDeck(bool is_battle, int64_t uniq_id) const {
  return tempEditDeck && UserDeckInfoEx::FindCard(*tempEditDeck, is_battle, uniq_id) >= 0;
}

std::vector<int64_t> DeckManager::GetAllEquipRuneUniqIds() {
  std::vector<int64_t> worn;
  const auto* player = DiffResultDataManagerGen::Current();
  if (!player) return worn;
  for (const auto& deck : player->user_deck()) {
    for (const auto& team : deck->decks) {
      for (const auto& slot : team.slots) {
        std::ranges::copy_if(slot.rune_uniqids, std::back_inserter(worn), [](int64_t rune) { return rune > 0; });
      }
    }
  }
  return worn;
}
