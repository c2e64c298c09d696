/*
 * Drives the two delete dialogs, for the account and for the play data, without their pages around
 * them. A dialog is cloned from a template and initialized by hand, and events then go straight to
 * its OnEvent. Preferences hold the uuid and server name that a deletion may clear, so they serve
 * as the evidence of what was forgotten. Answers come either from the test itself, through Answer,
 * or from the test's server once a login address is set.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/objects/MakeTemplate.h"
#include "net/login/AuthCode.h"
#include "pages/start/MenuAccountDelete03.h"
#include "pages/start/MenuPlayDataDelete03.h"
#include "records/player/User.h"
#include "tests/app/CountedResets.h"
#include "tests/app/GameDesk.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

namespace {

struct DeleteConfirmationTest : GameDesk {
  DeleteConfirmationTest() : GameDesk({"TitleTop", "Maintenance"}) {
    PlayerPrefsWrapper::DeleteAll();
    PlayerPrefsWrapper::ForceUpdateUUID("device");
    PlayerPrefsWrapper::SetServerName("second");
    AuthCode::Set("code");
  }
  ~DeleteConfirmationTest() override { PlayerPrefsWrapper::DeleteAll(); }

  template <class T>
  T& Open() {
    // The task that OnInitialize gives is dropped on purpose: the tests go on at once with the
    // dialog as it stands after the call.
    T& dialog = *engine::SceneObject::Clone(*engine::MakeTemplate<T>()).template Get<T>();
    static_cast<void>(dialog.OnInitialize(*PageEvent::Make().obj()));
    return dialog;
  }
  static void Press(PageBase& dialog, const char* event) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = event;
    dialog.OnEvent(*ev.obj());
  }
};

} // namespace

TEST_F(DeleteConfirmationTest, ThePlayerMustTickThatItIsMeant) {
  auto& dialog = Open<MenuAccountDelete03>();
  dialog.cmp_Switcher->group = nullptr; // it is one by itself
  EXPECT_FALSE(dialog.btn_Yes->Interactable());
  Press(dialog, "SelectSwitcher");
  EXPECT_TRUE(dialog.btn_Yes->Interactable());
  Press(dialog, "SelectSwitcher");
  EXPECT_FALSE(dialog.btn_Yes->Interactable());
}

TEST_F(DeleteConfirmationTest, OnlyASuccessForgetsThePlayer) {
  auto& dialog = Open<MenuAccountDelete03>();
  Press(dialog, "[YES]");
  ASSERT_EQ(requests.size(), 1u) << "the title has logged in already";
  EXPECT_EQ(requests[0].method, proto::DeleteAccountSendData::Method);
  EXPECT_TRUE(dialog.isBusy());
  // A refusal must release the dialog and leave the uuid, since the same dialog is pressed again
  // further down.
  Answer(Warning(-1));
  EXPECT_FALSE(dialog.isBusy());
  EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), "device");
  Settle();
  EXPECT_EQ(System(), "SystemMessage") << "it tells why";
  Close("[CLOSE]");

  world.Load("Empty", engine::LoadScene::Add); // from the first one on, the game's own scenes are known
  Settle();
  // The counter has to exist before the press, or a reset caused by the answer would go uncounted.
  const CountedResets resets;
  Press(dialog, "[YES]");
  Answer("");
  EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), "");
  EXPECT_EQ(AuthCode::Get(), "");
  EXPECT_EQ(PlayerPrefsWrapper::GetServerName(""), "second") << "a choice of this device";
  Settle();
  EXPECT_EQ(resets.Count(), 1);
}

TEST_F(DeleteConfirmationTest, DataThatWentToAnotherDeviceIsGoneHereToo) {
  struct {
    const char* login;
    bool isPlayData, isForgotten;
  } const cases[] = {{R"({"res_code":-409})", false, false},
                     {R"({"res_code":-100})", true, false},
                     {R"({"res_code":-409})", true, true}};
  Network::ilogin()->gateinData = std::make_shared<proto::GateinReceiveData>();
  Network::ilogin()->loginUrl = server.Address("/login");
  // The uuid is set once by the fixture and not renewed between rounds, so the row that forgets it
  // stands last. Code -409 clears it for play data but not for an account, and -100 leaves it in
  // place.
  for (const auto& [login, isPlayData, isForgotten] : cases) {
    SCOPED_TRACE(std::string(login) + (isPlayData ? " play data" : " account"));
    answer = [reply = login](const Asked&) { return Reply(reply); };
    // Login data left from an earlier round would count as a session, and the press would then not
    // begin with a login.
    Network::ilogin()->loginData.reset();
    PageBase& dialog = isPlayData ? static_cast<PageBase&>(Open<MenuPlayDataDelete03>()) : Open<MenuAccountDelete03>();
    Press(dialog, "[YES]");
    ASSERT_TRUE(dialog.isBusy());
    ASSERT_TRUE(Reaches([&] { return !dialog.isBusy(); }));
    EXPECT_EQ(PlayerPrefsWrapper::GetUuid().empty(), isForgotten);
    EXPECT_TRUE(requests.empty()) << "there is no session";
  }
}
