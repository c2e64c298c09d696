/*
 * Checks how story ids are built and what the game derives from them: books, schedules, battles,
 * titles, progress, stamina and tickets. An id carries its category, series, book and number in
 * its digits, and the tables, the player's records and the managers in the scene add the rest.
 * Many helpers find those on their own, so a test changes a result by creating a table or manager,
 * or by receiving data, between two calls. What exists at the time of a call therefore matters.
 */
#include "TableMaker.h"
#include "data/tables/SceneTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "game/missions/CampaignManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "tests/data/player/PlayerDataTest.h"

namespace {

constexpr int32_t MainQuest = 1;

// Two books of the main quest, of which the second isn't released yet, and an event.
struct StoryTables : PlayerDataTest {
  // Version 1 releases the tag "opening" but not "spring", which needs 2. All members are built
  // before this body runs, so the manager can be used although it is declared last.
  StoryTables() { gameManager.OnUpdateScheduleVersion(1); }

  static std::string KeysOf(const auto& rows) {
    std::string keys;
    for (const auto* row : rows) keys += (keys.empty() ? "" : " ") + std::to_string(row->key);
    return keys;
  }
  static Found<StoryRow> Story(int32_t id) { return StoryContainer::Find(id); }

  const TableMaker<StoryContainer> stories{"story", R"(key,main,sub,stamina,hasScriptIntro,bossType
100010101,Lamps,,10,true,None
100010102,Fog,,10,false,None
100010181,Lamps at night,,20,false,None
100010201,Clocks,,10,false,None
400010101,Fair,,10,true,None
400010301,Guard,,10,false,Normal
400010381,Guard at night,,10,false,Hard
410000101,Siege,,10,false,None
600010101,Film,First night,0,true,None
)"};
  const TableMaker<StoryBookContainer> books{"storybook", R"(key,scheduleTag
1000101,opening
1000102,spring
4000101,
4000103,
)"};
  const TableMaker<ScheduleTagListContainer> tags{"scheduletaglist", "key,scheduleVer\nopening,1\nspring,2\n"};
  // The group is the story id plus 10000000000, which takes more than 32 bits. A story has a
  // battle if it has rows here.
  const TableMaker<BattleWaveContainer> waves{"battlewave", R"(group,key,hasScript
10100010102,1,false
10100010102,2,true
10100010181,1,false
)"};
  GameManager& gameManager = engine::SceneObject::Create("Game").Add<GameManager>();
};

} // namespace

TEST(StoryId, TakesIdsApartAndPutsThemTogether) {
  using namespace StoryId;
  // The digits are category, four for the large part, two for the middle and two for the small
  // one: 1 0002 03 04. A book id is the same without the last two.
  const int32_t id = CreateStoryId(1, 2, 3, 4);
  EXPECT_EQ(id, 100020304);
  EXPECT_EQ(std::tuple(CategoryId(id), LargeId(id), MiddleId(id), SmallId(id)), std::tuple(1, 2, 3, 4));
  // The two SeriesId functions differ: from a story id comes the large part alone, from two parts
  // a number that includes the category.
  EXPECT_EQ(std::tuple(BookId(id), BookId(1, 2, 3), SeriesId(id), SeriesId(1, 2)),
            std::tuple(1000203, 1000203, 2, 10002));
  EXPECT_EQ(CreateStoryId(BookId(id), 4), id);
  EXPECT_EQ(CharaBookId(123), 5012301);
  EXPECT_EQ(GetStoryTypeForBookId(CharaBookId(123)), StoryType::Chara);
  EXPECT_EQ(LargeIdForBookId(CharaBookId(123)), 123);
  // The largest parts in category 10 make 1099999999, which still fits into 32 bits.
  const int32_t tower = CreateStoryId(10, 9999, 99, 99);
  EXPECT_EQ(std::tuple(GetStoryType(tower), LargeId(tower), CategoryIdForBookId(BookId(tower))),
            std::tuple(StoryType::TowerQuest, 9999, 10));
  // Event ids are the large part times 100 plus the middle one, so 12 and 3 give 1203.
  EXPECT_EQ(DungeonId(400120345), EventId(12, 3));
  EXPECT_EQ(EventTopIdbyEventId(1203), 12);
  EXPECT_EQ(MainQuestDefaultStoryId, 100010101);

  // A small part of 80 or more means hard, as 79 and 80 show. IsHard asks for nothing else, while
  // the other two also want category 1 or 4. Unknown categories, and ids too short to have one,
  // give -1 and None.
  struct {
    int32_t id;
    bool isHard, isStoryHard, isEventHard;
    int content;
    WorkerType worker;
  } cases[] = {
      {100010179, false, false, false, 4, WorkerType::Story}, {100010180, true, true, false, 4, WorkerType::Story},
      {200010180, true, false, false, 7, WorkerType::None},   {300010101, false, false, false, 8, WorkerType::Story},
      {400010180, true, false, true, 9, WorkerType::Story},   {500010101, false, false, false, 16, WorkerType::None},
      {800010101, false, false, false, -1, WorkerType::None}, {1000010101, false, false, false, 35, WorkerType::Story},
      {10101, false, false, false, -1, WorkerType::None},     {1100010101, false, false, false, -1, WorkerType::None},
  };
  for (const auto& story : cases) {
    EXPECT_EQ(StoryUtility::IsHard(story.id), story.isHard) << story.id;
    EXPECT_EQ(IsStoryHard(story.id), story.isStoryHard) << story.id;
    EXPECT_EQ(IsEventHard(story.id), story.isEventHard) << story.id;
    EXPECT_EQ(static_cast<int>(GetContentType(story.id)), story.content) << story.id;
    EXPECT_EQ(GetWorkerType(story.id), story.worker) << story.id;
  }

  // The flags are single bits. Ranges of books decide at first, but from 4190000 on the hundreds
  // do: 4190001 gives 1, 4190101 gives 2 and 4190201 gives 4.
  const std::pair<int32_t, int32_t> guildBooks[] = {{4099999, 0}, {4100000, 1}, {4149999, 1}, {4190001, 1},
                                                    {4150000, 2}, {4190101, 2}, {4170000, 4}, {4189999, 4},
                                                    {4190000, 0}, {4190201, 4}};
  for (auto [book, flag] : guildBooks) EXPECT_EQ(StoryUtility::GetGuildRaidBookFlag(book), flag) << book;
}

