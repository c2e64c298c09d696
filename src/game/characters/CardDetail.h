#pragma once

#include <cstdint>
#include <memory>

class ICardInfo;
struct CardListSettings;
struct DispatchOrderInfo;

// The page of one card, from which it grows.
struct CardDetail {
  enum class Tab : int32_t { Status, Level, Rank, Skill };

  int32_t cardId = 0;
  // The selected card of a list instead, with which the player turns over to the others in it.
  std::shared_ptr<CardListSettings> settings = nullptr;
  bool isMaxStatus = false; // as if it had grown as far as it can
  Tab tab = Tab::Status;
};

// One card above any page, whether the player owns it or not.
struct CardPopup {
  int32_t cardId = 0;
  std::shared_ptr<CardListSettings> settings = nullptr; // as above
  bool isMaxStatus = false;
  bool isDrawStatusOnly = false;        // offers nothing but to look at it
  bool isNotUsePageHistoryData = false; // shows this card, whatever the player came back to
  bool isRental = false;                // the list's own card, not the player's
  // Who chooses it for a work gets the work back when it closes.
  std::shared_ptr<DispatchOrderInfo> dispatch = nullptr;
};

// What a page shows of a card that lies above the card's own one.
struct CardView {
  std::shared_ptr<ICardInfo> card;
  bool isMaxStatus = false;
  int32_t skillCategory = 0; // BattleCardSkillCategory or AssistCardSkillCategory
};

// Nothing happens for a card that isn't there.
void Open(const CardDetail& with);
void Open(const CardPopup& with);
