/*
 * Sends missions, events and stories as server data and checks what MissionManager makes of them:
 * tabs, order, counts, rewards and the pages they lead to. The number of a mission tells which
 * event it belongs to, so the lists depend on both kinds of data and are sorted anew when events
 * arrive. Time matters throughout, as missions and events end. The fixture's short text forms are
 * turned into the JSON that the player's data expects.
 */
#include "data/tables/ItemTables.h"
#include "data/tables/MissionTables.h"
#include "data/time/SvTime.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/missions/AchievementUtility.h"
#include "game/missions/MissionManager.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

namespace {

using enum MissionCategory;
using State = MissionManager::StackOverState;

struct MissionManagerTest : PlayerDataTest {
  static constexpr int64_t now = 1'000'000;

  // The managers are members and therefore already exist when the login and the later data arrive.
  MissionManagerTest() {
    SetTime(now);
    Login();
  }
  // Sets the client's clock and the server time together; if they drifted apart, the ends of
  // missions would be judged by the wrong one.
  void SetTime(int64_t time) {
    clock.unixTime = double(time);
    SvTime::Setup(time);
  }
  // "id state"; with more fields in braces.
  void Missions(const std::vector<std::string>& all) {
    std::string list;
    for (const std::string& one : all) {
      // Each entry needs a blank after its id. Without a second blank, state is npos and the
      // length below becomes huge, which substr cuts off at the end of the text.
      const size_t id = one.find(' '), state = one.find(' ', id + 1);
      // "100000006 Clear "end_time":999999" becomes an object with missionid 100000006, state
      // "Clear" and that end_time. Whatever follows the second blank is taken over as it stands.
      list += (list.empty() ? "" : ",") + ("{\"missionid\":" + one.substr(0, id)) + ",\"state\":\"" +
              one.substr(id + 1, state - id - 1) + "\"" +
              (state == std::string::npos ? "" : "," + one.substr(state + 1)) + "}";
    }
    Receive("\"user_mission\":[{\"modify\":[" + list + "]}]");
  }
  void Events(const std::string& list) { Receive("\"event_top_cache\":[{\"modify\":[" + list + "]}]"); }
  static std::string Ids(const MissionManager::Missions& missions) {
    std::string ids;
    for (const auto& mission : missions) ids += std::to_string(mission->missionid) + " ";
    return ids;
  }
  std::string Ids(MissionCategory category) const { return Ids(missions.GetMissionList(category)); }

  // Has to stay the first member: the ones below are added to it while they are being initialized,
  // in the order of their declaration.
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  OutGameSettings& looks = main.Add<OutGameSettings>();
  UserManager& user = main.Add<UserManager>();
  ItemManager& items = main.Add<ItemManager>();
  MissionManager& missions = main.Add<MissionManager>();
};

// Event 3 has two special tabs with different priorities and event 4 two panels on different
// pages. Both ends of event 1 lie after the fixture's starting time. The text is a bare list, so a
// test can append another event after a comma.
const std::string events = R"(
{"event_topid":1,"schedule":{"end_time":2000000},"main_schedule":{"end_time":1500000},"stories":[{"event_info":{"eventid":101,"event_type":"Story"}}]},
{"event_topid":2,"schedule":{"end_time":2000000},"flood_coops":[{}],"ui_missions":[{"event_info":{"eventid":201},"priority_desc":3,"bgid":7}]},
{"event_topid":3,"special_missions":[{"event_info":{"eventid":301},"priority_desc":1,"tab_name":"Week"},{"event_info":{"eventid":302},"priority_desc":5,"tab_name":"Feast"}]},
{"event_topid":4,"panel_missions":[{"event_info":{"eventid":401}},{"event_info":{"eventid":402},"page_index":1}]})";

} // namespace

