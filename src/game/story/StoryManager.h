#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "game/quests/ToPlay.h"
#include "game/story/StoryItems.h"
#include "net/social/Refused.h"
#include "records/enums/Events.h"
#include "records/enums/Story.h"
#include "records/enums/Users.h"

class PageEvent;
namespace proto {
struct GetStoryDetailReceiveData;
struct UserStoryInfo;
} // namespace proto

// Which stories the player has, the one being played, and those that have just opened. Start-up adds it to the main
// object.
//
// StoryLists.cpp makes the lists of chapters, books and stories, StoryQuestions.cpp answers what screens ask about
// them, StoryNews.cpp tells of new ones, StoryEvents.cpp knows the events that stories belong to.
class StoryManager : public ComponentSingleton<StoryManager> {
 public:
  using Story = std::shared_ptr<proto::UserStoryInfo>;
  using Done = engine::Callback<void()>;

  // What a play of a story costs.
  enum class StaminaType : int32_t { None, Main, Grow, EventBoss, Tower };

  // Characters and organisations by the first letter of their names; New shows those with a new story.
  enum class TitleFilter : int32_t { None, New, AToSa, TaToHa, MaToWa };
  // Several of them together, as bits 1 << value; 0 shows everything.
  enum class TypeFilter : int32_t { Story, StoryAndBattle, Battle };
  enum class StateFilter : int32_t { New, Open, Close };

  static constexpr int32_t STORY_GROW_BOOKID = 3000000; // books of such quests are numbered from there
  static constexpr int32_t STORY_GROW_RANK_BOOKID = 3210100;
  static constexpr int32_t STORY_GROW_MONEY_BOOKID = 3210200;
  // The books of an event: its stories, its battles, its bosses.
  static constexpr int32_t EVENT_STORY_MIDDLE_NUM = 1;
  static constexpr int32_t EVENT_BATTLE_MIDDLE_NUM = 2;
  static constexpr int32_t EVENT_BOSS_MIDDLE_NUM = 3;
  static constexpr int32_t COMING_SOON_NUM = 99; // stands for the book or story that is yet to come
  static constexpr std::array StoryScenarioTypes = {StoryType::MainStory, StoryType::Chara, StoryType::Event};

  // The one being played

  int32_t storyId = 0;
  bool isBattleWin = false;         // and its battle was won
  bool isSkip = false;              // the player skips the talk of stories with a battle
  bool isStoryBattle = false;       // its battle belongs to a story that one reads
  bool isShowSideStory = false;     // it was begun on the page of stories or in the list of an event
  bool isMemories = false;          // stories are watched again
  int32_t prevStorySubGoalFlag = 0; // the goals that it had before
  int32_t prevClearStarNum = -1;    // the stars that quest pages showed last
  bool isForItemLookup = false;     // chosen where an item said that it can be found
  TitleFilter currentSideTab{};     // of the page of stories
  // What characters and cards had before the play, once it has changed it.
  Kavik::Collections::IntKeyDictionary<int32_t> prevCPDic;
  Kavik::Collections::LongKeyDictionary<int32_t> prevBattleExpDic, prevAssistExpDic;

  // Whoever waits for one of these gives a Hold to the callbacks: a refusal for maintenance shows its own page and
  // leads home, without a call.
  void StartStory(int32_t story_id, int32_t deck_id, bool has_battle, const Done& cb, const Refused& warning);
  void CancelStory(const engine::Callback<void(bool isCancelled)>& cb);
  // Fetches what the story gives once, for the next page that shows rewards, and ends it.
  void EndStory(const Done& cb);
  void ClearPlayStory();

  static Story GetStory(int32_t story_id);                // null where the player hasn't got it
  Story GetStory(int32_t story_id, PlayStoryState state); // takes up one that was interrupted; null when there is none
  void UpdateStoryBattleFlag(int32_t story_id);

  bool storyHasBattle() const { return HasBattle(storyId); }
  // The script to show before the battle, or after it once it is won; 0 for none. A scene is that of a wave while the
  // battle is in one, otherwise 1 or 5.
  int32_t PlayScriptId() const;
  int32_t PlayScriptScene(int32_t wave = 0) const;

  // func(character, rank before the play, rank now)
  void EnumerateCpRankUp(auto func) const {
    for (const auto& [charaid, hash, cp] : prevCPDic.list) {
      if (const auto [before, now] = GetRanks(charaid, cp); now > before) func(charaid, before, now);
    }
  }

  // The chosen one

