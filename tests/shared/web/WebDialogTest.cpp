#include "cards/CardManager.h"
#include "core/views/QelWebView.h"
#include "data/tables/TextTables.h"
#include "engine/device/Device.h"
#include "engine/objects/MakeTemplate.h"
#include "game/gacha/GachaManager.h"
#include "game/home/UserManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "records/Login.h"
#include "settings/OutGameSettings.h"
#include "shared/web/CommonBrowser.h"
#include "shared/web/CommonComic.h"
#include "sound/SoundManagerEx.h"
#include "tests/app/GameDesk.h"
#include "tests/data/tables/TableMaker.h"

namespace {

struct WebDialogTest : GameDesk {
  WebDialogTest() : GameDesk({"Home"}) {
    Login();
    Network::ilogin()->gateinData = std::make_shared<proto::GateinReceiveData>();
    Network::ilogin()->gateinData->web_url = "https://game/web/";
  }

  // In the place of a system page.
  template <class T>
  T& Open(std::vector<engine::Value> objects) {
    pages->systemContext->Change("SystemMessage");
    Settle();
    T& page = *engine::SceneObject::Clone(*engine::MakeTemplate<T>()).template Get<T>();
    PageHierarchy::Data& place = *pages->systemContext->hierarchy.last();
    page.hierarchyData = &place;
    place.page = &page;
    const PageEvent::Var ev = PageEvent::Make();
    ev->objects.SetArray(objects);
    page.StartTask(page.OnInitialize(*ev.obj()));
    page.OnPageStart();
    return page;
  }
  CommonBrowser& Browse(const std::string& url) { return Open<CommonBrowser>({"T", url, true, false, "", false}); }
  static engine::WebView& ViewOf(WebDialog& dialog) { return *dialog.web_WebView->pluginObject; }

  engine::WebViews silent;
  engine::ScopedValue<engine::WebViews*> usedViews{engine::WebViews::replacement, &silent};
  engine::Device device;
  engine::ScopedValue<engine::Device*> usedDevice{engine::Device::replacement, &device};
};

constexpr int WebRequest = 286;

} // namespace

TEST_F(WebDialogTest, OnlyTheGamesOwnPagesSpeakToTheServer) {
  CommonBrowser& browser = Browse("https://game/web/news/");
  engine::WebView& view = ViewOf(browser);
  EXPECT_EQ(view.PageAddress(), "https://game/web/news/");
  view.onMessage("server_request:%7B%22a%22%3A1%7D");
  ASSERT_EQ(requests.back().method, WebRequest);
  EXPECT_EQ(requests.back().json, R"({"str":"{\"a\":1}"})");
  Answer("", R"({"str":"{\"odds\":\"3%25\u2028\"}"})");
  EXPECT_EQ(view.lastScript, R"(jsonCallback({"odds":"3%25\u2028"}))");
  view.lastScript.clear();

  view.onMessage("server_request:1");
  Answer("", R"({"str":"1);steal("})");
  EXPECT_EQ(view.lastScript, "") << "that is no JSON";
  view.onMessage("server_request:2");
  view.LoadURL("https://game.evil/web/");
  Answer("", R"({"str":"2"})");
  EXPECT_EQ(view.lastScript, "") << "the page has left meanwhile";
  view.onMessage("server_request:3");
  EXPECT_TRUE(requests.empty());

  browser.SendEvent("ToReturnTop");
  EXPECT_EQ(view.PageAddress(), "https://game/web/news/");
}

TEST_F(WebDialogTest, OpensLinksInTheDevicesBrowser) {
  engine::SceneObject::Create("user").Add<UserManager>().link_with_vaslo_fan_authid = 123;
  CommonBrowser& browser = Browse("https://game/web/news/");
  const auto open = [&](const std::string& message) {
    device.openedAddress.clear();
    ViewOf(browser).onMessage(message);
    return device.openedAddress;
  };
  EXPECT_EQ(open("browser:https://x/?a=b"), "https://x/?a=b");
  EXPECT_EQ(open("browser:ADD_VASLO_PARAM:https://x/#top"), "https://x/?associate_token=123#top");
  EXPECT_EQ(open("browser:ADD_VASLO_PARAM:https://x/?a"), "https://x/?a&associate_token=123");
  EXPECT_EQ(open("browser:file:///etc/passwd"), "");
  EXPECT_EQ(open("go browser:https://x"), "");
  ViewOf(browser).LoadURL("https://evil/");
  EXPECT_EQ(open("browser:ADD_VASLO_PARAM:https://x/"), "https://x/");
}

