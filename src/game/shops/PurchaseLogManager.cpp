/*
 * Holds the journal in a vector and mirrors it in the encrypted preferences, as a count and one
 * JSON text for each place. An entry's index is its place in the vector, so deletions share one
 * template that renumbers and rewrites what is left. Loading and saving both need jsonLogType to
 * be set first.
 */
#include "game/shops/PurchaseLogManager.h"

#include <algorithm>

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/describe/Json.h"

namespace {

constexpr std::string_view keyCount = "purchase_log/count";

} // namespace

PurchaseLog* PurchaseLogManager::CreateLog(std::string_view product_id, int64_t game_server_trans_id) {
  if (product_id.empty() || !jsonLogType) return nullptr;
  logs.push_back(jsonLogType(int32_t(logs.size()), product_id, game_server_trans_id));
  SaveLogs();
  return logs.back().get();
}

// Written at once, in one piece: an entry that came back would be sent again.
template <class Condition>
void PurchaseLogManager::DeleteLogs(Condition condition) {
  // Of the entries 0, 1 and 2, deleting 1 makes the last one 1 and the count 2. LoadLogs stops at
  // the count, so a text under a higher number isn't read.
  if (std::erase_if(logs, [&](const auto& log) { return condition(*log); }) == 0) return;
  for (size_t i = 0; i < logs.size(); i++) logs[i]->index = int32_t(i);
  SaveLogs();
}

void PurchaseLogManager::DeleteLog(PurchaseLog* log) {
  DeleteLogs([log](const PurchaseLog& one) { return &one == log; });
}

void PurchaseLogManager::DeleteDeferredLogs() {
  DeleteLogs([](const PurchaseLog& log) { return log.isDeferred(); });
}

void PurchaseLogManager::DeleteUnpaidLogs(std::string_view product_id, const PurchaseLog* kept) {
  // The id is copied because the view may point into an entry that this very pass destroys.
  DeleteLogs([product_id = std::string(product_id), kept](const PurchaseLog& log) {
    return log.productId() == product_id && !log.isPaid() && &log != kept;
  });
}

void PurchaseLogManager::DeleteAllLogs() {
  DeleteLogs([](const PurchaseLog&) { return true; });
}

PurchaseLog* PurchaseLogManager::FindLog(std::string_view product_id, std::string_view store_trans_id) const {
  // An empty transaction would match an entry that isn't paid; this overload is for paid ones.
  if (store_trans_id.empty()) return nullptr;
  const auto log =
      std::ranges::find_if(logs, [&](const auto& one) { return one->isEqualProduct(product_id, store_trans_id); });
  return log != logs.end() ? log->get() : nullptr;
}

PurchaseLog* PurchaseLogManager::FindLog(std::string_view product_id) const {
  const auto log = std::ranges::find_if(logs, [&](const auto& one) { return one->isEqualProduct(product_id, ""); });
  return log != logs.end() ? log->get() : nullptr;
}

std::vector<engine::Ref<PurchaseLog>> PurchaseLogManager::GetPendingProducts(
    const std::set<std::string>& goodses) const {
  std::vector<engine::Ref<PurchaseLog>> pending;
  for (const auto& log : logs) {
    // Goods give the lineup id to ask the server anew with; a transaction number lets the receipt
    // be sent straight away. With neither there is no way to finish it.
    const bool isKnown = goodses.contains(log->productId()) || log->gameServerTransId() != 0;
    if (log->isPaid() && log->isPending && isKnown) pending.push_back(log.get());
  }
  return pending;
}

void PurchaseLogManager::LoadLogs() {
  if (!jsonLogType) return;
  logs.clear();
  const int32_t count = PlayerPrefsWrapper::GetDecryptedInt(keyCount);
  for (int32_t i = 0; i < count; i++) {
    const std::string json = PlayerPrefsWrapper::GetDecryptedString("purchase_log/log" + std::to_string(i));
    if (json.empty()) continue;
    // Numbered by what was loaded, not by i: if text 1 of three can't be read, text 2 becomes
    // entry 1.
    auto log = jsonLogType(int32_t(logs.size()), "", 0);
    if (!engine::ReadJson(json, log->StoredAs(), log.get())) continue;
    // This flag isn't stored. What is still in the journal at loading was interrupted, so it is
    // set here.
    log->isPending = true;
    logs.push_back(std::move(log));
  }
}

void PurchaseLogManager::SaveLogs() {
  if (!jsonLogType) return;
  PlayerPrefsWrapper::SetEncryptedInt(keyCount, int32_t(logs.size()));
  // No flush for the single entries: the one below covers them and the count.
  for (const auto& log : logs) log->Save(false);
  PlayerPrefsWrapper::Save();
}
