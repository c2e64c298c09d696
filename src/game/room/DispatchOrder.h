#pragma once

#include <cstdint>
#include <memory>
#include <vector>

class ICardInfo;

// How far a card and its character had come before they went to work.
struct CardLevelInfo {
  int32_t cardId = 0;
  int32_t level = 0;
  int32_t exp = 0;
  int32_t charaRankExp = 0;
};

enum class DispatchOrderType { WaitOrder, Dispatch, Lock, Complete };

// Who goes to an order, with null for an empty place.
struct DispatchOrderInfo {
  std::vector<std::shared_ptr<ICardInfo>> cardInfos;
  DispatchOrderType order_type{};
  int64_t end_time = 0;

  std::vector<CardLevelInfo> CreateLevelInfo() const;
  // The character of any of them; `error` when nobody goes.
  int32_t PickCharaIdRandom(int32_t error) const;
};
