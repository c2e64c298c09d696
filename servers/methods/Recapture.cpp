// The recapture event: the map of the player's guild, the battles there, what they bring, and the rankings of guilds.
#include "servers/rules/Recapture.h"

#include <algorithm>
#include <ranges>

#include "records/SvErr.h"
#include "records/methods/Guilds.h"
#include "records/methods/RecaptureBattle.h"
#include "servers/battle/Parties.h"
#include "servers/rules/BossBonuses.h"
#include "servers/rules/CountBonuses.h"
#include "servers/rules/Days.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/InstantGuilds.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Previews.h"
#include "servers/rules/RecaptureRanks.h"
#include "servers/rules/Teams.h"
#include "servers/rules/Victories.h"

namespace servers {
namespace {

// Runs the recapture event from the map to the rankings. Start checks the place and the deck,
// begins a play and leaves the place's number and the time in the player's RecaptureProgress; End
// takes them from there, since its request carries nothing that it reads, and adds a fight to the
// same progress. The map isn't changed by hand: MapNow is asked again after the fight is added.
// Rewards for places are given when the map is next opened, and the log and the rankings only
// read.
constexpr BattleType battleType = BattleType::RecaptureBattle;
constexpr DeckType deckType = DeckType::RecaptureBattle;

// For requests that make no sense without an event. Start and End ask RecaptureEvent themselves,
// because they answer with a cancel reason instead of an error.
proto::EventTopCacheInfo EventOrRefuse(const SocialTurn& turn) {
  auto event = RecaptureEvent(turn);
  if (!event) Refuse(SvErr::EventScheduleEndWarn);
  return *std::move(event);
}

// That wounds and battles are forgotten is told once.
void RestDecks(SocialTurn& turn, RecaptureProgress& progress) {
  const int32_t today = GameDay(turn, turn.Now());
  // The exchange stores today even when nothing is rested, so RestTeams is called at most once in
  // a game day. Start may be what sets the flag; it then waits until GetMapTop sends and clears
  // it.
  if (std::exchange(progress.deck_day, today) != today && RestTeams(turn, deckType)) progress.is_deck_reset = 1;
}

// Somebody in it stands, and it has not fought too often.
bool CanFight(const SocialTurn& turn, const proto::UserDeckInfo& deck) {
  const std::vector<Fighter> party = PartyOf(turn, deck, 0, FavoritePlace::None);
  const auto& keeps = deck.keeps;
  // A deck that hasn't fought may have no keeps or no count in them, which means 0 battles.
  const int32_t battles = keeps.empty() || keeps[0].battle_count.empty() ? 0 : keeps[0].battle_count[0];
  const auto fallen = std::ranges::count(KeptOf(deck, 0), 0, &cache::BattleKeepBaseParamCache::nowhp);
  // With a party of five, four fallen may still fight and five may not. An empty party fails too,
  // as 0 is not less than 0. A deck whose battles have reached the maximum is out.
  return fallen < std::ssize(party) && battles < turn.Constants().recapture_battle_deck_battle_max_v170;
}

// People's experience isn't found there.
constexpr auto isNoFind = [](const auto& reward) {
  return reward.num == 0 || reward.type == RewardType::ExpCard || reward.type == RewardType::ExpChara;
};

// Fills in what the battle itself defines. End needs this done before ShowWounds, which writes
// into the enemies set here.
void Preview(const SocialTurn& turn, proto::RecaptureBattleLocationBaseInfo& place) {
  BattlePreview battle = PreviewOf(turn, battleType, place.recapture_battle_locationid);
  place.recommend_power = battle.need_power;
  place.enemies = std::move(battle.enemies);
  place.offer_detail = std::move(battle.offers);
}

// Every member gets the rewards of the places that the guild has taken.
std::vector<proto::RecaptureBattleCompleteRewardInfo> ReceiveRewards(SocialTurn& turn, const GuildMap& map,
                                                                     int32_t event_topid, RecaptureProgress& progress) {
  std::vector<proto::RecaptureBattleCompleteRewardInfo> received = TakeRewards(turn, map, progress);
  for (proto::RecaptureBattleCompleteRewardInfo& place : received) {
    // The reply shows the rewards as Grant returns them, not as the map listed them.
    place.rewards = Grant(turn, std::move(place.rewards));
    // Other types are granted as well, but only a completed place counts towards the missions.
    if (place.damage_log_type != RecaptureBattleDamageLogType::Complete) continue;
    Count(turn, CompleteCountType::RecaptureBattleGuildLocationCompleteTotal, event_topid);
  }
  return received;
}

// Whoever is alone has none.
bool HasUnreadChat(const SocialTurn& turn, int32_t event_topid) {
  Guild* guild = GuildFor(turn, event_topid);
  const GuildMember* member = guild ? FindMember(*guild, turn.player->userid) : nullptr;
  return member && member->read_chatid < guild->last_chatid;
}

proto::GetEventRecaptureBattleTopReceiveData GetMapTop(SocialTurn& turn,
                                                       const proto::GetEventRecaptureBattleTopSendData&) {
  const proto::EventTopCacheInfo event = EventOrRefuse(turn);
  RecaptureProgress& progress = ProgressIn(turn, event);
  RestDecks(turn, progress);
  GuildMap map = MapNow(turn, event);
  proto::GetEventRecaptureBattleTopReceiveData top{
      .recapture_battle = map.info,
      .locations = {},
      .total_gauge = map.TotalGauge(),
      .prev_total_gauge = std::min(progress.visit_gauge, map.TotalGauge()), // another guild may have had more
      .last_battle_number = progress.last_number,
      .is_reset_deck_used = {std::exchange(progress.is_deck_reset, int8_t{0})},
      .used_battle_card_uniqids = {},
      .used_assist_card_uniqids = {},
      .recently_used_decks = {},
      .guild_stamina_trade_rank_need_total_gauge = map.rank_gauges,
      .received_rewards = ReceiveRewards(turn, map, event.event_topid, progress),
      .is_new_guild_chat = {},
      .prev_top_time = int32_t(progress.visit_time)};
  // Chat is unread when the last one the member has read is older than the guild's last. Without a
  // guild, or when not found among its members, the flag stays empty.
  if (HasUnreadChat(turn, event.event_topid)) top.is_new_guild_chat = {1};
  for (proto::RecaptureBattleLocationInfo& location : map.locations) {
    Preview(turn, location.location_base);
    location.drop_rewards = SamplesOf(turn, battleType, location.location_base.recapture_battle_locationid).each;
    std::erase_if(location.drop_rewards, isNoFind);
  }
  // Moved out last, because ReceiveRewards above still takes the map with its places.
  top.locations = std::move(map.locations);
  // Stored only after the reply has taken the values of the visit before. If that one saw a gauge
  // of 300 and it is now 450, the reply has 300 and 450, and 450 is kept for next time. In a guild
  // with only 200, the earlier gauge is sent as 200.
  progress.visit_time = turn.Now();
  progress.visit_gauge = top.total_gauge;
  return top;
}

BattleTerms TermsAt(const SocialTurn& turn, const GuildMap& map, const proto::RecaptureBattleLocationBaseInfo& place,
                    const proto::UserDeckInfo& deck) {
  BattleTerms terms{.turn_max = place.turn_max};
  // The bonus for the element depends on how many in the party have it, and only the rule that
  // ReachedRule picks for that number is added. If it picks none, the turns and terms stay as the
  // place sets them.
  const int32_t count = CountElement(turn, PartyOf(turn, deck, 0, FavoritePlace::None), place.deck_bonus_element);
  if (const auto* rule = ReachedRule(place.deck_bonus_element_rules, count)) AddBonus(*rule, terms);
  // Every place already taken adds its rules on top, whichever place is fought for. That includes
  // this one, when it is fought again.
  for (const auto& taken : map.locations) {
    if (taken.location_base.complete_count == 0) continue;
    for (const auto& rule : taken.location_base.complete_bonus_rules) AddBonus(rule, terms);
  }
  return terms;
}

proto::StartEventRecaptureBattleReceiveData Start(SocialTurn& turn,
                                                  const proto::StartEventRecaptureBattleSendData& request) {
  using enum RecaptureBattleCancelReason;
  const auto event = RecaptureEvent(turn);
  // An event can still exist after its main schedule, for example to be looked at, but no battle
  // may begin then.
  if (!event || !IsRunning(turn, event->main_schedule)) return {.cancel_reason = {EventEnd}, .battle_user = {}};
  RecaptureProgress& progress = ProgressIn(turn, *event);
  RestDecks(turn, progress);

  const GuildMap map = MapNow(turn, *event);
  const auto location = std::ranges::find(map.locations, request.recapture_battle_locationid, [](const auto& one) {
    return one.location_base.recapture_battle_locationid;
  });
  if (location == map.locations.end()) Refuse(SvErr::Generic, "その場所はありません。");
  const proto::RecaptureBattleLocationBaseInfo& place = location->location_base;
  if (!map.IsOpen(*location, turn.Now())) Refuse(SvErr::Generic, "その場所は、まだひらいていません。");
  // A place that has been taken can be fought for again only if it says so.
  if (place.complete_count > 0 && !place.is_defeat_again) return {.cancel_reason = {Complete}, .battle_user = {}};
  // One battle at a time in a place: the client is told who is there.
  if (!location->battle_user.empty()) return {.cancel_reason = {Battle}, .battle_user = location->battle_user};

  // The choice must come first, because ChosenDeck reads it back, and CanFight and the terms are
  // worked out from that deck.
  ChooseDeck(turn, deckType, request.select_deckid, battleType, request.recapture_battle_locationid);
  const proto::UserDeckInfo deck = *ChosenDeck(turn, deckType);
  if (!CanFight(turn, deck)) Refuse(SvErr::Generic, "この隊は、日が変わるまで戦えません。");
  BeginPlay(turn, battleType, request.recapture_battle_locationid, TermsAt(turn, map, place, deck));
  // End reads both of these to know which place was fought for and since when.
  progress.last_number = place.number;
  progress.begin_time = turn.Now();
  return {};
}

void ShowWounds(const EndedBattle& end, proto::EndEventRecaptureBattleReceiveData& reply) {
  auto& enemies = reply.location_base.enemies;
  // The maximum counts all enemies and enemy_num only those standing: with 0, 50 and 80 HP left,
  // they are 3 and 2. The total of maximum HP includes the fallen.
  reply.enemy_max = int32_t(end.enemies.size());
  for (const cache::BattleKeepEnemyCache& left : end.enemies) {
    const bool stands = left.bprm.nowhp > 0;
    reply.enemy_num += stands;
    reply.location_base.total_max_hp += left.maxhp;
    const auto at = size_t(left.bprm.idx);
    // An enemy without a place in the preview is counted above but not shown. A negative index is
    // caught here too, as it becomes a very large size_t.
    if (at >= enemies.size()) continue;
    enemies[at].keep = {left};
    if (!stands) enemies[at].keep[0].maxhp = 0; // only then it is marked as beaten
  }
}

proto::EndEventRecaptureBattleReceiveData End(SocialTurn& turn, const proto::EndEventRecaptureBattleSendData&) {
  using enum RecaptureBattleCancelReason;
  // The play is looked up before EndPlay, and the end is taken and the play closed before any
  // check. So even a cancelled battle leaves no play behind.
  const auto play = FindPlay(turn, battleType);
  const auto end = TakeEnd(turn, battleType);
  EndPlay(turn, battleType);
  const auto event = RecaptureEvent(turn);
  proto::EndEventRecaptureBattleReceiveData reply;
  // The comma sets the reason first and then returns the reply, which is otherwise empty.
  if (!event || !IsRunning(turn, event->main_schedule)) return reply.cancel_reason = {EventEnd}, reply;
  RecaptureProgress& progress = ProgressIn(turn, *event);
  // Taken out and set to 0 in one step, also when the battle turns out to be cancelled; the fight
  // gets the old value.
  const int64_t beginTime = std::exchange(progress.begin_time, 0);
  if (!play || !end) return reply.cancel_reason = {CancelBattle}, reply;

  const int32_t bonus = EventBonusOf(turn, *event, ChosenDeck(turn, deckType).value_or(proto::UserDeckInfo()),
                                     EventRewardBonusType::RecaptureBattleBonus);
  // Has to come before the search for a deck at the end, which judges decks by what they have kept
  // from battles.
  KeepTeam(turn, deckType, *end);
  const bool isWon = end->game_result == GameResult::Win;
  RecaptureFight fight = FightNow(turn);
  fight.number = progress.last_number;
  fight.begin_time = beginTime;
  fight.is_won = isWon;
  // The place as it stood before this fight, which is what the score is worked out from. It also
  // shows that the number still exists, so the later Find needs no test.
  GuildMap before = MapNow(turn, *event);
  const auto* place = before.Find(fight.number);
  if (!place) return reply.cancel_reason = {CancelBattle}, reply;
  if (isWon) {
    // The last value is what is left of the place's own turn_max: 10 with an action count of 7
    // gives 3. A lost battle skips this block, with no score or drops, but is still added to the
    // fights and counted.
    reply.score_detail = ScoresOf(place->location_base, bonus, place->location_base.turn_max - end->action_count);
    reply.score = fight.score = SumOf(reply.score_detail);
    reply.drop_rewards = RewardVictory(turn, battleType, end->contentid, {}).rewards;
    std::erase_if(reply.drop_rewards, isNoFind);
  }
  progress.fights.push_back(std::move(fight));
  Count(turn, CompleteCountType::RecaptureBattleCount, event->event_topid);

  // Asked for again now that the fight is in progress.fights, so the gauge and the complete count
  // in the reply include it.
  GuildMap map = MapNow(turn, *event);
  reply.recapture_battle = map.info;
  reply.location_base = map.Find(progress.last_number)->location_base;
  // Searched from the back, to find the player's latest battle and not an earlier one. It isn't
  // tested, as the fight just added has to be among them.
  const auto own = std::ranges::find(map.battles | std::views::reverse, turn.player->userid, &MapBattle::userid);
  reply.get_gauge = own->gauge;
  reply.game_result = end->game_result;
  // The damage is held in 64 bits and the reply has 32: 3,000,000,000 is sent as 2,147,483,647,
  // and a negative value as 0.
  reply.total_damage = int32_t(std::clamp<int64_t>(end->taken_hp, 0, std::numeric_limits<int32_t>::max()));
  Preview(turn, reply.location_base);
  ShowWounds(*end, reply);
  // A retry is offered only if the place can still be fought for and at least one deck of this
  // type can fight, whether or not it is the one just used.
  const bool goesOn = reply.location_base.complete_count == 0 || reply.location_base.is_defeat_again;
  const bool hasDeck = std::ranges::any_of(turn.All<proto::UserDeckInfo>(), [&](const proto::UserDeckInfo& deck) {
    return deck.deck_type == deckType && CanFight(turn, deck);
  });
  if (goesOn && hasDeck) reply.is_retry = {1};
  return reply;
}

proto::GetEventRecaptureBattleLogReceiveData GetLog(SocialTurn& turn,
                                                    const proto::GetEventRecaptureBattleLogSendData& request) {
  constexpr int32_t all = -1;
  proto::GetEventRecaptureBattleLogReceiveData reply;
  GuildMap map = MapNow(turn, EventOrRefuse(turn));
  for (const MapBattle& battle : map.battles) {
    // The number -1 asks for the battles in all places. Battles of people who can't be found are
    // left out below.
    if (request.number != all && request.number != battle.number) continue;
    const auto who = FindOpponent(turn, battle.userid, deckType);
    if (!who) continue;
    const proto::RecaptureBattleLocationBaseInfo& place = map.Find(battle.number)->location_base;
    proto::RecaptureBattleLogInfo& log = reply.logs.emplace_back();
    log = {.userid = battle.userid,
           .user_name = who->name,
           .profile_cardid = who->profile_cardid,
           .number = battle.number,
           .name = place.name,
           .damage_log_type = battle.type,
           .get_gauge = battle.gauge,
           .time = int32_t(battle.time),
           .deck_power = battle.deck_power,
           .deck = {battle.deck}};
    // For someone with a team number, the deck comes from that team, and the power of each fighter
    // in the party is added to the battle's deck_power.
    if (who->team > 0) {
      log.deck = {TeamOf(turn, who->team)};
      for (const Fighter& fighter : PartyOf(turn, *who)) log.deck_power += PowerOf(turn.Constants(), fighter);
    }
    const std::vector<Fighter> enemies = EnemiesOf(turn.common.tables, battleType, place.recapture_battle_locationid);
    // The card shown is that of the first boss, or of the first enemy if none is a boss. With no
    // enemies, it stays unset.
    const auto boss = std::ranges::find_if(enemies, &Fighter::isBoss);
    if (!enemies.empty()) log.enemy_cardid = (boss != enemies.end() ? *boss : enemies[0]).record.cardid;
  }
  return reply;
}

proto::GetEventRecaptureBattleRankingReceiveData GetRanking(SocialTurn& turn,
                                                            const proto::GetEventRecaptureBattleRankingSendData&) {
  const proto::EventTopCacheInfo event = EventOrRefuse(turn);
  const GuildScores scores(turn, event.main_schedule);
  return {{scores.Total(), scores.OfDay(GameDay(turn, turn.Now()))}};
}

// The days that are over.
proto::GetEventRecaptureBattleDailyGuildGroupRankingDetailReceiveData GetDays(
    SocialTurn& turn, const proto::GetEventRecaptureBattleDailyGuildGroupRankingDetailSendData&) {
  constexpr int32_t onlyGroup = 1;
  const proto::EventTopCacheInfo event = EventOrRefuse(turn);
  const GuildScores scores(turn, event.main_schedule);
  proto::GetEventRecaptureBattleDailyGuildGroupRankingDetailReceiveData reply;
  const int32_t today = GameDay(turn, turn.Now());
  // Today is left out, because its ranking can still change. If the event began on day 100 and
  // today is 103, there are entries for 100, 101 and 102; on the first day there are none.
  for (int32_t day = GameDay(turn, event.main_schedule.start_time); day < today; day++) {
    const proto::RankingInfo ranking = scores.OfDay(day);
    // A day without a rank is sent with place 0 and group 0, so that the days stay in an unbroken
    // row.
    const int32_t place = ranking.ranking_rank.empty() ? 0 : ranking.ranking_rank[0];
    reply.ranking_infos.push_back({place > 0 ? onlyGroup : 0, place, ranking.score_point});
  }
  return reply;
}

// Who has come together in an instant guild, each with their own score, and the guild that they have found since.
proto::GetRankingInstantGuildInGuildReceiveData GetInstantGuild(
    SocialTurn& turn, const proto::GetRankingInstantGuildInGuildSendData& request) {
  const proto::EventTopCacheInfo event = EventOrRefuse(turn);
  const Guild* guild = FindInstantGuild(turn, request.guildid, GameDay(turn, turn.Now()));
  if (!guild) Refuse(SvErr::GuildNotGuildWarn);
  const bool isTotal = request.ranking_type == RankingType::EventRecaptureBattleRankingGuildTotalScore;
  // The total counts from the start of the event, any other ranking type from the start of the
  // current game day.
  const int64_t since = isTotal ? event.main_schedule.start_time : StartOfDay(turn, GameDay(turn, turn.Now()));
  // The map is that of the guild asked for, not the player's own, and ends with the event once
  // that is over.
  const GuildMap map = MapOf(turn, request.guildid, event.main_schedule.start_time,
                             std::min<int64_t>(turn.Now(), event.main_schedule.end_time));
  proto::GetRankingInstantGuildInGuildReceiveData reply;
  for (const GuildMember& member : guild->members) {
    int64_t score = 0;
    for (const MapBattle& battle : map.battles) {
      if (battle.userid == member.userid && battle.time >= since) score += battle.score;
    }
    const auto who = FindNeighbour(turn, member.userid);
    const Guild* found = GuildOf(turn, member.userid);
    // An empty list stands for no guild of their own; otherwise it holds just one.
    const auto own = found ? std::vector{InfoOf(turn, *found)} : std::vector<proto::GuildInfo>();
    reply.ranking_instant_guild_in_guild_infos.push_back({own, int32_t(score), who ? who->profile_cardid : 0});
  }
  // The best score comes first, and equal scores keep the order of the members.
  std::ranges::stable_sort(reply.ranking_instant_guild_in_guild_infos, std::greater(),
                           &proto::RankingInstantGuildInGuildInfo::total_score);
  return reply;
}

const SocialMethods recapture{answers<GetMapTop>,      answers<Start>,      answers<End>,
                              answers<GetLog>,         answers<GetRanking>, answers<GetDays>,
                              answers<GetInstantGuild>};

// Ties TellDayOnMap to the reply for the home page, so this news needs no request of the event's
// own.
const HomeNews<proto::GetHomeReceiveData> yesterday(&TellDayOnMap);

} // namespace
} // namespace servers
