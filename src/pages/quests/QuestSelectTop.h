#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/collections/List.h"
#include "game/missions/CampaignManager.h"
#include "game/shops/IUpdatePassEvent.h"
#include "game/story/IUnlockPage.h"
#include "pages/quests/MissionStarGauge.h"
#include "pages/quests/QuestCategories.h"
#include "pages/quests/StarRewards.h"
#include "records/enums/Home.h"
#include "records/enums/Users.h"
#include "settings/FeatureRecords.h"
#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class CampaignIconController;
class CompetitionList;
class EventQuestInfo;
class QuestGrowChallengeNum;
class QuestGrowRewardNum;
class QuestCategoryController;
class QuestChapterScrollList;
class QuestChapterScrollListItemBase;
class QuestMultiChallengeNum;
class QuestStoryChapterSelectQuestListItem;
class TowerQuestInfo;

// Where the player chooses what to fight, by tabs: the story, growing, co-op battles, competitions, the arena, events
// and the towers. The tabs share a row of chapters and, behind it, the list of one chapter's quests; what they show in
// them is the business of their controllers.
class QuestSelectTop : public Page, public IUnlockPage, public IUpdatePassEvent {
 public:
  enum class SelectStatus : int32_t { None = -1, Chapter, Quest };
  using Done = engine::Callback<void()>;

  // The two levels.
  engine::Ref<engine::SceneObject> go_SelectChapterTop;
  engine::Ref<engine::SceneObject> go_SelectQuestTop;
  engine::Ref<QuestChapterScrollList> lst_QuestChapterScrollList;
  engine::Ref<DynamicList> lst_QuestList;
  engine::Ref<engine::Text> txt_QuestList;
  engine::Ref<engine::RectTransform> rt_QuestList_t_default; // where the list stands on which tab
  engine::Ref<engine::RectTransform> rt_QuestList_t_multi;
  engine::Ref<engine::RectTransform> rt_QuestList_t_event;
  engine::Ref<engine::RectTransform> rt_QuestList_t_grow;
  engine::Ref<engine::SceneObject> go_ListNoticeLabel;
  engine::Ref<engine::Text> txt_ListNoticeLabel;
  // The chapter whose quests are listed.
  engine::Ref<engine::SceneObject> go_SelectStoryCursor;
  engine::Ref<engine::Text> txt_QuestStoryTitle;
  engine::Ref<engine::SceneObject> go_LeftButton;
  engine::Ref<engine::SceneObject> go_RightButton;
  // The tabs.
  engine::Ref<SwitcherGroup> swt_TabQuestSelect;
  engine::Ref<Switcher> swt_ContentsInfoTop; // what each tells besides; none, then theirs
  engine::Ref<engine::SceneObject> go_TabBase;
  engine::Ref<engine::SceneObject> go_TabGrowLock;
  engine::Ref<engine::SceneObject> go_TabCoopLock;
  engine::Ref<engine::SceneObject> go_TabAuctionLock;
  engine::Ref<engine::SceneObject> go_TabArenaLock;
  engine::Ref<engine::SceneObject> go_TabEventLock;
  engine::Ref<engine::SceneObject> go_TabTowerLock;
  engine::Ref<engine::Text> txt_TabCoopLabelNow;
  engine::Ref<engine::Text> txt_TabCoopLabelMax;
  engine::Ref<engine::Text> txt_TabArenaLabelNow;
  engine::Ref<engine::Text> txt_TabArenaLabelMax;
  engine::Ref<engine::Text> txt_TabTowerLabelNow;
  engine::Ref<engine::Text> txt_TabTowerLabelMax;
  engine::Ref<engine::Text> txt_TabGrowUserLabelNow;
  engine::Ref<engine::Text> txt_TabGrowUserLabelMax;
  engine::Ref<engine::Text> txt_TabGrowCharaLabelNow;
  engine::Ref<engine::Text> txt_TabGrowCharaLabelMax;
  engine::Ref<engine::SceneObject> go_GrowBadge;
  // The story.
  engine::Ref<engine::SceneObject> go_ToggleQuestLevelTop;
  engine::Ref<Switcher> swt_ToggleQuestLevel;
  engine::Ref<ButtonEx> btn_ToggleQuestLevel;
  engine::Ref<TweenGroup> twn_UnlockToggleQuestLevel;
  engine::Ref<engine::SceneObject> go_AcquiredStar;
  engine::Ref<engine::Text> txt_AcquiredStarNum;
  engine::Ref<engine::Slider> cmp_AcquiredStarGauge;
  engine::Ref<engine::RectTransform> rt_SubGoalRewards;
  // Growing.
  engine::Ref<engine::SceneObject> go_GrowSubTabTop;
  engine::Ref<SwitcherGroup> swt_GrowSubTabTop;
  engine::Ref<QuestGrowChallengeNum> cmp_GrowChallengeNum;
  engine::Ref<QuestGrowRewardNum> cmp_GrowRewardNum;
  // Co-op battles.
  engine::Ref<SwitcherGroup> swt_CoopMode;
  engine::Ref<Switcher> swt_Title;
  engine::Ref<ButtonEx> btn_Relief;
  engine::Ref<ButtonEx> btn_RoomNum;
  engine::Ref<engine::SceneObject> go_ReliefBadge;
  engine::Ref<ButtonEx> btn_EventFloodCoopBanner;
  engine::Ref<ImageEx> img_EventFloodCoopBanner;
  engine::Ref<engine::SceneObject> img_EventFloodCoopBannerDisable;
  // The others.
  engine::Ref<CompetitionList> cmp_CompetitionList;
  engine::Ref<EventQuestInfo> cmp_EventQuestInfo;
  engine::Ref<TowerQuestInfo> cmp_TowerQuestInfo;
  // Campaigns: on the tabs, and of what is shown.
  engine::Ref<engine::SceneObject> go_MainCampaignLabel;
  engine::Ref<engine::SceneObject> go_GrowCampaignLabel;
  engine::Ref<engine::SceneObject> go_CoopCampaignLabel;
  engine::Ref<engine::SceneObject> go_EventCampaignLabel;
  engine::Ref<CampaignIconController> cmp_CampaignIcon;
  float missionStarGaugeAnimTime = 1; // seconds
  std::string charaGetEffectName = "ef_ui_00000_001_001_14";
  float ChapterFocusSpeed = 500;

