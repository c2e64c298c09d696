/*
 * Runs StoryManager against small tables and records received as if from the server. The records
 * say which stories are open or read, and from them the manager builds its lists of chapters,
 * books and stories, its locks and the news of added stories. Requests start and end a play, and
 * their replies or refusals set or clear the chosen story. The clock is set to a fixed time, so
 * schedules can be given in days around it.
 */
#include "data/tables/OpenConditionText.h"
#include "data/tables/SceneTables.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "records/methods/Story.h"
#include "records/player/Story.h"
#include "tests/app/GameDesk.h"
#include "tests/cards/CardsTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int64_t now = 1'700'000'000, day = 86400;

std::string KeysOf(const auto& items, auto keyOf) {
  std::string keys;
  for (const auto& item : items) keys += (keys.empty() ? "" : " ") + std::to_string(keyOf(item));
  return keys;
}
std::string ChaptersOf(const Detail::LargeItems& items) {
  return KeysOf(items, [](const auto& item) { return item.llll; });
}
std::string BooksOf(const Detail::MiddleItems& items) {
  return KeysOf(items, [](const auto& item) { return item.mm; });
}
std::string StoriesOf(const Detail::SmallItems& items) {
  return KeysOf(items, [](const auto& item) { return item->storyid; });
}

struct StoryManagerTest : GameDesk {
  StoryManagerTest() : GameDesk({"HomeTop", "QuestSelectTop", "RaidTop"}) {
    for (const char* name : {"CommonStoryChapterUnlock", "SystemTopMaintenanceContent"}) {
      container->scenes[1].pages.push_back({.guid = {++lastPage, 2}, .name = name, .className = "BlankPage"});
    }
    SvTime::Setup(now);
    Login();
    pages->mainContext->Change("HomeTop");
    Settle();
    // Drops what the login sent, so that requests.front() in a test is that test's own first
    // request.
    requests.clear();
  }

  // "100010101:5" is a story and its state.
  void Stories(const std::vector<std::string>& stories) {
    std::string records;
    for (const std::string& story : stories) {
      const size_t colon = story.find(':');
      records += (records.empty() ? "" : ",") + ("{\"storyid\":" + story.substr(0, colon)) +
                 ",\"state\":" + story.substr(colon + 1) + "}";
    }
    Receive("\"user_story\":[{\"modify\":[" + records + "]}]");
  }

  int lastPage = 500;
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  GameManager& game = main.Add<GameManager>();
  StoryManager& manager = main.Add<StoryManager>();
  // From the right, an id has two digits of story, two of book and four of chapter, with the type
  // in front: 100010201 is type 1, chapter 1, book 2, story 1, and 1000020102 is type 10, chapter
  // 2. Book keys lack the last two digits.
  const TableMaker<StoryContainer> stories{"story", R"(key,main,stamina,hasScriptIntro,hasScriptOutro
100010101,Lamps,10,true,false
100010102,Fog,10,false,true
100010181,Lamps at night,20,false,false
100010201,Clocks,10,true,false
500070101,Her story,0,true,false
1000020102,Second floor,0,false,false
1000020101,First floor,0,false,false
)"};
  const TableMaker<StoryBookContainer> books{"storybook", R"(key,title,EndFlag,sortid
1000101,Hill,0,0
1000102,Tower,0,0
5000701,Hers,0,0
10000201,Lighthouse,1,3
)"};
  // A group is 10 followed by the story id, so 100010102 and 100010201 have waves and 100010101
  // has none; the Story filter below keeps the one without.
  const TableMaker<BattleWaveContainer> waves{"battlewave", "group,key\n10100010102,1\n10100010201,1\n"};
  const TableMaker<StringContainer> strings{"string", R"(group,key,text
story_caming_soon,2,{0} is to come
story_type_name,1,Quest
event_deadline_caution,2,It is over
)"};
};

} // namespace

