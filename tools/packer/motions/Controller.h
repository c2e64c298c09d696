#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/AnimatorController.h"
#include "tools/packer/texts/TextLine.h"

namespace figures {

// The states of an animator and the ways between them, as a file ".controller.txt" tells them.
class Controller {
 public:
  explicit Controller(std::vector<TextLine> lines); // throws a TextError

  struct Way {
    std::string to;
    std::vector<engine::AnimatorCondition> conditions; // none: always
    float fade = 0;
    bool isAtOnce = false; // as soon as they hold, not only when the clip has ended
  };
  struct State {
    std::string name, tag, place;
    std::string clip; // the one of the same name, for a mirrored state that of the other side
    bool isMirrored = false;
    std::vector<Way> ways;
  };
  std::vector<State> states;

  std::string asset;              // by which the game asks for it
  std::string motions;            // whose clips it plays; empty: it has placeholders, each character brings its own
  std::vector<std::string> asked; // clips that must be there
  std::string place;              // where the text says so

  // What would hold up the game: ways that lead nowhere, and states without a way to where others wait for them.
  std::vector<std::string> FindFaults() const;
  // An engine::StateMachine in JSON.
  std::string Write(std::string_view clipFolder) const;

 private:
  using Names = std::vector<std::string>;
  struct Item; // a word behind @

  bool ReadHead(TextLine& line);
  static std::vector<Item> ReadItems(TextLine& line);
  void ReadState(TextLine line, const Item& item, const std::vector<Item>& items);
  void ReadWays(TextLine& line, const Item& item, const std::vector<Item>& items, State& state);
  engine::AnimatorCondition ReadCondition(const TextLine& line, std::string_view text);
  std::set<std::string_view> Restful() const;

  Names rest_; // each state leads to one of these
  Names behaviours_;
  std::string mirror_;
  std::map<std::string, engine::ParameterKind> parameters_;
};

} // namespace figures
