/*
 * Tests the pages that put a question to a new player, or to one who comes from the profile: name,
 * sex, graphic quality and the end of the service. Ask opens a page "Question" above the asking
 * one and puts a real page in its place, so that closing it can be seen in the hierarchy. Player
 * data arrives through Receive, and choices are checked by the request last sent or by the
 * settings. The last test is about pause and focus notices instead.
 */
#include "core/device/ApplicationPause.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/utility/Utility.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/home/UserManager.h"
#include "pages/start/CommonClose.h"
#include "pages/start/GraphicSetting.h"
#include "pages/start/UserName.h"
#include "pages/start/UserSex.h"
#include "records/Login.h"
#include "settings/OutGameSettings.h"
#include "stage/render/InGameQualitySettings.h"
#include "tests/app/GameDesk.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

namespace {

struct NewPlayerTest : GameDesk {
  NewPlayerTest() : GameDesk({"ProfileTop", "Opening", "Question"}) {
    Login();
    // These values are the starting point for the tests: "Mira" is what the profile shows, and 4
    // is what is sent again when no other sex was chosen.
    Receive(R"("user":[{"modify":[{"sex":4}]}],"user_name":[{"modify":[{"name":"Mira"}]}])");
  }
  ~NewPlayerTest() override { PlayerPrefsWrapper::DeleteAll(); }

  // In place of the page "Question", above the one that asks.
  template <class T>
  T& Ask(const char* from) {
    // Two changes are needed, so that the asking page lies below and is what remains once the
    // question has closed.
    for (const char* name : {from, "Question"}) {
      pages->mainContext->Change(name);
      Settle();
    }
    T& page = *engine::SceneObject::Clone(*engine::MakeTemplate<T>()).template Get<T>();
    PageHierarchy::Data& place = *pages->mainContext->hierarchy.last();
    // Page and place must point at each other: the page finds its entry through hierarchyData, and
    // the hierarchy finds the new page through place.page.
    page.hierarchyData = &place;
    place.page = &page;
    const PageEvent::Var ev = PageEvent::Make();
    // The origin decides how the page begins. From "Opening" the name field is empty, while from
    // "ProfileTop" it holds the present name and the close button is shown.
    ev->page = from;
    page.StartTask(page.OnInitialize(*ev.obj()));
    return page;
  }
  bool IsAsking() const { return pages->mainContext->hierarchy.last()->name == "Question"; }
  // Gives 0 when no request is noted, which lets a test state that nothing was sent.
  int Sent() const { return requests.empty() ? 0 : requests.back().method; }

  engine::SceneObject& main = engine::SceneObject::Create("Main");
  UserManager& user = main.Add<UserManager>();
};

constexpr int ChangeUserName = 276, ChangeUserSex = 277;

} // namespace

TEST_F(NewPlayerTest, ANameIsAskedForUntilTheServerTakesIt) {
  UserName& page = Ask<UserName>("Opening");
  EXPECT_EQ(page.txt_Name->GetText(), "");
  page.SendEvent("[OK]");
  Settle();
  EXPECT_EQ(System(), "SystemMessage") << "there is no name";
  EXPECT_EQ(Sent(), 0);
  Close("[OK]");

  // Thirteen characters go in. The flame, two units in UTF-16, is dropped whole, and of the twelve
  // others the last two are cut, which leaves ten.
  page.txt_Name->Append("灯\U0001F525守り見習いの見習いさん");
  EXPECT_EQ(page.txt_Name->GetText(), "灯守り見習いの見習い") << "neither half characters nor more than ten";
  EXPECT_TRUE(page.btn_Button->IsInteractable());
  page.SendEvent("[OK]");
  ASSERT_EQ(Sent(), ChangeUserName);
  Answer(Warning(-1));
  Settle();
  EXPECT_EQ(System(), "SystemMessage");
  Close("[OK]");
  EXPECT_TRUE(IsAsking());
  EXPECT_EQ(page.txt_Name->GetText(), "灯守り見習いの見習い");

  page.SendEvent("[OK]");
  ASSERT_EQ(Sent(), ChangeUserName);
  Answer("");
  Settle();
  EXPECT_FALSE(IsAsking());
}