TEST_F(StoryManagerTest, BooksAndStoriesOfAChapter) {
  using enum StoryType;
  EXPECT_THAT(manager.GetMiddleItems(MainQuest, 1, false, true), IsEmpty());
  Stories({"100010102:5", "100010101:6", "100010181:2", "100010201:1", "100020101:2"});
  EXPECT_EQ(ChaptersOf(manager.GetLargeItems(MainQuest)), "1 2");
  EXPECT_EQ(manager.largeItems[0].title, "");
  EXPECT_EQ(BooksOf(manager.GetMiddleItems(MainQuest, 1, false, true)), "1") << "book 2 is closed";
  // States 5 and 6 count as read, so 100010101 and 100010102 make 2; the hard story at state 2
  // doesn't add to it.
  EXPECT_EQ(manager.middleItems[0].clear_num, 2);
  Stories({"100010201:6"});
  // Higher numbers come first. 99 isn't a book of the table: it is put on top once the books are
  // read, if the last argument asks for it and no EndFlag closes the chapter.
  EXPECT_EQ(BooksOf(manager.GetMiddleItems(MainQuest, 1, false, true)), "99 2 1") << "all is read: more will come";
  EXPECT_TRUE(manager.middleItems[0].isComingSoon);
  EXPECT_EQ(BooksOf(manager.GetMiddleItems(MainQuest, 1, false)), "2 1");
  EXPECT_EQ(StoriesOf(manager.GetSmallItems(MainQuest, 1, 1)), "100010102 100010101");
  // The index refers to the list gathered just before, which leaves out hard stories: 100010101 is
  // second, hence 1, and 100010181 isn't found.
  EXPECT_EQ(manager.GetIndexSmallList(100010101), 1);
  EXPECT_EQ(manager.GetIndexSmallList(100010181), -1);
  EXPECT_EQ(StoriesOf(manager.GetHardSmallItems(MainQuest, 1, 1)), "100010181");

  // Filters are masks with one bit for an enumerator, shifted by its value.
  const auto bit = [](auto filter) { return 1u << int(filter); };
  EXPECT_EQ(StoriesOf(manager.GetSmallItems(MainQuest, 1, 1, false, bit(StoryManager::TypeFilter::Story))),
            "100010101");
  EXPECT_EQ(StoriesOf(manager.GetSmallItems(MainQuest, 1, 1, false, 0, bit(StoryManager::StateFilter::Close))), "");

  // The player has no record of the tower, yet its floors are listed from the table, the higher
  // one first, as closed. They land in smallItems too.
  const Detail::TowerSmallItems floors = manager.GetTowerQuestSmallItems(2);
  ASSERT_EQ(floors.size(), 2u);
  EXPECT_EQ(floors[0].storyId(), 1000020102);
  EXPECT_FALSE(floors[0].isOpen());
  EXPECT_EQ(manager.smallItems[0]->state, StoryState::Close);

  // Here book 1000102 carries EndFlag 1, so the entry 99 stays away although the same books are
  // read.
  const TableMaker<StoryBookContainer> ended{"storybook", "key,title,EndFlag\n1000101,Hill,0\n1000102,Tower,1\n"};
  EXPECT_EQ(BooksOf(manager.GetMiddleItems(MainQuest, 1, false, true)), "2 1") << "nothing follows the last one";
}

TEST_F(StoryManagerTest, EventsThatArePlayedComeFirst) {
  // The outer schedule spans nine days either way; from and to set the main schedule, in days from
  // now. What the event holds decides its list: stories and raids share one, competitions have
  // another, and missions are in neither.
  const auto event = [](int id, int order, int from, int to, const std::string& holds = R"("stories":[{}])") {
    return R"({"event_topid":)" + std::to_string(id) + R"(,"sort_order":)" + std::to_string(order) +
           R"(,"schedule":{"start_time":)" + std::to_string(now - 9 * day) + R"(,"end_time":)" +
           std::to_string(now + 9 * day) + R"(},"main_schedule":{"start_time":)" + std::to_string(now + from * day) +
           R"(,"end_time":)" + std::to_string(now + to * day) + "}," + holds + "}";
  };
  Receive("\"event_top_cache\":[{\"modify\":[" + event(1, 1, 2, 3) + "," + event(2, 1, -3, -2) + "," +
          event(3, 5, -2, 3) + "," + event(4, 5, -1, 3) + "," + event(5, 1, -1, 3) + "," +
          event(6, 0, -1, 3, R"("missions":[{}])") + "," + event(7, 0, 1, 3, R"("competitions":[{}])") + "," +
          event(8, 9, -1, 3, R"("raids":[{}])") + "]}]");
  // Running events come first, by sort_order: 5 with 1, then 4 and 3 with 5, then 8 with 9. Events
  // 2 and 1 follow though their order is 1, because one is over and the other hasn't begun. On
  // equal orders the higher id leads here.
  EXPECT_EQ(ChaptersOf(manager.GetEventLargeItems()), "5 4 3 8 2 1");
  EXPECT_EQ(ChaptersOf(manager.GetAuctionLargeItems()), "7");
  EXPECT_EQ(StoryManager::GetAvailableSenarioEventTopId(), 2) << "it is still to be seen";
  EXPECT_EQ(StoryManager::GetAvailableRaidEventTopId(), 8);

  EXPECT_TRUE(StoryManager::ChangeEventTop(3));
  Settle();
  EXPECT_EQ(Main(), "HomeTop QuestSelectTop");
  const PageEvent& way = *pages->mainContext->TopPage()->initEvent();
  EXPECT_EQ(std::pair(way.name, way.id), std::pair(std::string("ToSelectEvent"), 3));

  EXPECT_FALSE(manager.CheckEventEnd(3, "Quest"));
  EXPECT_FALSE(manager.CheckEventEnd(99, "Quest"));
  // The id is set to show that the end of an event clears it at once, before the message has
  // opened.
  manager.unlockEffectStoryId = 7;
  EXPECT_TRUE(manager.CheckEventEnd(2, "Quest"));
  EXPECT_EQ(manager.unlockEffectStoryId, 0);
  Settle();
  EXPECT_EQ(System(), "SystemMessage");
  Close("[OK]");
  EXPECT_EQ(Main(), "HomeTop QuestSelectTop");

  EXPECT_FALSE(StoryManager::ChangeEventTop(99));
  EXPECT_TRUE(StoryManager::ChangeEventTop(8));
  Settle();
  EXPECT_EQ(Main(), "HomeTop QuestSelectTop RaidTop");
}

