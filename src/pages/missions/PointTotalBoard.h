#pragma once

#include <vector>

#include "game/missions/MissionManager.h"
#include "ui/WidgetClasses.h"

class Icon;

// The piece of a card that is among the rewards of a track, and whether the player has that card.
struct LimitBreakIconData {
  engine::Ref<engine::SceneObject> iconBase;
  engine::Ref<Icon> itemIcon;
  engine::Ref<engine::Text> haveNum;
  engine::Ref<engine::Text> haveStatus;
  engine::Ref<Switcher> getCharaButton; // the second look calls the player to get the card
  engine::Ref<ButtonEx> charaDetailButton;

  DESCRIBED_IN_SOURCE(LimitBreakIconData)
};

// On the mission page: an event whose points lead along a track of rewards, with a second row for those who have
// bought it. The steps themselves are rows: see PointMissionReward.
struct PointTotalBoard {
  using Missions = MissionManager::Missions;

  engine::Ref<engine::SceneObject> go_PointTotalMissionList; // all of it
  engine::Ref<DynamicList> lst_PointTotalMissionList;
  engine::Ref<engine::Text> txt_PointTotalMissionPointName;
  engine::Ref<engine::Text> txt_PointTotalMissionSchedule;
  engine::Ref<engine::Text> txt_PointTotalMissionAcceptanceSchedule;
  engine::Ref<engine::Text> txt_PointTotalMissionRank;
  engine::Ref<engine::Text> txt_PointTotalMissionPoint;
  engine::Ref<engine::RectTransform> img_PointTotalMissionBar;
  engine::Ref<engine::SceneObject> go_PointTotalMissionNum;
  engine::Ref<engine::SceneObject> go_PointTotalMissionComplete;
  engine::Ref<ButtonEx> btn_ChangePointTotalMissionContent;
  engine::Ref<ButtonEx> btn_GetPointTotalMissionItemsBtn;
  engine::Ref<engine::SceneObject> go_GetPointTotalMissionItemsBtnOverlay;
  // What opens the second row
  engine::Ref<engine::SceneObject> go_LockPurchasePointTotalMission;
  engine::Ref<engine::SceneObject> go_LockPurchasePointTotalMissionMessage;
  engine::Ref<engine::Text> txt_PointTotalMissionUnlockItem;
  engine::Ref<engine::Text> txt_ReleasePurchasePointTotalMissionSchedule;
  engine::Ref<ButtonEx> btn_PointTotalMissionBanner;
  engine::Ref<SplitAlphaImage> img_PointTotalMissionBanner;
  // Whose pieces there are to win
  engine::Ref<engine::SceneObject> go_LimitBreakChara;
  engine::Ref<SplitAlphaRawImage> img_LimitBreakChara;
  LimitBreakIconData limitBreakItemIcon;

  void Draw(const Missions& steps);

  // How far the player is on the way from the last step that was reached to the next one.
  struct Progress {
    int32_t reached = 0; // steps
    int64_t amount = 0;
    int64_t span = 0;
    bool isComplete = false; // and everything is received
    float share() const;
  };
  static Progress ProgressOf(const Missions& steps);

  DESCRIBED_IN_SOURCE(PointTotalBoard)

 private:
  void DrawEvent(const proto::EventTopCacheInfo& top);
  void DrawPurchase(const proto::EventTopCacheInfo& top);
  void DrawProgress(const Missions& steps);
  void DrawLimitBreakItem(const Missions& steps);
  void DrawCard(int32_t cardId);

  float barWidth_ = -1; // of the full one, measured once
};
