/*
 * Puts the steps of a purchase into Google Play requests for the social server, and hands its
 * replies to the callbacks that the base class passes in. Start and comeback both give back a
 * transaction id, the end gives back what was completed with the new lineups, and the cancel is
 * sent without waiting for a result. Of a refusal only the code goes on; the text is dropped.
 */
#include "game/shops/AndroidPlatformPurchaser.h"

#include "game/shops/PurchaseLogManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Shops.h"

AndroidPlatformPurchaser::AndroidPlatformPurchaser() {
  // Set here because Initialize creates the journal later, and its entries have to be
  // AndroidPurchaseLog by then: the casts below rely on it.
  PurchaseLogManager::jsonLogType = [](int32_t idx, std::string_view product_id,
                                       int64_t game_server_trans_id) -> std::unique_ptr<PurchaseLog> {
    return std::make_unique<AndroidPurchaseLog>(idx, product_id, game_server_trans_id);
  };
}

void AndroidPlatformPurchaser::Send_PurchaseStart(int32_t lineup_id, const std::string& product_id,
                                                  const TransactionOpened& on_succeeded, const Warned& on_failed) {
  SocialsvProtoGen::Send(proto::GooglePlayPurchaseStartSendData{lineup_id, product_id},
                         {this, [on_succeeded](const auto& reply) { on_succeeded(reply->gavrinTransId); }},
                         {this, [on_failed](int64_t code, const std::string&) { on_failed(code); }});
}

void AndroidPlatformPurchaser::Send_PurchaseEnd(const PurchaseLog& log,
                                                const engine::Callback<void(const Completed&)>& on_succeeded,
                                                const Warned& on_failed) {
  // A cast to a reference throws std::bad_cast when the entry is of another type, so there is no
  // null to check.
  const auto& entry = dynamic_cast<const AndroidPurchaseLog&>(log);
  // The bill names the server's transaction, so the entry must have got its id from a start or a
  // comeback before this.
  const proto::GooglePlayPurchaseBillInfo bill{entry.signature(), entry.json(), entry.gameServerTransId()};
  SocialsvProtoGen::Send(proto::GooglePlayPurchaseProductCompleteSendData{bill, entry.price},
                         {this,
                          [on_succeeded](const auto& reply) {
                            on_succeeded(Completed{reply->comp, reply->lineup_info});
                          }},
                         {this, [on_failed](int64_t code, const std::string&) { on_failed(code); }});
}

void AndroidPlatformPurchaser::Send_PurchaseCancel(int64_t gavrinTransId, const std::string& failure_reason) {
  SocialsvProtoGen::SendQuietly(proto::GooglePlayPurchaseCancelSendData{gavrinTransId, failure_reason});
}

void AndroidPlatformPurchaser::Send_PurchaseComeback(int32_t lineup_id, const PurchaseLog& log,
                                                     const TransactionOpened& on_succeeded, const Warned& on_failed) {
  const auto& entry = dynamic_cast<const AndroidPurchaseLog&>(log);
  // No transaction id goes along, since the reply is what brings one; the server gets the
  // receipt's json to go by.
  SocialsvProtoGen::Send(proto::GooglePlayPurchaseComebackSendData{lineup_id, entry.productId(), entry.json()},
                         {this, [on_succeeded](const auto& reply) { on_succeeded(reply->gavrinTransId); }},
                         {this, [on_failed](int64_t code, const std::string&) { on_failed(code); }});
}
