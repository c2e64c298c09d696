#pragma once

#include <deque>

#include "engine/base/UnderWay.h"
#include "records/data/Common.h"
#include "ui/lists/FilledList.h"

class ItemIcon;

// An item on the shelf of the inventory. Its pictures come one after the other, so that a shelf that is thrown along
// doesn't ask for all of them at once; until the last one is there it stands empty.
class ItemListItem : public FilledListItem {
 public:
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::SceneObject> go_Item;
  engine::Ref<engine::SceneObject> go_Param;

  void Show(const cache::RewardSimple& reward, bool isSelected);
  void OnFrame() override { LoadNext(); }

  COMPONENT_CLASS(ItemListItem, FilledListItem)

 private:
  void LoadNext();
  void Load(const cache::RewardSimple& reward);
  void ShowMarks();

  cache::RewardSimple reward_; // that it shows, or will
  bool isSelected_ = false;
  std::deque<cache::RewardSimple> waiting_;
  engine::UnderWay loading_;
};
