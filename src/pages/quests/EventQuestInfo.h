#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/story/SubGoalProgress.h"
#include "records/enums/Rewards.h"
#include "ui/WidgetClasses.h"

class CampaignIconController;
class Icon;
namespace proto {
struct EventTopCacheInfo;
}

// What the quest page tells of an event: on its own top, beside its quests, and beside its stories. The lists
// themselves are the page's.
class EventQuestInfo : public engine::Component {
 public:
  enum class EventQuestInfoType : int32_t { Top, QuestList, StoryList };
  enum class EventQuestType : int32_t { Normal, Hard, Boss };
  static constexpr std::array questTypes{EventQuestType::Normal, EventQuestType::Hard, EventQuestType::Boss};

  // Stands for all stages of that kind: its book, and whether they are hard.
  static int32_t StoryIdOf(int32_t event_topid, EventQuestType type);
  static EventQuestType TypeOf(int32_t story_id);
  static SubGoalProgress::Progress ProgressOf(int32_t event_topid, EventQuestType type); // its stars
  // The event whose stories are told: one that comes back tells those of another one.
  static int32_t StoryEventOf(const proto::EventTopCacheInfo& event);

  // What the player holds of the event's moneys.
  struct EventInfoData {
    engine::Ref<Icon> itemIcon;
    engine::Ref<engine::Text> haveNum;
    engine::Ref<engine::SceneObject> go_Campaing;

    DESCRIBED_IN_SOURCE(EventInfoData)
  };
  // A character of the event, whom its items bring or make stronger.
  struct LimitBreakIconData {
    engine::Ref<Icon> itemIcon;
    engine::Ref<engine::Text> haveNum;
    engine::Ref<engine::Text> charaName;
    engine::Ref<engine::Text> haveStatus;
    engine::Ref<Switcher> getCharaButton; // looks at the character, or brings them
    engine::Ref<ButtonEx> charaDetailButton;

    DESCRIBED_IN_SOURCE(LimitBreakIconData)
  };

  engine::Ref<engine::SceneObject> go_TopMenu;
  engine::Ref<engine::SceneObject> go_QuestList;
  engine::Ref<engine::SceneObject> go_StoryList;
  std::vector<engine::Ref<CampaignIconController>> cmp_CampaignIcons; // of the first two
  // On top.
  engine::Ref<engine::Text> txt_Day;
  engine::Ref<ImageEx> img_EventLogoImage;
  std::vector<EventInfoData> eventButtons;
  std::vector<LimitBreakIconData> limitBreakItemIcons;
  std::vector<engine::Ref<engine::Text>> txt_AcquiredStarNums; // by the kind of quests
  engine::Ref<ButtonEx> btn_Mission;
  engine::Ref<engine::SceneObject> go_MissionBadge;
  engine::Ref<engine::SceneObject> go_MissionBadge2;
  engine::Ref<engine::Text> txt_MissionBadgeNum;
  engine::Ref<ButtonEx> btn_EventShop;
  engine::Ref<engine::SceneObject> go_StoryBadge;
  // Beside quests.
  std::vector<EventInfoData> eventQuestMenuInfo;
  engine::Ref<SwitcherGroup> cmp_TabEventQuestSelect;
  std::vector<engine::Ref<engine::SceneObject>> go_TabBadges;
  std::vector<engine::Ref<engine::SceneObject>> go_TabLockIcons;
  engine::Ref<engine::SceneObject> go_StoryListBadge;
  // Beside stories.
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::SceneObject> go_QuestListBadge;
  engine::Ref<engine::SceneObject> go_LockStoryList; // no quest can be played any more

  void ShowTop(const proto::EventTopCacheInfo& event);
  void ShowQuestList(const proto::EventTopCacheInfo& event, EventQuestType type);
  void ShowStoryList(const proto::EventTopCacheInfo& event);
  void ShowLimitBreakItems(int32_t event_topid);
  void ShowMoneys(const std::vector<EventInfoData>& places, int32_t event_topid) const;
  bool IsLockSelectQuestListTab(EventQuestType type) const; // none of its quests has opened
  EventQuestType selectEventQuestType() const;

  COMPONENT_CLASS(EventQuestInfo, Component)

 private:
  void ShowScreen(EventQuestInfoType type);
  void SetupCampaignIcons(int32_t event_topid);

  EventQuestInfoType selectEventQuestInfoType_{};
};