  QuestSelectTop();
  ~QuestSelectTop() override;

  std::string prevPageName, prevEventName; // where the player came from
  QuestCategory nowQuestCategory() const { return category_; }
  SelectStatus nowSelectStatus() const { return status_; }
  QuestCategoryController* currentCategoryController() const;
  AssetLoader& loader();

  // For the controllers

  // Goes to a level. What is to be seen there is filled in by the callback: unseen, unless the level shows already.
  void UpdateSelectStatus(SelectStatus status, const Done& fill);
  void Fade(const engine::Ref<engine::SceneObject>& object, bool isIn, const Done& on_complete = {});

  using OnCard = engine::Callback<void(int index, QuestChapterScrollListItemBase& card)>;
  void UpdateChapterList(int num, std::string_view templateName, const OnCard& on_create);
  void SetChapterScrollEnabled(bool isEnabled);
  void CentreChaptersThatFit();
  template <class Row>
  void UpdateQuestList(int num, std::string_view templateName, const engine::Tracked* owner, auto fill,
                       int32_t listName = 1) { // by fill(row, index)
    const auto setUp = [owner, fill](DynamicListItemBase& item) {
      Row* row = item.As<Row>();
      if (row) row->onUpdateItem = {owner, [row, fill](int index) { fill(*row, index); }};
    };
    UpdateQuestList(num, templateName, {owner, setUp}, listName);
  }
  // The stages of a chapter, of an event or of a tower.
  using StageFill = engine::Callback<void(QuestStoryChapterSelectQuestListItem& stage, int index)>;
  void UpdateStageList(int num, const StageFill& fill, int32_t listName = 1);
  void SetupListNoticeLabel(bool visible);
  void UpdateChapterInfo(const std::string& title = "", bool doLeft = false, bool doRight = false);

