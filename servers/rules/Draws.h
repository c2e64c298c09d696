#pragma once

#include <optional>
#include <vector>

#include "records/data/Gacha.h"
#include "servers/SocialTurn.h"

// What gachas give, and how likely: content/server/draws.csv for cards, drawnitems.csv for things.
namespace servers {

// The chances of one draw, as the game's page of odds tells them: 100000 are one percent. What is drawn is drawn by
// just these.
using Odds = std::vector<proto::GachaDetailPlayRarityInfo>;

struct GachaDraw {
  Odds odds;
  Rarity least = Rarity::N; // nothing below it comes
};

// Of the usual draws, and of the last one of ten, which promises more.
GachaDraw DrawOfCards(const SocialTurn& turn, int32_t gachaid, int32_t step, bool isLastOfTen);
bool HasCards(const SocialTurn& turn, int32_t gachaid);

// Of a box each thing is there a few times: so many of them are gone. Other gachas never run out.
GachaDraw DrawOfThings(const SocialTurn& turn, int32_t gachaid, const std::vector<int32_t>& gone);

struct GachaBox {
  int32_t left = 0;
  bool canBeFilled = false; // what must have been drawn before is gone
};
GachaBox BoxOf(const SocialTurn& turn, int32_t gachaid, const std::vector<int32_t>& gone);

struct Drawn {
  cache::RewardSimple reward;
  int32_t place = 0; // among all that there are
};
Drawn Draw(SocialTurn& turn, const Odds& odds);

} // namespace servers
