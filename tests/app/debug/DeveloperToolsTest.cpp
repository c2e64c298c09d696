/*
 * Drives the tools for testers and developers on a desk with two blank pages and checks what they
 * answer, find, tolerate, record and clone. Tests open pages through Open, which waits until the
 * change is over, and touch the screen through Touch, which runs its own frames. The recorder's
 * switch and the options for log errors are static, so the tests that change them set them again
 * before they end.
 */
#include "app/debug/AutomationPageInfo.h"
#include "app/debug/AutomationQuorinMainObjectInfo.h"
#include "app/debug/AutomationQuorinUserInfo.h"
#include "app/debug/CheckDetectionError.h"
#include "app/debug/ModelStressTest.h"
#include "app/debug/OperationRecorder.h"
#include "app/start/Main.h"
#include "battle/stage/InGameCharacterObject.h"
#include "engine/device/Input.h"
#include "engine/draw/Shader.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/motion/Animator.h"
#include "game/home/UserManager.h"
#include "records/player/User.h"
#include "tests/app/GameDesk.h"
#include "ui/text/TextEx.h"

namespace {

struct DeveloperToolsTest : GameDesk {
  DeveloperToolsTest() : GameDesk({"HomeTop", "ShopTop"}) {}

  // Settle runs 40 frames of a thirtieth of a second, about 1.3 seconds, so the page stands when
  // this returns.
  void Open(const char* name) {
    pages->mainContext->Change(name);
    Settle();
  }
  void Touch(engine::Vector2 from, engine::Vector2 to) {
    engine::Input& input = engine::Input::Current();
    // Began and Ended each get a frame of their own, so the tools see a press first and its
    // release one frame later.
    for (const auto& [phase, place] : {std::pair{engine::TouchPhase::Began, from}, {engine::TouchPhase::Ended, to}}) {
      input.BeginFrame();
      input.TellTouch(0, phase, place);
      clock.Pass(1 / 30.0);
      world.Frame();
    }
    input.BeginFrame();
  }
};

} // namespace

TEST_F(DeveloperToolsTest, TestsAskWhatThePlayerSees) {
  const AutomationPageInfo info;
  // With no page open the answer is null and not an empty name.
  EXPECT_TRUE(info.GetPageInfo({"GetFrontPageName"}).IsNull());
  Open("HomeTop");
  Open("ShopTop");
  EXPECT_EQ(info.GetPageInfo({"GetFrontPageName"}).Get<std::string>(), "ShopTop");
  EXPECT_TRUE(info.GetPageInfo({"CheckPageName", "ShopTop"}).Get<bool>());
  // A number in place of the name counts as another page: the answer is false although Get is
  // handed true.
  EXPECT_FALSE(info.GetPageInfo({"CheckPageName", 5}).Get<bool>(true));
  EXPECT_TRUE(info.GetPageInfo({"CheckCurrentPageSceneName", "Main"}).Get<bool>());
  // The page questions expect the command first, so a leading null spoils them. The question about
  // the user below has its command in second place.
  EXPECT_TRUE(info.GetPageInfo({nullptr, "GetFrontPageName"}).IsNull());

  // Without Settle the change is still under way, and ShopTop no longer counts as the page in
  // front.
  pages->mainContext->Change("HomeTop");
  EXPECT_TRUE(info.GetPageInfo({"GetIsChanging"}).Get<bool>());
  EXPECT_FALSE(info.CheckPageName("ShopTop"));

  engine::SceneObject::Create("user").Add<UserManager>().userNameInfo =
      std::make_shared<proto::UserNameInfo>(proto::UserNameInfo{"ミラ"});
  const auto user = AutomationQuorinUserInfo().GetInfo({nullptr, "GetUserInfo"});
  ASSERT_TRUE(user.GetShared<AutomationQuorinUserInfo::UserInfo>());
  EXPECT_EQ(user.GetShared<AutomationQuorinUserInfo::UserInfo>()->name, "ミラ");
}

TEST_F(DeveloperToolsTest, OnlyActiveObjectsAreFoundByName) {
  engine::SceneObject& top = engine::SceneObject::Create("Title");
  top.SetActive(false);
  engine::SceneObject& inner = engine::SceneObject::Create("Title", &top);
  // The outer object has the name too but is switched off, so the inner one is found. Its own
  // switch decides: that its parent is inactive doesn't hide it.
  EXPECT_EQ(AutomationQuorinMainObjectInfo::SearchChild("Title", top), &inner);
  EXPECT_EQ(AutomationQuorinMainObjectInfo::SearchChild("Tit", top), nullptr);
}

TEST_F(DeveloperToolsTest, ErrorsOfTheLogAreToleratedByTheirKind) {
  const char* failed = "load : DownLoad xor/one/a";
  EXPECT_TRUE(CheckDetectionError::CheckAllError(failed));
  CheckDetectionError::SetOptionsAutomationParam({false});
  EXPECT_FALSE(CheckDetectionError::CheckAllError(failed));
  EXPECT_TRUE(CheckDetectionError::CheckAllError("NullReference"));
  CheckDetectionError::SetOptions(true, false, true);
  EXPECT_FALSE(CheckDetectionError::CheckAllError("NullReference"));
  // The options are static and would outlast this test, so they are set to true again.
  CheckDetectionError::SetOptions(true, true, true);
}

