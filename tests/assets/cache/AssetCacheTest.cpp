/*
 * Drives an asset cache by hand: the tests add texts and bundles, step a clock of their own where
 * the cache has to work, and count what is left. Entries live by reference counts, shared between
 * the cache, a bundle and the `Var` handles a test keeps, so the handles still alive at a line
 * decide the number expected there. A text is added with size 1 and a bundle with size 10, and the
 * size limit is measured against the sum.
 */
#include <gtest/gtest.h>

#include "assets/ISingletonAsset.h"
#include "assets/cache/AssetCache.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/TextAsset.h"
#include "engine/base/Hold.h"
#include "engine/device/ManualClock.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/objects/SceneObject.h"
#include "tests/LogCapture.h"

namespace {

class RulesForTests : public engine::Asset, public ISingletonAsset {
 public:
  static inline RulesForTests* instance = nullptr;
  void _SetInstance() override { instance = this; }
  // Clears the pointer only for its present owner, so an older object that ends late can't wipe
  // out a newer one.
  void _ClearInstance() override {
    if (instance == this) instance = nullptr;
  }
};

class AssetCacheTest : public testing::Test {
 protected:
  BundleObject::Var AddBundle(int number) {
    return cache.AddBundle(AsciiString(number), AssetBundle::Open("test", SharedBytes(AssetBundleWriter().Write())),
                           10);
  }
  AssetObject::Var AddText(int number, BundleObject* bundle = nullptr) {
    return cache.AddAsset({"xor/one/text", number}, std::make_shared<TextAsset>(SharedBytes()), {}, bundle, 1);
  }
  void Frames(int count) {
    for (int i = 0; i < count; i++) {
      clock.Step(0.1);
      cache.OnFrame();
    }
  }
  int Texts() const { return cache.assets().list.Count(); }
  int Bundles() const { return cache.bundles().list.Count(); }

  // Clock and log stand before the cache, so they are built first and outlive it.
  engine::ManualClock clock;
  engine::LogCapture log;
  AssetCache cache;
};

TEST_F(AssetCacheTest, LetsGoOfTheOldestWhenItIsFull) {
  cache.assetCacheLimitCount = 2;
  cache.bundleCacheLimitCount = 1;
  for (int i = 0; i < 5; i++) AddText(i);
  for (int i = 0; i < 3; i++) AddBundle(i);
  // Asking for a text makes it young again: 0 survives the cut to two although it was added first.
  cache.GetAsset<TextAsset>({"xor/one/text", 0});
  const AssetObject::Var held = cache.GetAsset<TextAsset>({"xor/one/text", 1});
  Frames(1);
  // One frame lets one entry go: 5 texts and 3 bundles make 8, and 7 remain.
  EXPECT_EQ(Texts() + Bundles(), 7);
  Frames(20);
  EXPECT_EQ(Texts(), 2);
  EXPECT_EQ(Bundles(), 1);
  EXPECT_TRUE(cache.GetAsset<TextAsset>({"xor/one/text", 0}));
  EXPECT_TRUE(cache.GetBundle(AsciiString(2)));

  // 2 texts and 1 bundle take 12. A text goes first, leaving 11, then the bundle, leaving 1. Had
  // the bundle gone first, the remaining 2 would have fitted and both texts stayed.
  cache.cacheLimitSize = 5; // assets and bundles go in turn
  Frames(20);
  EXPECT_EQ(Bundles(), 0);
  EXPECT_EQ(Texts(), 1);
  EXPECT_EQ(cache.cachedSize(), 1);
  // Zero means no limit: 490 new texts join the one left, and four frames take none.
  cache.assetCacheLimitCount = cache.bundleCacheLimitCount = 0;
  cache.cacheLimitSize = 0;
  for (int i = 10; i < 500; i++) AddText(i);
  Frames(4);
  EXPECT_EQ(Texts(), 491);

  // A gibibyte of textures presses on the cache even without limits: twenty frames take 10 of the
  // 491 texts.
  const engine::ScopedValue pictures(engine::DrawStatistics::textureBytes, int64_t{1} << 30);
  Frames(20);
  EXPECT_EQ(Texts(), 481) << "whatever their files take";
}

TEST_F(AssetCacheTest, AClearTakesBundlesAndThenTheirAssets) {
  BundleObject::Var bundle = AddBundle(1);
  AddText(1, bundle.obj());
  AddText(2);
  const AssetObject::Var held = AddText(3, bundle.obj());
  // The cache, the bundle and `held`.
  EXPECT_EQ(held->GetRefCount(), 3);
  cache.RequestClearCache();
  Frames(1);
  EXPECT_FALSE(cache.isRequestingClearCache());
  EXPECT_TRUE(log.Has("nobody gave back 1")); // no load holds it
  // Text 2 went, as the cache alone had it; 1 and 3 still belong to their bundle.
  EXPECT_EQ(Texts(), 2);
  // Now the bundle can go, and text 1 with it in the same frame. Text 3 stays for `held`.
  bundle.Release();
  cache.RequestClearCache();
  Frames(1);
  EXPECT_EQ(Texts(), 1);
  EXPECT_EQ(Bundles(), 0);
  EXPECT_EQ(held->GetRefCount(), 2);
}

TEST_F(AssetCacheTest, OneNameMayHoldSeveralKinds) {
  const AssetPath path("xor/one/ui/button");
  const auto add = [&](std::shared_ptr<engine::Object> object) {
    cache.AddAsset(path, std::move(object), {}, nullptr, 1);
  };
  add(std::make_shared<TextAsset>(SharedBytes()));
  add(engine::SceneObject::CreateTemplate("button"));
  add(nullptr);
  // Null was not taken in.
  EXPECT_EQ(Texts(), 2);
  EXPECT_TRUE(cache.GetAsset<TextAsset>(path));

  // Somebody destroyed it: it has to be loaded again.
  AssetObject::Var button = cache.GetAsset<engine::SceneObject>(path);
  engine::DestroyNow(button->obj.get());
  EXPECT_FALSE(cache.GetAsset<engine::SceneObject>(path));
  // The failed lookup also threw the dead entry out, which leaves `button` as its last holder.
  EXPECT_EQ(button->GetRefCount(), 1);
  button.Release();
  EXPECT_EQ(cache.cachedSize(), 1);

  // A second bundle of one name is its holder's alone.
  const BundleObject::Var first = AddBundle(1), second = AddBundle(1);
  EXPECT_EQ(first->GetRefCount(), 2);
  EXPECT_EQ(second->GetRefCount(), 1);
}

TEST_F(AssetCacheTest, NamesTheOneInstance) {
  const AssetPath path("xor/one/settings/rules");
  AssetObject::Var held = cache.AddAsset(path, std::make_shared<RulesForTests>(), {}, nullptr, 1);
  EXPECT_EQ(RulesForTests::instance, held->obj.get());
  cache.Dispose();
  EXPECT_EQ(RulesForTests::instance, nullptr);

  AssetCache next;
  next.AddAsset(path, std::make_shared<RulesForTests>(), {}, nullptr, 1);
  // The disposed cache's object is let go after its successor has been named.
  held.Release();
  EXPECT_NE(RulesForTests::instance, nullptr);
  EXPECT_EQ(cache.cachedSize() + next.cachedSize(), 1);
  next.Dispose();
}

} // namespace
