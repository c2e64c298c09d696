// Where the doors of the guild's battle lead, and how a team sets out.
#include <algorithm>

#include "battle/net/StoryBattles.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/decks/DeckBuildStart.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/guild/GuildBattleManager.h"
#include "game/session/GameManager.h"
#include "pages/guild/GuildBattleTop.h"
#include "pages/guild/GuildStarts.h"
#include "records/data/GuildBattles.h"
#include "records/methods/GuildBattle.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"

bool GuildBattleTop::OnEvent(PageEvent& ev) {
  using Self = GuildBattleTop;
  // The table is built once and shared by all pages of this class. Page::OnEvent gets the event
  // when Run answers false.
  static const PageActions<Self> actions{{"SelectBoss", &Self::SelectBoss}, {"SelectTeam", &Self::SelectTeam},
                                         {"ToBattle", &Self::ToBattle},     {"ToDeck", &Self::ToDeck},
                                         {"ToLog", &Self::ToLog},           {"ToRanking", &Self::ToRanking},
                                         {"ToReward", &Self::ToReward}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// The page opens when the server has answered; a refusal keeps the player here.
Refused GuildBattleTop::StayHere(PageEvent& ev) {
  // The cleared name marks the event as refused. ToRanking and ToReward send several requests for
  // one event, and each gets a handler from here or a copy of one; as they hold the same event,
  // the first refusal is told and the later ones are silent.
  return {this, [this, held = PageEvent::Var(&ev)](int64_t code, const std::string& text) {
            if (held->name.empty()) return; // it is told already
            held->name.clear();
            CommonWarningCallbackWithMaintenance(code, text);
          }};
}

void GuildBattleTop::SelectBoss(PageEvent& ev) {
  const auto top = GuildBattles().guildBattleTopData;
  // The id comes from the thumbnail's click and is an index, so it is checked against the list as
  // it is now.
  if (!top || ev.id < 0 || size_t(ev.id) >= top->enemy_infos.size()) return;
  // The boss is kept both as an index and as a card id, and the two have to change together. The
  // server isn't told yet; ToReward and SendStart do that.
  GuildBattles().selectBossIndex = ev.id;
  GuildBattles().selectEnemyCardId = top->enemy_infos[size_t(ev.id)].enemy_cardid;
  ShowBoss();
}

void GuildBattleTop::SelectTeam(PageEvent& ev) {
  if (IsFresh(ev.id)) {
    team_ = ev.id;
    ShowTeams();
  } else {
    const auto deck = DeckUtility::GetDeckInfo();
    // A team that isn't fresh leaves team_ as it was. Text 6 is for a blank team or no deck info,
    // text 7 for one that has already fought.
    ShowBelt("guild_battle_start", !deck || UserDeckInfoEx::IsBlankTop(*deck, ev.id) ? 6 : 7);
  }
}

// It opens with the team that is chosen here.
bool GuildBattleTop::ToDeck(PageEvent& ev) {
  SendTeam({}, StayHere(ev));
  ev.Give(DeckBuildStart{WorkerType::EventGuildBattleRaid, DeckType::EventGuildBattleRaid});
  return false;
}

bool GuildBattleTop::ToLog(PageEvent& ev) {
  // ShowLog runs on the answer, so the list on this page is renewed as well.
  GuildBattles().SendGetGuildBattleDamageLog({this, &GuildBattleTop::ShowLog}, StayHere(ev));
  return false;
}

bool GuildBattleTop::ToRanking(PageEvent& ev) {
  // Either request can keep the player here, since both refusals are tied to the same event.
  GuildBattles().SendGetGuildBattleRankingGuild({}, StayHere(ev));
  GuildBattles().SendGetGuildBattleDailyGroupRanking({}, StayHere(ev));
  return false;
}

// Of the boss that is chosen here.
bool GuildBattleTop::ToReward(PageEvent& ev) {
  if (!GuildBattles().selectEnemyInfo()) return true;
  // The reply is put into the event itself, where GuildBattleReward::OnInitialize takes it out as
  // fall.
  const auto keep = [held = PageEvent::Var(&ev)](const auto& reply) { held->Give(GuildBattleRewardStart{reply}); };
  // These three requests wait for the selection to be answered, so that the server already knows
  // which boss they are about. The two bonus replies need no handler here, as the page reads them
  // from the manager.
  const GuildBattleManager::Done chosen(this, [this, keep, refused = StayHere(ev)] {
    GuildBattles().SendGetEventGuildBattleBonus({}, refused);
    GuildBattles().SendGetEventGuildBattleElementBonus({}, refused);
    GuildBattles().SendGetEventGuildBattleRewardDetail({this, keep}, refused);
  });
  // The request is handed no boss, so the manager's card id is set to the chosen one before it
  // goes out.
  GuildBattles().selectEnemyCardId = GuildBattles().selectEnemyInfo()->enemy_cardid;
  GuildBattles().SendSelectEventGuildBattleEnemy(chosen, StayHere(ev));
  return false;
}

// The battle

void GuildBattleTop::ToBattle() {
  // The checks run from the outside in: the battle must be open, then a team must be ready, then a
  // boss chosen. With no team left, isChallengeRaid decides between a message and a belt.
  if (!GuildBattles().IsFinishAvailable()) return;
  if (team_ >= 0) {
    if (GuildBattles().selectEnemyInfo()) StartTask(Fight());
  } else if (GuildBattleManager::isChallengeRaid()) {
    PageManager::instance()->OpenSystemMessage(Words("guild_battle_start", 5));
  } else {
    ShowBelt("guild_battle_start", 6);
  }
}

engine::Task<> GuildBattleTop::Fight() {
  if (!co_await AskWhetherAlone()) co_return;
  // Both holds are taken after the question, so they don't cover the time the player spends on it.
  // As locals of the coroutine they last through the requests and are released on every way out.
  const engine::Hold busy = HoldBusy(), stays = GameManager::KeepFromHome();
  const engine::Answer<bool> chosen;
  // SendTeam calls back at once when the server needn't be told, so the answer may be there before
  // it is awaited.
  SendTeam({this, [take = chosen.Taker()] { take(true); }}, DeckSave::OrTell());
  // The battle is started after the team is stored, because the server fights with the stored one.
  if (!co_await chosen || !co_await SendStart()) co_return;
  StoryBattles::Enter(*this, WorkerType::EventGuildBattleRaid, 0);
}

engine::Task<bool> GuildBattleTop::AskWhetherAlone() {
  if (!GuildBattles().IsBattleStartWarning()) co_return true;
  // The first entry for the chosen boss gives the name, so one member is named even if several are
  // fighting it.
  const auto fighter =
      std::ranges::find(GuildBattles().damageLog.battleStartList, GuildBattles().selectEnemyInfo()->enemy_cardid,
                        &GuildDamageLog::DamageLogData::enemy_cardid);
  const std::string name = AsWritten(fighter->log->user_name);
  const engine::Answer<bool> answer;
  PageManager::instance()->OpenSystemYesNo(
      std::vector{Words("guild_battle_start", 2, name), Words("guild_battle_start", 3), Words("guild_battle_start", 4)},
      {this, answer.Taker()}, Words("guild_battle_start", 1));
  co_return co_await answer;
}

// The server fights with the team that it knows as the chosen one.
void GuildBattleTop::SendTeam(const DeckManager::Done& done, const Refused& refused) {
  const auto known = DeckUtility::GetDeckInfo(); // null until the player has made a team
  // With nothing to send, done is still called, because Fight waits for it.
  if (!known || team_ < 0) return done();
  proto::UserDeckInfo deck = *known;
  deck.select_deck_idx = {int8_t(team_)};
  // The copy differs from the known deck in the chosen index alone. If that is {0} and team_ is 2,
  // {2} is sent; if it is {2} already, the request is saved.
  if (deck.select_deck_idx == known->select_deck_idx) return done();
  DeckManager::SendUpdateDeckDirect(deck, done, refused);
}

engine::Task<bool> GuildBattleTop::SendStart() {
  GuildBattleManager& battles = GuildBattles();
  const Refused refused = ShowRefusalWithMaintenance();
  const engine::Answer<bool> opened, chosen, begun;
  // Makes the handler for replies that can carry a cancel reason. A reply without one lets
  // SendStart go on; with one, the player is told the first reason and true isn't given.
  const auto goOn = [this](const engine::Answer<bool>& answer) {
    return [this, take = answer.Taker()](const auto& reply) {
      if (reply->cancel_reason.empty()) return take(true);
      TellCancel(reply->cancel_reason[0]);
    };
  };
  // The ticket comes first and is skipped once the raid has started. Then the boss is selected and
  // the battle begun, each after the step before it has succeeded.
  if (!battles.isStartedRaid()) {
    battles.SendUseTicketEventGuildBattle({this, goOn(opened)}, refused);
    if (!co_await opened) co_return false;
  }
  battles.selectEnemyCardId = battles.selectEnemyInfo()->enemy_cardid;
  battles.SendSelectEventGuildBattleEnemy({this, [take = chosen.Taker()] { take(true); }}, refused);
  if (!co_await chosen) co_return false;
  battles.SendStartBattleEventGuildBattle({this, goOn(begun)}, refused);
  co_return co_await begun;
}

void GuildBattleTop::TellCancel(GuildBattleCancelReason reason) {
  // For these two reasons the boss shown here is out of date, so the page is fetched again once
  // the message is closed. After other reasons it stays as it is.
  const bool isAnother = reason == GuildBattleCancelReason::KillBoss || reason == GuildBattleCancelReason::ChangeBoss;
  const GuildBattleManager::Done closed(this, [this, isAnother] {
    if (isAnother) ShowAnew();
  });
  // The reason's number is also the number of its text.
  PageManager::instance()->OpenSystemMessage(Words("guild_battle_cancel", int32_t(reason)), closed);
}

// The guild has gone on meanwhile. What that has brought is told, too.
void GuildBattleTop::ShowAnew() {
  const auto taken = [this](const auto&) {
    ShowBoss();
    ShowGuild();
    ShowLog();
    // Without this reset TellRewards would return at once, as the page has usually told its
    // rewards by now. It comes after the redraw, so the message opens over the new state.
    areRewardsTold_ = false;
    TellRewards();
  };
  GuildBattles().SendGetGuildBattleTop(GuildBattleManager::GetPrimaryGuildBattleID(), {this, taken},
                                       ShowRefusalWithMaintenance());
}
