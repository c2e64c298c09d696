/*
 * Plays the purchase shop through its pages: a test taps buttons by name, then compares the page
 * in front and the gem balance with what it noted before. The outcome of a payment is scripted in
 * the store's list of answers, that of a request with Refuse or HangUp, and both must be set
 * before the tap that uses them. The fixture clears the saved store state ahead of each test, so
 * no purchase carries over. A derived fixture does the same as a new player, who has to tell the
 * month of birth first.
 */
#include "data/player/UserAccount.h"
#include "engine/device/Application.h"
#include "engine/device/Store.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/session/GameManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/shops/PurchaseShopManager.h"
#include "game/shops/PurchaseShopStart.h"
#include "game/shops/SaleOffers.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/HomeTop.h"
#include "pages/shops/PurchaseShopTop.h"
#include "records/methods/Home.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Connecting.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

namespace {

struct PurchaseShopTest : PageTest {
  explicit PurchaseShopTest(Player player = Player::Grown) : PageTest(player) {
    engine::DeleteFile(engine::DataFolder() + "/store.json"); // what others have left unfinished
  }

  // Returns with whatever the opening led to, which isn't always the shop: with PurchaseCheck
  // refused it is SystemMessage, and a new player lands on PurchaseShopAgeVerification.
  void OpenShop() {
    PurchaseShopManager::instance()->OpenPurchaseShop({}, {});
    Settle();
  }
  // Needs the page that bears the button in front, and goes back to it at the end, so calls can
  // follow one another. With told left empty, find returns 0 for each text, so the page passes if
  // it has at least one text at all.
  void Look(std::string_view button, const std::string& page, const std::string& told = "") {
    Tap(button);
    EXPECT_EQ(Front(), page);
    const auto texts = PageManager::instance()->GetTopPage()->Object().GetAllBelow<engine::Text>();
    const auto tells = [&told](const engine::Text* text) { return text->GetText().find(told) != std::string::npos; };
    EXPECT_TRUE(std::ranges::any_of(texts, tells)) << page << " doesn't tell " << told;
    Picture(page);
    GoBack();
  }
  static int64_t Gems() { return UserAccount::instance()->paypoint(); }
};

// Six attempts share one balance noted at the start: four that aren't paid, one refused by the
// server and one that goes through. The final sum is exact, so a late delivery from an earlier
// attempt would show there as well.
TEST_F(PurchaseShopTest, OnlyWhatIsPaidIsDelivered) {
  using enum engine::StoreFailure;
  // Index among the buy buttons. The later attempts tap index 3 instead, so they don't meet the
  // payment still deferred for this ware.
  constexpr size_t smallestHeap = 2;
  OpenShop();
  Picture("shop");
  const int64_t before = Gems();
  // Taken in order, one for each payment. Rounds one to three use them up, and the fourth,
  // pending, taps the same ware while the deferred payment is still open.
  engine::Store::Current().payments.answers = {
      {.failure = UserCancelled}, {.failure = PaymentDeclined}, {.deferred = 60}};
  for (const char* answer : {"cancelled", "declined", "awaited", "pending"}) {
    Tap("btn_BuyButton", smallestHeap);
    EXPECT_EQ(Front(), "PurchaseShopBuyPopup") << answer;
    Picture(answer);
    Tap("btn_Button1");
    EXPECT_EQ(Gems(), before) << answer;
  }
  // The refusal counts for one request: the next attempt, on the same ware, is expected to
  // succeed.
  Refuse("GooglePlayPurchaseStart");
  Tap("btn_BuyButton", smallestHeap + 1);
  Tap("btn_Button1");
  EXPECT_EQ(Gems(), before);
  Tap("btn_BuyButton", smallestHeap + 1);
  Picture("bought");
  Tap("btn_Button1");
  EXPECT_EQ(Gems(), before + 420);
  EXPECT_EQ(Front(), "PurchaseShopTop");
  // Checked once at the end, so an attempt that failed and left the flag raised would show here
  // too.
  EXPECT_EQ(GameManager::instance()->activeStopFlag, 0) << "the session is kept alive again";
}

// The waits add up to the answer's 120 seconds: 30 without focus, 30 with it until the timeout,
// and 60 after the player went on. Only then may the gems arrive, long after the shop has stopped
// waiting.
TEST_F(PurchaseShopTest, AStoreThatKeepsSilentLetsThePlayerGoOn) {
  OpenShop();
  const int64_t before = Gems();
  engine::Store::Current().payments.answers = {{.late = 120}};
  engine::Application::Current().SetFocused(false); // the player looks at the store's own sheet
  const auto buttons = PageManager::instance()->GetTopPage()->Object().GetAllBelow<ButtonEx>();
  const auto buy = [](const ButtonEx* button) { return button->Object().Name() == "btn_BuyButton"; };
  (*std::ranges::find_if(buttons, buy))->SendClickEvent(); // Tap would wait for the end of it
  // Without focus these 30 seconds bring no timeout; the same 30 with focus, further down, do.
  PassSeconds(30);
  EXPECT_EQ(Front(), "PurchaseShopTop");
  EXPECT_TRUE(Connecting::dummyBusy()) << "a sign shows";
  Picture("store_works");
  engine::Application::Current().SetFocused(true);
  PassSeconds(30);
  EXPECT_EQ(Front(), "PurchaseOpenTimeoutMessage");
  EXPECT_FALSE(Connecting::dummyBusy());
  Picture("silent");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "PurchaseShopTop");
  EXPECT_EQ(Gems(), before);
  PassSeconds(60);
  EXPECT_EQ(Front(), "PurchaseShopBuyPopup") << "it was paid after all";
  EXPECT_GT(Gems(), before);
}

