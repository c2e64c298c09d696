/*
 * Plays a store from settings: the payments say what is sold, how each purchase turns out and
 * which key signs the receipts. Initialize builds the list of products and connects Tell to the
 * frame. Buy files a purchase in the kept list or queues a failure, and Tell reports both from
 * within a later call, never from inside Buy. A purchase stays kept, in memory and in a file,
 * until Confirm removes it. Terminate changes the setup number, by which a running Tell notices
 * that its callbacks have ended or restarted the store.
 */
#include "engine/device/Store.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/describe/Json.h"
#include "engine/device/Clock.h"
#include "engine/device/StoreReceipt.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

constexpr double usualPrice = 120;

std::string KeptFile() {
  return DataFolder() + "/store.json";
}

} // namespace

const StoreProduct* Store::Find(std::string_view productId) const {
  const auto found = std::ranges::find(products_, productId, &StoreProduct::id);
  return found != products_.end() ? &*found : nullptr;
}

void Store::ReadPayments() {
  if (paymentsFile.empty()) return;
  Payments read;
  if (const ReadResult result = FromJson(ReadFile(paymentsFile).value_or(""), read); !result) {
    return LogWarning("store", paymentsFile + ": " + result.error);
  }
  // Replaced only after the whole file was read well, so a broken file leaves the earlier payments
  // in force.
  payments = std::move(read);
}

void Store::Initialize(const std::vector<std::string>& productIds, Notices notices) {
  Terminate();
  notices_ = std::move(notices);
  frames_ = World::Current().onInput.Connect({this, &Store::Tell});
  ReadPayments();
  for (const std::string& id : productIds) {
    const auto offer = std::ranges::find(payments.products, id, &StorePrice::id);
    // An empty list of products in the payments means that whatever is asked for is sold, at the
    // usual price.
    const bool isSold = payments.products.empty() || offer != payments.products.end();
    if (!isSold || Find(id)) continue;
    products_.push_back({.id = id, .price = offer != payments.products.end() ? offer->price : usualPrice});
  }
  if (products_.empty() || payments.setupFailure) {
    const StoreSetupFailure reason = payments.setupFailure.value_or(StoreSetupFailure::NoProductsAvailable);
    return TellLater({this, [this, reason] { notices_.onInitializeFailed(reason); }});
  }
  // Brings back purchases that an earlier run left unconfirmed. Tell reports them again if their
  // product was asked for this time.
  if (FileExists(KeptFile())) FromJson(ReadFile(KeptFile()).value_or("[]"), kept_);
  TellLater({this, [this] { notices_.onInitialized(); }});
}

void Store::Buy(const std::string& productId) {
  // Read anew for each purchase, so a change of the file takes effect without a new Initialize.
  ReadPayments();
  const StoreProduct* product = Find(productId);
  if (!product || !product->isAvailable) return Fail(productId, StoreFailure::ProductUnavailable);
  if (std::ranges::count(kept_, productId, &Kept::productId) > 0) {
    return Fail(productId, StoreFailure::ExistingPurchasePending);
  }
  // Drawn only after the checks above: a purchase refused by them doesn't use up an answer.
  const StoreAnswer answer = NextAnswer();
  if (answer.failure) return Fail(productId, *answer.failure);

  // The shift goes into the receipt's time alone; the due time and the order's id go by the
  // unshifted clock.
  const double now = Clock::Current().UnixTime(), time = now + answer.ahead;
  const bool isAwaited = answer.deferred > 0;
  Kept purchase{.productId = productId, .due = now + (isAwaited ? answer.deferred : answer.late)};
  purchase.orderId = productId + "-" + std::to_string(int64_t(now * 1000));
  purchase.isAwaited = isAwaited;
  purchase.times = answer.times;
  purchase.receipt = Receipt(productId, purchase.orderId, isAwaited ? StorePurchase::Awaited : StorePurchase::Paid,
                             time, answer.forged);
  kept_.push_back(purchase);
  // Saved before anybody hears of the purchase, so that it is still known if the client ends
  // first.
  Save();
  if (!isAwaited) return;
  StoreProduct awaited = *product;
  awaited.transactionId = purchase.orderId;
  awaited.receipt = purchase.receipt;
  // Captures a copy: the entry in products_ may be gone when this runs, and it gets no receipt
  // until the purchase is paid.
  TellLater({this, [this, awaited] { notices_.onDeferredPurchase(awaited); }});
}

