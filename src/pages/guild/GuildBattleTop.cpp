/*
 * Draws the guild battle's main page from the shared data in GuildBattles() and the player's deck
 * info. OnInitialize picks a team and then fills each part of the page; OnPageStart tells the
 * outcome of a battle just fought or, failing that, the rewards won; OnFrame keeps the time and
 * the battle button up to date. The Show methods hold no data of their own and can be called again
 * after the shared data or team_ has changed, as the event handlers do.
 */
#include "pages/guild/GuildBattleTop.h"

#include <algorithm>

#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/TeamsEdit.h"
#include "game/decks/UserDeckCards.h"
#include "game/guild/GuildBattleManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardManager.h"
#include "pages/guild/GuildBattleLog.h"
#include "records/data/GuildBattles.h"
#include "records/methods/GuildBattle.h"
#include "records/player/Events.h"
#include "shared/icons/EnemyThumbnail.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

// What the page shows. GuildBattleTopEvents.cpp has its doors and the way into the battle.

COMPONENT_FIELDS(GuildBattleTop, img_BossImage, go_BossList, cmp_Bosses, img_Element, txt_BossName, txt_BossLevel,
                 txt_Hp, sld_HpGauge, txt_Round, txt_Remain, txt_GuildScore, txt_GuildRank, txt_Score, txt_BonusCount,
                 sld_Bonus, txt_Bonus, cmp_Teams, btn_Battle, lst_LogList, txt_LogEmpty)
COMPONENT_FIELDS(GuildBattleBoss, enemyTmb, go_Chosen)
COMPONENT_FIELDS(GuildBattleTeam, txt_Team, go_Chosen, go_Used, go_Empty, btn_Team)

namespace {

constexpr DeckType deckType = DeckType::EventGuildBattleRaid;

// A whole of 0 gives an empty gauge instead of a division by zero.
void SetShare(const engine::Ref<engine::Slider>& slider, int64_t part, int64_t whole) {
  if (slider) slider->SetValue(whole > 0 ? std::clamp(float(part) / float(whole), 0.0f, 1.0f) : 0);
}

} // namespace

engine::Task<> GuildBattleTop::OnInitialize(PageEvent&) {
  DeckManager::instance()->InitDeck(deckType);
  // The team has to be chosen before ShowTime and ShowTeams, which use team_ for the battle button
  // and the chosen mark.
  team_ = FirstFreshTeam();
  ShowBoss();
  ShowGuild();
  ShowTime();
  ShowTeams();
  ShowLog();
  return {};
}

// The battle that is just over comes first, then what the guild has got.
void GuildBattleTop::OnPageStart() {
  if (Header* header = Header::Instance()) header->SetHelp(HeaderHelp::GuildBattle);
  // The flag is cleared as it is read, so a result is told once. When the player comes back to
  // this page, the other branch runs and the rewards get their turn.
  if (std::exchange(GuildBattles().isResultNew, false)) {
    const auto end = GuildBattles().endBattleData;
    if (end->cancel_reason.empty()) {
      PostEvent("ToResult");
    } else {
      TellCancel(end->cancel_reason[0]);
    }
  } else {
    TellRewards();
  }
}

void GuildBattleTop::TellRewards() {
  const auto top = GuildBattles().guildBattleTopData;
  // The order matters: while there is no data the flag stays unset, so a later call can still tell
  // the rewards. ShowAnew resets it to have them told again.
  if (!top || std::exchange(areRewardsTold_, true)) return;
  GuildBattles().CreateClearRewardList();
  std::vector<cache::RewardCommon> rewards;
  // The money is held apart from the other rewards, so it gets an entry of its own at the head of
  // the list.
  if (const int64_t money = GuildBattles().clearRewardMoney) {
    rewards.push_back({.type = RewardType::Money, .num = int32_t(money)});
  }
  for (const cache::RewardSimple& reward : GuildBattles().clearRewards) {
    rewards.push_back(RewardManager::ConvertCommon(reward));
  }
  if (!rewards.empty()) PageManager::instance()->OpenSystemRewardAuto(Words("guild_battle", 19), rewards);
}

