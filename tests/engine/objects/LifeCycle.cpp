/*
 * Pins down in which order hooks run, and what finding, moving, cloning and changing scenes do to
 * objects. A Tracer appends two letters to one shared text for each hook, the object's and the
 * hook's, so a whole course of events is compared as a string. Traced empties that text before an
 * action and returns what the action added. The worlds are local to the tests, and their end
 * writes to the text as well.
 */
#include <functional>

#include "engine/objects/World.h"
#include "engine/tasks/TaskScheduler.h"
#include "tests/LogCapture.h"

using namespace engine;

namespace {

std::string trace;

class Shouter {
 public:
  virtual ~Shouter() = default;
  virtual void Shout() = 0;
};

// Writes each of its hooks as one letter behind the first letter of its object's name.
class Tracer : public Component, public Shouter {
 public:
  void OnCreated() override {
    Write('c');
    // The task runs only up to its first wait here, so its first 'w' comes in a later frame,
    // between 'f' and 'l'.
    StartTask(Work());
  }
  void OnObjectEnabled() override { Write('e'); }
  void OnFirstFrame() override { Write('1'); }
  void OnFrame() override { Write('f'); }
  void OnLateFrame() override { Write('l'); }
  void OnObjectDisabled() override { Write('d'); }
  void OnTeardown() override { Write('t'); }
  void OnParentChanged() override { Write('p'); }
  void Shout() override { Write('!'); }

  Ref<Tracer> friendOfMine;
  std::vector<Ref<SceneObject>> places;
  int number = 0;

  // The three fields are named here because the test of cloning expects them in the copy, with
  // references to the original led to the copy.
  COMPONENT(Tracer, Component, friendOfMine, places, number)

 private:
  Task<> Work() {
    while (true) {
      co_await NextFrame();
      Write('w');
    }
  }
  // Object "a" in OnFrame gives "af". Only the first letter of a name counts, so the objects of
  // one test need different ones.
  void Write(char what) { (trace += Name()[0]) += what; }
};

// Adds nothing to its base, but as a class of its own it can have its own place in the order.
class EarlyTracer : public Tracer {
  COMPONENT(EarlyTracer, Tracer)
};

class Placed : public Component, public PlacementRule {
 public:
  void ResolvePlacement() override { resolved++; }
  void OnPlaced() override {}
  void OnMoved() override {}
  int resolved = 0;
  COMPONENT(Placed, Component)
};

class Failing : public Component {
 public:
  void OnCreated() override { throw std::runtime_error("no template"); }
  void OnFrame() override { frames++; }
  int frames = 0;
  COMPONENT(Failing, Component)
};

std::string Traced(const std::function<void()>& action) {
  trace.clear();
  action();
  return trace;
}

} // namespace

