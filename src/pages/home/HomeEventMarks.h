#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/describe/Description.h"
#include "ui/WidgetClasses.h"

// What home shows of things that run only for a time: campaigns, their points and panels, the shops of events. A page
// may leave out any of them.
struct HomeEventMarks {
  using Mark = engine::Ref<engine::SceneObject>;
  using Words = engine::Ref<engine::Text>;

  Mark go_Campain; // while there are any campaigns
  Mark go_MainCampaignLabel, go_GrowCampaignLabel, go_CoopCampaignLabel, go_EventCampaignLabel;
  // Points for stories of the main quest
  Mark go_MainStoryCampaignIcon, go_MainStoryCampaignLevel, go_MainStoryPurchaseFrame;
  engine::Ref<ButtonEx> btn_MainStoryCampaignIcon;
  Words txt_MainStoryCampaignLevel, txt_MainStoryCampaignDay;
  // Missions on panels
  Mark go_PanelMissionIcon, go_PanelMissionBadge;
  engine::Ref<ButtonEx> btn_PanelMissionIcon;
  Words txt_PanelMissionBadgeNum;
  // Where the money of an event buys goods, or draws them
  Mark go_EventCarnivalsButtonBase;
  engine::Ref<Switcher> swt_EventCarnivalsButtons;
  Words txt_EventCarnivalsPoint, txt_EventCarnivalsDay, txt_EventCarnivalsScoutPoint, txt_EventCarnivalsScoutDay;
  // The gacha's own picture
  Mark go_HomeGachaIconTop;
  engine::Ref<ImageEx> img_HomeGachaIcon;

  void UpdateQuestCampaignLabels() const;
  bool isActiveQuestCampaignLabels() const;
  void UpdateMainStoryCampaignIcon() const;
  void UpdatePanelMissionIcon() const;
  void UpdateEventCarnivals() const;
  void UpdateGachaIcon() const;

  void UpdateAll() const;

  DESCRIBED_IN_SOURCE(HomeEventMarks)
};
