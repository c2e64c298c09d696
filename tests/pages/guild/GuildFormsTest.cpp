/*
 * Drives the guild's forms and lists by taps and posted events, then compares the page in front
 * and the guild's data with what is expected. The tests start in the hall, send it an event that
 * opens a page, and usually return with BackToTop before the next one. Refuse is called before the
 * step that asks the server, so the same step can be tried twice: refused first, granted
 * afterwards. Tests that need a leader or a player without a guild first leave the grown player's
 * guild through its settings.
 */
#include <gmock/gmock.h>

#include "data/time/SvTime.h"
#include "game/guild/GuildInfoEx.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildTitle.h"
#include "pages/guild/GuildCreate.h"
#include "pages/guild/GuildFormElements.h"
#include "pages/guild/GuildInformation.h"
#include "pages/guild/GuildLevels.h"
#include "pages/guild/GuildMemberList.h"
#include "pages/guild/GuildOfficeWorkSupportList.h"
#include "pages/guild/GuildRecruit.h"
#include "pages/guild/GuildScoutList.h"
#include "pages/guild/GuildSetting.h"
#include "pages/guild/GuildStarts.h"
#include "pages/guild/GuildStatus.h"
#include "pages/guild/GuildStatusBattleHistory.h"
#include "pages/guild/GuildTop.h"
#include "pages/shops/OfficeWorkMoneyShortcut.h"
#include "records/data/Guilds.h"
#include "records/methods/GuildChat.h"
#include "records/player/Battles.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// The guild's forms and lists, from its hall. The grown player is one of the members; they can leave and found their
// own.
struct GuildFormsTest : PageTest {
  void BackToTop() { BackTo("GuildTop"); }
  // Ends with GuildTop in front, whatever the hall has opened over itself on arrival.
  void Enter() {
    HaveBeenHome();
    Open<GuildTop>();
    BackToTop();
  }
  // Takes the place of a tap on one of the hall's buttons. Settle comes last so that callers can
  // look at Front() at once.
  void Send(const char* event, int32_t id = 0) {
    On<GuildTop>().PostEvent(event, id);
    Settle();
  }
  // Answers the question in front with yes.
  void Yes() {
    Tap("btn_Button1");
    Settle();
  }
  // Needs a player who is in a guild. It ends in the hall, which then offers the search with its
  // guild list and btn_GuildCreate.
  void Leave() {
    Send("ToSetting");
    Tap("btn_LeaveButton");
    Yes();
    BackToTop();
  }
  // Needs the search, so Leave has to come before it. The same page hears [YES] twice: the first
  // leads to the confirmation, the second sends the request. The outcome isn't checked here, so it
  // serves for a refused attempt as well as for a granted one.
  void Found() {
    Tap("btn_GuildCreate");
    // The space belongs to the name: the stored one is later compared with it character for
    // character.
    On<GuildCreate>().cmp_Name->SetupInputFieldLabel("灯りの 下");
    On<GuildCreate>().PostEvent("[YES]");
    Settle();
    Picture("confirm");
    On<GuildCreate>().PostEvent("[YES]");
    Settle();
  }
};

} // namespace

TEST_F(GuildFormsTest, LeaveSearchAndFoundAGuild) {
  Enter();
  Leave();
  EXPECT_FALSE(Guilds().isGuildJoined());
  // No step here asks for guilds: the hall has filled the search on the way back.
  EXPECT_FALSE(Guilds().guildSearchInfos.empty());
  Picture("search");
  Tap("lst_GuildList/btn_Button"); // its middle, where labels lie over it
  EXPECT_EQ(Front(), "GuildStatus");
  Picture("found");
  BackToTop();

  Tap("btn_GuildCreate");
  EXPECT_EQ(Front(), "GuildCreate");
  Picture("create");
  BackToTop();
  // Meets the second [YES] in Found, the one that sends the request.
  Refuse("CreateGuild");
  Found();
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  Settle();
  // The page can still be used.
  On<GuildCreate>().PostEvent("[YES]");
  // One [YES] was enough this time: the refusal has left the page at its confirmation, with the
  // name still in it.
  Settle();
  EXPECT_EQ(Front(), "GuildNickNameGet");
  EXPECT_TRUE(On<GuildTop>().go_Main->IsActive()) << "they are told in their hall";
  BackToTop();
  ASSERT_TRUE(Guilds().isGuildJoined());
  EXPECT_EQ(Guilds().myGuildInfo()->name, "灯りの 下");
  EXPECT_EQ(Guilds().guildPost(), GuildPostType::Leader);
}

