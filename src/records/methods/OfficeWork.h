/*
 * Declares the data exchanged for the office room and its work orders. An order is named by its
 * 64-bit office_work_orderid until StartOfficeWork pairs it with a worker slot; the stop, finish
 * and progress log calls then use slot numbers alone. Each SendData struct names its Method and
 * Reply type, and the numbers run from 214 to 223, directly after the home calls.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/OfficeWork.h"

// The office room and office work.

namespace proto {

struct ReceiveOfficeRoomStaminaSendData {
  static constexpr int Method = 214;
  using Reply = struct ReceiveOfficeRoomStaminaReceiveData;
  DESCRIBE(ReceiveOfficeRoomStaminaSendData)
};

struct ReceiveOfficeRoomStaminaReceiveData {
  // Two plain counts, so a reply with nothing to receive and a default-constructed one both read
  // as 0 and 0.
  int32_t receive_stamina_normal = 0;
  int32_t receive_stamina_purchase = 0;
  DESCRIBE(ReceiveOfficeRoomStaminaReceiveData, receive_stamina_normal, receive_stamina_purchase)
};

struct UpdateOfficeRoomPlacementFurnitureSendData {
  static constexpr int Method = 215;
  using Reply = struct UpdateOfficeRoomPlacementFurnitureReceiveData;
  // Held by value, so filling the request copies or moves a whole deck object into it.
  cache::OfficeRoomFurnitureDeckCache placement_furniture;
  DESCRIBE(UpdateOfficeRoomPlacementFurnitureSendData, placement_furniture)
};

struct UpdateOfficeRoomPlacementFurnitureReceiveData {
  DESCRIBE(UpdateOfficeRoomPlacementFurnitureReceiveData)
};

struct UpdateOfficeRoomPlacementFurnitureFlagSendData {
  static constexpr int Method = 216;
  using Reply = struct UpdateOfficeRoomPlacementFurnitureFlagReceiveData;
  // A list of OfficeRoomPlacementFurnitureInfo, not the deck object of call 215, so the two update
  // requests are filled from different types.
  std::vector<OfficeRoomPlacementFurnitureInfo> furnitures;
  DESCRIBE(UpdateOfficeRoomPlacementFurnitureFlagSendData, furnitures)
};

struct UpdateOfficeRoomPlacementFurnitureFlagReceiveData {
  DESCRIBE(UpdateOfficeRoomPlacementFurnitureFlagReceiveData)
};

struct GetOfficeWorkOrderListSendData {
  static constexpr int Method = 217;
  using Reply = struct GetOfficeWorkOrderListReceiveData;
  DESCRIBE(GetOfficeWorkOrderListSendData)
};

struct GetOfficeWorkOrderListReceiveData {
  std::vector<OfficeWorkOrderInfo> office_work_orders;
  OfficeWorkOrderResetInfo order_reset_info;
  DESCRIBE(GetOfficeWorkOrderListReceiveData, office_work_orders, order_reset_info)
};

struct RemoveOfficeWorkOrderNewSendData {
  static constexpr int Method = 218;
  using Reply = struct RemoveOfficeWorkOrderNewReceiveData;
  std::vector<int64_t> office_work_orderids;
  DESCRIBE(RemoveOfficeWorkOrderNewSendData, office_work_orderids)
};

struct RemoveOfficeWorkOrderNewReceiveData {
  DESCRIBE(RemoveOfficeWorkOrderNewReceiveData)
};

struct ResetOfficeWorkOrderSendData {
  static constexpr int Method = 219;
  using Reply = struct ResetOfficeWorkOrderReceiveData;
  int32_t money = 0;
  DESCRIBE(ResetOfficeWorkOrderSendData, money)
};

struct ResetOfficeWorkOrderReceiveData {
  // The same two fields as GetOfficeWorkOrderListReceiveData, so a caller can replace its list and
  // reset info from this reply without asking again.
  std::vector<OfficeWorkOrderInfo> office_work_orders;
  OfficeWorkOrderResetInfo order_reset_info;
  DESCRIBE(ResetOfficeWorkOrderReceiveData, office_work_orders, order_reset_info)
};

struct StartOfficeWorkSendData {
  static constexpr int Method = 220;
  using Reply = struct StartOfficeWorkReceiveData;
  // The slot is 32-bit and the order id 64-bit; assigning them the wrong way round compiles but
  // can cut the id short.
  int32_t office_work_worker_slot_no = 0;
  int64_t office_work_orderid = 0;
  std::vector<int64_t> assist_card_uniqids;
  DESCRIBE(StartOfficeWorkSendData, office_work_worker_slot_no, office_work_orderid, assist_card_uniqids)
};

struct StartOfficeWorkReceiveData {
  DESCRIBE(StartOfficeWorkReceiveData)
};

struct StopOfficeWorkSendData {
  static constexpr int Method = 221;
  using Reply = struct StopOfficeWorkReceiveData;
  int32_t office_work_worker_slot_no = 0;
  DESCRIBE(StopOfficeWorkSendData, office_work_worker_slot_no)
};

struct StopOfficeWorkReceiveData {
  DESCRIBE(StopOfficeWorkReceiveData)
};

struct FinishOfficeWorkSendData {
  static constexpr int Method = 222;
  using Reply = struct FinishOfficeWorkReceiveData;
  // A vector in spite of its singular name, so several slots can be finished in one call, while
  // StopOfficeWorkSendData takes a single slot.
  std::vector<int32_t> office_work_worker_slot_no;
  DESCRIBE(FinishOfficeWorkSendData, office_work_worker_slot_no)
};

struct FinishOfficeWorkReceiveData {
  std::vector<OfficeWorkWorkerResultInfo> result_infos;
  // Stored as int32_t, not the int8_t used for flags in the other headers, and in a vector apart
  // from result_infos. Their lengths are not tied together, so check both before pairing by index.
  std::vector<int32_t> is_rare_order;
  DESCRIBE(FinishOfficeWorkReceiveData, result_infos, is_rare_order)
};

struct GetOfficeWorkProgressLogSendData {
  static constexpr int Method = 223;
  using Reply = struct GetOfficeWorkProgressLogReceiveData;
  int32_t office_work_worker_slot_no = 0;
  DESCRIBE(GetOfficeWorkProgressLogSendData, office_work_worker_slot_no)
};

struct GetOfficeWorkProgressLogReceiveData {
  std::vector<cache::OfficeWorkProgressLogCache> logs;
  DESCRIBE(GetOfficeWorkProgressLogReceiveData, logs)
};

} // namespace proto
