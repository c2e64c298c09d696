/*
 * Keeps the slots of three kinds of furniture, each as edited and as last saved, and draws those
 * of the selected kind. The edits go through Put, which writes into the selected slot and draws
 * all slots again. The page asks for the kinds that differ, sends them, and calls TakeAsSaved once
 * that has worked. Initialize has to come first, as the slots are empty before it.
 */
#include "pages/room/RoomFurnitureSelectGroup.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "records/player/Items.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"

DESCRIPTION_OF(RoomFurnitureSelectGroup::SelectFurniture, go_BaseIcon, cmp_ItemIconImage, go_SelectFrame,
               go_RandomFrame)
COMPONENT_FIELDS(RoomFurnitureSelectGroup, cmp_SelectFurnitures)

using OfficeFurniture::EmptySlot;
using OfficeFurniture::RandomSlot;

void RoomFurnitureSelectGroup::Initialize(OfficeRoomFurnitureType type) {
  for (EditFurnitureInfo& kind : furnitureInfo_) {
    // Both start out equal, so nothing counts as changed until the first edit.
    kind.initial = kind.setFurnitureUniqids = OfficeFurniture::Load(kind.type);
  }
  SetSelectType(type);
}

void RoomFurnitureSelectGroup::SetSelectType(OfficeRoomFurnitureType type) {
  const auto kind = std::ranges::find(furnitureInfo_, type, &EditFurnitureInfo::type);
  // A kind without slots here, such as Poster, leaves the selection as it was.
  if (kind == furnitureInfo_.end()) return;
  selectType_ = size_t(kind - furnitureInfo_.begin());
  // Kinds may differ in their number of slots, so an old index might not fit the new one.
  selectIndex_ = 0;
  ShowSlots();
}

// What is seen

void RoomFurnitureSelectGroup::ShowSlots() {
  for (size_t i = 0; i < cmp_SelectFurnitures.size(); i++) {
    const bool isThere = i < Edited().setFurnitureUniqids.size();
    Show(cmp_SelectFurnitures[i].go_BaseIcon, isThere);
    if (isThere) ShowSlot(i);
  }
}

void RoomFurnitureSelectGroup::ShowSlot(size_t slot) {
  const auto& [base, picture, frame, random] = cmp_SelectFurnitures[slot];
  const int64_t value = Edited().setFurnitureUniqids[slot];
  const auto piece = DiffResultDataManagerGen::Current().user_office_furniture().Find(value);
  if (picture) {
    Icon& icon = picture->icon();
    icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::OfficeFurniture, .id = piece ? piece->furnitureid : 0});
    // A slot without a known piece hides the picture and its back but keeps the button on, so that
    // an empty slot can be chosen too. Its long touch gets no event, as there is nothing to tell
    // about.
    if (icon.item) icon.item->SetVisble(piece != nullptr);
    if (icon.backImage) icon.backImage->SetVisble(piece != nullptr);
    if (icon.num) icon.num->SetVisble(false);
    if (icon.longDownButton) {
      icon.longDownButton->SetEnable(true);
      icon.longDownButton->SetVisble(true);
    }
    IconDetails::SetTouch(icon, "ChangeEditFurnitureSelect", int32_t(slot), piece ? "OpenItemSimpleDetail" : "");
  }
  Show(frame, int32_t(slot) == selectIndex_);
  Show(random, value == RandomSlot);
}

// The choice

void RoomFurnitureSelectGroup::ChangeEditFurnitureSelect(int32_t slot) {
  if (size_t(slot) >= Edited().setFurnitureUniqids.size()) return;
  selectIndex_ = slot;
  ShowSlots();
}

void RoomFurnitureSelectGroup::FocusSlot() {
  const auto& slots = Edited().setFurnitureUniqids;
  // Starts after the selected slot and goes round once: with 4 slots and 2 selected it looks at 3,
  // 0 and 1. RandomSlot doesn't count as empty. If none is empty, the selection stays.
  for (size_t i = 1; i < slots.size(); i++) {
    const size_t slot = (size_t(selectIndex_) + i) % slots.size();
    if (slots[slot] == EmptySlot) return ChangeEditFurnitureSelect(int32_t(slot));
  }
}

void RoomFurnitureSelectGroup::Put(int64_t value) {
  auto& slots = Edited().setFurnitureUniqids;
  if (size_t(selectIndex_) < slots.size()) slots[size_t(selectIndex_)] = value;
  ShowSlots();
}

void RoomFurnitureSelectGroup::ChangeFurniture(int64_t uniqid) {
  // Clears the piece's old slot before putting it, so it never stands twice; the other way round
  // would wipe it out again. With slots A, empty, B and the last one selected, putting A gives
  // empty, empty, A, and B is out.
  std::ranges::replace(Edited().setFurnitureUniqids, uniqid, EmptySlot);
  Put(uniqid);
}

void RoomFurnitureSelectGroup::RemoveEditFurnitureSelect() {
  Put(EmptySlot);
}

void RoomFurnitureSelectGroup::RandomEditFurnitureSelect() {
  // Unlike a piece, this value may stand in several slots at once, so no other slot is cleared.
  Put(RandomSlot);
}

std::optional<int32_t> RoomFurnitureSelectGroup::PlaceOf(int64_t uniqid) const {
  const auto& slots = Edited().setFurnitureUniqids;
  const auto slot = std::ranges::find(slots, uniqid);
  if (slot == slots.end()) return std::nullopt;
  return int32_t(slot - slots.begin());
}

// Saving

bool RoomFurnitureSelectGroup::CheckUpdateSetFurniture() const {
  return std::ranges::any_of(furnitureInfo_, &EditFurnitureInfo::IsChanged);
}

std::vector<cache::OfficeRoomFurnitureCache> RoomFurnitureSelectGroup::Changed() const {
  std::vector<cache::OfficeRoomFurnitureCache> changed;
  for (const EditFurnitureInfo& kind : furnitureInfo_) {
    // A changed kind goes out with all its slots, even if only one differs.
    if (kind.IsChanged()) changed.push_back({kind.type, kind.setFurnitureUniqids});
  }
  return changed;
}

void RoomFurnitureSelectGroup::TakeAsSaved() {
  for (EditFurnitureInfo& kind : furnitureInfo_) {
    // Saving has to come before initial is overwritten, as IsChanged compares with it.
    if (kind.IsChanged()) OfficeFurniture::Save(kind.type, kind.setFurnitureUniqids);
    kind.initial = kind.setFurnitureUniqids;
  }
}
