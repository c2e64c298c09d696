#include "Backstage.h"

#include "records/player/User.h"
#include "servers/battle/Backstage.h"
#include "servers/battle/Parties.h"

namespace servers {
namespace {

constexpr int32_t contentid = 1; // each kind of these battles has one stage

// As the arena's pages show a user: with the cards of each team.
cache::BattleUserInfo Introduce(const Contestant& user, int32_t rank, std::vector<cache::BattleDeckCache> decks) {
  cache::BattleUserInfo info{.buser = {.userid = user.userid, .rank = rank}, .name = user.name};
  if (!decks.empty() && !decks[0].cards.empty()) {
    info.buser.profile_cardid = decks[0].cards[0].battle_card.battle_cardid;
  }
  info.buser.player.decks = std::move(decks);
  return info;
}

cache::CardGrowCommon GrowthOf(const CommonMsgPackGen::CardGrow& grow) {
  return {.rank = grow.rank,
          .limit_break_count = grow.limit_break_count,
          .powerup_rank = grow.powerup_rank,
          .skill_rank1 = grow.powerful_skill_ranks.empty() ? 1 : grow.powerful_skill_ranks[0]};
}

cache::BattleDeckCache DeckOf(const SocialTurn& turn, const Contestant& user, int8_t team) {
  cache::BattleDeckCache deck{.deck_idx = team, .cards = {}, .ev_card_bonus = {}};
  for (const Fighter& fighter : user.party) {
    cache::BattleDeckCardCache& card = deck.cards.emplace_back();
    card.battle_card.userid = user.userid;
    card.battle_card.battle_cardid = fighter.record.cardid;
    card.battle_card.card_grow = GrowthOf(fighter.record.card_grow);
    card.battle_card_status = fighter.Status();
    card.power = PowerOf(turn.Constants(), fighter);
    for (const auto& assist : fighter.record.assist_cards) {
      cache::UserAssistCard& helper = card.assist_card.emplace_back();
      helper.userid = user.userid;
      helper.assist_cardid = assist.assist_cardid;
      helper.card_grow = GrowthOf(assist.card_grow);
    }
  }
  return deck;
}

} // namespace

void FightAlone(SocialTurn& turn, WorkerType type, int32_t vs_userid) {
  constexpr int64_t seconds = 5;
  const size_t games = type == WorkerType::ArenaTrinity ? 3 : 1;
  const auto name = turn.Find<proto::UserNameInfo>();
  const auto status = turn.Find<proto::UserStatusInfo>();
  const int32_t rank = status ? std::max(status->rank, 1) : 1;

  BackstageBattle battle{.worker_type = type, .end_time = turn.Now() + seconds, .report = {}};
  std::vector<std::string> recordings;
  std::vector<cache::BattleDeckCache> decks, otherDecks;
  Contestant own{turn.player->userid, name ? name->name : "", {}}, other{vs_userid, "影のライバル", {}};
  int wins = 0;
  for (size_t i = 0; i < games; i++) {
    own.party = PartyOf(turn, type, contentid, i);
    if (own.party.empty()) Refuse(SvErr::Generic, "デッキにカードがありません。");
    other.party = SampleParty(turn.common.tables, rank);
    decks.push_back(DeckOf(turn, own, int8_t(i)));
    otherDecks.push_back(DeckOf(turn, other, int8_t(i)));
    BackstageGame game = FightBackstage(own, other, contentid, turn.common.chance);
    battle.report.reports.push_back({game.result});
    recordings.push_back(std::move(game.recording));
    wins += game.result == GameResult::Win;
  }
  // Nobody else has such a number, not even after the servers were off.
  battle.report.roomid = (int64_t{turn.player->userid} << 24) + turn.NewId();
  battle.report.history_time = int32_t(battle.end_time);
  battle.report.can_replay = 1;
  battle.report.game_result = size_t(wins) * 2 > games ? GameResult::Win : GameResult::Lose;
  battle.report.my_user = Introduce(own, rank, std::move(decks));
  battle.report.vs_user = Introduce(other, rank, std::move(otherDecks));
  turn.common.recordings.Keep(battle.report.roomid, std::move(recordings));

  constexpr size_t most = 30;
  auto& kept = turn.player->backstage_battles;
  kept.push_back(std::move(battle));
  if (kept.size() > most) kept.erase(kept.begin());
}

const BackstageBattle* LastBackstageBattle(const SocialTurn& turn, WorkerType type) {
  const auto& battles = turn.player->backstage_battles;
  const auto last = std::find_if(battles.rbegin(), battles.rend(),
                                 [&](const BackstageBattle& battle) { return battle.worker_type == type; });
  return last != battles.rend() ? &*last : nullptr;
}

bool IsOver(const SocialTurn& turn, const BackstageBattle& battle) {
  return turn.Now() >= battle.end_time;
}

} // namespace servers