void Store::Confirm(const std::string& transactionId) {
  // An unknown id removes nothing and leaves the file alone.
  if (std::erase_if(kept_, [&](const Kept& purchase) { return purchase.orderId == transactionId; }) > 0) Save();
}

void Store::Terminate() {
  // The file of kept purchases isn't touched here: emptying kept_ without Save lets the next
  // Initialize find them again.
  setupNumber_++;
  waiting_.clear();
  products_.clear();
  kept_.clear();
  notices_ = {};
  frames_.Disconnect();
}

StoreAnswer Store::NextAnswer() {
  // Compared by content, as Buy reads the payments each time: the same answers go on where they
  // were, changed ones start from the first. With two answers, the third purchase gets a default
  // StoreAnswer.
  if (std::string read = ToJson(payments.answers); read != answersRead_) {
    answersRead_ = std::move(read);
    answered_ = 0;
  }
  return answered_ < payments.answers.size() ? payments.answers[answered_++] : StoreAnswer();
}

std::string Store::Receipt(const std::string& productId, const std::string& orderId, int32_t state, double time,
                           bool isForged) const {
  const std::string json = ToJson(StorePurchase{orderId, productId, state, int64_t(time * 1000)});
  // The signature covers exactly the text that is sent along. A forged receipt is signed with a
  // different key, so a check against the right one can fail.
  return MakeReceipt({json, SignPurchase(isForged ? payments.key + "?" : payments.key, json)});
}

void Store::TellLater(Callback<void()> notice) {
  waiting_.push_back(std::move(notice));
}

void Store::Fail(const std::string& productId, StoreFailure reason) {
  const StoreProduct* known = Find(productId);
  // A product that isn't in the list is still reported under its id, marked as not available.
  const StoreProduct product = known ? *known : StoreProduct{.id = productId, .isAvailable = false};
  TellLater({this, [this, product, reason] { notices_.onPurchaseFailed(product, reason); }});
}

// What a notice causes is told in the next frame.
void Store::Tell() {
  const int setup = setupNumber_;
  // Gathered before any notice runs, so a purchase made inside one waits for the next frame. Ids
  // are kept instead of pointers because a callback may change kept_.
  std::vector<std::string> due;
  for (const Kept& purchase : kept_) {
    if (purchase.times > 0 && purchase.due <= Clock::Current().UnixTime()) due.push_back(purchase.orderId);
  }
  // Taken out of waiting_ first: notices queued by these callbacks land in the emptied list and
  // don't disturb the loop.
  for (const Callback<void()>& notice : std::exchange(waiting_, {})) {
    if (setup == setupNumber_) notice();
  }
  for (const std::string& orderId : due) {
    if (setup == setupNumber_) TellPurchase(orderId);
  }
}

void Store::TellPurchase(const std::string& orderId) {
  const auto purchase = std::ranges::find(kept_, orderId, &Kept::orderId);
  // Confirmed by a callback since the ids were gathered.
  if (purchase == kept_.end()) return;
  const auto product = std::ranges::find(products_, purchase->productId, &StoreProduct::id);
  if (product == products_.end()) return; // not asked for this time
  if (purchase->isAwaited) {              // by now it is paid
    purchase->isAwaited = false;
    // The order keeps its id but gets a new receipt, now in the paid state and dated when it fell
    // due.
    purchase->receipt = Receipt(purchase->productId, orderId, StorePurchase::Paid, purchase->due, false);
    Save();
  }
  // Counted before the callback, which may confirm the purchase and so erase it. With times at 3
  // an unconfirmed purchase is told in three frames; after that it is still kept, and Buy refuses
  // the product until Confirm.
  purchase->times--;
  product->transactionId = orderId;
  product->receipt = purchase->receipt;
  notices_.onPurchase(StoreProduct(*product)); // whoever hears of it may end all this
}

void Store::Save() const {
  WriteFile(KeptFile(), ToJson(kept_), {.userOnly = true});
}

} // namespace engine