TEST_F(PurchaseShopTest, EverythingIsTold) {
  // Holds for the first opening only, so the message has to be closed and the shop opened once
  // more before there is anything to look at.
  Refuse("PurchaseCheck");
  OpenShop();
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  OpenShop();
  // Grouped brings the balance into the form in which the page writes it, since the bare digits
  // wouldn't match a number with separators.
  Look("btn_Possession", "PurchaseShopPossessionPayPoint", ZunUIUtility::Grouped(Gems()));
  Look("btn_ShopConfirm", "PurchaseShopShopConfirm", "1998"); // the year of their birth
  Look("btn_Contents", "PurchaseShopBuyConfirm", "灯りの招待状");
  Tap("swt_Tab", 1);
  Picture("city_pass");
  Tap("swt_Tab", 2);
  Picture("passes");
  Look("Btn_MissionInfo", "PurchaseShopMissionPassDetail");
  Tap("swt_Tab", 3);
  Picture("for_gems");
  const int64_t before = Gems();
  // Item 0 of the list belongs to the first buy button on this tab. It is taken before the
  // purchase, as its price and name are needed afterwards.
  const auto ware = PurchaseShopManager::instance()->paypointItemList.at(0);
  Tap("btn_BuyButton");
  EXPECT_EQ(Front(), "PurchaseShopMoneyShortcut");
  Tap("go_Buttons", 1);
  EXPECT_EQ(Front(), "PurchaseShopBuyPopup");
  Tap("btn_Button1");
  EXPECT_EQ(Gems(), before - ware->GetPrice());
  Look("btn_History", "PurchaseShopHistory", ware->info.name);
}

