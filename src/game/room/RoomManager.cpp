/*
 * Sends the room's requests to the social server and remembers whether it refused one for
 * maintenance. The public calls go through Send, which hands successes to the caller and leads
 * failures through CheckSendError, where isMaintenance is set. DrawMaintenanceMessage reads that
 * flag in a separate step, so a caller can react to its own error first.
 */
#include "game/room/RoomManager.h"

#include <algorithm>

#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/Cards.h"
#include "records/methods/OfficeWork.h"
#include "ui/navigation/PageManager.h"

RoomManager& RoomManager::Get() {
  Create();
  return *instance();
}

template <class Request, class Reply>
void RoomManager::Send(const Request& request, const Success<Reply>& cb, const Refused& cb_warning) {
  SocialsvProtoGen::Send(request, cb, {this, [this, cb_warning](int64_t code, const std::string& text) {
                                         CheckSendError(code, text, cb_warning);
                                       }});
}

void RoomManager::SendPresent(int32_t cardid, int32_t item_id, int32_t num,
                              const Success<proto::UseCharaPresentItemReceiveData>& cb_success,
                              const Refused& cb_warning) {
  Send(proto::UseCharaPresentItemSendData{cardid, item_id, num}, cb_success, cb_warning);
}

void RoomManager::UpdateOfficeRoomPlacementFurniture(
    const Furniture& info, const Success<proto::UpdateOfficeRoomPlacementFurnitureReceiveData>& cb,
    const Refused& cb_warning) {
  // Cleared before sending, so that afterwards the flag tells of this request and not of an
  // earlier one; SendPresent leaves it as it was.
  isMaintenance = false;
  proto::UpdateOfficeRoomPlacementFurnitureSendData request;
  std::ranges::copy_if(info, std::back_inserter(request.placement_furniture.furnitures), [](const auto& kind) {
    return kind.type != OfficeRoomFurnitureType::None && kind.type != OfficeRoomFurnitureType::Poster;
  });
  Send(request, cb, cb_warning);
}

void RoomManager::UpdateOfficeRoomFurnitureRandomSetting(
    const FurnitureFlags& info, const Success<proto::UpdateOfficeRoomPlacementFurnitureFlagReceiveData>& cb,
    const Refused& cb_warning) {
  isMaintenance = false;
  Send(proto::UpdateOfficeRoomPlacementFurnitureFlagSendData{info}, cb, cb_warning);
}

void RoomManager::CheckSendError(int64_t errorCode, const std::string& str, const Refused& cb_warning) {
  // Set before cb_warning runs, so that the callback may already call DrawMaintenanceMessage.
  if (static_cast<SvErr>(static_cast<int32_t>(errorCode)) == SvErr::MaintenanceContentWarn) isMaintenance = true;
  cb_warning(errorCode, str);
}

void RoomManager::DrawMaintenanceMessage() const {
  if (isMaintenance) PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
}
