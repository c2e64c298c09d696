/*
 * Plays the game from a list of steps, given in code or as lines on the standard input, by feeding
 * touches, keys and text to the engine's input. Send makes an object with a Visitor, and Visit
 * works through its steps one by one. Touch, Drag, Type and PressBack only queue closures in
 * inputs_; TellInput hands over one per input signal, so a gesture spreads over frames and the
 * caller goes on before it is done. Taps look for buttons by name through ButtonsInReach, which
 * accepts only what a finger could really hit. OnFrame warns when a step takes too long.
 */
#include "app/start/Visitor.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <set>
#include <utility>

#include <poll.h>
#include <unistd.h>

#include "app/debug/FrameMeter.h"
#include "app/debug/HeldMemory.h"
#include "app/debug/StoryBattle.h"
#include "app/debug/Wanderer.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Selectable.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/story/AdventureTop.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ButtonEx.h"

namespace {

// A touch at that place would reach the button itself, not something that lies above it.
bool IsReached(const engine::SceneObject& button, const engine::Vector2& place) {
  const engine::EventSystem* events = engine::EventSystem::Current();
  engine::PointerEventData pointer;
  pointer.position = place;
  std::vector<engine::RaycastResult> hits;
  if (events) events->Raycast(pointer, hits);
  // Only the foremost hit counts. It may be a part of the button, such as its label. Without an
  // event system there are no hits and nothing is reached.
  return !hits.empty() && hits[0].object && hits[0].object->IsBelow(button);
}

// "300:200" in a picture of the screen, which begins at its upper left corner.
engine::Vector2 PlaceInPicture(std::string_view x, std::string_view y) {
  // The engine counts y from the bottom: on a screen 720 high, "300:200" becomes (300, 520). What
  // can't be read as a number counts as 0.
  return {engine::ParseFloat(x).value_or(0), engine::Screen::Current().Size().y - engine::ParseFloat(y).value_or(0)};
}

// What somebody reads on a button.
std::string WordsOn(const engine::SceneObject& button) {
  std::string words;
  for (const engine::Text* text : button.GetAllBelow<engine::Text>()) words += " " + text->ShownText();
  return words;
}

// The next whole line, if there is one by now.
std::optional<std::string> ReadLine() {
  // Keeps what was read beyond the first line. Several lines that arrive together come out one per
  // call, and half a line waits for its end.
  static std::string waiting;
  pollfd input{.fd = STDIN_FILENO, .events = POLLIN, .revents = 0};
  std::array<char, 4096> buffer;
  // The timeout of 0 makes poll return at once, and read is called only when it won't block, so
  // the frame isn't held up. At the end of the input read gives 0 and nothing is added.
  if (poll(&input, 1, 0) > 0) {
    const ssize_t count = ::read(STDIN_FILENO, buffer.data(), buffer.size());
    if (count > 0) waiting.append(buffer.data(), size_t(count));
  }
  const size_t end = waiting.find('\n');
  if (end == waiting.npos) return std::nullopt;
  std::string line = waiting.substr(0, end);
  waiting.erase(0, end + 1);
  return line;
}

bool IsBelow(const engine::SceneObject& object, std::string_view name) {
  // The search begins at the parent, so the object's own name doesn't count. An empty name accepts
  // every object.
  const engine::SceneObject* above = object.Parent();
  while (!name.empty() && above && above->Name() != name) above = above->Parent();
  return name.empty() || above;
}

// Pages below may wait for the answer.
bool IsDialogWaiting(const PageManager& pages) {
  const PageContextBase* dialogs = pages.systemContext;
  return dialogs && dialogs->TopPage() && !dialogs->isBusyTotal();
}

} // namespace

std::string Visitor::FrontPage() {
  const PageBase* page = PageManager::isValid() ? PageManager::instance()->GetTopPage() : nullptr;
  return page && page->hierarchyData ? page->hierarchyData->name : "";
}

bool Visitor::IsResting() {
  const auto pages = PageManager::instance();
  // The order matters: while there is no PageManager, the others aren't asked.
  if (!pages || CanvasItem::isPlaying() || UISystemManager::instance()->isSystemBlocking()) return false;
  return !pages->isBusyTotal() || IsDialogWaiting(*pages);
}

