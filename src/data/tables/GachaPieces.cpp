/*
 * Sorts cards into four kinds of limit break piece, by whether they are festival cards and whether
 * they are assist cards, and reads from the server's constants how many pieces a card brings. The
 * number is chosen through TypeOf, so the kind and the number agree.
 */
#include "data/tables/GachaPieces.h"

#include <array>

#include "data/tables/CardId.h"
#include "records/player/ServerConst.h"

using enum RewardType;

RewardType GachaPieces::TypeOf(int32_t cardid) {
  if (CardId::IsFestivalChara(cardid)) {
    return CardId::IsAssist(cardid) ? MoneyLimitBreakPieceAssistFestival : MoneyLimitBreakPieceBattleFestival;
  }
  return CardId::IsAssist(cardid) ? MoneyLimitBreakPieceAssist : MoneyLimitBreakPieceBattle;
}

int32_t GachaPieces::NumberOf(const proto::ServerConstInfo& of, int32_t cardid, Rarity rarity) {
  const auto number = [rarity](const std::array<int32_t, 3>& numbers) {
    // The numbers stand in the order N, R, SR, so a rarity one above N takes the second. A rarity
    // below N wraps to a huge place, and like one beyond the third it gives 0.
    const size_t place = size_t(rarity) - size_t(Rarity::N);
    return place < numbers.size() ? numbers[place] : 0;
  };
  switch (TypeOf(cardid)) {
    case MoneyLimitBreakPieceBattle:
      return number({of.card_gacha_sub_reward_limit_break_piece_battle_n,
                     of.card_gacha_sub_reward_limit_break_piece_battle_r,
                     of.card_gacha_sub_reward_limit_break_piece_battle_sr});
    case MoneyLimitBreakPieceAssist:
      return number({of.card_gacha_sub_reward_limit_break_piece_assist_n,
                     of.card_gacha_sub_reward_limit_break_piece_assist_r,
                     of.card_gacha_sub_reward_limit_break_piece_assist_sr});
    case MoneyLimitBreakPieceBattleFestival:
      return number({of.card_gacha_sub_reward_limit_break_piece_battle_festival_n,
                     of.card_gacha_sub_reward_limit_break_piece_battle_festival_r,
                     of.card_gacha_sub_reward_limit_break_piece_battle_festival_sr});
    // This is the assist festival kind, the only other one that TypeOf returns.
    default:
      return number({of.card_gacha_sub_reward_limit_break_piece_assist_festival_n,
                     of.card_gacha_sub_reward_limit_break_piece_assist_festival_r,
                     of.card_gacha_sub_reward_limit_break_piece_assist_festival_sr});
  }
}
