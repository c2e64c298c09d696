// The furniture of the player's office: where each piece stands, and which ones may stand there by chance.
#include <algorithm>

#include "data/tables/OfficeTables.h"
#include "game/room/OfficeFurniture.h"
#include "records/methods/OfficeWork.h"
#include "records/player/Items.h"
#include "servers/SocialTurn.h"

namespace servers {
namespace {

using Placed = cache::OfficeRoomFurnitureCache;

// Each place has a piece of the player's, one by chance or none; no piece stands in two of them.
void Check(const SocialTurn& turn, const Placed& placed) {
  using enum OfficeRoomFurnitureType;
  if (placed.type != Main && placed.type != Ornament && placed.type != WallHanging) {
    throw ProtocolError("nobody chooses places for that kind of furniture");
  }
  // The list has one entry for each place, so a place without a piece must be sent as EmptySlot
  // and not left out.
  if (placed.uniqids.size() != OfficeFurniture::SlotCount(placed.type)) throw ProtocolError("there are other places");
  for (const int64_t id : placed.uniqids) {
    // These two marks are no pieces: they skip the lookup and may stand in several places at once.
    if (id == OfficeFurniture::EmptySlot || id == OfficeFurniture::RandomSlot) continue;
    const auto piece = turn.Find<proto::UserOfficeFurnitureInfo>(id);
    const auto row = piece ? turn.Table<OfficeRoomFurnitureContainer>().Get(piece->furnitureid) : nullptr;
    // row is null if the player lacks the piece or the table does not know it. The count includes
    // the piece itself, so 1 is normal, while 7, 8, 7 is refused.
    if (!row || row->furnitureType != placed.type || std::ranges::count(placed.uniqids, id) > 1) {
      Refuse(SvErr::Generic, "その家具は、そこに置けません。");
    }
  }
}

// Replaces the stored places kind by kind after Check has passed them. A request with only Main
// leaves the places of Ornament and WallHanging alone.
proto::UpdateOfficeRoomPlacementFurnitureReceiveData UpdateOfficeRoomPlacementFurniture(
    SocialTurn& turn, const proto::UpdateOfficeRoomPlacementFurnitureSendData& request) {
  for (const Placed& placed : request.placement_furniture.furnitures) {
    Check(turn, placed);
    std::vector<Placed>& all = turn.player->furniture.furnitures;
    // Erasing first keeps at most one entry for each kind; if the request names a kind twice, the
    // later one stays.
    std::erase_if(all, [&](const Placed& other) { return other.type == placed.type; });
    all.push_back(placed);
  }
  return {};
}

proto::UpdateOfficeRoomPlacementFurnitureFlagReceiveData UpdateOfficeRoomPlacementFurnitureFlag(
    SocialTurn& turn, const proto::UpdateOfficeRoomPlacementFurnitureFlagSendData& request) {
  for (const proto::OfficeRoomPlacementFurnitureInfo& flag : request.furnitures) {
    auto piece = turn.Find<proto::UserOfficeFurnitureInfo>(flag.furniteure_uniqid);
    if (!piece) Refuse(SvErr::Generic, "その家具は持っていません。");
    piece->placement = flag.placement != 0;
    // piece is a copy, so the changed flag is lost without Put. The places above are changed
    // directly in the player and need none.
    turn.Put(*piece);
  }
  return {};
}

const SocialMethods furniture{answers<UpdateOfficeRoomPlacementFurniture>,
                              answers<UpdateOfficeRoomPlacementFurnitureFlag>};

} // namespace
} // namespace servers