TEST_F(MissionManagerTest, SortsMissionsIntoTheListsOfTheirTabs) {
  // Both missions belong to event 2, and their count type alone separates personal ones from those
  // of the guild.
  const TableMaker<MissionContainer> rows{"mission", R"(key,completeCountType1
300020001,EventFloodCoopClearCount
300020002,EventFloodCoopGuildScore
)"};
  Missions({"100000001 Open", "300010001 Open", "300020001 Open", "300020002 Open", "300030101 Open", "300030201 Open",
            "1000040101 Open", "1000040201 Open"});
  // The panel missions are left out even now, so they are recognized by their numbers without any
  // event.
  EXPECT_EQ(Ids(Event), "300010001 300020001 300020002 300030101 300030201 ") << "no event is known yet";
  // The missions are not sent again: the arrival of the events moves them out of the Event list
  // into their own tabs.
  Events(events);
  EXPECT_EQ(Ids(Daily) + Ids(Event), "100000001 300010001 ");
  EXPECT_EQ(Ids(EventFloodCoop_Personal) + Ids(EventFloodCoop_Guild), "300020001 300020002 ");
  // Mission 300030201 belongs to event 302 with priority 5, mission 300030101 to event 301 with
  // priority 1. The higher number takes the first tab.
  EXPECT_EQ(Ids(Special1) + Ids(Special2), "300030201 300030101 ") << "the more important one comes first";
  EXPECT_EQ(missions.GetSpecialMissionCache(0)->tab_name, "Feast");
  EXPECT_EQ(Ids(EventPanel1) + Ids(EventPanel2), "1000040101 1000040201 ");
  EXPECT_EQ(missions.missionEventCount(), 3);
  EXPECT_EQ(missions.GetEventMissionTopID(0), 1) << "what is being played comes first";
  // The background comes from the ui_missions of event 2, the one event here that names a bgid.
  EXPECT_EQ(missions.eventMissionBGID(), 7);
}

TEST_F(MissionManagerTest, TheChosenEventIsFoundAgainInAnotherList) {
  Events(events);
  const int32_t chosen = missions.GetEventMissionTopID(1);
  // Display index 0 stands for the usual missions, so the event at 1 is displayed at 2. Keeping
  // its id instead of the index is what lets it be found after the list has changed.
  missions.displayId = missions.GetDisplayId(2);
  const auto end = [this](int32_t event) {
    Receive("\"event_top_cache\":[{\"del\":[" + std::to_string(event) + "]}]");
  };
  end(missions.GetEventMissionTopID(0));
  // With the event before it gone, the chosen one moves from 2 to 1.
  EXPECT_EQ(missions.displayIndex(), 1);
  EXPECT_EQ(missions.GetEventMissionTopID(0), chosen);
  end(chosen);
  EXPECT_EQ(missions.displayIndex(), 0) << "the usual missions are still there";
}

TEST_F(MissionManagerTest, ShowsWhatCanBeReceivedFirst) {
  Missions({"100000005 Open", "100000003 Clear", "100000004 Received", "100000001 Open",
            "100000006 Clear \"end_time\":999999"});
  // Cleared missions come before open ones, each group by number, and the received one is left
  // out. Mission 100000006 ended one second ago and is still shown.
  EXPECT_EQ(Ids(missions.GetShowMissionInfos(0, Daily)), "100000003 100000006 100000001 100000005 ");
  EXPECT_EQ(missions.GetClearCount(0, Daily), 1) << "the other one is over";
  const auto shown = missions.GetShowMissionInfos(0, Daily);
  // The ended mission is noticed in the list that was already fetched, which is how a page that
  // stayed open can learn of it.
  EXPECT_EQ(MissionManager::CheckExistExpiredMission(shown, Daily), MissionManager::Expired::Day);
}

TEST_F(MissionManagerTest, MissionsOfAnEventEndWithIt) {
  Events(events);
  Missions({"300010001 Clear", "200010001 Clear"});
  EXPECT_EQ(missions.GetClearCount(), 2);
  // Fetched before the time moves on, so the last check looks at an old list against the new time.
  const auto shown = missions.GetShowMissionInfos(1, Event);
  EXPECT_EQ(MissionManager::CheckExistExpiredMission(shown, Event), MissionManager::Expired::None);
  // This is exactly the end_time of the event's schedule, and by then it counts as over. The
  // missions carry no end of their own.
  SetTime(2'000'000);
  EXPECT_EQ(missions.GetClearCount(), 0);
  EXPECT_EQ(MissionManager::CheckExistExpiredMission(shown, Event), MissionManager::Expired::Event);
}