std::string Visitor::WhatMoves() {
  // Lists the single sources of unrest, for a log. PageManager and UISystemManager must exist.
  std::string names;
  const auto tell = [&names](bool isMoving, const std::string& name) { names += isMoving ? " " + name : ""; };
  for (const auto& context : PageManager::instance()->contexts) {
    tell(context->isChanging, context->name + "->" + context->changingWish);
    tell(context->isContextBusy(), context->name);
    tell(context->currentScene && context->currentScene->isBusy(), context->name + "'s scene");
    for (const PageHierarchy::Data* data : context->hierarchy.dataList.datas) {
      tell(data->page && data->page->isBusy(), data->name);
    }
  }
  tell(CanvasItem::isPlaying(), "canvases");
  tell(UISystemManager::instance()->isSystemBlocking(), "the system's blocker");
  return names;
}

std::vector<Visitor::Button> Visitor::ButtonsInReach(std::string_view name) {
  std::vector<Button> buttons;
  // While the system blocks the screen, no button counts as within reach.
  if (const auto screen = UISystemManager::instance(); screen && screen->isSystemBlocking()) return buttons;
  const auto pages = PageManager::instance();
  const engine::SceneObject* sheet = pages ? pages->blockerCanvas().gameObject.Get() : nullptr; // until they are ready
  // "Dialog/btn_Yes" means a btn_Yes anywhere below an object named Dialog. Without a slash any
  // place will do, and an empty name stands for all buttons.
  const size_t slash = name.find('/');
  const std::string_view above = slash == name.npos ? "" : name.substr(0, slash);
  if (slash != name.npos) name.remove_prefix(slash + 1);
  for (engine::Selectable* button : engine::World::Current().GetAll<engine::Selectable>()) {
    if (&button->Object() == sheet) continue;
    if ((!name.empty() && button->Object().Name() != name) || !IsBelow(button->Object(), above)) continue;
    // A button that has only just appeared is left out; who waits for it finds it at a later look.
    if (const auto* own = button->As<ButtonEx>(); own && own->isJustShown()) continue;
    // Only the middle is tried. A button whose middle is covered is left out, even if its rim is
    // free.
    const std::optional<engine::Vector2> place = PlaceOn(button->Object(), engine::Vector2(0.5f));
    if (!place || !IsReached(button->Object(), *place)) continue;
    const auto* sender = button->Object().Get<PageEvent::ISender>();
    Button& found = buttons.emplace_back(std::string(button->Object().Name()), *place, "", 0, &button->Object());
    // The reference points into the vector and is used before the next emplace_back can move the
    // elements.
    if (sender) found.event = sender->GetPageEvent(found.eventId);
  }
  // From top to bottom, then from left to right. Rounding puts buttons at 500.2 and 499.8 into one
  // row. Tap's index counts in this order.
  std::ranges::sort(buttons, {},
                    [](const Button& button) { return std::pair(-std::round(button.place.y), button.place.x); });
  return buttons;
}

std::optional<engine::Vector2> Visitor::PlaceOn(const engine::SceneObject& button, const engine::Vector2& share) {
  const auto* shape = button.Get<engine::RectTransform>();
  auto* canvas = button.GetAbove<engine::Canvas>();
  if (!shape || !canvas) return std::nullopt;
  const engine::Rect& rect = shape->LocalRect();
  // A share of (0, 0) is the lower left corner, (0.5, 0.5) the middle, (1, 1) the upper right.
  return shape->LocalToScreen(rect.Min() + rect.Size() * share, canvas->GetCamera());
}

std::vector<engine::Vector2> Visitor::PlacesOf(std::string_view button) {
  std::vector<engine::Vector2> places;
  for (const Button& one : ButtonsInReach(button)) places.push_back(one.place);
  return places;
}

void Visitor::Send(const std::string& steps) {
  engine::SceneObject& object = engine::SceneObject::Create("Visitor");
  // The step "reset" changes scenes, and the steps after it must still be played.
  object.KeepAcrossScenes();
  auto& visitor = object.Add<Visitor>();
  // Every comma separates two steps, so no step can contain one, not even a text to type.
  for (const std::string_view step : engine::Split(steps, ',')) visitor.steps_.emplace_back(step);
}

