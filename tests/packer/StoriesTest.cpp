/*
 * Converts stories written as text into tables of commands and checks the complaints, the camera
 * and the effects, then plays the game's own stories to their end. Read puts a story beside a
 * small cast and lists the assets that come of it. ProblemsIn and ForEachCommand convert the
 * scripts among them, one to gather messages, the other to go through the commands in order. The
 * last test reads the real content and moves a manual clock on frame by frame.
 */
#include <filesystem>
#include <random>

#include <gtest/gtest.h>

#include "assets/load/AssetLoader.h"
#include "data/tables/TableBytes.h"
#include "data/utility/Utility.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "game/story/script/AdventurePlayer.h"
#include "stage/story/AdventureFacadeMock.h"
#include "tests/LogCapture.h"
#include "tests/game/story/script/QuietPage.h"
#include "tools/packer/stories/StoryKind.h"

namespace {

// What becomes of stories that people write.
TextAssets Read(const std::string& story) {
  auto texts = std::make_shared<ContentTexts>("nowhere");
  texts->Add("stories/town.cast.txt",
             "place TOWN 1 ef_adv_fog\nreading 灯守り ともり\nanybody\n  Normal n-\n  Smile fu fu\n"
             "person ミラ chr_001_001_01 mira\nperson テオ chr_002_001_01 teo\n"
             "person リク chr_003_001_01 riku\nperson ユズ chr_006_001_01 yuzu\n");
  texts->Add("stories/a.story.txt", story);
  TextAssets assets{.texts = texts};
  ListStories(assets);
  return assets;
}

// Complaints arise at two times, while the story is listed and while its script is converted. Both
// are gathered here, one to a line, so an empty result means that neither step objected.
std::string ProblemsIn(const std::string& story) {
  const TextAssets assets = Read(story);
  std::string problems;
  for (const std::string& complaint : assets.complaints) problems += complaint + "\n";
  for (const TextAssets::Asset& asset : assets.assets) {
    if (!asset.path.starts_with("xor/one/adv_script")) continue;
    Conversion conversion(asset.source);
    asset.convert(conversion);
    for (const std::string& complaint : conversion.complaints) problems += complaint + "\n";
  }
  return problems;
}

// Each command of a story, with its first parameter.
void ForEachCommand(const std::string& story, auto take) {
  // The loop runs over a member of a temporary, which keeps the whole result of Read alive until
  // the loop ends.
  for (const TextAssets::Asset& asset : Read(story).assets) {
    if (!asset.path.starts_with("xor/one/adv_script")) continue;
    Conversion conversion(asset.source);
    asset.convert(conversion);
    std::unique_ptr<TableAsset> table;
    TableFromBytes(conversion.assets.at(0).bytes, table);
    // Casting to a reference throws if the bytes hold another kind of table, so the test fails
    // here instead of reading wrong rows.
    const auto& rows = dynamic_cast<const AdventureScript&>(*table);
    for (int32_t i = 0; i < rows.length(); i++) {
      AsciiString command;
      rows.At(i).command(command);
      take(command.ToString(), rows.At(i).param1());
    }
  }
}

// Where the camera goes last, from where it begins.
engine::Vector3 LastCameraOf(const std::string& story) {
  engine::Vector3 last(0);
  ForEachCommand(story, [&last](const std::string& command, const std::string& parameter) {
    if (command == "CameraSlide") Utility::TryParseVector(parameter, last);
  });
  return last;
}

} // namespace

