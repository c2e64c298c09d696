#include "engine/web/WebRequest.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/GameManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "settings/OutGameSettings.h"
#include "tests/app/GameDesk.h"
#include "ui/effects/Transitions.h"

namespace {

struct PageManagerTest : GameDesk {
  PageManagerTest() : GameDesk({"HomeTop", "Shelf"}) {
    engine::SceneObject& managers = engine::SceneObject::Create("Managers");
    managers.Add<GameManager>();
    managers.Add<PurchaseShopManager>();
    managers.Add<RecaptureBattleManager>();
    container->scenes.push_back({.name = "Header", .contextName = "Header"});
    Login();
    ForgetSent();
  }
  void Define(const char* scene, PageData page) {
    page.guid = {++lastGuid, 7};
    std::ranges::find(container->scenes, scene, &PageSceneData::name)->pages.push_back(std::move(page));
  }
  int lastGuid = 0;
};

TEST_F(PageManagerTest, OpensTheShopOnceTheServerHasAnswered) {
  for (const char* page : {"PurchaseShopTop", "PurchaseShopAgeVerification"}) {
    Define("Header", {.name = page, .className = "BlankPage"});
  }
  std::string log;
  const auto open = [&] {
    pages->OpenPurchaseShop({pages, [&] { log += "open "; }},
                            {pages, [&](int64_t code) { log += std::to_string(code) + " "; }});
  };
  open();
  EXPECT_EQ(Open(pages->headerContext) + log, "");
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

// The dialog that asks for a review leads to the contact page as well, also when nobody answers there.
TEST_F(PageManagerTest, APlayerMayWriteInPlaceOfAReview) {
  auto& settings = engine::SceneObject::Create("Settings").Add<OutGameSettings>();
  settings.contact = {.isWebView = true, .url = "http://127.0.0.1:1/contact", .title = "Contact"};
  Define("System", {.name = "SystemBrowser", .className = "BlankPage"});
  Define("System", {.name = "CommonAppReview",
                    .className = "CommonAppReviewPopup",
                    .transitions = {{"OpenRequest", container->scenes[1].pages.back().guid, {}}}});
  pages->OpenAppReview("", {});
  Settle();
  pages->systemContext->SendEvent("Request");
  for (int i = 0; i < 200 && System() == "CommonAppReview"; i++) {
    Settle(1);
    engine::WebRequest::Rest(0.005);
  }
  Settle();
  const PageBase& browser = *pages->systemContext->TopPage();
  EXPECT_EQ(browser.hierarchyData->name, "SystemBrowser");
  EXPECT_EQ(browser.initEvent()->objects.datas.at(1).Get<std::string>(), settings.contact.url);
}

// Until somebody has explained the event to the player.
TEST_F(PageManagerTest, TheWayIntoRecaptureBattlesIsSpecial) {
  engine::SceneObject::Create("Transitions").Add<Transitions>();
  Receive(
      R"("event_top_cache":[{"modify":[{"event_topid":3,"recapture_battle":[{}],"sub_tutorials":[{"eventid":30}]}]}])");
  auto& context = *pages->normalContext;
  const PageSceneData town{.name = "Home"}, event{.name = "RecaptureBattle"};
  const PageData page;
  PageHierarchy::Data before;
  before.sceneData = &town;
  const auto typeOf = [&](const PageSceneData& next) {
    Transitions::OnBeforeFadeOut(context, &before, &next, &page);
    return context.TakeFadeType();
  };
  EXPECT_EQ(typeOf(event), 0) << "nobody knows of the event";
  RecaptureBattleManager::instance()->UpdateCache();
  EXPECT_EQ(typeOf(town), 0);
  EXPECT_EQ(typeOf(event), int(TransitionType::RecaptureBattle));
  Receive(R"("user_event":[{"modify":[{"eventid":30}]}])");
  EXPECT_EQ(typeOf(event), 0);
}

} // namespace
