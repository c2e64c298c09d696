/*
 * Checks how shared instances begin and end, for plain singletons and for components that belong
 * to a scene object, and then the frame updates and the clock's scale. The helper singletons note
 * their deletion in one string, throw, or make another singleton while ending. Component tests
 * need an engine::World, because updates and delayed destruction happen in its frames.
 */
#include "core/objects/ResumableTaskRunner.h"
#include "core/objects/Singleton.h"
#include "core/objects/TimeScale.h"
#include "core/objects/UpdateManager.h"
#include "engine/base/Statics.h"
#include "engine/device/Clock.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"

using engine::SceneObject;

namespace {

std::string deleted;

struct Store : Singleton<Store> {
  void OnSDelete() override { deleted += "s"; }
};
struct Cache : Singleton<Cache> {
  void OnSDelete() override {
    deleted += "c";
    throw std::runtime_error("no disk");
  }
};

// Needs the store once more on its way out.
struct Archive : Singleton<Archive> {
  void OnSDelete() override { Store::Create(); }
};

class Manager : public ComponentSingleton<Manager> {
  COMPONENT(Manager, ComponentSingleton<Manager>)
};

struct Counter : engine::Tracked, IUpdatable {
  void _Update() override {
    count++;
    if (action) action();
  }
  int count = 0;
  std::function<void()> action;
};

} // namespace

// The store is made twice, once before and once after the cache, yet "sc" holds a single s, and
// holds it first. The cache's exception ends up in the log and doesn't leave DeleteAll.
TEST(Singleton, IsDeletedWithAllOthersOnce) {
  Store::Create();
  Cache::Create();
  Store::Delete();
  Store::Create();
  deleted.clear();
  engine::LogCapture log;
  SingletonBase::DeleteAll();
  EXPECT_EQ(deleted, "sc");
  EXPECT_FALSE(Store::isValid());
  EXPECT_FALSE(Cache::isValid());
  EXPECT_TRUE(log.Has("no disk"));
  EXPECT_THROW(Store::instance()->OnSCreate(), engine::NullReference);
}

TEST(Singleton, MadeWhileAnotherEndsGoesToo) {
  Store::Create();
  Archive::Create();
  SingletonBase::DeleteAll();
  EXPECT_FALSE(Store::isValid());
}

// Destroy takes effect when the frame ends, so the third manager arrives while the first still
// counts. Afterwards the second and third live on without becoming the instance, and deleting the
// second must not unset the later one.
TEST(ComponentSingleton, TheFirstOneIsTheInstanceAndNobodyTakesOver) {
  engine::World world;
  Manager& first = SceneObject::Create("a").Add<Manager>();
  Manager& second = SceneObject::Create("b").Add<Manager>();
  engine::Destroy(&first);
  SceneObject::Create("c").Add<Manager>();
  EXPECT_EQ(Manager::instance().Get(), &first); // valid until the frame ends
  world.Frame();
  EXPECT_FALSE(Manager::isValid());
  Manager& later = SceneObject::Create("d").Add<Manager>();
  second.DeleteThis();
  EXPECT_EQ(Manager::instance().Get(), &later);
}

TEST(UpdateManager, CallsInOrderAndSurvivesChangesDuringThePass) {
  engine::World world;
  UpdateManager& manager = SceneObject::Create("resident").Add<UpdateManager>();
  Counter a, b, c;
  // Changes the list while it is being walked: b is still due in this pass and must be left out,
  // and c has to wait for the next one.
  a.action = [&] {
    manager.Remove(&b);
    manager.Add(&c);
  };
  manager.Add(&a);
  manager.Add(&b);
  world.Frame();
  EXPECT_EQ(b.count, 0);
  EXPECT_EQ(c.count, 0);
  a.action = nullptr;
  world.Frame();
  EXPECT_EQ(a.count, 2);
  EXPECT_EQ(c.count, 1);

  { // one that ends without a word
    Counter gone;
    manager.Add(&gone);
  }
  world.Frame();
  EXPECT_EQ(c.count, 2);
}

// The first argument ranks the requests: 5 with a scale of 0.5 beats 3 with a scale of 2.
TEST(TimeScale, IsThatOfTheHighestRequest) {
  TimeScale::Change(5, 0.5f);
  TimeScale::Change(3, 2);
  EXPECT_EQ(engine::Clock::Current().TimeScale(), 0.5f);
  TimeScale::Restore(5);
  EXPECT_EQ(engine::Clock::Current().TimeScale(), 2);
  engine::ClearStatics();
  EXPECT_EQ(engine::Clock::Current().TimeScale(), 1);
}
