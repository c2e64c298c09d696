#pragma once

#include <algorithm>
#include <array>
#include <optional>

#include "app/start/Visitor.h"
#include "ui/navigation/PageManager.h"

// For tests that go through much of the game, from its title on: struct PrologueTest : WholeGame<PageTest> {};
template <class Test>
struct WholeGame : Test {
  using Test::Test;

  // Touches what there is to touch until it has come to this: agrees, gives a name, reads, answers and fights.
  void PlayUntil(const std::function<bool()>& condition) {
    constexpr std::array onTheWay{"btn_Dummy",   "btn_Screen",     "btn_Start",  "btn_Yes",
                                  "btn_Button1", "btn_Button2",    "btn_Button", "btn_OkButton",
                                  "btn_ChoiceA", "btn_NextButton", "go_Blocker"};
    const auto isThere = [](const char* name) { return !Visitor::PlacesOf(name).empty(); };
    while (!this->HasFailure() && !condition()) {
      auto button = onTheWay.end();
      this->WaitUntil([&] {
        button = std::ranges::find_if(onTheWay, isThere);
        return button != onTheWay.end() || condition();
      });
      if (button == onTheWay.end()) continue;
      if (isThere("txt_Name")) {
        this->Tap("txt_Name");
        this->Type("Mira");
      }
      this->Tap(*button);
    }
  }

  // Again and again, wherever a finger reaches the button, until it has come to this.
  void TapUntil(std::string_view button, const std::function<bool()>& condition) {
    std::optional<engine::Vector2> finger;
    const auto tell = [&](engine::TouchPhase phase) { engine::Input::Current().TellTouch(0, phase, *finger); };
    this->WaitUntil([&] {
      if (finger) {
        tell(engine::TouchPhase::Ended);
        finger.reset();
      } else if (const auto places = Visitor::PlacesOf(button); !condition() && !places.empty()) {
        finger = places.front();
        tell(engine::TouchPhase::Began);
      }
      return !finger && condition();
    });
  }

  // The game starts anew, wherever it is, and waits at its title.
  void LoseSession() {
    PageManager::instance()->ForceReset();
    this->WaitUntil([this] { return PageManager::isValid() && this->Front() == "TitleTop"; });
  }
};