TEST_F(WebDialogTest, PagesOfGachaAndShopGetTheirData) {
  const TableMaker<StringContainer> texts(
      "string",
      "group,key,text\ngacha_detail_page_lot_title,1,{0} {1}\ngacha_detail_page_lot_title,4,{0} {1}: {2}-{3}\n"
      "gacha_detail_page_lot_title,6,{0} {1}: {2}\ngacha_detail_page_step_title,1,step {0}: {1}\n"
      "gacha_detail_page_schedule,1,M/d\n");
  engine::SceneObject& managers = engine::SceneObject::Create("managers");
  auto& gachas = managers.Add<GachaManager>();
  auto& shop = managers.Add<PurchaseShopManager>();
  gachas.gachaInfos.push_back(std::make_shared<proto::GachaInfo>());
  gachas.gachaInfos[0]->gacha_base = {.gachaid = 12, .name = "灯"};
  const auto rarity = [](RewardType type, Rarity value, int32_t rate) {
    return proto::GachaDetailPlayRarityInfo{.gacha_rarity = {.rarity = value, .reward_type = type, .rate = rate}};
  };
  const proto::GachaDetailPlayLotInfo lots[] = {
      {.play_rarities = {rarity(RewardType::BattleCard, Rarity::Sr, 3), rarity(RewardType::AssistCard, Rarity::Sr, 7),
                         rarity(RewardType::BattleCard, Rarity::N, 90)},
       .lot_num = 9},
      {.play_rarities = {rarity(RewardType::BattleCard, Rarity::Ur, 1), rarity(RewardType::AssistCard, Rarity::R, 2)},
       .lot_num = 1}};
  proto::GetGachaDetailReceiveData detail;
  detail.plays.push_back(
      {{{.step = 1, .is_pay = 1, .play_lots = {lots[1]}}, {.step = 2, .play_lots = {lots[0], lots[1]}}}});
  gachas.detail = std::make_shared<proto::GetGachaDetailReceiveData>(detail);

  CommonBrowser& browser = Browse("https://game/web/gacha/12/");
  const std::string script = ViewOf(browser).lastScript;
  EXPECT_THAT(script,
              testing::StartsWith(R"(gachaCardList({"plays":[{"title":"step 1: 灯 1","rarities":[{"rarity":5,)"));
  EXPECT_THAT(script, testing::HasSubstr(R"("title":"step 2: 灯 10: 1-9")"));
  EXPECT_THAT(script, testing::HasSubstr(R"("title":"step 2: 灯 10: 10")"));
  EXPECT_THAT(script,
              testing::HasSubstr(R"({"rarity":3,"battle":"3.00000%","assist":"7.00000%","total":"10.00000%"})"));
  EXPECT_THAT(script, testing::HasSubstr(R"("battle":"33.33333%","assist":"0.00000%")")) << "shares are cut";

  auto& goods = *shop.purchaseItemList.emplace_back(std::make_shared<PurchaseShopManager::LineupData>());
  goods.info.id = 7;
  goods.info.purchase_product.push_back({.price = 480});
  goods.info.bonus_infos = {{.step = 3, .switch_count = 1, .bonus_rewards = {{}}},
                            {.step = 1, .switch_count = 2, .bonus_rewards = {{}}},
                            {.step = 2}};
  const auto scriptAt = [&](const char* address) {
    ViewOf(browser).lastScript.clear();
    ViewOf(browser).LoadURL(address);
    return ViewOf(browser).lastScript;
  };
  EXPECT_EQ(
      scriptAt("https://game/web/shop/7/"),
      R"(replaceTag({"products":[{"price":480,"items":[]}],"paypoints":[],"bonuses":[],"step_bonuses":[)"
      R"({"step":1,"get_max":2,"items":[{"name":"","num":0}]},{"step":3,"get_max":1,"items":[{"name":"","num":0}]}]}))");
  EXPECT_EQ(scriptAt("https://game/web/shop/8/"),
            R"(replaceTag({"products":[],"paypoints":[],"bonuses":[],"step_bonuses":[]}))");
  for (const char* other : {"https://game/web/shop/x/", "https://game/web/shop/7", "https://evil/shop/7/"}) {
    EXPECT_EQ(scriptAt(other), "") << other;
  }
}

TEST_F(WebDialogTest, AComicPlaysSoundsAndShowsItself) {
  auto& sound = engine::SceneObject::Create("sound").Add<SoundManagerEx>();
  settings.option.SetVolumeSE(7);
  int missing = 0;
  const engine::Callback<void()> notFound(&world, [&missing] { missing++; });
  const auto open = [&]() -> CommonComic& {
    return Open<CommonComic>({"/comic/a.html", false, "", false, false, notFound});
  };
  CommonComic& comic = open();
  engine::WebView& view = ViewOf(comic);
  EXPECT_EQ(view.PageAddress(), "file:///comic/a.html");
  EXPECT_EQ(view.lastScript, "javascript:setSEVolume(0.7);");
  EXPECT_FALSE(comic.web_WebView->visibility());
  view.onMessage("play_bgm,12");
  view.onMessage("play_bgm,x");
  EXPECT_EQ(sound.currentBGMID, 12);
  view.onMessage("page,1");
  EXPECT_TRUE(comic.web_WebView->visibility());
  Settle(400);
  EXPECT_EQ(missing, 0);
  view.onMessage("next");
  Settle();
  EXPECT_EQ(System(), "");

  open();
  Settle(400);
  EXPECT_EQ(missing, 1) << "no page came within ten seconds";
}
