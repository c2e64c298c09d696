/*
 * Opens the dialog that sells stamina, storage, plays and wares, and checks that prices, balances
 * and messages fit what the account holds. A start value with the target, and a thing where one is
 * needed, travels to the page in the event that opens it. Tests note the balance, tap one of the
 * dialog's buttons and compare the account with the texts shown. Some change the account or the
 * ware by hand to reach a limit.
 */
#include "data/player/UserAccount.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/RuneManager.h"
#include "game/quests/CoopManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "pages/shops/MoneyShortcut.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

struct MoneyShortcutTest : PageTest {
  using PageTest::PageTest;
  // thing stays empty for targets that need nothing more; a ware from the shop is handed over
  // through it.
  MoneyShortcut& OpenFor(MoneyShortcut::TARGET target, const engine::Value& thing = {}) {
    return Open<MoneyShortcut>([&] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->Give(MoneyShortcutStart{.target = target, .thing = thing});
      PageManager::instance()->mainContext->Change("MoneyShortcut", ev.obj());
    });
  }
};

TEST_F(MoneyShortcutTest, StaminaIsSoldAsShown) {
  HaveBeenHome();
  auto& page = OpenFor(MoneyShortcut::TARGET::STAMINA);
  Picture("stamina");
  EXPECT_EQ(page.txt_HealCountText->GetText(), "今日はあと 8 / 8 回");
  EXPECT_TRUE(page.go_BottomWarning->IsActive());
  const int32_t stamina = UserAccount::instance()->stamina();
  const int64_t gems = UserAccount::instance()->paypoint();
  // The first try is refused and must leave the gems alone. The page stays open behind the
  // message, so the same button is tapped again.
  Refuse("HealStaminaPayPoint");
  Tap("go_Buttons", 1);
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(UserAccount::instance()->paypoint(), gems);
  Tap("go_Buttons", 1);
  Picture("stamina_sold");
  EXPECT_GE(UserAccount::instance()->stamina(), stamina + 120);
  EXPECT_EQ(page.txt_PointAfter->GetText(), std::to_string(UserAccount::instance()->stamina()));
  EXPECT_LT(UserAccount::instance()->paypoint(), gems);
  EXPECT_EQ(page.txt_HealedMoneyAfter->GetText(), engine::Format("{0:N0}", UserAccount::instance()->paypoint()));
  // The first button leaves the dialog after the sale, while the second one bought.
  Tap("go_Buttons");
  EXPECT_EQ(Front(), "HomeTop");

  UserAccount::instance()->GetLimitedPointInfo(LimitedPointType::StaminaHeal, 0)->point = 0; // no more today
  const auto& over = OpenFor(MoneyShortcut::TARGET::STAMINA);
  Picture("none_left");
  // With no purchase left there is nothing to pay, so neither price may be seen.
  EXPECT_FALSE(over.txt_PaypointCost->Object().IsActive() || over.txt_MoneyCost->Object().IsActive());
}

struct NewPlayersShortcutTest : MoneyShortcutTest {
  NewPlayersShortcutTest() : MoneyShortcutTest(Player::New) {}
};

TEST_F(NewPlayersShortcutTest, TheStorageOfRunesGrows) {
  const int32_t before = RuneManager::nowStorageMax();
  OpenFor(MoneyShortcut::TARGET::RUNE_INV_EXTEND);
  Picture("rune_storage");
  Tap("go_Buttons", 1);
  EXPECT_GT(RuneManager::nowStorageMax(), before);
}

TEST_F(MoneyShortcutTest, WhoStillHasArenaPlaysNeedsNoMore) {
  HaveBeenHome();
  OpenFor(MoneyShortcut::TARGET::ARENA_PLAY);
  Picture("arena");
  const int64_t gems = UserAccount::instance()->paypoint();
  // The key answers with a message and the dialog closes behind it; the gems stay as they were.
  Tap("go_Buttons", 1);
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");
  EXPECT_EQ(UserAccount::instance()->paypoint(), gems);
}

TEST_F(MoneyShortcutTest, SomeWaresAreOnlyForGemsThatWerePaidFor) {
  const auto ware = std::make_shared<PurchaseShopManager::LineupData>();
  ware->info.name = "灯石の福袋";
  ware->info.remain_num = {2};
  ware->info.num_max = {3};
  // One more than the gems that were paid for. Those alone can't cover the price, so the button
  // has to be hidden, however many others the player has.
  ware->info.paypoint_product = {{.paypoint_num = int32_t(UserAccount::instance()->chargesPaypoint()) + 1}};
  auto& page = OpenFor(MoneyShortcut::TARGET::PAY_POINT_ITEM, ware);
  Picture("ware");
  EXPECT_FALSE(page.go_Buttons[0]->Object().IsActive());
  GoBack();
  // The page was given a pointer to this ware, so the change counts when it is opened again. Now
  // other gems may be used too and the button appears.
  ware->info.paypoint_product[0].is_permit_free = 1;
  EXPECT_TRUE(OpenFor(MoneyShortcut::TARGET::PAY_POINT_ITEM, ware).go_Buttons[0]->Object().IsActive());
}

TEST_F(MoneyShortcutTest, CoopStaminaIsToldUntilTheNextDay) {
  HaveBeenHome();
  const int32_t stamina = CoopManager::coopStaminaTotal();
  OpenFor(MoneyShortcut::TARGET::COOP_PLAY);
  Tap("go_Buttons", 1);
  EXPECT_EQ(CoopManager::coopStaminaTotal(), stamina + 1);
  Tap("go_Buttons");
  OpenFor(MoneyShortcut::TARGET::COOP_PLAY);
  Picture("coop");
  EXPECT_EQ(Front(), "MoneyShortcut");
  constexpr int64_t twoDays = 2 * 24 * 60 * 60;
  // Moving the last login back by 172800 seconds makes a new day begin under the open dialog. It
  // has to notice that by itself, say so and close.
  UserAccount::instance()->lastLoginDateTime -= twoDays;
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");
}

} // namespace
