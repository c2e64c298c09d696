#pragma once

#include <deque>

#include "engine/base/UnderWay.h"
#include "records/data/Common.h"
#include "ui/lists/DynamicListItemBase.h"

class ItemIcon;
class ItemInventoryTop;

// An item on the shelf of the inventory. Its pictures come one after the other, so that a shelf that is thrown along
// doesn't ask for all of them at once; until the last one is there it stands empty.
class ItemListItem : public DynamicListItemBase {
 public:
  engine::Ref<ItemInventoryTop> page;
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::SceneObject> go_Item;
  engine::Ref<engine::SceneObject> go_Param;

  void UpdateItem(int index, int x, int y) override;
  void OnFrame() override { LoadNext(); }

  COMPONENT_CLASS(ItemListItem, DynamicListItemBase)

 private:
  void LoadNext();
  void Load(const cache::RewardSimple& reward);
  void ShowMarks();

  cache::RewardSimple reward_; // that it shows, or will
  std::deque<cache::RewardSimple> waiting_;
  engine::UnderWay loading_;
};
