#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "net/social/Refused.h"
#include "records/ConstGen.h"
#include "records/data/OfficeWork.h"

namespace proto {
struct DiffUserOfficeWork;
struct FinishOfficeWorkReceiveData;
struct GetOfficeWorkOrderListReceiveData;
struct GetOfficeWorkProgressLogReceiveData;
struct ResetOfficeWorkOrderReceiveData;
struct StartOfficeWorkReceiveData;
struct StopOfficeWorkReceiveData;
} // namespace proto

// The office work to which the player sends cards: the orders on offer, who works and who is chosen for each slot, and
// the requests. Slots count from 0 here, from 1 at the server. Start-up adds it to the main object.
class OfficeWorkManager : public ComponentSingleton<OfficeWorkManager> {
 public:
  template <class Reply>
  using Success = engine::Callback<void(std::shared_ptr<Reply> reply)>;
  using Slots = std::vector<proto::OfficeWorkWorkerSlotInfo>;
  using Party = std::array<int64_t, ConstGen::OfficeWorkWorkerAssistCharaMax>; // unique ids of cards, 0 where nobody is

  std::vector<proto::OfficeWorkOrderInfo> officeWorkOrders; // as the server last told
  proto::OfficeWorkOrderResetInfo officeWorkOrderResetInfo;
  bool isMaintenance = false;
  int32_t selectOrderIndex = -1;
  int32_t selectSlotIndex = -1;
  bool isUpdateOrderList = false;  // other orders have come
  bool isPlayResultEffect = false; // somebody tells how the work went

  // The player chooses who goes, as long as it is held.
  [[nodiscard]] engine::Hold HoldEditParty();
  bool isEditPary() const { return partyEditors_ > 0; }

  // Null when there is no such order any more: the list may have changed since it was chosen.
  const proto::OfficeWorkOrderInfo* SelectedOrder() const;

  // The player's; empty before they are known.
  static Slots officeWorkWorkerSlots();
  // Null for a slot without work.
  static const proto::OfficeWorkWorkerInfo* WorkOf(const Slots& slots, int32_t slot);
  static int64_t EndOf(const proto::OfficeWorkWorkerInfo& work); // seconds since 1970
  static bool IsFinished(const proto::OfficeWorkWorkerSlotInfo& slot);
  static bool IsShut(const proto::OfficeWorkWorkerSlotInfo& slot); // locked, or its time is over

  // Requests
  void GetOffiseWorkOrderList(const Success<proto::GetOfficeWorkOrderListReceiveData>& cb, const Refused& cb_warning);
  void RemoveOfficeWorkOrderNew(const std::vector<int64_t>& removeOfficeWorkOrderids);
  void ResetOfficeWorkOrder(const Success<proto::ResetOfficeWorkOrderReceiveData>& onComplete,
                            const Refused& cbWarning);
  void StartOfficeWork(int32_t slot, int64_t officeWorkOrderID, const std::vector<int64_t>& assistCardUniqIDList,
                       const Success<proto::StartOfficeWorkReceiveData>& onComplete, const Refused& cbWarning);
  void StopOfficeWork(int32_t slot, const Success<proto::StopOfficeWorkReceiveData>& onComplete,
                      const Refused& cbWarning);
  void FinishOfficeWork(const std::vector<int32_t>& slots,
                        const Success<proto::FinishOfficeWorkReceiveData>& onComplete, const Refused& cbWarning);
  // Behind the panel that shows it, which can be left meanwhile.
  void GetSystemLog(int32_t slot, const Success<proto::GetOfficeWorkProgressLogReceiveData>& onComplete,
                    const Refused& cbWarning);
  void CheckSendError(int64_t errorCode, const std::string& str, const Refused& cb_warning);

  // Who works in a slot, or was last agreed on for it; and who is being chosen. There are as many as slots: what lies
  // beyond them is empty, and stays so.
  Party orderParty(int32_t partySlot) const { return PartyOf(orderParties_, partySlot); }
  Party editParty(int32_t partySlot) const { return PartyOf(editParties_, partySlot); }
  void SetOrderPartyAssistCard(int32_t partySlot, int32_t cardIndex, int64_t cardUniqidID);
  void SetEditPartyAssistCard(int32_t partySlot, int32_t cardIndex, int64_t cardUniqidID);
  void ClearOrderParty(int32_t partySlot);
  void ClearEditParty(int32_t partySlot);
  void ClearAllEditParty();
  bool IsSetEditPartyCard(int32_t partySlot, int64_t checkCardUniqidID) const;
  bool IsInOtherParty(int32_t partySlot, int64_t cardUniqidID) const; // works for another slot

  // Leads home when office work is shut.
  void DrawMaintenanceMessage() const;

  // Called by PlayerDataHooks.
  void OnDiffUserOfficeWorkReceive(const proto::DiffUserOfficeWork& diff);

  void OnCreated() override;

  COMPONENT(OfficeWorkManager, ComponentSingleton<OfficeWorkManager>)

 private:
  using Parties = std::vector<Party>;

  static Party PartyOf(const Parties& parties, int32_t slot);
  static void SetCard(Parties& parties, int32_t slot, int32_t position, int64_t card);
  static void Clear(Parties& parties, int32_t slot);

  template <class Request, class Reply = typename Request::Reply>
  void Send(const Request& request, const Success<Reply>& onSuccess, const Refused& cbWarning);
  Refused Checked(const Refused& cbWarning);

  Parties orderParties_, editParties_;
  int32_t partyEditors_ = 0;
};

// How the work goes on, for whoever counts down.
class RoomDispatchManager {
 public:
  // Seconds until the first of those at work come back; 0 when nobody is.
  static int64_t GetOfficeWorkRemainTime();
  static bool IsOfficeWorkStop() { return GetOfficeWorkRemainTime() == 0; }
};
