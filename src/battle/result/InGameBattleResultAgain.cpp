/*
 * Answers the rematch event by the kind of battle. Each check tells whether the battle may begin,
 * and the handler returns the opposite, so true stops the rematch here. No check waits for its
 * dialog: it returns false at once, and the answer posts a new event later. For a story, DoRematch
 * finally takes the old battle down and enters the new one.
 */
#include "battle/net/StoryBattles.h"
#include "battle/result/InGameBattleResultTop.h"
#include "battle/result/InGameBattleResultTopCommonCoop.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/TextTables.h"
#include "game/home/UserManager.h"
#include "game/items/RuneManager.h"
#include "game/quests/CoopManager.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/story/StoryManager.h"
#include "records/data/Arena.h"
#include "records/player/Items.h"
#include "ui/navigation/PageManager.h"

// Whether the same battle can be fought again. Where something is missing, the player hears it, and how to get it. The
// page InGameRematch then asks and begins it.

bool InGameBattleResultTop::OnEventToRematch(PageEvent& ev) {
  // Before the end phase, or when CheckEventEnd says so, the event stops without a check.
  if (!isEndPhase_ || CheckEventEnd()) return true;
  switch (workerType_) {
    case WorkerType::Story:
      return !CanRematchStory();
    case WorkerType::Coop:
      return !CanRematchCoop();
    case WorkerType::EventFloodCoop:
      return !CanRematchFlood(ev.id);
    default:
      return false;
  }
}

// Both conditions must hold. If only the points are missing, healing is offered, except for the
// stamina type Grow, which gets the belt text like a story with no uses remaining.
bool InGameBattleResultTop::CanRematchStory() {
  const InGameLogic::StoryRematchData data = InGameLogic::GetStoryRematchData();
  if (data.canUseRemain() && data.canUsePoint()) return true;
  if (data.canUseRemain() && data.staminaType != StoryManager::StaminaType::Grow) {
    const auto answered = [this](bool isYes) {
      if (isYes) PostEvent("ToStaminaHeal");
    };
    PageManager::instance()->OpenSystemYesNo(Words("staminaheal_confirm", 3), {this, answered},
                                             Words("staminaheal_confirm", 1), Words("staminaheal_confirm", 2));
  } else {
    ShowBelt("use_limit_point_item", 5);
  }
  return false;
}

bool InGameBattleResultTop::CanRematchCoop() {
  // The agreement is read and cleared in one step, so it counts for a single event. Without it,
  // the event posted after the dialog would open the same dialog again.
  if (std::exchange(isRematchAgreed_, false)) return true;
  if (!InGameBattleResultTopCommonCoop::NeedsOpenCoopBoostEmpty(false)) return HasRoomForRunes();
  PageManager::instance()->OpenCoopBoostEmpty({this,
                                               [this] {
                                                 // Set before the event is posted, since the check
                                                 // that handles the event reads it.
                                                 isRematchAgreed_ = true;
                                                 PostEvent("ToRematch");
                                               }},
                                              false);
  return false;
}

bool InGameBattleResultTop::HasRoomForRunes() {
  const auto* runes = RuneManager::userRuneInfos();
  const int32_t count = runes ? runes->Count() : 0, max = RuneManager::nowStorageMax();
  // A store that is exactly full still passes: 100 of 100 is enough, 101 of 100 opens the dialog.
  // Without rune infos the count is 0.
  if (count <= max) return true;
  constexpr int toRunes = 1, toMore = 0;
  // Answer 1 leaves for the runes, answer 0 leads on only while the storage can still be extended,
  // and other answers do nothing here.
  const auto answered = [this](int answer) {
    PageContextBase& context = *PageManager::instance()->mainContext;
    if (answer == toRunes) {
      // Replaced before the change, so the pages of this result are no longer in the history
      // behind RuneTop.
      context.history.Replace({"HomeTop"});
      context.Change("RuneTop");
    } else if (answer == toMore && RuneManager::CanExtendStorage()) {
      PostEvent("ToRuneStorageExtend");
    }
  };
  PageManager::instance()->OpenSystemRuneStorageMax(Words("rune_storage_max_caution", 1, count, max), {this, answered},
                                                    Words("rune_storage_max_caution", 2));
  return false;
}

// With id 1 the player has agreed, but has no stamina.
bool InGameBattleResultTop::CanRematchFlood(int32_t id) {
  PageManager& pages = *PageManager::instance();
  const auto coop = CoopManager::currentCoopInfo();
  if (id == 1) {
    pages.OpenCoopBoostEmpty({this, [this] { PostEvent("Next", 1); }}, true);
    return false;
  }
  if (!coop) return false;
  // Tickets belong to an event, and the large part of the coop id says which one. With a price of
  // 3, 3 tickets pass and 2 bring the message.
  const int32_t event = CoopManager::ParseCoopId(coop->coopid).large;
  if (UserManager::instance()->GetMoney(RewardType::MoneyFloodCoopTicket, event) >= coop->use_ticket_num) return true;
  pages.OpenSystemMessage(Words("ingame_rematch_eventfloodcoop", 3), {this, [this] { PostEvent("Next"); }});
  return false;
}

bool InGameBattleResultTop::OnEventToStaminaHeal(PageEvent& ev) {
  return MoneyShortcutStart{MoneyShortcutTarget::STAMINA}.Open(ev, "ToStamina");
}

bool InGameBattleResultTop::OnEventToRuneStorageExtend(PageEvent& ev) {
  return MoneyShortcutStart{MoneyShortcutTarget::RUNE_INV_EXTEND}.Open(ev);
}

// The server has begun the story anew: only the battle is missing. It opens its page when it is there.
void InGameBattleResultTop::OnEventToPlacement() {
  StartTask(DoRematch());
}

engine::Task<> InGameBattleResultTop::DoRematch() {
  // Held until the task ends, so it also covers the frame that is waited for below.
  const engine::Hold busy = HoldBusy();
  // The old battle goes first and gets a frame before the new one is entered.
  InGameMediator::Destroy();
  co_await engine::NextFrame();
  // Captures nothing, so it doesn't depend on this page when it is called.
  const auto failed = [] { PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("go_home_story", 1)); };
  StoryBattles::Enter(*this, workerType_, StoryManager::instance()->storyId, failed);
}
