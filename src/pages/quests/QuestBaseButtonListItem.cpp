/*
 * Fills a card and decides where a tap on it leads. UpdateItem lets the owner's callback do the
 * filling, for which Setup sets the texts, picture, schedule, cover and click event. Setup also
 * stores the quest's own event, which PlayUnlockTween puts on the button once the cover is gone,
 * so Setup has to come first. SetChallengeNum belongs after Setup, which blanks that text.
 */
#include "pages/quests/QuestBaseButtonListItem.h"

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/QuestUtility.h"
#include "game/session/MaintenanceManager.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/icons/CampaignIconController.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestBaseButtonListItem, txt_EventName, txt_Schedule, txt_ScheduleType, txt_OpenCondition,
                 txt_QuestTypeTitle, txt_ChallengeNum, go_Schedule, img_TmbImg, btn_EventButton, twn_Unlock,
                 go_Campaign, cmp_CampaignIcon)

namespace {

// Growing and co-op quests say it when they are opened.
bool IsClosed(ContentType type) {
  const auto manager = MaintenanceManager::instance();
  if (!manager) return false;
  const bool isOwnWay = type == ContentType::StoryGrow || type == ContentType::Coop;
  // An event story is closed by its own maintenance or by that of event quests as a whole; either
  // is enough.
  return (!isOwnWay && manager->IsSelectContentUnderMaintenance(type)) ||
         (type == ContentType::StoryEvent && manager->IsSelectContentUnderMaintenance(ContentType::EventQuest));
}

// A tutorial leads to what it teaches, whatever is locked.
bool IsLocked(ContentType type) {
  // The limited PvP event is the exception: its lock counts during a tutorial too.
  const bool isTaught = TutorialManager::isTutorial() && type != ContentType::EventLimitedPvp;
  return !isTaught && TutorialManager::IsContentLock(TutorialManager::GetContentTutorialType(type));
}

} // namespace

void QuestBaseButtonListItem::UpdateItem(int dataIndex, int x, int y) {
  QuestChapterScrollListItemBase::UpdateItem(dataIndex, x, y);
  cbUpdateItem(*this, dataIndex);
}

void QuestBaseButtonListItem::SetChallengeNum(int32_t now, int32_t max) {
  SetText(txt_ChallengeNum, std::to_string(now) + "/" + std::to_string(max));
}

void QuestBaseButtonListItem::Setup(const QuestData& data) {
  SetText(txt_EventName, data.drawQuestName);
  SetText(txt_QuestTypeTitle, Words("content_name", int32_t(data.contentType)));
  SetText(txt_ChallengeNum, "");
  LoadPicture(data);
  if (data.bookID != 0) {
    CampaignIconController::ShowAt(go_Campaign, cmp_CampaignIcon, {data.contentType, false, data.bookID}, false);
  }
  const bool isNotice = ShowSchedule(data);
  const bool isClosed = IsClosed(data.contentType), isLocked = IsLocked(data.contentType);
  const TutorialType tutorial = TutorialManager::GetContentTutorialType(data.contentType);
  // The cover serves both maintenance and a lock, but only a lock has a condition to tell.
  Show(twn_Unlock, isClosed || isLocked);
  SetText(txt_OpenCondition, isLocked ? TutorialManager::GetContentLockMessage(tutorial) : "");
  // Stored whatever the button does for now, since the choice below may replace it with a message.
  eventButtonName_ = data.buttonEvent;
  eventButtonId_ = data.buttonEventId;
  // The first reason that holds wins: a card both closed and locked sends MaintenanceContent, and
  // one both locked and announced sends LockContent. The id follows the lock alone, and is then
  // the tutorial's type instead of the quest's id.
  btn_EventButton->clickEventName = isClosed   ? "MaintenanceContent"
                                    : isLocked ? "LockContent"
                                    : isNotice ? "ToNoticeEvent"
                                               : data.buttonEvent;
  btn_EventButton->clickEventID = isLocked ? int32_t(tutorial) : data.buttonEventId;
}

void QuestBaseButtonListItem::SetButtonRaycast(bool isOn) {
  btn_EventButton->SetEnabled(isOn);
}

void QuestBaseButtonListItem::PlayUnlockTween(const engine::Callback<void()>& cb) {
  // The button changes only when the tween ends; until then a tap still does what Setup chose. The
  // owner's callback runs last, with the cover hidden and the quest's event already in place.
  const engine::Callback<void()> end(this, [this, cb] {
    Hide(twn_Unlock);
    btn_EventButton->clickEventName = eventButtonName_;
    btn_EventButton->clickEventID = eventButtonId_;
    cb();
  });
  twn_Unlock->ResetTweens();
  twn_Unlock->PlayTweens(end);
}

void QuestBaseButtonListItem::LoadPicture(const QuestData& data) {
  // 0 is a usable picture id; only a negative one leaves the image as it is.
  if (data.uniqueImageID < 0) return;
  const bool isEvent = data.questType == QuestCategory::Event;
  ShowRowPicture(img_TmbImg, isEvent ? LoadSupportUtility::GetEventQuestThumbnailAssetPath(data.uniqueImageID)
                                     : LoadSupportUtility::GetQuestThumbnailAssetPath(data.uniqueImageID));
}

bool QuestBaseButtonListItem::ShowSchedule(const QuestData& data) {
  enum Label : int32_t { Announced = 1, Running, Over };
  const bool isEvent = data.questType == QuestCategory::Event;
  // Only event quests are asked for a schedule. Any other card gets none, hides that part and is
  // never taken as announced.
  const auto schedule = isEvent ? QuestUtility::GetCheckContentMainSchedule(data.contentType, data.eventTopId)
                                : std::optional<QuestUtility::Schedule>();
  Show(go_Schedule, schedule.has_value());
  if (!schedule) return false;
  const bool isNotice = QuestUtility::CheckContentSessionStatus(data.contentType, data.eventTopId).isNotice;
  const bool isRunning = ScheduleSimpleEx::Available(*schedule);
  SetText(txt_Schedule, isNotice ? ScheduleSimpleEx::GetNoticeTermString(*schedule, false)
                                 : ScheduleSimpleEx::GetTermString(*schedule, false));
  std::string_view group = "event_list_label";
  // Being announced comes before the dates, so the label is 1 for such an event even if its
  // schedule already runs; otherwise it is 2 while running and 3 after.
  int32_t label = isNotice ? Announced : isRunning ? Running : Over;
  const auto top = QuestUtility::GetEventTopCacheInfoToTopID(data.eventTopId);
  // Outside its running time this event has labels of its own, 2 while results are shown and 1
  // otherwise. They replace the text only; the returned isNotice, which decides the tap, stays the
  // same.
  if (data.contentType == ContentType::EventLimitedPvp && top && !isRunning) {
    group = "limited_pvp_schedule_label";
    label = QuestUtility::GetNowLimitedPvpScheduleType(top.get()) == EventLimitedPvpScheduleType::Result ? 2 : 1;
  }
  SetText(txt_ScheduleType, Words(group, label));
  return isNotice;
}
