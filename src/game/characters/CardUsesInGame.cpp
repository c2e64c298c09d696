/*
 * Answers what the card code asks about decks, event bonuses and runes from the state of the
 * game's managers. The one object of the class is registered through CardUses::replacement. Each
 * method checks that the manager it needs is there and otherwise gives a fixed answer. The two
 * orders are plain numbers for sorting.
 */
#include "cards/CardUses.h"
#include "cards/info/CardInfos.h"
#include "engine/base/Hold.h"
#include "game/decks/DeckManager.h"
#include "game/events/CharacterBonusManager.h"
#include "game/items/RuneManager.h"
#include "game/room/OfficeWorkManager.h"

namespace {

class CardUsesInGame final : public CardUses {
 public:
  int64_t OrderInDeck(const ICardInfo& card) const override {
    const bool isBattle = CardInfoEx::IsBattle(card);
    const auto isInEditedDeck = [&] {
      return card.isHave() && DeckManager::isValid() &&
             DeckManager::instance()->IsEditUseDeck(isBattle, card.uniqueId());
    };
    if (CharacterBonusManager::isValid() && CharacterBonusManager::instance()->isOpenPopup()) {
      // While the bonus popup is open, a card that isn't owned gives 1, an owned one in the edited
      // deck 2 and any other owned one 3.
      return (card.isHave() ? 2 : 0) + !isInEditedDeck();
    }
    if (!card.isHave()) return 1; // empty places have no card either
    if (OfficeWorkManager::isValid() && OfficeWorkManager::instance()->isEditPary()) {
      const auto& office = OfficeWorkManager::instance();
      // As below, 0 means that the card is in use, here in the party of the selected slot, and 1
      // that it isn't.
      return !office->IsSetEditPartyCard(office->selectSlotIndex, card.uniqueId());
    }
    if (!DeckManager::isValid()) return 1;
    if (DeckManager::instance()->isEditDeck()) return !isInEditedDeck();
    return !DeckManager::instance()->IsUseDeck(isBattle, card.uniqueId());
  }

  int64_t OrderByBonus(const ICardInfo& card) const override {
    if (!CharacterBonusManager::isValid()) return INT64_MAX;
    const CharacterBonusManager& bonuses = *CharacterBonusManager::instance();
    if (!bonuses.IsBonusCard(card.cardId())) return INT64_MAX;
    const int32_t limitBreak = card.status()->limitBreak();
    const EventRewardBonusType type = bonuses.GetBonusType(card.cardId(), limitBreak);
    // The type fills the upper 32 bits, so it decides before the value does: type 2 with value 50
    // gives 2 * 4294967296 + 50 = 8589934642. Cards without a bonus have INT64_MAX and so stand
    // behind these in ascending order.
    return (static_cast<int64_t>(type) << 32) + bonuses.GetBonusValue(card.cardId(), limitBreak, type);
  }

  bool HasRune(int64_t uniq_id) const override {
    // Without a manager there is nothing to look in, and every rune counts as present.
    return !RuneManager::isValid() || RuneManager::instance()->GetUserRuneInfo(uniq_id);
  }

  int32_t GetRuneStatus(int32_t value, std::span<const int64_t> uniq_ids, StatusType type) const override {
    return RuneManager::isValid() ? RuneManager::instance()->GetRuneStatus(value, uniq_ids, type) : 0;
  }
};

CardUsesInGame uses;
// It must stay below the object it points to, because statics of one file are built in the order
// of their definition and destroyed in reverse.
const engine::ScopedValue<CardUses*> inGame(CardUses::replacement, &uses);

} // namespace