void GuildBattleTop::ShowBoss() {
  const auto top = GuildBattles().guildBattleTopData;
  const proto::GuildBattleEnemyInfo* boss = GuildBattles().selectEnemyInfo();
  Show(go_BossList, top && top->enemy_infos.size() > 1);
  // The loop goes over the slots and not the bosses, so that spare slots are hidden: with three
  // slots and two bosses, the last one goes.
  for (size_t i = 0; i < cmp_Bosses.size(); i++) {
    const bool isThere = top && i < top->enemy_infos.size();
    Show(cmp_Bosses[i], isThere);
    // The chosen boss is recognised by its address, so selectEnemyInfo has to point into this same
    // list. Two entries with the same card are still told apart.
    if (isThere && cmp_Bosses[i]) cmp_Bosses[i]->Setup(int32_t(i), top->enemy_infos[i], &top->enemy_infos[i] == boss);
  }
  if (!boss) return;
  SetText(txt_BossLevel, "Lv." + std::to_string(boss->enemy_level));
  SetText(txt_Hp, Words("guild_battle", 6, boss->hp_now, boss->hp_max));
  SetShare(sld_HpGauge, boss->hp_now, boss->hp_max);
  const auto card = BattleCardContainer::Find(boss->enemy_cardid);
  if (!card) return;
  SetText(txt_BossName, BattleCardContainerEx::shortName(*card));
  LoadSupportUtility::LoadElementIcon(*img_Element, card->element);
  ShowPicture(img_BossImage, LoadSupportUtility::GetCardAlphaImageAssetPath(card->imageid));
}

void GuildBattleBoss::Setup(int32_t index, const proto::GuildBattleEnemyInfo& boss, bool isChosen) {
  const auto card = BattleCardContainer::Find(boss.enemy_cardid);
  Show(go_Chosen, isChosen);
  if (!enemyTmb || !card) return;
  const auto enemy = std::make_shared<proto::EnemyInfo>();
  enemy->imageid = card->imageid;
  enemy->element = card->element;
  enemy->battle_cardid = card->key;
  enemyTmb->Initialize();
  enemyTmb->Set(enemy, false);
  // SelectBoss reads the event's id as an index into enemy_infos, so the index is given here and
  // not the card's id.
  enemyTmb->SetClickEventID(index);
}

void GuildBattleTop::ShowGuild() {
  const auto top = GuildBattles().guildBattleTopData;
  if (!top) return;
  SetText(txt_GuildScore, ZunUIUtility::Grouped(top->guild_score_point));
  SetText(txt_Score, ZunUIUtility::Grouped(top->score_point));
  const auto& ranks = top->ranking_rank_infos;
  // Both the outer list and the ranks within it can be empty; a dash is shown then.
  const bool hasRank = !ranks.empty() && !ranks[0].ranking_rank.empty();
  SetText(txt_GuildRank, hasRank ? Words("arena", 1, ranks[0].ranking_rank[0]) : "-");
  ShowBonus();
}

// The more battles the guild has fought today, the stronger everybody is.
void GuildBattleTop::ShowBonus() {
  // There is no null check here, because ShowGuild calls this after its own.
  const auto top = GuildBattles().guildBattleTopData;
  const std::string now =
      top->exec_bonus.empty() ? "" : RecaptureBattleManager::BuildBonusDescription(top->exec_bonus[0]);
  const int32_t next = top->next_bonus_count, count = top->bonus_count;
  // A next count of 0 means there is no further step, and the gauge is then measured against count
  // itself, which fills it. With 7 battles and the next step at 10, it stands at 0.7 and the text
  // says that 3 are missing.
  SetShare(sld_Bonus, count, next > 0 ? next : count);
  SetText(txt_BonusCount, next > 0 ? Words("guild_battle", 7, count, next) : Words("guild_battle", 15, count));
  // The three texts are for the last step reached, for no bonus yet, and for a bonus with another
  // step ahead.
  SetText(txt_Bonus, next == 0     ? Words("guild_battle", 9, now)
                     : now.empty() ? Words("guild_battle", 18, next - count)
                                   : Words("guild_battle", 8, now, next - count));
}