void Visitor::FollowInput() {
  // Static, since the connection must outlast this call.
  static engine::Connection frames;
  frames = engine::World::Current().onInput.Connect({&engine::World::Current(), [] { FollowNextLine(); }});
}

void Visitor::FollowNextLine() {
  const std::vector<Visitor*> former = engine::World::Current().GetAll<Visitor>();
  // Replacing a visitor now would lose the rest of its gesture, such as the lift of the finger. As
  // this comes before ReadLine, the new line stays unread until the queue is empty.
  if (std::ranges::any_of(former, [](const Visitor* one) { return !one->inputs_.empty(); })) return; // a finger is down
  const std::optional<std::string> line = ReadLine();
  if (!line) return;
  // A new line ends whatever the former visitors were still doing; their remaining steps are
  // dropped.
  for (Visitor* one : former) engine::Destroy(&one->Object());
  Send(*line);
}

void Visitor::OnCreated() {
  frames_ = engine::World::Current().onInput.Connect({this, &Visitor::TellInput});
}

void Visitor::TellInput() {
  // At most one input goes out per signal, so the beginning and the end of a touch never fall
  // together.
  if (inputs_.empty()) return;
  engine::Input::Current().TellNextFrame(std::move(inputs_.front()));
  inputs_.pop_front();
}

void Visitor::OnFrame() {
  constexpr double patience = 10;
  if (awaited_.empty() || engine::Clock::Current().RealTime() < awaitedSince_ + patience) return;
  std::set<std::string> names;
  for (const Button& button : ButtonsInReach()) names.insert(button.name);
  std::string inReach;
  for (const std::string& name : names) inReach += " " + name;
  engine::LogWarning("visitor", engine::Format("still waits for {0} on {1}; a finger reaches{2}", awaited_, FrontPage(),
                                               inReach.empty() ? " nothing" : inReach));
  // Emptied so that a step is reported once and not on every frame from then on.
  awaited_.clear();
}

engine::Task<> Visitor::Visit() {
  for (const std::string& step : steps_) {
    constexpr std::array ownTime{"wait=", "measure=", "wander="};
    const bool isTimed = std::ranges::any_of(ownTime, [&](const char* begin) { return step.starts_with(begin); });
    // Steps that last as long as they are told to are no reason for a warning, so nothing is
    // awaited for them.
    awaited_ = isTimed ? "" : step;
    awaitedSince_ = engine::Clock::Current().RealTime();
    // Unscaled, so the steps go on even where the game has stopped its own time.
    co_await engine::UnscaledSeconds(0.3f);
    if (step.ends_with(".png")) {
      co_await Rest();
      engine::GraphicsContext::Current().SavePicture(step);
    } else if (step == "reset") {
      const size_t count = engine::World::Current().GetAll<engine::Component>(true).size();
      engine::LogInfo("visitor", "leaves " + std::to_string(count) + " components");
      const engine::Ref<PageManager> pages = PageManager::instance();
      pages->ForceReset();
      co_await engine::Until([&pages] { return !pages; }); // the old home would pass for the new one
    } else if (step == "quit") {
      engine::Application::Current().Quit();
    } else if (step == "back") {
      co_await Rest(); // a page that is still opening takes no key
      PressBack();
    } else if (step == "home") {
      co_await GoHome();
    } else if (step.starts_with("battle=")) {
      co_await GoHome();
      co_await StoryBattle::Begin(engine::ParseInt(step.substr(7)).value_or(0));
    } else if (step.starts_with("wait=")) {
      co_await engine::UnscaledSeconds(engine::ParseFloat(step.substr(5)).value_or(0));
    } else if (step.starts_with("measure=")) {
      // Made before the wait and asked after it, so the report covers that time.
      const FrameMeter meter;
      co_await engine::Seconds(engine::ParseFloat(step.substr(8)).value_or(0));
      engine::LogInfo("visitor", meter.Report() + "; " + HeldMemory());
    } else if (step.starts_with("wander=")) {
      // In "wander=60:7:0.5" 60 goes to Wander, 7 is the seed and 0.5 the last argument of the
      // constructor; the latter two default to 0. The views point into the step, which stays in
      // steps_ during the wait.
      const std::vector<std::string_view> numbers = engine::Split(std::string_view(step).substr(7), ':');
      const int64_t seed = numbers.size() > 1 ? engine::ParseInt(numbers[1]).value_or(0) : 0;
      Wanderer wanderer(uint64_t(seed),
                        {.touch = [this](const engine::Vector2& place) { Touch(place); },
                         .drag = [this](const engine::Vector2& from, const engine::Vector2& to) { Drag(from, to); },
                         .type = [this](const std::string& text) { Type(text); },
                         .pressBack = [this] { PressBack(); },
                         .areFree = [this] { return inputs_.empty(); }},
                        numbers.size() > 2 ? engine::ParseFloat(numbers[2]).value_or(0) : 0);
      co_await wanderer.Wander(engine::ParseFloat(numbers[0]).value_or(0));
    } else if (step.starts_with('@')) {
      // "@HomeTop" goes on once that page is in front. The wait has no end of its own; OnFrame
      // only reports it.
      co_await engine::Until([&step] { return FrontPage() == step.substr(1); });
    } else if (step == "look") {
      co_await Rest();
      LookAround();
    } else if (step.starts_with("at=")) {
      const std::vector<std::string_view> place = engine::Split(std::string_view(step).substr(3), ':');
      if (place.size() == 2) Touch(PlaceInPicture(place[0], place[1]));
    } else if (step.starts_with("drag=")) {
      const std::vector<std::string_view> way = engine::Split(std::string_view(step).substr(5), ':');
      if (way.size() == 4) Drag(PlaceInPicture(way[0], way[1]), PlaceInPicture(way[2], way[3]));
    } else if (step.starts_with('=')) {
      Type(step.substr(1));
    } else {
      // What matches no word above is the name of a button.
      co_await Tap(step);
    }
    engine::LogInfo("visitor", step);
  }
  awaited_.clear();
  // Destroying the object earlier would drop inputs that are still queued.
  co_await engine::Until([this] { return inputs_.empty(); });
  engine::Destroy(&Object());
}

