/*
 * Runs the page on which the player picks an opponent from the group. OnPretreat makes sure that
 * the cup's info is there, asking the server if need be, and lays out the page before OnPageStart
 * plays the opening motion. UpdateDisplay draws everything from that info. Touches arrive in
 * OnEvent, where a handler either ends the event or puts data into it and lets it go on to Page.
 * Opponents are known throughout by their index in info->users.
 */
#include "pages/arena/LimitedPvpOpponent.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/quests/ToPlay.h"
#include "game/session/GameManager.h"
#include "pages/arena/LimitedPvpLook.h"
#include "pages/arena/LimitedPvpOpponentListItem.h"
#include "pages/arena/LimitedPvpOpponentUserDetailDialog.h"
#include "records/data/PvpAndRaids.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(LimitedPvpOpponent, go_Opponent, limitedPvpOpponentListItems, go_EmptyOpponent, go_RankingButton,
                 go_HistoryButton, go_RuleButton, go_ChallengeBase, txt_ChallengeNum, txt_ChallengeMaxNum, go_RankBase,
                 img_Class, img_ClassBackgroundColor, img_Rank, txt_RankPoint)

// Its life

engine::Task<> LimitedPvpOpponent::OnPretreat(PageEvent&) {
  SoundManagerEx::instance()->ChangeBGM(SoundSettings::Current().BGM.limitedPvp, 1, 1);
  // Hidden first, as the request below may take a while and nothing old should be seen meanwhile.
  for (const auto& part : {go_Opponent, go_RankBase, go_ChallengeBase}) Hide(part);
  if (!LimitedPvp().eventLimitedPvpInfo) { // after a restart in a battle
    // Lives to the end of this block and so covers the whole wait for the reply.
    const engine::Hold stays = GameManager::KeepFromHome();
    co_await AskTop(LimitedPvp().selectEventTopid);
  }
  LimitedPvp().startCover.GiveBack();
  LayOut();
  UpdateDisplay();
  if (TweenGroup* opening = TweenGroup::Find(go_Opponent.Get(), "Open")) opening->ResetTweens(); // not seen before it
}

void LimitedPvpOpponent::OnPageStart() {
  ::PlayTweenGroup(go_Opponent, "Open");
  SetHeaderHelp(HeaderHelp::LimitedPvp, HeaderSubTutorial::EventLimitedPvp);
  // The page can start more than once; the check keeps a second task from waiting beside a running
  // one.
  if (!awaiting_.IsRunning() && LimitedPvpManager::IsAwaitingEnd()) awaiting_ = StartTask(AwaitBattle());
}

// What is seen

void LimitedPvpOpponent::UpdateDisplay() {
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  const bool hasGroup = info && !info->users.empty();
  Show(go_EmptyOpponent, !hasGroup);
  for (const auto& part : {go_Opponent, go_RankingButton, go_HistoryButton, go_RuleButton}) Show(part, hasGroup);
  // With info but an empty group, the points and challenges are still shown beside the empty
  // notice.
  if (!info) return;
  Show(go_RankBase);
  Show(go_ChallengeBase);

  size_t row = 0;
  // Two counters, because the player is skipped: with four users and the player at index 1, rows
  // 0, 1 and 2 show users 0, 2 and 3. Setup gets the index of the user, not of the row.
  for (size_t i = 0; i < info->users.size() && row < limitedPvpOpponentListItems.size(); i++) {
    if (info->users[i].b.battle_user.userid == UserManager::instance()->userID()) continue;
    const auto& item = limitedPvpOpponentListItems[row++];
    if (item) item->Setup(int32_t(i), info->users[i]);
  }
  // Hides the rows that were left without an opponent.
  for (size_t i = 0; i < limitedPvpOpponentListItems.size(); i++) Show(limitedPvpOpponentListItems[i], i < row);

  // With 5 allowed and 3 fought, 2 are left; the number never drops below 0.
  SetNumber(txt_ChallengeNum, std::max(info->battle_num_max - info->battle_num, 0));
  SetText(txt_ChallengeMaxNum, Words("limited_pvp_challenge_max_num", 1, info->battle_num_max));
  LimitedPvpLook::ShowEmblem(img_Class, info->battle_idx_rank);
  LimitedPvpLook::TintClass(img_ClassBackgroundColor, info->battle_idx_rank);
  LimitedPvpLook::ShowPlace(img_Rank, rankSprite, OwnPlace());
  SetText(txt_RankPoint, LimitedPvpLook::ScoreText(info->day_total_score));
}

// What the player does

bool LimitedPvpOpponent::OnEvent(PageEvent& ev) {
  static const PageActions<LimitedPvpOpponent> actions{{"ToDeckSelect", &LimitedPvpOpponent::ToDeckSelect},
                                                       {"NotChallengeWarning", &LimitedPvpOpponent::TellNoChallenge},
                                                       {"ToPlayerDetail", &LimitedPvpOpponent::ToPlayerDetail}};
  // The order matters: when the visit is out of date, the event ends there and no action runs.
  return IsOutOfDate() || actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool LimitedPvpOpponent::ToDeckSelect(PageEvent& ev) {
  const auto begun = LimitedPvp().BegunOpponentIndex();
  // A battle already begun has to be finished first. If 2 is begun and 4 is touched, the message
  // names user 2, and closing it posts this event again with 2, which then passes this check.
  if (begun && *begun != ev.id) {
    const std::string& name = LimitedPvp().eventLimitedPvpInfo->users[size_t(*begun)].b.name;
    PageManager::instance()->OpenSystemMessage(Words("limited_pvp_begun_battle", 1, AsWritten(name)),
                                               {this, [this, begun] { PostEvent("ToDeckSelect", *begun); }});
    return true;
  }
  LimitedPvp().selectOpponentIndex = ev.id;
  // The event carries this on to Page::OnEvent, which is reached because the method returns false.
  ev.Give(ToPlay{WorkerType::EventLimitedPvp});
  return false;
}

void LimitedPvpOpponent::TellNoChallenge() {
  ShowBelt("limited_pvp_battle_num_empty", 1);
}

bool LimitedPvpOpponent::ToPlayerDetail(PageEvent& ev) {
  ev.Give(LimitedPvpUserDetail{ev.id});
  return false;
}
