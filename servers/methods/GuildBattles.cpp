// The event in which guilds wear down bosses: how the guild stands, the battles, what they bring, and the rankings.
#include <algorithm>

#include "battle/state/InGameLogic.h"
#include "data/tables/CardTables.h"
#include "data/tables/OpenConditionText.h"
#include "records/ConstGen.h"
#include "records/SvErr.h"
#include "records/methods/GuildBattle.h"
#include "records/methods/Home.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "servers/battle/Parties.h"
#include "servers/rules/CountBonuses.h"
#include "servers/rules/Days.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/GuildHunts.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/InstantGuilds.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Rankings.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

using enum RankingType;
using Event = proto::EventTopCacheInfo;

// Answers the event's requests and pays its rewards. The methods build a Hunting, which refuses
// whoever can't take part and ties together the event, the guild and the player's progress; from
// it comes a GuildHunt, the guild's state at one moment. A battle runs through UseTicket, which
// opens the day, SelectEnemy if the player wants another boss, Start, which appends an open fight
// to the progress, and End, which closes that fight and then asks for the hunt anew. Rewards for
// fallen bosses pass through TakeFalls, whether the event's page or the home screen hands them
// out.
constexpr BattleType battleType = BattleType::GuildBattle;
constexpr DeckType deckType = DeckType::EventGuildBattleRaid;

// What everybody gets when a boss falls that has at least this level.
struct FallReward {
  int32_t level = 0;
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  DESCRIBE(FallReward, level, type, id, num)
};
using GuildBattleContainer = RowTable<FallReward, void>;
const TableClass<GuildBattleContainer> fallRewards("guildbattle");

// Yields the rows of the highest level that doesn't exceed the given one, not the sum of the lower
// ones. With rows of levels 1, 1, 5 and 10 and a boss of level 7, the two rows of 1 are gathered,
// the 5 throws them out, and the 10 is skipped. Rows must stand in ascending level, with equal
// ones side by side; if none is reached the list is empty.
std::vector<cache::RewardSimple> RewardsFor(const SocialTurn& turn, int32_t level) {
  std::vector<cache::RewardSimple> rewards;
  int32_t reached = 0;
  for (const FallReward& row : turn.Table<GuildBattleContainer>().items) {
    if (row.level > level) continue;
    if (std::exchange(reached, row.level) != row.level) rewards.clear();
    rewards.push_back(RewardOf(row.type, row.id, row.num));
  }
  return rewards;
}

// Whoever asks takes part: the event can be seen, and they are in a guild.
class Hunting {
 public:
  // The constructors hand on to each other so that the event is found before the guild, whose
  // lookup needs it, and both refusals come before a reference is bound. Whoever calls the last
  // one directly brings both along and gets no refusal from these checks.
  explicit Hunting(SocialTurn& turn) : Hunting(turn, EventOrRefuse(turn)) {}
  Hunting(SocialTurn& turn, const Event& of) : Hunting(turn, of, GuildOrRefuse(turn, of)) {}
  Hunting(SocialTurn& turn, Event of, Guild& ofGuild)
      : event(std::move(of)), guild(ofGuild), progress(HuntingIn(turn, event)), hunts(turn, event), turn_(turn) {
    const int32_t today = GameDay(turn, turn.Now());
    // The first Hunting of a game day lets the teams rest, and later ones of that day find the day
    // already noted. So even a request that just reads rankings can change the player's decks.
    if (std::exchange(progress.deck_day, today) != today) RestTeams(turn, deckType);
  }

  // Works the state out at each call and returns it by value. A hunt fetched earlier doesn't
  // follow later changes, so End calls this after it has written its fight.
  GuildHunt Now() const { return hunts.Of(guild, turn_.Now()); }
  int32_t userid() const { return turn_.player->userid; }
  // What the guild had reached before the player came is the others'.
  bool WasThere(int64_t time) const {
    const GuildMember* member = FindMember(guild, userid());
    // Strictly before: a boss that falls in the very second somebody joins isn't theirs.
    if (member) return member->joined < time;
    // Who has left since then had fought. What fell before that the event's page has given them.
    return !progress.fights.empty() && progress.fights.front().begin_time < time;
  }

