#include <gmock/gmock.h>

#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/session/GameManager.h"
#include "pages/guild/GuildInstantMemberList.h"
#include "pages/guild/GuildLevels.h"
#include "pages/guild/GuildNickNameList.h"
#include "pages/guild/GuildPosts.h"
#include "pages/guild/GuildSetting.h"
#include "pages/guild/GuildStarts.h"
#include "pages/guild/GuildTitlePages.h"
#include "records/data/Guilds.h"
#include "records/player/Battles.h"
#include "tests/pages/guild/GuildHallTest.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/ButtonEx.h"

namespace {

// The leader of guild 9 hasn't been there for weeks: whoever joins it can take over, with people in it.
struct GuildPostsTest : GuildHallTest {
  static constexpr int64_t lostLeader = 9;
  static constexpr int64_t asksFirst = 4;

  void Yes() { Tap("btn_Button1"); }
  void BackToHall() { BackTo("GuildTop"); }
  template <class T>
  T& FromSettings(const char* way) {
    TapFor("ToSetting");
    TapFor(way);
    return On<T>();
  }
  // Of the first row.
  void Choose(const char* event) { TapFor(event, 0); }
  // From the settings, as players do: the hall itself may be asking for the talk of a guild that isn't theirs any more.
  void Leave() {
    TapFor("ToSetting");
    Guilds().SendLeaveGuild(&OpenGuildTopAnew, {});
    Settle();
  }
  void JoinForAnEvent() {
    Guilds().GetInstantGuildJoin({}, {});
    Settle();
    ASSERT_FALSE(Guilds().instantGuildJoinList.empty());
    Guilds().SendJoinInstantGuild(Guilds().instantGuildJoinList[0], &OpenGuildTopAnew, {});
    Settle();
    On<GuildTop>().PostEvent("UpdateGuild");
    Settle();
    ASSERT_TRUE(Guilds().IsInstantMode());
  }
};

TEST_F(GuildPostsTest, WhoTakesOverChoosesHisPeople) {
  Enter();
  Leave();
  Guilds().SendJoinRequestGuild(lostLeader, &OpenGuildTopAnew, {});
  Settle();
  On<GuildTop>().PostEvent("UpdateGuild");
  Settle();
  Dismiss("SystemMessage"); // the news of that guild come first
  ASSERT_EQ(Front(), "SystemYesNo") << "do they want to lead?";
  Picture("lost");
  Yes();
  ASSERT_EQ(Front(), "GuildSetting");
  Tap("btn_ForceLeaderChangeButton");
  Yes();
  BackToHall();
  ASSERT_EQ(Guilds().guildPost(), GuildPostType::Leader);

  // Somebody helps to lead, and no longer does.
  FromSettings<GuildSubLeaderChange>("ToSubLeaderChange");
  Choose("Add");
  ASSERT_EQ(Front(), "GuildSubLeaderSelect");
  Picture("select");
  const size_t helpers = Guilds().subLeaders.size();
  Choose("Change");
  EXPECT_EQ(Front(), "GuildSubLeaderChange");
  EXPECT_EQ(Guilds().subLeaders.size(), helpers + 1);
  Picture("helpers");
  Choose("Change");
  Choose("Remove");
  EXPECT_EQ(Guilds().subLeaders.size(), helpers);

  // Who leaves meanwhile stands in nobody's way, and on neither page.
  const auto leaves = [](const GuildManager::List<proto::GuildMemberInfo>& members) {
    Guilds().SendGuildMemberExile(members.at(0)->guild_user.battle_user.buser.userid, {}, {});
  };
  Choose("Add");
  Choose("Change");
  Choose("Change");
  leaves(Guilds().generalMembers);
  TapFor("Change", 1); // them, in place of the former one
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  Picture("gone");
  GoBack();
  Choose("Add"); // the former one is none any more
  Choose("Change");
  Choose("Change");
  leaves(Guilds().subLeaders);
  TapFor("Change", 1);
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  Choose("Change");
  EXPECT_EQ(Front(), "GuildSubLeaderChange");
  BackToHall();

  const size_t members = Guilds().guildMembers.size();
  FromSettings<GuildMemberKick>("ToKick");
  Refuse("GuildMemberExile");
  Choose("Kick");
  Yes();
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  EXPECT_EQ(Guilds().guildMembers.size(), members);
  const auto second = Guilds().guildMembers.at(1)->guild_user.battle_user.name;
  Tap("updateButtons", 1);
  Picture("kick");
  Yes();
  EXPECT_EQ(Guilds().guildMembers.size(), members - 1);
  for (const auto& member : Guilds().guildMembers) EXPECT_NE(member->guild_user.battle_user.name, second);
  BackToHall();

  // The guild shows another of its titles.
  auto& titles = FromSettings<GuildNickNameList>("ToCheckGuildNickNameList");
  ASSERT_GT(titles.guildTitles().size(), 1u);
  TapFor("ToDetail", titles.guildTitles()[0].guild_titleid);
  EXPECT_THAT(Front(), testing::HasSubstr("TitleDetail"));
  Picture("title");
  GoBack();
  constexpr int32_t amongHundred = 50006301;
  titles.PostEvent("ToDetail", amongHundred);
  Settle();
  EXPECT_EQ(On<GuildTitleDetail>().cmp_NextDetail.txt_Detail->GetText(), "「灯火奪還戦」で10位までに入った証。");
  GoBack();
  const int32_t before = Guilds().myGuildInfo()->guild_title.guild_titleid;
  const auto other =
      std::ranges::find_if(titles.guildTitles(), [before](const auto& title) { return title.guild_titleid != before; });
  const int32_t chosen = other->guild_titleid;
  TapFor("GuildTitle", chosen);
  ASSERT_EQ(Front(), "GuildTitleChange");
  Picture("title_change");
  Yes();
  GoBack();
  ASSERT_EQ(Front(), "GuildSetting");
  TapFor("[YES]");
  BackToHall();
  EXPECT_EQ(Guilds().myGuildInfo()->guild_title.guild_titleid, chosen);

  FromSettings<GuildLeaderChange>("ToLeaderChange");
  Choose("Change");
  Yes();
  BackToHall();
  EXPECT_EQ(Guilds().guildPost(), GuildPostType::General) << "they have handed it on";
}

TEST_F(GuildPostsTest, TheGuildHasRisen) {
  Enter();
  const PageEvent::Var ev = PageEvent::Make();
  ev->id = 4; // its level before
  const auto& page = Open<GuildLevelUp>(ev.obj());
  EXPECT_EQ(Front(), "GuildLevelUp");
  const int32_t level = Guilds().myGuildInfo()->rank;
  EXPECT_EQ(page.txt_BeforeLevel->GetText(), "4");
  EXPECT_EQ(page.txt_AfterLevel->GetText(), std::to_string(level));
  EXPECT_EQ(int32_t(page.lst_RewardList->elements.size()), level - 4) << "what each new one brings";
  Picture("risen");
  BackToHall();
}

// An instant guild has room for who has no guild, as long as its event is played.
TEST_F(GuildPostsTest, WhoJoinsForAnEventSeesItsHall) {
  Enter();
  Leave();
  On<GuildTop>().PostEvent("UpdateGuild");
  Settle();
  EXPECT_FALSE(On<GuildTop>().go_Main->IsActive()) << "the search";
  Guilds().SendJoinRequestGuild(asksFirst, {}, {}); // it thinks about it for a while
  JoinForAnEvent();
  EXPECT_TRUE(On<GuildTop>().go_Main->IsActive());
  Picture("instant");
  TapFor("ToMember");
  EXPECT_EQ(Front(), "GuildInstantMemberList");
  Picture("instant_members");
  BackToHall();
  EXPECT_TRUE(On<GuildTop>().go_OfferBadge->IsActive()) << "guilds that stay ask them all the same";
  TapFor("ToScout");
  EXPECT_EQ(Front(), "GuildScoutList");
  BackToHall();

  // Let in meanwhile they are in both, and introduce one of those whom they have met to their own guild.
  PassMinutes(10);
  On<GuildTop>().PostEvent("UpdateGuild");
  Settle();
  BackToHall();
  ASSERT_TRUE(Guilds().isGuildJoined());
  EXPECT_FALSE(Guilds().IsInstantMode()) << "their own guild comes first";
  Picture("both");
  TapFor("ChangeGuildMode");
  TapFor("ToMember");
  ASSERT_EQ(Front(), "GuildInstantMemberList");
  Picture("instant_scout");
  Requests();
  Tap("updateButtons");
  EXPECT_THAT(Requests(), testing::HasSubstr("RequestInviteGuild"));
  EXPECT_EQ(Front(), "SystemMessage");
  Picture("introduced");
  GoBack();
  EXPECT_TRUE(Guilds().scoutUpdateFlag) << "it was another one";
  Tap("updateButtons"); // the next one: the first can't be asked twice
  EXPECT_THAT(Requests(), testing::HasSubstr("RequestInviteGuild"));
  GoBack();
  BackToHall();
}

TEST_F(GuildPostsTest, TheHallOfAnEventClosesWithIt) {
  const engine::Hold stays = GameManager::KeepFromHome(); // though days have passed
  PassMinutes(169 * 60);                                  // its last evening
  Enter();
  Leave();
  JoinForAnEvent();
  ASSERT_TRUE(On<GuildTop>().go_Main->IsActive());
  PassMinutes(2 * 60);
  WaitUntil([this] { return !On<GuildTop>().go_Main->IsActive(); });
  EXPECT_FALSE(Guilds().IsInstantMode());
}

} // namespace

// The server tells of a new post with any reply.
TEST_F(GuildPostsTest, PagesFollowThePostThatOthersGiveOrTake) {
  Enter();
  Guilds().SendLeaveGuild({}, {});
  Settle();
  Guilds().SendJoinRequestGuild(lostLeader, &OpenGuildTopAnew, {});
  Settle();
  BackToHall();
  const auto canRecruit = [this] { return On<GuildTop>().btn_RecruitButton->Object().IsActive(); };
  ASSERT_FALSE(canRecruit());
  Guilds().SendForceLeaderChange({}, {});
  WaitUntil(canRecruit);

  TapFor("ToSetting");
  const GuildSetting& page = On<GuildSetting>();
  EXPECT_TRUE(page.go_LeaderOption->IsActive());
  constexpr int32_t helper = -92;
  Guilds().SendGuildChangeLeader(helper, {}, {});
  Settle();
  EXPECT_FALSE(page.go_LeaderOption->IsActive());
}
