/*
 * Takes a record of the cards sent to an order, and picks one of their characters by chance.
 */
#include "game/room/DispatchOrder.h"

#include <algorithm>

#include "cards/info/ICardInfo.h"
#include "data/player/PlayerFinders.h"
#include "engine/math/Random.h"
#include "records/player/Cards.h"

std::vector<CardLevelInfo> DispatchOrderInfo::CreateLevelInfo() const {
  std::vector<CardLevelInfo> levels;
  for (const auto& card : cardInfos) {
    // Added before the null check, so an empty place keeps an entry of zeros and the indexes stay
    // those of cardInfos.
    CardLevelInfo& info = levels.emplace_back();
    if (!card) continue;
    info.cardId = card->cardId();
    info.level = card->status()->level();
    info.exp = card->status()->exp();
    const auto chara = UserCharaInfoEx::GetCharaInfo(card->data()->charaid);
    if (chara) info.charaRankExp = chara->chara_exp;
  }
  return levels;
}

int32_t DispatchOrderInfo::PickCharaIdRandom(int32_t error) const {
  // Empty places are left out before the draw. A character with two cards here is in it twice.
  std::vector<std::shared_ptr<ICardInfo>> going;
  std::ranges::copy_if(cardInfos, std::back_inserter(going), [](const auto& card) { return card != nullptr; });
  return going.empty() ? error
                       : going[size_t(engine::Random::instance().Int(0, int32_t(going.size())))]->data()->charaid;
}
