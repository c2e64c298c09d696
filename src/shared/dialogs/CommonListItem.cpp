/*
 * Fills reward rows, either with icon, name and message or with the icon alone. In both, a long
 * press works through the button inside the icon, which sends the event named here.
 * CommonListItem::Show hides the message, so SetMessage has to come after it.
 */
#include "shared/dialogs/CommonListItem.h"

#include "shared/dialogs/RewardView.h"
#include "shared/icons/Icon.h"
#include "shared/icons/SmallIconParts.h"
#include "shared/quests/QuestDropListItem.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(CommonListItem, isSimplePop, cmp_Icon, txt_Name, txt_Message)
COMPONENT_FIELDS(CommonListRewardIconItem, rewardIcon)

namespace {

// Null for an icon without its long press part, so callers test the result before they name an
// event.
LongDownableButton* ButtonOf(const Icon& icon) {
  return icon.longDownButton ? icon.longDownButton->button() : nullptr;
}

} // namespace

void CommonListItem::Show(const cache::RewardCommon& reward) {
  RewardView::ShowIcon(*cmp_Icon, reward);
  auto* button = ButtonOf(*cmp_Icon);
  if (isSimplePop && button) {
    button->longDownEventName = "OpenItemSimpleDetail";
    cmp_Icon->longDownButton->SetVisble(true);
  }
  SetText(txt_Name, RewardView::GetName(reward));
  // Clears what an earlier SetMessage left, so a row that is filled again shows no old text.
  txt_Message->SetEnabled(false);
  SetText(txt_Message, "");
}

void CommonListItem::SetMessage(const std::string& message) {
  txt_Message->SetEnabled(true);
  SetText(txt_Message, message);
}

void CommonListRewardIconItem::Fill(const engine::Ref<DynamicList>& list,
                                    const std::vector<cache::RewardSimple>& rewards, size_t seen) {
  if (!list) return;
  // With `seen` at 5, five rewards stand still and a sixth makes the strip movable.
  list->horizontal = rewards.size() > seen;
  FillList(list, rewards, list.Get(), &CommonListRewardIconItem::Show);
  list->UpdateAllItem(true);
}

void CommonListRewardIconItem::Show(const cache::RewardSimple& reward) {
  rewardIcon->SetRewardIcon(reward);
  if (auto* button = ButtonOf(*rewardIcon)) button->longDownEventName = QuestDropListItem::DetailEventOf(reward.type);
}
