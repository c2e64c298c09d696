/*
 * Starts a cup battle in steps that each wait for the one before. A start event runs Start as a
 * task, which saves the deck, downloads what a manual battle needs, asks the server to begin and
 * posts the event that leads on. Each request reports failure through TellRefusal. The confirming
 * page adds the count of battles left before and after, and otherwise shares all of this.
 */
#include "pages/arena/LimitedPvpBattleStart.h"

#include <optional>

#include "battle/net/MatchingManager.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "records/SvErr.h"
#include "records/data/PvpAndRaids.h"
#include "shared/download/DownloadManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(LimitedPvpBattleStart, go_FirstBattleText)
COMPONENT_FIELDS(LimitedPvpBattleChallengeNumConfirm, txt_BeforeChallengeNum, txt_AfterChallengeNum)
COMPONENT_FIELDS(LimitedPvpBattleSelect)

bool LimitedPvpBattleStart::IsFirstBattle() {
  // Without a chosen opponent the answer is false, so the text for a first battle stays hidden.
  const auto opponent = LimitedPvp().selectOpponentData();
  return opponent && LimitedPvp().IsFirstBattleUser(opponent->b.battle_user.userid);
}

engine::Task<> LimitedPvpBattleStart::OnInitialize(PageEvent&) {
  Show(go_FirstBattleText, IsFirstBattle());
  return {};
}

bool LimitedPvpBattleStart::OnEvent(PageEvent& ev) {
  const bool isStart = ev.name == "StartManual" || ev.name == "StartAuto";
  // A second press while start_ is set begins nothing, yet the event still counts as handled and
  // doesn't reach Page.
  if (isStart && !start_) start_ = StartTask(Start(ev.name == "StartAuto"));
  return isStart || Page::OnEvent(ev);
}

engine::Task<> LimitedPvpBattleStart::Start(bool isBackground) {
  const engine::Hold busy = HoldBusy();
  LimitedPvpManager& cup = LimitedPvp();
  const auto opponent = cup.selectOpponentData();
  const auto deck = DeckUtility::GetDeckInfo();
  if (!opponent || !deck) {
    co_return PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("limited_pvp_battle_failed", 1));
  }
  const Refused refused(this, &LimitedPvpBattleStart::TellRefusal);

  // The server fights with the deck that it knows.
  const engine::Answer<bool> saved;
  DeckManager::SendUpdateDeckDirect(*deck, {this, [take = saved.Taker()] { take(true); }}, refused);
  // Both conditions come before the battle is begun, so saying no to the download leaves it
  // unbegun. A battle in the background skips the download.
  if (!co_await saved || (!isBackground && !co_await Download())) co_return;

  const engine::Answer<std::optional<bool>> begun; // whether the server plays it
  cup.StartEventLimitedPvpBattle(deck->deckid, isBackground, {this, begun.Taker()}, refused, {});
  const std::optional<bool> isPlayedThere = co_await begun;
  // Three outcomes: empty ends here, false goes on to the battle with "[PLAY]", and true takes the
  // room step below first.
  if (!isPlayedThere) co_return;
  // Comes after the start has been answered, so a refused start records no deck for this opponent.
  cup.SaveEditLimitedPvpDeck(opponent->b.battle_user.userid, deck->deckid);
  if (!*isPlayedThere) co_return PostEvent("[PLAY]");

  const engine::Answer<bool> taken;
  MatchingManager::instance()->BackstageActionsvRoom(WorkerType::EventLimitedPvp,
                                                     {this, [take = taken.Taker()] { take(true); }}, refused);
  if (co_await taken) PostEvent("[PLAY_DEIRECT]");
}

engine::Task<bool> LimitedPvpBattleStart::Download() {
  DownloadManager& downloads = *DownloadManager::instance();
  const engine::Answer<bool> agreed, loaded;
  downloads.CheckStartEventLimitedPvp({this, agreed.Taker()});
  // Loading begins only after the check has been answered with yes.
  if (!co_await agreed) co_return false;
  downloads.LoadStartEventLimitedPvp({this, [take = loaded.Taker()] { take(true); }});
  co_return co_await loaded;
}

// Too few battles left leads back once the message calls back, the end of the event leads to the
// home page, and every other code gets the common warning.
void LimitedPvpBattleStart::TellRefusal(int64_t code, const std::string& text) {
  PageManager& pages = *PageManager::instance();
  if (SvErr(code) == SvErr::LimitedPvpNotEnoughBattleCount) {
    pages.OpenSystemMessage(Words("limited_pvp_battlecount_caution", 1), {this, [this] { PostEvent("[BACK]"); }});
  } else if (SvErr(code) == SvErr::EventScheduleEndWarn) {
    pages.OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
  } else {
    CommonWarningCallback(code, text);
  }
}

engine::Task<> LimitedPvpBattleChallengeNumConfirm::OnInitialize(PageEvent& ev) {
  if (const auto info = LimitedPvp().eventLimitedPvpInfo) {
    const bool isPaid = IsFirstBattle() || LimitedPvp().BegunOpponentIndex() == LimitedPvp().selectOpponentIndex;
    // With 5 battles at most and 2 fought, before is 3 and after is 2. A first battle, or one
    // against the opponent already begun, costs nothing, so after stays 3.
    const int32_t before = info->battle_num_max - info->battle_num, after = before - (isPaid ? 0 : 1);
    SetText(txt_BeforeChallengeNum, Words("limited_pvp_battle_challenge_num", 1, before, info->battle_num_max));
    SetText(txt_AfterChallengeNum, Words("limited_pvp_battle_challenge_num", 2, after, info->battle_num_max));
  }
  return LimitedPvpBattleStart::OnInitialize(ev);
}
