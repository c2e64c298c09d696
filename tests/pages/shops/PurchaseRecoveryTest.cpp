/*
 * Buys a heap of gems again and again while the game is ended, the server stays silent or the
 * store answers oddly, and checks that each payment is credited exactly once. Three places have to
 * agree: the game's own journal of purchases, the store's file of unconfirmed ones and the
 * balance. A test opens the shop, sets the store's next answer, buys, restarts at a chosen moment
 * and lets the shop recover. Meanwhile the fixture gathers the orders that were really paid, from
 * which the expected balance follows.
 */
#include <random>
#include <set>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/UserAccount.h"
#include "engine/describe/Json.h"
#include "engine/device/Store.h"
#include "engine/device/StoreReceipt.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "game/session/GameManager.h"
#include "game/shops/IapManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/shops/PurchaseLogManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr int32_t gemsInHeap = 100;

// What the store keeps until it is confirmed.
struct KeptPurchase {
  std::string orderId;
  std::string receipt;
  DESCRIBE(KeptPurchase, orderId, receipt)
};

std::string KeptFile() {
  return engine::DataFolder() + "/store.json";
}

// Without a file, or when it can't be read, nothing is kept and the list is empty.
std::vector<KeptPurchase> Kept() {
  std::vector<KeptPurchase> kept;
  if (engine::FileExists(KeptFile())) engine::FromJson(engine::ReadFile(KeptFile()).value_or("[]"), kept);
  return kept;
}

// The next purchase gets this one.
void Answer(const engine::StoreAnswer& answer) {
  // Replaces whatever answers were waiting. Tests clear them before a restart, so that later
  // purchases go the usual way.
  engine::Store::Current().payments.answers = {answer};
}

// One heap of gems is bought while things go wrong. Whatever happens, each payment brings its goods once, and
// afterwards nobody remembers anything of it.
struct PurchaseRecoveryTest : PageTest {
  // The file outlasts a restart of the game, and so it would also outlast a test. Deleted here, it
  // can't bring an earlier test's purchase into this one.
  PurchaseRecoveryTest() { engine::DeleteFile(KeptFile()); }

  // Null without a journal or with an empty one. The pointer leads to the journal's first entry,
  // so it is fetched again at each use and not kept across a restart.
  static const PurchaseLog* Entry() {
    const auto journal = PurchaseLogManager::instance();
    return journal && !journal->logs.empty() ? journal->logs.front().get() : nullptr;
  }
  // All three are needed: the journal has forgotten the purchase, the store has had its
  // confirmation, and the manager is idle.
  static bool IsDone() { return !Entry() && Kept().empty() && !IapManager::instance()->isBusy(); }
  static int64_t Gems() { return UserAccount::instance()->paypoint(); }

  void OpenShop() {
    PurchaseShopManager::instance()->OpenPurchaseShop({}, {});
    WaitUntil([this] {
      // Payments are noted from the start, as the shop may finish an old purchase while it opens,
      // and the store's file wouldn't show it afterwards.
      NotePayments();
      return IapManager::isValid() && IapManager::instance()->isInitialized();
    });
    Settle();
  }
  // Not by the button: that one waits for the end of it.
  static void Buy() {
    const auto& goods = PurchaseShopManager::instance()->purchaseItemList;
    // Needs the shop's list, so the shop has to be open; the heap with id 101 must be in it.
    const auto heap = std::ranges::find_if(goods, [](const auto& lineup) { return lineup->info.id == 101; });
    PurchaseShopManager::instance()->SendBuy(*heap, {}, {});
  }
  // The game ends once it is paid, before the server hears of it.
  void BuyAndBeInterrupted(const std::function<void()>& meanwhile = {}) {
    Answer({.late = 20});
    Buy();
    // Both sides must know of the purchase: the server has given it a number and the store keeps
    // it. The answer is still to come then, so the restart hits the gap between payment and
    // credit.
    WaitUntil([] { return Entry() && Entry()->gameServerTransId() != 0 && !Kept().empty(); });
    if (meanwhile) meanwhile();
    engine::Store::Current().payments.answers.clear();
    Restart();
    HaveBeenHome();
  }
  void CloseMessages() {
    Settle();
    Dismiss("PurchaseShopBuyPopup");
  }
  void NotePayments() {
    for (const KeptPurchase& purchase : Kept()) {
      // One that is awaited will be paid before all is done.
      const auto receipt = engine::ReadReceipt(purchase.receipt);
      // A receipt counts if it bears the store's signature, so a forged one raises no expectation.
      // As a set keeps an order once, looking at the same file repeatedly does no harm.
      if (engine::IsSignedBy(engine::Store::Current().payments.key, receipt)) paid.insert(purchase.orderId);
    }
  }
  // What is unfinished is finished by the shop itself.
  void Recover() {
    OpenShop();
    WaitUntil([this] {
      NotePayments();
      if (Front() == "PurchaseShopBuyPopup") PageManager::instance()->headerContext->SendEvent("[BACK]");
      const PurchaseLog* entry = Entry();
      // There are two ways to be finished: all is done, or the entry isn't paid and the store
      // keeps nothing, so no payment is left that could still complete it.
      return IsDone() || (entry && !entry->isPaid() && Kept().empty());
    });
    CloseMessages();
  }