TEST(LifeCycle, HooksComeInTheirOrder) {
  // Ten worlds one after another have to give the same traces, so none may leave anything behind
  // for the next.
  for (int time = 0; time < 10; time++) {
    World world;
    SceneObject *a = nullptr, *b = nullptr;
    Tracer* first = nullptr;

    // The steps build on each other: each finds a, b and first as the one before left them. They
    // capture by reference, since the pointers are set only when the first two steps run.
    struct Step {
      const char* what;
      std::function<void()> action;
      const char* trace;
    } steps[] = {
        {"added to an active object", [&] { first = &(a = &SceneObject::Create("a"))->Add<Tracer>(); }, "acae"},
        {"below an inactive one",
         [&] {
           a->SetActive(false);
           (b = &SceneObject::Create("b", a))->Add<Tracer>();
         },
         "ad"},
        {"inactive ones have no frames", [&] { world.Frame(); }, ""},
        {"parents wake first", [&] { a->SetActive(true); }, "aebcbe"},
        {"a task ended with its deactivated object", [&] { world.Frame(); }, "a1b1afbfbwalbl"},
        {"moved out of an active parent",
         [&] {
           a->SetActive(false);
           // As a root b is active again, and it hears of that before it hears of its new parent:
           // "be", then "bp".
           b->SetParent(nullptr);
         },
         "adbdbebp"},
        {"disabling the component",
         [&] {
           // Neither disabling below an inactive object nor waking the object with its component
           // disabled writes anything. The single "ae" comes from the last line.
           first->SetEnabled(false);
           a->SetActive(true);
           first->SetEnabled(true);
         },
         "ae"},
        {"moved below again", [&] { b->SetParent(a); }, "bp"},
        {"destroyed at the end of the frame",
         [&] {
           // From here on Get doesn't find it, but it lives until the frame ends. So two Tracers
           // of a run in that frame, "af" and "al" come twice, and the old one closes the trace
           // with "adat".
           Destroy(first);
           EXPECT_EQ(a->Get<Tracer>(), nullptr);
           EXPECT_EQ(first->Name(), "a");
           a->Add<Tracer>();
           world.Frame();
         },
         "acaea1afbfafawalblaladat"},
        {"destroyed at once with all below",
         [&] {
           // The reference turns empty by itself when its object is gone. The trace shows that
           // everything is disabled before anything is torn down.
           Ref<SceneObject> held = b;
           DestroyNow(a);
           EXPECT_FALSE(held);
         },
         "adbdatbt"},
    };
    for (const Step& step : steps) EXPECT_EQ(Traced(step.action), step.trace) << step.what;

    SceneObject::Create("x").Add<Tracer>();
    SceneObject& sleeps = SceneObject::Create("s");
    sleeps.SetActive(false);
    sleeps.Add<Tracer>(); // never woken: no hook at all
    // Drops what x wrote on waking. What the check below finds was written by the end of the last
    // world: "xdxt" from x and nothing from s.
    trace.clear();
  }
  EXPECT_EQ(trace, "xdxt");
}

TEST(LifeCycle, OrderIsThatOfCreationUnlessAClassHasItsPlace) {
  World world;
  SceneObject &a = SceneObject::Create("a"), &b = SceneObject::Create("b"), &c = SceneObject::Create("c");
  a.SetActive(false);
  a.Add<Tracer>();
  // Has to be stated before the first EarlyTracer is added below, so that c comes before the
  // others although it was made last.
  FrameHooks::StatePlace(EarlyTracer::StaticClass(), -1);
  b.Add<Tracer>();
  world.Frame();
  a.SetActive(true);
  c.Add<EarlyTracer>();
  // Without tasks there is no 'w' in the trace. Get finds the EarlyTracer of c by its base class
  // too.
  for (SceneObject* object : {&a, &b, &c}) object->Get<Tracer>()->EndTasks();
  // The Tracer of a was added before that of b, so it runs first although it woke later. The one
  // of b had its first frame already and writes no '1'.
  EXPECT_EQ(Traced([&] { world.Frame(); }), "c1a1cfafbfclalbl");
}

TEST(LifeCycle, AFailingHookEndsOnlyItself) {
  LogCapture log;
  World world;
  auto& failing = SceneObject::Create("a").Add<Failing>();
  world.Frame();
  // OnCreated threw, yet the component still gets its frames, and the log names its class.
  EXPECT_EQ(failing.frames, 1);
  EXPECT_TRUE(log.Has("Failing: no template"));
}