  void LoadBackGround(const BackGroundSettings::BgDataName& data);
  void SetBgImage(int32_t imageId, bool isHard); // of a chapter, below 1 for none
  void SetActiveGrowSubTab(bool isOpen);
  void ShowStars(const MissionStarGauge::Book& book, bool isImmediately);
  // Those that hold for what is shown; another tab shows none at first.
  void ShowCampaigns(const std::vector<CampaignManager::CheckContentTypeData>& contents);
  void SetGrowTabLabel(std::pair<int32_t, int32_t> user, std::pair<int32_t, int32_t> chara);

  StarRewards& starRewards() { return starRewards_; }
  engine::Hold HoldNotices(); // nobody tells of new stories meanwhile

  // The page

  void Unlock(const std::string& unlockKey, const Done& cb_end) override;
  void UpdatePassEvent() override;
  void OnCreated() override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnLeave(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQueryAuto(PageEvent& ev, const std::vector<AutoEventData>& datas, int index) override;
  void OnFrame() override;
  void OnRectSizeChanged() override;

  COMPONENT_CLASS(QuestSelectTop, Page)

 private:
  struct Choice {
    QuestCategory category = QuestCategory::None;
    int32_t focusId = 0;
  };

  // Categories
  bool Has(QuestCategory category) const;
  Choice ResolveCategory(const PageEvent& ev);
  void TakeFromHistory(Choice& choice) const;
  void ChangeCategory(const Choice& choice);
  engine::Task<> DoChangeCategory();
  void EnterCategory(const Choice& choice);
  static bool IsAllowed(QuestCategory category);
  void ShowLocks();
  void UpdateHeader();
  void Explain();
  void UpdateTabLabels();
  static void ShowPlays(const engine::Ref<engine::Text>& now, const engine::Ref<engine::Text>& max, int32_t count,
                        int32_t most);
  void ShowCampaignLabels();

  // What lies on the page
  using OnRow = engine::Callback<void(DynamicListItemBase& row)>;
  void UpdateQuestList(int num, std::string_view templateName, const OnRow& on_create, int32_t listName);
  using Motions = std::pair<TweenGroup*, TweenGroup*>; // in, out
  void Appear(const engine::Ref<engine::SceneObject>& object, bool isIn, const Motions& motions,
              const Done& on_complete);
  void ChangePanel();

  // Events
  bool OpenCategory(PageEvent& ev, bool& isSwitched);
  bool CheckStory(PageEvent& ev);
  bool ToCharaGetDirection(PageEvent& ev);
  bool CheckCoop(PageEvent& ev);
  bool BuyCoopStamina(PageEvent& ev);
  void TellContentLock(PageEvent& ev);
  void TellCoopLock();
  void TellMaintenance();
  bool CheckEventLock(PageEvent& ev);
  void OpenStory(PageEvent& ev);
  bool ListCampaigns(PageEvent& ev);
  engine::Task<> ReadStory(int32_t story_id);

  // News
  void Notice();
  void ChapterUnlock(const Done& cb);
  engine::Task<> DoChapterUnlock(Done cb);
  engine::Task<> ShowAdded();
  engine::Task<> DoUnlockMainStoryChapter(Done cb_end);
  void LockMainStoryChapter() const; // the newest one, until its cover opens
  void PlayUnlock(TweenGroup* group, const Done& cb_end);

  std::array<std::unique_ptr<QuestCategoryController>, size_t(QuestCategory::Max)> controllers_;
  QuestCategory category_ = QuestCategory::None;
  SelectStatus status_ = SelectStatus::None;
  bool centresChapters_ = false; // as long as all cards are seen
  uint32_t levelChange_ = 0;     // counts them: only the last one goes on
  Choice next_;                  // the tab that the player wants
  engine::TaskHandle switch_;    // on its way to it
  bool hasNotices_ = true;
  bool isViaShop_ = false; // which is told on the way back what the player has looked at
  int32_t selectStoryIdCash_ = 0;
  int32_t bgImageId_ = 0; // of the chapter that shows
  bool isBgHard_ = false;
  engine::TaskHandle showAdded_;
  int heldNotices_ = 0;
  MissionStarGauge gauge_;
  StarRewards starRewards_{*this};
};
