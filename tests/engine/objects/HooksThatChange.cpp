/*
 * Checks that hooks may change the very scene that is calling them: destroy, move, add, load or
 * throw. The first tests give an Actor something to do in one hook and look at what is left. The
 * last one tries each action of a table in each hook of Teller, and compares how many components
 * were created with how many were torn down. Many tests end with one more frame, which would
 * stumble over leftovers in the world's lists.
 */
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>

#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"

using namespace engine;

namespace {

// Does what a test asks in its hooks, and counts the frames that it sees.
class Actor : public Component {
 public:
  void OnObjectEnabled() override { Do(enabled); }
  void OnFrame() override { frames++; }
  void OnTeardown() override { Do(tornDown); }

  std::function<void()> enabled, tornDown;
  int frames = 0;

  COMPONENT(Actor, Component)

 private:
  static void Do(const std::function<void()>& action) {
    if (action) action();
  }
};

// Count has to stay last: the test of all hooks runs over the numbers below it.
enum class Hook {
  Created,
  Enabled,
  FirstFrame,
  PhysicsStep,
  Frame,
  LateFrame,
  Disabled,
  Teardown,
  Parent,
  Task,
  Count
};

// Tells each of its hooks to the test, and that it is still there behind it.
class Teller : public Component {
 public:
  // Static, because scenes and clones make Tellers that no test could set up one by one. Tell
  // calls it without a check, so it has to be set as long as a Teller lives.
  static inline std::function<void(Teller&, Hook)> told;

  void OnCreated() override {
    // The task starts before the test is told, since an action that throws ends this hook at once.
    StartTask(TellEachFrame());
    Tell(Hook::Created);
  }
  void OnObjectEnabled() override { Tell(Hook::Enabled); }
  void OnFirstFrame() override { Tell(Hook::FirstFrame); }
  void OnPhysicsStep() override { Tell(Hook::PhysicsStep); }
  void OnFrame() override { Tell(Hook::Frame); }
  void OnLateFrame() override { Tell(Hook::LateFrame); }
  void OnObjectDisabled() override { Tell(Hook::Disabled); }
  void OnTeardown() override { Tell(Hook::Teardown); }
  void OnParentChanged() override { Tell(Hook::Parent); }

  COMPONENT(Teller, Component)

 private:
  Task<> TellEachFrame() {
    while (true) {
      co_await NextFrame();
      Tell(Hook::Task);
    }
  }
  void Tell(Hook hook) {
    told(*this, hook);
    // Read after the action, which may have destroyed this component. Its memory has to last until
    // the hook has returned.
    EXPECT_EQ(own_, "a text of its own");
  }