  // The order of these members matters: progress and hunts are initialised from this copy of the
  // event, so it must be declared ahead of them.
  const Event event;
  Guild& guild;
  GuildBattleProgress& progress;
  const GuildHunts hunts;

 private:
  static Event EventOrRefuse(const SocialTurn& turn) {
    auto event = GuildBattleEvent(turn);
    if (!event) Refuse(SvErr::EventScheduleEndWarn);
    return *std::move(event);
  }
  // A newcomer can't look for one yet.
  static std::string WhyNoneIsOpen(const SocialTurn& turn) {
    constexpr auto part = TutorialType::Guild;
    if (IsPartOpen(turn, part)) return "";
    const auto& texts = turn.Table<OpenConditionTextContainer>();
    constexpr auto kind = OpenConditionTextType::Tutorial;
    return "ギルドは、" + OpenConditionTextContainerEx::GetText(&texts, kind, int32_t(part)) + "。";
  }
  static Guild& GuildOrRefuse(const SocialTurn& turn, const Event& event) {
    Guild* guild = GuildFor(turn, event.event_topid);
    // Two cases get different errors: a player without a guild is told to join one, while a player
    // whose guild isn't the one that counts for this event gets the event's own warning.
    const bool isInNone = !guild && !GuildOf(turn, turn.player->userid);
    if (isInNone) Refuse(SvErr::GuildNotJoinWarn, WhyNoneIsOpen(turn));
    if (!guild) Refuse(SvErr::GuildBattleGuildNotJoinWarn);
    return *guild;
  }

  const SocialTurn& turn_;
};

// Rankings

// A day of 0 is all of them together.
proto::RankingInfo RankGuilds(const SocialTurn& turn, const Hunting& own, RankingType type, int32_t day,
                              int64_t until) {
  std::vector<proto::RankingUserInfo> others;
  for (const Guild& guild : AllGuilds(turn)) {
    // The own guild scores 0 here so that it stays out of the others; its row is handed over
    // separately below. It is recognised by address, so own.guild must be the element of AllGuilds
    // itself and not a copy.
    const int64_t score = &guild == &own.guild ? 0 : own.hunts.Of(guild, until).Score(day);
    if (score > 0) others.push_back(RankingRow(turn, guild, score));
  }
  const int64_t score = own.hunts.Of(own.guild, until).Score(day);
  const proto::RankingUserInfo row = RankingRow(turn, own.guild, score);
  // Without a score there is no own row, just as guilds with 0 points aren't listed.
  return RankingOf(turn, type, std::move(others), score > 0 ? &row : nullptr);
}

proto::RankingInfo RankMembers(const SocialTurn& turn, const Hunting& own, int32_t day, int64_t until) {
  constexpr RankingType type = EventGuildBattleRankingGuildMemberDailyScore;
  const GuildHunt hunt = own.hunts.Of(own.guild, until);
  std::vector<proto::RankingUserInfo> others;
  // Goes through the present members, so whoever has left is no longer among the others. The
  // player's own score is asked by userid and needs no place in this list.
  for (const GuildMember& member : own.guild.members) {
    const int64_t score = hunt.Score(day, member.userid);
    if (member.userid != own.userid() && score > 0) others.push_back(RankingRow(turn, type, member, score));
  }
  const int64_t score = hunt.Score(day, own.userid());
  const proto::RankingUserInfo row = RankingRow(turn, type, score);
  return RankingOf(turn, type, std::move(others), score > 0 ? &row : nullptr);
}

proto::RankingInfo Rank(const SocialTurn& turn, const Hunting& own, RankingType type, int32_t day, int64_t until) {
  if (type == EventGuildBattleRankingGuildMemberDailyScore) return RankMembers(turn, own, day, until);
  // The day counts for the two daily rankings alone. Any other type is ranked by guilds over the
  // whole event, whatever day the caller passes.
  const bool isOfDay = type == EventGuildBattleRankingGuildGroupDailyScore;
  return RankGuilds(turn, own, type, isOfDay ? day : 0, until);
}

