/*
 * Shows the series of growth quests as cards, or the stages of one series, and counts the plays
 * left on the tabs. Focus is the hub: it takes either a tab number or a story id, and turns it
 * into a list of cards or a list of stages. FindSeries has to run before it, as it fills the three
 * lists that everything else reads. seriesIndex_ counts in series_, where the series for
 * characters come first, and its place there also tells which tab a series belongs to.
 */
#include "pages/quests/GrowQuestController.h"

#include <algorithm>

#include "data/tables/StoryId.h"
#include "game/quests/QuestUtility.h"
#include "game/story/StoryManager.h"
#include "pages/quests/QuestBaseButtonListItem.h"
#include "pages/quests/QuestSelectTop.h"
#include "settings/OutGameSettings.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "ui/Widgets.h"
#include "ui/widgets/SwitcherGroup.h"

namespace {

int32_t BookOf(const Detail::LargeItem& series) {
  return StoryId::BookId(series.x, series.llll, series.mm);
}

} // namespace

// Its tab counts the plays that are left, whatever the page shows.
void GrowQuestController::Initialize() {
  // The labels add up the lists that FindSeries fills, so it goes first.
  FindSeries();
  UpdateTabLabels();
}

engine::Task<> GrowQuestController::OnMakePage() {
  page.Fade(page.go_AcquiredStar, false);
  page.Fade(page.go_ToggleQuestLevelTop, false);
  page.SetActiveGrowSubTab(true);
  Initialize();
  Focus(focusId);
  return {};
}

engine::Task<> GrowQuestController::OnFinalize() {
  page.SetActiveGrowSubTab(false);
  return {};
}

engine::Task<> GrowQuestController::OnReturn(PageEvent& ev) {
  if (ev.page == "TicketResult") {
    // After tickets the page is built anew at the series in the event, or at all series if its id
    // is 0. On any other return only the tab labels are counted again.
    focusId = ev.id == 0 ? int32_t(QuestCategories::GrowAll) : ev.id;
    Focus(focusId);
  }
  UpdateTabLabels();
  return {};
}

int32_t GrowQuestController::FocusOnWayBack() const {
  const bool isInSeries = page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest;
  // Both answers have the form that Focus takes: a story id made from the book of the series
  // shown, or the number of a tab.
  if (isInSeries) return BookOf(series_[size_t(seriesIndex_)]) * StoryId::BookNum;
  return page.swt_GrowSubTabTop ? page.swt_GrowSubTabTop->activeSwitcherIndex() : QuestCategories::GrowAll;
}

void GrowQuestController::UpdatePassEffect() {
  // Each card keeps its fill function, so an update is enough to read the play counts again.
  if (page.nowSelectStatus() == QuestSelectTop::SelectStatus::Chapter) page.lst_QuestChapterScrollList->UpdateAllItem();
}

// Series

void GrowQuestController::FindSeries() {
  const StorySetting& settings = OutGameSettings::Current().story;
  const auto choose = [](const std::vector<int32_t>& book_ids) {
    Detail::LargeItems chosen = StoryManager::instance()->GetGrowLargeItems();
    // Works on a copy and removes what the settings don't name. The order stays that of
    // GetGrowLargeItems, not that of the ids in the settings.
    std::erase_if(chosen, [&](const Detail::LargeItem& series) {
      return std::ranges::count(book_ids, StoryId::BookId(series.x, series.llll, 0)) == 0;
    });
    return chosen;
  };
  userSeries_ = choose(settings.user_rank_grow_story_book_ids);
  charaSeries_ = choose(settings.chara_rank_grow_story_book_ids);
  // MakeQuestList relies on this order. With two series for characters and one for the player,
  // index 0 and 1 belong to the first tab and 2 to the second.
  series_ = charaSeries_;
  series_.insert(series_.end(), userSeries_.begin(), userSeries_.end());
}

void GrowQuestController::UpdateTabLabels() {
  const auto sum = [](const Detail::LargeItems& series) {
    // The pair starts at zero for both numbers. Series with 2 of 3 and 1 of 3 plays left give 3 of
    // 6, and an empty list gives 0 of 0.
    std::pair<int32_t, int32_t> plays;
    for (const Detail::LargeItem& one : series) {
      const auto [now, max] = StoryManager::GetStoryGrowPlayCount(BookOf(one));
      plays.first += now;
      plays.second += max;
    }
    return plays;
  };
  page.SetGrowTabLabel(sum(userSeries_), sum(charaSeries_));
}

int GrowQuestController::IndexOf(int32_t story_id) const {
  // Only the large part of the id is compared, so any stage finds its series. An unknown id falls
  // back to index 0, the first series.
  const auto found = std::ranges::find(series_, StoryId::LargeId(story_id), &Detail::LargeItem::llll);
  return found != series_.end() ? int(found - series_.begin()) : 0;
}

