/*
 * Draws one quest of the event's list and plays the effect that unlocks it. UpdateUI fills in
 * texts, numbers and label from the tables and the server's record, then ShowLock decides what
 * covers the row and whether it can be touched. A quest whose effect is still due is drawn locked,
 * so that DoUnlockEffect has a lock to take away.
 */
#include "pages/events/EventFloodCoopTopListItem.h"

#include "data/tables/BattleTables.h"
#include "data/tables/OpenConditionText.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/story/StoryUtility.h"
#include "shared/icons/FloodTicket.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/TextsInTurn.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(EventFloodCoopTopListItem, txt_Title, txt_ConsumeTicketNum, txt_PowerNum, btn_Button, go_Overlay,
                 go_LockIcon, txt_LockText, twn_UnlockTween, swt_Badge, txt_Lv, img_label, normalLabelSprite,
                 eventFloodCoopInfinityLabelSprite, normalLvColor, eventFloodCoopInfinityLvColor, img_TicketIcon)

void EventFloodCoopTopListItem::UpdateUI(const proto::CoopInfo& coop_info) {
  coopId_ = coop_info.coopid;
  const auto row = CoopContainer::Find(coopId_);
  const auto battle =
      BattleContentContainerEx::Get(BattleContentContainer::instance(), BattleType::EventFloodCoop, coopId_);
  // Without a battle record the level is 0, which chooses the text that takes no level.
  const int32_t level = battle ? battle->lv : 0;
  SetText(txt_Title, row ? row->name : "");
  SetText(txt_Lv, level < 1 ? Words("flood_coop_top", 2) : Words("flood_coop_top", 1, level));
  SetNumber(txt_PowerNum, battle ? battle->needPower : 0);
  SetNumber(txt_ConsumeTicketNum, coop_info.use_ticket_num);
  // EventFloodCoopTop::ToDetail looks the quest up by this id, not by its place in the list.
  btn_Button->clickEventID = coopId_;
  ShowFloodTicket(img_TicketIcon);

  const bool isEndless = CoopManager::ParseCoopId(coopId_).type == CoopType::EventFloodInfinity;
  SetSprite(img_label, isEndless ? eventFloodCoopInfinityLabelSprite : normalLabelSprite);
  SetColor(txt_Lv, {normalLvColor, eventFloodCoopInfinityLvColor}, isEndless);
  ShowLock(coop_info);
}

void EventFloodCoopTopListItem::ShowLock(const proto::CoopInfo& coop_info) {
  const EventFloodCoopManager& floods = Floods();
  const bool isLocked = EventFloodCoopManager::IsLocked(coop_info) || floods.unlockEffectCoopIdList.contains(coopId_);
  const bool isOver = !floods.isOpen(); // a touch tells so
  const auto maintenance = MaintenanceManager::instance();
  const bool isClosed = maintenance && maintenance->IsSelectContentUnderMaintenance(ContentType::EventFloodCoop);
  // When the event is over even a locked row can be touched, or the touch would never reach
  // TellIfOver.
  SetUsable(btn_Button, isOver || !isLocked);
  Show(go_Overlay, isOver || isLocked || isClosed);
  Show(go_LockIcon, isLocked && !isOver);
  // It would begin with the cover, and fade it away.
  twn_UnlockTween->SetEnabled(false);
  twn_UnlockTween->ResetTweens();

  const bool isNew = EventFloodCoopManager::IsNew(coop_info), isWon = floods.IsClear(coopId_);
  Show(swt_Badge, !isLocked && !isOver && (isNew || isWon));
  // A quest that is both new and won shows as new.
  swt_Badge->SetCurrentIndex(isNew ? 0 : 1);

  std::vector<std::string> texts;
  if (isLocked && !isOver && !isClosed) {
    StoryUtility::GetOpenConditionText(
        OpenConditionTextContainerEx::Get(OpenConditionTextContainer::instance(), coop_info), texts);
  }
  // An empty list is passed on too, so that a row without a lock gets no conditions.
  ShowInTurn(txt_LockText, texts, true);
}

engine::Task<> EventFloodCoopTopListItem::DoUnlockEffect() {
  // ShowLock has left the tween disabled, so it must be enabled before it can play.
  twn_UnlockTween->SetEnabled(true);
  twn_UnlockTween->ResetTweens();
  co_await PlayToEnd(twn_UnlockTween);
  twn_UnlockTween->ResetTweens();
  twn_UnlockTween->SetEnabled(false);
  // The row was drawn as locked, and what ShowLock set for that is undone here by hand. The badge
  // appears with the index ShowLock already chose.
  SetUsable(btn_Button, true);
  Hide(go_Overlay);
  Hide(go_LockIcon);
  Show(swt_Badge);
}
