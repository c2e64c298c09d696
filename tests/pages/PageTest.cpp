/*
 * Plays a running game as a person would: it opens pages, finds buttons, sends touches, keys and
 * text, and waits for the game to come to rest. Taps go through TapOne, and Settle ends most
 * steps, so that the next one meets pages that have stopped changing. Meanwhile the names of the
 * requests that the client sends are gathered until Requests takes them. Further methods give the
 * servers orders, to move the clock or to spoil their answers.
 */
#include "tests/pages/PageTest.h"

#include <filesystem>

#include "app/debug/Inspector.h"
#include "assets/load/AssetLoadManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/device/Clock.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/RenderCameras.h"
#include "engine/ui/widgets/ScrollRect.h"
#include "game/decks/DeckManager.h"
#include "game/events/EventInformationSchedule.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Home.h"
#include "records/methods/SocialMethods.h"
#include "records/player/Events.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/LongDownableButton.h"

namespace {

bool IsQuiet() {
  return Visitor::IsResting() && !AssetLoadManager::instance()->isLoading();
}

// A page that names no class is known by its own name instead.
bool IsOf(const PageData& page, std::string_view className) {
  return page.className.empty() ? page.name == className : page.className == className;
}

bool IsHeldFor(const Visitor::Button& button, std::string_view event, std::optional<int> id) {
  const auto* held = button.object->Get<LongDownableButton>();
  return held && held->longDownEventName == event && (!id || held->longDownEventID == *id);
}

// Who keeps the player waiting.
std::string BusyPages() {
  std::string names;
  for (const auto& context : PageManager::instance()->contexts) {
    if (context->isChanging) names += " the page of a context changes;";
    if (context->isContextBusy()) names += " a context is busy;";
    for (const PageHierarchy::Data* page : context->hierarchy.dataList.datas) {
      if (page->page && page->page->isBusy()) names += " " + page->name;
    }
  }
  return names;
}

} // namespace

PageTest::PageTest(Player player) : game_(player) {
  // Both ways of sending go into one list, in the order of the calls, with a space between two
  // names.
  const auto note = [this](const std::string&, int method, const RecvFunc&) {
    requests_ += (requests_.empty() ? "" : " ") + std::string(proto::socialMethods[size_t(method)].name);
    return 0;
  };
  asked_ = SocialsvProtoGen::onSendCall.Connect({&engine::World::Current(), note});
  askedQuietly_ = SocialsvProtoGen::onSendQuietlyCall.Connect({&engine::World::Current(), note});
  if (player == Player::New) return;
  PlayerPrefsWrapper::SetIsUserExpansionLock(UserExpansionType::DeckAssistAdd, true); // no news lie above the teams
  PlayerPrefsWrapper::SetIsDeck(DeckManager::DeckUnlockEffectType::DeckGroupInformation, true);
  PlayerPrefsWrapper::SetIsDeck(DeckManager::DeckUnlockEffectType::DeckGroup, true);
  PlayerPrefsWrapper::SetIsRuneLockEffect(false);
}

// Changes the context of the first scene that has such a page, and lets PageOf find what has
// opened; that throws if another page came instead. A class that no scene knows throws as well.
PageBase& PageTest::OpenPageOf(std::string_view className, PageEvent* ev) {
  PageManager& pages = *PageManager::instance();
  for (const PageSceneData& scene : pages.sceneContainer->scenes) {
    const auto page = std::ranges::find_if(scene.pages, [&](const PageData& data) { return IsOf(data, className); });
    if (page == scene.pages.end()) continue;
    PageContextBase* context = pages.GetContext(scene.contextName);
    constexpr int64_t newDay = 16 * 3600; // from then on home has bonuses to give first
    const bool liesAbove = page->name != "HomeTop" && context == pages.mainContext && Front() == "TitleTop";
    // From the title, a page of the main context is reached by way of home, as a player would
    // reach it. This is left out without a player, and once PassMinutes has moved the clock on by
    // 16 hours, 57600 seconds.
    if (liesAbove && game_.player != Player::Nobody && clock_ < newDay) GoHome();
    context->Change(page->name, ev);
    Settle();
    return PageOf(className);
  }
  throw std::runtime_error("no page has the class " + std::string(className));
}

PageBase& PageTest::PageOf(std::string_view className) const {
  for (const auto& context : PageManager::instance()->contexts) {
    for (const PageHierarchy::Data* page : context->hierarchy.dataList.datas) {
      if (page->page && page->page->MyClass().name == className) return *page->page;
    }
  }
  throw std::runtime_error(std::string(className) + " isn't open, but " + Front());
}

