/*
 * Plays the stage of stories inside the whole game and checks its people, backgrounds, camera and
 * effects. The fixture loads the adventure scene, waits for its AdventureFacade, starts its
 * initialization and hides the page on top. The tests then call the facade as a script would. Much
 * of what they ask for ends frames later and is reported through a Done callback, so they collect
 * the answers in a string or a flag and let the game run until these are complete.
 */
#include "assets/load/AssetLoader.h"
#include "engine/device/Screen.h"
#include "engine/objects/Template.h"
#include "engine/objects/World.h"
#include "game/story/script/AdventurePlayer.h"
#include "stage/model/CharaModel.h"
#include "stage/render/RenderManager.h"
#include "stage/story/AdventureCharacterObject.h"
#include "stage/story/AdventureFacade.h"
#include "stage/story/AdventurePostEffectSetting.h"
#include "tests/game/story/script/QuietPage.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

using engine::Vector3;

// The stage of stories with real people, in the whole game, without the page above it.
struct StoryStageTest : PageTest {
  // The facade exists only once the scene has been loaded, so the instance is taken after both
  // waits. Members are made before this body runs, so the loader is ready for the first call.
  StoryStageTest() {
    HaveBeenHome();
    loader.LoadScene(AssetPath("xor/one/adventure/adventure_00"), false);
    WaitUntil([this] { return !loader.isLoading(); });
    WaitUntil([] { return AdventureFacade::isValid(); });
    stage = AdventureFacade::instance();
    loader.StartTask(stage->OnInitialized());
    PageManager::instance()->mainContext->TopPage()->Object().SetActive(false); // it would hide the stage
  }
  ~StoryStageTest() override {
    // A test may have released the stage already; the reference is then empty, and nothing is
    // released twice.
    if (stage) stage->OnRelease();
  }

  // Gives the key as the talk name too, which is how Person finds somebody later. The callback
  // writes to a local variable, so this must not return before it has been called.
  void Load(const char* model, const char* key) {
    bool isThere = false;
    stage->LoadCharacterModel(model, key, key, {&loader, [&isThere] { isThere = true; }});
    WaitUntil([&isThere] { return isThere; });
  }
  static AdventureCharacterObject& Person(const std::string& key) {
    engine::SceneObject* characters = AdventureFacade::instance()->go_charModelTop.Get();
    for (auto* person : characters->GetAllBelow<AdventureCharacterObject>()) {
      if (person->talkName == key) return *person;
    }
    // Ends the test with the missing name, where a caller would otherwise need to check for null.
    throw std::runtime_error("nobody is called " + key);
  }

  AssetLoader& loader = Kept().Add<AssetLoader>();
  engine::Ref<AdventureFacade> stage;

 private:
  static engine::SceneObject& Kept() {
    engine::SceneObject& object = engine::SceneObject::Create("Loader");
    // The constructor loads another scene. Without this the loader would go away with the old
    // scene while still at work.
    object.KeepAcrossScenes();
    return object;
  }
};

} // namespace

TEST_F(StoryStageTest, PeopleStandLookAndFade) {
  Load("chr_001_001_01", "mira");
  Load("chr_004_001_01", "garen");
  stage->SetCharacterSpike("mira", 2);
  stage->SetCharacterSpike("garen", 4);
  EXPECT_EQ(stage->GetActorPos("mira"), Vector3(-0.6f, 0, 0));
  AdventureCharacterObject& mira = Person("mira");
  ASSERT_TRUE(mira.charaModel());
  // The height isn't fixed: it is worked out from where the model's head is by default, so that
  // tall and short people fit the picture.
  EXPECT_FLOAT_EQ(mira.Object().Position().y,
                  stage->CalcAutoAdjustHumanHeight(mira.charaModel()->defaultHeadLocalPos.y));

  std::string answers;
  const auto note = [this, &answers](const char* what) {
    return IAdventureFacade::Done{&loader, [&answers, what] { answers += what; }};
  };
  stage->SetLookAtAngles("garen", {0, 40}, 0.2f, note(" turned"), false);
  // Somebody who isn't there must still be answered, and at once, or a script waiting for the
  // motion would never go on.
  stage->PlayMotion("nobody", 2, 0, note(" nobody"));
  stage->SetLookAtTarget("mira", "garen", 0, note(" at once"), 3);
  stage->PlayMotion("mira", 2, 0, note(" moved"));
  stage->SetCharaAlpha("garen", 1, 0, 0.3f);
  EXPECT_TRUE(stage->IsCharaAlphaChanging("garen"));
  // Only the missing person and the look that takes no time have answered by now. The other two
  // need frames: the motion's answer comes next, and the turn, though begun first, takes 0.2
  // seconds and is last.
  EXPECT_EQ(answers, " nobody at once");
  PassSeconds(1);
  EXPECT_EQ(answers, " nobody at once moved turned");
  EXPECT_FALSE(stage->IsCharaAlphaChanging("garen"));
  EXPECT_EQ(Person("garen").charaModel()->alpha(), 0);

  // A look turns the eyes once, not further with every frame.
  const engine::SceneObject* eye = mira.charaModel()->GetTransform(CharaModel::TransformType::L_Eye);
  const engine::Quaternion turned = eye->LocalRotation();
  PassSeconds(1);
  // The dot product of two unit quaternions is the cosine of half the angle between them, and its
  // sign doesn't matter, as q and -q are the same rotation. 0.98 allows about 23 degrees, which
  // leaves room for the motion of the head but not for a turn that adds up.
  EXPECT_GT(std::abs(dot(turned, eye->LocalRotation())), 0.98f);
  stage->DeleteCharacterModel("mira");
  // For somebody who is gone the key itself comes back as the name.
  EXPECT_EQ(stage->GetTalkName("mira"), "mira");
}