proto::GetEventGuildBattleRankingReceiveData GetRanking(SocialTurn& turn,
                                                        const proto::GetEventGuildBattleRankingSendData&) {
  const Hunting own(turn);
  proto::GetEventGuildBattleRankingReceiveData reply;
  for (const RankingType type :
       {EventGuildBattleRankingGuildGroupDailyScore, EventGuildBattleRankingGuildMemberDailyScore,
        EventGuildBattleRaidRankingGuildTotalScore}) {
    reply.ranking_infos.push_back(Rank(turn, own, type, own.Now().day, turn.Now()));
  }
  return reply;
}

proto::GetEventGuildBattleRankingUserListReceiveData GetRankingUserList(
    SocialTurn& turn, const proto::GetEventGuildBattleRankingUserListSendData& request) {
  const Hunting own(turn);
  return {Rank(turn, own, request.ranking_type, request.day, turn.Now()).ranking_users};
}

// The days that are over.
proto::GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData GetDays(
    SocialTurn& turn, const proto::GetEventGuildBattleDailyGuildGroupRankingDetailSendData&) {
  constexpr int32_t onlyGroup = 1;
  const Hunting own(turn);
  proto::GetEventGuildBattleDailyGuildGroupRankingDetailReceiveData reply;
  for (const cache::ScheduleBossCache& day : own.event.guild_battles[0].boss_schedules) {
    // Stops at the first day that isn't over, which relies on the schedules standing in order of
    // time.
    if (day.battle_limit_schedule.at(0).end_time > turn.Now()) break;
    const auto ranking = Rank(turn, own, EventGuildBattleRankingGuildGroupDailyScore, day.day, turn.Now());
    reply.ranking_infos.push_back(
        {onlyGroup, ranking.ranking_rank.empty() ? 0 : ranking.ranking_rank[0], ranking.score_point});
  }
  return reply;
}

// What places give comes to the present box, a day after the other, and at last that of all days.
void RewardPlaces(SocialTurn& turn, const Hunting& own) {
  const auto reward = [&](RankingType type, int32_t day) { PayPlace(turn, Rank(turn, own, type, day, turn.Now())); };
  for (const cache::ScheduleBossCache& day : own.event.guild_battles[0].boss_schedules) {
    const int64_t end = day.battle_limit_schedule.at(0).end_time;
    // Days up to ranked_days are settled. With ranked_days at 2 and day 3 just over, days 1 and 2
    // are skipped, 3 is paid and noted, and 4 waits for its end. The numbers must rise along the
    // list, or a smaller day after a larger one would go unpaid.
    if (day.day <= own.progress.ranked_days || end > turn.Now()) continue;
    // Noted before WasThere is asked, so a day that ended before the player joined is settled too,
    // without a reward.
    own.progress.ranked_days = day.day;
    if (!own.WasThere(end)) continue;
    reward(EventGuildBattleRankingGuildGroupDailyScore, day.day);
    reward(EventGuildBattleRankingGuildMemberDailyScore, day.day);
  }
  const int64_t end = own.event.main_schedule.end_time;
  // The order of the conditions matters: the flag may be set once the event's end has passed and
  // not sooner, or the total ranking would go unpaid. Who wasn't there at the end is marked as
  // well and gets nothing.
  if (end <= turn.Now() && !std::exchange(own.progress.is_total_ranked, int8_t{1}) && own.WasThere(end)) {
    reward(EventGuildBattleRaidRankingGuildTotalScore, 0);
  }
}

