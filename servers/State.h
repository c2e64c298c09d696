#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/files/Folders.h"
#include "records/Results.h"
#include "records/data/Arena.h"
#include "records/data/Gacha.h"
#include "records/data/Home.h"
#include "records/data/OfficeWork.h"
#include "records/data/PvpAndRaids.h"
#include "records/data/Rankings.h"
#include "records/data/Shops.h"
#include "records/player/DiffResult.h"
#include "servers/World.h"
#include "servers/battle/Terms.h"

namespace servers {

// A battle that the server fought with the player's cards.
struct BackstageBattle {
  WorkerType worker_type{};
  int64_t end_time = 0;  // before it nobody hears of the outcome
  int8_t is_defence = 0; // somebody else has attacked them while they were away
  proto::ArenaBattleHistoryInfo report;
  DESCRIBE(BackstageBattle, worker_type, end_time, is_defence, report)
};

// A co-op battle whose rewards wait.
struct CoopGame {
  proto::CoopHistoryInfo history;
  std::vector<proto::CoopHistoryMemberInfo> members;
  std::vector<proto::CoopDamageBattleHistoryInfo> damage_battle; // of one against a boss who never falls
  std::optional<bool> is_full{}; // whether a victory pays in full, known once it has taken its stamina
  DESCRIBE(CoopGame, history, members, damage_battle, is_full)
};

// How somebody stands in one of the arenas, besides what the client knows of it.
struct ArenaProgress {
  ArenaType arena_type{};
  int32_t season = 0;             // the game day on which it began; 0 before the first visit
  int32_t day = 0;                // the last ranking that was rewarded, counted as days are
  int32_t lamps = 0;              // points towards the next prize
  int64_t paid_until = 0;         // the last hour that brought coins
  int32_t hours = 0;              // that have brought some since the player last fetched them,
  int32_t coins = 0;              // and these
  int64_t seen = 0;               // when the player last looked: since then others have attacked
  int32_t lost_place = 0;         // another player took the former place and left this one; 0 when nobody did
  std::vector<int32_t> offered{}; // where those stand whom the player may fight
  int32_t target = 0;             // and the one who was chosen, 0 for nobody,
  int64_t target_until = 0;       // who waits no longer than this
  std::vector<proto::ArenaBeforeResult> before_result{}; // of the last season, until the player has seen it
  DESCRIBE(ArenaProgress, arena_type, season, day, lamps, paid_until, hours, coins, seen, lost_place, offered, target,
           target_until, before_result)
};

// One of the three whom the player meets on a day of the cup.
struct LimitedPvpRival {
  int32_t userid = 0;
  int32_t rank = 0;     // that the cards are grown to
  int32_t goal = 0;     // the score that the day will bring them
  int32_t score = 0;    // the player's best one against them
  int8_t is_fought = 0; // the first battle doesn't count among those of the day
  DESCRIBE(LimitedPvpRival, userid, rank, goal, score, is_fought)
};

// How somebody stands in the cup of limited PvP.
struct LimitedPvpProgress {
  int64_t start_time = 0; // of the cup; 0 before the first one
  int32_t round = 0;      // of all its days, from 0 on
  int8_t is_settled = 0;  // that day is over, and its places are rewarded
  int32_t battle_num = 0; // fought on it
  int32_t win_point = 0;  // in this phase
  EventLimitedPvpRank rank = EventLimitedPvpRank::D;
  EventLimitedPvpRank best_rank = EventLimitedPvpRank::None; // of this cup, as missions know it
  int8_t is_rank_down = 0;                                   // which the player hasn't heard yet
  std::vector<LimitedPvpRival> rivals;
  std::vector<proto::EventLimitedPvpResult> result;               // of the last day, until the player has seen it
  std::vector<proto::EventLimitedPvpBattleHistoryInfo> histories; // of this cup, the newest first
  DESCRIBE(LimitedPvpProgress, start_time, round, is_settled, battle_num, win_point, rank, best_rank, is_rank_down,
           rivals, result, histories)
};

// How far somebody has come with a login bonus.
struct LoginBonusProgress {
  int32_t login_bonus_id = 0;
  int32_t first_day = 0; // of the turn that this counts for
  int32_t day = 0;       // when the last one was received
  int32_t received_total = 0;
  std::vector<int32_t> choices; // of each day, -1 where nobody has chosen
  DESCRIBE(LoginBonusProgress, login_bonus_id, first_day, day, received_total, choices)
};

// What somebody has set themselves in a competition, and reached there.
struct CompetitionProgress {
  int32_t competitionid = 0;
  std::vector<int32_t> conditions; // their ids
  int32_t high_score = 0;
  int32_t old_high_score = 0; // before the last battle,
  int32_t score = 0;          // whose score this is
  DESCRIBE(CompetitionProgress, competitionid, conditions, high_score, old_high_score, score)
};

// A battle on the map of the recapture event.
struct RecaptureFight {
  int64_t guildid = 0; // whose map it is; negative for a player alone
  int32_t number = 0;  // of the place
  int64_t begin_time = 0;
  int64_t time = 0; // when it was over
  int8_t is_won = 0;
  int64_t score = 0;
  int32_t deck_power = 0;
  cache::CardDeckSimpleCache deck;
  DESCRIBE(RecaptureFight, guildid, number, begin_time, time, is_won, score, deck_power, deck)
};

// What somebody did and heard in one turn of that event. All else follows from this, see servers/rules/Recapture.h.
struct RecaptureProgress {
  int64_t start_time = 0; // of the turn
  std::vector<RecaptureFight> fights;
  int32_t last_number = 0;       // where the last battle began,
  int64_t begin_time = 0;        // and when, as long as it goes on
  int64_t visit_time = 0;        // of the last look at the map,
  int32_t visit_gauge = 0;       // and what it said
  std::vector<int32_t> received; // the places whose rewards have come
  int32_t deck_day = 0;          // on which the wounds of the decks were healed last
  int8_t is_deck_reset = 0;      // which the player hasn't heard yet
  DESCRIBE(RecaptureProgress, start_time, fights, last_number, begin_time, visit_time, visit_gauge, received, deck_day,
           is_deck_reset)
};

// The most that somebody has done to an endless flood in a season, and with whom.
struct FloodBest {
  int32_t season = 0;
  int64_t guildid = 0; // for which it counts
  int64_t damage = 0;
  std::vector<cache::EventFloodCoopSeasonRankingOtherUserCache> companions;
  DESCRIBE(FloodBest, season, guildid, damage, companions)
};

// What somebody did in the last turn of that event in which they took part; see servers/rules/Floods.h.
struct FloodProgress {
  int32_t event_topid = 0;
  int64_t start_time = 0; // of the turn
  std::vector<FloodBest> bests;
  int32_t victories = 0;
  int64_t guildid = 0;           // for which they count
  int32_t reward_day = 0;        // on which an endless flood gave something last
  std::vector<int32_t> rewarded; // seasons whose rankings have been paid out; 0 for all of them together
  DESCRIBE(FloodProgress, event_topid, start_time, bests, victories, guildid, reward_day, rewarded)
};

// A battle against a boss of the player's guild.
struct GuildBattleFight {
  int64_t guildid = 0;
  int32_t enemy_cardid = 0;
  int32_t level = 0; // of the boss, who grows with each fall
  int64_t begin_time = 0;
  int64_t time = 0; // when it was over; 0 while it goes on
  int64_t damage = 0;
  DESCRIBE(GuildBattleFight, guildid, enemy_cardid, level, begin_time, time, damage)
};

// What somebody did and got in one turn of that event. All else follows from this, see servers/rules/GuildHunts.h.
struct GuildBattleProgress {
  int64_t start_time = 0; // of the turn
  std::vector<GuildBattleFight> fights;
  int32_t enemy_cardid = 0;   // the boss that the player has chosen
  int64_t seen_time = 0;      // when they looked at the bosses last
  int32_t deck_day = 0;       // on which the teams rested last
  int32_t ranked_days = 0;    // so many days of the rankings were rewarded,
  int8_t is_total_ranked = 0; // and all of them together
  DESCRIBE(GuildBattleProgress, start_time, fights, enemy_cardid, seen_time, deck_day, ranked_days, is_total_ranked)
};

// What home has told, and the game day that it was about.
struct ToldNews {
  std::string what;
  int32_t day = 0;
  DESCRIBE(ToldNews, what, day)
};

// The best that cards of the event have given against one of its bosses, per mille.
struct BossBonus {
  int32_t storyid = 0;
  int32_t bonus = 0;
  DESCRIBE(BossBonus, storyid, bonus)
};

// The best victory on a floor of a tower: in the fewest turns, and of these the first.
struct TowerVictory {
  int32_t storyid = 0;
  int64_t time = 0;
  int32_t action_count = 0;
  int32_t deck_power = 0;
  cache::CardDeckSimpleCache deck;
  DESCRIBE(TowerVictory, storyid, time, action_count, deck_power, deck)
};

// What somebody has drawn of a gacha since its turn began.
struct GachaProgress {
  int32_t gachaid = 0;
  int32_t first_day = 0;         // of that turn; 0 for a gacha that is always there
  int32_t day = 0;               // on which the draws below were made
  std::vector<int32_t> today;    // by its buttons
  int32_t step = 1;              // that comes next
  std::vector<int32_t> from_box; // how many of each thing are gone
  int32_t medals = 0;
  std::vector<int64_t> trades; // the wares that were had for them, each as often as it was
  DESCRIBE(GachaProgress, gachaid, first_day, day, today, step, from_box, medals, trades)
};

// What somebody has bought in a shop since its wares came, and which of those lie there that take turns.
struct ShopShelf {
  struct Purchase {
    int32_t wareid = 0;
    int32_t count = 0;
    DESCRIBE(Purchase, wareid, count)
  };
  int32_t shopid = 0;
  int32_t update_idx = 0; // counts the line-ups
  int64_t start_time = 0; // when the shop began anew
  std::vector<int32_t> in_turn;
  std::vector<Purchase> bought;
  DESCRIBE(ShopShelf, shopid, update_idx, start_time, in_turn, bought)
};

// A purchase for real money, from its beginning on. Those that were paid stay: no receipt brings anything twice.
struct StoreTransaction {
  int64_t id = 0;
  int32_t lineupid = 0;
  std::string productid;
  std::string orderid; // of the device's store; empty until it was paid
  bool is_done = false;
  int64_t time = 0;
  DESCRIBE(StoreTransaction, id, lineupid, productid, orderid, is_done, time)
};

// What somebody does in the shop for real money.
struct StoreAccount {
  int16_t birth_year = 0; // 0 until it is told
  int8_t birth_month = 0;
  int32_t month = 0; // counted from year 0: that in which so much was spent
  int32_t spent = 0;
  std::vector<StoreTransaction> transactions;
  std::vector<int32_t> bought;                                // ids of line-ups, each purchase one
  std::vector<int32_t> offered;                               // at home, the last one at the end
  std::vector<proto::PayPointHistoryInfo> deposits, payments; // of gems, the last one first
  std::vector<proto::PurchaseItemCoverInfo> longer_passes;    // not told yet
  DESCRIBE(StoreAccount, birth_year, birth_month, month, spent, transactions, bought, offered, deposits, payments,
           longer_passes)
};

// The orders of office work that hang out for somebody on a game day.
struct OfficeBoard {
  int32_t day = 0;
  int32_t exchanged = 0;       // times, for others
  std::vector<int32_t> posted; // keys of all that have hung there today
  std::vector<proto::OfficeWorkOrderInfo> orders;
  DESCRIBE(OfficeBoard, day, exchanged, posted, orders)
};

// A request that was carried out, for a client that never got the reply.
struct AnsweredRequest {
  std::string identity;
  std::string reply;
  int32_t number = 0; // of the reply, as the client counts them
  DESCRIBE(AnsweredRequest, identity, reply, number)
};

// One who has logged in, and all that is theirs.
struct Player {
  std::string uuid; // of the device
  int32_t userid = 0;
  std::string auth_code;
  std::string one_time_key; // makes the account; empty once the player has connected
  std::string session;      // the cookie "sk"; empty while there is no account
  std::string former_session;
  bool is_connected = false;
  bool is_crypt = false;                    // this session is enciphered
  proto::DiffResultReceiveData belongings;  // empty until the user is created
  std::vector<proto::PresentInfo> presents; // those in the box, and those received
  int64_t last_uniqid = 1000;               // new_player.json has those below
  std::vector<int64_t> won_battles;         // but stories, by the key of their tables
  std::vector<CoopGame> coop_games;
  std::vector<ArenaProgress> arenas;
  LimitedPvpProgress limited_pvp;
  std::vector<CompetitionProgress> competitions;
  std::vector<BossBonus> boss_bonuses;
  std::vector<TowerVictory> tower_victories;
  std::vector<BackstageBattle> backstage_battles; // the last ones
  std::vector<int32_t> visited_events;            // today, by their top ids
  std::vector<LoginBonusProgress> login_bonuses;
  std::vector<BattleTerms> battle_terms;  // one of each kind that the player has begun
  std::vector<EndedBattle> ended_battles; // whose rewards wait, one of each kind
  WorkerType lost_battle{};               // that ended with the servers, until home has told it
  OfficeBoard office_board;
  std::vector<RecaptureProgress> recaptures; // in this turn of the event and the one before
  FloodProgress flood;
  FloodProgress former_flood; // which others may still hear of
  GuildBattleProgress guild_battle;
  GuildBattleProgress former_guild_battle; // which others may still hear of
  std::vector<ToldNews> told_news;
  std::vector<cache::RewardSimple> expired_rewards; // of missions, which home hasn't told yet
  int32_t day = 0;                                  // the game day of the last request, counted from 1970
  int32_t home_day = 0;                             // and that on which the player was last at home,
  int64_t last_home_time = 0;                       // exactly
  int64_t last_time = 0;                            // of the last request
  std::vector<GachaProgress> gachas;
  std::vector<proto::GachaHistoryInfo> draws;           // the last ones, the newest first
  std::vector<proto::GachaPointResetInfo> medal_resets; // that home has yet to tell
  std::vector<ShopShelf> shelves;
  StoreAccount store;
  cache::OfficeRoomFurnitureDeckCache furniture; // where it stands; no record of the client has that
  GuildVisits guild_visits;

