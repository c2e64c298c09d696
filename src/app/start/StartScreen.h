#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/graphics/Text.h"

namespace engine {
class Image;
class RectTransform;
class Sprite;
} // namespace engine

// Tells the steps of the start as they happen, with a progress bar, and greets the player at its end. FirstStart makes
// it and ends it with itself. It is made by code, since it must stand before anything is loaded.
class StartScreen : public engine::Component {
 public:
  void OnCreated() override;

  // Once there is one.
  void SetBackground(engine::Sprite& picture);

  // The next line of the list; what is under way is the last one. A detail stands at its end.
  void Begin(std::string_view step);
  void SetDetail(std::string_view detail);
  void SetProgress(float progress); // of the step under way, 0 to 1
  // A few words below the bar, until the next step.
  void SetNotice(std::string_view words);
  // All is done.
  void End();

  struct Fact {
    std::string name;
    std::string value;
  };
  void Greet(std::string_view greeting, const std::vector<Fact>& facts);

  COMPONENT(StartScreen, Component)

 private:
  struct Line {
    engine::Ref<engine::Image> mark;
    engine::Ref<engine::Text> detail;
  };
  void AddCard();
  void Finish(Line& line);

  engine::Ref<engine::Image> sky_;
  engine::Ref<engine::SceneObject> card_;
  engine::Ref<engine::RectTransform> bar_;
  engine::Ref<engine::Text> notice_;
  engine::Ref<engine::Text> greeting_;
  std::vector<Line> lines_;
  std::vector<engine::Ref<engine::Text>> facts_;
};
