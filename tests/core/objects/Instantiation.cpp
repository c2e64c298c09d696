#include <gtest/gtest.h>

#include "core/objects/InactiveObject.h"
#include "core/objects/InstantiateManager.h"
#include "core/objects/TemplateLinker.h"
#include "engine/base/Hold.h"
#include "engine/objects/World.h"

namespace {

using engine::SceneObject;

class InstantiationTest : public testing::Test {
 protected:
  ~InstantiationTest() override { InactiveObject::Delete(); }

  void Request(engine::Ref<engine::Tracked> master, float weight = -1, SceneObject* of = nullptr) {
    InstantiateManager::Request(master, of ? of : original.get(), {this->owner, [this] { made++; }}, nullptr, -1,
                                weight);
  }
  int MadeInNextFrame() {
    made = 0;
    world.Frame();
    return made;
  }

  engine::World world;
  SceneObject* owner = &SceneObject::Create("owner");
  std::unique_ptr<SceneObject> original = SceneObject::CreateTemplate("original");
  InstantiateManager& manager = SceneObject::Create("manager").Add<InstantiateManager>();
  int made = 0;
};

TEST_F(InstantiationTest, EachFrameMakesWhatWeighsOne) {
  const struct {
    std::vector<float> weights;
    std::vector<int> made;
  } cases[] = {
      {{-1, -1, -1}, {2, 1}}, {{0.3f, 0.3f, 0.3f, 0.3f}, {3, 1}}, {{0.5f, 1}, {1, 1}},
      {{0.5f, 0.5f, 0}, {3}}, {{5, 0.5f, 5}, {1, 1, 1}}, // too heavy ones have a frame for themselves
  };
  for (const auto& [weights, expected] : cases) {
    made = 0;
    for (float weight : weights) Request(owner, weight);
    EXPECT_EQ(made, 0);
    for (int count : expected) EXPECT_EQ(MadeInNextFrame(), count) << testing::PrintToString(weights);
    EXPECT_FALSE(manager.isRequesting());
  }
}

TEST_F(InstantiationTest, DropsWhatNobodyWantsAnyMore) {
  SceneObject& leaving = SceneObject::Create("leaving");
  const auto other = SceneObject::CreateTemplate("other");
  Request(&leaving);
  Request(owner);
  Request(owner, -1, other.get());
  Request(owner);
  EXPECT_EQ(manager.Cancel(owner, other.get()), 1);
  EXPECT_EQ(manager.Cancel(nullptr), 0);
  engine::DestroyNow(&leaving);
  EXPECT_EQ(MadeInNextFrame(), 1);
  EXPECT_EQ(manager.Cancel(owner), 1);
  EXPECT_FALSE(manager.isRequesting());

  // One request within another's answer: each sees its own copy.
  const engine::Callback<void()> outer(owner, [this] {
    const auto mine = InstantiateManager::current;
    Request(owner);
    InstantiateManager::Request(owner, original.get(), {owner, [this] { made++; }}, nullptr, -1, -1, true);
    EXPECT_EQ(InstantiateManager::current, mine);
  });
  InstantiateManager::Request(owner, original.get(), outer, nullptr, -1, -1, true);
  EXPECT_FALSE(InstantiateManager::current);
}

TEST_F(InstantiationTest, ADroppedRequestMayAskForMore) {
  SceneObject& leaving = SceneObject::Create("leaving");
  for (int i = 0; i < 3; i++) {
    const engine::Hold hold([this] { Request(owner); });
    InstantiateManager::Request(&leaving, original.get(), {owner, [hold] {}});
  }
  EXPECT_EQ(manager.Cancel(&leaving), 3);
  EXPECT_EQ(MadeInNextFrame() + MadeInNextFrame(), 3);
}

TEST_F(InstantiationTest, ALinkerHasOneCopy) {
  world.Frame();
  SceneObject& home = SceneObject::Create("home");
  home.SetLayer(5);
  home.SetActive(false);
  auto& linker = home.Add<TemplateLinker>();
  linker.template_ = original.get();
  linker.keepInactive = linker.needSetLayer = true;
  home.SetActive(true);
  EXPECT_TRUE(manager.isRequesting());
  SceneObject* copy = linker.instantiatedObject();
  EXPECT_FALSE(manager.isRequesting());
  EXPECT_EQ(copy->Parent(), &InactiveObject::sceneObject());
  EXPECT_FALSE(copy->IsActive());
  EXPECT_EQ(copy->Layer(), 5);

  copy->SetLocalPosition({1, 2, 3});
  home.SetPosition({10, 0, 0});
  EXPECT_EQ(linker.ActivateInstantiatedObject(), copy);
  EXPECT_EQ(copy->Parent(), &home);
  EXPECT_TRUE(copy->IsActive());
  InactiveObject::Inactivate(linker);
  EXPECT_EQ(home.Position(), engine::Vector3(10, 0, 0));
  EXPECT_FALSE(home.IsActive());
}

} // namespace
