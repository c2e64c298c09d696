/*
 * Keeps a list of places to return to, each with the page names that lead there and the state its
 * screen needs. The public Add methods build an entry and hand it to the private Add, which limits
 * how many of a kind remain; later updates go to the newest entry and do nothing on an empty list.
 * UpdatePageHistory carries that entry's way into the main page history and leaves the entry as it
 * is. Entries are owned through pointers, so one obtained from last survives growth of the list,
 * but not the removal of its entry, which adding another of the same kind can cause.
 */
#include "game/session/PageHistoryDataManager.h"

#include <algorithm>

#include "cards/lists/CardInventoryManager.h"
#include "ui/navigation/PageManager.h"

PageHistoryDataManager::PageHistoryDataManager() = default;
PageHistoryDataManager::~PageHistoryDataManager() = default;

// The range check also serves last(), which passes -1 when the list is empty and so gets null.
PageHistoryDataManager::History* PageHistoryDataManager::GetLookupData(int index) const {
  return index >= 0 && index < int(historyList_.size()) ? historyList_[index].get() : nullptr;
}

const PageHistoryDataManager::History& PageHistoryDataManager::newest() const {
  static const History none;
  return isExistHistory() ? *last() : none;
}

const PageHistoryDataManager::CharaDetailHistory* PageHistoryDataManager::LeftAbove(const std::string& page) const {
  const auto* card = Last<CharaDetailHistory>();
  return card && card->isDetailPopup && card->pageBelow == page ? card : nullptr;
}

// Goes by the tag that Add sets, not by the class: a CharaArchive entry is a plain History, which
// no cast could tell from the others.
int PageHistoryDataManager::historyEntryCount(HistoryType type) const {
  return int(std::ranges::count(historyList_, type, &History::historyType));
}

// Adding

namespace {

PageHistoryDataManager::CharaDetailView Copy(PageHistoryDataManager::CharaDetailView view) {
  // Copying the view alone would share the settings, and later changes on the screen would then
  // reach into the stored entry.
  if (view.settings) view.settings = std::make_shared<CardListSettings>(*view.settings);
  return view;
}

} // namespace

void PageHistoryDataManager::Add(std::unique_ptr<History> entry, HistoryType type, BattleResulteBackTo backTo,
                                 const PageHistory& pageHistory) {
  // Must come before the push: the new entry would otherwise be counted and, as the newest of its
  // kind, be given the older one's way.
  RemoveSelectTypeOldData(type);
  entry->historyType = type;
  entry->backTo = backTo;
  for (int i = 0; i < pageHistory.count(); i++) entry->pageHistory.push_back(pageHistory.Get(i));
  entry->pageHistory.emplace_back(); // the screen itself
  entry->visits = pageHistory.memories();
  historyList_.push_back(std::move(entry));
}

void PageHistoryDataManager::AddCharaDetailHistoryData(const CharaDetailView& view, const PageHistory& pageHistory) {
  auto entry = std::make_unique<CharaDetailHistory>();
  static_cast<CharaDetailView&>(*entry) = Copy(view);
  Add(std::move(entry), HistoryType::CharaDetail, BattleResulteBackTo::CharaDetail, pageHistory);
}

void PageHistoryDataManager::AddItemInventoryHistoryData(int32_t selectIndex, int32_t selectCategoryTab,
                                                         const PageHistory& pageHistory) {
  auto entry = std::make_unique<ItemInventoryHistory>();
  entry->selectIndex = selectIndex;
  entry->selectCategoryTab = selectCategoryTab;
  Add(std::move(entry), HistoryType::ItemInventory, BattleResulteBackTo::ItemInventory, pageHistory);
}

void PageHistoryDataManager::AddRuneInventoryHistoryData(int32_t selectIndex, const PageHistory& pageHistory,
                                                         BattleResulteBackTo backTo) {
  auto entry = std::make_unique<RuneInventoryHistory>();
  entry->selectIndex = selectIndex;
  Add(std::move(entry), HistoryType::RuneInventory, backTo, pageHistory);
}

