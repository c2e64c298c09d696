/*
 * Plays short scripts on a stage and a page that write down what they are told, and compares the
 * notes as one line of text. Play turns rows into a script table, has the player read it and
 * starts it. Commands that take no time run before PlayAdventure returns; for the others Pass
 * moves the clock and the world on, frame by frame.
 */
#include "assets/load/AssetLoader.h"
#include "data/tables/AdventureScript.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/text/Strings.h"
#include "game/story/script/AdventurePlayer.h"
#include "game/story/script/ScriptCommand.h"
#include "stage/story/AdventureFacadeMock.h"
#include "tests/LogCapture.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/game/story/script/QuietPage.h"
#include "ui/images/ImageEx.h"

namespace {

using engine::Vector3;

// Everything that happens, in its order: "face mira Smile", "say 1: text".
std::vector<std::string> happened;
void Note(const std::string& what) {
  happened.push_back(what);
}

struct NotingStage : AdventureFacadeMock {
  // Answers at once, so a motion takes no time, except for the id in stuck, which leaves a command
  // waiting without end.
  void PlayMotion(const std::string& key, int32_t id, float, const Done& done) override {
    Note("move " + key + " " + std::to_string(id));
    if (id != stuck) done();
  }
  void SetCharacterFace(const std::string& key, FaceType face, bool keep, float speed) override {
    Note("face " + key + " " + std::string(engine::EnumName(face)) + (keep ? " keep " : " ") + engine::ToText(speed));
  }
  void SetLookAtAngles(const std::string&, const engine::Vector2& angles, float, const Done&, bool) override {
    Note("look " + engine::ToText(angles.x) + " " + engine::ToText(angles.y)); // and forgets to answer
  }
  void SetCameraPos(const Vector3& to) override { camera = to; }
  Vector3 GetCameraPos() override { return camera; }
  Vector3 initCameraPos() override { return {0, 1, -4}; }
  void SetCameraEulerAngles(const Vector3& to) override { angles = to; }
  Vector3 GetCameraEulerAngles() override { return angles; }
  void SetActorPos(const std::string&, const Vector3& to) override { actor = to; }
  Vector3 GetActorPos(const std::string&) override { return actor; }

  int32_t stuck = 99; // a motion that never ends
  Vector3 camera{0, 1, -4}, angles{0, 0, 0}, actor{2, 0, 0};
};

struct NotingPage : QuietPage {
  void SetMessage(int32_t id, const std::string& name, const std::string& text, const std::string& voice, bool mouth,
                  const std::string&) override {
    Note(name + ": " + text + (id ? " " + std::to_string(id) : "") + (voice.empty() ? "" : " " + voice) +
         (mouth ? "" : " silent"));
  }
  void SetChoices(const std::vector<std::string>&, const engine::Callback<void(int32_t)>& on_select) override {
    // The choice is made before SetChoices returns; its index counts from 0.
    on_select(answer);
  }
  ImageEx* GetFadeImage() override { return cover.Get(); }

  int32_t answer = 0;
  engine::Ref<ImageEx> cover;
};

// Ends the play from inside a running command; the object below makes it known to scripts as
// EndForTests.
struct EndForTestsCmd final : ScriptCommand<0> {
  engine::Task<> Do() override {
    player->Interruption();
    return {};
  }
};
const AdvCommandClass<EndForTestsCmd> endForTests;

struct FailForTestsCmd final : ScriptCommand<0> {
  engine::Task<> Do() override { throw std::runtime_error("on purpose"); }
};
const AdvCommandClass<FailForTestsCmd> failForTests;

struct AdventurePlayerTest : testing::Test {
  // The notes are shared by the tests of this file, so each begins with none.
  AdventurePlayerTest() { happened.clear(); }