TEST(StoriesTest, TellWhereSomethingIsWrong) {
  const std::string start = "== 7 x\ncast ミラ 2 Smile, テオ 4 Normal\nopen\n";
  // A story without mistakes comes first: it shows that the shared start causes no complaint that
  // a case below could be mistaken for.
  EXPECT_EQ(ProblemsIn(start + "ミラ Smile 2: 灯守り！ {0.5 テオ Shy}\n? a | b\n-\n*: a\n-\n*: b\n.\nclose\n"), "");
  const std::pair<const char*, const char*> cases[] = {
      {"wobble ミラ", "4: 'wobble' is no word"},
      {"bg MOON", "4: there is no place MOON"},
      {"enter ガレン 3 Smile", "4: nobody on the stage is called ガレン"},
      {"leave ガレン", "4: ガレン isn't there"},
      {"? a | b\n-\n*: a\n.", "7: 2 answers have 1 branches"},
      {"ミラ smile: a", "4: a parameter can't be read: CharaFace ミラ smile"},
      {"! NoSuchCommand", "4: there is no command NoSuchCommand"},
      {"! Wait", "4: a parameter can't be read: Wait"},
      {"! CharaFade ガレン In", "4: ガレン isn't there"},
      {"! LabelPoint a\n! GoToLabel a", "4: this goes round without a wait"},
      {"! LabelPoint a\nwait 1\n! GoToLabel a\nwait 1", "7: this is never reached"},
      {"! LabelPoint a\nwait 1\n! GoToLabel a", "from here the story never ends"},
      {"! GoToLabel a", "4: there is no label a"},
      {"remove ミラ\n! Chara テオ 9 0 Smile", "5: the stage has no mark 9"},
      {"to テオ -1.2\n! CharaSpike テオ 2\nミラ: a", "ミラ stands in somebody else"},
      {"ミラ: <blink>a", "4: an unknown mark: <blink>a"},
      {"! PageChange NoSuchPage", "4: there is no page NoSuchPage"},
      {"? この答えは、ボタンにはあまりにも長すぎるのです | b", "4: too long an answer"},
      {"full: a<line>b<line>c<line>d", "4: too long for the log"},
  };
  for (const auto& [lines, problem] : cases) {
    EXPECT_NE(ProblemsIn(start + lines + "\n").find(problem), std::string::npos) << lines << "\n"
                                                                                 << ProblemsIn(start + lines + "\n");
  }
}

TEST(StoriesTest, NobodyIsCutInHalfWhenTheCameraComesCloser) {
  const struct {
    const char* cast;
    // Where the cast stands, by mark: 1 to 4 lie at -1.2, -.6, 0 and .6.
    std::vector<double> places;
  } cases[] = {
      {"ミラ 2 Smile, テオ 4 Normal", {-.6, .6}},
      {"テオ 1 Normal, ミラ 2 Smile, リク 3 Normal, ユズ 4 Smile", {-1.2, -.6, 0, .6}},
  };
  for (const auto& [cast, places] : cases) {
    const engine::Vector3 camera = LastCameraOf(std::string("== 7 x\ncast ") + cast + "\nopen\ncam ミラ 1\nミラ: a\n");
    EXPECT_GT(camera.z, .5) << "it stays where it is";
    const double view = (4.6 - double(camera.z)) * .321; // so much to each side
    constexpr double body = .29;
    for (const double place : places) {
      const double fromMiddle = std::abs(place - double(camera.x));
      // A body has to be wholly inside the view or wholly outside. With the camera at x = -.6 and
      // z = 1 the view is 3.6 * .321 = 1.16 to each side; somebody at .6 is 1.2 away and reaches
      // from .91 to 1.49, so the edge would cut through and this would fail.
      EXPECT_TRUE(fromMiddle + body <= view || fromMiddle - body >= view) << cast << ": " << place;
    }
  }
}

TEST(StoriesTest, TheCameraGoesBackWhateverIsAnswered) {
  const std::string story =
      "== 7 x\ncast ミラ 2 Smile\nopen\ncam ミラ 1\nミラ: a\ncam\n? a | b\n-\nミラ: a\n-\nミラ: b\n.\n";
  EXPECT_EQ(LastCameraOf(story), engine::Vector3(0));
  // LastCameraOf takes the rows in their written order and follows no branches, so where the last
  // slide stands has to be checked as well: it must come before the choice.
  std::vector<std::string> commands;
  ForEachCommand(story, [&commands](const std::string& command, const std::string&) { commands.push_back(command); });
  const auto choice = std::ranges::find(commands, "Choices");
  ASSERT_NE(choice, commands.end());
  EXPECT_EQ(std::count(choice, commands.end(), "CameraSlide"), 0) << "the first answer's words alone would move it";
}

