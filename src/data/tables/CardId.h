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
// Players can own it.
constexpr bool IsChara(int32_t cardid) {
  const CardType type = GetType(cardid);
  return type >= CardType::BattleChara && type <= CardType::AssistFestivalChara;
}
constexpr bool IsFestivalChara(int32_t cardid) {
  const CardType type = GetType(cardid);
  return type == CardType::BattleFestivalChara || type == CardType::AssistFestivalChara;
}
// No kind of its own marks these cards.
constexpr bool IsEventChara(int32_t /*cardid*/) {
  return false;
}
constexpr bool IsShopLimitedChara(int32_t /*cardid*/) {
  return false;
}

// 0 when no table knows the card.
int32_t GetImageId(int32_t cardid);
int32_t GetVoiceCharaId(int32_t cardid); // whose voice it has

} // namespace CardId
