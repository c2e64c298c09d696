/*
 * Leads a visit to an arena from entry to the next battle; derived pages supply the display.
 * ArenaManager answers through callbacks, which Ask turns into something a coroutine can await, so
 * Refresh, Challenge and ShowResult read as plain sequences. steps_ holds the current run of
 * Refresh and GoOn, and while it is set neither the polling in OnFrame nor Match starts another.
 * The player's actions are chained by posted events: Lock runs Challenge, which posts Fight, and a
 * sale that Fight had to wait for comes back through OnReturn.
 */
#include "pages/arena/ArenaVisit.h"

#include <algorithm>
#include <array>
#include <utility>

#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/tasks/Answer.h"
#include "game/arena/ArenaManager.h"
#include "game/guild/GuildManager.h"
#include "game/missions/MissionManager.h"
#include "game/session/GameManager.h"
#include "game/shops/MoneyShortcutEnd.h"
#include "game/shops/MoneyShortcutStart.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "net/http/HttpClient.h"
#include "pages/arena/ArenaNotices.h"
#include "records/SvErr.h"
#include "records/methods/Arena.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

COMPONENT_FIELDS(ArenaVisit, go_SkipNoticeBlocker)

namespace {

// Nobody fights now: the player is told why.
bool IsClosed() {
  // With isCBT the arena counts as open, whatever IsPlayArena says.
  return !GameManager::isCBT() && !ArenaManager::instance()->IsPlayArena();
}

} // namespace

ArenaManager& ArenaVisit::Arena() {
  return *ArenaManager::instance();
}

// Its life

engine::Task<> ArenaVisit::OnPretreat(PageEvent& ev) {
  MissionManager::ResetHistoryIfTransitionkMissionTop(hierarchyData->context->history, ev);
  // Given back before Enter is awaited, so that the cover doesn't last through its requests.
  Arena().startCover.GiveBack();
  // Back from a page noted in backTo, in the same arena, the data at hand is kept and only drawn
  // again. In all other cases Enter loads it anew.
  if (Arena().backTo == ArenaManager::BackTo::None || Arena().mode != arena()) co_await Enter();
  UpdateDisplay();
}

engine::Task<> ArenaVisit::Enter() {
  // A backTo left from the other arena would make GoOn post OpenHistory here.
  Arena().backTo = ArenaManager::BackTo::None;
  Arena().Initialize(arena());
  StoryManager::instance()->ChooseBattle(Arena().worker_type());
  co_await Refresh();
}

void ArenaVisit::OnPageStart() {
  // GoOn without Refresh, because Enter has already awaited that where it was needed.
  if (!steps_) steps_ = StartTask(GoOn());
}

engine::Task<> ArenaVisit::OnReturn(PageEvent& ev) {
  // GoOn opens the result page when it first finds isResult, and ends there. This flag tells its
  // next run that the page has been seen, so that it goes on to ShowResult instead of opening the
  // page again.
  if (ev.page == "ArenaBattleResult" || ev.page == "ArenaTrinityBattleResult") isResultSeen_ = true;
  if (Arena().mode != arena()) co_await Enter(); // the other arena lay above this one
  if (ev.page == "MoneyShortcut") {
    UpdateDisplay();
    using enum MoneyShortcutTarget;
    const auto [target, isSold] = ev.Take<MoneyShortcutEnd>();
    const bool isOfArena = target == ARENA_COOLTIME || target == ARENA_PLAY; // the header sells stamina above it, too
    // Sold while a fight was waiting: Fight. Not sold: Matching, whose Refresh drops the chosen
    // opponent. Sold with no fight waiting: the display updated above is enough.
    if (isOfArena && (!isSold || awaitsPayment_)) PostEvent(isSold ? "Fight" : "Matching");
  }
}

void ArenaVisit::OnFrame() {
  UpdateTimes();
  constexpr double mostPatience = 60;
  const bool isCalledHome = GameManager::instance()->IsHomeReturn();
  // With awaitedSince_ at 100 the hold lasts until the clock reads more than 160. Only the blocker
  // goes; the polling below continues.
  if (awaited_ && (isCalledHome || engine::Clock::Current().RealTime() - awaitedSince_ > mostPatience)) {
    awaited_.GiveBack(); // the battle goes on without them
  }
  if (!CanCheckBattle()) return;
  Arena().BackstageCheckResult({this, &ArenaVisit::OnChecked}, {this, &ArenaVisit::TellRefusal});
}

