/*
 * Checks which rows the guild's damage log shows for lists of deeds. Shown has the log read the
 * lists for a given day and the player's own id, then writes the resulting rows as text. The limit
 * on rows comes from OutGameSettings, so a test changes it there before it reads again.
 */
#include <gmock/gmock.h>

#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "game/guild/GuildDamageLog.h"
#include "records/data/GuildBattles.h"
#include "settings/OutGameSettings.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

namespace {

enum Event : int8_t { Blow = 1, Start, Fall };

struct GuildDamageLogTest : PlayerDataTest {
  static constexpr int32_t now = 1'700'000'000, own = 9, boss = 7;

  GuildDamageLogTest() { SvTime::Setup(now); }

  // Somebody's deed, so many minutes ago.
  static proto::GuildBattleDamageLog Log(int32_t user, Event type, int32_t minutes, uint32_t damage = 100) {
    proto::GuildBattleDamageLog log;
    log.userid = user;
    log.type = type;
    log.damage = damage;
    log.time = now - minutes * 60;
    return log;
  }

  // "5: 2x" is the header of day 5 and a deed of user 2.
  std::string Shown(const std::vector<proto::GuildBattleDamageLogList>& lists, int32_t today) {
    log.Read(lists, today, own);
    std::string rows;
    for (const auto& row : log.damageViewList) {
      using enum GuildDamageLog::DamageLogType;
      if (row.type == Date) rows += std::to_string(row.day) + ": ";
      if (row.type == NoBattle) rows += "- ";
      // The row's type picks the letter: c for a start, x for a blow, X for a fall. A further type
      // needs a letter of its own here.
      if (row.log) rows += std::to_string(row.log->userid) + "?cxX"[int(row.type)] + " ";
    }
    return rows;
  }

  OutGameSettings& outGame = engine::SceneObject::Create("Settings").Add<OutGameSettings>();
  TableMaker<StringContainer> strings{"string", "group,key,text\nguild_time,1,{0}\nguild_time,3,{0}\n"};
  GuildDamageLog log;
};

} // namespace

TEST_F(GuildDamageLogTest, NamesTheDaysWithoutABattle) {
  const proto::GuildBattleDamageLogList fifth{{boss}, 1, 5, {Log(1, Blow, 5), Log(2, Blow, 9)}};
  const proto::GuildBattleDamageLogList second{{boss}, 1, 2, {Log(3, Blow, 5000)}};
  // The newest day comes first, whatever the order of the lists. Today has no header, and past
  // days without a list get a header and a dash, down to day 1.
  EXPECT_EQ(Shown({second, fifth}, 5), "1x 2x 4: - 3: - 2: 3x 1: - ");
  EXPECT_EQ(Shown({second}, 4), "3: - 2: 3x 1: - ");
  EXPECT_EQ(Shown({{{boss}, 1, 2, {Log(1, Blow, 5, 0)}}}, 2), "") << "nobody has hit anything";
  EXPECT_EQ(Shown({{{}, 1, 2, {Log(1, Blow, 5)}}}, 2), "") << "no boss";
  outGame.guildSettings.damageLogMax = 2;
  // Two rows fill the limit, so the older days are left out, headers and all.
  EXPECT_EQ(Shown({second, fifth}, 5), "1x 2x ");
}

TEST_F(GuildDamageLogTest, TellsWhoHasJustBegun) {
  const auto list = [](int32_t level, std::vector<proto::GuildBattleDamageLog> logs) {
    return proto::GuildBattleDamageLogList{{boss}, level, 1, std::move(logs)};
  };
  // Left out are the player's own start, one that is 30 minutes old, and that of user 3, who has
  // struck since.
  EXPECT_EQ(
      Shown({list(3, {Log(1, Start, 2), Log(own, Start, 2), Log(2, Start, 30), Log(3, Start, 4), Log(3, Blow, 3)})}, 1),
      "1c 3x ");
  EXPECT_TRUE(log.IsFought(boss, 3));
  EXPECT_FALSE(log.IsFought(boss, 4));
  // User 4's blow gives way to the fall at the same time, and user 5's start to the fall of that
  // boss. User 6 has begun at level 4, which still stands.
  EXPECT_EQ(Shown({list(3, {Log(4, Fall, 5), Log(4, Blow, 5), Log(5, Start, 1)}), list(4, {Log(6, Start, 1)})}, 1),
            "6c 4X ")
      << "the boss of level 3 has fallen";
}
