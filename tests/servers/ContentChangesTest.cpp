// The game's tables have changed since the player was here. Records that a test takes away belong to rows that have
// come since then, those with an id that no table has to rows that are gone.
#include "data/tables/TutorialTables.h"
#include "records/methods/Account.h"
#include "records/methods/Shops.h"
#include "records/player/Story.h"
#include "servers/rules/Draws.h"
#include "servers/rules/Gachas.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Missions.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using enum RewardType;
using testing::ElementsAre;

namespace {

struct ContentChangesTest : ServerRulesTest {
  static constexpr int32_t formerId = 999999; // no table has it
};

} // namespace

TEST_F(ContentChangesTest, WhoHasClearedAStoryGetsWhatFollowsItByNow) {
  // Each case names a story that was cleared and the one that must appear because of it. The last
  // one appears closed, since clearing the story before it isn't enough to open it.
  constexpr struct {
    const char* what;
    int32_t cleared, added;
    StoryState state = StoryState::Open;
  } cases[] = {
      {"stage", 100010102, 100010103},
      {"chapter", 100010205, 100010301},
      {"chapter by night", 100010205, 100010281},
      {"quest to grow in", 100010106, 321040001},
      {"floor of the tower", 1000010104, 1000010105},
      {"story for who knows somebody better", 500010101, 500010102, StoryState::Close},
  };
  for (const auto& one : cases) {
    // Everything is put down as cleared, with its reward taken, before time goes on once. What
    // follows must therefore come from looking through old records, not from the moment of
    // clearing.
    turn.Put(proto::UserStoryInfo{.storyid = one.cleared, .state = StoryState::OnceRewardReceived, .rewards = {}});
  }
  GoOn(1);
  for (const auto& one : cases) {
    const auto story = turn.Find<proto::UserStoryInfo>(one.added);
    ASSERT_TRUE(story) << one.what;
    EXPECT_EQ(story->state, one.state) << one.what;
  }
}

TEST_F(ContentChangesTest, MissionsThatAreNoMoreEndWithTheDay) {
  // The first two ids have no row any more, the third still has one. The different sums, 77 and
  // 78, tell which of the missions has paid.
  constexpr int32_t earned = 100000098, begun = 100000099, daily = 100000002;
  turn.Put(proto::UserMissionInfo{.missionid = earned, .state = MissionState::Clear, .rewards = {{Money, 0, 77}}});
  turn.Put(proto::UserMissionInfo{.missionid = begun, .state = MissionState::Open});
  auto mission = Mission(daily);
  mission.state = MissionState::Clear;
  // A reward that no longer exists stands before one that does. It must be left out without
  // holding back the money after it.
  mission.rewards = {{Rune, formerId, 1}, {Money, 0, 78}};
  turn.Put(mission);
  GoOn(1);
  EXPECT_FALSE(turn.Find<proto::UserMissionInfo>(earned));
  EXPECT_FALSE(turn.Find<proto::UserMissionInfo>(begun));
  EXPECT_EQ(Mission(daily).state, MissionState::Open);
  EXPECT_TRUE(HasEarned(Money, 77));
  EXPECT_TRUE(HasEarned(Money, 78));
  EXPECT_FALSE(HasEarned(Rune, 1));
}

TEST_F(ContentChangesTest, MissionsThatLastCountWhatWasDoneBeforeThem) {
  constexpr int32_t win30 = 400000101, win100 = 400000102, win200 = 400000103;
  // The 120 wins come before the missions are taken away or changed, so their numbers can only be
  // filled in from the record.
  Count(turn, RecordCountType::PveWin, 0, 120);
  turn.Remove<proto::UserMissionInfo>(win30);
  // Put without a number of its own: it has to take over the 120, which is too few for 200 and
  // leaves it unfinished.
  turn.Put(proto::UserMissionInfo{.missionid = win200, .state = MissionState::Open, .num_max = 200});
  auto harder = Mission(win100);
  // Kept as text before the record is changed, to compare with what the table gives back later.
  const auto rewards = engine::ToJson(harder.rewards);
  harder.state = MissionState::Open;
  // The record asks for 150, so 120 wouldn't do. The mission can only be cleared if both the goal
  // and the rewards are taken from the table again.
  harder.num_max = 150;
  harder.num = 120;
  harder.rewards = {{Money, 0, 1}};
  turn.Put(harder);
  GoOn(1);
  EXPECT_EQ(Mission(win30).state, MissionState::Clear);
  EXPECT_EQ(Mission(win200).num, 120);
  EXPECT_EQ(Mission(win100).state, MissionState::Clear) << "it asks for less";
  EXPECT_EQ(engine::ToJson(Mission(win100).rewards), rewards);
}