// The grown player doesn't lead their first guild, so they leave it and found one of their own,
// whose leader they become. The steps build on each other: the recruiting at the end still needs
// that guild.
TEST_F(GuildFormsTest, TheLeaderChangesHisGuild) {
  Enter();
  Leave();
  Found();
  BackToTop();
  Send("ToSetting");
  Picture("leader");
  GuildSetting& page = On<GuildSetting>();
  page.cmp_Policy->Select(int32_t(GuildStyle::Heavy));
  Refuse("ChangeOptionGuild");
  page.PostEvent("[YES]");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  Settle();
  // Nothing is selected again, so Heavy has to outlast the refused attempt for this [YES] to save
  // it.
  On<GuildSetting>().PostEvent("[YES]");
  Settle();
  BackToTop();
  EXPECT_EQ(Guilds().myGuildInfo()->style, GuildStyle::Heavy);
  for (const char* way :
       {"ToLeaderChange", "ToSubLeaderChange", "ToKick", "EditName", "EditComment", "ToCheckGuildNickNameList"}) {
    SCOPED_TRACE(way);
    Send("ToSetting");
    On<GuildSetting>().PostEvent(way);
    Settle();
    // Tells only that something has opened over the settings. Which page it is can be seen in the
    // picture named after the way.
    EXPECT_NE(Front(), "GuildSetting");
    Picture(way);
    BackToTop();
  }
  Send("ToInformation");
  Tap("btn_EditButton");
  ASSERT_EQ(Front(), "GuildInformationEdit");
  Tap("txt_Input");
  Type("塔の30階へ。");
  Tap("btn_Registration");
  ASSERT_EQ(Front(), "GuildInformation");
  Picture("written");
  // The registration has merely brought the text back to this page; Apply is what hands it in.
  On<GuildInformation>().PostEvent("Apply");
  Settle();
  BackToTop();
  // Opening the page asks for the comment again, so the next check sees what the server has kept
  // and not what was typed.
  Send("ToInformation");
  EXPECT_EQ(Guilds().innerComment, "塔の30階へ。");
  BackToTop();
  const auto full = std::make_shared<proto::GuildMyInfo>(*Guilds().myGuild); // as it was before somebody left
  // From here on the client takes the guild for full although the server knows better. ToRecruit
  // has to open its page all the same.
  full->guild.member_num = GuildInfoEx::GetMaxMemberNum(full->guild);
  Guilds().myGuild = full;
  // All 20 entries share one empty GuildUserInfo, since assign copies the pointer and not the
  // user. The list's length is what matters.
  Guilds().scoutUserList.assign(20, std::make_shared<proto::GuildUserInfo>()); // who have all answered since
  Send("ToRecruit");
  EXPECT_EQ(Front(), "GuildRecruit");
  Picture("recruit");
  On<GuildRecruit>().PostEvent("ToScout");
  Settle();
  Picture("people");
  ASSERT_FALSE(Guilds().searchScoutUsers.empty());
  // Counted after the people have been opened, so that whatever was fetched on the way is already
  // included.
  const size_t asked = Guilds().scoutUserList.size();
  TapFor("MemberInfo", 0);
  ASSERT_EQ(Front(), "ProfileOther");
  // Scouting and cancelling on the profile even out: asked + 1 - 1 = asked. Of the two GoBack
  // calls after Yes, the first closes the reply and the second the profile.
  TapFor("Scout");
  GoBack();
  TapFor("CancelScout");
  Yes();
  GoBack();
  GoBack();
  ASSERT_EQ(Front(), "GuildRecruit");
  EXPECT_EQ(Guilds().scoutUserList.size(), asked) << "not after all";
  // Scouts straight from the list and cancels nothing, so one more stays: asked + 1.
  Tap("updateButtons");
  GoBack();
  EXPECT_EQ(Guilds().scoutUserList.size(), asked + 1);
}

