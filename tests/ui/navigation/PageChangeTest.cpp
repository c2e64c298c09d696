#include "tests/LogCapture.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/tweens/TweenGroup.h"

namespace {

class FailingSetUp : public NotingPage {
  void _Initialize() override { throw std::runtime_error("broken set-up"); }
  COMPONENT(FailingSetUp, NotingPage)
};

// Is busy for a moment, and keeps its events to itself.
class BriskPage : public NotingPage {
 public:
  bool OnEvent(PageEvent&) override {
    Busy();
    Unbusy();
    return true;
  }
  COMPONENT(BriskPage, NotingPage)
};

struct PageChangeTest : PageDesk {
  PageChangeTest() {
    Define("Town", {.name = "A", .backPoint = true});
    Define("Town", {.name = "B"});
    Define("Town", {.name = "C"});
    Define("Town", {.name = "Popup", .popup = true, .noHistory = true});
    Define("Town", {.name = "Menu", .popup = true});
    Define("Town", {.name = "Brief", .alwaysDestroy = true});
    Define("Town", {.name = "Fresh", .clearHistory = true});
    Define("Field", {.name = "Far"});
    Define("Field", {.name = "Near", .entrance = true, .ignoreSceneChange = true});
    Define("System", {.name = "Dialog", .noHistory = true});
  }
};

TEST_F(PageChangeTest, RunsTheHooksOfBothPagesInTheirOrder) {
  Go("A");
  EXPECT_EQ(Notes(), "A.Pretreat A.Initialize A.BeforeFadeIn A.Start ");
  Go("B");
  EXPECT_EQ(Notes(), "B.Pretreat A.Leave B.Initialize B.BeforeFadeIn B.Start ");
  Go("C");
  Notes();
  Go("[BACK_2]");
  EXPECT_EQ(Notes(),
            "C.QueryFinal B.QueryFinal C.PostProcess B.PostProcess B.Return A.Return C.Finalize B.Finalize "
            "A.BeforeFadeIn A.Start ");
  EXPECT_EQ(Stack(), "A ");
  Go("Far"); // another scene: nothing of the former one stays
  EXPECT_EQ(Notes(), "A.QueryFinal A.PostProcess A.Finalize Far.Pretreat Far.Initialize Far.BeforeFadeIn Far.Start ");
}

TEST_F(PageChangeTest, KeepsStackAndHistory) {
  struct Case {
    std::vector<const char*> way;
    const char* stack;
    const char* history;
  };
  const Case cases[] = {
      {{"A", "B", "C", "[BACK]"}, "A B ", "A B "},
      {{"A", "B", "C", "A"}, "A ", "A "}, // back to a page that is still there
      {{"A", "A"}, "A ", "A "},           // nothing to do
      {{"A", "B", "[BACK_3]"}, "", ""},   // further than the player came
      {{"A", "B", "C", "[BACK_POINT]"}, "A ", "A "},
      {{"B", "C", "[BACK_POINT]"}, "B ", "B "}, // without one it is a step back
      {{"A", "B", "[BACK_ALL]"}, "", ""},
      {{"A", "Popup"}, "A Popup ", "A "},
      {{"A", "B", "Popup", "[OK]"}, "A B ", "A B "}, // a page that the history doesn't know
      {{"A", "Brief", "B"}, "A B ", "A Brief B "},
      {{"A", "Brief", "B", "[BACK]"}, "A Brief ", "A Brief "}, // made anew, without what came after it
      {{"A", "B", "Far"}, "Far ", "A B Far "},
      {{"A", "B", "Far", "[BACK]"}, "B ", "A B "},
      {{"A", "Menu", "B", "[BACK]"}, "A Menu ", "A Menu "},
      {{"A", "Menu", "B", "Far", "[BACK]", "[BACK]"}, "A ", "A "}, // it would lie above nothing
      {{"A", "Near"}, "A Near ", "A Near "},                       // of another scene, but it may open here
      {{"A", "B", "Fresh"}, "Fresh ", "Fresh "},                   // nobody comes back to the others
      {{"A", "Nowhere"}, "A ", "A "},
  };
  for (const Case& way : cases) {
    engine::LogCapture log; // "Nowhere" is told there
    Main().history.Clear();
    Go("[BACK_ALL]");
    for (const char* page : way.way) Go(page);
    const std::string name = testing::PrintToString(way.way);
    EXPECT_EQ(Stack(), way.stack) << name;
    EXPECT_EQ(History(), way.history) << name;
    EXPECT_FALSE(pages->isChanging()) << name;
  }
}

TEST_F(PageChangeTest, APageThatGoesMayCancelIt) {
  Go("A");
  Go("B");
  NotingPage::script = [](NotingPage& page, const std::string& hook, PageEvent&) {
    if (hook == "B.QueryFinal") page.CancelTransition();
  };
  Go("[BACK]");
  EXPECT_EQ(Stack(), "A B ");
  EXPECT_EQ(History(), "A B ");
  EXPECT_FALSE(Main().isChanging);

  const PageEvent::Var ev = PageEvent::Make();
  ev->wayBack = {"A"};
  Main().Change("Far", ev.obj());
  Settle();
  EXPECT_EQ(History(), "A B ") << "whoever stays keeps the way by which they came";
}

TEST_F(PageChangeTest, AnEventMayBringTheWayBack) {
  struct Case {
    std::vector<const char*> way; // the last one is opened by the event
    std::vector<std::string> back;
    const char* stack;
    const char* history;
  };
  const Case cases[] = {
      {{"A", "B", "C"}, {"A"}, "A C ", "A C "}, // the way forward would find the old B
      {{"B", "C"}, {"A"}, "C ", "A C "},
      {{"A", "B", "C", "B"}, {"A"}, "A B ", "A B "},
      {{"C", "B", "Brief", "B"}, {"A"}, "B ", "A B "}, // made anew: C lay below it
      {{"A", "B", "Far"}, {"A"}, "Far ", "A Far "},
  };
  for (const Case& way : cases) {
    Main().history.Clear();
    Go("[BACK_ALL]");
    for (size_t i = 0; i + 1 < way.way.size(); i++) Go(way.way[i]);
    const PageEvent::Var ev = PageEvent::Make();
    ev->wayBack = way.back;
    Main().Change(way.way.back(), ev.obj());
    Settle();
    const std::string name = testing::PrintToString(way.way);
    EXPECT_EQ(Stack(), way.stack) << name;
    EXPECT_EQ(History(), way.history) << name;
  }
}

TEST_F(PageChangeTest, WaitsForBusyPagesAndForEachOther) {
  NotingPage::script = [](NotingPage& page, const std::string& hook, PageEvent&) {
    if (hook == "A.Initialize") page.Busy();
  };
  Main().Change("A");
  Main().Change("B");
  Settle();
  EXPECT_EQ(Notes(), "A.Pretreat A.Initialize ");
  EXPECT_TRUE(Main().isChanging);
  pages->PagesFromFront().front()->Unbusy();
  Settle();
  EXPECT_EQ(Stack(), "A B ");
}

TEST_F(PageChangeTest, AnEventThatAPageHasConsumedLeadsNowhere) {
  Define("Town", {.name = "Brisk", .className = "BriskPage"});
  Go("A");
  Go("Brisk");
  Main().SendEvent("[BACK]");
  Settle();
  EXPECT_EQ(Stack(), "A Brisk ");
}

TEST_F(PageChangeTest, AFailingHookDoesNotHoldItUp) {
  engine::LogCapture log;
  NotingPage::script = [](NotingPage&, const std::string& hook, PageEvent&) {
    if (hook == "B.Initialize") throw std::runtime_error("broken page");
  };
  Go("A");
  Go("B");
  EXPECT_EQ(Stack(), "A B ");
  EXPECT_FALSE(Main().isChanging);
  EXPECT_TRUE(log.Has("broken page"));
}

// One whose set-up fails is shown as far as it got: the player finds a way back.
TEST_F(PageChangeTest, AFailingSetUpDoesNotLeaveTheScreenCovered) {
  engine::LogCapture log;
  Define("Town", {.name = "Broken", .className = "FailingSetUp", .fadeOut = true});
  Go("A");
  Go("Broken");
  EXPECT_EQ(Stack(), "A Broken ");
  EXPECT_FALSE(UISystemManager::instance()->isFadeOut());
  EXPECT_TRUE(log.Has("broken set-up"));
}

TEST_F(PageChangeTest, APageIsBusyOnlyWhileItsMotionCanEnd) {
  Go("A");
  PageBase& page = *Main().TopPage();
  auto& object = engine::SceneObject::Create("panel", &page.Object());
  auto& group = object.Add<TweenGroup>();
  const auto play = [&](std::vector<Tween::AnimType> types) {
    group.tweenArray.assign(types.size(), TweenAction(TweenActionType::LocalScaleX));
    for (size_t i = 0; i < types.size(); i++) {
      group.tweenArray[i].animType = types[i];
      group.tweenArray[i].duration = 0.5f;
    }
    page.PlayTweenGroup(&group, true);
    return page.isBusy();
  };
  EXPECT_FALSE(play({}));
  EXPECT_FALSE(play({Tween::AnimType::Loop}));
  EXPECT_TRUE(play({Tween::AnimType::Loop, Tween::AnimType::Once}));
  Settle(5);
  EXPECT_TRUE(page.isBusy());
  Settle(20);
  EXPECT_FALSE(page.isBusy());

  EXPECT_TRUE(play({Tween::AnimType::Once}));
  group.StopTweens();
  Settle(2);
  EXPECT_FALSE(page.isBusy());
  EXPECT_TRUE(play({Tween::AnimType::Once}));
  object.SetActive(false);
  Settle(2);
  EXPECT_FALSE(page.isBusy());
}

TEST_F(PageChangeTest, DialogsComeOneAfterTheOtherAndAnswer) {
  Go("A");
  std::string answers;
  for (const char* name : {"first", "second"}) {
    PageEvent* ev = PageEvent::Get(nullptr, "", 7);
    Context("System").Change("Dialog", ev, {pages, [&answers, name](PageEvent& closing) {
                                              answers += std::string(name) + closing.name + " ";
                                            }});
    PageEvent::Release(ev);
  }
  Settle();
  EXPECT_EQ(Stack("System"), "Dialog ");
  Main().Change("B");
  Settle();
  EXPECT_EQ(Stack(), "A ") << "pages wait behind a dialog";
  Context("System").SendEvent("[YES]");
  Settle();
  EXPECT_EQ(answers, "first[YES] ");
  Context("System").SendEvent("[CLOSE]");
  Settle();
  EXPECT_EQ(answers, "first[YES] second[CLOSE] ");
  EXPECT_EQ(Stack("System"), "");
  EXPECT_EQ(Stack(), "A B ");
}

// Page changes and posted events wait for the answer.
TEST_F(PageChangeTest, ADialogOfTheSystemCanBeAnsweredWhateverWaitsForIt) {
  Go("A");
  Context("System").Change("Dialog");
  Settle();
  Main().Change("B");
  Main().PostEvent("C");
  Settle();
  EXPECT_EQ(Stack(), "A ");
  EXPECT_FALSE(UISystemManager::instance()->isSystemBlocking());
  Context("System").SendEvent("[CLOSE]");
  Settle();
  EXPECT_EQ(Stack(), "A B ");
}

TEST_F(PageChangeTest, ShowsAndHidesTheCanvases) {
  auto isOpen = [&](const char* name) { return Main().FindPage(name)->hierarchyData->canvasItem.isOpen(); };
  Go("A");
  EXPECT_TRUE(isOpen("A"));
  Go("B");
  EXPECT_FALSE(isOpen("A"));
  Go("Popup");
  EXPECT_TRUE(isOpen("B"));
  EXPECT_TRUE(isOpen("Popup"));
  Go("[BACK]");
  Go("[BACK]");
  EXPECT_TRUE(isOpen("A"));
}

TEST_F(PageChangeTest, CoversTheScreenAsTheEventAsks) {
  Go("A");
  auto covered = [&](const char* page, PageEvent::ChangeControlType flag) {
    PageEvent* ev = PageEvent::Get();
    ev->SetChangeControlFlag(flag, true);
    Go(page, ev);
    PageEvent::Release(ev);
    return UISystemManager::instance()->isFadeOut();
  };
  EXPECT_FALSE(covered("B", PageEvent::ChangeControlType::FadeOut)) << "and uncovers it again";
  PageEvent* ev = PageEvent::Get();
  ev->SetChangeControlFlag(PageEvent::ChangeControlType::FadeOut, true);
  ev->SetChangeControlFlag(PageEvent::ChangeControlType::KeepFadeOut, true);
  Go("C", ev);
  PageEvent::Release(ev);
  EXPECT_TRUE(UISystemManager::instance()->isFadeOut());
  Go("[BACK]");
  EXPECT_FALSE(UISystemManager::instance()->isFadeOut());
}

} // namespace
