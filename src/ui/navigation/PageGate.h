#pragma once

#include <string_view>

#include "ui/navigation/PageSurroundings.h"

// Has a word before a page of the normal context opens: it may cancel the change, and tells the player why. Whoever
// guards a page names it once in the .cpp file:
//
//   const PageGate gate("GuildBattleTop", [](const PageStep& step) {
//     if (IsClosed()) step.context.Cancel();
//   });
class PageGate {
 public:
  using Action = void (*)(const PageStep& step);

  static constexpr std::string_view EveryWay = ""; // asked first, on ways back too

  PageGate(std::string_view page_name, Action action);

  static void Ask(const PageStep& step);
};