TEST_F(MissionManagerTest, RewardsThatDontFitStay) {
  const TableMaker<ItemContainer> rows{"item", "key\n7\n"};
  Receive(R"("server_const":[{"modify":[{"inventory_item_max":100,"money_max":1000}]}],
             "user_item":[{"modify":[{"uniqid":1,"itemid":7,"num":95}]}])");
  // Both texts stop in front of the number, so each mission below adds its amount and the closing
  // brackets.
  const std::string items = R"("rewards":[{"type":"Item","id":7,"num":)",
                    money = R"("rewards":[{"type":"Money","num":)";
  const std::string guild = R"("rewards":[{"type":"UserGuildExpPoint","num":1}])";
  // With 95 of 100 items held, 5 more just fit and 6 do not. The money goes past its limit of 1000
  // by one.
  Missions({"100000001 Clear " + items + "5}]", "100000002 Clear " + items + "6}]",
            "100000003 Clear \"end_time\":2000000," + money + "1001}]", "100000004 Clear " + guild});
  // Mission 100000002 stays behind because its items don't fit. The mission with an end time goes
  // ahead of those without one.
  EXPECT_EQ(missions.GetGetRewardMissionIds(0, Daily), (std::vector{100000003, 100000001, 100000004}));
  State state{};
  EXPECT_EQ(missions.GetGetRewardCount(0, Daily, state), 2);
  // One reward that doesn't fit is enough for Over, even though others can be received.
  EXPECT_EQ(state, State::Over);
  const auto first = missions.GetMissionInfo(100000001, Daily);
  EXPECT_EQ(MissionManager::GetStackOverState(first.get()), State::None);
  const std::vector<int64_t> gathered{1};
  // The mission's 5 items fill the stock to exactly 100, so what was gathered before it leaves too
  // little room.
  EXPECT_EQ(MissionManager::GetStackOverState(first.get(), gathered), State::Over);
  // Too much money warns and does not block, unlike too many items, so this mission is among the
  // ids above.
  EXPECT_EQ(MissionManager::GetStackOverState(missions.GetMissionInfo(100000003, Daily).get()), State::WarnReceivable);
}