TEST_F(NewPlayerTest, TheProfileChangesWhatIsThere) {
  UserName& name = Ask<UserName>("ProfileTop");
  EXPECT_EQ(name.txt_Name->GetText(), "Mira");
  EXPECT_TRUE(name.go_CloseButton->IsActive() && !name.go_Message->IsActive());
  pages->mainContext->Change("[BACK]");
  Settle();

  UserSex& sex = Ask<UserSex>("ProfileTop");
  // The rounds send 2 with appearance 1 and 5 with appearance 2. Neither may count as a choice, so
  // the request still carries the 4 that was received.
  for (int appearance : {1, 2}) sex.SendEvent("Radio", appearance == 1 ? 2 : 5);
  sex.SendEvent("[OK]");
  ASSERT_EQ(Sent(), ChangeUserSex);
  EXPECT_EQ(requests.back().json, R"({"sex":4})") << "no choice was made";
  Answer(Warning(-1));
  Settle();
  EXPECT_EQ(System(), "SystemMessage");
  Close("[OK]");
  EXPECT_FALSE(sex.isBusy()) << "it can be tried again";

  // After these two events without a number the request carries 2 in place of 4.
  sex.SendEvent("_Radio");
  sex.SendEvent("_Radio");
  sex.SendEvent("[OK]");
  EXPECT_EQ(requests.back().json, R"({"sex":2})");
  Answer("");
  Settle();
  EXPECT_FALSE(IsAsking());
}

TEST_F(NewPlayerTest, TheQualityBeginsWithTheDevicesOwn) {
  const auto& quality = main.Add<InGameQualitySettings>();
  // A value set beforehand shows that opening the page from "Opening" replaces it with the
  // device's default.
  settings.option.ingameQuality = 2;
  GraphicSetting& page = Ask<GraphicSetting>("Opening");
  EXPECT_EQ(settings.option.ingameQuality, settings.GetDefaultOptionInGameQuality());
  page.SendEvent("Radio", 2);
  page.SendEvent("[YES]");
  Settle();
  EXPECT_FALSE(IsAsking());
  // Emptying the option first makes sure that the 2 is read from what was saved and isn't left
  // over in memory.
  settings.option = {};
  settings.LoadOption();
  EXPECT_EQ(settings.option.ingameQuality, 2);
  EXPECT_EQ(settings.option.graphicQuorinAdventureQuality, 2);
  EXPECT_EQ(&quality.setting(), &quality.high) << "the next scene is drawn by it";
}

TEST_F(NewPlayerTest, TheEndOfTheServiceHasFourFaces) {
  const int64_t now = Utility::GetUnixTimeNow();
  using enum RefundState;
  struct Case {
    int64_t deadline;
    RefundState state;
    int coins; // -1: unknown
    CommonClose::ClosedType type;
    const char* point;
  };
  // A deadline of 0 doesn't count as passed: with 120 coins it still gives Refund. One that lies
  // 1000 before now gives Farewell, although the state is InAppEnable and 5 coins are left.
  for (const Case& c :
       {Case{0, InAppEnable, 120, CommonClose::Refund, "120"},
        Case{now + 1000, InAppEnable, 0, CommonClose::NothingLeft, "0"},
        Case{0, InAppEnable, -1, CommonClose::NothingLeft, "-"},
        Case{0, InAppClosed, 5, CommonClose::RefundClosed, "5"}, Case{0, NotStarted, 5, CommonClose::Farewell, "5"},
        Case{now - 1000, InAppEnable, 5, CommonClose::Farewell, "5"}}) {
    settings.serviceDeadline = c.deadline;
    auto& login = *Network::ilogin();
    login.gateinData = std::make_shared<proto::GateinReceiveData>();
    login.gateinData->refund_state = c.state;
    // Refund data of an earlier case must go, because its absence is a case of its own: the page
    // then shows "-" and treats it as nothing left.
    login.refundData = nullptr;
    if (c.coins >= 0) {
      login.refundData = std::make_shared<proto::GetRefundInfoReceiveData>();
      login.refundData->native_coin = c.coins;
    }
    CommonClose& page = Ask<CommonClose>("Opening");
    SCOPED_TRACE(c.type);
    EXPECT_EQ(CommonClose::GetServiceClosedType(), c.type);
    EXPECT_EQ(page.txt_Point->GetText(), c.point);
    // The comparison rests on the order of the ClosedType values: Refund and NothingLeft show the
    // button, RefundClosed and Farewell don't.
    EXPECT_EQ(page.go_RefundButton->IsActive(), c.type <= CommonClose::NothingLeft);
    EXPECT_EQ(page.go_PlayerInfo->IsActive(), c.type != CommonClose::Farewell);
  }
}

TEST_F(NewPlayerTest, LeavingTheGameIsToldOnce) {
  std::string told;
  ApplicationPause::AddComponentTo(main, {&main, [&](bool isPause) { told += isPause ? "left " : "back "; }});
  // Leaving and returning are told twice over, as pause and as focus. Four notices may therefore
  // add no more than two words.
  world.TellPaused(true);
  world.TellFocused(false);
  world.TellPaused(false);
  world.TellFocused(true);
  EXPECT_EQ(told, "left back ");
}
