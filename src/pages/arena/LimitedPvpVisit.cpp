/*
 * Asks the server how the player stands in the cup, waits for a battle that runs in the
 * background, and leads the player away once the period shown has passed. AskTop and AwaitBattle
 * are coroutines that turn callbacks into answers to await. LayOut stores the period for which a
 * page was built, and IsOutOfDate compares with it later. Whether a battle is still awaited is
 * kept in LimitedPvpManager, so two pages can watch it together.
 */
#include "pages/arena/LimitedPvpVisit.h"

#include "battle/net/MatchingManager.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Format.h"
#include "game/home/UserManager.h"
#include "records/SvErr.h"
#include "records/data/PvpAndRaids.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(LimitedPvpVisit, rankSprite, checkBackGroundInterval)

engine::Task<bool> LimitedPvpVisit::AskTop(int32_t event_topid) {
  const engine::Hold busy = HoldBusy();
  const engine::Answer<bool> answer;
  // Only success calls take. TellRefusal doesn't, so the false of a refusal comes from the Answer
  // itself when its taker has gone unused.
  LimitedPvp().GetEventLimitedPvpTop(event_topid, {this, [take = answer.Taker()](const auto&) { take(true); }},
                                     {this, &LimitedPvpVisit::TellRefusal});
  co_return co_await answer;
}

void LimitedPvpVisit::TellRefusal(int64_t code, const std::string& text) {
  PageManager& pages = *PageManager::instance();
  if (SvErr(code) == SvErr::LimitedPvpAggregating) {
    pages.OpenSystemMessageAndChangeHomeTop(Words("limited_pvp_aggregating_caution", 1));
  } else if (SvErr(code) == SvErr::EventScheduleEndWarn) {
    pages.OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
  } else { // there is nothing to see
    CommonWarningCallback(code, text, {this, [this] { PostEvent("[BACK]"); }});
  }
}

bool LimitedPvpVisit::IsOutOfDate() {
  if (!LimitedPvp().IsUpdateLayoutSchedule(laidOut_)) return false;
  const auto leave = [] {
    const PageEvent::Var ev = PageEvent::Make(nullptr, "ToEvent");
    // HomeTop alone is the way back, so going back from the events doesn't return to the outdated
    // page.
    ev->wayBack = {"HomeTop"};
    PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
  };
  PageManager::instance()->OpenSystemMessage(Words("limited_pvp_update_schedule", 1), {this, leave});
  return true;
}

int32_t LimitedPvpVisit::OwnPlace() const {
  // Stays 0 both without info and when the player's id isn't among the users.
  int32_t place = 0;
  if (const auto info = LimitedPvp().eventLimitedPvpInfo) {
    for (const auto& user : info->users) {
      if (user.b.battle_user.userid == UserManager::instance()->userID()) place = user.rank_number;
    }
  }
  return place;
}

engine::Task<> LimitedPvpVisit::AwaitBattle() {
  // Seconds of real time, after which the hold is given back while the loop goes on asking. With 5
  // seconds between checks that is about twelve rounds.
  constexpr double mostPatience = 60;
  const double since = engine::Clock::Current().RealTime();
  engine::Hold busy = HoldBusy();
  // The other page of the cup may lie above and await the same battle: the one in front asks.
  const auto isTurn = [this] {
    return hierarchyData->context->TopPage() == this || !LimitedPvpManager::IsAwaitingEnd();
  };
  while (true) {
    co_await engine::Until(isTurn);
    // isTurn also becomes true when the wait is over, so the two reasons are told apart here.
    // Otherwise the page beneath would go on to end a battle that has ended already.
    if (!LimitedPvpManager::IsAwaitingEnd()) co_return UpdateDisplay(); // the other one has ended it
    if (!LimitedPvpManager::isPlayBackGround()) break;
    co_await engine::UnscaledSeconds(checkBackGroundInterval);
    const engine::Answer<bool> checked;
    // The answer says only that the check came through. Whether the battle goes on is read from
    // isPlayBackGround in the next round, after the turn has been looked at again.
    MatchingManager::instance()->BackstageCheckResultActionsvRoom(
        WorkerType::EventLimitedPvp, {this, [take = checked.Taker()](int64_t) { take(true); }},
        {this, [](int64_t code, const std::string& text) {
           PageManager::instance()->OpenSystemMessage(engine::Format("code:{0}, msg:{1}", code, text));
         }});
    if (!co_await checked) co_return; // the next visit asks again
    if (engine::Clock::Current().RealTime() - since > mostPatience) busy.GiveBack();
  }
  const engine::Answer<bool> ended;
  LimitedPvp().EndEventLimitedPvpBattle({this, [take = ended.Taker()] { take(true); }}, ShowRefusal());
  const bool isEnded = co_await ended;
  // Done after a refusal too, which differs only in that no result is opened.
  LimitedPvp().ResetBattlePlayEventLimited();
  UpdateDisplay();
  if (isEnded && LimitedPvp().GetBattleResult().history) PostEvent("ToBattleResult");
}