TEST_F(StoryTables, AreFilteredByTheIdsOfTheirRows) {
  const StoryContainer* table = stories.Get();
  using StoryContainerEx::Gets;
  // With category -1 the other parts are ignored, which is why 5, 5 and 1 don't empty the list.
  EXPECT_EQ(Gets(table, -1, 5, 5, 1, false).size(), table->items.size());
  EXPECT_EQ(KeysOf(Gets(table, StoryType::MainQuest, -1, -1, -1, false)), "100010101 100010102 100010181 100010201");
  // The last number picks normal stories with 0, hard ones with 1 and both with -1.
  EXPECT_EQ(KeysOf(Gets(table, MainQuest, 1, 1, 0, false)), "100010101 100010102");
  EXPECT_EQ(KeysOf(Gets(table, MainQuest, 1, -1, 1, false)), "100010181");
  EXPECT_EQ(KeysOf(Gets(table, MainQuest, 2, -1, -1, false)), "");
  // Story 100010201 is in book 1000102, whose tag isn't released, so the schedule drops it.
  EXPECT_EQ(KeysOf(Gets(table, MainQuest, -1, -1, 0, true)), "100010101 100010102");
  // No book, no schedule.
  EXPECT_EQ(KeysOf(Gets(table, -1, 0, 0, 0, true)), "100010101 100010102 100010181 400010101 400010301 400010381");

  using BookRows = StoryBookContainerEx::Rows;
  const auto booksOf = [&](int32_t mm, bool is_schedule) -> BookRows {
    return StoryBookContainerEx::Gets(books.Get(), MainQuest, -1, mm, is_schedule);
  };
  EXPECT_EQ(KeysOf(booksOf(-1, false)), "1000101 1000102");
  EXPECT_EQ(KeysOf(booksOf(-1, true)), "1000101");
  EXPECT_EQ(KeysOf(booksOf(2, false)), "1000102");

  // The version is looked up at each call, so the book appears without reloading a table.
  gameManager.OnUpdateScheduleVersion(2);
  EXPECT_EQ(KeysOf(booksOf(-1, true)), "1000101 1000102");
}