TEST(SceneObject, IsFoundByNamePathClassAndInterface) {
  World world;
  SceneObject& root = SceneObject::Create("root");
  SceneObject& a = SceneObject::Create("a", &root);
  SceneObject& deep = SceneObject::Create("deep", &SceneObject::Create("b", &a));
  deep.Add<Tracer>();
  SceneObject& later = SceneObject::Create("deep", &root);

  EXPECT_EQ(root.FindChild("b"), nullptr);
  EXPECT_EQ(root.FindPath("a/b/deep"), &deep);
  EXPECT_EQ(root.FindDeep("deep"), &later); // direct children first
  EXPECT_EQ(root.GetBelow<Shouter>(), deep.Get<Tracer>());
  EXPECT_EQ(deep.GetAbove<Failing>(), nullptr);
  a.SetActive(false);
  EXPECT_EQ(root.GetBelow<Shouter>(), nullptr);
  EXPECT_EQ(root.GetAllBelow<Shouter>(true).size(), 1u);
  // Hidden from searches at once, though it stays a child until it really goes. That is why it can
  // still be moved to the front below, which pushes a to 1.
  Destroy(&later);
  EXPECT_EQ(root.FindDeep("deep"), &deep);

  later.SetSiblingIndex(0);
  EXPECT_EQ(&root.Child(0), &later);
  EXPECT_EQ(a.SiblingIndex(), 1u);
  EXPECT_EQ(ComponentClass::Find("Tracer"), &Tracer::StaticClass());
  EXPECT_EQ(ComponentClass::Find("Nobody"), nullptr);
}

TEST(World, FindsWhatIsActiveInAllScenes) {
  World world;
  SceneObject& root = SceneObject::Create("root");
  root.KeepAcrossScenes();
  // Two siblings of the same name, the first of which goes to sleep. A path through "a" has to
  // pass it by and go on in the second.
  SceneObject &hidden = SceneObject::Create("a", &root), &a = SceneObject::Create("a", &root);
  SceneObject& deep = SceneObject::Create("deep", &a);
  SceneObject::Create("deep", &hidden).Add<Tracer>();
  deep.Add<Tracer>();
  hidden.SetActive(false);

  EXPECT_EQ(world.Find("deep"), &deep);
  EXPECT_EQ(world.Find("root/a/deep"), &deep);
  EXPECT_EQ(world.Find("/root"), &root);
  EXPECT_EQ(world.Find("a/deep"), nullptr); // a path begins at the top
  EXPECT_EQ(world.GetAll<Shouter>(), std::vector<Shouter*>{deep.Get<Tracer>()});
  EXPECT_EQ(world.GetAll<Shouter>(true).size(), 2u);
  Destroy(&root);
  EXPECT_EQ(world.Find("deep"), nullptr);
  EXPECT_TRUE(world.GetAll<Shouter>(true).empty());
}

TEST(SceneObject, MovesWithItsParentAndKeepsWhatIsAsked) {
  World world;
  SceneObject &parent = SceneObject::Create("p"), &child = SceneObject::Create("c");
  parent.SetLocalPosition({10, 0, 0});
  parent.SetLocalEulerAngles({0, 90, 0});
  parent.SetLocalScale({2, 2, 2});
  child.SetLocalPosition({0, 0, 1});

  // Keeps the local numbers: one metre ahead becomes two to the right by the parent's turn and
  // scale, so x is 10 + 2 = 12. The calls without this argument keep the place in the world and
  // work out the local numbers anew.
  child.SetParent(&parent, KeepPlacement::Local);
  EXPECT_NEAR(child.Position().x, 12, 1e-5); // forward turned by 90 degrees about y is right
  child.SetParent(nullptr);
  EXPECT_NEAR(child.Position().x, 12, 1e-5);
  EXPECT_NEAR(child.LocalScale().x, 2, 1e-5);
  child.SetParent(&parent);
  EXPECT_NEAR(child.LocalPosition().z, 1, 1e-5);
  parent.SetLocalPosition({0, 5, 0});
  EXPECT_NEAR(child.Position().y, 5, 1e-5);
  EXPECT_EQ(parent.LocalEulerAngles(), Vector3(0, 90, 0));

  LogCapture log;
  // A parent can't go below its own child. The call is refused with a message and leaves the
  // parent a root.
  parent.SetParent(&child);
  EXPECT_EQ(parent.Parent(), nullptr);
  EXPECT_TRUE(log.Has("below itself"));
}

