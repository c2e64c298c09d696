/*
 * Runs a Store against simulated payments and collects what its callbacks say as words in told.
 * Initialize and Buy only ask for something; the answers come when Told lets the clock pass and
 * runs a frame of the world. A purchase stays open, even for another Store, until Confirm gets its
 * transactionId, which the tests take from last.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/device/Store.h"
#include "engine/device/StoreReceipt.h"
#include "engine/files/Folders.h"
#include "engine/objects/World.h"

namespace {

struct StoreTest : testing::Test {
  StoreTest() { engine::KeepFilesBelow(testing::TempDir() + "store_test"); }
  ~StoreTest() override { engine::KeepFilesBelow(""); }

  void Initialize(engine::Store& store, const std::vector<std::string>& ids) {
    store.Initialize(
        ids, {.onInitialized = {&world, [this] { told += "ready "; }},
              .onInitializeFailed = {&world, [this](engine::StoreSetupFailure) { told += "no shop "; }},
              .onPurchase = {&world,
                             [this](const engine::StoreProduct& bought) {
                               told += "bought " + bought.id + " ";
                               last = bought;
                             }},
              .onPurchaseFailed = {&world,
                                   [this](const auto& product, engine::StoreFailure reason) {
                                     told += product.id + " " + std::string(EnumName(reason)) + " ";
                                   }},
              .onDeferredPurchase = {&world, [this](const auto& product) { told += "awaited " + product.id + " "; }}});
  }
  // Runs one frame and hands over the words, leaving told empty for the next call. It must also be
  // empty before the frame: a callback called straight from Buy or Initialize would be noticed
  // here.
  std::string Told(double seconds = 0) {
    EXPECT_EQ(told, "") << "notices wait for the next frame";
    clock.Pass(seconds);
    world.Frame();
    return std::exchange(told, "");
  }

  // Members are made in this order and destroyed in reverse, so the clock is there before the
  // world and outlives it.
  engine::ManualClock clock;
  engine::World world;
  std::string told;
  engine::StoreProduct last;
};

TEST_F(StoreTest, DeliversAPurchaseUntilItIsConfirmed) {
  {
    engine::Store store;
    Initialize(store, {"gem", "gem", "pass"});
    EXPECT_EQ(Told(), "ready ");
    EXPECT_EQ(store.Find("gem")->price, 120);
    store.Buy("gem");
    EXPECT_EQ(Told(), "bought gem ");
    store.Buy("gem");
    EXPECT_EQ(Told(), "gem ExistingPurchasePending ") << "the first one isn't confirmed";
    store.Buy("nothing");
    EXPECT_EQ(Told(), "nothing ProductUnavailable ");
  }
  engine::Store store; // in the next run
  Initialize(store, {"gem"});
  EXPECT_EQ(Told(), "ready bought gem ");
  store.Confirm(last.transactionId);
  Initialize(store, {"gem"});
  EXPECT_EQ(Told(), "ready ");
  Initialize(store, {});
  // An empty list of ids counts as a failed setup.
  EXPECT_EQ(Told(), "no shop ");
}

TEST_F(StoreTest, AnswersAsOrdered) {
  engine::Store store;
  // Each Buy takes the next answer in this order: cancelled, late and told twice, deferred,
  // forged.
  store.payments = {.key = "secret",
                    .products = {{"gem", 490}},
                    .answers = {{.failure = engine::StoreFailure::UserCancelled},
                                {.late = 5, .times = 2, .ahead = -60},
                                {.deferred = 10},
                                {.forged = true}},
                    .setupFailure = {}};
  Initialize(store, {"gem", "pass"});
  EXPECT_EQ(Told(), "ready ");
  EXPECT_FALSE(store.Find("pass")) << "it isn't sold";
  store.Buy("gem");
  EXPECT_EQ(Told(), "gem UserCancelled ");

  store.Buy("gem");
  EXPECT_EQ(Told(), "");
  EXPECT_EQ(Told(5), "bought gem ");
  // times is 2, so the same purchase comes once more in the next frame, without further waiting.
  EXPECT_EQ(Told(), "bought gem ");
  EXPECT_EQ(Told(), "");
  EXPECT_TRUE(engine::IsSignedBy("secret", engine::ReadReceipt(last.receipt)));
  store.Confirm(last.transactionId);

  store.Buy("gem");
  EXPECT_EQ(Told(), "awaited gem ");
  Initialize(store, {"gem"});
  EXPECT_EQ(Told(), "ready ") << "it isn't paid yet";
  EXPECT_EQ(Told(10), "bought gem ");
  store.Confirm(last.transactionId);

  store.Buy("gem");
  EXPECT_EQ(Told(), "bought gem ");
  // A forged purchase is delivered like a real one; only the signature of its receipt gives it
  // away.
  EXPECT_FALSE(engine::IsSignedBy("secret", engine::ReadReceipt(last.receipt)));
  store.Confirm(last.transactionId);
}

} // namespace