  std::string own_ = "a text of its own";
};

class Unmakeable : public Component {
 public:
  Unmakeable() { throw std::runtime_error("no memory"); }
  COMPONENT(Unmakeable, Component)
};

class HooksThatChange : public testing::Test {
 protected:
  LogCapture log;
  World world;
  SceneObject& object = SceneObject::Create("object");
  SceneObject& other = SceneObject::Create("other");
};

TEST_F(HooksThatChange, RemovingAComponentSkipsNoOther) {
  object.SetActive(false);
  // Added to an inactive object, so no hook runs before its action is set. Waking then calls
  // leaving first, which drops out of the list just being walked.
  Actor &leaving = object.Add<Actor>(), &staying = object.Add<Actor>();
  leaving.enabled = [&] { DestroyNow(&leaving); };
  object.SetActive(true);
  EXPECT_TRUE(staying.IsRunning());

  world.Frame();
  // The class gets its place while staying has already had a frame and before last is added. Both
  // have to be found when they leave.
  FrameHooks::StatePlace(Actor::StaticClass(), 1);
  Actor& last = object.Add<Actor>();
  bool toldLast = false;
  // Destroying itself again in its own teardown may neither call the hook anew nor keep last from
  // getting its own.
  staying.tornDown = [&] { DestroyNow(&staying); };
  last.tornDown = [&] { toldLast = true; };
  DestroyNow(&object);
  EXPECT_TRUE(toldLast);
  world.Frame(); // finds none of them in its lists
}

TEST_F(HooksThatChange, WhatEndsStaysInItsPlaceAndTakesNothingAlong) {
  SceneObject& child = SceneObject::Create("child", &object);
  Actor& actor = object.Add<Actor>();
  Ref<Actor> outside = &other.Add<Actor>();
  // Each of these would save something from the end of object or pull something into it. None may
  // work: the child goes too, and other stays a root without children whose actor gets its one
  // frame.
  actor.tornDown = [&] {
    child.SetParent(&other);
    child.SetSiblingIndex(5);
    other.SetParent(&object);
    object.KeepAcrossScenes();
    SceneObject::Create("late", &object).Add<Actor>();
  };
  DestroyNow(&object);
  world.Frame();
  EXPECT_EQ(other.ChildCount(), 0u);
  EXPECT_EQ(other.Parent(), nullptr);
  EXPECT_EQ(outside->frames, 1);
}

TEST_F(HooksThatChange, WhatWasPutBelowATemplateEndsWithIt) {
  auto sleeping = SceneObject::CreateTemplate("template");
  bool told = false;
  // This actor has been awake already, so it is owed a teardown although it ends below a sleeping
  // template.
  object.Add<Actor>().tornDown = [&] { told = true; };
  object.SetParent(sleeping.get());
  sleeping->SetParent(&other); // its owner holds it
  EXPECT_EQ(sleeping->Parent(), nullptr);
  EXPECT_EQ(sleeping->SiblingIndex(), 0u);
  sleeping.reset();
  EXPECT_TRUE(told);
  world.Frame();
}

TEST_F(HooksThatChange, AComponentThatCantBeMadeLeavesNothingBehind) {
  EXPECT_THROW(object.Add<Unmakeable>(), std::runtime_error);
  EXPECT_TRUE(object.Components().empty());
  world.Frame();
}

// Every action in every hook, in the middle of a scene that goes on and is changed at the end.
TEST(Hooks, MayDoAnything) {
  const std::pair<const char*, void (*)(Teller&)> actions[] = {
      {"destroy itself", [](Teller& teller) { Destroy(&teller); }},
      {"destroy itself at once", [](Teller& teller) { DestroyNow(&teller); }},
      {"destroy its object at once", [](Teller& teller) { DestroyNow(&teller.Object()); }},
      {"destroy the parent at once", [](Teller& teller) { DestroyNow(teller.Object().Parent()); }},
      {"switch its object", [](Teller& teller) { teller.Object().SetActive(!teller.Object().IsActiveSelf()); }},
      {"switch itself", [](Teller& teller) { teller.SetEnabled(!teller.IsEnabled()); }},
      {"add another", [](Teller& teller) { teller.Object().Add<Teller>(); }},
      {"leave the parent", [](Teller& teller) { teller.Object().SetParent(nullptr); }},
      {"come first", [](Teller& teller) { teller.Object().SetSiblingIndex(0); }},
      {"clone its object", [](Teller& teller) { SceneObject::Clone(teller.Object(), teller.Object().Parent()); }},
      {"survive scenes", [](Teller& teller) { teller.Object().KeepAcrossScenes(); }},
      {"load a scene", [](Teller&) { World::Current().Load("Other"); }},
      {"add a scene", [](Teller&) { World::Current().Load("Other", LoadScene::Add); }},
      {"unload the scene", [](Teller&) { World::Current().Unload(World::Current().ActiveScene()); }},
      {"end its work", [](Teller& teller) { teller.EndWork(); }},
      {"fail", [](Teller&) { throw std::runtime_error("no"); }},
  };
  LogCapture log;
  ManualClock clock;
  auto build = [](Scene&) {
    SceneObject& parent = SceneObject::Create("parent");
    SceneObject& child = SceneObject::Create("child", &parent);
    // Asleep while the Tellers are added, so that all four wake in one walk through the tree.
    // Leaving the parent and coming back calls the Parent hook.
    parent.SetActive(false);
    for (SceneObject* object : {&parent, &child}) {
      object->Add<Teller>();
      object->Add<Teller>();
    }
    parent.SetActive(true);
    child.SetParent(nullptr);
    child.SetParent(&parent);
  };
  Scene::Register("One", build);
  Scene::Register("Other", build);
  for (int hook = 0; hook < int(Hook::Count); hook++) {
    for (const auto& [name, action] : actions) {
      int times = 0, created = 0, tornDown = 0;
      // The action is copied under a new name because a lambda can't portably capture a structured
      // binding before C++20.
      Teller::told = [&, act = action](Teller& teller, Hook now) {
        created += now == Hook::Created;
        tornDown += now == Hook::Teardown;
        // Cloning in the Created hook creates another Teller, which would clone again without end.
        // After ten times the action rests, while times goes on counting.
        if (now == Hook(hook) && times++ < 10) act(teller);
      };
      {
        // The world ends with this block, so that everything still alive is torn down before the
        // counts are compared.
        World world;
        world.Load("One");
        for (int i = 0; i < 3; i++) {
          // One fixed step for each frame, or no physics step would be due and its hook would
          // never be reached.
          clock.Pass(clock.FixedStep());
          world.Frame();
        }
        world.Load("Other");
        world.Frame();
      }
      EXPECT_EQ(created, tornDown) << name << " in hook " << hook;
      EXPECT_GT(times, 0) << hook;
    }
  }
  // The last function refers to locals of the loop that are gone by now.
  Teller::told = nullptr;
}

} // namespace
