#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// What the promotion of a gacha shows of a card.

enum class GachaAdsOnOff : int32_t { Default = 0, On = 1, Off = -1 };
ENUM_NAMES(GachaAdsOnOff, Default, On, Off)

enum class GachaAdsLabelType : int32_t { None, LimitTime, TargetChara, ChanceUp, FesLimited };
ENUM_NAMES(GachaAdsLabelType, None, LimitTime, TargetChara, ChanceUp, FesLimited)

enum class GachaAdsLabelType2 : int32_t { None, New };
ENUM_NAMES(GachaAdsLabelType2, None, New)