  // "Talk mira|Hello" a row, "+" before one that runs with the row above.
  void Read(const std::vector<std::string>& rows) {
    std::string source = "key,command,isAdd,param1,param2,param3,param4\n";
    for (size_t i = 0; i < rows.size(); i++) {
      const bool isAdded = rows[i].starts_with('+');
      const std::string row = rows[i].substr(isAdded);
      const size_t space = std::min(row.find(' '), row.size());
      source += std::to_string(i + 1) + "," + row.substr(0, space) + "," + (isAdded ? "1" : "");
      std::string parameters = space < row.size() ? row.substr(space + 1) : "";
      for (std::string_view parameter : engine::Split(parameters, '|')) {
        // The quotes keep the commas of a vector such as (0,0,10) within one column.
        source += ",\"" + std::string(parameter) + "\"";
      }
      // Fills up the columns to four: two parameters have one bar between them, which leaves 3 - 1
      // = 2 commas. A fifth parameter would make the count negative, and the string constructor
      // would throw.
      source += std::string(size_t(3 - std::ranges::count(parameters, '|')), ',') + "\n";
    }
    const TableMaker<AdventureScript> script("adventurescript", source);
    player->ReadScript(script.Get());
  }
  void Play(const std::vector<std::string>& rows) {
    Read(rows);
    player->SetOnEndAdventure([](bool isSuccess) { Note(isSuccess ? "END" : "BROKEN OFF"); });
    player->PlayAdventure(&stage, &page);
  }
  void Pass(double seconds) {
    // The half rounds to the nearest number of 0.1-second frames, so 0.3 gives 3.
    for (int i = 0; i < int(seconds * 10 + 0.5); i++) {
      clock.Pass(0.1);
      world.Frame();
    }
  }
  static std::string Take() {
    std::string all;
    for (const std::string& what : std::exchange(happened, {})) all += (all.empty() ? "" : ", ") + what;
    return all;
  }

  engine::ManualClock clock;
  // The loader is created within this world, so the world has to be declared before the player,
  // which is then destroyed ahead of it.
  engine::World world;
  engine::LogCapture log;
  std::unique_ptr<AdventurePlayer> player =
      std::make_unique<AdventurePlayer>(&engine::SceneObject::Create("Loader").Add<AssetLoader>());
  NotingStage stage;
  NotingPage page;
};

} // namespace

TEST_F(AdventurePlayerTest, AStepEndsWithItsLastCommand) {
  // The first three rows are one step. Its motions answer at once and the Wait of 0.5 holds it:
  // 0.4 and 0.1 seconds count, the 0.3 in the pause don't. Then <br> becomes a line break, and a
  // leading # turns the mouth off.
  Play({"CharaMotion a|1", "+Wait 0.5", "+CharaMotion b|2", "Talk a|one<br>line|7", "Talk a|#two|vc_story_1"});
  EXPECT_EQ(Take(), "move a 1, move b 2");
  Pass(0.4);
  EXPECT_EQ(Take(), "");
  player->Pause();
  Pass(0.3);
  EXPECT_EQ(Take(), "");
  player->Resume();
  Pass(0.1);
  EXPECT_EQ(Take(), "a: one\nline 7, a: two vc_story_1 silent, END");
  EXPECT_FALSE(player->isPlaying());
}

TEST_F(AdventurePlayerTest, JumpsComeAfterTheirStep) {
  page.answer = 1;
  // Index 1 is the second choice and leads to Q_2. The unknown label nowhere is passed over. The
  // jump to end waits for its step, so the row added to it is still spoken, and of the two labels
  // named end the first counts.
  Play({"Choices yes|no||Q", "Talk a|never", "LabelPoint Q_1", "Talk a|yes", "GoToLabel end", "LabelPoint Q_2",
        "GoToLabel nowhere", "Talk a|no", "GoToLabel end", "+Talk a|with it", "Talk a|never", "LabelPoint end",
        "Talk a|end", "LabelPoint end"});
  EXPECT_EQ(Take(), "a: no, a: with it, a: end, END");
}

TEST_F(AdventurePlayerTest, ScreensAreTriedWithAQuestion) {
  page.answer = 1;
  player->DebugCreateCommandFlow();
  player->PlayAdventure(&stage, &page);
  EXPECT_EQ(Take(), "<player>: どれにしようか。, <player>: 選んだのは、2");
  EXPECT_FALSE(player->isPlaying());
}

// Whatever is left of a script that was ended from within doesn't run, and another one may begin at once.
TEST_F(AdventurePlayerTest, EndsFromWithin) {
  // Play sets a callback of its own after this one, and both are called in that order: b speaks
  // before BROKEN OFF is noted. The end of the second script notes nothing more.
  player->SetOnEndAdventure({player.get(), [this](bool) {
                               Read({"Talk b|next"});
                               player->PlayAdventure(&stage, &page);
                             }});
  Play({"Talk a|first", "EndForTests", "+Talk a|never", "Talk a|never"});
  EXPECT_EQ(Take(), "a: first, b: next, BROKEN OFF");
  Pass(0.2);
  EXPECT_EQ(Take(), "");

  // Motion 99 gives no answer, so the step would hang. Skip ends the play as a success, a second
  // Skip changes nothing, and the time that passes later wakes nothing up.
  Play({"Wait 1", "+CharaMotion a|99||Wait", "Talk a|never"});
  Pass(0.3);
  player->Skip();
  player->Skip();
  Pass(2);
  EXPECT_EQ(Take(), "move a 99, END");
}

