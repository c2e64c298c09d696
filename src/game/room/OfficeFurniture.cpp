/*
 * Keeps the slots of the office per furniture type in the player prefs, as one JSON text, and
 * works out which furniture is seen in them. Load turns the remembered ids into slots of the right
 * length, or falls back on the usual set for a type never saved. Shown builds on Load and fills
 * the random slots from pieces that are still free. Slots hold unique ids of pieces, while Shown
 * gives furniture ids.
 */
#include "game/room/OfficeFurniture.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/OfficeTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/describe/Json.h"
#include "records/player/Items.h"

namespace OfficeFurniture {
namespace {

constexpr std::string_view key = "account/office_furniture";

cache::OfficeRoomFurnitureDeckCache Remembered() {
  cache::OfficeRoomFurnitureDeckCache all;
  // A text that can't be read counts as nothing remembered, so a half-filled result is thrown
  // away.
  if (!engine::FromJson(PlayerPrefsWrapper::GetString(key, "{}"), all)) return {};
  return all;
}

// 0 for a piece that the player doesn't have.
int32_t FurnitureOf(int64_t uniqid) {
  const auto piece = DiffResultDataManagerGen::Current().user_office_furniture().Find(uniqid);
  return piece ? piece->furnitureid : 0;
}

// EmptySlot when the player has no such piece.
int64_t PieceOf(int32_t furnitureid) {
  const auto& pieces = DiffResultDataManagerGen::Current().user_office_furniture();
  const auto piece = std::ranges::find(pieces, furnitureid, [](const auto& one) { return one->furnitureid; });
  return piece != pieces.end() ? (*piece)->uniqid : EmptySlot;
}

// What already stood there when the player got the office.
Slots Usual(OfficeRoomFurnitureType type) {
  constexpr int32_t desk = 1, plant = 105;
  // PieceOf gives EmptySlot for a desk or plant that the player lacks, so the slot then stays
  // empty.
  Slots slots(SlotCount(type), type == OfficeRoomFurnitureType::Poster ? RandomSlot : EmptySlot);
  if (type == OfficeRoomFurnitureType::Main) slots[0] = PieceOf(desk);
  if (type == OfficeRoomFurnitureType::Ornament) slots[1] = PieceOf(plant);
  return slots;
}

// Those that may stand somewhere by chance, and don't stand anywhere yet.
std::vector<int32_t> FreePieces(OfficeRoomFurnitureType type, const Slots& slots) {
  std::vector<int32_t> free;
  for (const auto& piece : DiffResultDataManagerGen::Current().user_office_furniture()) {
    const auto row = OfficeRoomFurnitureContainer::Find(piece->furnitureid);
    const bool isIn = piece->placement == 1 || type == OfficeRoomFurnitureType::Poster;
    const bool isMeant = row && row->furnitureType == type && isIn;
    if (isMeant && std::ranges::count(slots, piece->uniqid) == 0) free.push_back(piece->furnitureid);
  }
  return free;
}

// The number of the server's day, the same from one day start to the next, so that what Shown
// picks stays put meanwhile.
int64_t Today() {
  constexpr int64_t day = 86400;
  return UnixTime::ToUnixTime(SvTime::GetDateStartTime(SvTime::Now())) / day;
}

} // namespace

size_t SlotCount(OfficeRoomFurnitureType type) {
  switch (type) {
    case OfficeRoomFurnitureType::Ornament:
      return 4;
    case OfficeRoomFurnitureType::WallHanging:
    case OfficeRoomFurnitureType::Poster:
      return 5;
    default:
      return 1;
  }
}

Slots Load(OfficeRoomFurnitureType type) {
  const auto all = Remembered().furnitures;
  const auto known = std::ranges::find(all, type, &cache::OfficeRoomFurnitureCache::type);
  if (known == all.end()) return Usual(type);
  Slots slots(SlotCount(type), EmptySlot);
  for (size_t i = 0; i < std::min(slots.size(), known->uniqids.size()); i++) {
    const int64_t id = known->uniqids[i];
    // RandomSlot is no piece, so it has to pass before the check for ownership.
    if (id == RandomSlot || FurnitureOf(id) != 0) slots[i] = id;
  }
  return slots;
}

void Save(OfficeRoomFurnitureType type, const Slots& slots) {
  auto all = Remembered();
  // The old entry goes first, as Load takes the first one it finds of a type.
  std::erase_if(all.furnitures, [type](const auto& kind) { return kind.type == type; });
  all.furnitures.push_back({type, slots});
  PlayerPrefsWrapper::SetString(key, engine::ToJson(all));
}

std::vector<int32_t> Shown(OfficeRoomFurnitureType type) {
  const Slots slots = Load(type);
  std::vector<int32_t> free = FreePieces(type, slots), shown;
  // With 3 free pieces, day 20000 starts at index 2 and day 20001 at index 0. The check for empty
  // also prevents a division by zero.
  if (!free.empty()) std::ranges::rotate(free, free.begin() + Today() % std::ssize(free));
  auto next = free.begin();
  for (const int64_t id : slots) {
    const bool isByChance = id == RandomSlot && next != free.end();
    // Moving next on keeps a piece from filling two random slots; when they run out, the rest show
    // 0.
    shown.push_back(isByChance ? *next++ : id > 0 ? FurnitureOf(id) : 0);
  }
  return shown;
}

} // namespace OfficeFurniture
