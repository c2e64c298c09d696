#pragma once

#include <cstdint>
#include <vector>

#include "records/data/OfficeWork.h"

// Where the player's furniture stands in the office. The server keeps it, but never tells: this device remembers what
// it has sent.
namespace OfficeFurniture {

using Slots = std::vector<int64_t>; // the unique id of the piece in each place, or one of these:
inline constexpr int64_t EmptySlot = -1, RandomSlot = 0;

size_t SlotCount(OfficeRoomFurnitureType type);

// Until the player has changed anything, a desk and a plant stand there. Posters hang by themselves: nobody chooses
// places for them. Places of pieces that the player no longer has are empty.
Slots Load(OfficeRoomFurnitureType type);
void Save(OfficeRoomFurnitureType type, const Slots& slots);

// Which furniture is seen in each place now, 0 for none. Where one by chance stands it is another each day.
std::vector<int32_t> Shown(OfficeRoomFurnitureType type);

} // namespace OfficeFurniture