// Sends what home would ask for without showing it. The events are marked only after Settle, when
// the answers are in, and the names of these requests are thrown away, so that a test sees only
// its own.
void PageTest::HaveBeenHome() {
  SocialsvProtoGen::Send(proto::GetHomeSendData{{true}}, {});
  SocialsvProtoGen::Send(proto::GetHome2SendData(), {});
  Settle();
  HaveHeardOfEvents();
  Requests();
}

// Without the news that wait there.
void PageTest::GoHome() {
  HaveBeenHome();
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  Requests();
}

// Marks each known event as told for today, so that its news doesn't cover the page a test wants.
void PageTest::HaveHeardOfEvents() {
  for (const auto& event : DiffResultDataManagerGen::Current().event_top_cache()) {
    EventInformationSchedule::SetTold(*event, EventInformationSchedule::Today(*event));
  }
}

std::string PageTest::Front() const {
  const PageBase* page = PageManager::instance()->GetTopPage();
  return page && page->hierarchyData ? page->hierarchyData->name : "";
}

void PageTest::Settle() {
  // What a finger or an answer has begun shows a few frames later.
  constexpr int enough = 5;
  int quiet = 0;
  // One busy look sets the count back to 0, so the game has to be quiet six times in a row; a
  // short pause between two loads isn't taken for the end.
  EXPECT_TRUE(game_.Reaches([&] { return (quiet = IsQuiet() ? quiet + 1 : 0) > enough; }))
      << Front() << " stays busy:" << BusyPages();
}

void PageTest::WaitUntil(const std::function<bool()>& condition, double mostSeconds) {
  EXPECT_TRUE(game_.Reaches(condition, mostSeconds)) << "it never comes to this on " << Front() << BusyPages();
}

// Goes by the game's clock, so the end is fixed before the first frame runs.
void PageTest::PassSeconds(double seconds) {
  const double end = engine::Clock::Current().GameTime() + seconds;
  WaitUntil([end] { return engine::Clock::Current().GameTime() >= end; });
}

void PageTest::Tap(std::string_view button, size_t index) {
  TapOne([button] { return Visitor::ButtonsInReach(button); }, index, std::string(button));
}

void PageTest::TapFor(std::string_view event, std::optional<int> id) {
  const auto isMeant = [event, id](const Visitor::Button& one) {
    // A button can send the event when tapped or when held down. Both count here, and TapOne is
    // told below which of them it is. Without an id, the event alone decides.
    return (one.event == event && (!id || one.eventId == *id)) || IsHeldFor(one, event, id);
  };
  const auto senders = [isMeant] {
    std::vector<Visitor::Button> buttons = Visitor::ButtonsInReach();
    std::erase_if(buttons, std::not_fn(isMeant));
    return buttons;
  };
  // Lists are moved only if nothing suitable is in reach already. If scrolling finds nothing
  // either, TapOne reports it.
  if (senders().empty()) ScrollUntil([&] { return !senders().empty(); });
  const std::string name = "button for " + std::string(event) + (id ? " " + std::to_string(*id) : "");
  TapOne(senders, 0, name, [&](const Visitor::Button& one) { return IsHeldFor(one, event, id); });
}

void PageTest::ScrollUntil(const std::function<bool()>& condition) {
  const auto turn = [this](const engine::ScrollRect& view, float notches) {
    constexpr int glide = 10; // frames that a list takes to the next cell
    const auto middle = Visitor::PlaceOn(view.Object(), engine::Vector2(0.5f));
    // The wheel turns what lies under the pointer, so the pointer goes to the middle of the list
    // first.
    if (middle) engine::Input::Current().TellTouch(engine::MouseFinger, engine::TouchPhase::Moved, *middle);
    engine::Input::Current().TellWheel({0, notches});
    for (int i = 0; i < glide; i++) game_.Frame();
  };
  const std::vector<engine::ScrollRect*> all = engine::World::Current().GetAll<engine::ScrollRect>();
  // Scrolling runs frames, and a page may drop a list in one of them. The references then turn
  // false, where bare pointers would dangle.
  const std::vector<engine::Ref<engine::ScrollRect>> views(all.begin(), all.end());
  for (const auto& view : views) {
    constexpr float toStart = 1000, onward = -3;
    constexpr int most = 100; // some lists come round
    if (view) turn(*view, toStart);
    std::optional<engine::Vector2> before;
    // Goes on from the start until a turn no longer moves the content, which is the end of the
    // list. The position before is unset at first, so the condition is looked at once even in a
    // list that can't move. When it is never met, the method just returns.
    for (int i = 0; i < most && view && view->content && before != view->content->AnchoredPosition(); i++) {
      if (condition()) return;
      before = view->content->AnchoredPosition();
      turn(*view, onward);
    }
  }
}