  // A page that opens brings it with its event, see ToPlay. What the player then chooses on the page itself changes
  // only its part: the way back shows the rest as it was.
  const ToPlay& toPlay() const { return toPlay_; }
  void Choose(const ToPlay& chosen) { toPlay_ = chosen; }
  void ChooseBattle(WorkerType type) {
    if (type != toPlay_.battle) toPlay_ = toPlay_.With(type);
  }
  void ChooseStory(int32_t story_id) { toPlay_.story = story_id; }
  void ChooseEvent(int32_t event_topid) { toPlay_.event = event_topid; }
  ToPlay::Coop& coopToPlay() { return toPlay_.coop; }
  WorkerType workerType() const { return toPlay_.battle; }
  int32_t selectStoryId() const { return toPlay_.story; }
  int32_t selectEventId() const { return toPlay_.event; }
  bool isHard() const;
  bool selectStoryHasBattle() const { return HasBattle(selectStoryId()); }
  bool IsSelectCompetiton() const;

  // Its enemies and rewards, once the server has told them.
  std::shared_ptr<proto::GetStoryDetailReceiveData> storyDetailData;
  void GetStoryDetailReceiveData(int32_t story_id,
                                 const engine::Callback<void(const proto::GetStoryDetailReceiveData& detail)>& cb,
                                 const Refused& warning);

  // Tells once, after the last book of a chapter, that more is to come.
  void ShowStoryStop(const Done& cb);
  bool prevStoryClear = true; // it was told
  void OpenComingSoonMessage(StoryType type, const std::string& title, const Done& cb);
  void OpenCommingSoonBeltMessage(const engine::Callback<void(PageEvent& ev)>& cb);

  // Plays that are limited, and tickets: what is left, and the most.

  using PlayCount = std::pair<int32_t, int32_t>;
  static PlayCount GetStoryGrowPlayCount(int32_t story_bookid);
  static PlayCount GetStoryPlayCount(LimitedPointType type, int32_t story_id);
  static int32_t GetStoryGrowRemainPlayCount(int32_t story_bookid) { return GetStoryGrowPlayCount(story_bookid).first; }
  static int32_t GetStoryGrowRemainPlayCountMax(int32_t story_bookid) {
    return GetStoryGrowPlayCount(story_bookid).second;
  }
  static int32_t GetStoryGrowRankRemainPlayCount() { return GetStoryGrowRemainPlayCount(STORY_GROW_RANK_BOOKID); }
  static int32_t GetStoryGrowMoneyRemainPlayCount() { return GetStoryGrowRemainPlayCount(STORY_GROW_MONEY_BOOKID); }
  static int32_t GetUseBossTicketNum(int32_t story_id, BossType boss_type);

  // Lists. Those of one level are made anew in one place, and the last one made counts for the three indices: who keeps
  // one, copies it.

  Detail::LargeItems largeItems;
  Detail::MiddleItems middleItems;
  Detail::SmallItems smallItems;
  Detail::SeriesItems seriesItems;
  // In them; -1 when it isn't there.
  int32_t GetIndexLargeList(int32_t story_id) const;
  int32_t GetIndexMiddleList(int32_t story_id) const;
  int32_t GetIndexSmallList(int32_t story_id) const;

  const Detail::LargeItems& GetLargeItems(StoryType type);
  const Detail::LargeItems& GetGrowLargeItems() { return GetLargeItems(StoryType::Grow); }
  const Detail::LargeItems& GetEventLargeItems(); // running ones first
  const Detail::LargeItems& GetAuctionLargeItems();
  const Detail::LargeItems& GetStoryScenarioLargeItems(); // books of the StoryScenarioTypes
  const Detail::LargeItems& GetCharacterStoryLargeItems(StoryType type, TitleFilter filter);
  const Detail::LargeItems& GetSideStoryLargeItems(StoryType type, TitleFilter filter);
  const Detail::LargeItems& GetEventStoryLargeItems(StoryType type); // one for each sort of guild raid
  const Detail::LargeItems& GetTowerQuestLargeItems();
  const Detail::SeriesItems& GetTowerQuestSeriesItems();

  // The newest ones first. With add_coming_soon one more, where the player has seen all that there is so far.
  const Detail::MiddleItems& GetMiddleItems(StoryType type, int32_t llll, bool is_hard, bool add_coming_soon = false,
                                            uint32_t type_filter = 0, uint32_t state_filter = 0);
  const Detail::SmallItems& GetSmallItems(StoryType type, int32_t llll, int32_t mm, bool add_coming_soon = false,
                                          uint32_t type_filter = 0, uint32_t state_filter = 0);
  const Detail::SmallItems& GetHardSmallItems(StoryType type, int32_t llll, int32_t mm);
  const Detail::SmallItems& GetEventSmallItems(int32_t llll, int32_t mm, bool is_hard);
  Detail::TowerSmallItems GetTowerQuestSmallItems(int32_t llll); // smallItems gets them too

  // The open one that follows in its book, of the main quest or an event; 0 for none.
  static int32_t GetNextStoryId(int32_t story_id);

  // Questions