// What waits for the player, one after the other. Whatever opens a page of its own goes on here when that is closed.
engine::Task<> ArenaVisit::GoOn() {
  ArenaManager& arena = Arena();
  // Keeps the player from being taken home between two steps. Being local, it also ends with each
  // early co_return.
  engine::Hold stays = GameManager::KeepFromHome();
  // The order counts: season result, history, battle result, then the time rewards. A step that
  // opens a page ends the run, and what comes after it stays in ArenaManager for the next run.
  if (arena.mode == ArenaType::Normal && arena.arenaGroupRewardData) co_return PostEvent("ToSeasonResult");
  if (arena.backTo == ArenaManager::BackTo::HistoryDetail) co_return PostEvent("OpenHistory");
  if (arena.isResult) {
    if (!std::exchange(isResultSeen_, false)) co_return arena.ShowBattleResult();
    co_await ShowResult();
  }
  while (!arena.timeRewardDataList.empty()) {
    // A copy, since erase destroys the entry. It is taken off before it is shown, or the run after
    // ArenaDefendResult would meet the same entry again.
    const ArenaManager::TimeRewardData data = arena.timeRewardDataList.front();
    arena.timeRewardDataList.erase(arena.timeRewardDataList.begin());
    if (data.type == ArenaManager::TimeRewardType::Defend) co_return ArenaDefendResult::Open(data.msg);
    co_await ShowNotice(data.msg, data.coin, data.rewardType);
  }
  stays.GiveBack();
}

// Requests

engine::Task<bool> ArenaVisit::Ask(Request request) {
  return Ask(request, {this, &ArenaVisit::TellRefusal});
}

engine::Task<bool> ArenaVisit::Ask(Request request, Refused refused) {
  // Success puts true into the answer. A refusal goes to the handler alone, and callers read
  // anything but true as refused.
  const engine::Answer<bool> answer;
  (Arena().*request)({this, [take = answer.Taker()] { take(true); }}, refused);
  co_return co_await answer;
}

void ArenaVisit::TellRefusal(int64_t code, const std::string& text) {
  // Whatever was refused, the player must be able to act again, so the wait for the battle ends
  // before the warning opens.
  awaited_.GiveBack();
  CommonWarningCallbackWithMaintenanceToHome(code, text, {this, [code] {
                                                            // For this code alone the callback leaves for
                                                            // HomeTop once the warning is done with.
                                                            if (SvErr(code) == SvErr::ArenaErrSeasonNotSame) {
                                                              PageManager::instance()->mainContext->Change("HomeTop");
                                                            }
                                                          }});
}

// Ends a battle that is over. Then either the next one is still fought, or there are others to fight.
engine::Task<> ArenaVisit::Refresh() {
  const engine::Hold busy = HoldBusy();
  // The list may be replaced below, and an old index could then point at somebody else.
  Arena().selectOpponentIndex = ArenaManager::Nobody;
  awaitsPayment_ = false;
  // One refusal sets hasFailed_, and later runs skip the request until Lock clears the flag.
  if (ArenaManager::isBattleEnd() && !hasFailed_) hasFailed_ = !co_await Ask(&ArenaManager::EndBattleArena);
  if (!ArenaManager::isPlay()) {
    co_await Ask(&ArenaManager::GetArenaTargetUserList);
  } else if (co_await Ask(&ArenaManager::GetArenaBattleUser) && !hasFailed_) {
    // Not after a refused end: CanCheckBattle then stops the polling, and the blocker would just
    // lie there until the patience in OnFrame runs out.
    AwaitBattle();
  }
  UpdateDisplay();
}

engine::Task<> ArenaVisit::Look(Request request, std::string event) {
  const engine::Hold busy = HoldBusy();
  // The lists are a side matter, so a refusal is told in a belt and the page stays as it is.
  // Maintenance alone gets the full warning.
  const auto tell = [this](int64_t code, const std::string& text) {
    if (code == MaintenanceCode) return TellRefusal(code, text);
    PageManager::instance()->OpenSystemMessageBelt(text);
  };
  if (co_await Ask(request, {this, tell})) PostEvent(event);
}

// The battle

void ArenaVisit::AwaitBattle() {
  // A hold that is already there is kept, but the patience starts anew with each call.
  if (!awaited_) awaited_ = UISystemManager::instance()->HoldSystemBlocker();
  awaitedSince_ = engine::Clock::Current().RealTime();
}

bool ArenaVisit::CanCheckBattle() const {
  const PageManager& pages = *PageManager::instance();
  // Keeps the polling away from running steps, requests, page changes, web views and tutorials.
  // Without the test of hasFailed_, a battle whose end was refused would be found ended again and
  // again, and each time OnChecked would start another run.
  return !steps_ && !hasFailed_ && !isBusy() && !pages.isChanging() && pages.GetTopPage() == this &&
         !pages.IsOpenWebView() && !HttpClient::instance()->isBusy() && !TutorialManager::IsLeading();
}