  std::set<std::string> paid; // orders whose goods the player must get
};

TEST_F(PurchaseRecoveryTest, EachPaymentIsCreditedOnceWhereverItIsInterrupted) {
  std::string journal[2]; // as it was before the purchase was over
  // Each step names a moment of the purchase. prepare runs before buying, isReached ends the wait,
  // and meanwhile is handed to the restart to change what the game finds when it comes back.
  const struct {
    const char* step;
    std::function<void()> prepare;
    std::function<bool()> isReached;
    std::function<void()> meanwhile;
  } steps[] = {
      {"an entry is made", {}, [] { return true; }, {}},
      {"the server has opened a transaction",
       [this] { KeepSilent("GooglePlayPurchaseStart"); },
       [frames = 0]() mutable { return ++frames > 30; },
       {}},
      {"the store asks the player", [] { Answer({.late = 1000}); },
       [] { return Entry() && Entry()->gameServerTransId() != 0; },
       [] { engine::DeleteFile(KeptFile()); }}, // they haven't paid
      {"it is paid", [] { Answer({.late = 0.1}); }, [] { return Entry() && Entry()->gameServerTransId() != 0; }, {}},
      {"the receipt is kept",
       {},
       [&] {
         if (!Entry() || !Entry()->isPaid()) return false;
         // Takes the stored journal as it is while the purchase is paid but not over. A later step
         // puts this copy back, so the steps depend on their order.
         journal[0] = PlayerPrefsWrapper::GetDecryptedString("purchase_log/count");
         journal[1] = PlayerPrefsWrapper::GetDecryptedString("purchase_log/log0");
         return true;
       },
       {}},
      {"the goods are given",
       [this] { KeepSilent("GooglePlayPurchaseProductComplete"); },
       [frames = 0]() mutable { return ++frames > 30; },
       {}},
      {"the store has closed it",
       {},
       [] { return IsDone(); },
       [&] {
         // The goods are given and the store has closed the purchase, yet the old journal calls it
         // paid. The gems must not be credited a second time for it.
         PlayerPrefsWrapper::SetEncryptedString("purchase_log/count", journal[0]);
         PlayerPrefsWrapper::SetEncryptedString("purchase_log/log0", journal[1]);
       }},
      {"all is over", {}, [] { return IsDone(); }, {}},
  };
  for (const auto& step : steps) {
    SCOPED_TRACE(step.step);
    OpenShop();
    const int64_t before = Gems();
    if (step.prepare) step.prepare();
    Buy();
    WaitUntil(step.isReached);
    engine::Store::Current().payments.answers.clear();
    Restart(step.meanwhile);
    Recover();
    // Depending on the step the purchase was paid or not. Buying again in the second case brings
    // both to the same end, 100 gems more than before.
    if (Gems() == before) { // it was never paid: the player tries again
      Buy();
      WaitUntil(&PurchaseRecoveryTest::IsDone);
      CloseMessages();
    }
    EXPECT_EQ(Gems(), before + gemsInHeap);
    EXPECT_TRUE(IsDone());
    // No stop that was set for the purchase may be left behind.
    EXPECT_EQ(GameManager::instance()->activeStopFlag, 0);
    GoBack();
  }
}

