/*
 * Plays a logged-in game with four pages and watches how the page contexts react to changes, back
 * keys, automatic events and running loads. A test orders a change, Settle lets it take effect,
 * and the outcome is read as the names of the open pages, the lowest first, or as the state of
 * music, cover and blocker. Page data is written into the shared container before the change or
 * call that reads it, so the order of these two steps counts.
 */
#include "engine/web/WebRequest.h"
#include "settings/OutGameSettings.h"
#include "sound/SoundManagerEx.h"
#include "stage/objects/StageObjectManager.h"
#include "tests/app/GameDesk.h"
#include "ui/navigation/PageGate.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

// Says by itself what the device's back key does on it, and notes the events that it gets.
class KeyPage : public Page {
 public:
  // Static because the tests name this page only by its class and hold no object of it. The values
  // outlive a test, so whoever presses the key sets answer and clears events first.
  static inline BackKey answer;
  static inline std::string events;

  BackKey OnBackKey() override { return answer; }
  bool OnEvent(PageEvent& ev) override {
    events += ev.name + " ";
    return ev.name == "BACK_KEY";
  }
  COMPONENT(KeyPage, Page)
};

// Cancels a step to Vault unless it starts from Cellar. It is built before the tests run and lives
// until the program ends, so it holds for each test here that goes to Vault.
const PageGate closed("Vault", [](const PageStep& step) {
  if (step.from->name != "Cellar") step.context.Cancel();
});

struct PageManagerTest : GameDesk {
  PageManagerTest() : GameDesk({"HomeTop", "Shelf", "Cellar", "Vault"}) { Login(); }
  void Go(const char* page) {
    pages->mainContext->Change(page);
    Settle();
  }
};

TEST_F(PageManagerTest, PagesSayWhatTheBackKeyDoes) {
  using enum PageBase::BackKey;
  Define("Main", {.name = "Door", .className = "KeyPage", .popup = true});
  Define("Main", {.name = "RaidResult", .popup = true}); // it has no class
  Go("HomeTop");
  Go("Shelf");
  const auto press = [this](PageBase::BackKey answer) {
    // While Door is on top this adds no second one, so the presses can follow each other; after
    // Back has closed it, this opens it again.
    Go("Door");
    // Set only once the page has settled, so that events sent while it opens are not counted as
    // the answer to the key.
    KeyPage::answer = answer;
    KeyPage::events.clear();
    pages->OnBackKey();
    Settle();
    return KeyPage::events + Main();
  };
  EXPECT_EQ(press(OwnEvent), "BACK_KEY HomeTop Shelf Door");
  EXPECT_EQ(press(Done), "HomeTop Shelf Door");
  EXPECT_EQ(press(Back), "[BACK] HomeTop Shelf");
  EXPECT_EQ(press(Below), "HomeTop Shelf") << "the shelf sends the player back, the door hears nothing";
  Go("RaidResult");
  pages->OnBackKey();
  Settle();
  EXPECT_EQ(Main(), "HomeTop Shelf RaidResult");
}

TEST_F(PageManagerTest, AGateKeepsAPageShut) {
  // From HomeTop the gate cancels Vault, so Cellar opens on HomeTop. From Cellar the same request
  // passes, which makes HomeTop Cellar Vault.
  for (const char* page : {"HomeTop", "Vault", "Cellar", "Vault"}) Go(page);
  EXPECT_EQ(Main(), "HomeTop Cellar Vault");
}

// A page to which automatic taps lead may have files to fetch first, and is busy until the player has agreed.
TEST_F(PageManagerTest, WhoIsLedSomewhereCanAnswerOnTheWay) {
  for (const char* context : {"Download", "System"}) {
    Define(context, {.name = std::string("Ask") + context, .className = "BlankPage"});
    Go("HomeTop");
    bool isThere = false;
    pages->mainContext->PlayAutoEvents({{.eventName = "Anything"}}, {pages, [&isThere] { isThere = true; }}, true);
    // Keeps the top page busy so that the automatic events can't come to their end yet. Without it
    // the callback could run before the dialog has been answered.
    engine::Hold busy = pages->mainContext->TopPage()->HoldBusy();
    Settle();
    UISystemManager& screen = *UISystemManager::instance();
    EXPECT_TRUE(screen.isFadeOut()) << "nobody needs to see how it goes on";

    // A dialog that needs an answer must be seen and tapped, so the cover and the blocker have to
    // give way although the automatic run goes on.
    pages->GetContext(context)->Change(std::string("Ask") + context);
    Settle();
    EXPECT_FALSE(screen.isFadeOut() || screen.isSystemBlocking()) << context;
    EXPECT_FALSE(isThere);
    pages->GetContext(context)->SendEvent("[OK]");
    busy.GiveBack();
    Settle();
    EXPECT_TRUE(isThere) << context;
    EXPECT_FALSE(screen.isFadeOut());
  }
}

