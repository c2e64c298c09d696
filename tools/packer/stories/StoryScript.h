#pragma once

#include <map>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "WrittenStory.h"
#include "engine/text/Numbers.h"

// A command with its parameters, as scripts have it.
struct StoryOrder {
  std::string command;
  std::vector<std::string> parameters;

  template <class... Parameters>
  explicit StoryOrder(std::string name, const Parameters&... each)
      : command(std::move(name)), parameters{ToText(each)...} {}

 private:
  template <class Value>
  static std::string ToText(const Value& value) {
    if constexpr (std::is_arithmetic_v<Value>) {
      return engine::ToText(value);
    } else {
      return std::string(value);
    }
  }
};
using StoryOrders = std::vector<StoryOrder>;

// What the game plays.
struct StoryScript {
  struct Row {
    StoryOrder order;
    bool isAdd; // runs with the row before
    int line;   // of the text
  };
  // A line that is spoken above a page or a battle, where the speaker's face stands beside it.
  struct Talk {
    std::string speaker, displayName, message;
    std::string face;
    int voice = 0; // 0 for none
    int line = 0;
  };
  using Said = std::pair<std::string, std::string>; // the voice, and its syllables

  WrittenStory text;
  std::vector<Row> rows;
  std::vector<Talk> talks;    // counted from 1
  std::map<Said, int> voices; // the beginnings of all other lines, with their numbers
};
