/*
 * Explores a script as a graph whose nodes are the states before a step: the row, the people with
 * their places, and whether the window is shown. Run starts at the first row and plays each node
 * once, which adds the nodes that may follow. A state that is met again leads back to its old
 * node, so loops in the script don't keep the walk going. Rows that no node touched are told, and
 * CheckWays then searches the finished graph for ways without an end and for loops that take no
 * time.
 */
#include "StoryWalk.h"

#include <algorithm>

#include "core/text/IsOneOf.h"

namespace {

std::string Parameter(const StoryScript::Row& row, size_t index) {
  return index < row.order.parameters.size() ? row.order.parameters[index] : "";
}

bool TakesTime(std::string_view command) {
  return IsOneOf(command, "Talk", "FullTalk", "Choices", "Wait", "Fade", "CameraSlide", "CharaSlide", "FocusTapWait",
                 "ModalButton", "Modal", "ModalMask", "WaitClosePage", "Popup", "Movie", "TipsWait", "ImageWait");
}

} // namespace

// Labels are gathered before the walk, since jumps may lead forward. Of two with the same name the
// first counts.
StoryWalk::StoryWalk(const StoryScript& script, Conversion& conversion) : script_(script), conversion_(conversion) {
  for (size_t i = 0; i < script.rows.size(); i++) {
    const StoryScript::Row& row = script.rows[i];
    if (row.order.command == "LabelPoint" && !labels_.emplace(Parameter(row, 0), i).second) {
      Complain("the label " + Parameter(row, 0) + " is there twice", row.line);
    }
  }
}

void StoryWalk::Run() {
  NodeOf({});
  for (size_t node = 0; node < nodes_.size(); node++) Play(node);
  for (size_t i = 0; i < script_.rows.size(); i++) {
    if (!reached_.contains(i)) Complain("this is never reached", script_.rows[i].line);
  }
  CheckWays();
}

void StoryWalk::Complain(const std::string& problem, int line) {
  // A row may be played in many states, but the same problem is told once.
  if (told_.emplace(line, problem).second) conversion_.Complain(problem, line);
}

size_t StoryWalk::NodeOf(const State& state) {
  const auto [place, isNew] = known_.emplace(state, nodes_.size());
  if (isNew) {
    // A pointer to the key is enough, as the keys of a map stay where they are when others are
    // added.
    states_.push_back(&place->first);
    nodes_.emplace_back();
  }
  return place->second;
}

// One step; a jump comes when it has ended.
void StoryWalk::Play(size_t node) {
  const auto& rows = script_.rows;
  // A copy, because playing the rows changes it while the key in the map must stay.
  State state = *states_[node];
  if (state.row >= rows.size()) return;
  size_t end = state.row + 1;
  while (end < rows.size() && rows[end].isAdd) end++;
  std::vector<size_t> nexts;
  for (size_t i = state.row; i < end; i++) {
    reached_.insert(i);
    nodes_[node].takesTime |= TakesTime(rows[i].order.command);
    PlayRow(rows[i], state);
    // Of several jumps in one step the last counts.
    if (std::vector<size_t> jumps = JumpsOf(rows[i], end); !jumps.empty()) nexts = std::move(jumps);
  }
  if (nexts.empty()) nexts.push_back(end);
  for (size_t next : nexts) {
    state.row = next;
    const size_t after = NodeOf(state); // may move the nodes
    nodes_[node].next.push_back(after);
  }
}

void StoryWalk::PlayRow(const StoryScript::Row& row, State& state) {
  const std::string &command = row.order.command, who = Parameter(row, 0);
  if (command == "CharaLoad") {
    // Loading somebody who is there already changes nothing: mark and visibility stay.
    state.people.emplace(Parameter(row, 1), Place());
  } else if (command == "CharaDelete") {
    who.empty() ? state.people.clear() : void(state.people.erase(who));
  } else if (command == "MessageShow") {
    state.hasWindow = who == "True";
  } else if (IsOneOf(command, "Talk", "FullTalk")) {
    CheckTalk(row, state);
  } else if ((command.starts_with("Chara") && command != "CharaImage") || command == "Shake") {
    const auto person = state.people.find(who);
    if (person == state.people.end()) return Complain(who + " isn't there", row.line);
    if (IsOneOf(command, "Chara", "CharaMove", "CharaSpike")) {
      person->second.mark = engine::ParseInt(Parameter(row, 1)).value_or(0);
    } else if (command == "CharaFade") {
      person->second.isSeen = Parameter(row, 1) == "In";
    }
  }
}

