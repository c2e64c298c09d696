#include "core/objects/ObjectPool.h"
#include "core/objects/SceneObjectPool.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"

using engine::Ref;
using engine::SceneObject;

namespace {

struct Request : PoolableObject<Request> {
  void OnPool() override { text.clear(); }
  std::string text;
};

struct Packet : RefCountPoolableObject<Packet> {};

class Spark : public engine::Component, public IPoolableSceneObject {
 public:
  void OnPool() override {
    pooled++;
    if (fails) throw std::runtime_error("burnt");
  }
  int pooled = 0;
  bool fails = false;
  COMPONENT(Spark, Component)
};

class SparkLoader : public engine::Component, public IWorksForUser {
 public:
  void OnUseEnded() override { ended++; }
  int ended = 0;
  COMPONENT(SparkLoader, Component)
};

} // namespace

TEST(ObjectPool, HandsOutTheLastReturnedUnderANewIdentity) {
  Request *a = Request::Get(), *b = Request::Get(), *first = a, *second = b;
  a->text = "x";
  Ref<Request> old = a;
  Request::Release(a);
  Request::Release(b);
  EXPECT_EQ(a, nullptr);
  EXPECT_FALSE(old);

  EXPECT_EQ(Request::Get(), second);
  Request* again = Request::Get();
  EXPECT_EQ(again, first);
  EXPECT_EQ(again->text, "");
  EXPECT_FALSE(old);
  EXPECT_EQ(Request::GetInfo().useCount, 2);

  Request* twice = again;
  Request::Release(again);
  engine::LogCapture log;
  Request::Release(twice);
  EXPECT_TRUE(log.Has("returned twice"));
  Request::Release(second);
  ObjectPoolBase::DeleteAllPools();
  EXPECT_EQ(Request::GetInfo().poolCount, 0);
}

TEST(ObjectPool, CountedObjectsReturnWithTheirLastReference) {
  Packet* packet = Packet::Get();
  packet->IncRefCount();
  Packet* other = packet;
  Packet::Release(other);
  EXPECT_EQ(Packet::GetInfo().poolCount, 0);
  {
    Packet::Var var(packet), copy = var;
    EXPECT_EQ(packet->GetRefCount(), 3);
    var.Set(var.obj());
    EXPECT_EQ(packet->GetRefCount(), 3);
  }
  Packet* twice = packet;
  Packet::Release(packet);
  EXPECT_EQ(Packet::GetInfo().poolCount, 1);
  {
    engine::LogCapture log;
    Packet::Release(twice);
    EXPECT_TRUE(log.Has("returned twice"));
  }

  Packet::Var made;
  made.Create();
  EXPECT_EQ(made->GetRefCount(), 1);
  made.Release();
  ObjectPoolBase::DeleteAllPools();
}

TEST(SceneObjectPool, PutsItsObjectsToSleepAndWakesThem) {
  engine::World world;
  auto original = SceneObject::CreateTemplate("spark");
  original->Add<Spark>();
  SceneObject &owner = SceneObject::Create("owner"), &parent = SceneObject::Create("parent");

  SceneObjectPool<Spark>::Preload(&owner, original.get(), 2);
  EXPECT_EQ(SceneObjectPool<Spark>::GetInfo().poolCount, 2);
  Pooled<Spark> spark = SceneObjectPool<Spark>::Get(&owner, original.get(), &parent), same = spark;
  EXPECT_TRUE(spark->Object().IsActive());
  EXPECT_EQ(spark->Object().Parent(), &parent);
  SceneObjectPool<Spark>::Release(spark);
  SceneObjectPool<Spark>::Release(same); // returned twice: once is enough
  EXPECT_EQ(SceneObjectPool<Spark>::GetInfo().poolCount, 2);

  Pooled<Spark> dies = SceneObjectPool<Spark>::Get(&owner, original.get());
  engine::DestroyNow(&dies->Object());
  SceneObjectPool<Spark>::Release(dies);
  original.reset();
  EXPECT_TRUE(SceneObjectPool<Spark>::Get(&owner, original.get()));
  EXPECT_FALSE(SceneObjectPool<Spark>::Get(&owner, original.get()));
  SceneObjectPoolBase::DeleteAllPools();
}

TEST(SceneObjectPool, NothingOfTheLastUserReachesTheNext) {
  engine::World world;
  auto original = SceneObject::CreateTemplate("spark");
  original->Add<Spark>();
  SceneObject::Create("loader", original.get()).Add<SparkLoader>();
  SceneObject& owner = SceneObject::Create("owner");

  Pooled<Spark> first = SceneObjectPool<Spark>::Get(&owner, original.get()), kept = first;
  Spark& object = *first;
  object.fails = true;
  engine::LogCapture log;
  SceneObjectPool<Spark>::Release(first);
  EXPECT_TRUE(log.Has("burnt"));
  EXPECT_FALSE(object.Object().IsActive()); // all the same
  EXPECT_EQ(object.Object().GetBelow<SparkLoader>(true)->ended, 1);

  Pooled<Spark> next = SceneObjectPool<Spark>::Get(&owner, original.get());
  EXPECT_EQ(next.Get(), &object);
  EXPECT_FALSE(kept);
  SceneObjectPool<Spark>::Release(kept);
  EXPECT_TRUE(next);

  SceneObjectPool<Spark>::Release(next);
  engine::Destroy(&object.Object());
  EXPECT_NE(SceneObjectPool<Spark>::Get(&owner, original.get()).Get(), &object); // it ends with the frame
  SceneObjectPoolBase::DeleteAllPools();
}
