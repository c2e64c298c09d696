#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/Singleton.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/data/OfficeWork.h"

namespace proto {
struct UpdateOfficeRoomPlacementFurnitureFlagReceiveData;
struct UpdateOfficeRoomPlacementFurnitureReceiveData;
struct UseCharaPresentItemReceiveData;
} // namespace proto

// What the room's pages ask of the server: presents for characters, and the furniture of the office. Whoever needs it
// first creates it.
class RoomManager : public Singleton<RoomManager> {
 public:
  template <class Reply>
  using Success = engine::Callback<void(std::shared_ptr<Reply> reply)>;
  using Furniture = std::vector<cache::OfficeRoomFurnitureCache>;
  using FurnitureFlags = std::vector<proto::OfficeRoomPlacementFurnitureInfo>;

  bool isMaintenance = false; // the server has said so since the player was last at home

  static RoomManager& Get(); // made when there is none yet

  void SendPresent(int32_t cardid, int32_t item_id, int32_t num,
                   const Success<proto::UseCharaPresentItemReceiveData>& cb_success, const Refused& cb_warning);
  // The kinds that are given; posters have no places of their own choice.
  void UpdateOfficeRoomPlacementFurniture(const Furniture& info,
                                          const Success<proto::UpdateOfficeRoomPlacementFurnitureReceiveData>& cb,
                                          const Refused& cb_warning);
  void UpdateOfficeRoomFurnitureRandomSetting(
      const FurnitureFlags& info, const Success<proto::UpdateOfficeRoomPlacementFurnitureFlagReceiveData>& cb,
      const Refused& cb_warning);
  void CheckSendError(int64_t errorCode, const std::string& str, const Refused& cb_warning);

  // Leads home when the room is shut.
  void DrawMaintenanceMessage() const;

 private:
  template <class Request, class Reply = typename Request::Reply>
  void Send(const Request& request, const Success<Reply>& cb, const Refused& cb_warning);
};
