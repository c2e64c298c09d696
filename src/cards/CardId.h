#pragma once

#include <cstdint>

#include "records/enums/Cards.h"

// The id of a card tells what it is: its kind stands before the last eight digits, its character in the next three.
namespace CardId {

constexpr CardType GetType(int32_t cardid) {
  return static_cast<CardType>(cardid / 100000000);
}
constexpr int32_t GetCharaId(int32_t cardid) {
  return cardid / 100000 % 1000;
}

constexpr bool IsBattle(int32_t cardid) {
  const CardType type = GetType(cardid);
  return type == CardType::BattleChara || type == CardType::BattleFestivalChara || type == CardType::BattleEnemy;
}
constexpr bool IsAssist(int32_t cardid) {
  const CardType type = GetType(cardid);
  return type == CardType::AssistChara || type == CardType::AssistFestivalChara || type == CardType::AssistEnemy;
}
constexpr bool IsFestivalChara(int32_t cardid) {
  const CardType type = GetType(cardid);
  return type == CardType::BattleFestivalChara || type == CardType::AssistFestivalChara;
}

} // namespace CardId
