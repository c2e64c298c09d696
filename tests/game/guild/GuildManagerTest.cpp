/*
 * Checks the guild manager against a network that the test answers by hand. A call puts a request
 * into a queue, Answer replies to the one in front, and the outcome comes back through callbacks
 * that write into events. As a request waits until it is answered, a test can change the guild,
 * the settings or the caller in the meantime. The player starts as a member of guild 4.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/files/Preferences.h"
#include "game/guild/GuildManager.h"
#include "game/home/UserManager.h"
#include "game/session/GameManager.h"
#include "records/SvErr.h"
#include "records/methods/GuildChat.h"
#include "records/methods/Guilds.h"
#include "settings/OutGameSettings.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct GuildManagerTest : PlayerDataTest {
  GuildManagerTest() {
    SvTime::Setup(1'700'000'000);
    // The preferences are cleared before the invite id is stored, or it would be lost. Chat lines
    // with this id count as the player's own.
    engine::Preferences::Current().DeleteAll();
    PlayerPrefsWrapper::SetInviteID(std::to_string(own));
    Login();
    Receive(R"("user":[{"modify":[{"userid":1000001}]}],"user_guild":[{"modify":[{"cache_guildid":4}]}])");
  }

  GuildManager::Done Note(const std::string& what) {
    return {network, [this, what] { events.push_back(what); }};
  }
  Refused NoteWarning() {
    return {network, [this](int64_t code, const std::string&) { events.push_back(std::to_string(code)); }};
  }

  // The kinds of rows, and what they say.
  std::string Rows() const {
    std::string rows;
    for (const ChatData& row : guilds.chatList()) {
      // The kind of row picks the letter: t and o are lines of others and of the player, x and d
      // the same once deleted, D is a date, and L the border before unread lines.
      rows += "otsTLSDdx"[int(row.modelType)] + (row.info->msg.empty() ? "" : row.info->msg[0].text) + " ";
    }
    return rows;
  }
  static std::string Line(int id, int64_t time, const std::string& text, int user) {
    return R"({"chatid":)" + std::to_string(id) + R"(,"time":)" + std::to_string(time) + R"(,"msg":[{"text":")" + text +
           R"(","text_type":1}],"user":[{"user_inviteid":)" + std::to_string(user) + "}]}";
  }
  void AnswerChat(const std::string& lines, int last) {
    Answer("", R"({"chat_list":[)" + lines + R"(],"next_since_chatid":)" + std::to_string(last) + "}");
  }

  static constexpr int32_t own = 1000001;
  static constexpr int64_t day = 86400, noon = 1'699'963'200;
  UserManager& user = engine::SceneObject::Create("User").Add<UserManager>();
  OutGameSettings& outGame = engine::SceneObject::Create("OutGame").Add<OutGameSettings>();
  GameManager& game = engine::SceneObject::Create("Game").Add<GameManager>();
  GuildManager& guilds = engine::SceneObject::Create("Guilds").Add<GuildManager>();
  // Date rows use the format yy, so different days of 2023 all read D23, and their place tells
  // them apart.
  TableMaker<StringContainer> strings{"string", "group,key,text\nguild_time,12,yy\n"};
  std::vector<std::string> events;
};

} // namespace

TEST_F(GuildManagerTest, TriesAgainWhileTheGuildIsLocked) {
  outGame.guildSettings.contenLockWarnResendCount = 3;
  bool isHeld = true;
  // The callback owns held, so isHeld turns false once the last copy of the callback is dropped,
  // even if it was not run.
  guilds.SendLeaveGuild({network, [held = engine::Hold([&isHeld] { isHeld = false; })] {}}, NoteWarning());
  // The limit of 3 includes the first request: two more follow, and the third refusal ends it
  // without running either callback.
  for (int sent = 1; sent <= 3; sent++) {
    EXPECT_TRUE(isHeld);
    Answer(Warning(int(SvErr::GuildNotLockWarn)));
  }
  EXPECT_TRUE(requests.empty());
  EXPECT_THAT(events, IsEmpty());
  EXPECT_FALSE(isHeld) << "whoever waits is free again";

  guilds.SendLeaveGuild(Note("left"), NoteWarning());
  // A warning of another kind isn't tried again but goes straight to the caller.
  Answer(Warning(-5));
  EXPECT_THAT(events, ElementsAre("-5"));
}

TEST_F(GuildManagerTest, NobodyIsLedHomeBeforeTheResultWasPlayed) {
  guilds.SendGetGuildParam({network, [this](const auto&) { events.push_back("taken"); }}, NoteWarning());
  // The flag is set while an answer is awaited. It is held back until then, and further on while
  // the risen rank waits to be played; EndResult lets it through.
  game.SetHomeReturnFlag(IsHomeReturnType::DateChange);
  EXPECT_FALSE(game.IsHomeReturn());
  Answer("", R"({"my_guild":[{"my_stamina_trade":[{"trade_rank":2,"old_trade_rank":[1]}]}]})");
  EXPECT_THAT(events, ElementsAre("taken"));
  EXPECT_TRUE(guilds.isPlayeResult());
  EXPECT_FALSE(game.IsHomeReturn());
  guilds.EndResult();
  EXPECT_TRUE(game.IsHomeReturn());

  {
    // The callback belongs to hall, which dies at the end of this block, before the answer. Nobody
    // is left to play the result, so it must not hold back the way home.
    const engine::Tracked hall;
    guilds.RefreshGuildParam({&hall, [](const auto&) {}});
  }
  Answer("", R"({"my_guild":[{"my_stamina_trade":[{"trade_rank":3,"old_trade_rank":[2]}]}]})");
  EXPECT_TRUE(game.IsHomeReturn()) << "they have left before the answer came";

  // As long as a popup keeps them here, they are answered.
  guilds.SendLeaveGuild(Note("left"), {});
  Answer("");
  EXPECT_EQ(events.back(), "left");
}

// Whoever asks first: the hall tells the player.
TEST_F(GuildManagerTest, KeepsForTheHallWhatIsToldOnce) {
  // The text in machine goes into an object after its first field, so it begins with a comma. No
  // callback is given, so the replies reach no hall yet.
  const auto fetch = [this](const std::string& machine, const std::string& popup) {
    guilds.SendGetGuildParam({}, {});
    Answer("", R"({"my_guild":[{"on_leader_change_button":[1],"on_leader_change_popup":[)" + popup +
                   R"(],"my_stamina_trade":[{"trade_rank":2)" + machine + "}]}]}");
  };
  fetch(R"(,"old_trade_rank":[1])", "{}");
  // This reply tells of no old rank and no popup, and must not wipe out what the first one told.
  fetch("", "");
  EXPECT_THAT(guilds.myStaminaTrade->old_trade_rank, ElementsAre(1));
  EXPECT_TRUE(guilds.TakeLeaderChange());
  guilds.ForgetOldTradeRank();
  fetch("", "");
  EXPECT_THAT(guilds.myStaminaTrade->old_trade_rank, IsEmpty());
  EXPECT_FALSE(guilds.TakeLeaderChange());

  guilds.oldRank = 3;
  guilds.SendGetGuildParam({}, {});
  // A reply without my_guild clears the rank that the next one would be compared with.
  Answer("", "{}");
  EXPECT_EQ(guilds.oldRank, 0) << "the next guild has not risen";
}

TEST_F(GuildManagerTest, MembersStandInTheOrderOfTheirVisits) {
  guilds.SendGetMemberGuild(Note("members"), {});
  const auto member = [](int id, int time, int order, int post) {
    return R"({"guild_user":{"battle_user":{"buser":{"userid":)" + std::to_string(id) + R"(}},"last_home_time":)" +
           std::to_string(time) + R"(},"post_type":)" + std::to_string(post) + R"(,"join_order_idx":)" +
           std::to_string(order) + "}";
  };
  Answer("", R"({"guild_members":[)" + member(-1, 100, 5, 1) + "," + member(-2, 200, 7, 3) + "," +
                 member(-3, 200, 3, 2) + "," + member(own, 300, 9, 1) + "]}");
  const auto ids = [](const auto& members) {
    std::vector<int> found;
    for (const auto& one : members) found.push_back(one->guild_user.battle_user.buser.userid);
    return found;
  };
  // The latest visit comes first, and equal times go by join_order_idx: -3 with 3 stands before -2
  // with 7. The player is missing from the other two lists, and notLeaders also leaves out -3,
  // whose post_type is 2.
  EXPECT_THAT(ids(guilds.normalGuildMembersAll), ElementsAre(own, -3, -2, -1));
  EXPECT_THAT(ids(guilds.guildMembers), ElementsAre(-3, -2, -1));
  EXPECT_THAT(ids(guilds.notLeaders), ElementsAre(-2, -1));
  // The reverse order turns ties around as well, while guildMembers keeps the usual order.
  guilds.memberSortReverse = true;
  guilds.SortGuildMembersAll();
  EXPECT_THAT(ids(guilds.normalGuildMembersAll), ElementsAre(-1, -2, -3, own));
  EXPECT_THAT(ids(guilds.guildMembers), ElementsAre(-3, -2, -1));
}

TEST_F(GuildManagerTest, JoinsTheFirstInstantGuildThatLetsThePlayerIn) {
  log.Allow("PageManager: used, but there is none"); // it opens the event's page
  guilds.SetInstantGuildJoinInfo({{1}, {2}, {3}});
  guilds.StartTask(guilds.RequestInstantGuildJoinAndChangeEventPage());
  EXPECT_EQ(requests.front().json, R"({"instant_guild_typeid":1})");
  Answer(Warning(-5));
  // The task takes up the refusal in the next frame and then asks for the second guild.
  world.Frame();
  EXPECT_EQ(requests.front().json, R"({"instant_guild_typeid":2})");
  Answer("");
  // The list is emptied while the task still runs. It must end with type 2, the one it asked for,
  // and not go on to 3.
  guilds.SetInstantGuildJoinInfo({}); // home tells anew meanwhile
  Answer("", R"({"instant_guilds":[{"instant_guild_typeid":2}]})");
  world.Frame();
  EXPECT_TRUE(requests.empty());
  EXPECT_EQ(guilds.InstantGuildType(), 2);
}

TEST_F(GuildManagerTest, TheChatGoesOnWhereItWasLeft) {
  guilds.SendGuildGetChatList(Note("first"), {});
  EXPECT_EQ(requests.front().json, R"({"since_chatid":0})");
  AnswerChat(Line(1, noon, "a", 7) + "," + Line(2, noon + 60, "b", own), 2);
  EXPECT_EQ(Rows(), "D23 ta ob ");

  guilds.ClearChatData(); // the page was left
  guilds.SendGuildGetChatList({}, {});
  AnswerChat(Line(2, noon + 60, "b", own) + "," + Line(3, noon + day, "c", 7), 3);
  EXPECT_EQ(Rows(), "D23 ob L D23 tc ") << "c hasn't been read";

  // Two questions at once bring each line once.
  guilds.SendGuildGetChatList({}, {});
  guilds.SendGuildGetChatList({}, {});
  for (int i = 0; i < 2; i++) AnswerChat(Line(4, noon + day + 9, "d", 7), 4);
  EXPECT_EQ(Rows(), "D23 ob L D23 tc td ");

  // What was asked for one guild is no answer for the next.
  guilds.SendGuildGetChatList({}, {});
  Receive(R"("user_guild":[{"modify":[{"cache_guildid":5}]}])");
  guilds.SendGuildGetChatList({}, {});
  // This answers the request made for guild 4, so its line is thrown away. The request for guild 5
  // still waits and asks from 0, as the old guild's last id means nothing there.
  AnswerChat(Line(5, noon + day, "e", 7), 5);
  EXPECT_EQ(Rows(), "");
  EXPECT_EQ(requests.front().json, R"({"since_chatid":0})");

  // Who has left it asks no more.
  AnswerChat("", 0);
  Receive(R"("user_guild":[{"modify":[{"cache_guildid":0}]}])");
  // No request is sent without a guild, but the callback still runs, so the caller isn't left
  // waiting.
  guilds.SendGuildGetChatList(Note("left"), {});
  EXPECT_TRUE(requests.empty());
  EXPECT_EQ(events.back(), "left");
}

TEST_F(GuildManagerTest, DeletedLinesStayAsSuch) {
  guilds.SendGuildGetChatList({}, {});
  AnswerChat(Line(1, noon, "a", 7) + "," + Line(2, noon, "b", own), 2);
  for (const int id : {1, 2}) {
    guilds.SendGuildChatDelete(id, {}, {});
    Answer("");
  }
  EXPECT_EQ(Rows(), "D23 xa db ");
}

TEST_F(GuildManagerTest, RemembersTheLastStamps) {
  outGame.guildSettings.stampHistoryMax = 3;
  // The newest stands first and a repeated stamp moves up: 3 2 1 becomes 2 3 1, then 4 2 3, where
  // 1 drops out. No request is answered here, so sending is enough to record a stamp.
  for (const int id : {1, 2, 3, 2, 4}) guilds.SendSubmitStampGuildChat(id, {}, {});
  EXPECT_THAT(guilds.stampHistory, ElementsAre(4, 2, 3));
  guilds.stampHistory.clear(); // as after a start
  // Thanks must not be recorded: the list in memory is empty now, and storing 13 from it would
  // overwrite the saved one that is loaded next.
  guilds.SendSubmitStampGuildChat(13, {}, {}, GuildChatSubmitType::OfficeWorkThanks);
  guilds.LoadStampHistory();
  EXPECT_THAT(guilds.stampHistory, ElementsAre(4, 2, 3));
}
