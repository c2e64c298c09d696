/*
 * Presents a battle card's table row through the general card interface, and separately turns the
 * player's first deck into a grid of card infos. The grid is filled slot by slot through a lookup
 * that leaves null wherever no card is found.
 */
#include "battle/state/InGameCardInfo.h"

#include "cards/CardManager.h"
#include "cards/info/CardInfos.h"
#include "data/tables/CardTables.h"
#include "game/decks/DeckUtility.h"

// Keeps a reference to the row, not a copy, so the row must outlive this object.
InGameCardInfo::InGameCardInfo(const BattleCardRow& row) : row_(row) {
  cardId_ = row.key;
  cardType_ = CardInfoEx::ConvToCardType(cardId_);
}

std::string InGameCardInfo::GetSkillTensionName(SkillType type) const {
  return HaveSkillTension(type) ? row_.skillTensionName : "";
}

bool InGameCardInfo::HaveSkillTension(SkillType type) const {
  return row_.skillTensionType == type;
}

int32_t InGameCardInfo::GetSkillTensionUseTp(int32_t error) const {
  return BattleCardContainerEx::GetSkillTensionUseTp(&row_, error);
}

namespace InGameExtension {

DeckSlotCards GetDeckSlotCardInfo() {
  DeckSlotCards cards;
  const auto deck = DeckUtility::GetDeckInfo();
  if (!deck || deck->decks.empty()) return cards;
  const auto& slots = deck->decks.front().slots;
  // Stops at the shorter of grid and deck; members beyond it stay null.
  for (size_t member = 0; member < std::min(cards.size(), slots.size()); member++) {
    for (size_t column = 0; column < cards[member].size(); column++) {
      TryGetCardInfoFromDeckSlot(slots[member], column, cards[member][column]);
    }
  }
  return cards;
}

bool TryGetCardInfoFromDeckSlot(const cache::CardDeckSlot& slot, size_t column, std::shared_ptr<ICardInfo>& info) {
  // Cleared first, so a failed lookup can't leave the caller an older card.
  info.reset();
  const auto find = [&info]<class Info>(int64_t id, std::shared_ptr<Info> card) {
    if (id != 0 && CardManager::instance()->GetCard(id, card)) info = std::move(card);
    return info != nullptr;
  };
  if (column == 0) return find(slot.battle_card_uniqid, std::shared_ptr<BattleCardInfo>());
  const bool hasPlace = column <= slot.assist_card_uniqids.size();
  // Column 0 is the battle card, so assist cards are shifted by one: column 2 reads index 1. The
  // size check must come first to keep the index in range.
  return hasPlace && find(slot.assist_card_uniqids[column - 1], std::shared_ptr<AssistCardInfo>());
}

} // namespace InGameExtension