TEST_F(StoryTables, KnowWhichStoriesHaveBattlesAndTalk) {
  using namespace StoryContainerItemEx;
  // The first story has an intro script but no wave; the third has a wave without a script.
  EXPECT_TRUE(HasScript(*Story(100010101)) && !HasBattle(*Story(100010101)));
  EXPECT_TRUE(HasScript(*Story(100010102)) && HasBattle(*Story(100010102))); // only in its battle
  EXPECT_TRUE(!HasScript(*Story(100010181)) && HasBattle(*Story(100010181)));

  auto& manager = engine::SceneObject::Create("Story").Add<StoryManager>();
  EXPECT_TRUE(HasWaveScript(*Story(100010102), 2));
  // Wave 1 has no script and wave 3 doesn't exist.
  EXPECT_FALSE(HasWaveScript(*Story(100010102), 1) || HasWaveScript(*Story(100010102), 3));
  // While stories are skipped, no wave counts as having a script.
  manager.isSkip = true;
  EXPECT_FALSE(HasWaveScript(*Story(100010102), 2));

  // The second argument is the fallback, used as long as no battlecontent table is held.
  EXPECT_EQ(GetPlace(*Story(100010102), FavoritePlace::Plant), FavoritePlace::Plant);
  const TableMaker<BattleContentContainer> contents("battlecontent",
                                                    "group,regulationid,place\n10100010102,7,OldTown\n");
  EXPECT_EQ(GetPlace(*Story(100010102), FavoritePlace::Plant), FavoritePlace::OldTown);
  EXPECT_EQ(GetRegulationId(*Story(100010102), -1), 7);
  EXPECT_EQ(GetRegulationId(*Story(100010101), -1), -1);
}

TEST_F(StoryTables, NameSummaries) {
  const TableMaker<StringContainer> strings("string", R"(group,key,text
skit_log_title,1,Memories
skit_log_title,3,Story
skit_summary_title,1,{0}-{1}
skit_summary_title,2,Episode {0}
skit_summary_title,3,{0}: {1}
)");
  auto& manager = engine::SceneObject::Create("Story").Add<StoryManager>();
  // Main quest titles are built from numbers, and in memories from a number and the story's own
  // name. Episode titles need no row, as 400010103 shows, but 410000102 gets an empty title for
  // lack of one. Where sub is filled, it goes before main.
  const std::tuple<int32_t, const char*, const char*> cases[] = {{0, "Story", "Story"},
                                                                 {100010102, "1-2", "1: Fog"},
                                                                 {400010103, "Episode 3", "Episode 3"},
                                                                 {410000101, "Siege", "Siege"},
                                                                 {410000102, "", ""},
                                                                 {600010101, "First night", "First night"},
                                                                 {800010104, "Episode 4", "Memories"}};
  for (auto [id, title, inMemories] : cases) {
    // The manager is shared by all cases, so the flag has to be set before each call.
    manager.isMemories = false;
    EXPECT_EQ(StoryUtility::GetSummaryTitle(id), title) << id;
    manager.isMemories = true;
    EXPECT_EQ(StoryUtility::GetSummaryTitle(id), inMemories) << id;
  }
}

TEST_F(StoryTables, CountWhatThePlayerHasCleared) {
  Login();
  Receive(R"("user_story":[{"modify":[{"storyid":100010101,"state":6,"subgoal_flag":15},
{"storyid":100010102,"state":5,"subgoal_flag":7},{"storyid":100010181,"state":6},{"storyid":100010201,"state":6}]}])");
  int32_t total, story, clear, complete;
  // Stories 100010101 and 100010102 are in this book; the hard one is left out by the 0. States 5
  // and 6 both count as cleared, but just one of the two is complete.
  StoryUtility::GetStoryNum(MainQuest, 1, 1, 0, total, story, clear, complete);
  EXPECT_EQ(std::tuple(total, story, clear, complete), std::tuple(2, 1, 2, 1));
  StoryUtility::GetStoryNum(MainQuest, 1, 2, 0, total, story, clear, complete);
  EXPECT_EQ(std::tuple(total, story, clear, complete), std::tuple(0, 0, 0, 0)); // not released
  // Stories 100010102 and 100010181 are the ones with waves.
  EXPECT_EQ(StoryUtility::GetBattleStoryNumIgnoreSchedule(MainQuest, -1, -1, -1), 2);
}