  AnsweredRequest last_change; // the last request that changed something
  // What follows is not kept.
  std::optional<proto::CommonResultInfo> untold_notes; // of a request that was refused
  AnsweredRequest last;                                // whatever it did
  std::deque<std::string> answered;                    // identities of the session's last requests

  DESCRIBE(Player, uuid, userid, auth_code, one_time_key, session, former_session, is_connected, is_crypt, belongings,
           presents, won_battles, coop_games, arenas, limited_pvp, competitions, boss_bonuses, tower_victories,
           backstage_battles, login_bonuses, battle_terms, ended_battles, lost_battle, told_news, expired_rewards,
           last_uniqid, day, home_day, last_home_time, last_time, visited_events, gachas, draws, medal_resets, shelves,
           store, furniture, guild_visits, office_board, recaptures, flood, former_flood, guild_battle,
           former_guild_battle, last_change)
};

// What the servers remember, in a file that people can read, and change while the servers are off.
class State {
 public:
  // Without a path nothing is kept. A damaged file is put aside for the copy of its former state. Throws
  // std::runtime_error when that is damaged, too, a file is out of reach, or other servers use it: nobody's progress is
  // to be overwritten.
  explicit State(std::string path);

  // What can't be written now is written the next time. When something has changed, the player's last request did it.
  void Save(Player* player = nullptr);
  // Tries again what couldn't be written. While that fails nothing more may change: it would be lost with the servers.
  bool IsSaved();
  static constexpr const char* UnsavedText = "ディスクに記録できません。空き容量を確かめて、もう一度お試しください。";

  Player& Add(const std::string& uuid);
  // Null when nobody has this; nor has anybody an empty text.
  Player* Find(std::string Player::*field, std::string_view text);
  Player* Find(int32_t userid);
  // Somebody was given something for this order of the device's store.
  bool IsPaidOut(std::string_view orderid) const;

  std::vector<Player>& Players() { return stored_.players; }
  World& SharedWorld() { return stored_.world; }

  const std::string& CipherKey() const { return stored_.cipher_key; }

  // Nobody guesses it.
  static std::string NewKey();

 private:
  struct Stored {
    std::string cipher_key;
    std::vector<Player> players;
    World world;
    DESCRIBE(Stored, cipher_key, players, world)
  };

  // Answers what is wrong with the file.
  std::string Read(const std::string& path);
  std::string CopyPath() const { return path_ + ".copy"; }

  std::string path_;
  std::optional<engine::FileHold> hold_;
  std::string written_;
  bool isBehind_ = false; // the file
  Stored stored_;
};

} // namespace servers
