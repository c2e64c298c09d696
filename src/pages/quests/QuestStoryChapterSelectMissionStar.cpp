/*
 * Dresses one reward mark: its star and colours by state, its icon and count, and what answers a
 * touch. No setter reads what another has set, so they can be called in any order.
 */
#include "pages/quests/QuestStoryChapterSelectMissionStar.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestStoryChapterSelectMissionStar, btn_Button, img_StarOn, img_StarOff, cmp_itemIcon,
                 twn_itemIconAnim, go_getIcon, go_getFrame, txt_count, countTextOffColor, countTextOnColor)

using State = StoryBookSubgoalTotalRewardState;

void QuestStoryChapterSelectMissionStar::SetupState(State state) {
  const bool isOn = state == State::Open || state == State::Received;
  Show(img_StarOn, isOn);
  Show(img_StarOff, !isOn);
  txt_count->SetColor(isOn ? countTextOnColor : countTextOffColor);
  Show(go_getIcon, state == State::Received);
  Show(go_getFrame, state == State::Open);
  // Only Open sets the icon moving. Received keeps the lit star but, like the states with the star
  // off, puts the icon back to rest.
  if (state == State::Open) {
    twn_itemIconAnim->PlayTweens();
  } else {
    twn_itemIconAnim->ResetTweens();
  }
}

void QuestStoryChapterSelectMissionStar::SetItemIcon(const cache::RewardSimple& reward, int32_t count) {
  SetNumber(txt_count, count);
  cmp_itemIcon->SetRewardIcon(reward);
  // The kind is read after the reward is set, so that it belongs to this reward; other kinds than
  // items hide the icon's own number.
  if (cmp_itemIcon->num) cmp_itemIcon->num->SetVisble(cmp_itemIcon->useIconType() == IconType::Item);
}

void QuestStoryChapterSelectMissionStar::SetupButtonClickEvent(const std::string& name, int32_t id) {
  btn_Button->clickEventName = name;
  btn_Button->clickEventID = id;
  btn_Button->SetEnabled(!name.empty());
  // Else a touch of the icon tells what it is.
  auto* icon = twn_itemIconAnim->Get<engine::CanvasGroup>();
  // With a name the icon lets touches through to the button beneath.
  if (icon) icon->SetBlocksRaycasts(name.empty());
}
