#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/room/OfficeFurniture.h"

class ItemIcon;

// The places of one kind of furniture, with a frame around the one that is being changed. It has the choice for all
// kinds, so that another tab loses nothing.
class RoomFurnitureSelectGroup : public engine::Component {
 public:
  struct SelectFurniture {
    engine::Ref<engine::SceneObject> go_BaseIcon;
    engine::Ref<ItemIcon> cmp_ItemIconImage;
    engine::Ref<engine::SceneObject> go_SelectFrame;
    engine::Ref<engine::SceneObject> go_RandomFrame;

    DESCRIBED_IN_SOURCE(SelectFurniture)
  };
  struct EditFurnitureInfo {
    OfficeRoomFurnitureType type{};
    OfficeFurniture::Slots setFurnitureUniqids;
    OfficeFurniture::Slots initial; // as the server has it

    bool IsChanged() const { return setFurnitureUniqids != initial; }
  };

  std::vector<SelectFurniture> cmp_SelectFurnitures;

  void Initialize(OfficeRoomFurnitureType type); // from what is known
  void SetSelectType(OfficeRoomFurnitureType type);
  int32_t selectIndex() const { return selectIndex_; }

  // The place that is being changed.
  void ChangeEditFurnitureSelect(int32_t slot);
  void FocusSlot();                     // on to the next empty one
  void ChangeFurniture(int64_t uniqid); // a piece leaves its old place
  void RemoveEditFurnitureSelect();
  void RandomEditFurnitureSelect();

  std::optional<int32_t> PlaceOf(int64_t uniqid) const; // among those that are seen
  bool CheckUpdateSetFurniture() const;                 // of any kind
  std::vector<cache::OfficeRoomFurnitureCache> Changed() const;
  void TakeAsSaved();

  COMPONENT_CLASS(RoomFurnitureSelectGroup, Component)

 private:
  EditFurnitureInfo& Edited() { return furnitureInfo_[selectType_]; }
  const EditFurnitureInfo& Edited() const { return furnitureInfo_[selectType_]; }
  void Put(int64_t value);
  void ShowSlots();
  void ShowSlot(size_t slot);

  std::array<EditFurnitureInfo, 3> furnitureInfo_{{{OfficeRoomFurnitureType::Main, {}, {}},
                                                   {OfficeRoomFurnitureType::Ornament, {}, {}},
                                                   {OfficeRoomFurnitureType::WallHanging, {}, {}}}};
  size_t selectType_ = 0;
  int32_t selectIndex_ = 0;
};
