/*
 * Drives the purchase shop manager with prepared server replies. OpenPurchaseShop opens no page
 * and calls nobody back until the reply is there, and max_currency in the reply picks the page of
 * the header context. The other tests cover the countdown of an offer and the list of lineups
 * after a purchase.
 */
#include "game/session/GameManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "tests/app/GameDesk.h"

namespace {

struct PurchaseShopManagerTest : GameDesk {
  PurchaseShopManagerTest() : GameDesk({"HomeTop"}) {
    engine::SceneObject& managers = engine::SceneObject::Create("Managers");
    managers.Add<GameManager>();
    managers.Add<PurchaseShopManager>();
    container->scenes.push_back({.name = "Header", .contextName = "Header"});
    Login();
  }
};

TEST_F(PurchaseShopManagerTest, OpensTheShopOnceTheServerHasAnswered) {
  for (const char* page : {"PurchaseShopTop", "PurchaseShopAgeVerification"}) {
    Define("Header", {.name = page, .className = "BlankPage"});
  }
  std::string log;
  const auto open = [&] {
    PurchaseShopManager::instance()->OpenPurchaseShop(
        {pages, [&] { log += "open "; }}, {pages, [&](int64_t code) { log += std::to_string(code) + " "; }});
  };
  open();
  EXPECT_EQ(Open(pages->headerContext) + log, "");
  // A negative max_currency leads to the age page, 5000 straight to the shop; a refusal calls the
  // second callback with its code, -5.
  Answer("", R"({"monthry_purchase":{"max_currency":-1}})");
  Settle();
  EXPECT_EQ(Open(pages->headerContext), "PurchaseShopAgeVerification");
  open();
  Answer("", R"({"monthry_purchase":{"max_currency":5000}})");
  Settle();
  EXPECT_EQ(pages->headerContext->TopPage()->hierarchyData->name, "PurchaseShopTop");
  open();
  Answer(Warning(-5));
  Settle();
  EXPECT_EQ(log, "open open -5 ");
}

TEST_F(PurchaseShopManagerTest, TheEndOfAnOfferIsToldOnce) {
  PurchaseShopManager& shop = *PurchaseShopManager::instance();
  shop.quorinCityPassData = std::make_shared<PurchaseLineup>();
  shop.quorinCityPassData->remainTime = engine::TimeSpan(std::chrono::seconds(3));
  // 3 seconds less 2 leaves 1; the next 2 pass zero and answer true; after that the end isn't
  // reported again.
  EXPECT_FALSE(shop.UpdateRemainTime(2));
  EXPECT_TRUE(shop.UpdateRemainTime(2));
  EXPECT_FALSE(shop.UpdateRemainTime(2)) << "the server may go on naming it";
}

TEST_F(PurchaseShopManagerTest, WhatIsNoLongerSoldLeavesItsListWithTheReply) {
  PurchaseShopManager& shop = *PurchaseShopManager::instance();
  const auto lineup = std::make_shared<PurchaseLineup>();
  lineup->info.id = 1;
  lineup->info.paypoint_product.emplace_back();
  shop.paypointItemList = {lineup};
  bool isBought = false;
  shop.SendBuy(lineup, {pages, [&](const std::string&, bool) { isBought = true; }}, {});
  // The reply names lineup 1 without a paypoint product, so it is taken out of paypointItemList.
  Answer("", R"({"lineup_info":[{"id":1}]})");
  Settle();
  EXPECT_TRUE(isBought);
  EXPECT_TRUE(shop.paypointItemList.empty());
}

} // namespace