// Members may see whom others have introduced, but not who wants to join.
TEST_F(GuildFormsTest, TheSettingsLeadBackToTheSameList) {
  Enter();
  Send("ToIntroduce");
  Tap("btn_SwitchMenu");
  Tap("btn_Option");
  ASSERT_EQ(Front(), "Option");
  GoBack();
  EXPECT_EQ(Front(), "GuildRecruit");
  BackToTop();
}

// The page shows a list fetched when it was opened. The test takes the person back without the
// page knowing, tries the same on the page, and expects the row to go only when the list is
// fetched anew.
TEST_F(GuildFormsTest, WhomAnotherMemberTakesBackLeavesTheListWithTheNextVisit) {
  constexpr int32_t free = -27;
  Enter();
  GuildManager::SendRequestInviteGuild(free, {}, {});
  Send("ToIntroduce");
  ASSERT_EQ(Guilds().inviteUserList.size(), 1u);
  // Sent past the page with empty callbacks, so the row stays and RemoveInvite then names somebody
  // who is no longer introduced.
  GuildManager::SendRemoveInviteGuild(free, {}, {});
  Settle();
  TapFor("RemoveInvite");
  Picture("take_back");
  Yes();
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  // The reply doesn't correct the list that is shown: it still has its one row until ToIntroduce
  // opens the page again.
  EXPECT_EQ(Guilds().inviteUserList.size(), 1u);
  BackToTop();
  Send("ToIntroduce");
  EXPECT_TRUE(Guilds().inviteUserList.empty());
}

TEST_F(GuildFormsTest, TheHallLeadsToItsOtherPagesAndBack) {
  Enter();
  struct Way {
    const char* event;
    const char* page;
    const char* method = nullptr; // what it asks of the server before
  };
  for (const Way& way :
       {Way{"ToMember", "GuildMemberList", "GetMemberGuild"}, Way{"ToHelpRequest", "GuildMemberList", "GetMemberGuild"},
        Way{"ToMyGuildStatus", "GuildStatus", "GetGuildDetailAndMemberGuild"},
        Way{"ToIntroduce", "GuildRecruit", "GetInviteUserListGuild"}, Way{"GuildExpInfo", "SystemMessage"},
        Way{"ToLevelDetail", "GuildLevelDetail"}, Way{"ToInformation", "GuildInformation", "GetInnerCommentGuild"},
        Way{"ToSetting", "GuildSetting"},
        Way{"ToCheckOfficeWorkSupportList", "GuildOfficeWorkSupportList", "GetGuildOfficeWorkSupportList"},
        Way{"ToScout", "GuildScoutList", "GetScoutedListGuild"}, Way{"ToRequest", "GuildJoinConfirm"}}) {
    SCOPED_TRACE(way.event);
    // Ways with a method are walked twice. For ToMember, GetMemberGuild is refused first and a
    // message comes; the second time GuildMemberList opens, so the refusal mustn't leave the hall
    // stuck.
    if (way.method) {
      Refuse(way.method);
      Send(way.event);
      EXPECT_EQ(Front(), "SystemMessage");
      BackToTop();
    }
    Send(way.event);
    // For GuildExpInfo the message is itself the page that is wanted, not a failure.
    EXPECT_EQ(Front(), way.page);
    Picture(way.event);
    BackToTop();
  }
  Send("ToMember");
  Tap("btn_Base");
  EXPECT_EQ(Front(), "ProfileOther");
  const auto place = [this] { return On<GuildMemberList>().lst_MemberList->content->AnchoredPosition().y; };
  // Scrolls the member list while the profile lies over it, so that there is a position to be
  // reset on the way back.
  On<GuildMemberList>().lst_MemberList->FocusIndex(5, true);
  EXPECT_GT(place(), 0);
  GoBack();
  EXPECT_EQ(Front(), "GuildMemberList") << "for the next one";
  EXPECT_EQ(place(), 0) << "who was at home meanwhile stands elsewhere";
  BackToTop();
  Send("ToMyGuildStatus");
  On<GuildStatus>().PostEvent("ToMember");
  Settle();
  ASSERT_EQ(Front(), "GuildMemberList");
  Picture("members_sorted");
  // The members were opened from the guild's status this time, so the way back leads there and not
  // to the hall.
  GoBack();
  ASSERT_EQ(Front(), "GuildStatus");
  On<GuildStatus>().PostEvent("ToChangeTab", 2);
  Settle();
  Picture("history");
  BackToTop();
  Send("ToRecruit"); // only for those who lead
  EXPECT_EQ(Front(), "SystemMessage");
  BackToTop();
  // These texts need no page. Level 1 has a text of its own, level 4 brings three things on three
  // lines, and 1000 gives a dash rather than an empty text.
  EXPECT_EQ(GuildLevelReward(1), "ギルドのはじまり");
  EXPECT_EQ(GuildLevelReward(4), "定員 +2人\n経験値1000ごとのギルドコイン +10\nカードの経験値 +1%");
  EXPECT_EQ(GuildLevelReward(1000), "—");
}

