#pragma once

#include <string>
#include <vector>

#include "records/data/Common.h"
#include "ui/lists/FilledList.h"

class Icon;

// A reward in a list, with its name.
class CommonListItem : public FilledListItem {
 public:
  bool isSimplePop = false; // a long touch on the icon tells more
  engine::Ref<Icon> cmp_Icon;
  engine::Ref<TextEx> txt_Name;
  engine::Ref<TextEx> txt_Message;

  void Show(const cache::RewardCommon& reward);
  void SetMessage(const std::string& message); // below the name, where those of the list have some

  COMPONENT_CLASS(CommonListItem, FilledListItem)
};

// Only its icon. A long press tells what it is.
class CommonListRewardIconItem : public FilledListItem {
 public:
  engine::Ref<Icon> rewardIcon;

  // Fills a strip of them, also again. It can be moved when they are more than are seen at once.
  static void Fill(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& rewards, size_t seen);

  void Show(const cache::RewardSimple& reward);

  COMPONENT_CLASS(CommonListRewardIconItem, FilledListItem)
};