TEST_F(MissionManagerTest, LeadsToWhereAMissionIsDone) {
  Events(events);
  // Normal stories of the first book are open, 100010104 is closed and nothing hard is there. That
  // decides isOpen in the first three cases.
  Receive(R"("user_story":[{"modify":[{"storyid":100010101,"state":"Open"},{"storyid":100010103,"state":"Open"},
             {"storyid":100010104,"state":"Close"},{"storyid":321010002,"state":"Open"}]}])");
  // A story book leads to its number times 100, so 3210100 becomes 321010000. A flood mission
  // leads to a page just when its event has flood_coops: event 2 does, while event 1 gives an
  // empty page and still counts as open.
  const struct {
    MissionRow row;
    std::string page;
    int32_t id;
    bool isOpen;
  } cases[] = {
      {{.contentType = ContentType::StoryMainQuest, .content_param1 = "NORMAL"}, "QuestSelectTop", 100010100, true},
      {{.contentType = ContentType::StoryMainQuest, .content_param1 = "HARD"}, "QuestSelectTop", 100010180, false},
      {{.contentType = ContentType::StoryMainQuest, .content_param1 = "100010104"}, "QuestSelectTop", 100010104, false},
      {{.contentType = ContentType::StoryGrow,
        .completeCountType1 = CompleteCountType::StoryBookClearCount,
        .completeCountParam1st1 = 3210100},
       "QuestSelectTop",
       321010000,
       true},
      {{.contentType = ContentType::StorySide, .content_param1 = "CHARA"}, "StoryScenarioTop", 5000000, true},
      {{.contentType = ContentType::StoryEvent, .content_param1 = "400010201"}, "QuestSelectTop", 400010000, true},
      {{.key = 300020001, .contentType = ContentType::EventFloodCoop}, "EventFloodCoopTop", 2, true},
      {{.key = 300010001, .contentType = ContentType::EventFloodCoop}, "", 1, true},
      {{.contentType = ContentType::Home}, "", 0, true},
      {{.contentType = ContentType::Home, .content_param1 = "Gift"}, "HomeTop", 7, true},
  };
  for (const auto& [row, page, id, isOpen] : cases) {
    const auto to = MissionManager::GetDestination(&row);
    EXPECT_EQ(std::tuple(to.page, to.id, to.isOpen), std::tuple(page, id, isOpen)) << row.content_param1 << " " << id;
  }

  using enum CompleteCountType;
  // Here a bare condition is looked up instead of a mission. The book 4000102 again becomes
  // 400010200. StoryClearCount knows a page for 3 but none for 7, and a skill-up record leads to
  // the list for growing characters.
  const std::tuple<cache::CompleteCountCommon, std::string, int32_t> conditions[] = {
      {{.type = StoryClear, .param_1st = 100010104}, "StoryMainBase", 100010104},
      {{.type = StoryBookClear, .param_1st = 4000102}, "StoryEventBase", 400010200},
      {{.type = StoryClearCount, .param_1st = 3}, "StoryGrowBase", 0},
      {{.type = StoryClearCount, .param_1st = 7}, "", 0},
      {{.type = CardExists, .param_1st = 5}, "GachaTop", 5},
      {{.type = Record, .record_count_type = RecordCountType::CardSkillup}, "CharacterGrowUpList", 0},
  };
  for (const auto& [condition, page, id] : conditions) {
    const auto to = MissionManager::GetDestination(condition);
    EXPECT_EQ(std::pair(to.page, to.id), std::pair(page, id)) << condition.param_1st;
  }
}

TEST_F(MissionManagerTest, ClearedOnesUnlockAchievements) {
  struct Social : ISocial {
    // Keeps a reference to the test's own vector, so the numbers can be read after the object has
    // been handed over.
    explicit Social(std::vector<int32_t>& all) : unlocked(all) {}
    void Initialize() override {}
    void SignIn(const Done&) override {}
    void UnlockAchievement(int32_t number) override { unlocked.push_back(number); }
    void ShowAchievement(const Done&) override {}
    std::vector<int32_t>& unlocked;
  };
  std::vector<int32_t> unlocked;
  AchievementUtility::social = std::make_unique<Social>(unlocked);
  const TableMaker<MissionContainer> rows{"mission",
                                          "key,desc,achievementId\n400000001,won,3\n400000002,,4\n400000003,,0\n"};
  Missions({"400000001 Clear", "400000002 Open", "400000003 Received"});
  // This 3 is the achievementId of the cleared mission. The open mission has a number too, but its
  // state unlocks nothing, and a number of 0 means that there is no achievement.
  EXPECT_EQ(unlocked, std::vector{3});
  // The static pointer outlives this test while the vector does not, so the recorder has to be
  // replaced before the end.
  AchievementUtility::social = std::make_unique<SocialMock>();
}

TEST_F(MissionManagerTest, NewcomersHearNothingOfEventsThatTheyDontSee) {
  Events(events +
         R"(,{"event_topid":5,"panel_missions":[{"event_info":{"eventid":501,"event_type":"PanelMission"}}]})");
  Receive(R"("user_tutorial":[{"modify":[{}]}])");
  // No missions were received here: the question is answered from the number alone. Event 1 is
  // hidden from a newcomer, whereas event 5 with its panel missions is not.
  EXPECT_TRUE(missions.IsOfHiddenEvent(300010001));
  EXPECT_FALSE(missions.IsOfHiddenEvent(1000050101));
  EXPECT_FALSE(missions.IsOfHiddenEvent(100000001)) << "of no event";
  // The same mission is asked about again after complete_flag has changed, so the tutorial is what
  // makes the difference.
  Receive(R"("user_tutorial":[{"modify":[{"complete_flag":1024}]}])");
  EXPECT_FALSE(missions.IsOfHiddenEvent(300010001));
}
