#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/math/Vectors.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

// Plays the game in somebody's place, for pictures and tests: taps buttons by the names of their objects, each as soon
// as a finger could reach it; of several in a list, "btn_Icon:2" is the third. Among them "home" leads there from
// anywhere, whoever plays, "battle=100010101" from there into the battle of that story, which plays itself, "wait=2.5"
// waits so many seconds, "measure=20" also tells what their frames cost, "@HomeTop" waits for a page, "back" is the
// device's back key, "=Mira" types a name, one with ".png" takes a picture, "wander=600" has an impatient guest touch
// whatever is in reach for ten minutes ("wander=600:3" another one, "wander=600:3:2" one who rests for two seconds
// after each touch, see Wanderer), "reset" starts the game anew, and "quit" ends it. "look" tells the page and what a
// finger reaches, "at=300:200" touches a place of its picture, "drag=300:200:300:500" moves a finger from one to
// another. Whatever keeps the visitor waiting for ten seconds is told in the log. After the last step the visitor is
// gone.
class Visitor : public engine::Component {
 public:
  static void Send(const std::string& steps); // with commas between them
  // Each line of the standard input is a visitor, who ends the one before: somebody plays from a terminal.
  static void FollowInput();

  static std::string FrontPage(); // or dialog; "" while there is none
  // Nothing moves, loads or waits for an answer but that of the player.
  static bool IsResting();
  static std::string WhatMoves(); // in its way, for the log: " GachaTop"
  // Where a finger reaches buttons of that name, as one reads: from left to right, then down. "lst_Items/btn_Button"
  // are those below such an object.
  static std::vector<engine::Vector2> PlacesOf(std::string_view button);
  struct Button {
    std::string name;
    engine::Vector2 place;
    std::string event = {};                      // that it sends to its page, and
    int eventId = 0;                             // with which id
    const engine::SceneObject* object = nullptr; // as long as it lives
  };
  static std::vector<Button> ButtonsInReach(std::string_view name = {}); // or all of them
  // Where on the screen a place of the button is: {0, 0} its lower left corner, {1, 1} the upper right one.
  static std::optional<engine::Vector2> PlaceOn(const engine::SceneObject& button, const engine::Vector2& share);

  void OnCreated() override;
  void OnFirstFrame() override { StartTask(Visit()); }
  void OnFrame() override;

  COMPONENT(Visitor, Component)

 private:
  static void FollowNextLine();
  engine::Task<> Visit();
  engine::Task<> Tap(std::string name);
  engine::Task<> GoHome();
  static engine::Task<> Rest();
  void Touch(const engine::Vector2& place);
  void Drag(const engine::Vector2& from, const engine::Vector2& to);
  void Type(const std::string& text);
  void PressBack();
  void LookAround();
  void Do(std::function<void()> input) { inputs_.push_back(std::move(input)); }
  void TellInput();

  std::vector<std::string> steps_;
  std::string awaited_; // the step that takes as long as the game does
  double awaitedSince_ = 0;
  std::deque<std::function<void()>> inputs_; // one a frame
  engine::Connection frames_;
};
