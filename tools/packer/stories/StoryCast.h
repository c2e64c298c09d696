#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tools/packer/texts/ContentTexts.h"

// Who acts in stories and where they take place: content/stories/*.cast.txt.
struct StoryCast {
  // By the face, what is heard when a line begins with nothing that can be spoken.
  using Sounds = std::map<std::string, std::vector<std::string>, std::less<>>;

  struct Person {
    std::string name;
    std::string model; // empty for who is only heard
    std::string voice; // empty for who has none
    std::string sound; // that goes with each line
    std::string cloud; // the effect out of which it comes
    Sounds says;

    bool IsEnemy() const { return model.starts_with("ene"); }
  };
  struct Scene {
    std::string name;
    std::string background;
    std::string air; // the effect that drifts there
  };

  explicit StoryCast(const ContentTexts& texts);

  const Person* FindPerson(std::string_view name) const;
  const Scene* FindScene(std::string_view name) const;

  std::vector<Person> people; // in their order
  std::vector<Scene> scenes;
  std::vector<std::pair<std::string, std::string>> readings; // words and how they are read
  Sounds anybody;
};