// As after a battle, from which the way back is forgotten, on a slow line.
TEST_F(PageManagerTest, TheWayBackBeginsAtHomeHoweverLateTheHeaderComes) {
  container->scenes.push_back({.name = "Bar", .contextName = "Header"});
  Define("Bar", {.name = "Header", .className = "BlankPage"});
  // The header's change is ordered but can't finish while this is held, so Shelf opens first.
  // Shelf is also entered without HomeTop before it, and still the way back has to end there.
  engine::Hold isLoading = pages->headerContext->HoldBusy();
  pages->headerContext->Change("Header");
  Go("Shelf");
  isLoading.GiveBack();
  Settle();
  ASSERT_EQ(Open(pages->headerContext), "Header");
  Go("[BACK]");
  EXPECT_EQ(Main(), "HomeTop");
}

TEST_F(PageManagerTest, AButtonWithoutAWayDoesNothing) {
  Define("Main", {.name = "Draft"}); // has no class of its own
  Go("Draft");
  auto& button = engine::SceneObject::Create("button", &pages->mainContext->TopPage()->Object()).Add<ButtonEx>();
  // Draft is defined without transitions, so this event matches none. Main and system pages are
  // compared together, which would also show a dialog opened in answer.
  button.clickEventName = "ToNowhere";
  const std::string before = Main();
  button.SendClickEvent();
  Settle(20);
  EXPECT_EQ(Main() + System(), before);
}

TEST_F(PageManagerTest, HomeHasItsOwnMusic) {
  auto& sound = engine::SceneObject::Create("sound").Add<SoundManagerEx>();
  const auto plays = [&](const char* page, const char* music) {
    // The command has to be in the page data before Go opens the page. The name must be one of the
    // first scene, since the found entry is used at once.
    std::ranges::find(container->scenes[0].pages, page, &PageData::name)->commands = {{"BGM", {music, "100"}}};
    Go(page);
    return sound.GetBGMID();
  };
  EXPECT_EQ(plays("Shelf", "5"), 5);
  // HomeTop's 7 is recorded while 5 plays on. Cellar, opened above HomeTop, likewise records 9
  // without playing it.
  EXPECT_EQ(plays("HomeTop", "7"), 5) << "it chooses by what is recorded";
  EXPECT_EQ(pages->normalContext->lastBGMCommand_ID, 7);
  EXPECT_EQ(plays("Cellar", "9"), 5) << "above home";
  EXPECT_EQ(pages->normalContext->lastBGMCommand_ID, 9);
}

TEST_F(PageManagerTest, MusicIsOrderedByWhereThePlayerGoes) {
  auto& sound = engine::SceneObject::Create("sound").Add<SoundManagerEx>();
  const auto order = [this](const char* page, const char* command, const char* music) {
    std::ranges::find(container->scenes[0].pages, page, &PageData::name)->commands = {{command, {music, "100"}}};
  };
  // BGM_OPEN plays when Shelf opens as a new page, not on the way back to it: 5 on Shelf, 9 on
  // Cellar, and still 9 after going back.
  order("Shelf", "BGM_OPEN", "5");
  order("Cellar", "BGM", "9");
  Go("Shelf");
  EXPECT_EQ(sound.GetBGMID(), 5);
  Go("Cellar");
  EXPECT_EQ(sound.GetBGMID(), 9);
  Go("[BACK]");
  EXPECT_EQ(sound.GetBGMID(), 9) << "only a new page plays it";
  // With BGM in its place, the same way back from Cellar plays 5 again.
  order("Shelf", "BGM", "5");
  Go("Cellar");
  Go("[BACK]");
  EXPECT_EQ(sound.GetBGMID(), 5);
}

TEST_F(PageManagerTest, AChangeWaitsForModels) {
  StageObjectManager::Create();
  auto& figure = engine::SceneObject::Create("figure").Add<StageObject>();
  StageObjectManager::instance()->AddObject(figure);
  figure.isLoading = true;
  EXPECT_TRUE(pages->normalContext->IsLoadingBusy());
  figure.isLoading = false;
  EXPECT_FALSE(pages->normalContext->IsLoadingBusy());
}

