/*
 * Checks behavior trees by what they say: tests build a tree from nested nodes, a writer flattens
 * it into the arrays that the behavior reads, and frames of a tenth of a second run it. Speaking
 * tasks write to the log, from which the fixture collects one letter per entry, so a string such
 * as "afb" shows which tasks ran and in what order. The tree stays with the fixture, because the
 * behavior is handed a plain pointer to it.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "stage/behavior/Behavior.h"
#include "tests/LogCapture.h"

namespace Kavik::BehaviorTree {
namespace {

// These numbers go into the tree data and must agree with the type ids under which the tasks are
// registered.
enum Kind : int {
  Root = 1,
  Exit = 3,
  Wait = 11,
  Say = 12,
  Selector = 21,
  Sequence = 22,
  Parallel = 23,
  Succession = 24,
  Chance = 31,
  Succeed = 41,
  Fail = 42,
  Inverter = 43,
  Repeater = 44,
  Timer = 45
};
using Option = TaskOptionFlag;

// A tree as one writes it down; Write makes the flat arrays of it.
struct Node {
  Kind kind;
  std::vector<Node> children;
  std::vector<int> ints;
  std::vector<float> floats;
  std::string text;
  Option options = Option::None;
  std::vector<std::vector<int>> transitions;
};

class TreeWriter {
 public:
  // Place 0 is kept for the number of nodes; the records begin at 1.
  explicit TreeWriter(BehaviorTreeData& tree) : tree_(tree) { tree_.intArray = {0}; }

  // Lists the nodes level by level, reserves a record of fixed size for each, and appends their
  // parameters behind the records. The list points into the given tree, which must stay unchanged
  // meanwhile.
  void Write(const Node& root) {
    std::vector<const Node*> nodes = {&root};
    // By index, since the list grows while it is walked.
    for (size_t i = 0; i < nodes.size(); i++) {
      for (const Node& child : nodes[i]->children) nodes.push_back(&child);
    }
    // Reserved before anything is appended, so that the offsets noted in the records remain right.
    tree_.intArray.resize(1 + nodes.size() * int(TaskUniqParamType::Sizeof));
    tree_.intArray[0] = int(nodes.size());
    // Level by level, the children of one node lie side by side and follow those of the node
    // before, so a running count finds them. With a root, its one child and two grandchildren, it
    // hands out 1 to the root and 2 and 3 to the child.
    size_t firstChild = 1;
    for (size_t i = 0; i < nodes.size(); i++) {
      const Node& node = *nodes[i];
      // The order is fixed: id, a zero, the kind, then pairs of count and offset for ints, floats,
      // strings, children and transitions, and the options last, 14 numbers in all.
      std::vector<int> record = {int(i) + 1, 0, node.kind};
      Add(record, tree_.intArray, node.ints);
      Add(record, tree_.floatArray, node.floats);
      Add(record, tree_.stringArray, node.text.empty() ? std::vector<std::string>() : std::vector{node.text});
      std::vector<int> children, transitions;
      for (size_t k = 0; k < node.children.size(); k++) children.push_back(PlaceOf(firstChild++));
      for (const auto& transition : node.transitions)
        transitions.insert(transitions.end(), transition.begin(), transition.end());
      Add(record, tree_.intArray, children);
      Add(record, tree_.intArray, transitions);
      // Add has counted single numbers, but the record wants transitions: one of seven numbers
      // counts as 1, not 7.
      record[11] = int(node.transitions.size());
      record.push_back(int(node.options));
      // Copied last, because the calls of Add above have enlarged the same array and may have
      // moved it.
      std::ranges::copy(record, tree_.intArray.begin() + PlaceOf(i));
    }
  }

 private:
  static int PlaceOf(size_t index) { return 1 + int(index) * int(TaskUniqParamType::Sizeof); }
  template <class T>
  static void Add(std::vector<int>& record, std::vector<T>& array, const std::vector<T>& values) {
    record.push_back(int(values.size()));
    // The offset is the size before the insertion, so it points at the first of the new values.
    record.push_back(int(array.size()));
    array.insert(array.end(), values.begin(), values.end());
  }

  BehaviorTreeData& tree_;
};

class BehaviorTreeTest : public testing::Test {
 protected:
  static Node Words(const char* text) { return {.kind = Say, .text = text}; }
  static Node Pause(float seconds) { return {.kind = Wait, .floats = {seconds, seconds}}; }

  // Puts the tree under a root and hands it to the behavior without starting it.
  void Use(const Node& top) {
    tree = std::make_unique<BehaviorTreeData>();
    tree->variables = {{0, VariableType::Int, "enemy_count", "3"}, {0, VariableType::Float, "distance", "1.5"}};
    tree->stringArray = {"count"};
    TreeWriter(*tree).Write({.kind = Root, .children = {top}});
    behavior.Initialize(tree.get());
  }
  // What the tree says until it ends, or for so many frames of a tenth of a second.
  std::string Run(const Node& top, int frames = 100) {
    Use(top);
    // Counts a completion only if the behavior is still active during the callback, so the tests
    // also check that it is told before it goes inactive.
    behavior.Activate(ActionType::Once, {&behavior, [this] { completed += behavior.isActive(); }});
    return Frames(frames);
  }
  std::string Frames(int frames) {
    // Each call reports only what was said during its own frames.
    log.entries.clear();
    for (frame = 0; frame < frames && behavior.isActive(); frame++) {
      clock.Pass(0.1);
      world.Frame();
    }
    std::string said;
    // Takes the one character after each ": ", so the words of a tree must be single letters. Two
    // entries ending in ": a" and ": b" give "ab".
    for (size_t at = 0; (at = log.entries.find(": ", at)) != std::string::npos;) said += log.entries[at += 2];
    return said;
  }

  engine::LogCapture log;
  engine::ManualClock clock;
  engine::World world;
  Behavior& behavior = engine::SceneObject::Create("thinker").Add<Behavior>();
  std::unique_ptr<BehaviorTreeData> tree;
  int completed = 0;
  int frame = 0;
};

TEST_F(BehaviorTreeTest, RunsOnceOrOverAndOver) {
  const Node tree = {.kind = Sequence, .children = {Pause(0.95f), Words("a")}};
  EXPECT_EQ(Run(tree), "a");
  // The wait of 0.95 seconds takes about ten frames of 0.1, and then the word is said.
  EXPECT_NEAR(frame, 11, 1);
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(behavior.isActive());

  behavior.Activate(ActionType::Loop);
  // A round takes ten or eleven frames, so 35 frames hold three.
  EXPECT_EQ(Frames(35), "aaa");
  behavior.Inactivate();
  EXPECT_EQ(Frames(35), "");

  behavior.actionType = ActionType::Once;
  behavior.Clear();
  EXPECT_EQ(behavior.actionType, ActionType::Loop);
}

TEST_F(BehaviorTreeTest, PausesDontCount) {
  Use({.kind = Sequence, .children = {Pause(0.95f), Words("a")}});
  behavior.Activate(ActionType::Loop);
  // Half a second of the wait is used up here, and the 20 paused frames add nothing. 0.45 seconds
  // remain, too long for three more frames but not for eight.
  Frames(5);
  behavior.Pause();
  Frames(20);
  behavior.Restart();
  EXPECT_EQ(Frames(3), "");
  EXPECT_EQ(Frames(5), "a");
  EXPECT_EQ(Frames(11), "a"); // nor is a later wait any longer
}

TEST_F(BehaviorTreeTest, KindsOfTasksGoTheirWays) {
  // Says its letter and then fails, so the results also show that a failing child was tried.
  const Node a = Words("a"), b = Words("b"), failing = {.kind = Fail, .children = {Words("f")}};
  const auto make = [](Kind kind, std::vector<Node> children, std::vector<int> ints = {}) {
    return Node{.kind = kind, .children = std::move(children), .ints = std::move(ints)};
  };
  // What is said gives away where a task stopped. In "inverted", a succeeds and is turned into a
  // failure, f fails and is turned into a success, and so b isn't reached: "af". In "out of time",
  // the limit of 1 second ends the wait of 2, the timer fails, and the selector goes on to b.
  const struct {
    const char* name;
    Node tree;
    const char* said;
  } cases[] = {
      {"the first that succeeds", make(Selector, {failing, a, b}), "fa"},
      {"all until one fails", make(Sequence, {a, failing, b}), "af"},
      {"all", make(Succession, {a, failing, b}), "afb"},
      {"none of them", make(Selector, {make(Selector, {failing, failing}), b}), "ffb"},
      {"inverted", make(Selector, {make(Inverter, {a}), make(Inverter, {failing}), b}), "af"},
      {"three times", make(Repeater, {a}, {3}), "aaa"},
      {"once at least", make(Repeater, {a}, {0}), "a"},
      {"by a chance of 1", make(Sequence, {make(Chance, {}, {0, 5, 4}), a}), "a"},
      {"by a chance of 0", make(Sequence, {make(Chance, {}, {1, 5, 0}), a}), ""},
      {"out of time",
       make(Selector, {{.kind = Timer, .children = {make(Sequence, {Pause(2), a})}, .floats = {1, 1}}, b}), "b"},
      {"in time", make(Selector, {{.kind = Timer, .children = {make(Sequence, {Pause(1), a})}, .floats = {2, 2}}, b}),
       "a"},
      {"by a variable",
       {.kind = Selector, .children = {a, b}, .transitions = {{3, 1, 0, 0, 0, 0, 0}, {4, 1, 0, 0, 2, 0, 0}}},
       "b"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(Run(c.tree), c.said) << c.name;
    EXPECT_FALSE(behavior.isActive()) << c.name;
  }
}

TEST_F(BehaviorTreeTest, BranchesRunSideBySide) {
  // The branches speak after 0.5 and after 1 second. If both must end, c comes last; if one is
  // enough, the second is cut off before its b.
  const auto both = [](MultiTaskPolicy policy) {
    return Node{.kind = Parallel,
                .children = {{.kind = Sequence, .children = {Pause(0.5f), Words("a")}},
                             {.kind = Sequence, .children = {Pause(1), Words("b")}}},
                .ints = {int(policy)},
                .options = Option::MultiThreadChild};
  };
  EXPECT_EQ(Run({.kind = Sequence, .children = {both(MultiTaskPolicy::EndAll), Words("c")}}), "abc");
  EXPECT_EQ(Run({.kind = Sequence, .children = {both(MultiTaskPolicy::EndOne), Words("c")}}), "ac");
}

// It watches beside its sibling, and takes over once its condition holds.
TEST_F(BehaviorTreeTest, ABranchOfLowPriorityTakesOver) {
  constexpr auto ready = Kind(100);
  // Registers a condition of the test's own, under a number that Kind doesn't use. The count
  // starts at 3, so it fails until the test sets 4.
  Utility::AddTask({.type = "Ready",
                    .taskType = TaskType::Conditional,
                    .typeId = ready,
                    .onBegin = [](Behavior& behavior, const TaskParameter&) {
                      return behavior.GetIntVariableValue("count") > 3 ? TaskResult::Success : TaskResult::Failed;
                    }});
  const Node watch = {.kind = Sequence,
                      .children = {{.kind = Sequence, .children = {{.kind = ready}, Pause(0.3f), Words("w")}}},
                      .options = Option::MultiThreadLowPriority};
  const Node work = {.kind = Sequence, .children = {Words("a"), Pause(2), Words("b")}};
  // Ten frames are one second, so the work has said a and is in its wait of 2 seconds.
  EXPECT_EQ(Run({.kind = Selector, .children = {watch, work}}, 10), "a");
  behavior.SetVariableValue("count", 4);
  // The b is missing because the waiting branch was given up when the other took over.
  EXPECT_EQ(Frames(100), "w");
  EXPECT_EQ(completed, 1);
}

TEST_F(BehaviorTreeTest, SomeRunOnlyOnceAndSomeNever) {
  Node once = Words("a"), never = Words("b");
  once.options = Option::ExecOnce;
  never.options = Option::Inactive;
  Use({.kind = Succession, .children = {never, Words("c"), once}});
  behavior.Activate(ActionType::Loop);
  // Three rounds in three frames: "ca", "c" and "c". The inactive b is left out, and a isn't
  // repeated in later rounds.
  EXPECT_EQ(Frames(3), "cacc");
}

TEST_F(BehaviorTreeTest, RunsThroughInOneCall) {
  Use({.kind = Sequence, .children = {Pause(5), Words("a")}});
  log.entries.clear();
  // No frame passes here: the tree is through when the call returns, in spite of the wait of 5
  // seconds.
  behavior.ActivateImmediate(true, true, true, true);
  EXPECT_TRUE(log.Has("a"));
  EXPECT_FALSE(behavior.isActive());
}

TEST_F(BehaviorTreeTest, KnowsItsVariables) {
  Use(Words("a"));
  EXPECT_EQ(behavior.GetIntVariableValue("count"), 3);
  EXPECT_EQ(behavior.GetFloatVariableValue("distance"), 1.5f);
  // Types aren't converted: reading an int as a float gives 0, and setting a float with an int is
  // refused.
  EXPECT_EQ(behavior.GetFloatVariableValue("count"), 0);
  EXPECT_FALSE(behavior.SetVariableValue("distance", 2));
  EXPECT_TRUE(behavior.SetVariableValue("distance", 2.5f));
  EXPECT_EQ(behavior.GetFloatVariableValue("distance"), 2.5f);
  EXPECT_FALSE(behavior.SetVariableValue("other", 2));
}

TEST_F(BehaviorTreeTest, RefusesBrokenTrees) {
  Use({.kind = Kind(99)});
  // The unknown kind is noticed while the tree is read, and such a tree can't be activated
  // afterwards.
  EXPECT_TRUE(log.Has("未定義のタスクが呼ばれました。99"));
  behavior.Activate(ActionType::Once);
  EXPECT_FALSE(behavior.isActive());

  BehaviorTreeData ring;
  // The leading 1 serves twice. It is the number of nodes, and as the record's child offset is 0,
  // it is also the place of the child, which is where this same record begins.
  ring.intArray = {1, 1, 0, Sequence, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0}; // its child is itself
  behavior.Initialize(&ring);
  behavior.Activate(ActionType::Once);
  EXPECT_FALSE(behavior.isActive());
}

// A template says what its object does; nobody else has to.
TEST_F(BehaviorTreeTest, ATreeOfATemplateBeginsByItself) {
  Use(Words("a"));
  Behavior& other = engine::SceneObject::Create("other").Add<Behavior>();
  // Setting the fields is enough: neither Initialize nor Activate is called, and the frames below
  // start the tree.
  other.behaviorTreeData = tree.get();
  other.actionType = ActionType::Once;
  log.entries.clear();
  world.Frame();
  world.Frame();
  EXPECT_TRUE(log.Has("a"));
  EXPECT_FALSE(other.isActive());
}

} // namespace
} // namespace Kavik::BehaviorTree