// What a tap has begun shows after some frames. A page may wait for the very next tap: then that comes after a while.
engine::Task<> Visitor::Rest() {
  constexpr double patience = 3;
  constexpr int calmFrames = 20;
  const double end = engine::Clock::Current().RealTime() + patience;
  int calm = 0;
  co_await engine::Until([&calm, end] {
    // One restless look sets the count back to 0, so the 20 must follow one another. After three
    // seconds the wait ends anyway: a caller can't take its end as proof of rest.
    calm = IsResting() ? calm + 1 : 0;
    return calm >= calmFrames || engine::Clock::Current().RealTime() > end;
  });
}

void Visitor::Touch(const engine::Vector2& place) {
  for (const engine::TouchPhase phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
    // Both phases are queued separately; the touch has not happened yet when this returns.
    Do([phase, place] { engine::Input::Current().TellTouch(0, phase, place); });
  }
}

// It takes long enough for a long press, too.
void Visitor::Drag(const engine::Vector2& from, const engine::Vector2& to) {
  constexpr int frames = 40;
  Do([from] { engine::Input::Current().TellTouch(0, engine::TouchPhase::Began, from); });
  // Begins at 1 and ends exactly at the goal: over 400 units each move covers 10. With the
  // beginning and the end that makes 42 inputs.
  for (int i = 1; i <= frames; i++) {
    const engine::Vector2 place = from + (to - from) * (float(i) / frames);
    Do([place] { engine::Input::Current().TellTouch(0, engine::TouchPhase::Moved, place); });
  }
  Do([to] { engine::Input::Current().TellTouch(0, engine::TouchPhase::Ended, to); });
}

void Visitor::Type(const std::string& text) {
  Do([text] { engine::Input::Current().TellText(text); });
}

void Visitor::PressBack() {
  // Press and release are two entries, so the key is seen as down in between.
  Do([] { engine::Input::Current().TellKey(engine::Key::Escape, true); });
  Do([] { engine::Input::Current().TellKey(engine::Key::Escape, false); });
}

void Visitor::LookAround() {
  std::string buttons;
  for (const Button& button : ButtonsInReach()) {
    // Turns y back into the picture's count from the top, so that the printed "at=" can be given
    // as a step.
    const float down = engine::Screen::Current().Size().y - button.place.y;
    buttons +=
        engine::Format("\n  {0} at={1}:{2}{3}", button.name, int(button.place.x), int(down), WordsOn(*button.object));
  }
  engine::LogInfo("visitor", "is on " + FrontPage() + buttons);
}

