#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/device/Store.h"
#include "engine/files/Folders.h"
#include "engine/objects/World.h"

namespace {

struct StoreTest : testing::Test {
  StoreTest() { engine::KeepFilesBelow(testing::TempDir() + "store_test"); }
  ~StoreTest() override { engine::KeepFilesBelow(""); }

  void Initialize(engine::Store& store, const std::vector<std::string>& ids) {
    store.Initialize(ids, {.onInitialized = {&world, [this] { told += "ready "; }},
                           .onInitializeFailed = {&world, [this](engine::StoreSetupFailure) { told += "no shop "; }},
                           .onPurchase = {&world, [this](const auto& bought) { told += "bought " + bought.id + " "; }},
                           .onPurchaseFailed = {&world, [this](const auto& product, engine::StoreFailure reason) {
                                                  told += product.id + " failed " + std::to_string(int(reason)) + " ";
                                                }}});
  }
  std::string Told() {
    EXPECT_EQ(told, "") << "notices wait for the next frame";
    world.Frame();
    return std::exchange(told, "");
  }

  engine::ManualClock clock;
  engine::World world;
  std::string told;
};

} // namespace

TEST_F(StoreTest, DeliversAPurchaseUntilItIsConfirmed) {
  {
    engine::Store store;
    Initialize(store, {"gem", "gem", "pass"});
    EXPECT_EQ(Told(), "ready ");
    EXPECT_EQ(store.Find("gem")->price, 120);
    store.Buy("gem");
    EXPECT_EQ(Told(), "bought gem ");
    EXPECT_NE(store.Find("gem")->receipt.find("purchaseState"), std::string::npos);
    store.Buy("gem");
    EXPECT_EQ(Told(), "gem failed 1 ") << "the first one isn't confirmed";
    store.failures = {engine::StoreFailure::UserCancelled};
    store.Buy("pass");
    store.Buy("nothing");
    EXPECT_EQ(Told(), "pass failed 4 nothing failed 2 ");
  }
  engine::Store store; // in the next run
  Initialize(store, {"gem"});
  EXPECT_EQ(Told(), "ready bought gem ");
  store.Confirm("gem");
  Initialize(store, {"gem"});
  EXPECT_EQ(Told(), "ready ");
  Initialize(store, {});
  EXPECT_EQ(Told(), "no shop ");
}