TEST_F(StoryTables, CostLessDuringCampaigns) {
  const auto stamina = [](int32_t id) { return StoryUtility::GetUseStamina(*Story(id)); };
  // There is no CampaignManager yet, so the row's own cost holds.
  EXPECT_EQ(stamina(100010101), 10);
  engine::SceneObject::Create("Campaigns").Add<CampaignManager>();
  EXPECT_EQ(stamina(100010101), 10); // before the player's data is there
  Login();

  const auto campaign = [](int id, ZunEventType type, int rate, const std::string& target) {
    // The rate is in ten-thousandths, and the target says which stories the campaign is for.
    return R"({"event_topid":)" + std::to_string(id) + R"(,"battle_boosts":[{"event_info":{"event_type":)" +
           std::to_string(static_cast<int>(type)) + R"(},"rate":)" + std::to_string(rate) + "," + target + "}]}";
  };
  // Campaigns are kept by event_topid: a new id joins those received before, a known id replaces
  // its campaign.
  const auto run = [&](const std::string& campaigns) {
    Receive(R"("event_top_cache":[{"modify":[)" + campaigns + R"(],"del":[]}])");
  };
  const std::string mainQuest = R"("story_type":1)", hardOnes = R"("story_type":1,"is_hard":1)";
  run(campaign(1, ZunEventType::CutStamina, 2500, mainQuest));
  // 10 * (1 - 0.25) = 7.5, rounded down.
  EXPECT_EQ(stamina(100010101), 7);
  EXPECT_TRUE(StoryUtility::IsCutStaminaRate(*Story(100010101)));
  EXPECT_EQ(stamina(100010181), 20); // a hard one
  EXPECT_EQ(stamina(400010101), 10);

  // Rates are added, 2500 + 3500 = 6000, and not applied one after the other.
  run(campaign(2, ZunEventType::CutStamina, 3500, R"("story_bookid":1000102)"));
  EXPECT_EQ(stamina(100010201), 3); // both; not 4, since it is reckoned in single precision
  run(campaign(3, ZunEventType::CutStamina, 9000, hardOnes));
  EXPECT_EQ(stamina(100010181), 2);
  // A cut of more than the whole cost stops at 0 instead of going below.
  run(campaign(3, ZunEventType::CutStamina, 90000, hardOnes));
  EXPECT_EQ(stamina(100010181), 0);

  // Stories of an event count once the player has them, first clears are free until then.
  const std::string events = R"("story_type":4)";
  run(campaign(4, ZunEventType::CutStamina, 5000, events) + "," +
      campaign(5, ZunEventType::BattleBoostFirstClearStaminaZero, 0, mainQuest));
  EXPECT_EQ(stamina(400010101), 10);
  Receive(R"("user_story":[{"modify":[{"storyid":400010101,"state":2},{"storyid":100010102,"state":6}]}])");
  EXPECT_EQ(stamina(400010101), 5);
  // The player has no record of this story, so its first clear is still free.
  EXPECT_EQ(stamina(100010101), 0);
  // Cleared already, so it isn't free, and the cut of campaign 1 gives 7 again.
  EXPECT_EQ(stamina(100010102), 7);
}

TEST_F(StoryTables, TakeTicketsToSkipBosses) {
  using StoryId::GetUseStorySkipTicketNum;
  const auto costs = [] {
    return std::tuple(GetUseStorySkipTicketNum(100010101), GetUseStorySkipTicketNum(400010101),
                      GetUseStorySkipTicketNum(400010301), GetUseStorySkipTicketNum(400010381));
  };
  // The bossType in the story's row makes it a boss story; the id alone doesn't tell.
  EXPECT_EQ(StoryId::GetWorkerType(400010301), WorkerType::EventBoss);
  // Without the player's data the cost is 1, for bosses too.
  EXPECT_EQ(costs(), std::tuple(1, 1, 1, 1));
  Login();
  Receive(R"("server_const":[{"modify":[{"event_boss_normal_story_skip_use_ticket_num":2,
"event_boss_hard_story_skip_use_ticket_num":3}]}])");
  // The constants are for normal and hard bosses; other stories stay at 1.
  EXPECT_EQ(costs(), std::tuple(1, 1, 2, 3));

  Receive(R"("event_top_cache":[{"modify":[{"event_topid":1,"bosses":[
{"event_info":{"eventid":103,"event_type":5},"ticket_info":[{"boss_type":1,"story_skip_use_ticket_num":8}]},
{"event_info":{"eventid":103,"event_type":5},"ticket_info":[{"boss_type":1,"story_skip_use_ticket_num":9},
{"boss_type":2,"story_skip_use_ticket_num":-1,"boss_ticket_num":1}]},
{"event_info":{"eventid":104,"event_type":5},"ticket_info":[{"boss_type":1,"boss_ticket_num":1}]}]},
{"event_topid":2,"bosses":[{"event_info":{"eventid":201,"event_type":5},"ticket_info":[{"boss_ticket_num":1}]},
{"event_info":{"eventid":201,"event_type":5}}]}]}])");
  // Story 400010301 belongs to event 103, where boss_type 1 comes twice, with 8 and then 9. The -1
  // for boss_type 2 isn't a cost, so the hard boss falls back to the constant 3.
  EXPECT_EQ(costs(), std::tuple(1, 1, 9, 3)); // the last one holds
  EXPECT_EQ(StoryId::GetTicketCache(400010301, BossType::VeryHard), nullptr);
  // Event 1 has ticket_info entries without a boss_ticket_num. Event 2 has none like that, though
  // one of its records lacks ticket_info altogether, and event 3 was never received.
  EXPECT_TRUE(StoryId::IsNoTicketEventBoss(1));
  EXPECT_FALSE(StoryId::IsNoTicketEventBoss(2) || StoryId::IsNoTicketEventBoss(3));
}