// The guild's past is fetched ahead, in silence; its tab asks again. A touch shows the whole ranking of an event.
TEST_F(GuildFormsTest, AGuildsPastMayBeRefused) {
  Enter();
  // Meets the fetch that opening the status makes ahead: no message may appear, and the page
  // mustn't stay busy.
  Refuse("GetPlayRankingGuild");
  Send("ToMyGuildStatus");
  ASSERT_EQ(Front(), "GuildStatus");
  EXPECT_FALSE(On<GuildStatus>().isBusy());
  const auto openHistory = [this] {
    On<GuildStatus>().PostEvent("ToChangeTab", 2);
    Settle();
  };
  // Has to be ordered again, as the first refusal is used up. This one meets the tab's own
  // request, and now the player is told.
  Refuse("GetPlayRankingGuild");
  openHistory();
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  // The third request is granted; the ranking opened next needs what it brings.
  openHistory();
  On<GuildStatus>().PostEvent("ToBattleRankingLog", 0);
  Settle();
  ASSERT_EQ(Front(), "GuildStatusBattleHistory");
  Picture("ranking");
  On<GuildStatusBattleHistory>().PostEvent("ToOtherProfile", 0);
  Settle();
  EXPECT_EQ(Front(), "GuildStatus") << "of the first guild";
  // The other guild's status lies over the ranking, so one step back uncovers the ranking, not the
  // player's own guild.
  GoBack();
  EXPECT_EQ(Front(), "GuildStatusBattleHistory");
  BackToTop();
}

// The settings stay open while the membership ends beneath them. What the page asks next brings a
// message, and closing that has to lead to the hall with its search filled.
TEST_F(GuildFormsTest, WhoIsExiledMeanwhileIsLedToTheSearch) {
  Enter();
  Send("ToSetting");
  Guilds().SendLeaveGuild({}, {}); // as if somebody else had done it
  Settle();
  On<GuildSetting>().PostEvent("ToCheckGuildNickNameList");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  Settle();
  EXPECT_EQ(Front(), "GuildTop");
  EXPECT_FALSE(Guilds().guildSearchInfos.empty());
}