// Three layers lie above one another: MoneyShortcut for stamina, the shop, and the shop's own
// question about gems. The purchase must answer just the top one, so that MoneyShortcut still
// works once the shop is left.
TEST_F(PurchaseShopTest, SellsForGemsAlsoAboveAnotherQuestionForThem) {
  HaveBeenHome();
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(MoneyShortcutStart{.target = MoneyShortcutTarget::STAMINA});
  PageManager::instance()->mainContext->Change("MoneyShortcut", ev.obj());
  Settle();
  OpenShop();
  Tap("swt_Tab", 3);
  const int64_t before = Gems();
  Tap("btn_BuyButton");
  ASSERT_EQ(Front(), "PurchaseShopMoneyShortcut");
  Picture("price_in_gems");
  Tap("go_Buttons", 1);
  EXPECT_EQ(Front(), "PurchaseShopBuyPopup");
  // The gems are gone as soon as the popup shows, before it is closed.
  EXPECT_LT(Gems(), before);
  Tap("btn_Button1");
  GoBack();
  EXPECT_EQ(Front(), "MoneyShortcut");
  // Noted anew, because the purchase above has already lowered the balance.
  const int64_t left = Gems();
  const int32_t stamina = UserAccount::instance()->stamina();
  Tap("go_Buttons", 1);
  EXPECT_LT(Gems(), left);
  EXPECT_GE(UserAccount::instance()->stamina(), stamina + 120);
}

TEST_F(PurchaseShopTest, HomeOffersWhatCanBeBoughtAtOnce) {
  HaveBeenHome();
  const engine::Hold stays = GameManager::KeepFromHome(); // as home itself does
  HomeNotices& notices = HomeManager::instance()->notices;
  // Ends at the first sale. If none comes in seven days, the list is still empty and the ASSERT_EQ
  // behind the loop stops the test.
  for (int day = 0; day < 7 && notices.saleLineupNotices.empty(); day++) { // letters and films come first
    PassDays(1);
    SocialsvProtoGen::Send(proto::GetHomeSendData(), {&*HomeManager::instance(), [&notices](const auto& home) {
                                                        notices.Take(*home, nullptr);
                                                        GameManager::instance()->SetHomeReturnFlag({});
                                                      }});
    // The reply fills the notices, so the loop's condition may look at them only after this.
    Settle();
    if (day == 0) EXPECT_EQ(notices.seasonPassNotices.size(), 1u) << "one of the passes ends soon";
  }
  ASSERT_EQ(notices.saleLineupNotices.size(), 1u) << "one a day";
  PageContextBase& pages = *PageManager::instance()->mainContext;
  const int64_t before = Gems();
  pages.Change("PurchaseShopSalePopup");
  Settle();
  Picture("offer");
  Tap("btn_Buy");
  EXPECT_EQ(Front(), "PurchaseShopBuyPopup");
  EXPECT_EQ(Gems(), before + 400);
}

TEST_F(PurchaseShopTest, HomeOffersWhatGemsBuy) {
  HaveBeenHome();
  constexpr int32_t price = 50;
  proto::PurchaseShopLineupOneInfo offer{.id = 201, .name = "灯石"};
  offer.paypoint_product = {{.productid = "quorin.item.201", .paypoint_num = price, .is_permit_free = 1}};
  offer.popup_info = {{.popup_imageid = 1}};
  // Makes sure that the offer made by hand counts as one to be shown, so a failure further down is
  // the popup's own.
  ASSERT_TRUE(PurchaseShopLineupOneInfoEx::IsShowSaleInfomation(offer));
  HomeManager::instance()->notices.saleLineupNotices = {offer};
  const int64_t before = Gems();
  constexpr int32_t allTries = 4;
  // PurchaseCheck gets no reply in any of its four tries, yet after ten seconds the popup must
  // still be in front with no message above it.
  HangUp("PurchaseCheck", allTries); // nobody asked for that one, so nobody is asked about it
  PageManager::instance()->mainContext->Change("PurchaseShopSalePopup");
  Settle();
  PassSeconds(10);
  EXPECT_EQ(Front(), "PurchaseShopSalePopup");
  Picture("offer_for_gems");
  Tap("btn_Buy");
  EXPECT_EQ(Front(), "PurchaseShopBuyPopup");
  EXPECT_EQ(Gems(), before - price);
}

