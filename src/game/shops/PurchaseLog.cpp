/*
 * Keeps one journal entry in step with the store and writes it to the device. Each setter changes
 * its fields and then saves with an immediate flush, so the change is kept before the caller goes
 * on. Save stays in the base class, while the virtual StoredAs and UpdateFromProduct let the
 * Android entry add its receipt fields.
 */
#include "game/shops/PurchaseLog.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/describe/Json.h"
#include "engine/device/StoreReceipt.h"

PurchaseLog::PurchaseLog(int32_t idx, std::string_view product_id, int64_t game_server_trans_id)
    : index(idx), productId_(product_id), gameServerTransId_(game_server_trans_id) {}

void PurchaseLog::SetGameServerTransId(int64_t id) {
  gameServerTransId_ = id;
  Save(true);
}

void PurchaseLog::SetDeferred(bool isDeferred) {
  isDeferred_ = isDeferred;
  Save(true);
}

void PurchaseLog::SetProduct(const engine::StoreProduct& product) {
  product_ = product;
  UpdateFromProduct(product);
  Save(true);
}

void PurchaseLog::UpdateFromProduct(const engine::StoreProduct& product) {
  productId_ = product.id;
  storeTransId_ = product.transactionId;
  // Not among the described fields: an entry that is read back has 0 here until the store delivers
  // its product again.
  price = int32_t(product.price);
}

bool PurchaseLog::isEqualProduct(std::string_view product_id, std::string_view store_trans_id) const {
  return !productId_.empty() && productId_ == product_id && storeTransId_ == store_trans_id;
}

// The key comes from index, so that must match the place in the journal before this is called. An
// entry without a product writes nothing.
void PurchaseLog::Save(bool immediate) const {
  if (productId_.empty()) return;
  std::string json;
  engine::AppendJson(json, StoredAs(), this);
  PlayerPrefsWrapper::SetEncryptedString("purchase_log/log" + std::to_string(index), json);
  if (immediate) PlayerPrefsWrapper::Save();
}

const engine::Type& PurchaseLog::StoredAs() const {
  return engine::typeOf<PurchaseLog>;
}

const engine::Type& AndroidPurchaseLog::StoredAs() const {
  return engine::typeOf<AndroidPurchaseLog>;
}

void AndroidPurchaseLog::UpdateFromProduct(const engine::StoreProduct& product) {
  auto [json, signature] = engine::ReadReceipt(product.receipt);
  json_ = std::move(json);
  signature_ = std::move(signature);
  PurchaseLog::UpdateFromProduct(product);
}
