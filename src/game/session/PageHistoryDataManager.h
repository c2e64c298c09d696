#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "records/enums/Quests.h"
#include "ui/navigation/PageHistory.h"

class IGrowCardRewardCondition;
struct CardListSettings;

// Brings the player back to where a long detour began: from a character to the quest that gives its items, through the
// battle, and back to the same tab and panel. A screen adds an entry when it is entered, updates it when it is left
// forward, and removes it when it is left backward. When it starts again it restores the way that led to it, which the
// detour has replaced. Start-up adds the manager to the main object.
class PageHistoryDataManager : public ComponentSingleton<PageHistoryDataManager> {
 public:
  enum class HistoryType : int32_t {
    None,
    ItemInventory,
    CharaDetail,
    RuneInventory,
    DeckRuneEquip,
    CharaArchive,
    Num
  };
  // Where the result of a battle leads.
  enum class BattleResulteBackTo : int32_t {
    None,
    ItemInventory,
    CharaDetail,
    RuneInventory,
    DeckRuneEquip,
    CharaArchive,
  };
  enum class RuneInventorySavePop : int32_t { None, Reinforce, Refine }; // the popup to open again

  static constexpr int SaveDataNum = 2; // the most entries of one kind

  struct History : engine::Polymorphic {
    HistoryType historyType = HistoryType::None;
    BattleResulteBackTo backTo = BattleResulteBackTo::None;
    // The way to the screen, oldest first; the last name is that of the screen, empty until it has started.
    std::vector<std::string> pageHistory;
    PageHistory::Memories visits; // what these screens remember

    // What the player looks for, and the event that the screen gets on return.
    int32_t lookupItemId = -1;
    int32_t lookupItemParam = 0;
    std::shared_ptr<const IGrowCardRewardCondition> growCardRewardCondition;
    std::string sendEventName;
    int32_t sendEventID = 0;

    bool isSendInGameResult = false;       // a battle's result has led back here
    std::string removeBeforePopupPageName; // the page that goes before a popup opens on return
    QuestCategory nowQuestCategory = QuestCategory::None;
    int32_t questFocusId = 0;
  };

  struct RuneChoice {
    int64_t runeIconUniqId = 0;
    int32_t refiningFlag = 0;
    int32_t runeId = 0;
    int32_t runeRarity = 0;
  };

  // What the details of a character show.
  struct CharaDetailView {
    int32_t selectDetailTab = -1;
    int32_t selectCharaID = -1;
    std::shared_ptr<CardListSettings> settings; // an entry keeps a copy
    bool isMaxStatus = false;
    bool isDetailPopup = false;
    std::string pageBelow; // to which the popup belongs
    bool isOpenBulk = false;
    bool isOpenLimitBreak = false;
    bool isOpenLevelup = false;
    bool isOpenSkillup = false;
    int32_t bgmId = -1;
  };

  struct CharaDetailHistory : History, CharaDetailView, RuneChoice {
    int32_t selectRuneIndex = 0;
    RuneInventorySavePop runeInventorySavePop = RuneInventorySavePop::None;
  };
  struct ItemInventoryHistory : History {
    int32_t selectIndex = 0; // where the item was: another one takes its place when it has gone
    int32_t selectItemId = 0, selectItemParam = 0;
    int32_t selectCategoryTab = -1;
  };
  struct RuneInventoryHistory : History {
    int32_t selectIndex = 0;
    RuneInventorySavePop runeInventorySavePop = RuneInventorySavePop::None;
  };
  struct DeckSelectRuneEquipHistory : History, RuneChoice {
    int64_t viewCardUniqId = 0;
  };

  PageHistoryDataManager();
  ~PageHistoryDataManager() override;

  // Entries, null where there is none. The last one is the newest.
  bool isExistHistory() const { return !historyList_.empty(); }
  History* first() const { return GetLookupData(0); }
  History* last() const { return GetLookupData(int(historyList_.size()) - 1); }
  History* GetLookupData(int index) const;
  // The newest entry, when it is of that kind.
  template <class Kind>
  Kind* Last() const {
    return dynamic_cast<Kind*>(last());
  }
  // The card whose popup was left open above that page; null when another one left the newest entry.
  const CharaDetailHistory* LeftAbove(const std::string& page) const;
  // The newest entry for reading; one with nothing in it while there is none.
  const History& newest() const;
  int historyEntryCount(HistoryType type) const;
  bool isFromLookup() const { return newest().lookupItemId != -1; }

  // A new entry, with the way that led to its screen. Where there are two of its kind already, the older one goes and
  // leaves its way to the other: a return leads along the way by which the player first came.
  void AddCharaDetailHistoryData(const CharaDetailView& view, const PageHistory& pageHistory);
  void AddItemInventoryHistoryData(int32_t selectIndex, int32_t selectCategoryTab, const PageHistory& pageHistory);
  void AddRuneInventoryHistoryData(int32_t selectIndex, const PageHistory& pageHistory, BattleResulteBackTo backTo);
  void AddDeckSelectRuneEquipHistoryData(int64_t viewCardUniqId, const PageHistory& pageHistory,
                                         BattleResulteBackTo backTo);
  void AddCharaArchiveHistoryData(const PageHistory& pageHistory);

  // The newest entry. All of these do nothing without one, and unless it is of a kind that keeps what they tell.
  template <class Value>
  void Set(Value History::*field, const std::type_identity_t<Value>& value) {
    if (History* entry = last()) entry->*field = value;
  }
  void UpdateCharaDetailHistoryData(const CharaDetailView& view);
  void UpdateItemInventoryHistoryData(int32_t selectIndex, int32_t selectCategoryTab);
  void UpdateRuneInventoryHistoryData(int32_t selectIndex);
  void UpdateRuneInventoryHistoryData(const RuneChoice& rune);
  void UpdateRuneInventoryHistoryData(RuneInventorySavePop runeInventorySavePop);
  void RemoveCharaDetailHistoryRuneData();
  // What the player looks for; an id below 1 changes nothing.
  void AddHistoryItemData(int32_t item_id, int32_t param = 0,
                          std::shared_ptr<const IGrowCardRewardCondition> growCardRewardCondition = nullptr,
                          const std::string& sendEventName = "", int32_t sendEventID = 0);
  void RemoveHistoryItemData();
  void RemoveHistoryItemEventData();

  // The way that leads to it.
  void AddPageHistoryData(const std::string& addPageName);
  void PopPageHistoryData();
  void OverridePageHistoryData(const std::string& addPageName); // the last name
  void RemovePageHistoryData(const std::string& removePageName);
  // Makes it the way by which the main context goes back, with one more name unless that is empty.
  void UpdatePageHistory(const std::string& addPageName = "");

  // Removing entries.
  void PopLookupData(); // the newest
  void PopSelectTypeData(HistoryType historyType);
  bool RemoveSelectTypeOldData(HistoryType historyType); // makes room for one more of that kind
  void ClearLookupData();                                // all; the cards chosen for the oldest are forgotten too

  COMPONENT(PageHistoryDataManager, ComponentSingleton<PageHistoryDataManager>)

 private:
  void Add(std::unique_ptr<History> entry, HistoryType type, BattleResulteBackTo backTo,
           const PageHistory& pageHistory);

  std::vector<std::unique_ptr<History>> historyList_; // the newest last
};