TEST_F(StoryManagerTest, LocksOfSeriesAndTypes) {
  Stories({"100010101:2", "100020101:2"});
  // Series 2 has an open story but stays locked until the flag arrives; passing true leaves the
  // flag out of account. Series 3 has no story, so true doesn't help it.
  EXPECT_TRUE(StoryManager::IsUnlockSeries(1, false));
  EXPECT_FALSE(StoryManager::IsUnlockSeries(2, false));
  EXPECT_TRUE(StoryManager::IsUnlockSeries(2, true));
  Receive(R"("user_flag":[{"modify":[{"flag_type":3,"flag":4}]}])");
  EXPECT_TRUE(StoryManager::IsUnlockSeries(2, false));
  EXPECT_FALSE(StoryManager::IsUnlockSeries(3, true));

  // As long as no story type has been received, this type isn't locked; once there are records, a
  // type missing from them is.
  EXPECT_FALSE(StoryManager::IsStoryTypeLock(StoryType::Chara));
  Receive(R"("user_story_type":[{"modify":[{"story_type":1}]}])");
  EXPECT_TRUE(StoryManager::IsStoryTypeLock(StoryType::Chara));
  EXPECT_FALSE(StoryManager::IsStoryTypeLock(StoryType::MainQuest));

  const TableMaker<OpenConditionTextContainer> conditions(
      "openconditiontext",
      "group,key,openConditionText1,openConditionText2,openConditionText3\nStory,100010101,a,,c\n");
  // Book 1000101 takes the texts of story 100010101 and joins them by line breaks, leaving out the
  // empty second one. For a story the number is a mask: 4 is bit 2 and picks the third text.
  EXPECT_EQ(StoryManager::GetOpenConditionFromBookId(1000101), "a\nc");
  EXPECT_EQ(StoryManager::GetOpenConditionFromStoryId(100010101, 4), "c");
  EXPECT_EQ(StoryManager::GetOpenConditionFromStoryId(100010102, 0), "");
}

