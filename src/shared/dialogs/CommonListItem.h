#pragma once

#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "records/data/Common.h"
#include "ui/lists/DynamicListItemBase.h"

class Icon;

// A row of a list of rewards with their names, and a message for each where there are some.
class CommonListItem : public DynamicListItemBase {
 public:
  std::vector<cache::RewardCommon> rewards; // of the whole list
  std::vector<std::string> messages;
  bool isSimplePop = false; // a long touch on the icon tells more
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<TextEx> txt_Name;
  engine::Ref<TextEx> txt_Message;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(CommonListItem, DynamicListItemBase)
};

// A row that is only the icon. Who owns the list gives it these callbacks; without a reward it is empty.
class CommonListRewardIconItem : public DynamicListItemBase {
 public:
  using GetRewardFunc = engine::Callback<std::shared_ptr<cache::RewardSimple>(int index)>;
  using GetButtonClickEvent = engine::Callback<std::string(int index)>;

  GetRewardFunc getRewardFunc;
  GetButtonClickEvent getLongButtonClickEventFunc;
  engine::Ref<Icon> rewardIcon;

  // Fills a strip of them, also again. It can be moved when they are more than are seen at once; a long press tells
  // what a reward is.
  static void Fill(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& rewards, size_t seen);

  void UpdateItem(int index, int x, int y) override;
  virtual void _UpdateItem(int index);
  void SetButtonEvent(const std::string& eventName, int32_t id);
  void SetLongButtonEvent(const std::string& eventName, int32_t id);

  COMPONENT_CLASS(CommonListRewardIconItem, DynamicListItemBase)
};
