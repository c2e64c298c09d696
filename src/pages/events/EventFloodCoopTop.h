#pragma once

#include <memory>
#include <string>
#include <vector>

#include "records/data/Arena.h"
#include "ui/navigation/Page.h"

class EventFloodCoopTopListItem;
class Icon;
enum class CompleteCountType : int32_t;
struct CoopResults;
namespace proto {
struct UserStoryInfo;
}

// Where guilds gather against the flood: scores and places, the quests, and the ways to all other pages of the event.
// Whoever comes here gets what battles have brought since, and is told what is new, one thing after the other.
class EventFloodCoopTop : public Page {
 public:
  engine::Ref<ImageEx> img_Banner;
  engine::Ref<engine::Text> txt_Schedule;
  // The player's score, with what the next step of it brings; the last one when all are reached.
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<engine::SceneObject> go_ScoreNext;
  engine::Ref<Icon> ico_ScoreReward;
  engine::Ref<engine::SceneObject> go_ScoreRewardGet;
  engine::Ref<engine::SceneObject> go_ScoreRewardComplete;
  engine::Ref<engine::SceneObject> go_ScoreRewardParent;
  // The same for the guild.
  engine::Ref<engine::Text> txt_GuildScore;
  engine::Ref<engine::SceneObject> go_GuildScoreNext;
  engine::Ref<Icon> ico_GuildScoreReward;
  engine::Ref<engine::SceneObject> go_GuildScoreRewardGet;
  engine::Ref<engine::SceneObject> go_GuildScoreRewardComplete;
  engine::Ref<engine::SceneObject> go_GuildScoreRewardParent;
  // Places in the rankings.
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::SceneObject> go_GuildRankBase;
  engine::Ref<engine::Text> txt_GuildRank;
  // The quests, to be fought with whoever is there or in a room of one's own.
  engine::Ref<SwitcherGroup> swt_CoopMode;
  engine::Ref<Switcher> swt_Title;
  engine::Ref<DynamicList> lst_CoopList;
  engine::Ref<engine::Text> txt_ListNotice;
  engine::Ref<ImageEx> img_TicketIcon;
  engine::Ref<engine::Text> txt_TicketNum;
  engine::Ref<ButtonEx> btn_Rescue;
  engine::Ref<engine::SceneObject> go_RescueBadge;
  engine::Ref<ButtonEx> btn_JoinRoomNumber;
  // Ways on.
  engine::Ref<engine::SceneObject> go_EventMissionButtonBadge;
  engine::Ref<engine::SceneObject> go_EventMissionButtonBadgeNum;
  engine::Ref<engine::Text> txt_EventMissionButtonBadgeNum;
  engine::Ref<engine::SceneObject> go_JVButtonLock;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnFrame() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQueryAuto(PageEvent& ev, const std::vector<AutoEventData>& datas, int index) override;

  COMPONENT_CLASS(EventFloodCoopTop, Page)

 private:
  struct ScoreWidgets {
    const engine::Ref<engine::Text>& text;
    const engine::Ref<engine::SceneObject>& next;
    const engine::Ref<Icon>& reward;
    const engine::Ref<engine::SceneObject>& got;
    const engine::Ref<engine::SceneObject>& complete;
    const engine::Ref<engine::SceneObject>& parent;
  };

  // What the server tells
  engine::Task<> Load(int32_t event_topid);
  engine::Task<> ReceiveRewards();
  engine::Task<> FindRescueRooms();

  // What is shown
  void UpdateDisplay();
  void ShowBackground() const;
  void ShowSchedule();
  void ShowScore(const ScoreWidgets& widgets, int64_t score, CompleteCountType type);
  void UpdateRanks();
  void ShowQuests();
  void ShowMissionBadge();
  void UpdateRescueButton();
  void SelectTab(bool isCreate);

  // What is new, in EventFloodCoopNews.cpp
  engine::Task<> Notice();
  engine::Task<> OfferStories();
  engine::Task<> Explain();
  engine::Task<> TellSeason();
  engine::Task<> ShowUnlocked();
  engine::Task<> ShowResults();
  EventFloodCoopTopListItem* FindRow(int32_t coopid) const;

  // Events
  bool TellIfOver(); // true when no quest can be played any more
  bool ToDetail(PageEvent& ev);
  bool ToRoomNumber(PageEvent& ev);
  bool ToRescue(PageEvent& ev);
  bool ToMission(PageEvent& ev);
  bool ToGuild(PageEvent& ev);
  void ChangeTab(PageEvent& ev);
  void OpenInfo();
  bool BuyCoopStamina(PageEvent& ev);

  bool isError_ = false;                                // the way home has begun
  std::vector<std::shared_ptr<proto::CoopInfo>> coops_; // as they are listed
  std::vector<std::shared_ptr<CoopResults>> results_;   // still to be shown
  bool areStoriesOffered_ = false;                      // once on each visit
  bool isStoryChosen_ = false;
  engine::TaskHandle telling_;
};
