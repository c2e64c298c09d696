/*
 * Draws one field of a panel: covered by its mission, already uncovered, or being uncovered right
 * now. Set() picks among these from the mission's state, and goes on to the text, button, progress
 * and rewards only for a covered field. The button carries an event name and the mission's id,
 * which tell the receiver of the click what is wanted.
 */
#include "pages/missions/PanelMissionItem.h"

#include "data/tables/MissionTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/missions/MissionListItem.h"
#include "records/player/User.h"
#include "shared/icons/RewardIcons.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicList.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(PanelMissionItem, twn_PanelMissionClear, txt_Mission, btn_GetBtn, txt_GetBtn, img_GetBtn, sld_Gauge,
                 txt_Rate, lst_RewardList, go_Arrow, sprite_open_sprite, sprite_close_sprite)

void PanelMissionItem::Set(const MissionManager::Mission& mission, bool isPlayMissionClear, bool isAvailable) {
  const bool isCovered = mission && mission->state != MissionState::Received;
  // A mission that isn't received yet stays covered even when the flag is set; the flag matters
  // only for a null or received one.
  if (!isCovered && isPlayMissionClear) return PlayMissionClear();
  Object().SetActive(isCovered);
  if (!isCovered) return;
  // This item may have played its uncovering before; without the reset it could keep the look the
  // tweens left behind.
  twn_PanelMissionClear->ResetTweens();
  const auto row = MissionContainer::Find(mission->missionid);
  SetText(txt_Mission, row ? row->desc : "");
  ShowButton(*mission, isAvailable);
  ShowProgress(*mission, mission->num, sld_Gauge, txt_Rate);
  constexpr size_t seen = 2;
  const bool isMore = mission->rewards.size() > seen;
  lst_RewardList->horizontal = isMore;
  ShowRewardIcons(lst_RewardList, mission->rewards);
  Show(go_Arrow, isMore);
}

void PanelMissionItem::PlayMissionClear() {
  Object().SetActive(true);
  SoundManagerEx::instance()->PlaySE("se_60200005");
  // The field has to stay active until the tweens end, so it is hidden in their callback and not
  // right here.
  twn_PanelMissionClear->PlayTweens({this, [this] { Object().SetActive(false); }});
}

void PanelMissionItem::ShowButton(const proto::UserMissionInfo& mission, bool isAvailable) {
  const bool isClear = mission.state == MissionState::Clear;
  const auto row = MissionContainer::Find(mission.missionid);
  const bool isLocked =
      row && row->contentType == ContentType::StoryGrow && TutorialManager::IsContentLock(TutorialType::StoryGrow);
  // GetDestination() is asked last, so only for an open, available and unlocked mission. A clear
  // one needs none of this: its button shows even when isAvailable is false.
  const bool hasWay = mission.state == MissionState::Open && isAvailable && !isLocked &&
                      !MissionManager::GetDestination(row).page.empty();
  Show(btn_GetBtn, isClear || hasWay);
  btn_GetBtn->clickEventName = isClear ? "Get" : hasWay ? "Exec" : "";
  btn_GetBtn->clickEventID = mission.missionid;
  SetText(txt_GetBtn, Words("mission", isClear ? 2 : 1));
  SetSprite(img_GetBtn, isClear ? sprite_close_sprite : sprite_open_sprite);
}