// The dialog that tells of a failed load waits for it.
TEST_F(PageManagerTest, APassingMessageGoesWhateverLoads) {
  Define("System", {.name = "SystemMessageBelt", .className = "BlankPage", .noHistory = true});
  StageObjectManager::Create();
  auto& figure = engine::SceneObject::Create("figure").Add<StageObject>();
  StageObjectManager::instance()->AddObject(figure);
  figure.isLoading = true;
  pages->OpenSystemMessageBelt("Later");
  // The figure is still loading until the end of the test, so the belt can open and close only if
  // the system context doesn't wait for it.
  Settle();
  EXPECT_EQ(Open(pages->systemContext), "SystemMessageBelt");
  pages->systemContext->SendEvent("[BACK]");
  Settle();
  EXPECT_FALSE(pages->systemContext->isActive());
}

// The settings may load another one in its place.
TEST_F(PageManagerTest, ATemplateIsFoundByItsOwnName) {
  struct Loaded : PageHierarchy::ILoadObject {
    std::string name = "rows/NewRow";
    engine::SceneObject* row = &engine::SceneObject::Create("row");
    const std::string& GetName() const override { return name; }
    engine::SceneObject* GetTemplate() const override { return row; }
  };
  auto setting = std::make_shared<PageSceneSettings::Setting>();
  // The page asks for Row, but the load object goes by the name rows/NewRow. The lookup must go
  // through this swap to find it.
  setting->swaps = {{"Row", "rows/NewRow"}};
  Go("Shelf");
  PageBase& page = *pages->mainContext->TopPage();
  // This entry is Shelf, the second name given to the fixture and the page that is open. Changing
  // the order of those names would break the test.
  container->scenes[0].pages[1].templates = {{"Row"}};
  page.hierarchyData->loadObjects.push_back(std::make_unique<Loaded>());
  pages->pagesceneSetting = setting;
  ASSERT_TRUE(page.GetTemplate("Row"));
  EXPECT_EQ(page.GetTemplate("Row")->Name(), "row");
}

// The dialog that asks for a review leads to the contact page as well, also when nobody answers there.
TEST_F(PageManagerTest, APlayerMayWriteInPlaceOfAReview) {
  auto& settings = engine::SceneObject::Create("Settings").Add<OutGameSettings>();
  settings.contact = {.isWebView = true, .url = "http://127.0.0.1:1/contact", .title = "Contact"};
  Define("System", {.name = "SystemBrowser", .className = "BlankPage"});
  // The transition takes the guid of the page defined last in the system scene, so SystemBrowser
  // has to be defined just before this.
  Define("System", {.name = "CommonAppReview",
                    .className = "CommonAppReviewPopup",
                    .transitions = {{"OpenRequest", container->scenes[1].pages.back().guid, {}}}});
  pages->OpenAppReview("", {});
  Settle();
  pages->systemContext->SendEvent("Request");
  // The request needs real time to fail, so frames alternate with short rests. The limit of 200
  // rounds lets the test fail rather than hang if the dialog stays open.
  for (int i = 0; i < 200 && System() == "CommonAppReview"; i++) {
    Settle(1);
    engine::WebRequest::Rest(0.005);
  }
  Settle();
  const PageBase& browser = *pages->systemContext->TopPage();
  EXPECT_EQ(browser.hierarchyData->name, "SystemBrowser");
  EXPECT_EQ(browser.initEvent()->objects.datas.at(1).Get<std::string>(), settings.contact.url);
}

// A story covers the pages that it was opened from, also a popup that waits for its end.
TEST_F(PageManagerTest, CoveredPagesHearNoBackKey) {
  Define("Main", {.name = "Door", .className = "KeyPage", .popup = true});
  Go("Shelf");
  Go("Door");
  KeyPage::answer = PageBase::BackKey::OwnEvent;
  KeyPage::events.clear();
  pages->mainContext->hierarchy.Hide();
  pages->OnBackKey();
  Settle();
  EXPECT_EQ(KeyPage::events, "");
  // The same key now reaches Door, which shows that it was the hidden hierarchy that kept it
  // silent and not the page's answer.
  pages->mainContext->hierarchy.Show();
  pages->OnBackKey();
  Settle();
  EXPECT_EQ(KeyPage::events, "BACK_KEY ");
}

} // namespace
