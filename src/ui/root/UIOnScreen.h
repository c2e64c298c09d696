#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "ui/root/SafeAreaAnchors.h"

// Which motions play. The shared ones stand on the UI tween manager.
enum class UIOnScreenTweenType : int32_t {
  None = -1,          // it is there at once
  AttachedTweenGroup, // the groups "Open" and "Close" on the object itself
  Type1,
  Type2,
  Type3,
  Type4,
  Type5,
  Type6,
  Type7,
  Type8,
};
ENUM_NAMES(UIOnScreenTweenType, None, AttachedTweenGroup, Type1, Type2, Type3, Type4, Type5, Type6, Type7, Type8)

// What keeps touches from the canvases below.
enum class UIOnScreenBlockerType : int32_t {
  None = -1,
  Clear,
  Color,  // and dims them
  Effect, // and blurs them
};
ENUM_NAMES(UIOnScreenBlockerType, None, Clear, Color, Effect)

// Stands on the top object of a page or overlay and says how its canvas opens and closes and what lies below it.
class UIOnScreen : public SafeAreaAnchors {
 public:
  using TweenType = UIOnScreenTweenType;
  using BlockerType = UIOnScreenBlockerType;

  static inline TweenType defaultTweenType = TweenType::Type1; // of objects without this component
  static constexpr std::array<std::string_view, 9> openNames{"Open",  "Open1", "Open2", "Open3", "Open4",
                                                             "Open5", "Open6", "Open7", "Open8"};
  static constexpr std::array<std::string_view, 9> closeNames{"Close",  "Close1", "Close2", "Close3", "Close4",
                                                              "Close5", "Close6", "Close7", "Close8"};

  TweenType openCloseTweenType = TweenType::Type1;
  BlockerType blockerType = BlockerType::Clear;
  bool backCanvasesNoRendering = false; // it covers the screen: nothing below it needs to be drawn

  COMPONENT(UIOnScreen, SafeAreaAnchors, openCloseTweenType, blockerType, backCanvasesNoRendering)
};