TEST_F(ContentChangesTest, PresentsThatAreNoMoreKeepNobodyFromTheOthers) {
  // These have an id that no table knows. They must be neither counted nor listed, while the money
  // sent after them is.
  for (const RewardType type : {Rune, BattleCard, AssistCard}) SendPresent(turn, {type, formerId, 1}, {});
  SendPresent(turn, {Money, 0, 50}, {});
  const int64_t money = Held(turn, Money, 0);
  EXPECT_EQ(turn.Find<proto::UserPresentBoxCountCacheInfo>()->count, 1);
  EXPECT_EQ(Get(proto::GetPresentListSendData()).presents.size(), 1u);
  proto::GetPresentSendData all;
  // Asks for whatever the player's record holds, not for what the list shows. The money was sent
  // last, so its id is the only one that may come back as received.
  for (const proto::PresentInfo& present : turn.player->presents) all.presentids.push_back(present.presentid);
  EXPECT_THAT(Get(all).received_presentids, ElementsAre(all.presentids.back()));
  EXPECT_EQ(Held(turn, Money, 0), money + 50);

  // Rewards given directly follow the same rule: the unknown ones are passed over, and the second
  // 50 makes 100 in all.
  Grant<cache::RewardSimple>(turn, {{Rune, formerId, 1}, {BattleCard, formerId, 1}, {Money, 0, 50}});
  EXPECT_EQ(Held(turn, Money, 0), money + 100);
}

TEST_F(ContentChangesTest, MedalsOfAGachaThatIsNoMoreBecomeCoins) {
  // Each medal becomes 100 coins, so 30 medals give 3000. They come as a present, and the second
  // call must not send it again.
  ProgressOf(turn, formerId).medals = 30;
  TakeMedalResets(turn);
  ASSERT_EQ(turn.player->presents.size(), 1u);
  EXPECT_EQ(turn.player->presents[0].reward.type, Money);
  EXPECT_EQ(turn.player->presents[0].reward.num, 3000);
  TakeMedalResets(turn);
  EXPECT_EQ(turn.player->presents.size(), 1u);
}

TEST_F(ContentChangesTest, ABoxThatHoldsLessByNowStillGivesTheRest) {
  constexpr int32_t box = 6;
  // More is said to be drawn from the second group than it holds by now. What remains there
  // mustn't fall below nothing, or its rate would be negative.
  const std::vector<int32_t> gone{0, 1000};
  int64_t all = 0;
  int32_t left = 0;
  for (const auto& group : DrawOfThings(turn, box, gone).odds) {
    EXPECT_GE(group.gacha_rarity.rate, 0);
    all += group.gacha_rarity.rate;
    left += group.lineups.at(0).box_remain_num;
  }
  // The rates of all groups together make 10,000,000. The 10 allows for rounding in each group.
  EXPECT_NEAR(double(all), 1e7, 10);
  EXPECT_GT(left, 0);
  EXPECT_EQ(BoxOf(turn, box, gone).left, left);
}

TEST_F(ContentChangesTest, NewGuildsAndNewPeopleAppearInAWorldThatIsThere) {
  constexpr int32_t added = 6, joined = 1, ended = 7, person = -1, gone = -2;
  // Follows the pointer without asking, so the guild has to exist. That is why its size is taken
  // before the removal and again only after it was found.
  const auto sizeOf = [this](int32_t guildid) { return FindGuild(turn, guildid)->members.size(); };
  const size_t members = sizeOf(added);
  // Erasing straight from the records makes it look as if the guild and the person had never been
  // there. Leave, in contrast, is a real departure, and LiveOn has to tell the two apart.
  std::erase_if(AllGuilds(turn), [](const Guild& guild) { return guild.info.guildid == added; });
  std::erase_if(FindGuild(turn, joined)->members, [](const GuildMember& member) { return member.userid == person; });
  Leave(turn, *FindGuild(turn, joined), gone, turn.Now(), GuildChatSystemInfoType::Leave);
  // The size is asked only once, and the guild is looked up anew in each round. The list shrinks
  // with every departure, so its first member is always the next to go.
  for (size_t left = sizeOf(ended); left > 0; left--) {
    Guild& guild = *FindGuild(turn, ended);
    Leave(turn, guild, guild.members[0].userid, turn.Now(), GuildChatSystemInfoType::Leave);
  }
  LiveOn(turn);
  ASSERT_TRUE(FindGuild(turn, added));
  EXPECT_EQ(sizeOf(added), members);
  // The erased person is back in the very guild whose list had lost them.
  EXPECT_EQ(GuildOf(turn, person), FindGuild(turn, joined));
  EXPECT_FALSE(GuildOf(turn, gone)) << "who has left doesn't come back by this";
  EXPECT_FALSE(FindGuild(turn, ended)) << "nor does a guild that has ended";
}

TEST_F(ContentChangesTest, WhoStoppedAtAStepThatIsNoMoreGoesOnBeforeIt) {
  const auto steps = turn.Table<TutorialFlowContainer>().Get(int32_t(TutorialType::Prologue));
  // This step's id is greater than those in the table, so the nearest step before it is the last
  // one, and that is where connecting must put the player.
  turn.Put(proto::UserTutorialInfo{.play_tutorial_type = TutorialType::Prologue, .play_tutorial_idx = formerId});
  Get(proto::ConnectSendData());
  EXPECT_EQ(turn.Find<proto::UserTutorialInfo>()->play_tutorial_idx, steps->container.items.back().key);
}