// Who lacks gems comes to the shop from where they need them.
TEST_F(PurchaseRecoveryTest, AnInterruptedPaymentIsCreditedAboveADialog) {
  OpenShop();
  const int64_t before = Gems();
  BuyAndBeInterrupted();
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(MoneyShortcutStart{.target = MoneyShortcutTarget::STAMINA});
  PageManager::instance()->mainContext->Change("MoneyShortcut", ev.obj());
  Settle();
  // Recovery is to start with the dialog in front, so the test makes sure of that first.
  ASSERT_EQ(Front(), "MoneyShortcut");
  Recover();
  EXPECT_EQ(Gems(), before + gemsInHeap);
}

TEST_F(PurchaseRecoveryTest, WhatCannotBeCreditedYetDisturbsNobodyAndStaysPaid) {
  OpenShop();
  const int64_t before = Gems();
  // The journal gets another transaction number than the server gave, so the payment can't be
  // credited under it for now.
  BuyAndBeInterrupted([] { PurchaseLogManager::instance()->logs.front()->SetGameServerTransId(987'654); });
  const std::string page = Front();
  PurchaseShopManager& shop = *PurchaseShopManager::instance();
  shop.SendCheck({}, {});
  Settle();
  proto::PurchaseShopLineupOneInfo other; // what was paid isn't sold any more
  other.purchase_product = {{.productid = "quorin.set.107"}};
  shop.Initialize({}, other);
  PassSeconds(5);
  EXPECT_EQ(Front(), page);
  // The store must still keep the purchase, as that is what the recovery further down works from.
  EXPECT_EQ(Kept().size(), 1u);
  Recover();
  EXPECT_EQ(Gems(), before + gemsInHeap);
}

TEST_F(PurchaseRecoveryTest, AFailureThatTheStoreTellsTooEarlyEndsNothing) {
  OpenShop();
  const int64_t before = Gems();
  SlowDown();
  Buy();
  // Set after Buy, so the failure belongs to the second call, which goes straight to the store
  // with the same product. The first purchase has to ignore it and end with its gems.
  Answer({.failure = engine::StoreFailure::UserCancelled}); // of another try, while the server is still asked
  engine::Store::Current().Buy(Entry()->productId());
  WaitUntil(&PurchaseRecoveryTest::IsDone);
  EXPECT_EQ(Gems(), before + gemsInHeap);
}

TEST_F(PurchaseRecoveryTest, EachPaymentIsCreditedOnceWhateverTheStoreAnswers) {
  using enum engine::StoreFailure;
  std::vector<engine::StoreAnswer> answers{{},
                                           {.failure = UserCancelled},
                                           {.failure = PaymentDeclined},
                                           {.failure = DuplicateTransaction},
                                           {.late = 2},
                                           {.times = 2},
                                           {.deferred = 3},
                                           {.ahead = -600},
                                           {.ahead = 600},
                                           {.forged = true}};
  // A fixed seed gives the same order of answers and the same lengths of waiting in each run, so a
  // failure can be repeated.
  std::mt19937 random(28);
  std::ranges::shuffle(answers, random);
  OpenShop();
  const int64_t before = Gems();
  for (const engine::StoreAnswer& answer : answers) {
    SCOPED_TRACE(engine::ToJson(answer));
    Answer(answer);
    Buy();
    // Waits for 1 to 20 calls, so the restart falls into a different moment from answer to answer;
    // a start value of 5 ends it at the sixth.
    WaitUntil([this, frames = int(random() % 20)]() mutable {
      NotePayments();
      return frames-- == 0;
    });
    engine::Store::Current().payments.answers.clear();
    Restart();
    Recover();
    // before stays that of the first round while paid grows over all of them: after three paid
    // orders 300 gems more are due, whatever number of answers has been tried.
    EXPECT_EQ(Gems(), before + gemsInHeap * int64_t(paid.size()));
  }
  // Had hardly anything been paid, the checks above would have passed without showing much.
  EXPECT_GT(paid.size(), 3u);
}

} // namespace