TEST(Clone, CopiesFieldsAndPointsReferencesToTheCopies) {
  World world;
  auto root = SceneObject::CreateTemplate("page");
  Tracer& top = root->Add<Tracer>();
  SceneObject& outside = SceneObject::Create("outside");
  top.number = 7;
  // One reference into the cloned tree and one out of it: the first has to lead to the copy, the
  // second stays as it is.
  top.places = {root.get(), &outside};
  trace.clear();
  SceneObject& copy = SceneObject::Clone(*root);
  EXPECT_EQ(trace, "pcpe"); // the template sleeps, its copy wakes with its fields set
  EXPECT_EQ(copy.Name(), "page(Clone)");
  Tracer* copied = copy.Get<Tracer>();
  EXPECT_EQ(copied->number, 7);
  EXPECT_EQ(copied->places[0].Get(), &copy);
  EXPECT_EQ(copied->places[1].Get(), &outside);

  // A copy that refers to itself is cloned once more, and the new one has to refer to itself and
  // not to its model.
  copied->friendOfMine = copied;
  Tracer* again = SceneObject::Clone(copy, &outside).Get<Tracer>();
  EXPECT_EQ(again->friendOfMine.Get(), again);
  EXPECT_EQ(again->Object().Parent(), &outside);
}

// A layout of many rows would otherwise run once for each that is added.
TEST(Clone, AsksNoLayoutForPlaces) {
  World world;
  SceneObject& original = SceneObject::Create("row");
  original.Add<Placed>();
  SceneObject& copy = SceneObject::Clone(original);
  EXPECT_EQ(original.Get<Placed>()->resolved + copy.Get<Placed>()->resolved, 0);
}

TEST(World, ChangesScenesWhenTheFrameEnds) {
  Scene::Register("First", [](Scene&) { SceneObject::Create("1").Add<Tracer>(); });
  Scene::Register("Third", [](Scene&) {});
  Scene::Register("Second", [](Scene&) { SceneObject::Create("2").Add<Tracer>(); });
  World world;
  // Outside a frame the scene is there as soon as Load returns.
  EXPECT_EQ(Traced([&] { world.Load("First"); }), "1c1e");

  SceneObject& kept = SceneObject::Create("k");
  kept.KeepAcrossScenes();
  Tracer& waits = kept.Add<Tracer>();
  waits.EndTasks();
  // Disabled and without its own task it writes nothing, but it can still carry the task that
  // waits for the scene.
  waits.SetEnabled(false);
  waits.StartTask(world.LoadAndWait("Second"));
  // Read in pairs: object 1 has its whole first frame, "11", "1f", "1w", "1l", and only then ends
  // with "1d" and "1t". After that the second scene wakes.
  EXPECT_EQ(Traced([&] { world.Frame(); }), "111f1w1l1d1t2c2e");
  EXPECT_EQ(world.ActiveScene().Name(), "Second");
  EXPECT_EQ(world.FindScene("First"), nullptr);
  // An added scene leaves the active one as it is, until the connection below makes each loaded
  // scene the active one.
  world.Load("First", LoadScene::Add);
  EXPECT_EQ(world.ActiveScene().Name(), "Second");
  EXPECT_NE(world.FindScene("First")->FindRoot("1"), nullptr);

  Connection activates = world.onSceneLoaded.Connect({&world, &World::SetActiveScene});
  world.Load("Third", LoadScene::Add);
  EXPECT_EQ(world.ActiveScene().Name(), "Third");
  // The scene of kept objects can't be unloaded, so k is still there.
  world.Unload(world.KeptScene());
  EXPECT_EQ(world.KeptScene().FindRoot("k"), &kept);

  LogCapture log;
  world.Load("Nowhere", LoadScene::Add);
  EXPECT_TRUE(log.Has("Nowhere"));
}
