#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// The layers that an icon is made of.
enum class IconPartsType : int32_t {
  BackImage,
  Rarity,
  Number,
  SelectFrame,
  Status,
  Stamp,
  Chara,
  Item,
  RuneType,
  RuneLock,
  Remove,
  LongDownButton,
  ElementBackImage,
  RunePattern,
  sizeofIconParts,
};
ENUM_NAMES(IconPartsType, BackImage, Rarity, Number, SelectFrame, Status, Stamp, Chara, Item, RuneType, RuneLock,
           Remove, LongDownButton, ElementBackImage, RunePattern, sizeofIconParts)

// A bit for each of them.
using IconPartsFlag = int32_t;
constexpr IconPartsFlag FlagOf(IconPartsType type) {
  return 1 << static_cast<int32_t>(type);
}

// What an icon can stand for.
enum class IconType : int32_t { None, Item, Rune, Chara, sizeofIconType };
ENUM_NAMES(IconType, None, Item, Rune, Chara, sizeofIconType)