TEST(StoriesTest, NothingDriftsOnIntoTheNextScene) {
  for (const std::string air : {"bg TOWN\nlamps", "bg TOWN\nair sparks", "lamps"}) {
    std::set<std::string> drifting;
    ForEachCommand("== 7 x\ncast ミラ 2 Smile\nopen\n" + air + "\nclose\nbg TOWN",
                   [&drifting](const std::string& command, const std::string& effect) {
                     // Whenever a background comes, what began before it must have been stopped,
                     // by its name or by an EffectStop without one, which ends everything.
                     if (command == "Background") EXPECT_TRUE(drifting.empty()) << *drifting.begin();
                     if (command == "Effect") drifting.insert(effect);
                     if (command == "EffectStop") effect.empty() ? drifting.clear() : void(drifting.erase(effect));
                   });
    // The last background brings effects again. An empty set here would mean that the check above
    // had nothing to look at.
    EXPECT_FALSE(drifting.empty()) << "the next scene has its own";
  }
}

// Every story of the game, read at once, without pages, stage and battle.
TEST(StoriesTest, AllOfTheGameEnd) {
  TextAssets assets{.texts = std::make_shared<ContentTexts>(ContentTexts::Read("content"))};
  ListStories(assets);
  engine::ManualClock clock;
  engine::World world;
  const engine::LogCapture log;
  AdventurePlayer player(&engine::SceneObject::Create("Loader").Add<AssetLoader>());
  AdventureFacadeMock stage;
  // The seed is fixed, so that a failing story fails again with the same answers and the same
  // breaks.
  std::minstd_rand chance(7);
  struct : QuietPage {
    void SetChoices(const std::vector<std::string>& choices,
                    const engine::Callback<void(int32_t)>& on_select) override {
      // Answers at once, with an index drawn from the number of filled choices. These have to come
      // before the empty ones, and there must be at least one, since it is the divisor.
      on_select(
          int32_t((*chance)() % size_t(std::ranges::count_if(choices, [](auto& each) { return !each.empty(); }))));
    }
    // A local type can't use the test's local variables, so the generator comes in by pointer,
    // which must be set before the first choice.
    std::minstd_rand* chance = nullptr;
  } page;
  page.chance = &chance;

  int count = 0;
  for (const TextAssets::Asset& asset : assets.assets) {
    if (!asset.path.starts_with("xor/one/adv_script/adv_")) continue;
    Conversion conversion(asset.source);
    asset.convert(conversion);
    EXPECT_EQ(conversion.complaints, std::vector<std::string>()) << asset.path;
    std::unique_ptr<TableAsset> table;
    TableFromBytes(conversion.assets.at(0).bytes, table);
    // To the end, skipped and broken off somewhere.
    for (const int frames : {3000, int(chance() % 60), int(chance() % 60)}) {
      player.ReadScript(dynamic_cast<const AdventureScript*>(table.get()));
      // These scripts are converted and counted all the same, only not played.
      if (player.isInGameAdventure()) continue;
      std::string end;
      // The word is appended and not assigned, so a second call would give "toldtold" and fail
      // below, as no call at all does.
      player.SetOnEndAdventure({&world, [&end](bool isSuccess) { end += isSuccess ? "told" : "broken off"; }});
      player.PlayAdventure(&stage, &page);
      for (int i = 0; i < frames && player.isPlaying(); i++) {
        clock.Pass(0.3);
        world.Frame();
      }
      // The count stays the same during one story, so both of its short runs are cut in the same
      // way, and the next story's in the other.
      if (player.isPlaying() && frames < 3000) count % 2 ? player.Skip() : player.Interruption();
      EXPECT_TRUE(end == "told" || (frames < 3000 && end == "broken off")) << asset.path << " " << end;
      EXPECT_FALSE(player.isPlaying());
    }
    count++;
  }
  // Without this the test would pass if the folder were empty or the paths had changed and no
  // script had been looked at.
  EXPECT_GT(count, 50);
  EXPECT_FALSE(log.Has("left out"));
}
