#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "records/enums/Battle.h"
#include "servers/Chance.h"

namespace servers {

class Room;

// The rooms of the action server. The social server opens them, the members' lines hold theirs until they end.
class Rooms {
 public:
  std::shared_ptr<Room> Open(WorkerType type, int32_t contentid, Chance& chance);
  // Each answers null when there is none.
  std::shared_ptr<Room> OfUser(int32_t userid) const;
  std::shared_ptr<Room> Find(int64_t id) const;
  const std::vector<std::shared_ptr<Room>>& All() const { return rooms_; }
  // Rooms in which somebody of the house waits are opened when a player comes. Until then they have such ids.
  static int64_t OfTheHouse(int32_t contentid) { return -contentid; }
  std::shared_ptr<Room> FindOpen(WorkerType type, int32_t contentid) const;
  // The user has what there was to have, or gives up. The last one closes the room.
  void Leave(int32_t userid);

  // What happens in them by itself.
  void Step();

 private:
  std::vector<std::shared_ptr<Room>> rooms_;
  int64_t lastId_ = 0;
};

} // namespace servers