void ArenaVisit::OnChecked() {
  // The answer may come later than the frame that asked, and Match can have started a run by then,
  // so steps_ is tested again.
  if (!ArenaManager::isBattleEnd() || steps_) return;
  // Refresh takes a new hold through AwaitBattle if another battle is still being fought.
  awaited_.GiveBack();
  steps_ = StartTask(RefreshThenGoOn());
}

engine::Task<> ArenaVisit::RefreshThenGoOn() {
  co_await Refresh();
  co_await GoOn();
}

engine::Task<> ArenaVisit::ShowResult() {
  ArenaManager& arena = Arena();
  // Both are fetched before the first wait, so that all steps below work with the same result and
  // list.
  const auto end = arena.endBattleData;
  const auto list = arena.targetUserListData;
  const bool isDecided = end->rank_reason == ArenaRankReason::Win || end->rank_reason == ArenaRankReason::Lose;
  // Without a win or a loss the lamps are left out, but the prizes below are still gone through.
  if (!isDecided) {
    const engine::Answer<bool> closed;
    arena.OpenErrorResult({this, closed.Closer()});
    co_await closed;
  } else if (list) {
    const engine::Hold untouched = UISystemManager::instance()->HoldSystemBlocker();
    const bool isBest = arena.isBestRankDirect();
    // The rank starts to roll before the lamps and stops after them, so it rolls for as long as
    // they are being lit.
    if (isBest) RollRank(true);
    co_await ArenaLamps::Light(Lamps(), list->arena_point_reward_info.now, end->get_arena_point,
                               !end->arena_point_rewards.empty());
    if (isBest) RollRank(false);
  }
  constexpr std::array prizes{&ArenaManager::OpenBestRankReward, &ArenaManager::OpenSeasonBestRankReward,
                              &ArenaManager::OpenPlayReward};
  for (const auto open : prizes) {
    // A new answer for each prize: the next one opens only when the one before has been closed.
    const engine::Answer<bool> closed;
    (arena.*open)({this, closed.Closer()});
    co_await closed;
  }
  // Cleared last. Until then GoOn still takes the result for one that has to be shown.
  arena.isResult = false;
  UpdateDisplay();
}

// Opponents

engine::Task<> ArenaVisit::Challenge(int32_t index) {
  ArenaManager& arena = Arena();
  // Set first, since selectOpponentData is given no index and goes by this one.
  arena.selectOpponentIndex = index;
  const auto opponent = arena.selectOpponentData();
  if (!opponent || IsClosed()) co_return;
  const auto refuse = [this](int64_t code, const std::string& text) {
    // There are two ways to learn that the opponent is taken: the lock is answered with false,
    // which is passed on as code 0, or it is refused with ArenaLockFail. Both show the same words.
    const bool isTaken = code == 0 || SvErr(code) == SvErr::ArenaLockFail;
    isTaken ? CommonWarningCallback(0, Words("arena_battle_check", 30)) : TellRefusal(code, text);
  };
  const engine::Answer<bool> locked;
  {
    // The inner block ends this hold before the question below is asked.
    const engine::Hold busy = HoldBusy();
    arena.LockArenaTargetUser(opponent->battle_user.userid,
                              {this,
                               [refuse, take = locked.Taker()](bool isLocked) {
                                 if (!isLocked) refuse(0, "");
                                 take(isLocked);
                               }},
                              {this, refuse});
    if (!co_await locked) co_return;
  }
  const int32_t own = arena.targetUserListData ? arena.targetUserListData->now_rank : 0;
  // A smaller number is the better place. With own 50 and an opponent at 80 the player is asked
  // first; with one at 30 the fight follows at once. Own 0, also used when there is no list, skips
  // the question.
  if (own > 0 && own < opponent->arena_rank) {
    const engine::Answer<bool> meant;
    PageManager::instance()->OpenSystemYesNo(Words("arena", 20), {this, meant.Taker()});
    if (!co_await meant) co_return PostEvent("Matching");
  }
  PostEvent("Fight");
}

// What came in

engine::Task<> ArenaVisit::ShowNotice(std::string text, int32_t coin, RewardType type) {
  const engine::SceneObject* original = GetTemplate("ArenaNoticeTag");
  if (!original) co_return;
  engine::SceneObject& shown = engine::SceneObject::Clone(*original, &Object());
  // Tidies up however the coroutine ends. The object is tested because it may have been destroyed
  // with the page by then.
  const engine::Hold ends([object = engine::Ref<engine::SceneObject>(&shown), cover = go_SkipNoticeBlocker] {
    if (object) engine::Destroy(object.Get());
    Hide(cover);
  });
  shown.SetActive(true);
  notice_ = shown.Get<ArenaNoticeTag>();
  Show(go_SkipNoticeBlocker);
  const engine::Answer<bool> gone;
  notice_->Play(text, coin, type, {this, gone.Closer()});
  co_await gone;
}

