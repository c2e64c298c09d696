#include "game/room/DispatchOrder.h"

#include "cards/info/ICardInfo.h"
#include "data/player/PlayerFinders.h"
#include "records/player/Cards.h"

std::vector<CardLevelInfo> DispatchOrderInfo::CreateLevelInfo() const {
  std::vector<CardLevelInfo> levels;
  for (const auto& card : cardInfos) {
    CardLevelInfo& info = levels.emplace_back();
    if (!card) continue;
    info.cardId = card->cardId();
    info.level = card->status()->level();
    info.exp = card->status()->exp();
    const auto chara = UserCharaInfoEx::GetCharaInfo(card->data()->charaid);
    if (!chara) continue;
    info.charaRank = chara->chara_rank;
    info.charaRankExp = chara->chara_exp;
  }
  return levels;
}