TEST_F(AdventurePlayerTest, ACircleWithoutAWaitLeavesTheGameAlive) {
  // No row here takes time; that Play returns at all shows that the player breaks out of the
  // circle by itself.
  Play({"LabelPoint a", "GoToLabel a"});
  Pass(0.2);
  EXPECT_TRUE(log.Has("goes round"));
  player->Interruption();
  EXPECT_EQ(Take(), "BROKEN OFF");
}

TEST_F(AdventurePlayerTest, NobodyWaitsForWhatNeverAnswers) {
  // Angles change places: (30,10) arrives as 10 and 30, and of (1,2,3) the third is dropped. The
  // command that throws is passed over and the script goes on.
  Play({"CharaLookAt a|(30,10)|1|Wait", "FailForTests", "Talk 3|", "Choices", "Modal nothing", "Effect none|3",
        "CardFullImage 100100101_02_e", "ItemIcon 5", "Movie play|none", "WaitClosePage popup", "PageCheck HomeTop|a|b",
        "CharaLookAt a|(1,2,3)|0", "Talk a|end"});
  Pass(0.3);
  EXPECT_EQ(Take(), "look 10 30, look 2 1, a: end, END");
}

TEST_F(AdventurePlayerTest, RowsThatDontReadAreLeftOut) {
  // Face names are matched with their case, so smile is refused; the number 3 is taken as
  // Serious_close, and a missing speed is 0.
  Play({"CharaFace a|smile", "CharaFace a|Smile|true", "CharaFace a|3||2", "Chara a|x|0|Smile", "NoSuchCommand",
        "Tips abc", "Tips tips_5|no", "ModalButton Skill|x", "CameraSlide far|1", "Fade In|1|xyz", "Wait soon",
        "PageChange", "MaintenanceCheck Nothing", "Talk a|end"});
  EXPECT_EQ(Take(), "face a Smile keep 0, face a Serious_close 2, a: end, END");
}

TEST_F(AdventurePlayerTest, TheCameraMoves) {
  Play({"CameraRoll (0,0,10)|1", "CameraRoll (0,0,5)|1|Wait", "CameraSlide (1,0,0)|0.5", "CameraSlide (1,0,0)|0",
        "Wait 0.2", "CameraShake 0.3|(1,1,0)|(3,4,0)", "Shake mira|0|(1,1,0)|(3,4,0)"});
  // No frame has passed yet: the second roll brings the first to its end, 10, and then adds 5 over
  // its own second.
  EXPECT_FLOAT_EQ(stage.angles.z, 10) << "the second begins where the first one leads";
  Pass(1);
  EXPECT_FLOAT_EQ(stage.angles.z, 15);
  Pass(0.6);
  EXPECT_EQ(stage.camera, Vector3(1, 1, -4)) << "from where it began, not from where it is";
  Pass(0.3);
  EXPECT_NE(stage.camera, Vector3(1, 1, -4));
  Pass(0.4);
  EXPECT_EQ(stage.camera, Vector3(1, 1, -4));
  EXPECT_EQ(stage.actor, Vector3(2, 0, 0));
  EXPECT_EQ(Take(), "END");
}

TEST_F(AdventurePlayerTest, ThePictureVanishesAndComesBack) {
  page.cover = &engine::SceneObject::Create("Cover").Add<ImageEx>();
  page.cover->Object().SetActive(false);
  Play({"Fade Out|0", "Wait 0.3", "Fade In|0.2"});
  Pass(0.2);
  // Fade Out with 0 seconds switches on the cover, inactive until then, at full strength; Fade In
  // switches it off again at its end.
  EXPECT_TRUE(page.cover->Object().IsActive());
  EXPECT_EQ(page.cover->GetColor().a, 1);
  Pass(0.8);
  EXPECT_FALSE(page.cover->Object().IsActive());
  EXPECT_EQ(Take(), "END");
}
