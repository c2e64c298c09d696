#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/Singleton.h"
#include "game/shops/PurchaseLog.h"

// The journal of purchases: it survives whatever ends the client, and so no payment is lost. It lives as long as the
// store layer, which deletes an entry only when nothing is owed for it any more.
class PurchaseLogManager : public Singleton<PurchaseLogManager> {
 public:
  // Makes an entry for the store of this device. Until one is known nothing is read or kept.
  static inline std::unique_ptr<PurchaseLog> (*jsonLogType)(int32_t idx, std::string_view product_id,
                                                            int64_t game_server_trans_id) = nullptr;

  std::vector<std::unique_ptr<PurchaseLog>> logs;

  // Null without a product.
  PurchaseLog* CreateLog(std::string_view product_id, int64_t game_server_trans_id);
  void DeleteLog(PurchaseLog* log);
  void DeleteDeferredLogs();
  // What was begun and never paid, but for one that is only beginning.
  void DeleteUnpaidLogs(std::string_view product_id, const PurchaseLog* kept = nullptr);
  void DeleteAllLogs();

  PurchaseLog* FindLog(std::string_view product_id, std::string_view store_trans_id) const;
  PurchaseLog* FindLog(std::string_view product_id) const; // the first one that isn't paid

  // Those that were paid and wait. Without the goods that the player bought only those can be finished of which the
  // server knows already.
  std::vector<engine::Ref<PurchaseLog>> GetPendingProducts(const std::set<std::string>& goodses) const;

  void OnSCreate() override { LoadLogs(); }
  void OnSDelete() override { SaveLogs(); }

 private:
  void LoadLogs();
  void SaveLogs();
  template <class Condition>
  void DeleteLogs(Condition condition);
};