  // Whether the filters leave it out.
  static bool IsTypeFilter(int32_t story_id, uint32_t type_filter);
  static bool IsStateFilter(const proto::UserStoryInfo* info, uint32_t state_filter);
  static bool IsTitleFilter(const proto::UserStoryInfo& info, TitleFilter filter);

  static bool IsExistNewStory(StoryType type, TitleFilter filter);
  static bool IsExistNewStory(StoryType type, int32_t llll);
  static bool IsExistNewStory(StoryType type, int32_t llll, int32_t mm);
  static bool IsExistStory(StoryType type, TitleFilter filter);
  // 0 means any. `costsStamina` leaves out those that are free.
  static bool IsExistStory(StoryType type, int32_t large, int32_t middle, bool costsStamina);
  static bool IsPlayStoryForBookId(StoryType type, int32_t llll, int32_t mm);
  static bool IsPlayStoryForBookId(int32_t bookid);
  static bool IsPlayStoryForBookId(const Detail::LargeItem& item);
  // All but the hard ones of its book, or of its chapter.
  static bool IsAllClearStory(int32_t story_id, bool is_whole_chapter);

  static int32_t GetSeriesNum(); // of the main quest
  static bool isMultiSeries() { return GetSeriesNum() > 1; }
  static bool IsUnlockSeries(int32_t series, bool ignore_flag);
  static bool IsStoryTypeLock(StoryType type);
  static std::string GetStroyTypeLockMessage(StoryType type);
  static bool CheckStoryTypeLock(StoryType type, bool show_message);
  static int32_t GetStoryScenarioTypesIndex(StoryType type);

  static bool IsExisNewMain() { return IsExistNewStory(StoryType::MainQuest, TitleFilter::None); }
  static bool IsCanChallengeGrowQuest();
  static bool IsActiveBadgeConditions() { return IsExisNewMain() || IsCanChallengeGrowQuest(); }

  // What opens a locked one, a line for each condition. The lock flags choose among them; 0 means all.
  static std::string GetOpenConditionFromBookId(int32_t bookid);
  static std::string GetOpenConditionFromStoryId(int32_t story_id, uint16_t lock_flags);

  // New ones. A list may show the opening itself; of the others a popup tells at the next quiet moment.

  std::vector<Story> addedStory;   // wait for their popup
  int32_t unlockEffectStoryId = 0; // its row plays the effect when it is shown next; 0 for none
  bool isAddStory() const { return !addedStory.empty(); }
  void ClearAddedStory();
  void ClearAddedStory(StoryType type, int32_t category);
  // One popup for each type, until the player chooses a story to go to; gets the event that closed the last one, or
  // null.
  using Shown = engine::Callback<void(PageEvent* ev)>;
  void ShowAdded(const Shown& cb) { ShowAdded(0, cb); }

  // Called by PlayerDataHooks.
  void OnAddUserStoryInfo(const Story& story, bool is_unlock);
  void OnUpdateUserStoryInfo(const Story& old, const Story& story);

  // Events

  struct EventQuestCount {
    int32_t normal = 0, hard = 0, boss = 0;
    bool isNewNormal = false, isNewHard = false, isNewBoss = false;
  };
  static EventQuestCount GetEventQuestCount(int32_t llll);

  // The one that runs; 0 for none.
  static int32_t GetAvailableSenarioEventTopId();
  static int32_t GetAvailableRaidEventTopId();
  static int32_t GetAvailableGuildEventTopId();

  // Sends the player away when it is over: home, or to that page of the quests while it is still to be seen.
  bool CheckEventEnd(int32_t event_topid, const std::string& page_name);
  // Opens its top page; false when there is no such event.
  static bool ChangeEventTop(int32_t event_topid, PageEvent* ev = nullptr);
  // Something that the player has bought opens a shop of a running event.
  static bool IsOpenPurchaseEventShop();

  // The server opens the event's first stories, or a series of the main quest.
  void GetEventStoryTopSend(int32_t event_topid, const Done& cb, const Refused& warning);
  void SendOpenStoryMainSeries(StoryMainSeriesType series_type, const Done& cb, const Refused& warning);

  void OnCreated() override;

  COMPONENT(StoryManager, ComponentSingleton<StoryManager>)

 private:
  static bool HasBattle(int32_t story_id);
  static std::pair<int32_t, int32_t> GetRanks(int32_t charaid, int32_t cp_before);
  static PlayCount GetPlayCount(LimitedPointType type, int32_t id, bool is_event);
  static std::shared_ptr<proto::GetStoryDetailReceiveData> PrologueDetail();
  Refused OrMaintenance(const Refused& warning);

  void OnAddCharacterStoryInfo(const Story& story);
  void ShowAdded(size_t index, const Shown& cb);

  ToPlay toPlay_{.battle = WorkerType::Story};
  std::vector<Story> addedCharaStory_; // had their popup, or wait for it
};