// At this hour nobody asks for help, so the list is made up, and the server knows that the work is over.
TEST_F(GuildFormsTest, HelpsWithOfficeWork) {
  Enter();
  Send("ToCheckOfficeWorkSupportList");
  ASSERT_EQ(Front(), "GuildOfficeWorkSupportList");
  ASSERT_TRUE(On<GuildOfficeWorkSupportList>().go_EmptyMessage->IsActive());
  // The result is dropped on purpose: the check after GoBack shall see only what the return to the
  // hall has asked.
  Requests();
  GoBack();
  Settle();
  EXPECT_THAT(Requests(), testing::HasSubstr("GetTopGuild")) << "somebody may ask by now";
  const auto inAnHour = int32_t(SvTime::Now().ToUnixSeconds()) + 3600;
  const auto list = std::make_shared<proto::GetGuildOfficeWorkSupportListReceiveData>();
  // Two members with three orders. The one named late comes first in the data but ends a second
  // after the other, at 3601 seconds from now instead of 3600.
  list->office_work_support_requests = {
      {.userid = 1, .name = "late", .profile_cardid = 100500101, .orders = {{11, "b", inAnHour + 1}}},
      {.userid = 2,
       .name = "early",
       .profile_cardid = 100500101,
       .orders = {{12, "a", inAnHour}, {13, "c", inAnHour}}}};
  // Each entry is built from the list's pointer and the address of one request. It points to that
  // request but shares ownership of the whole list, so the requests live as long as an entry does.
  for (const auto& request : list->office_work_support_requests) {
    Guilds().officeWorkSupportEequestList.emplace_back(list, &request);
  }
  // Opens the page with the made-up list as its start data, since the hall would fetch the
  // server's empty one.
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(GuildSupportListStart{list});
  Open<GuildOfficeWorkSupportList>(ev.obj());
  Picture("support");
  // Begins with the question in front and ends on the list, so it can follow either button.
  // Requests() is emptied just before [YES], and the comparison is exact: one request may go out,
  // nothing else.
  const auto help = [this] {
    ASSERT_EQ(Front(), "OfficeWorkMoneyShortcut");
    Picture("support_question");
    Requests();
    TapFor("[YES]");
    EXPECT_EQ(Requests(), "SupportGuildOfficeWork");
    EXPECT_EQ(Front(), "SystemMessage") << "too late";
    GoBack();
    Settle();
    ASSERT_EQ(Front(), "GuildOfficeWorkSupportList");
  };
  // One row is taken first, then whatever remains at once. The list has to be empty after both,
  // although each was too late.
  Tap("btn_Base");
  help();
  Tap("btn_AllRecv");
  help();
  EXPECT_TRUE(On<GuildOfficeWorkSupportList>().go_EmptyMessage->IsActive());
  BackToTop();
}

// Goes through three cases: a guild that has asked for the player takes them at once, a request to
// a guild that wants to decide is taken back, and a second request to it is granted later.
TEST_F(GuildFormsTest, JoinsAGuildThatAsksForHim) {
  Enter();
  Leave();
  // The message is expected in either case, whether they are in at once or have merely applied.
  const auto agree = [this] {
    EXPECT_EQ(Front(), "GuildJoinConfirm");
    Picture("join");
    Tap("btn_Button");
    EXPECT_EQ(Front(), "SystemMessage");
    BackToTop();
  };
  Send("ToScout");
  ASSERT_FALSE(Guilds().guildScoutInfos.empty());
  // Noted before joining, because the list may be another one afterwards.
  const int64_t asking = Guilds().guildScoutInfos[0]->get_info.guild.guildid;
  On<GuildScoutList>().PostEvent("Join", 0);
  Settle();
  agree();
  ASSERT_TRUE(Guilds().isGuildJoined()) << "they have asked for him";
  EXPECT_EQ(GuildManager::guild()->cache_guildid, asking);

  Leave();
  // The last argument is a projection: find compares each guild's request_type with NeedPermit and
  // gives the first that matches.
  const auto thinksFirst = std::ranges::find(Guilds().guildSearchInfos, GuildRequestType::NeedPermit,
                                             [](const auto& found) { return found->guild.request_type; });
  ASSERT_NE(thinksFirst, Guilds().guildSearchInfos.end());
  // Keeps the entry instead of the iterator, since the search may be filled anew before apply runs
  // a second time.
  const auto chosen = *thinksFirst;
  const auto apply = [&] {
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(GuildJoinConfirmStart{chosen, GuildJoinConfirmStart::ShowType::Join});
    PageManager::instance()->mainContext->Change("GuildJoinConfirm", ev.obj());
    Settle();
    agree();
  };
  HangUp("GetTopGuild", 1); // the hall hears late of what it asks by itself
  apply();
  EXPECT_FALSE(Guilds().isGuildJoined()) << "the guild thinks about it";
  Send("ToRequest"); // they take it back
  Picture("request");
  // The same button that applied before takes the request back, as this guild is already being
  // asked.
  Tap("btn_Button");
  BackToTop();
  EXPECT_TRUE(Guilds().recruit->request_get_info.empty());

  apply();
  // Gives the guild time to decide. The hall learns of it by UpdateGuild, and the reply may take
  // some frames, hence the waiting.
  PassMinutes(10);
  Send("UpdateGuild");
  WaitUntil([] { return GuildManager::isGuildJoined(); });
  EXPECT_EQ(GuildManager::guild()->cache_guildid, chosen->guild.guildid);
}