// Each fall of a boss brings everybody something, once: those whose rewards the player hasn't had yet.
std::vector<BossFight> TakeFalls(SocialTurn& turn, const Hunting& own, const GuildHunt& hunt) {
  std::vector<BossFight> falls;
  const int32_t since = GameDay(turn, own.event.main_schedule.start_time);
  for (const BossFight& fight : hunt.fights) {
    // Card and level together name a fall: card 7 beaten at level 3 is "fall7/3", and its return
    // at level 4 is news again.
    const std::string fall = "fall" + std::to_string(fight.enemy_cardid) + "/" + std::to_string(fight.level);
    // IsNews is asked last, so falls from before the player's time don't reach it.
    if (fight.isLast && own.WasThere(fight.time) && IsNews(turn, fall, since)) falls.push_back(fight);
  }
  return falls;
}

// What nobody has fetched from the event's page before it closed.
void SendLateRewards(SocialTurn& turn, const Hunting& own) {
  // This is the schedule of the event's page, not main_schedule, which bounds the battles. As long
  // as the page is open, GetHuntTop gives these rewards itself.
  if (IsRunning(turn, own.event.schedule)) return;
  for (const BossFight& fall : TakeFalls(turn, own, own.Now())) {
    for (const cache::RewardSimple& reward : RewardsFor(turn, fall.level)) {
      SendPresent(turn, reward, PresentBoxReason::System);
      // Takes the last present in the box to be the one just sent, so nothing may be added between
      // the two lines.
      turn.player->presents.back().comment = "「丘の綱引き」で敵を倒したごほうびです。";
    }
  }
}

// Also for who comes back when the event is gone, or has left the guild since then.
const HomeNews<proto::GetHomeReceiveData> places([](SocialTurn& turn, proto::GetHomeReceiveData&) {
  for (const auto& event : {LastGuildBattleEvent(turn), GuildBattleEvent(turn)}) {
    if (!event) continue;
    const GuildBattleProgress& progress = turn.player->guild_battle;
    // The progress belongs to the event whose start it carries. Fights from another event mustn't
    // decide which guild the player fought for, so 0 is passed for them.
    const bool hasFought = progress.start_time == event->main_schedule.start_time && !progress.fights.empty();
    Guild* guild = GuildFoughtFor(turn, hasFought ? progress.fights.back().guildid : 0);
    if (!guild) continue;
    // Built from the event and guild found here, so that a player who has left the guild isn't
    // refused the home screen.
    const Hunting own(turn, *event, *guild);
    RewardPlaces(turn, own);
    SendLateRewards(turn, own);
  }
});

// How the guild stands

CountRules BattleRules(const SocialTurn& turn) {
  // The page shows its bonuses from these rules and TermsAgainst applies them, so what the player
  // reads and what the battle uses agree.
  return turn.common.Sample<proto::GetEventGuildBattleBonusReceiveData>("GetEventGuildBattleBonus").bonuses;
}

std::vector<proto::GuildBattleEnemyInfo> Show(const std::vector<GuildBoss>& bosses) {
  std::vector<proto::GuildBattleEnemyInfo> infos;
  for (const GuildBoss& boss : bosses) infos.push_back({boss.cardid, boss.level, boss.hp, boss.hp_max});
  return infos;
}

std::vector<proto::GuildBattleRewardInfo> ReceiveRewards(SocialTurn& turn, const Hunting& own, const GuildHunt& hunt) {
  std::vector<proto::GuildBattleRewardInfo> received;
  // Unlike the late rewards, which go to the present box, these are given at once, and the reply
  // lists what GiveAll returns.
  for (const BossFight& fall : TakeFalls(turn, own, hunt)) {
    received.push_back({{fall.enemy_cardid}, fall.level, GiveAll(turn, RewardsFor(turn, fall.level))});
  }
  return received;
}