void GuildBattleTop::ShowTime() {
  const int32_t round = GuildBattles().GetRound();
  const cache::ScheduleSimple hours = GuildBattles().DaySchedule();
  engine::TimeSpan left;
  const bool isOn = GuildBattles().isAvailable();
  // Remain also writes the time into left, which is why left is shown just where isFought is true.
  // Before the day's hours and after them the event can still be on, and text 5 is used.
  const bool isFought = isOn && SvTime::Remain(hours.end_time, left) && !SvTime::Available(hours.start_time);
  Show(txt_Round, isOn);
  // Negative rounds are special cases: -1 gets text 3 and the others text 2.
  SetText(txt_Round, round < 0 ? Words("guild_battle", round == -1 ? 3 : 2) : Words("guild_battle", 1, round));
  SetText(txt_Remain, isFought ? Words("guild_battle", 4, left)
                      : isOn   ? Words("guild_battle", 5)
                               : GuildBattles().GetEventPeriodString());
  // SelectTeam doesn't touch the button itself; it follows team_ when OnFrame next calls this.
  ZunUIUtility::ShowButtonDisable(btn_Battle.Get(), !isFought || team_ < 0);
}

void GuildBattleTop::OnFrame() {
  const double now = engine::Clock::Current().RealTime();
  // The texts are rebuilt about once a second instead of on each frame.
  if (now - timeSnap_ < 1) return;
  timeSnap_ = now;
  ShowTime();
}

// Teams

bool GuildBattleTop::IsFresh(int32_t team) const {
  // Without deck info no team is fresh, so callers needn't check for it before asking.
  const auto deck = DeckUtility::GetDeckInfo();
  return deck && !UserDeckInfoEx::IsBlankTop(*deck, team) && !UserDeckInfoEx::IsUsed(*deck, team);
}

int32_t GuildBattleTop::FirstFreshTeam() const {
  const auto deck = DeckUtility::GetDeckInfo();
  // The team already stored as chosen has precedence; after it the lowest fresh one is taken. If
  // team 1 is stored but used, and team 0 is blank, team 2 is the answer.
  const int32_t chosen = deck && !deck->select_deck_idx.empty() ? deck->select_deck_idx[0] : 0;
  if (IsFresh(chosen)) return chosen;
  for (int32_t team = 0; team < int32_t(cmp_Teams.size()); team++) {
    if (IsFresh(team)) return team;
  }
  return -1;
}

void GuildBattleTop::ShowTeams() {
  const auto deck = DeckUtility::GetDeckInfo();
  for (size_t i = 0; i < cmp_Teams.size(); i++) {
    if (!cmp_Teams[i]) continue;
    const GuildBattleTeam& shown = *cmp_Teams[i];
    const auto team = int32_t(i);
    const bool isEmpty = !deck || UserDeckInfoEx::IsBlankTop(*deck, team);
    SetText(shown.txt_Team, TrinityDeckEdit::GetName(team));
    Show(shown.go_Chosen, team == team_);
    Show(shown.go_Empty, isEmpty);
    // A blank team isn't fresh either, so it is ruled out first; otherwise it would show both
    // marks.
    Show(shown.go_Used, !isEmpty && !IsFresh(team));
    if (shown.btn_Team) shown.btn_Team->clickEventID = team;
  }
}

// Also called when ToLog or ShowAnew has fetched new data, so it reads the rows from the manager
// each time.
void GuildBattleTop::ShowLog() {
  const GuildDamageLog::Rows& rows = GuildBattles().damageLog.damageTopList;
  GuildBattleLogListItem::Fill(lst_LogList, rows);
  Show(txt_LogEmpty, rows.empty());
}
