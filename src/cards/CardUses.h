#pragma once

#include <cstdint>
#include <span>

#include "engine/base/Replaceable.h"
#include "records/enums/Cards.h"

class ICardInfo;

// What decks, events and runes say of a card. This class knows of none, for tools without them; the game puts one in
// its place.
class CardUses : public engine::Replaceable<CardUses> {
 public:
  virtual ~CardUses() = default;

  // Keys to sort by; the lower one stands first.
  // Cards that are in use, in what the player is editing or else in any deck.
  virtual int64_t OrderInDeck(const ICardInfo& /*card*/) const { return 1; }
  // By the kind and the height of what they earn more in the event; all others behind them.
  virtual int64_t OrderByBonus(const ICardInfo& /*card*/) const { return INT64_MAX; }

  virtual bool HasRune(int64_t /*uniq_id*/) const { return true; }
  // What runes worn together add to a value.
  virtual int32_t GetRuneStatus(int32_t /*value*/, std::span<const int64_t> /*uniq_ids*/, StatusType /*type*/) const {
    return 0;
  }
};
