#pragma once

#include <memory>
#include <vector>

#include "data/tables/CharaTables.h"
#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/Page.h"

// What the page is opened with.
struct Friendship {
  int32_t charaId = 0;
  int32_t rank = 0;
};

// What each rank of friendship with a character brings. The list opens at the present one.
class RoomGiftCPReward : public Page {
 public:
  engine::Ref<DynamicElements> lst_RewardList;
  int32_t addNewLineCount = 3; // lines for which the row has no room any more
  float newLinePosY = 34;      // height of each further one
  float spaceY = 20;           // between the rows

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RoomGiftCPReward, Page)

 private:
  void ShowRanks(const Friendship& friendship);
};

class RoomGiftCPRewardListItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_Reward;
  engine::Ref<engine::SceneObject> go_Complete;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(RoomGiftCPRewardListItem, DynamicElementBase)
};
