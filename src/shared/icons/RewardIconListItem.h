#pragma once

#include "records/data/Common.h"
#include "shared/icons/IconDetails.h"
#include "ui/lists/FilledList.h"

class Icon;

// A reward in a list, as ShowRewardIcons fills it. A touch tells what it is.
class RewardIconListItem : public FilledListItem {
 public:
  engine::Ref<Icon> cmp_Icon;

  void Show(const cache::RewardSimple& reward, IconDetails::Touch touch = IconDetails::Touch::Any);

  COMPONENT_CLASS(RewardIconListItem, FilledListItem)
};