TEST_F(StoryManagerTest, APlayEndsInAnyWay) {
  int ended = 0;
  std::string warned;
  const StoryManager::Done end(network, [&] { ended++; });
  const Refused warn(network, [&](int64_t, const std::string& text) { warned += text; });
  manager.isShowSideStory = true;
  manager.StartStory(100010102, 201, true, end, warn);
  EXPECT_EQ(manager.storyId, 100010102);
  EXPECT_EQ(requests.front().json, R"({"storyid":100010102,"select_deckid":201,"has_battle_cl":1})");
  // A refused start has to undo what was set for the play, or the manager would go on as if
  // 100010102 were running. The end callback isn't called in this case.
  Answer(Warning(-1));
  EXPECT_EQ(warned, "no");
  EXPECT_EQ(manager.storyId, 0);
  EXPECT_FALSE(manager.isShowSideStory);

  manager.StartStory(100010102, 201, true, end, warn);
  // The table gives 100010102 no intro but an outro: there is no script before the battle is won,
  // its own id after that, and none once scripts are skipped.
  EXPECT_EQ(manager.PlayScriptId(), 0);
  manager.isBattleWin = true;
  EXPECT_EQ(manager.PlayScriptId(), 100010102);
  manager.isSkip = true;
  EXPECT_EQ(manager.PlayScriptId(), 0);
  Answer("");
  Receive(R"("user_play_battle_content":[{"modify":[{"battle_type":1,"battle_contentid":100010102,"state":3,
"play_story":[{"state":3}]}]}],"user_story":[{"modify":[{"storyid":100010102,"state":2,"subgoal_flag":5}]}])");
  EXPECT_EQ(ended, 1);
  Receive(R"("user_story":[{"modify":[{"storyid":100010102,"state":5,"subgoal_flag":7}]}])");
  EXPECT_EQ(manager.prevStorySubGoalFlag, 5);

  // The once_rewards in the reply to EndStory end up in this manager, so it has to exist before
  // the answer.
  main.Add<RewardManager>();
  manager.EndStory(end);
  Answer("", R"({"once_rewards":[{"type":24,"num":5}]})");
  EXPECT_EQ(ended, 2);
  EXPECT_EQ(manager.storyId, 0);
  EXPECT_TRUE(RewardManager::instance()->hasRewards());
  manager.EndStory(end);
  Answer(Warning(-1));
  EXPECT_EQ(ended, 3) << "nobody waits for ever";

  // The battle record received above names this story, so it is found and becomes the chosen one
  // again. A search that fails leaves storyId as it was.
  EXPECT_TRUE(manager.GetStory(100010102, PlayStoryState::BattleNow));
  EXPECT_EQ(manager.storyId, 100010102);
  EXPECT_FALSE(manager.GetStory(100010199, PlayStoryState::BattleNow));
  EXPECT_EQ(manager.storyId, 100010102);
}

TEST_F(StoryManagerTest, TellsOnceThatMoreIsToCome) {
  int told = 0;
  const StoryManager::Done done(network, [&] { told++; });
  Stories({"100010101:5", "100010102:5", "100010201:5"});
  // The regular stories of chapter 1 are read and the last of them is chosen, so there is a
  // message to give; while prevStoryClear is untouched it is left out and done is called at once.
  manager.Choose({.story = 100010201});
  manager.ShowStoryStop(done);
  EXPECT_EQ(told, 1) << "it was told";
  manager.prevStoryClear = false;
  manager.ShowStoryStop(done);
  Settle();
  EXPECT_EQ(System(), "SystemMessage");
  EXPECT_EQ(told, 1);
  Close("[OK]");
  EXPECT_EQ(told, 2);
  // Set again so that the chosen story, which is outside the main quest, is what keeps the message
  // away.
  manager.prevStoryClear = false;
  manager.Choose({.story = 700010101});
  manager.ShowStoryStop(done);
  EXPECT_EQ(told, 3);
}

TEST_F(StoryManagerTest, NewStoriesWaitForTheirPopupOrOpenInTheirList) {
  // isUnlock is passed to OnAddUserStoryInfo, isReading becomes isShowSideStory, and news is the
  // expected outcome. Some ids stand twice with one flag changed: 100010102 turns from popup to
  // effect with isUnlock, 200010102 with isReading, and 700010101 needs isUnlock for its effect.
  struct {
    const char* story;
    bool isUnlock, isReading;
    const char* news;
  } cases[] = {
      {"100010102", false, false, "popup"}, {"100010102", true, false, "effect"}, {"100019901", true, false, "popup"},
      {"200010101", false, false, ""},      {"200010102", false, false, "popup"}, {"200010102", false, true, "effect"},
      {"300010102", true, true, "popup"},   {"400010102", true, false, "popup"},  {"400010201", true, false, ""},
      {"400010202", true, false, "effect"}, {"400010281", true, false, "popup"},  {"400010282", true, false, "effect"},
      {"400010302", true, false, ""},       {"600010101", true, true, "popup"},   {"700010101", true, true, "effect"},
      {"700010101", false, true, "popup"},  {"900010101", true, true, ""},        {"1000020101", true, false, "effect"},
  };
  for (const auto& [story, isUnlock, isReading, news] : cases) {
    // The manager keeps added stories and the effect id between calls; without this a case would
    // see the news of the one before.
    manager.ClearAddedStory();
    manager.unlockEffectStoryId = 0;
    manager.isShowSideStory = isReading;
    manager.OnAddUserStoryInfo(std::make_shared<proto::UserStoryInfo>(
                                   proto::UserStoryInfo{.storyid = std::stoi(story), .state = StoryState::Open}),
                               isUnlock);
    // The popup is asked for first, so a case that left both behind would read popup.
    EXPECT_EQ(manager.isAddStory()          ? "popup"
              : manager.unlockEffectStoryId ? "effect"
                                            : "",
              std::string(news))
        << story << isUnlock << isReading;
  }

  manager.ClearAddedStory();
  manager.isShowSideStory = false;
  Stories({"500070102:2"});
  EXPECT_TRUE(manager.isAddStory());
  manager.ClearAddedStory(StoryType::Chara, 0);
  Stories({"500070102:1"});
  Stories({"500070102:2"});
  EXPECT_FALSE(manager.isAddStory()) << "its popup was there";
  EXPECT_EQ(manager.unlockEffectStoryId, 500070102);

  Stories({"400010102:2"});
  EXPECT_TRUE(manager.isAddStory());
  Stories({"400010102:5"});
  EXPECT_FALSE(manager.isAddStory()) << "the player has read it meanwhile";
}