proto::GetEventGuildBattleTopReceiveData GetHuntTop(SocialTurn& turn, const proto::GetEventGuildBattleTopSendData&) {
  const Hunting own(turn);
  const GuildHunt hunt = own.Now();
  // From here on the player knows the bosses as they stand now. HasFallenUnseen compares later
  // falls with this time, so after a KillBoss answer the page has to be fetched again before Start
  // goes through.
  own.progress.seen_time = turn.Now();
  proto::GetEventGuildBattleTopReceiveData top;
  top.played_daily_num = hunt.Battles(hunt.day, own.userid());
  top.score_point = hunt.Score(0, own.userid());
  top.guild_score_point = hunt.Score();
  top.bonus_count = hunt.Battles(hunt.day);
  const CountRules rules = BattleRules(turn);
  const auto* reached = ReachedRule(rules, top.bonus_count);
  if (reached) top.exec_bonus = {*reached};
  // Finds the first rule above the present count, so the rules must rise by count. With rules at
  // 5, 10 and 20 and 12 battles today, the next is 20; past the last one next_bonus_count keeps
  // its default.
  const auto next = std::ranges::find_if(rules, [&](const auto& rule) { return rule.count > top.bonus_count; });
  if (next != rules.end()) top.next_bonus_count = next->count;
  top.guild_name = own.guild.info.name;
  const proto::RankingInfo total = Rank(turn, own, EventGuildBattleRaidRankingGuildTotalScore, 0, turn.Now());
  top.ranking_rank_infos = {
      {total.ranking_type, total.score_point, total.ranking_rank, int32_t(total.ranking_users.size())}};
  top.enemy_infos = Show(hunt.bosses);
  top.enemy_sche_boss_type = hunt.bosses.size() > 1 ? ScheduleBossType::Choice : ScheduleBossType::One;
  top.battle_turn_max = {GuildBattleTurns};
  top.received_rewards = ReceiveRewards(turn, own, hunt);
  return top;
}

proto::GetEventGuildBattleDamageLogReceiveData GetDamageLog(SocialTurn& turn,
                                                            const proto::GetEventGuildBattleDamageLogSendData&) {
  enum LogEvent : int8_t { Damage = 1, BattleStart, EnemyDead };
  const Hunting own(turn);
  const GuildHunt hunt = own.Now();
  proto::GetEventGuildBattleDamageLogReceiveData reply;
  const auto add = [&](const BossFight& fight, LogEvent kind, int64_t time) {
    const auto who = FindNeighbour(turn, fight.userid);
    // Fights of somebody who can't be found are left out of the log, as there is no name to show.
    if (!who) return;
    auto list = std::ranges::find_if(reply.lists, [&](const proto::GuildBattleDamageLogList& one) {
      return one.day == fight.day && one.enemy_level == fight.level && one.enemy_cardids[0] == fight.enemy_cardid;
    });
    if (list == reply.lists.end()) {
      // Inserting may move the vector's contents, so the iterator is replaced by the one that
      // insert returns.
      list = reply.lists.insert(list, {{fight.enemy_cardid}, fight.level, int8_t(fight.day), {}});
    }
    list->logs.push_back({.userid = fight.userid,
                          .user_name = who->name,
                          .profile_cardid = who->profile_cardid,
                          .type = kind,
                          .damage = kind == Damage ? uint32_t(fight.damage) : 0,
                          .time = int32_t(time),
                          .battle_cardids = {},
                          .assist_cardids = {}});
  };
  for (const BossFight& fight : hunt.fights) {
    // A last blow makes two entries with the same time, the death ahead of its damage.
    if (fight.isLast) add(fight, EnemyDead, fight.time);
    add(fight, Damage, fight.time);
  }
  // These battles aren't over, so the log takes the time they began.
  for (const BossFight& fight : hunt.underWay) add(fight, BattleStart, fight.begin_time);
  return reply;
}

// Battles

ElementType WeaknessOf(const SocialTurn& turn, int32_t cardid) {
  const auto boss = turn.Table<BattleCardContainer>().Get(cardid);
  // Tries the elements in order, from 1 up to but not including Colorless, and takes the first
  // that has the advantage. An unknown card ends the loop at once and yields None.
  for (int32_t i = 1; boss && i < int32_t(ElementType::Colorless); i++) {
    if (InGameLogic::CompElement(ElementType(i), boss->element) > 0) return ElementType(i);
  }
  return ElementType::None;
}

