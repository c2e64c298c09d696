/*
 * Reads the text of an animator into states and ways, finds what would make it get stuck, and
 * writes it as a state machine in JSON. The constructor takes settings and states line by line;
 * lines behind an "@" are patterns, read once for each of its words. Reading the conditions also
 * collects the parameters that Write lists later. Write checks nothing itself: FindFaults is there
 * to be asked before.
 */
#include "Controller.h"

#include <algorithm>
#include <optional>

#include "engine/describe/Json.h"
#include "engine/text/Numbers.h"

using engine::ParameterKind;
using engine::ParameterTest;

namespace figures {
namespace {

std::string Replaced(std::string text, char sign, const std::string& by) {
  // The search goes on behind what was put in, so it ends even if that contains the sign.
  for (size_t at = 0; (at = text.find(sign, at)) != text.npos; at += by.size()) text.replace(at, 1, by);
  return text;
}

// Write fills either clip or placeholder, depending on whether the controller names motions.
struct StateFields {
  std::string name, tag;
  std::optional<std::string> clip;
  std::string placeholder;
  bool isMirrored = false;
  std::string mirroredBy;
  std::vector<engine::AnimatorTransition> transitions;
  std::vector<std::string> behaviours;
  DESCRIBE(StateFields, name, tag, clip, placeholder, isMirrored, mirroredBy, transitions, behaviours)
};
struct LayerFields {
  std::vector<StateFields> states;
  DESCRIBE(LayerFields, states)
};
struct MachineFields {
  std::vector<engine::AnimatorParameter> parameters;
  std::vector<LayerFields> layers;
  DESCRIBE(MachineFields, parameters, layers)
};

} // namespace

// A word "3:b" has the name "3" and the suffix "b". It turns "atk_%&" into "atk_3b", and mirrored
// into "atk_-3b".
struct Controller::Item {
  std::string name, suffix;
  bool isMirrored = false;

