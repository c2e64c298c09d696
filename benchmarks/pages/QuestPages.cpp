/*
 * Measures the page of quests in two ways: the work until another tab is filled, and the longest
 * frames with a main story of 60 chapters. For the long story the page is opened once and left,
 * then the tables are replaced and the player's progress is written, and only then it is opened
 * again to be measured. From that replacement on the game reads the new tables.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "benchmarks/pages/PlayerData.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/player/Story.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"

// The page of quests: its tabs, and a story that has become long.

namespace {

// Opens the page through the main context with the event ToMainStory, the same name that ChangeTab
// posts to come back from the tower.
QuestSelectTop& OpenQuests(PageBench& game) {
  return game.Open<QuestSelectTop>([] {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = "ToMainStory";
    PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
  });
}

// Either of the two levels may be fading, in or out. A level without such a tween group counts as
// still.
bool IsFading(const QuestSelectTop& page) {
  for (const auto& level : {page.go_SelectChapterTop, page.go_SelectQuestTop}) {
    for (const char* name : {"FadeIn", "FadeOut"}) {
      const TweenGroup* group = TweenGroup::Find(level.Get(), name);
      if (group && group->isUnderWay()) return true;
    }
  }
  return false;
}

void ChangeTab(benchmark::State& state) {
  PageBench game;
  QuestSelectTop& page = OpenQuests(game);
  int frames = 0; // besides the fades
  // Posts the event and waits until the page has both the new category and its quiet, since the
  // category alone doesn't tell that the tab is filled. The count starts at 0 each time, so that
  // the counter holds the last change alone.
  const auto change = [&](const char* event, QuestCategory category) {
    frames = 0;
    page.PostEvent(event);
    game.WaitUntil([&] {
      const bool isThere = page.nowQuestCategory() == category && page.isQuiet();
      // The frame in which all is there isn't counted, and neither are those of a fade; what
      // remains is the time that the player waits for something else.
      if (!isThere && !IsFading(page)) frames++;
      return isThere;
    });
  };
  // Once before it counts: then nothing is loaded any more.
  for (const char* event : {"ToTower", "ToMainStory"}) {
    // There and back again: the page ends on the main story, so that the measured step to the
    // tower is a real change.
    page.PostEvent(event);
    game.Settle();
  }
  // The work of all frames is added up here, while the counter after the loop tells how many there
  // were.
  for (auto _ : state) state.counters["work ms"] = game.Total([&] { change("ToTower", QuestCategory::Tower); });
  state.counters["frames besides the fades"] = frames;
}
BENCHMARK(ChangeTab)->Name("quests/another tab until it is filled")->Iterations(1)->Unit(benchmark::kMillisecond);

// The first chapter and its first stage again and again, all of them open.
void WriteLongStory(int32_t chapters, int32_t stages) {
  constexpr int32_t firstBook = 1000101, firstStage = 100010101;
  // Static, because the game goes on reading these tables after the function has returned.
  static StoryBookContainer books;
  static StoryContainer stories;
  static BattleWaveContainer battles;
  std::vector<StoryBookRow> bookRows = StoryBookContainer::instance()->items;
  std::vector<StoryRow> storyRows = StoryContainer::instance()->items;
  auto battleRows = BattleWaveContainer::instance()->items;
  // The patterns for all the copies; the first chapter and its first stage must be in the tables.
  const StoryBookRow book = *StoryBookContainer::Find(firstBook);
  const StoryRow stage = *StoryContainer::Find(firstStage);
  const auto battle = *BattleWaveContainerEx::Get(BattleWaveContainer::instance(), BattleType::Story, firstStage);
  // Books with the same quotient as the first one belong to its group and give way to the copies.
  std::erase_if(bookRows, [](const StoryBookRow& row) {
    return row.key / ConstGen::StoryIdGroupMNum == firstBook / ConstGen::StoryIdGroupMNum;
  });
  std::erase_if(storyRows, [](const StoryRow& row) { return StoryId::GetStoryType(row.key) == StoryType::MainQuest; });

  proto::DiffUserStory played;
  for (int32_t chapter = 0; chapter < chapters; chapter++) {
    bookRows.push_back(book);
    // Keys count up from the first chapter: the sixtieth gets 1000101 + 59 = 1000160.
    bookRows.back().key = firstBook + chapter;
    for (int32_t i = 1; i <= stages; i++) {
      // Stages count from 1. The story, its battle and the player's progress must share this id,
      // or they wouldn't find each other.
      const int32_t id = StoryId::CreateStoryId(firstBook + chapter, i);
      storyRows.push_back(stage);
      storyRows.back().key = id;
      battleRows.push_back(battle);
      battleRows.back().key = BattleContentKey(BattleType::Story, id);
      proto::UserStoryInfo& story = played.modify.emplace_back();
      story.storyid = id;
      story.state = StoryState::OnceRewardReceived;
      story.subgoal_flag = 5;
    }
  }
  // All three tables are in place before the progress arrives, so that the stories it names exist
  // by then.
  Use(books, std::move(bookRows));
  Use(stories, std::move(storyRows));
  Use(battles, std::move(battleRows));
  proto::DiffResultReceiveData diff;
  diff.user_story = {played};
  TakePlayerData(diff);
}

void LongStory(benchmark::State& state) {
  constexpr int32_t chapters = 60, stages = 10;
  PageBench game;
  game.Settle();
  OpenQuests(game); // then nothing is loaded any more
  // Leaves the page, so that the measured opening begins from outside it.
  game.GoBack();
  WriteLongStory(chapters, stages);
  QuestSelectTop* page = nullptr;
  state.counters["opening: longest frame ms"] = game.Longest([&] { page = &OpenQuests(game); });
  state.counters["chapters"] = page->lst_QuestChapterScrollList->ItemCount();
  state.counters["stages: longest frame ms"] = game.Longest([&] {
    page->PostEvent("Story", chapters);
    game.Settle();
  });
  // Opening and choosing a chapter happen once before the loop and have their own counters; only
  // the scrolling falls into the loop's time.
  for (auto _ : state) state.counters["scrolling: longest frame ms"] = game.Scroll(*page->lst_QuestList);
}
BENCHMARK(LongStory)->Name("quests/60 chapters of 10 stages")->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
