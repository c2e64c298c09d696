#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace proto {
struct GuildBattleDamageLog;
struct GuildBattleDamageLogList;
} // namespace proto

// What the members have done in the guild's battle, the latest first, as its pages list it: a header begins each day
// but today's, and says so when nobody fought. Who has just begun to fight is shown until they are heard of again.
class GuildDamageLog {
 public:
  enum class DamageLogType : int32_t { Date, Challenge, Damage, Defeat, NoBattle };
  struct DamageLogData {
    DamageLogType type{};
    int32_t enemy_cardid = 0;
    int32_t enemy_level = 0;
    int32_t day = 0;
    std::shared_ptr<const proto::GuildBattleDamageLog> log; // null for Date and NoBattle
    std::string time;                                       // "3 minutes ago"
  };
  using Rows = std::vector<DamageLogData>;

  Rows damageViewList;  // with the headers
  Rows damageTopList;   // without
  Rows battleStartList; // those of them who have just begun

  // The server's lists, by boss. The player's own beginnings aren't told.
  void Read(const std::vector<proto::GuildBattleDamageLogList>& lists, int32_t today, int32_t userid);
  // Somebody fights that boss at this moment.
  bool IsFought(int32_t enemy_cardid, int32_t enemy_level) const;

 private:
  struct Walk;

  Rows Convert(const std::vector<proto::GuildBattleDamageLogList>& lists, int32_t today);
  void BeginDay(Walk& walk, int32_t day, int32_t today);
  void EndDays(const Walk& walk);
  bool IsShown(const Walk& walk, const DamageLogData& row, int32_t userid) const;
  void AddQuietDays(int32_t from, int32_t to);
  void EndDay();

  std::map<int32_t, int32_t> defeated_; // the highest level today, by boss
};