TEST_F(DeveloperToolsTest, TapsAndPagesBecomeAScript) {
  const std::string folder = testing::TempDir() + "recorder";
  engine::KeepFilesBelow(folder);
  auto& recorder = engine::SceneObject::Create("recorder").Add<OperationRecorder>();
  Open("HomeTop");
  OperationRecorder::SetIsRecording(true);
  Touch({568, 320}, {568 + 11, 320}); // less than a hundredth of the screen
  Open("ShopTop");
  // The script holds shares of the 1136 x 640 screen and counts y from the top: x 568 becomes 0.5,
  // and y 640, the upper edge, becomes 0.
  Touch({0, 640}, {568, 640});
  // The script is read only after the recorder has gone, and Destroy needs the frame that follows
  // to take effect.
  engine::Destroy(&recorder.Object());
  world.Frame();
  OperationRecorder::SetIsRecording(false);

  const std::string logs = engine::DataFolder() + "/StreamingAssets/ActionLog";
  const auto files = engine::ListFiles(logs, "ActionLog_");
  ASSERT_FALSE(files.empty());
  const std::string script = engine::ReadFile(logs + "/" + files[0]).value_or("");
  EXPECT_NE(script.find("\nTap,HomeTopでタップ,0.5,0.5\nWaitExistsPage,ShopTopのページが表示するまで待機,ShopTop,3\n"
                        "Swipe,ShopTopでスワイプ,0,0,0.5,0\n"),
            script.npos)
      << script;
  // The list is static, so it is emptied by hand, and the folder for files is set back for the
  // tests that follow.
  OperationRecorder::recorderDataList.Clear();
  engine::DeleteFolder(folder);
  engine::KeepFilesBelow("");
}

TEST_F(DeveloperToolsTest, TheStressTestSeatsOneCharacterAfterTheOther) {
  auto& test = engine::SceneObject::Create("test").Add<ModelStressTest>();
  auto& count = engine::SceneObject::Create("ex_ModelNum", &test.Object()).Add<TextEx>();
  test.Inc(nullptr);
  // Without a sender Inc adds nobody.
  EXPECT_TRUE(test.chrs.empty());
  for (int i = 0; i < 14; i++) test.Inc(&test.Object());
  EXPECT_EQ(count.GetText(), "14");
  EXPECT_EQ(test.chrs[4]->Object().Name(), "199000002");
  EXPECT_EQ(test.chrs[13]->Object().Name(), "199000000");
  const engine::Vector3 place = test.chrs[4]->Object().LocalPosition();
  EXPECT_NEAR(place.x, -6, 1e-4);
  EXPECT_NEAR(place.z, 2.4, 1e-4);

  engine::DestroyNow(&test.chrs[2]->Object());
  test.Dec();
  test.Inc(&test.Object());
  // Of 14 characters one was destroyed from outside and Dec took one, then Inc added one: 14 - 1 -
  // 1 + 1 = 13. The destroyed one must not stay in the list as a dead entry.
  EXPECT_EQ(test.chrs.size(), 13u);
  EXPECT_EQ(test.chrs.back()->Object().Name(), "199000011");
}

TEST_F(DeveloperToolsTest, ADeepCloneSharesNothingThatCouldBeChanged) {
  engine::Material material(&engine::Shader::Add("Plain", "#vertex\nvoid main() {}\n#fragment\nvoid main() {}"));
  engine::Mesh mesh;
  mesh.SetVertices(std::vector<engine::SkinnedVertex>(3));
  mesh.SetIndices(std::vector<uint32_t>{0, 1, 2});
  mesh.bindPoses.resize(1);
  engine::AnimationClip usual, own;
  engine::StateMachine states;
  engine::OverrideController controller(&states);
  controller.Replace(&usual, &own);

  engine::SceneObject& figure = engine::SceneObject::Create("figure");
  figure.Add<engine::Animator>().SetController(&controller);
  for (const char* name : {"body", "head"}) {
    auto& part = engine::SceneObject::Create(name, &figure).Add<engine::SkinnedMeshRenderer>();
    part.mesh = &mesh;
    part.materials = {&material};
  }
  engine::SceneObject& copy = ModelStressTest::DeepClone(figure);
  const auto parts = copy.GetAllBelow<engine::SkinnedMeshRenderer>();
  ASSERT_EQ(parts.size(), 2u);
  EXPECT_NE(parts[0]->mesh.Get(), &mesh);
  EXPECT_NE(parts[0]->materials[0].Get(), &material);
  // Both parts shared one mesh, so the copy has one new mesh for both and not one for each.
  EXPECT_EQ(parts[0]->mesh, parts[1]->mesh);
  EXPECT_EQ(parts[0]->mesh->VertexCount(), 3u);
  const auto* controls = copy.Get<engine::Animator>()->Controller();
  EXPECT_NE(controls, &controller);
  // The clone still replaces the usual clip, but by a copy: neither the original's own clip nor
  // the usual one may come out.
  EXPECT_NE(controls->Played(&usual), &own);
  EXPECT_NE(controls->Played(&usual), &usual);
}
