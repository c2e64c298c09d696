#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "records/data/Common.h"
#include "ui/lists/DynamicListItemBase.h"

class Icon;

// A row of a list of rewards. The page that owns the list gives each new row these callbacks; the row asks them
// whenever it shows another reward. All of them may be missing.
class RewardIconListItem : public DynamicListItemBase {
 public:
  using GetButtonClickEvent = engine::Callback<std::string(int index)>;
  using GetRewardFunc = engine::Callback<cache::RewardSimple(int index)>;
  using GetDrawNumFunc = engine::Callback<bool()>;

  GetButtonClickEvent getButtonClickEventFunc;
  GetButtonClickEvent getLongButtonClickEventFunc;
  GetRewardFunc getRewardFunc;
  GetDrawNumFunc getDrawNumFunc; // not asked: items always show their count
  engine::Ref<Icon> cmp_Icon;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RewardIconListItem, DynamicListItemBase)

 private:
  void SetButtonEvents(int index);
};
