/*
 * Fills a row for one co-op quest and, while a battle of it has no result yet, covers the row and
 * counts down to that battle's end. The list row only passes its data on to the view on the same
 * object. SetCoop decides whether the countdown runs by setting endTime_, and OnFrame clears it
 * again when the time is up, which also uncovers the row.
 */
#include "shared/quests/QuestMultiChapterListItem.h"

#include <algorithm>

#include "data/tables/BattleTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/MaintenanceManager.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(QuestMultiChapterListItemView, title, image, power, button, lockIcon, sw_QuestStatus, go_CoinNum,
                 txt_CoinNum, go_Overlay, txt_Timer)

void QuestMultiChapterListItemView::SetCoop(const proto::CoopInfo& coop, const proto::CoopHistoryInfo* history) {
  coop_ = coop;
  // A history without a result is a battle still going on; no history at all counts as none.
  const bool isRunning = history && history->game_result == GameResult::None;
  endTime_ = isRunning ? history->end_time : 0;
  Show(go_Overlay, isRunning);
  SetUsable(button, !isRunning);
  const auto row = CoopContainer::Find(coop.coopid);
  // The overlay and the button are set by now, so they are right even for a quest without a table
  // row. The other widgets then keep what they showed before.
  if (!row) return;
  SetText(title, row->name);
  SetNumber(power, CoopContainerItemEx::GetNeedPower(row, 0));
  ShowRowPicture(image, LoadSupportUtility::GetCardAlphaImageAssetPath(row->imageid));
  const bool isNew = !coop.is_new.empty() && coop.is_new[0] == 1;
  const auto& first = coop.reward.once_rewards;
  if (sw_QuestStatus) sw_QuestStatus->SetCurrentIndex(isNew ? 0 : 1);
  Show(go_CoinNum, isNew && !first.empty());
  if (!first.empty()) SetText(txt_CoinNum, "×" + std::to_string(first[0].num));
  const auto maintenance = MaintenanceManager::instance();
  Show(lockIcon, maintenance && maintenance->IsSelectContentUnderMaintenance(ContentType::Coop));
}

void QuestMultiChapterListItemView::OnFrame() {
  if (endTime_ == 0) return;
  // The difference is held at 0 before it is narrowed, so a battle already over shows no negative
  // time. With 125 seconds left the text gets 2 minutes and 5 seconds.
  const auto left = int32_t(std::max<int64_t>(0, endTime_ - UnixTime::ToUnixTime(SvTime::Now())));
  SetText(txt_Timer, ZunUIUtility::GetStringTime(-1, left / 60 % 60, left % 60));
  if (left > 0) return;
  // Zero makes the next frames return at the top, so the row is released once and not each frame.
  endTime_ = 0;
  Hide(go_Overlay);
  SetUsable(button, true);
}

void QuestMultiChapterListItem::SetCoop(const proto::CoopInfo& coop, const proto::CoopHistoryInfo* history) {
  if (auto* view = Get<QuestMultiChapterListItemView>()) view->SetCoop(coop, history);
}