void GrowQuestController::Focus(int32_t focus) {
  // Numbers up to GrowCharaRank are tabs; anything above is a story id.
  if (focus > QuestCategories::GrowCharaRank) {
    MakeQuestList(IndexOf(focus));
    return OpenFocusedDetail();
  }
  const bool isAll = focus == QuestCategories::GrowAll;
  const Detail::LargeItems& chosen = isAll                                    ? series_
                                     : focus == QuestCategories::GrowUserRank ? userSeries_
                                                                              : charaSeries_;
  if (page.swt_GrowSubTabTop) page.swt_GrowSubTabTop->SetActiveSwitcherIndex(isAll ? -1 : focus);
  // A tab with a single series skips its list and shows the stages at once. This is not done for
  // all series, because going back from the stages leads there and would otherwise end in the same
  // stages again.
  if (!isAll && chosen.size() == 1) return MakeQuestList(IndexOf(BookOf(chosen.front()) * StoryId::BookNum));
  MakeChapterList(chosen, isAll && chosen.size() <= 2);
}

void GrowQuestController::MakeChapterList(const Detail::LargeItems& series, bool standsStill) {
  page.SetBgImage(0, false);
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Chapter,
                          {this, [this, series, standsStill] {
                             page.UpdateChapterInfo();
                             page.ShowCampaigns({{ContentType::StoryGrow}});
                             const engine::Callback<void(QuestBaseButtonListItem&, int)> fill(
                                 this, [series](QuestBaseButtonListItem& card, int index) {
                                   const Detail::LargeItem& one = series[size_t(index)];
                                   const int32_t book_id = BookOf(one);
                                   // The event id is a story id made from the book. It comes back
                                   // with "ToGrowChapter", where IndexOf finds the series by it.
                                   card.Setup({.contentType = ContentType::StoryGrow,
                                               .questType = QuestCategory::Grow,
                                               .drawQuestName = one.title,
                                               .uniqueImageID = QuestUtility::GetBookImageId(book_id),
                                               .bookID = book_id,
                                               .buttonEvent = "ToGrowChapter",
                                               .buttonEventId = book_id * StoryId::BookNum});
                                   const auto [now, max] = StoryManager::GetStoryGrowPlayCount(book_id);
                                   card.SetChallengeNum(now, max);
                                 });
                             // This only attaches the fill function to each card; the card calls
                             // it when it is updated, so the counts are read at that moment.
                             page.UpdateChapterList(int(series.size()), "QuestGrowBtn_0",
                                                    {this, [fill](int, QuestChapterScrollListItemBase& card) {
                                                       if (auto* one = card.As<QuestBaseButtonListItem>())
                                                         one->cbUpdateItem = fill;
                                                     }});
                             if (standsStill) page.SetChapterScrollEnabled(false);
                           }});
}

// Stages

void GrowQuestController::MakeQuestList(int index) {
  // The cast makes -1 a huge number, so a step left of the first series is caught like one past
  // the last. Both lead to all series, as does an empty list.
  if (size_t(index) >= series_.size()) return Focus(QuestCategories::GrowAll);
  seriesIndex_ = index;
  page.UpdateSelectStatus(
      QuestSelectTop::SelectStatus::Quest,
      {this, [this] {
         const Detail::LargeItem& series = series_[size_t(seriesIndex_)];
         // An arrow shows only where there is a neighbour: of three series, index 0 has just the
         // right one and index 2 just the left one.
         page.UpdateChapterInfo(series.title, seriesIndex_ > 0, size_t(seriesIndex_) + 1 < series_.size());
         const bool isCharaRank = size_t(seriesIndex_) < charaSeries_.size();
         if (page.swt_GrowSubTabTop) page.swt_GrowSubTabTop->SetActiveSwitcherIndex(isCharaRank ? CharaRank : UserRank);
         page.SetBgImage(QuestUtility::GetBookImageId(BookOf(series)), false);
         page.ShowCampaigns({{ContentType::StoryGrow, false, BookOf(series)}});
         ShowStages(StoryManager::instance()->GetSmallItems(StoryType::Grow, series.llll, series.mm, true));
       }});
}

bool GrowQuestController::OnEvent(PageEvent& ev) {
  if (ev.name == "ToGrow") {
    Focus(QuestCategories::GrowAll);
  } else if (ev.name == "ToGrowUser") {
    Focus(QuestCategories::GrowUserRank);
  } else if (ev.name == "ToGrowChara") {
    Focus(QuestCategories::GrowCharaRank);
  } else if (ev.name == "ToGrowChapter") {
    MakeQuestList(IndexOf(ev.id));
  } else if (ev.name == "Left" || ev.name == "Right") {
    MakeQuestList(seriesIndex_ + (ev.name == "Left" ? -1 : 1));
  } else if (ev.name == "ToDeckSelect") {
    return ChooseStory(ev);
  } else if (ev.name == "[BACK]" && page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest) {
    Focus(QuestCategories::GrowAll);
    return true;
  }
  return false;
}