// What the player does

bool ArenaVisit::OnEvent(PageEvent& ev) {
  static const PageActions<ArenaVisit> actions{{"ToRanking", &ArenaVisit::OpenLists},
                                               {"ToRankingReward", &ArenaVisit::OpenLists},
                                               {"ToHistory", &ArenaVisit::OpenLists},
                                               {"Lock", &ArenaVisit::Lock},
                                               {"Matching", &ArenaVisit::Match},
                                               {"Fight", &ArenaVisit::Fight},
                                               {"ToDeckSelect", &ArenaVisit::ToDeckSelect},
                                               {"ToCoolTimeHeal", &ArenaVisit::Heal},
                                               {"ToPlayCountHeal", &ArenaVisit::Heal},
                                               {"Info", &ArenaVisit::ShowHelp},
                                               {"SkipNotice", &ArenaVisit::SkipNotice},
                                               {"ToOtherProfile", &ArenaVisit::ToOtherProfile}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void ArenaVisit::OpenLists(PageEvent& ev) {
  // The last case takes whatever is neither of the first two, so a new list in OnEvent needs its
  // own branch here.
  const Request request = ev.name == "ToRanking"         ? &ArenaManager::GetArenaTopRanking
                          : ev.name == "ToRankingReward" ? &ArenaManager::GetArenaRewardDetail
                                                         : &ArenaManager::GetArenaBattleHistory;
  // Cuts off "To": "ToRanking" becomes "OpenRanking", which Look posts only when the data has
  // come.
  StartTask(Look(request, "Open" + ev.name.substr(2)));
}

// A battle whose end was refused comes first.
void ArenaVisit::Lock(PageEvent& ev) {
  if (ArenaManager::isBattleEnd()) {
    // Lets Refresh ask for the end once more. This tap challenges nobody, as the battle at hand
    // has to be closed first.
    hasFailed_ = false;
    return Match();
  }
  StartTask(Challenge(ev.id));
}

void ArenaVisit::Match() {
  if (!steps_) steps_ = StartTask(RefreshThenGoOn());
}

// Against the chosen opponent, as soon as there is a play and the teams have rested.
void ArenaVisit::Fight() {
  // Kept for OnReturn and Heal, which post Fight by themselves once the obstacle is gone.
  awaitsPayment_ = !Arena().isCanBattle();
  awaitsPayment_ ? Arena().OpenBattleCheck() : OpenTeams();
}

// Only to put them together.
void ArenaVisit::ToDeckSelect() {
  Arena().selectOpponentIndex = ArenaManager::Nobody;
  OpenTeams();
}

// Only what has run out is sold; it may have come back while they were asked. What is bought while the places are
// summed up would be lost: the next day brings all plays back.
bool ArenaVisit::Heal(PageEvent& ev) {
  using enum MoneyShortcutTarget;
  if (IsClosed()) return true;
  const bool isForTime = ev.name == "ToCoolTimeHeal";
  if (isForTime && Arena().playCount() < 1) { // without a play they couldn't fight all the same
    Arena().OpenBattleCheck();
    return true;
  }
  if (isForTime ? Arena().coolTime() <= 0 : Arena().playCount() > 0) {
    // If the rest ended while a fight was waiting, the fight starts without a sale. Otherwise a
    // belt says that there is nothing to buy.
    awaitsPayment_ ? PostEvent("Fight") : ShowBelt("arena_battle_check", isForTime ? 41 : 40);
    return true;
  }
  return MoneyShortcutStart{isForTime ? ARENA_COOLTIME : ARENA_PLAY}.Open(ev, "ToMoneyShortcut");
}

void ArenaVisit::ShowHelp() {
  Utility::ShowHelp(OutGameSettings::Current().helpShortCut.ArenaPrizeMeter, BusyUntilCalled());
}

void ArenaVisit::SkipNotice() {
  if (notice_) notice_->Skip(false);
  Hide(go_SkipNoticeBlocker);
}

// Of a row that was held long: its index stands in the upper half of the id. Not everybody has one.
void ArenaVisit::ToOtherProfile(PageEvent& ev) {
  const auto list = Arena().targetUserListData;
  // An id of 0x00030005 gives index 3. The unsigned cast keeps the shift from carrying a sign
  // along: -1 gives 65535, which the range check then turns away unless the list is that long.
  const size_t index = uint32_t(ev.id) >> 16;
  if (!list || index >= list->users.size()) return;
  const int32_t userid = list->users[index].battle_user.userid;
  if (userid >= 0) GuildManager::OpenUserProfile(userid, {this, &ArenaVisit::TellRefusal});
}