void PageHistoryDataManager::AddDeckSelectRuneEquipHistoryData(int64_t viewCardUniqId, const PageHistory& pageHistory,
                                                               BattleResulteBackTo backTo) {
  auto entry = std::make_unique<DeckSelectRuneEquipHistory>();
  entry->viewCardUniqId = viewCardUniqId;
  Add(std::move(entry), HistoryType::DeckRuneEquip, backTo, pageHistory);
}

void PageHistoryDataManager::AddCharaArchiveHistoryData(const PageHistory& pageHistory) {
  Add(std::make_unique<History>(), HistoryType::CharaArchive, BattleResulteBackTo::CharaArchive, pageHistory);
}

// The newest entry

void PageHistoryDataManager::UpdateCharaDetailHistoryData(const CharaDetailView& view) {
  auto* entry = Last<CharaDetailHistory>();
  if (!entry) return;
  entry->backTo = BattleResulteBackTo::CharaDetail;
  // Assigns only the view part of the entry; its way, the rune choice and the item looked for
  // stay.
  static_cast<CharaDetailView&>(*entry) = Copy(view);
}

void PageHistoryDataManager::UpdateItemInventoryHistoryData(int32_t selectIndex, int32_t selectCategoryTab) {
  auto* entry = Last<ItemInventoryHistory>();
  if (!entry) return;
  entry->backTo = BattleResulteBackTo::ItemInventory;
  entry->selectIndex = selectIndex;
  entry->selectCategoryTab = selectCategoryTab;
}

void PageHistoryDataManager::UpdateRuneInventoryHistoryData(int32_t selectIndex) {
  // The newest entry is of one class, so at most one of the two casts succeeds.
  if (auto* runes = Last<RuneInventoryHistory>()) runes->selectIndex = selectIndex;
  if (auto* chara = Last<CharaDetailHistory>()) chara->selectRuneIndex = selectIndex;
}

void PageHistoryDataManager::UpdateRuneInventoryHistoryData(const RuneChoice& rune) {
  // RuneChoice is a second base beside History, so the cast goes sideways through the whole
  // object. It finds CharaDetailHistory and DeckSelectRuneEquipHistory, but not
  // RuneInventoryHistory, which has no such part.
  if (auto* entry = Last<RuneChoice>()) *entry = rune;
}

void PageHistoryDataManager::UpdateRuneInventoryHistoryData(RuneInventorySavePop runeInventorySavePop) {
  if (auto* runes = Last<RuneInventoryHistory>()) runes->runeInventorySavePop = runeInventorySavePop;
  if (auto* chara = Last<CharaDetailHistory>()) chara->runeInventorySavePop = runeInventorySavePop;
}

void PageHistoryDataManager::RemoveCharaDetailHistoryRuneData() {
  if (auto* chara = Last<CharaDetailHistory>()) static_cast<RuneChoice&>(*chara) = {};
}

void PageHistoryDataManager::AddHistoryItemData(int32_t item_id, int32_t param,
                                                std::shared_ptr<const IGrowCardRewardCondition> growCardRewardCondition,
                                                const std::string& sendEventName, int32_t sendEventID) {
  History* entry = last();
  if (item_id < 1 || !entry) return;
  entry->lookupItemId = item_id;
  entry->lookupItemParam = param;
  entry->growCardRewardCondition = std::move(growCardRewardCondition);
  entry->sendEventName = sendEventName;
  entry->sendEventID = sendEventID;
}

void PageHistoryDataManager::RemoveHistoryItemData() {
  // It has to be -1, the value that isFromLookup compares with; 0 would still count as a lookup.
  Set(&History::lookupItemId, -1);
  Set(&History::lookupItemParam, 0);
  RemoveHistoryItemEventData();
}

void PageHistoryDataManager::RemoveHistoryItemEventData() {
  Set(&History::sendEventName, "");
  Set(&History::sendEventID, 0);
}

// Its way