// The one that the player has chosen, else the first of the day; null before the event.
const GuildBoss* ChosenBoss(const Hunting& own, const GuildHunt& hunt) {
  const GuildBoss* chosen = hunt.Find(own.progress.enemy_cardid);
  // Reads as "if one is chosen or there are none, return chosen". The pointer leads into the
  // hunt's own list, so the caller must keep the hunt alive while using it.
  return chosen || hunt.bosses.empty() ? chosen : &hunt.bosses[0];
}

proto::GetEventGuildBattleElementBonusReceiveData GetElementBonus(
    SocialTurn& turn, const proto::GetEventGuildBattleElementBonusSendData&) {
  const Hunting own(turn);
  const GuildHunt hunt = own.Now();
  auto reply = turn.common.Sample<proto::GetEventGuildBattleElementBonusReceiveData>("GetEventGuildBattleElementBonus");
  const GuildBoss* boss = ChosenBoss(own, hunt);
  reply.need_element_type = boss ? WeaknessOf(turn, boss->cardid) : ElementType::None;
  return reply;
}

proto::GetEventGuildBattleRewardDetailReceiveData GetRewardDetail(
    SocialTurn& turn, const proto::GetEventGuildBattleRewardDetailSendData&) {
  const Hunting own(turn);
  const GuildHunt hunt = own.Now();
  const GuildBoss* boss = ChosenBoss(own, hunt);
  if (!boss) Refuse(SvErr::GuildBattleSelectEnemyWarn);
  return {{boss->cardid}, boss->level, RewardsFor(turn, boss->level)};
}

// Nothing while the bosses of today can be fought.
std::vector<GuildBattleCancelReason> WhyClosed(const SocialTurn& turn, const Event& event) {
  if (!IsRunning(turn, event.main_schedule)) return {GuildBattleCancelReason::ScheduleEnd};
  for (const cache::ScheduleBossCache& day : event.guild_battles[0].boss_schedules) {
    const auto& hours = day.battle_limit_schedule.at(0);
    // The start belongs to the day and the end doesn't. GetDays and RewardPlaces count a day as
    // over from that same second, so a day is never both open and ranked.
    if (turn.Now() >= hours.start_time && turn.Now() < hours.end_time) return {};
  }
  return {GuildBattleCancelReason::ScheduleClose};
}

// UseTicket stores the day's pass under this number and Start looks it up by it, so both must use
// the same formula. Types stay apart as long as event_topid is below the factor: were that 1000,
// type 2 and event 15 would give 2015.
int32_t PlayId(const Event& event) {
  return ConstGen::GuildBattleIdGroupMNum * int32_t(event.guild_battles[0].guild_battle_type) + event.event_topid;
}

// Opens the player's day: until the next one their teams may fight.
proto::UseTicketEventGuildBattleReceiveData UseTicket(SocialTurn& turn,
                                                      const proto::UseTicketEventGuildBattleSendData&) {
  const Hunting own(turn);
  if (const auto why = WhyClosed(turn, own.event); !why.empty()) return {why};
  const int32_t tomorrow = GameDay(turn, turn.Now()) + 1;
  // Spends nothing here; it notes when the pass runs out. Start refuses from the first second of
  // the next game day, and a second call on the same day writes the same values.
  turn.Put(proto::UserGuildBattleInfo{PlayId(own.event), uint32_t(StartOfDay(turn, tomorrow))});
  return {};
}

proto::SelectEventGuildBattleEnemyReceiveData SelectEnemy(SocialTurn& turn,
                                                          const proto::SelectEventGuildBattleEnemySendData& request) {
  const Hunting own(turn);
  if (!own.Now().Find(request.enemy_cardid)) Refuse(SvErr::GuildBattleSelectEnemyWarn);
  own.progress.enemy_cardid = request.enemy_cardid;
  return {};
}

// The next one is stronger, and has all its HP: nobody shall fight it without having seen it.
bool HasFallenUnseen(const Hunting& own, const GuildHunt& hunt, const GuildBoss& boss) {
  const int64_t seen = own.progress.seen_time;
  // A seen_time of 0 means there is nothing to compare with, so no fall counts as unseen. If the
  // page was seen at 100 and the boss fell at 150, Start is held back.
  return seen != 0 && std::ranges::any_of(hunt.fights, [&](const BossFight& fight) {
           return fight.isLast && fight.enemy_cardid == boss.cardid && fight.time > seen;
         });
}

