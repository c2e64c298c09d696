/*
 * Shows one tower as a card in the list of towers, with its title, pictures and progress. The list
 * calls UpdateItem with an index, the owner's callback turns it into a tower number, and Setup
 * fills the card anew from that.
 */
#include "pages/quests/TowerQuestLargeListItem.h"

#include <algorithm>

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "engine/ui/graphics/Text.h"
#include "pages/quests/TowerProgress.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(TowerQuestLargeListItem, btn_Base, btn_ProgressButton, img_Base, img_TowerIcon, txt_Title,
                 txt_ProgressNow, txt_ProgressMax, txt_ClearNow, txt_ClearMax, go_ProgressBadge)

void TowerQuestLargeListItem::UpdateItem(int dataIndex, int x, int y) {
  QuestChapterScrollListItemBase::UpdateItem(dataIndex, x, y);
  // The callback must be set before the first update; TowerQuestController does so when it makes
  // the list.
  Setup(onGetSeriesItem(dataIndex));
}

void TowerQuestLargeListItem::Setup(int32_t llll) {
  const auto series = StorySeriesContainer::Find(StoryId::SeriesId(int32_t(StoryType::TowerQuest), llll));
  // Both buttons send the tower's number, one to open it and the other for its progress.
  for (const auto& button : {btn_Base, btn_ProgressButton}) button->clickEventID = llll;
  SetText(txt_Title, series ? series->title : "");
  // A missing row or a bgid below 1 falls back to picture 1.
  ShowRowPicture(img_Base, LoadSupportUtility::GetTowerQuestThumbnailAssetPath(series ? std::max(1, series->bgid) : 1));
  TowerProgress::LoadIcon(img_TowerIcon, llll);
  const auto [cleared, floors] = TowerProgress::GetClearInfo(llll);
  SetNumber(txt_ClearNow, cleared);
  SetText(txt_ClearMax, "/" + std::to_string(floors));
  const TowerProgress::SubGoals goals = TowerProgress::GetSubGoalInfo(llll);
  SetNumber(txt_ProgressNow, goals.progress);
  SetText(txt_ProgressMax, "/" + std::to_string(goals.progressMax));
  Show(go_ProgressBadge, goals.hasReward);
}
