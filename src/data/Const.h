#pragma once

#include <cstdint>

#include "engine/math/Color.h"
#include "engine/math/Vectors.h"

// Numbers and colours that hold in the whole game.
namespace Const {

inline constexpr int32_t BaseFps = 30;

// What the screens are designed for.
inline constexpr float ScreenWidth = 1136;
inline constexpr float ScreenHeight = 640;
inline constexpr float Aspect = ScreenWidth / ScreenHeight;
inline constexpr engine::Vector2 ScreenSize(ScreenWidth, ScreenHeight);

inline constexpr int32_t HandCardNum = 4;
inline constexpr int32_t DeckTrinityDeckNum = 3;
inline constexpr int32_t LegionCardNum = 15;
inline constexpr int32_t CardPlaceNum = 5;
inline constexpr int32_t PocketMax = 2;
inline constexpr int32_t PowerUpZoneNum = 2;
inline constexpr int32_t SkillPointMax = 300;
inline constexpr int32_t SpBonusMax = 3;
inline constexpr int32_t SkillNum = 2;
inline constexpr int32_t AssistCardLimitBreakMax = 4;
inline constexpr int32_t RoomNameMin = 3;
inline constexpr int32_t RoomNameMax = 15;
inline constexpr int64_t ItemNumMax = 99999999;
inline constexpr int32_t RuneLevelDefault = 1;

// The kind of a skill in battle; that of the tables is another enumeration.
enum class SkillType : int32_t { None, Normal, Special, Collabo };

namespace UIColor {
inline constexpr engine::Color Black = engine::Color32(50, 50, 50);
inline constexpr engine::Color Blue = engine::Color32(83, 112, 236);
inline constexpr engine::Color Green = engine::Color32(19, 191, 134);
inline constexpr engine::Color Red = engine::Color32(255, 0, 96);
inline constexpr engine::Color Gray = engine::Color32(128, 128, 128);
inline constexpr engine::Color White = engine::Color32(255, 255, 255);
} // namespace UIColor

} // namespace Const