engine::Task<> Visitor::Tap(std::string step) {
  const size_t colon = step.find(':');
  const std::string name = step.substr(0, colon);
  // "btn_Yes:1" means the second such button in the order of ButtonsInReach; without a number it
  // is the first.
  const auto index = size_t(colon == step.npos ? 0 : engine::ParseInt(step.substr(colon + 1)).value_or(0));
  std::vector<engine::Vector2> places;
  co_await engine::Until([&] {
    // Looked up anew at each check, so the touch goes to where the button is now, not to where it
    // was when the wait began.
    places = PlacesOf(name);
    return index < places.size();
  });
  Touch(places[index]);
}

// A new player agrees to everything, gives a name, and skips or reads what is told; whoever has played before only
// starts.
engine::Task<> Visitor::GoHome() {
  // The order is a ranking: of the names within reach, the loop at the end touches the first one
  // and no other.
  constexpr const char* onTheWay[] = {"btn_Start",      "btn_OkButton", "btn_Yes",       "btn_Button1",
                                      "btn_Button2",    "btn_Skip",     "btn_Close",     "btn_Button",
                                      "btn_ChoiceA",    "btn_Dummy",    "go_MenuBtnTop", "btn_Screen",
                                      "btn_NextButton", "btn_Tap",      "go_Blocker",    "btn_Next"};
  bool isNamed = false;
  // Each round looks at the page afresh and does at most one thing, so it doesn't matter from
  // which page the way begins.
  while (FrontPage() != "HomeTop" || !IsResting()) {
    co_await engine::UnscaledSeconds(0.3f);
    co_await engine::Until([this] { return inputs_.empty(); }); // on a slow machine touches would pile up
    // At home the tutorial would lead on.
    const PageContextBase* pages = PageManager::instance() ? PageManager::instance()->mainContext : nullptr;
    // Asks the main context and not FrontPage, as something else may lie in front of the home
    // page.
    const PageBase* page = pages ? pages->TopPage() : nullptr;
    const bool isHome = page && page->hierarchyData && page->hierarchyData->name == "HomeTop";
    if (isHome && !TutorialManager::isPrologue()) AdventureTop::Skip();
    if (const auto field = PlacesOf("txt_Name"); !isNamed && !field.empty()) {
      // The field may stay within reach after the name is given; without this flag each round
      // would type it again and never get to the buttons.
      isNamed = true;
      // The touch is queued before the text, so the field is chosen by the time the text arrives.
      Touch(field[0]);
      Type("Mira");
      continue;
    }
    // What events and the shop have to say, and passes that end.
    if (const std::string page = FrontPage();
        page == "EventInformation" || page == "PurchaseShopSalePopup" || page.ends_with("PassNoticePopup")) {
      if (IsResting()) PressBack(); // once: at home the key would ask whether to leave
      continue;
    }
    if (FrontPage() == "LoginBonusItemSelection") { // the first will do
      const auto touch = [this](const char* name) {
        if (const auto places = PlacesOf(name); !places.empty()) Touch(places[0]);
      };
      touch("button");
      // Gives the choice time to take effect before the button that confirms it is looked for.
      co_await engine::UnscaledSeconds(0.3f);
      touch("btn_DecideBtn");
      continue;
    }
    if (FrontPage().ends_with("LoginBonus") && PlacesOf("btn_Skip").empty()) {
      // Here y counts from the bottom, so this is the middle of the lower edge.
      Touch({engine::Screen::Current().Size().x / 2, 20}); // beside all that was given
      continue;
    }
    if (const auto key = PlacesOf("go_HomeButton"); !key.empty() && !TutorialManager::IsLeading()) {
      Touch(key[0]); // the header's, from anywhere in the game
      continue;
    }
    for (const char* name : onTheWay) {
      const std::vector<engine::Vector2> places = PlacesOf(name);
      // FrontPage is asked again for each name, so that none of these buttons is touched once home
      // is in front.
      if (places.empty() || FrontPage() == "HomeTop") continue;
      engine::LogInfo("visitor", FrontPage() + " " + name);
      Touch(places[0]);
      // One touch per round: what the others would do may have changed by then.
      break;
    }
  }
}