void PageTest::TapOne(const std::function<std::vector<Visitor::Button>()>& buttons, size_t index,
                      const std::string& name, const std::function<bool(const Visitor::Button& one)>& isHeld) {
  // What has just closed can cover it for another moment.
  std::vector<Visitor::Button> found;
  constexpr double patience = 5;
  // The list is taken anew at each look, and the last one is used below. Index 2 needs at least
  // three buttons. On failure the assertion leaves the method, so no touch is sent to a place that
  // was never found.
  ASSERT_TRUE(game_.Reaches([&] { return (found = buttons()).size() > index; }, patience))
      << "no finger reaches this " << name << " on " << Front();
  const bool isLong = isHeld && isHeld(found[index]);
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Began, found[index].place);
  game_.Frame();
  // Twice the time that a long press takes, so that it has surely fired before the finger is
  // lifted.
  if (isLong) PassSeconds(2 * LongDownableButton::defaultLongDownTime);
  engine::Input::Current().TellTouch(0, engine::TouchPhase::Ended, found[index].place);
  game_.Frame();
  Settle();
}

void PageTest::Type(std::string_view text) {
  engine::Input::Current().TellText(text);
  Settle();
}

void PageTest::GoBack() {
  // Press and release each get a frame of their own, so that the game sees both.
  for (const bool isDown : {true, false}) {
    engine::Input::Current().TellKey(engine::Key::Escape, isDown);
    game_.Frame();
  }
  Settle();
}

// Does nothing if the page is in front already. The pages on the way are noted, so that the error
// after ten steps tells where they led.
void PageTest::BackTo(std::string_view page) {
  constexpr int most = 10;
  std::string way = Front();
  for (int steps = 0; Front() != page; steps++) {
    if (steps == most) throw std::runtime_error("no way back to " + std::string(page) + ", but to " + way);
    GoBack();
    way += ", " + Front();
  }
}

// Works for a dialog that comes several times as well as for one that doesn't come at all; the
// limit ends a loop in which the button doesn't help.
void PageTest::Dismiss(std::string_view dialog, std::string_view button) {
  constexpr int most = 20;
  for (int times = 0; Front() == dialog; times++) {
    if (times == most) throw std::runtime_error(std::string(dialog) + " comes again and again");
    Tap(button);
  }
}

void PageTest::PassMinutes(int32_t minutes) {
  // The order carries the sum and not the step: 30 minutes twice send 1800 and then 3600. The
  // factor is 64 bits wide, so the product can't overflow.
  clock_ += minutes * int64_t{60};
  game_.servers.Order({.patch_version = {}, .cipher = {}, .clock = clock_, .faults = {}});
}

void PageTest::Refuse(const std::string& method, int32_t code) {
  game_.servers.Order({.patch_version = {}, .cipher = {}, .faults = {{{.at = method, .refuse = code}}}});
}

void PageTest::RefuseEvery(int32_t nth, bool ofEachMethod) {
  game_.servers.Order({.patch_version = {},
                       .cipher = {},
                       .faults = {{{.at = "social", .each = ofEachMethod, .every = nth, .refuse = -1}}}});
}

void PageTest::SlowDown() {
  game_.servers.Order(
      {.faults = {{{.at = "social", .every = 1, .late = 0.2}, {.at = "action", .every = 1, .late = 0.1}}}});
}

void PageTest::HangUp(const std::string& method, int32_t times) {
  game_.servers.Order(
      {.patch_version = {}, .cipher = {}, .faults = {{{.at = method, .times = times, .hangup = true}}}});
}

void PageTest::KeepSilent(const std::string& method) {
  game_.servers.Order({.patch_version = {}, .cipher = {}, .faults = {{{.at = method, .silent = true}}}});
}

// Gives the names since the last call and starts anew, so each check covers only what happened
// after the one before.
std::string PageTest::Requests() {
  return std::exchange(requests_, "");
}

// The search for samples runs each time. A picture is drawn and saved only where PICTURES names a
// folder, which is made if need be.
void PageTest::Picture(const std::string& name) {
  Inspector().LookForSamples(name);
  const char* folder = std::getenv("PICTURES");
  if (!folder) return;
  std::filesystem::create_directories(folder);
  engine::RenderCameras();
  EXPECT_TRUE(engine::GraphicsContext::Current().SavePicture(std::string(folder) + "/" + name + ".png"));
}