// What makes the party stronger: that so many of the guild have fought today, and cards that beat the boss.
BattleTerms TermsAgainst(const SocialTurn& turn, const GuildHunt& hunt, const GuildBoss& boss,
                         const std::vector<Fighter>& party) {
  // The boss enters with the HP the guild has left it, not its full HP. End reads this same figure
  // back to work out the damage.
  BattleTerms terms{.turn_max = GuildBattleTurns, .levels = boss.levels, .enemies = {{0, boss.hp, {}}}};
  const CountRules rules = BattleRules(turn);
  if (const auto* rule = ReachedRule(rules, hunt.Battles(hunt.day))) AddBonus(*rule, terms);
  const auto elements =
      turn.common.Sample<proto::GetEventGuildBattleElementBonusReceiveData>("GetEventGuildBattleElementBonus");
  const int32_t count = CountElement(turn, party, WeaknessOf(turn, boss.cardid));
  if (const auto* rule = ReachedRule(elements.element_bonuses, count)) AddBonus(*rule, terms);
  return terms;
}

proto::StartBattleEventGuildBattleReceiveData Start(SocialTurn& turn,
                                                    const proto::StartBattleEventGuildBattleSendData&) {
  const Hunting own(turn);
  if (const auto why = WhyClosed(turn, own.event); !why.empty()) return {why};
  const auto day = turn.Find<proto::UserGuildBattleInfo>(PlayId(own.event));
  if (!day || day->next_start_time <= turn.Now()) Refuse(SvErr::GuildBattlePlayContentChangeWarn);
  const GuildHunt hunt = own.Now();
  const GuildBoss* boss = ChosenBoss(own, hunt);
  if (!boss) return {{GuildBattleCancelReason::ChangeBoss}};
  if (HasFallenUnseen(own, hunt, *boss)) return {{GuildBattleCancelReason::KillBoss}};

  const auto deck = ChosenDeck(turn, deckType);
  const std::vector<Fighter> party = PartyOf(turn, WorkerType::EventGuildBattleRaid, boss->contentid);
  if (!deck || party.empty()) Refuse(SvErr::Generic, "この隊には、仲間がいません。");
  // A team with kept cards has fought today: End keeps them through KeepTired, and the first
  // Hunting of the next day lets them rest.
  const bool isTired = !KeptOf(*deck, ChosenTeam(*deck)).empty();
  if (isTired || hunt.Battles(hunt.day, own.userid()) >= turn.Constants().guild_battle_raid_play_daily_max) {
    Refuse(SvErr::Generic, "この隊は、日が変わるまで戦えません。");
  }
  BeginPlay(turn, battleType, boss->contentid, TermsAgainst(turn, hunt, *boss, party));
  // Leaves at most one open fight, the one appended next, so End can look for it at the back.
  std::erase_if(own.progress.fights, [](const GuildBattleFight& fight) { return fight.time == 0; }); // never fought
  own.progress.fights.push_back({.guildid = own.guild.info.guildid,
                                 .enemy_cardid = boss->cardid,
                                 .level = boss->level,
                                 .begin_time = turn.Now()});
  return {};
}

// The team that has fought rests until tomorrow.
void KeepTired(SocialTurn& turn, const EndedBattle& end) {
  KeepTeam(turn, deckType, end);
  auto deck = turn.Find<proto::UserDeckInfo>(deckType, int16_t(end.deckid));
  // A negative team turns into a huge number in the cast and so fails this test too.
  if (!deck || size_t(end.team) >= deck->keeps.size()) return;
  deck->keeps[size_t(end.team)].cant_use_reason = {DeckTrinityCantUseReason::TurnOver};
  turn.Put(*deck);
}

