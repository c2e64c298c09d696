#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/data/Arena.h"
#include "records/data/EventGachas.h"
#include "records/data/Rankings.h"

namespace proto {
struct EventTopCacheInfo;
struct GetEventFloodCoopTopReceiveData;
struct ReceiveEventFloodCoopRewardListReceiveData;
} // namespace proto

// The event in which whole guilds fight floods of enemies, season after season: what the server last told of it, and
// what follows from that. The page EventFloodCoopTop asks for all of it anew whenever it opens. CoopManager begins and
// ends the battles. Start-up adds it to the main object.
class EventFloodCoopManager : public ComponentSingleton<EventFloodCoopManager> {
 public:
  using Done = engine::Callback<void()>;
  using EventTop = std::shared_ptr<proto::EventTopCacheInfo>;
  using TopData = proto::GetEventFloodCoopTopReceiveData;
  using RewardList = proto::ReceiveEventFloodCoopRewardListReceiveData;

  // The event that can be seen, the one that has begun, and the one whose flood rages now; null for none. Usual co-op
  // quests rest meanwhile.
  static EventTop GetAvailableEventFloodCoopEventTopCache();
  static EventTop GetHeldEventFloodCoopEventTopCache();
  static EventTop GetOpenEventFloodCoopEventTopCache();

  // The event, as the server last told it. Both are null until then, and while they are asked for.
  std::shared_ptr<TopData> topData;
  EventTop eventTopCache;
  int32_t eventTopId() const; // or else that of the quest which is chosen or played
  bool isOpen() const;        // its quests can be played
  void SendGetEventFloodCoopTop(int32_t event_topid, const Done& cb_success, const Refused& cb_warning);

  // Seasons are counted from 1 on.
  int32_t GetCurrentSeason() const;
  // Shows above the event's top page that it has begun.
  static void OpenSeasonChangePopup(int32_t season);

  // Null for a quest that the event doesn't have.
  std::shared_ptr<proto::CoopInfo> GetCoopInfo(int32_t coop_id) const;
  static bool IsLocked(const proto::CoopInfo& coop);
  static bool IsNew(const proto::CoopInfo& coop);
  bool IsClear(int32_t coop_id) const;
  std::set<int32_t> unlockEffectCoopIdList; // quests that were opened, which the player is still to see

  // Has the battles paid out that have ended, and takes over what changed by them. Without any it answers false, and
  // nothing is sent.
  bool TrySendReceiveEventFloodCoopRewardList(const engine::Callback<void(const RewardList& list)>& cb_success,
                                              const Refused& cb_warn);

  // Rooms that ask for help.
  std::vector<proto::CoopRoomInfo> rescueRoomsData;
  void SendGetEventFloodCoopRescueRoomList(const Done& cb_success, const Refused& cb_warning);

  // The guild's boosts, which battles find. Each can be found from its season on. They are sorted by season, rarity and
  // value, the best first.
  struct GuildBoostInfo {
    int32_t boostId = 0;
    int32_t season = 0;
    int32_t value = 0; // how far the guild has raised it
  };
  using GuildBoosts = std::vector<GuildBoostInfo>;
  GuildBoosts allBoostRewardList;
  GuildBoosts currentBoostRewardList;                        // of the seasons that have begun
  GuildBoosts normalBoostRewardList, rareBoostRewardList;    // of these
  std::map<int32_t, GuildBoosts> seasonRareBoostRewardTable; // by season, also those to come
  std::optional<GuildBoostInfo> GetGuildBoost(int32_t boostId) const;
  int32_t GetGuildBoostMax(int32_t boostId) const; // how far the event lets it rise; 0 for an unknown one

  // What the player has scored in that event for their present guild, and how much of it counts.
  static int64_t GetPersonalGuildScorePoint(int32_t eventTopId);
  static int64_t GetPersonalGuildScorePointMax();

  // Rankings by the damage done to endless floods: of players, of guilds, and of the members of the player's own guild.
  // Each season has its own; those of guilds also exist over all seasons.

  enum class EventFloodCoopRankingType : int32_t { Default, Guild, GuildMember };
  using Ranking = std::shared_ptr<const proto::RankingInfo>;
  struct Rankings {
    std::map<int32_t, Ranking> rankingDataTable; // by season; null while it is asked for, and where there is none
    std::optional<Ranking> rankingTotalData;     // the same over all seasons
    // By season: up to which places, in per cent, there are rewards; in rising order.
    std::map<int32_t, std::vector<int32_t>> rankingPerTable;
    // Of the player or their guild, and the same in per cent; -1 for none.
    int32_t currentSeasonRank = -1, currentSeasonRankPer = -1;
  };
  const Rankings& GetRankings(EventFloodCoopRankingType ranking_type) const;
  // Whether that ranking is held or asked for; `ranking_info` is null while it is asked for, and where there is none.
  bool GetRankingInfo(EventFloodCoopRankingType ranking_type, int32_t season, bool isCheckTotal,
                      Ranking& ranking_info) const;
  // Asks for it. What is refused counts as not held.
  void SendGetRanking(EventFloodCoopRankingType ranking_type, int32_t season, bool isCheckTotal, const Done& cb_success,
                      const Refused& cb_warning);
  void ClearRankingData(); // forgets all of them, but not the player's places
  // What the player has reached, as the rankings of guilds tell it; -1 until they do.
  std::map<int32_t, int64_t> userSeasonHighScores;
  int64_t userTotalHighScore = -1;

  static bool IsSetGuildRankingEvent(); // the event ranks guilds, too
  // In words: up to which place in per cent there are the rewards that this place gives.
  std::string GetDamageRankingRankPerText(EventFloodCoopRankingType ranking_type, int32_t season, int32_t rank_per,
                                          bool isCheckTotal) const;
  bool IsDamageRankingRankPerIn(EventFloodCoopRankingType ranking_type, int32_t season, int32_t rank_per,
                                bool isCheckTotal) const; // there are any

  COMPONENT(EventFloodCoopManager, ComponentSingleton<EventFloodCoopManager>)

 private:
  void UpdateGuildBoostRewards();
  void TakeOver(const RewardList& list);
  void ClearRankings();
  void TakeOverRankings();
  void TakeOver(const Ranking& ranking, int32_t season, Rankings& rankings) const;
  struct Bracket {
    int32_t before = 0; // where the one above it ends; 0 for the first one
    int32_t last = 0;
  };
  std::optional<Bracket> FindBracket(EventFloodCoopRankingType ranking_type, int32_t season, int32_t rank_per,
                                     bool isCheckTotal) const;

  Rankings rankings_[3];
};

inline EventFloodCoopManager& Floods() {
  return *EventFloodCoopManager::instance();
}