void StoryWalk::CheckTalk(const StoryScript::Row& row, const State& state) {
  if (!state.hasWindow) Complain("the window is hidden", row.line);
  const std::string speaker = Parameter(row, 0);
  const auto person = state.people.find(speaker);
  if (row.order.command == "Talk" && person != state.people.end() && !person->second.isSeen) {
    Complain(speaker + " speaks unseen", row.line);
  }
  std::set<int> taken;
  for (const auto& [name, place] : state.people) {
    // Of two seen people on the same mark, the one later by name is told. The unseen take up no
    // mark.
    if (place.isSeen && !taken.insert(place.mark).second) Complain(name + " stands in somebody else", row.line);
  }
}

// Where the script may go on behind the row's step; empty when it jumps nowhere.
std::vector<size_t> StoryWalk::JumpsOf(const StoryScript::Row& row, size_t end) {
  const std::string& command = row.order.command;
  // An unknown label leads on behind the step, as if there were no jump.
  const auto placeOf = [&](const std::string& label) {
    const auto found = labels_.find(label);
    return found == labels_.end() ? end : found->second;
  };
  std::vector<size_t> places;
  if (command == "GoToLabel") {
    const std::string label = Parameter(row, 0);
    if (!labels_.contains(label)) Complain("there is no label " + label, row.line);
    places.push_back(placeOf(label));
  } else if (command == "PageCheck") {
    places = {placeOf(Parameter(row, 1)), placeOf(Parameter(row, 2))};
  } else if (command == "Choices") {
    // The answers look for the labels Choice_1 to Choice_3, or for those with the fourth parameter
    // in place of Choice.
    const std::string name = Parameter(row, 3).empty() ? "Choice" : Parameter(row, 3);
    for (size_t i = 0; i < 3; i++) {
      if (!Parameter(row, i).empty()) places.push_back(placeOf(name + "_" + std::to_string(i + 1)));
    }
    // The answers may all lack labels, and then the script just goes on. A complaint comes when
    // the first has a label and another has none.
    const auto missing = std::ranges::count(places, end);
    if (missing > 0 && missing < std::ssize(places) && places[0] != end) Complain("an answer has no label", row.line);
  }
  return places;
}

void StoryWalk::CheckWays() {
  const auto lineOf = [this](size_t node) { return script_.rows[states_[node]->row].line; };
  // From where an end comes: told backwards from those that are over, until nothing is added.
  std::vector<bool> ends(nodes_.size()), circles(nodes_.size());
  // Only a state behind the last row has no next one, and that is an end. Each step that takes no
  // time is at first taken for part of a circle.
  for (size_t i = 0; i < nodes_.size(); i++) {
    ends[i] = nodes_[i].next.empty();
    circles[i] = !nodes_[i].takesTime;
  }
  for (bool grows = true; grows;) {
    grows = false;
    // Backwards, since what follows mostly has the higher number, which saves rounds. Each mark
    // changes at most once, so this comes to an end. Two steps without a wait that lead only to
    // each other keep their circle marks; if one of them waits, the other loses its mark.
    for (size_t i = nodes_.size(); i-- > 0;) {
      const auto isTrue = [](const std::vector<bool>& of) { return [&of](size_t next) { return bool(of[next]); }; };
      const std::vector<size_t>& next = nodes_[i].next;
      if (!ends[i] && std::ranges::any_of(next, isTrue(ends))) grows = ends[i] = true;
      // What leads to no other such place is in no circle.
      if (circles[i] && std::ranges::none_of(next, isTrue(circles))) {
        circles[i] = false;
        grows = true;
      }
    }
  }
  for (size_t i = 0; i < nodes_.size(); i++) {
    // A state behind the last row has no line to ask for, but it is an end and has lost its circle
    // mark by now.
    if (!ends[i]) Complain("from here the story never ends", lineOf(i));
    if (circles[i]) Complain("this goes round without a wait", lineOf(i));
  }
}