proto::EndBattleEventGuildBattleReceiveData End(SocialTurn& turn, const proto::EndBattleEventGuildBattleSendData&) {
  const auto end = TakeEnd(turn, battleType);
  // Closes the battle before the early returns below, so that an answer with a cancel reason
  // doesn't leave it open.
  EndPlay(turn, battleType);
  proto::EndBattleEventGuildBattleReceiveData reply;
  // The event or the guild may be gone by now; the battle is over all the same.
  const auto event = GuildBattleEvent(turn);
  // Asked here without refusing, since the constructor of Hunting would turn a missing event or
  // guild into an error.
  const bool takesPart = event && GuildFor(turn, event->event_topid);
  if (!takesPart) return reply.cancel_reason = {GuildBattleCancelReason::ScheduleEnd}, reply;
  const Hunting own(turn);
  auto& fights = own.progress.fights;
  // An open fight has a time of 0. When End is sent twice, the second call finds the time set and
  // answers CancelBattle, so the damage isn't written again.
  const bool hasFought = end && !end->enemies.empty() && !fights.empty() && fights.back().time == 0;
  if (!hasFought) return reply.cancel_reason = {GuildBattleCancelReason::CancelBattle}, reply;

  const bool isOfToday = GameDay(turn, fights.back().begin_time) == GameDay(turn, turn.Now());
  if (isOfToday) KeepTired(turn, *end); // else it has rested since then
  const cache::BattleKeepEnemyCache& left = end->enemies[0];
  const BattleTerms terms = TermsOf(turn, battleType);
  // The damage is what the boss lost since Start: from 5000 down to 3200 is 1800. If the terms
  // name no enemy, full HP is taken as the start, and a boss that ends with more than it had
  // counts as 0.
  const int32_t before = terms.enemies.empty() ? left.maxhp : terms.enemies[0].nowhp;
  // Setting the time closes the fight. Both fields must be written before the hunt is asked for
  // below.
  fights.back().time = turn.Now();
  fights.back().damage = std::max(before - left.bprm.nowhp, 0);

  const GuildHunt hunt = own.Now();
  // Searched from the back, because the player's latest fight is the one just ended.
  const auto fight = std::ranges::find_if(hunt.fights.rbegin(), hunt.fights.rend(),
                                          [&](const BossFight& one) { return one.userid == own.userid(); });
  if (fight == hunt.fights.rend()) return reply.cancel_reason = {GuildBattleCancelReason::CancelBattle}, reply;
  reply.score_point = hunt.Score(0, own.userid());
  reply.guild_score_point = hunt.Score();
  reply.result = {.damage = int32_t(fight->damage),
                  .scores = {{BattleScoreType::None, fight->damage, 0}},
                  .game_result = end->game_result,
                  .ally_action_count = end->action_count};
  if (fight->isLast) reply.result.scores.push_back({BattleScoreType::KillCount, fight->LastBlow(), 100});
  const GuildBoss* boss = hunt.Find(fight->enemy_cardid); // whom others have struck meanwhile; null on another day
  // If the boss still has the level of this fight, the guild's shared HP is shown, with the blows
  // of others taken off. If it has moved on, say from level 3 to 4, the one fought is dead and
  // shows 0. Without a boss to compare, the battle's own remainder stands.
  const int32_t hp = !boss ? left.bprm.nowhp : boss->level == fight->level ? boss->hp : 0;
  reply.enemy_infos = {{fight->enemy_cardid, fight->level, hp, left.maxhp}};
  Count(turn, RecordCountType::GuildBattlePlay);
  Count(turn, CompleteCountType::EventUserGuildBattleScorePointTotal, own.event.event_topid, fight->Score());
  return reply;
}

// The functions above are local to this file, so one that isn't listed here can't be reached by a
// request.
const SocialMethods guildBattles{
    answers<GetHuntTop>,   answers<UseTicket>,  answers<SelectEnemy>,        answers<Start>,
    answers<End>,          answers<GetRanking>, answers<GetRankingUserList>, answers<GetElementBonus>,
    answers<GetDamageLog>, answers<GetDays>,    answers<GetRewardDetail>};

} // namespace
} // namespace servers