TEST_F(StoryStageTest, PlacesChangeOneAfterTheOther) {
  std::string changes;
  const auto note = [this, &changes](const char* what) {
    return IAdventureFacade::Done{&loader, [&changes, what] { changes += what; }};
  };
  stage->SetBackGround(1, 0.3f, 0, note("a"), true);
  // This change takes no time, yet its answer may come only after that of the first, which takes
  // 0.3 seconds. The order abc shows that the changes wait in a queue.
  stage->SetBackGround(1005, 0, 23, note("b"), true);
  stage->SetBackGround(2, 0.2f, 11, note("c"), false);
  WaitUntil([&changes] { return changes.size() == 3; });
  EXPECT_EQ(changes, "abc");
}

// The camera belongs to the story only as long as its stage is there.
TEST_F(StoryStageTest, GivesTheCameraBack) {
  const engine::Camera& camera = *RenderManager::instance()->mainCamera;
  EXPECT_EQ(stage->initCameraPos(), Vector3(0, 1.12f, -4.6f));
  EXPECT_FLOAT_EQ(camera.fieldOfView, 20.5f);
  EXPECT_TRUE(camera.target);
  // Under this name the call moves the main camera instead of a person.
  stage->SetActorPos("カメラ", {1, 1, -5});
  EXPECT_EQ(camera.Object().Position(), Vector3(1, 1, -5));
  stage->OnRelease();
  // The stage doesn't end within OnRelease, so the camera is looked at only when the facade is
  // gone.
  WaitUntil([] { return !AdventureFacade::isValid(); });
  EXPECT_NE(camera.fieldOfView, 20.5f);
}

TEST_F(StoryStageTest, ASquareWindowCutsNobodyOff) {
  const engine::Camera& camera = *RenderManager::instance()->mainCamera;
  // Tells how far from the left edge the outermost place stands, as a part of the window's width,
  // so that windows of different sizes can be compared. The short wait lets the camera follow a
  // new size.
  const auto shareOnTheLeft = [&] {
    PassSeconds(0.1);
    constexpr int outermost = 1;
    return camera.WorldToScreen(stage->GetLookAtPos(outermost)).x / camera.PixelRect().width;
  };
  const float usual = shareOnTheLeft();
  EXPECT_GT(usual, 0);
  engine::Screen::Current().Resize(640, 640);
  EXPECT_NEAR(shareOnTheLeft(), usual, 0.01f);
  const engine::Bounds picture = stage->background->renderers[0]->WorldBounds();
  // To keep the same width in a square window the camera has to show more above and below. The
  // picture's upper edge must still lie beyond that of the window.
  EXPECT_GT(camera.WorldToScreen(picture.Max()).y, camera.PixelRect().height) << "the picture behind them ends";
}

// A whole story in the game, read as fast as it goes.
TEST_F(StoryStageTest, TheFirstStoryIsPlayed) {
  struct Reader : engine::Tracked, QuietPage {
    engine::Task<> DoWaitMessage() override {
      co_await engine::Seconds(0.8);
      if (++lines % 3 == 1) show("story_" + std::to_string(lines));
    }
    void SetMessage(int32_t, const std::string& name, const std::string&, const std::string&, bool,
                    const std::string&) override {
      AdventureFacade::instance()->SetTalkChara(name);
    }
    std::function<void(const std::string&)> show;
    int lines = 0;
  } page;
  page.show = [this](const std::string& name) { Picture(name); };
  AdventurePlayer player(&loader);
  bool isTold = false;
  player.SetOnEndAdventure({&loader, [&isTold](bool isSuccess) { isTold = isSuccess; }});
  player.LoadAndPlayAdventure("adv_script_100010101", stage.Get(), &page);
  // Playing begins only after loading. Waiting just for the end would be over at once, before the
  // story has started.
  WaitUntil([&player] { return player.isPlaying(); });
  WaitUntil([&player] { return !player.isPlaying(); });
  EXPECT_TRUE(isTold);
  EXPECT_GT(page.lines, 15);
}

TEST_F(StoryStageTest, ATemplateNamesEffectsOfTheCamera) {
  std::vector<std::string> errors;
  const auto stage = engine::TemplateFromJson(R"({"name": "Effects", "components": [
      {"class": "AdventurePostEffectSetting", "fields": {"effectList": [
        {"setName": "dusk", "effect": {"vignette": {"strength": 2}}},
        {"setName": "memory", "effect": {"vignette": {"strength": 3}}}]}}]})",
                                              {}, &errors);
  // Comparing the printed list makes a failure show the messages themselves.
  EXPECT_EQ(testing::PrintToString(errors), "{}");
  const auto* effects = engine::SceneObject::Clone(*stage).Get<AdventurePostEffectSetting>();
  ASSERT_TRUE(effects && effects->GetEffectParams("memory"));
  // The second entry of the list is found by its setName, and an unknown name gives null instead
  // of some other entry.
  EXPECT_EQ(effects->GetEffectParams("memory")->vignette.strength, 3);
  EXPECT_FALSE(effects->GetEffectParams("dawn"));
}