TEST_F(StoryManagerTest, PopupsFollowEachOtherUntilTheLastOrAChoice) {
  std::vector<std::string> closed;
  const StoryManager::Shown note(network, [&](PageEvent* ev) { closed.push_back(ev ? ev->name : "none"); });
  manager.ShowAdded(note);
  // With nothing added the callback comes at once with a null event, noted as none. The exchange
  // empties the list, so that later checks see new calls alone.
  EXPECT_THAT(std::exchange(closed, {}), ElementsAre("none"));

  // Four types bring one story each. [BACK] drops a story and opens the next popup without a word
  // to the callback, 3 and then 2 being left; [YES] stops the series and its event is handed on.
  Stories({"100010101:2", "300010102:2", "700010101:2", "400010102:2"});
  manager.ShowAdded(note);
  Settle();
  EXPECT_EQ(System(), "CommonStoryChapterUnlock");
  Close("[BACK]");
  EXPECT_EQ(manager.addedStory.size(), 3u);
  Close("[BACK]");
  EXPECT_EQ(manager.addedStory.size(), 2u) << "then that of the event";
  EXPECT_THAT(closed, IsEmpty());
  Close("[YES]");
  EXPECT_THAT(std::exchange(closed, {}), ElementsAre("[YES]"));
  EXPECT_EQ(System(), "");
  manager.ShowAdded(note);
  EXPECT_THAT(closed, ElementsAre("none"));
  EXPECT_TRUE(manager.isAddStory()) << "quests have no popup";
}

namespace {

struct CharacterStoriesTest : CardsTest {
  GameManager& game = engine::SceneObject::Create("Game").Add<GameManager>();
  StoryManager& manager = engine::SceneObject::Create("Story").Add<StoryManager>();
};

} // namespace

TEST_F(CharacterStoriesTest, OnlyOfThoseWhoseCardsThePlayerHas) {
  using enum StoryManager::TitleFilter;
  // Readings are given in katakana and come out as hiragana: ミラ becomes みら. ポ falls into the は
  // row, so Crow is in TaToHa. Nobody has an open story but no card, and stays out of the lists.
  const TableMaker<CharaContainer> names("chara", "key,name,kana\n1,Mira,ミラ\n2,Crow,ポクロウ\n3,Nobody,ヴィ\n");
  Receive(R"("user_story":[{"modify":[{"storyid":500010101,"state":5},{"storyid":500010201,"state":3},
    {"storyid":500010301,"state":2},{"storyid":500020101,"state":5},{"storyid":500030101,"state":2}]}])");
  ReceiveBattleCards(BattleCard(3, mira) + "," + BattleCard(4, crow));
  const auto list = [&](StoryManager::TitleFilter filter) {
    std::string list;
    for (const auto& item : manager.GetCharacterStoryLargeItems(StoryType::Chara, filter)) {
      list += std::to_string(item.llll) + "/" + std::to_string(item.mm) + (item.isClear ? "!" : "") + item.ruby + " ";
    }
    return list;
  };
  EXPECT_EQ(list(None), "1/2!みら 2/1ぽくろう ");
  // New picks Mira's book 3, the one still at state 2; Crow's single story is at 5 and brings
  // nothing.
  EXPECT_EQ(list(New), "1/3!みら ");
  EXPECT_EQ(list(AToSa), "");
  EXPECT_EQ(list(TaToHa), "2/1ぽくろう ");
  EXPECT_EQ(list(MaToWa), "1/2!みら ");
  EXPECT_TRUE(StoryManager::IsExistNewStory(StoryType::Chara, MaToWa));
  EXPECT_FALSE(StoryManager::IsExistNewStory(StoryType::Chara, TaToHa));
}
