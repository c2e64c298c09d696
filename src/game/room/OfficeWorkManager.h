#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "records/data/OfficeWork.h"

// The office work to which the player sends cards. Start-up adds it to the main object.
class OfficeWorkManager : public ComponentSingleton<OfficeWorkManager> {
 public:
  bool isEditPary = false; // the player chooses who goes
  int32_t selectSlotIndex = -1;
  std::array<std::array<int64_t, 4>, 3> editPartyCardUniqIDList{}; // who is chosen, for each slot

  bool IsSetEditPartyCard(int32_t partySlot, int64_t checkCardUniqidID) const {
    return static_cast<uint32_t>(partySlot) < editPartyCardUniqIDList.size() &&
           std::ranges::count(editPartyCardUniqIDList[partySlot], checkCardUniqidID) > 0;
  }

  // The player's; empty before they are known.
  static std::vector<proto::OfficeWorkWorkerSlotInfo> officeWorkWorkerSlots();
  static int64_t EndOf(const proto::OfficeWorkWorkerInfo& work); // seconds since 1970
  // Seconds until the first of those at work come back; 0 when nobody is.
  static int32_t GetOfficeWorkRemainTime();

  COMPONENT(OfficeWorkManager, ComponentSingleton<OfficeWorkManager>)
};