  // The mirrored states of a motion have its negative number; that of 0 is -99.
  std::string Name() const { return !isMirrored ? name : name == "0" ? "-99" : "-" + name; }
  std::string Fill(const std::string& text) const { return Replaced(Replaced(text, '%', Name()), '&', suffix); }
};

// A group reaches to the next line that begins with "@"; one with nothing behind it just ends the
// group. Within a group the lines are read as states, so settings have to stand outside.
Controller::Controller(std::vector<TextLine> lines) {
  for (size_t first = 0, end; first < lines.size(); first = end) {
    end = first + 1;
    TextLine& head = lines[first];
    if (ReadHead(head)) continue;
    // Outside a group there is one item without a name, so '%' and '&' vanish from the text.
    std::vector<Item> items(1);
    if (head.Skips("@")) {
      if (!head.HasMore()) continue; // the lines before have ended
      items = ReadItems(head);
      first = end;
      while (end < lines.size() && lines[end].Peek().text != "@") end++;
    }
    for (const Item& item : items) {
      // ReadState gets a copy of the line, since taking words uses it up and the next item has to
      // read it afresh.
      for (size_t i = first; i < end; i++) ReadState(lines[i], item, items);
    }
  }
}

// Returns false if the line begins with none of these words; it is then a state or a group.
// Further "asked" lines add to the earlier ones, while "rest" and "behaviour" replace them.
bool Controller::ReadHead(TextLine& line) {
  if (line.Skips("asset")) {
    asset = line.TakeWord();
    place = line.place;
  } else if (line.Skips("plays")) {
    motions = line.TakeWord();
  } else if (line.Skips("asked")) {
    std::ranges::move(line.TakeRest(), std::back_inserter(asked));
  } else if (line.Skips("rest")) {
    rest_ = line.TakeRest();
  } else if (line.Skips("mirrored")) {
    mirror_ = line.TakeWord();
    // This and "numbers" set the kind outright, while conditions leave a known kind alone. So a
    // parameter from "numbers" stays a Float even if a test like "speed>1" would make it an Int,
    // whichever line comes first.
    parameters_[mirror_] = ParameterKind::Bool;
  } else if (line.Skips("numbers")) {
    while (line.HasMore()) parameters_[line.TakeWord()] = ParameterKind::Float;
  } else if (line.Skips("behaviour")) {
    behaviours_ = line.TakeRest();
  } else {
    return false;
  }
  return true;
}

std::vector<Controller::Item> Controller::ReadItems(TextLine& line) {
  std::vector<Item> items;
  while (line.HasMore()) {
    const std::string word = line.TakeWord();
    if (word == "mirrored") {
      // Doubles the words before it: "1 2 mirrored" gives 1, 2, -1 and -2. The count is taken
      // first because the list grows meanwhile.
      for (size_t i = 0, count = items.size(); i < count; i++) {
        items.push_back(items[i]);
        items.back().isMirrored = true;
      }
      continue;
    }
    const size_t colon = word.find(':');
    items.push_back({word.substr(0, colon), colon == word.npos ? "" : word.substr(colon + 1)});
  }
  return items;
}

void Controller::ReadState(TextLine line, const Item& item, const std::vector<Item>& items) {
  State state;
  state.place = line.place;
  const std::string name = line.TakeWord();
  state.name = item.Fill(name);
  state.isMirrored = item.isMirrored;
  // Filled without the mirroring: "atk_%" for a mirrored 3 is the state "atk_-3" with the clip
  // "atk_3".
  state.clip = Item{item.name, item.suffix}.Fill(name);
  state.tag = item.Fill(line.TakeWord());
  // The tag can't be left out, as the ways follow it; "-" stands for none.
  if (state.tag == "-") state.tag.clear();
  if (item.isMirrored) state.tag += " mirror";
  ReadWays(line, item, items, state);
  states.push_back(std::move(state));
}

// "skl_01_in~.1 if skl_01_in, idl_01"
void Controller::ReadWays(TextLine& line, const Item& item, const std::vector<Item>& items, State& state) {
  // The example makes two ways: one to skl_01_in, fading for 0.1 s, if the parameter skl_01_in is
  // set, then one to idl_01 without a condition.
  while (line.HasMore()) {
    std::string to = line.TakeWord(), condition;
    // So far this says just that the target has no comma. If a condition follows, its own comma
    // decides.
    bool isLast = !to.ends_with(',');
    if (!isLast) to.pop_back();
    // "when" leaves the clip at once, "if" waits for its end.
    const bool isAtOnce = isLast && line.Skips("when");
    if (isAtOnce || (isLast && line.Skips("if"))) {
      condition = line.TakeWord();
      isLast = !condition.ends_with(',');
      if (!isLast) condition.pop_back();
    }
    if (isLast && line.HasMore()) line.Fail("'" + line.Peek().text + "' should stand behind a comma");
    float fade = 0;
    if (const size_t sign = to.find('~'); sign != to.npos) {
      const std::optional<float> seconds = engine::ParseFloat(to.substr(sign + 1));
      if (!seconds) line.Fail("'" + to + "' should end in seconds");
      fade = *seconds;
      to.erase(sign);
    }
    const auto add = [&](const std::string& name, const std::string& test) {
      Way& way = state.ways.emplace_back(Way{name, {}, fade, isAtOnce});
      if (!test.empty()) way.conditions.push_back(ReadCondition(line, test));
    };
    // In a group "1 2", "*_in when next=*" gives a way to 1_in when next is 1 and one to 2_in when
    // next is 2. The item's own word is among them.
    if (to.starts_with('*')) { // one way to each of the words
      for (const Item& other : items) add(other.Fill(Replaced(to, '*', "%")), Replaced(condition, '*', other.Name()));
    } else {
      add(item.Fill(to), item.Fill(condition));
    }
  }
}

// "name", "!name", "name=1", "name>1"
engine::AnimatorCondition Controller::ReadCondition(const TextLine& line, std::string_view text) {
  const bool isNot = text.starts_with('!');
  if (isNot) text.remove_prefix(1);
  const size_t sign = text.find_first_of("=>");
  engine::AnimatorCondition condition{std::string(text.substr(0, sign)),
                                      isNot ? ParameterTest::IsNotSet : ParameterTest::IsSet, 0};
  if (sign == text.npos) {
    // emplace keeps the kind from an earlier mention.
    parameters_.emplace(condition.parameter, ParameterKind::Bool);
    return condition;
  }
  const std::optional<float> value = engine::ParseFloat(text.substr(sign + 1));
  if (!value) line.Fail("'" + std::string(text) + "' should end in a number");
  condition.test = text[sign] == '=' ? ParameterTest::Equals : ParameterTest::IsAbove;
  condition.value = *value;
  parameters_.emplace(condition.parameter, ParameterKind::Int);
  return condition;
}

// From these the game goes on.
std::set<std::string_view> Controller::Restful() const {
  // Works backwards from the states of rest: a round adds the states with a way to one already
  // found, until a round adds none. With a to b to idl, told in this order, the first round finds
  // b and the second a. The views point into rest_ and states, which must not change while the set
  // is in use.
  std::set<std::string_view> restful(rest_.begin(), rest_.end());
  for (bool isNew = true; isNew;) {
    isNew = false;
    for (const State& state : states) {
      const bool leads = std::ranges::any_of(state.ways, [&](const Way& way) { return restful.contains(way.to); });
      if (leads) isNew |= restful.insert(state.name).second;
    }
  }
  return restful;
}

std::vector<std::string> Controller::FindFaults() const {
  Names faults;
  const auto complain = [&](const State& state, const std::string& problem) {
    faults.push_back(state.place + ": " + state.name + " " + problem);
  };
  // The names are complete before the ways are looked at, since a way may lead to a state told
  // further down.
  std::set<std::string_view> names;
  for (const State& state : states) {
    if (!names.insert(state.name).second) complain(state, "is told twice");
  }
  for (const std::string& name : rest_) {
    if (!names.contains(name)) faults.push_back(place + ": there is no state '" + name + "' to rest in");
  }
  const std::set<std::string_view> restful = Restful();
  for (const State& state : states) {
    for (const Way& way : state.ways) {
      if (!names.contains(way.to)) complain(state, "goes to '" + way.to + "', which there isn't");
    }
    if (!restful.contains(state.name)) {
      complain(state, "has no way back to rest: the game would wait for ever");
    } else if (state.ways.empty() || !state.ways.back().conditions.empty()) {
      complain(state, "may have nowhere to go: its last way should have no condition");
    }
  }
  return faults;
}

std::string Controller::Write(std::string_view clipFolder) const {
  MachineFields machine;
  for (const auto& [name, kind] : parameters_) machine.parameters.push_back({name, kind, 0});
  LayerFields& layer = machine.layers.emplace_back();
  for (const State& state : states) {
    StateFields& fields = layer.states.emplace_back();
    fields.name = state.name;
    fields.tag = state.tag;
    if (motions.empty()) {
      fields.placeholder = "DUMMY_" + state.name;
    } else {
      // The folder is put in front as it is, so it has to bring its own separator.
      fields.clip = std::string(clipFolder) + state.clip;
    }
    fields.isMirrored = state.isMirrored;
    fields.mirroredBy = mirror_;
    fields.behaviours = behaviours_;
    for (const Way& way : state.ways) {
      fields.transitions.push_back(
          {.to = way.to, .conditions = way.conditions, .exitTime = way.isAtOnce ? -1.0f : 1.0f, .fade = way.fade});
    }
  }
  return engine::ToJson(machine);
}

} // namespace figures