struct NewPlayersPurchaseTest : PurchaseShopTest {
  NewPlayersPurchaseTest() : PurchaseShopTest(Player::New) {}

  // Begins on PurchaseShopAgeVerification and stops one step short of the end: the caller still
  // has to confirm on the next page. 201501 is year and month, January 2015.
  void TellMonthOfBirth() {
    Tap("ageInput");
    Type("201501");
    Tap("ageInput"); // anywhere else
    Tap("btn_Registration");
    EXPECT_EQ(Front(), "PurchaseShopAgeVerificationReconfirm");
  }
};

TEST_F(NewPlayersPurchaseTest, WhoAsksForAPassSeesItThoughItIsNotSoldAnyMore) {
  constexpr int32_t cityPass = 2;
  HaveBeenHome();
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(PurchaseShopStart{.category = cityPass});
  PageManager::instance()->headerContext->Change("PurchaseShopTop", ev.obj());
  Settle();
  Picture("closed_pass");
  // Empties the record, so that the call below tells only what the tap has sent.
  Requests();
  Tap("cmp_QuorinCitypass/btn_BuyButton");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  EXPECT_EQ(Requests(), "") << "nothing is bought";
}

TEST_F(NewPlayersPurchaseTest, TheMonthOfBirthSetsTheLimit) {
  OpenShop();
  Picture("age");
  Tap("btn_Registration"); // nothing is typed yet
  EXPECT_EQ(Front(), "PurchaseShopAgeVerification");
  TellMonthOfBirth();
  Picture("age_reconfirm");
  // After the refusal the question stays open with the month still known, so another tap on
  // btn_Registration is enough.
  Refuse("PurchaseLimitSetBirthDate");
  Tap("btn_Registration");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "PurchaseShopAgeVerificationReconfirm");
  Tap("btn_Registration");
  EXPECT_EQ(Front(), "PurchaseShopAgeVerificationCompleted");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "PurchaseShopTop");
  for (const auto& lineup : PurchaseShopManager::instance()->purchaseItemList) EXPECT_LE(lineup->GetPrice(), 5000);
  Picture("shop_of_a_child");

  // What was bought on another device only the server knows.
  PurchaseShopManager& shop = *PurchaseShopManager::instance();
  // A maximum of 0 puts any price above 0 over the limit. The flag asks the shop to take this up,
  // and Settle gives it the time before the purchase.
  shop.monthryInfo->max_currency = 0;
  shop.isRequestUpdateLineup = true;
  Settle();
  auto* page = PageManager::instance()->GetTopPage()->As<Page>();
  const auto price = [](const auto& lineup) { return lineup->GetPrice(); };
  // Buys the dearest ware without a button. An error comes back to the callback, which has
  // CommonBuyWarningCallback show it above this page.
  shop.SendBuy(*std::ranges::max_element(shop.purchaseItemList, {}, price), {},
               {page, [&shop, page](PurchaseError err) { shop.CommonBuyWarningCallback(page, err); }});
  Settle();
  EXPECT_EQ(Front(), "PurchaseShopBuyPopup");
  Picture("over_the_limit");
  GoBack();
  EXPECT_EQ(Front(), "PurchaseShopTop");
  GoBack();
  EXPECT_NE(Front(), "PurchaseShopAgeVerification") << "it has been answered";
}

// The wish for the city pass starts at home and has to survive three pages about age before the
// shop opens on that category.
TEST_F(NewPlayersPurchaseTest, WhoAsksForAPassSeesItAlsoAfterTheMonthOfBirth) {
  HaveBeenHome();
  Open<HomeTop>().PostEvent("ToCheckQuorinCityPassCampaign");
  Settle();
  TellMonthOfBirth();
  Tap("btn_Registration");
  Tap("btn_Button1");
  EXPECT_EQ(On<PurchaseShopTop>().swt_ShopCategoryArea->currentIndex(), int(PurchaseShopTop::Category::QuorinCityPass));
}

} // namespace
