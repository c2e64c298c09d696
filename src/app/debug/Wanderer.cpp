#include "app/debug/Wanderer.h"

#include <algorithm>
#include <vector>

#include "app/start/Visitor.h"
#include "engine/base/Log.h"
#include "engine/device/Clock.h"
#include "engine/text/Format.h"
#include "ui/navigation/PageManager.h"

namespace {

double Now() {
  return engine::Clock::Current().RealTime();
}

} // namespace

engine::Task<> Wanderer::Wander(double seconds) {
  constexpr float betweenTouches = 0.15f;
  constexpr double longestWait = 90; // for servers, downloads and what is told
  constexpr int longestStay = 400;   // a battle takes some hundred touches
  constexpr int oftenBack = 12;
  const double end = Now() + seconds;
  bool isKeyPressed = false;
  for (lastTouch_ = Now(); Now() < end;) {
    co_await engine::UnscaledSeconds(betweenTouches);
    co_await engine::Until(fingers_.areFree);
    const std::string page = Visitor::FrontPage();
    if (page != page_) staying_ = 0;
    page_ = page;
    pages_.insert(page);
    // At home and at the title the key asks whether the guest wants to leave the game; once more, and he stays.
    const bool isAskedToLeave = isKeyPressed && page == "SystemYesNo";
    const bool isAtDoor = page == "HomeTop" || page == "TitleTop";
    isKeyPressed = isAskedToLeave || (!isAtDoor && chance_.Int(0, oftenBack) == 0);
    if (isKeyPressed) {
      fingers_.pressBack();
    } else if (TouchSomething(page)) {
      lastTouch_ = Now();
      staying_++;
    }
    if (Now() > lastTouch_ + longestWait || staying_ > longestStay) LeaveDeadEnd(page);
  }
  std::string names;
  for (const std::string& page : pages_) names += " " + page;
  engine::LogInfo("wanderer", engine::Format("has seen {0} pages:{1}", pages_.size(), names));
}

bool Wanderer::TouchSomething(const std::string& page) {
  std::vector<Visitor::Button> buttons = Visitor::ButtonsInReach();
  if (buttons.empty()) return false;
  const auto touches = [&](const Visitor::Button& button) -> int& { return touches_[page + " " + button.name]; };
  const int least = touches(*std::ranges::min_element(buttons, {}, touches));
  std::erase_if(buttons, [&](const Visitor::Button& button) { return touches(button) > least; });
  const Visitor::Button& chosen = buttons[size_t(chance_.Int(0, int32_t(buttons.size())))];
  touches(chosen)++;
  engine::LogInfo("wanderer", page + " " + chosen.name);
  fingers_.touch(chosen.place);
  return true;
}

void Wanderer::LeaveDeadEnd(const std::string& page) {
  engine::LogError("wanderer", "found no way on from " + page);
  PageManager::instance()->ForceReset();
  lastTouch_ = Now();
  staying_ = 0;
}
