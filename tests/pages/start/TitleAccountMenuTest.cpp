/*
 * Checks what the account menu above the title lets a player do, given an id, a name and an open
 * service. The fixture builds a small set of pages, joins the menu to the two delete dialogs and
 * lets the server answer from two strings that a test may change. Press turns a whole visit to the
 * menu into one string of requests, message and opened page, then goes back to the title. The
 * cases can thus be compared as text and run one after the other.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/device/Device.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "tests/app/GameDesk.h"
#include "tests/data/tables/TableMaker.h"

namespace {

// The menu above the title, and a login server that answers as the test says.
struct TitleAccountMenuTest : GameDesk {
  TitleAccountMenuTest() : GameDesk({"TitleTop", "TitleAccountMenu", "MenuAccountDelete03", "MenuPlayDataDelete03"}) {
    // The indices follow the names given to GameDesk: 1 is the menu, 2 the account dialog and 3
    // the play data dialog. A change in that list must be repeated here.
    std::vector<PageData>& all = container->scenes[0].pages;
    all[1].className = "TitleAccountMenu";
    all[1].transitions = {{"ToAccountDeleteMenu", all[2].guid, {}}, {"ToPlayDeleteMenu", all[3].guid, {}}};
    login.gateinData = std::make_shared<proto::GateinReceiveData>();
    login.loginUrl = server.Address("/login");
    // The reply is chosen when a request arrives, not now, so a test can set tokenReply or
    // backupReply between two presses.
    answer = [this](const Asked& request) {
      const bool isToken = request.path.find("getbackuptoken") != std::string::npos;
      return Reply(isToken ? tokenReply : backupReply);
    };
    PlayerPrefsWrapper::DeleteAll();
    pages->mainContext->Change("TitleTop");
    Settle();
  }
  ~TitleAccountMenuTest() override { PlayerPrefsWrapper::DeleteAll(); }

  // Until the server has answered and the menu has made something of it.
  void Rest() {
    Settle();
    // A failed ASSERT leaves this method but not the test that called it.
    ASSERT_TRUE(Reaches([this] { return IsIdle() && !pages->mainContext->isBusyTotal(); }));
    Settle();
  }
  // Opens the menu and presses one of its buttons. Gives what the player is told, the page that opened, or what the
  // server was asked for.
  std::string Press(const char* event) {
    pages->mainContext->Change("TitleAccountMenu");
    Rest();
    pages->mainContext->SendEvent(event);
    Rest();
    std::string outcome;
    // A path that ends in "/getbackuptoken.php" adds "getbackuptoken.php " with a space behind it,
    // which is why the expected texts end in one.
    for (const Asked& request : TakeAsked()) outcome += request.path.substr(request.path.rfind('/') + 1) + " ";
    // The message is read from the event that opened it and then closed, or it would still be
    // found at the next press.
    if (const auto* belt = pages->systemContext->FindPage<BlankPage>()) {
      outcome += belt->initEvent()->GetString(0);
      Close("[CLOSE]");
    }
    // Goes back until the title alone is left. With title, menu and dialog open there are two
    // steps: the first notes the dialog, the second passes over the menu in silence.
    for (int open = pages->mainContext->hierarchy.count(); open > 1; open--) {
      const std::string top = pages->mainContext->hierarchy.dataList.datas.back()->name;
      if (top != "TitleAccountMenu") outcome += top;
      pages->mainContext->SendEvent("[BACK]");
      Settle();
    }
    return outcome;
  }

  Pelmo::LoginsvClient& login = *Network::ilogin();
  // With the token refused by default, a press that reaches the server ends after this one
  // request.
  std::string tokenReply = R"({"res_code":-1})", backupReply = R"({"res_code":0})";
  OutGameSettings& outGame = engine::SceneObject::Create("OutGame").Add<OutGameSettings>();
  engine::Device device;
  // Declared after device and so destroyed before it, while the device it points to still exists.
  engine::ScopedValue<engine::Device*> used{engine::Device::replacement, &device};
  // The messages that the tests expect come from this table, so a text changed here must be
  // changed in the cases too.
  TableMaker<StringContainer> strings{"string",
                                      "group,key,text\naccount_menu_caution,1,a player is here\n"
                                      "account_menu_caution,2,no player is here\nattention_gavrin_mainte,0,closed\n"
                                      "system,12,not taken over\n"};
};

} // namespace

TEST_F(TitleAccountMenuTest, TellsWhatStandsInTheWay) {
  // Named flags keep the rows readable: !hasId is simply false.
  constexpr bool hasId = true, hasName = true, isOpen = true;
  struct {
    const char* event;
    bool id, name, service;
    const char* outcome;
  } const cases[] = {
      {"DataBackup", hasId, hasName, isOpen, "getbackuptoken.php "},
      {"DataBackup", hasId, hasName, !isOpen, "closed"},
      {"DataBackup", hasId, !hasName, isOpen, "no player is here"},
      {"DataBackup", !hasId, hasName, isOpen, "no player is here"},
      {"DataTakeOver", !hasId, !hasName, isOpen, "getbackuptoken.php "},
      {"DataTakeOver", !hasId, !hasName, !isOpen, "closed"},
      {"DataTakeOver", hasId, hasName, isOpen, "a player is here"},
      {"DataDelete", hasId, hasName, isOpen, ""},
      {"DataDelete", !hasId, !hasName, isOpen, "no player is here"},
      {"ToAccountDelete", hasId, hasName, isOpen, "MenuAccountDelete03"},
      {"ToAccountDelete", hasId, !hasName, isOpen, "no player is here"},
      {"ToPlayDeleteMenu", hasId, hasName, isOpen, "MenuPlayDataDelete03"},
      {"ToPlayDeleteMenu", hasId, !hasName, isOpen, "no player is here"},
      {"ToAccountDeleteMenu", !hasId, !hasName, isOpen, "no player is here"},
  };
  // A player counts as present when both id and name are there; for DataBackup either one alone
  // gives "no player is here". An empty outcome means that no request, message or page followed.
  for (const auto& [event, id, name, service, outcome] : cases) {
    SCOPED_TRACE(std::string(event) + (id ? " id" : "") + (name ? " name" : "") + (service ? " service" : ""));
    // Id and name of the row before would otherwise remain where this row wants none.
    PlayerPrefsWrapper::DeleteAll();
    if (id) PlayerPrefsWrapper::ForceUpdateUUID("device");
    if (name) PlayerPrefsWrapper::SetUserNameInfo({"Mira"});
    // An empty token is how the menu sees a closed service.
    login.gateinData->native_token = service ? "token" : "";
    EXPECT_EQ(Press(event), outcome);
  }
}

TEST_F(TitleAccountMenuTest, OnlyWhatTheServerConfirmsIsTakenOver) {
  login.gateinData->native_token = "token";
  outGame.gavrinBackupTakeOverTest.url = "https://accounts/?";
  tokenReply = R"({"res_code":0,"backup_token":"t"})";
  const std::string uuid = PlayerPrefsWrapper::InitUUID();

  // The token is granted but the registration isn't confirmed, so both requests appear and the
  // refusal follows them.
  EXPECT_EQ(Press("DataTakeOver"), "getbackuptoken.php isbackupregist.php not taken over");
  EXPECT_EQ(device.openedAddress, "https://accounts/?token=t&type=2");
  // An unconfirmed id is not in use but isn't lost either: it waits as the former uuid until the
  // server confirms it.
  EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), "");
  EXPECT_EQ(PlayerPrefsWrapper::GetPreUuid(), uuid);

  backupReply = R"({"res_code":0,"is_backup_regist":1})";
  EXPECT_EQ(Press("DataTakeOver"), "isbackupregist.php getbackuptoken.php isbackupregist.php ")
      << "from the second time on the menu asks when it opens";
  // Now that the server reports a registration, the id set aside before is the player's uuid
  // again.
  EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), uuid);
}
