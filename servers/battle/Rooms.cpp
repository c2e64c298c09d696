/*
 * Keeps the list of rooms and searches it from the oldest on, by user, id or kind of battle.
 * Callers get shared pointers, so a room dropped from the list lives on while somebody holds it.
 * Leave and Step drop those that are over.
 */
#include "Rooms.h"

#include <algorithm>

#include "Room.h"

namespace servers {
namespace {

std::shared_ptr<Room> FindIf(const std::vector<std::shared_ptr<Room>>& rooms, const auto& condition) {
  const auto found = std::ranges::find_if(rooms, [&](const auto& room) { return condition(*room); });
  return found != rooms.end() ? *found : nullptr;
}

// Nobody comes back there.
bool IsOver(const Room& room) {
  const auto isDone = [](const auto& member) { return member->hasTakenResult && !member->awaitsOutcome; };
  // all_of also holds for no members, so a new room needs one before the next Step unless
  // CanMeetAgain keeps it.
  return std::ranges::all_of(room.Members(), isDone) && !room.CanMeetAgain();
}

} // namespace

std::shared_ptr<Room> Rooms::Open(WorkerType type, int32_t contentid, Chance& chance) {
  // Ids count up from 1.
  return rooms_.emplace_back(std::make_shared<Room>(++lastId_, type, contentid, chance));
}

std::shared_ptr<Room> Rooms::OfUser(int32_t userid) const {
  return FindIf(rooms_, [&](const Room& room) {
    const Room::Member* member = room.FindMember(userid);
    // Who merely awaits the others' outcome is free for another room.
    return member && !member->hasTakenResult;
  });
}

std::shared_ptr<Room> Rooms::Find(int64_t id) const {
  return FindIf(rooms_, [&](const Room& room) { return room.id == id; });
}

std::shared_ptr<Room> Rooms::FindOpen(WorkerType type, int32_t contentid) const {
  return FindIf(rooms_, [&](const Room& room) {
    return room.type == type && room.contentid == contentid && room.passwd.empty() && room.IsOpen();
  });
}

void Rooms::Leave(int32_t userid) {
  // This copy keeps the room alive through the erase below.
  const std::shared_ptr<Room> room = OfUser(userid);
  if (!room) return;
  Room::Member& member = *room->FindMember(userid);
  member.hasTakenResult = true;
  room->GiveUp(member);
  if (IsOver(*room)) std::erase(rooms_, room);
}

void Rooms::Step() {
  std::erase_if(rooms_, [](const auto& room) { return IsOver(*room); });
  for (const auto& room : rooms_) room->Step();
}

} // namespace servers
