#pragma once

#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "records/data/Common.h"
#include "shared/icons/IconDetails.h"
#include "ui/lists/FilledList.h"

class Icon;

// A row of a list of rewards that tells where each comes from.
//
// Pages of results let the rows come one after the other: Fill hides them, DoPlayDropListOpen shows all.
class QuestDropListItem : public FilledListItem {
 public:
  enum class RewardLabel : int32_t { None, Once, SubGoal, RuneAutoDisassemble, Bonus };
  struct RewardItem {
    cache::RewardSimple reward;
    RewardLabel label = RewardLabel::None;

    RewardItem() = default;
    // Without a label the reward itself says where it comes from.
    explicit RewardItem(const cache::RewardSimple& reward, RewardLabel label = RewardLabel::None);
  };

  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::SceneObject> go_RewardLabel;
  engine::Ref<engine::Text> txt_RewardLabelText;
  engine::Ref<engine::CanvasGroup> cvs_Drop;
  engine::Ref<TweenGroup> twn_Drop;

  static RewardLabel GetRewardLabelByRewardViewType(RewardViewType viewType);
  // The event that opens the details of a reward.
  static std::string DetailEventOf(RewardType type);
  using Touch = IconDetails::Touch;
  // Fills a list of such rows, also again. Hidden ones come by DoPlayDropListOpen. A tap that tells nothing of a reward
  // may send the page's own event.
  static void Fill(const engine::Ref<DynamicList>& list, const std::vector<RewardItem>& items,
                   Touch touch = Touch::Long, bool isHidden = false, const std::string& tapEvent = "");

  void Show(const RewardItem& item, Touch touch, const std::string& tapEvent);

  static void InitDropItem(DynamicListItemBase& row);
  static engine::Task<> DoPlayDropListOpen(DynamicList& list);
  static engine::Task<> DoOpenDropItem(DynamicListItemBase& row, bool isPlayEffect);

  COMPONENT_CLASS(QuestDropListItem, FilledListItem)
};