void PageHistoryDataManager::AddPageHistoryData(const std::string& addPageName) {
  if (History* entry = last()) entry->pageHistory.push_back(addPageName);
}

void PageHistoryDataManager::PopPageHistoryData() {
  if (History* entry = last(); entry && !entry->pageHistory.empty()) entry->pageHistory.pop_back();
}

void PageHistoryDataManager::OverridePageHistoryData(const std::string& addPageName) {
  if (History* entry = last(); entry && !entry->pageHistory.empty()) entry->pageHistory.back() = addPageName;
}

void PageHistoryDataManager::RemovePageHistoryData(const std::string& removePageName) {
  History* entry = last();
  if (!entry) return;
  std::vector<std::string>& names = entry->pageHistory;
  const auto newest = std::find(names.rbegin(), names.rend(), removePageName);
  // A reverse iterator's base() lies one element further on, hence the step before converting.
  // With A, B, A, C and A to remove, the search from the end stops at index 2, and A, B, C
  // remains.
  if (newest != names.rend()) names.erase(std::next(newest).base());
}

void PageHistoryDataManager::UpdatePageHistory(const std::string& addPageName) {
  if (!isExistHistory()) return;
  PageHistory::Memories visits = last()->visits;
  visits.erase(addPageName); // it is open, on a visit of its own
  // A screen that was left before it had started has no name. One that lies on the way already may be there once more,
  // for something else.
  std::vector<std::string> names = last()->pageHistory;
  names.push_back(addPageName);
  // Also drops an empty addPageName. It must precede the search for repeats, which compares
  // neighbours only: Home, Card, "" plus Card becomes Home, Card, Card and then Home, Card. In
  // Home, Card, Quest, Card both Cards stay.
  std::erase(names, "");
  const auto repeated = std::ranges::unique(names);
  names.erase(repeated.begin(), repeated.end());
  PageManager::mainHistory().TakeUp(visits);
  PageManager::mainHistory().Replace(std::move(names));
}

// Removing

void PageHistoryDataManager::PopLookupData() {
  if (isExistHistory()) historyList_.pop_back();
}

void PageHistoryDataManager::PopSelectTypeData(HistoryType historyType) {
  for (auto entry = historyList_.rbegin(); entry != historyList_.rend(); ++entry) {
    if ((*entry)->historyType != historyType) continue;
    historyList_.erase(std::next(entry).base());
    // The erase has invalidated the iterators, so the loop can't go on; older entries of the kind
    // remain.
    return;
  }
}

bool PageHistoryDataManager::RemoveSelectTypeOldData(HistoryType historyType) {
  if (historyEntryCount(historyType) < SaveDataNum) return false;
  const auto isOfType = [historyType](const auto& entry) { return entry->historyType == historyType; };
  // The count above guarantees two matches, so neither search needs a check for the end. From A1,
  // B1, A2 with two of kind A, newer is A2 and older is A1; A2 takes over A1's way and the list
  // becomes B1, A2.
  const auto newer = std::find_if(historyList_.rbegin(), historyList_.rend(), isOfType);
  const auto older = std::find_if(std::next(newer), historyList_.rend(), isOfType);
  (*newer)->pageHistory = std::move((*older)->pageHistory);
  (*newer)->visits = std::move((*older)->visits);
  // Erasing comes last, since it destroys the entry whose way is moved out above.
  historyList_.erase(std::next(older).base());
  return true;
}

void PageHistoryDataManager::ClearLookupData() {
  const auto* oldest = dynamic_cast<const CharaDetailHistory*>(first());
  if (oldest && oldest->settings) {
    // The entry holds its own copy of the settings, so the list registered under the page name is
    // reset separately below, provided there is one.
    oldest->settings->ResetCard();
    const std::string& page = oldest->settings->chachePageName;
    CardInventoryManager& lists = *CardInventoryManager::instance();
    if (!page.empty() && lists.IsAlreadySet(page)) lists.Get(page)->ResetCard();
  }
  // Only now, because oldest and page still point into the first entry.
  historyList_.clear();
}
