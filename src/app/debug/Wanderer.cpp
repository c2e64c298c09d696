#include "app/debug/Wanderer.h"

#include <algorithm>
#include <array>
#include <iterator>

#include "app/debug/HeldMemory.h"
#include "engine/base/Log.h"
#include "engine/device/Clock.h"
#include "engine/device/Screen.h"
#include "engine/text/Format.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Slider.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/SocialMethods.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/CanvasItem.h"
#include "ui/root/UISystemManager.h"

namespace {

constexpr int longWay = 300; // a battle takes some hundred touches
constexpr int endlessWay = 1000;

double Now() {
  return engine::Clock::Current().RealTime();
}

bool IsDoor(const std::string& page) {
  return page == "HomeTop" || page == "TitleTop";
}

std::set<std::string> PagesThere() {
  std::set<std::string> names;
  for (const auto& context : PageManager::instance()->contexts) {
    for (const PageHierarchy::Data* page : context->hierarchy.dataList.datas) names.insert(page->name);
  }
  return names;
}

// Somebody could touch the page in front now. One that lay below a popup is in sight again before the change is over.
bool IsPageInSight(const std::set<std::string>& below) {
  const auto pages = PageManager::instance();
  if (!pages || CanvasItem::isPlaying()) return false;
  const bool isChanging = std::ranges::any_of(pages->contexts, &PageContextBase::isChanging);
  return !isChanging || (below.contains(Visitor::FrontPage()) && UISystemManager::instance()->fader->count == 0);
}

std::string NameOf(int method) {
  return std::string(proto::SocialMethodAt(method).name);
}

// Changes one's mind: says 'No', or takes the way of the bars around the page.
bool IsSecondThought(const Visitor::Button& button) {
  constexpr std::array events{"[NO]", "[CANCEL]", "Cancel", "SwitchMenu", "View", "HomeTab"};
  return std::ranges::find(events, button.event) != events.end();
}

// As --visit takes it: of several buttons with that name, its place among them.
std::string StepOf(const Visitor::Button& button, const std::vector<Visitor::Button>& inReach) {
  int index = 0;
  for (const Visitor::Button& one : inReach) {
    if (one.name == button.name && one.place == button.place) break;
    index += one.name == button.name;
  }
  return index > 0 ? engine::Format("{0}:{1}", button.name, index) : button.name;
}

bool IsFieldOpen() {
  const engine::EventSystem* events = engine::EventSystem::Current();
  const engine::SceneObject* selected = events ? events->Selected() : nullptr;
  const auto* field = selected ? selected->Get<engine::InputField>() : nullptr;
  return field && field->IsEditing();
}

} // namespace

Wanderer::Wanderer(uint64_t seed, Fingers fingers, double rest)
    : chance_(seed), name_(engine::Format("guest {0}: ", seed)), fingers_(std::move(fingers)), rest_(rest) {
  sent_ = SocialsvProtoGen::onSendCall.Connect({this, [this](const std::string&, int method, const RecvFunc&) {
                                                  awaited_.insert(NameOf(method));
                                                  return 0;
                                                }});
  received_ = SocialsvProtoGen::onRecvCall.Connect({this, [this](int64_t, std::string_view, int method) {
                                                      const auto ended = awaited_.find(NameOf(method));
                                                      if (ended != awaited_.end()) awaited_.erase(ended);
                                                    }});
}

engine::Task<> Wanderer::Wander(double seconds) {
  constexpr float leastPatience = 0.1f, mostPatience = 0.5f;
  constexpr double longestWait = 90; // for servers, downloads and what is told
  lastTouch_ = Now();
  end_ = Now() + seconds;
  for (Look(); Now() < end_ || !IsBack(); Look()) {
    inspector_.Look(name_ + steps_);
    const bool isAsked = IsAskedToLeave();
    isKeyPressed_ = isAsked ? Visitor::IsResting() : WantsBack(); // a question that still opens takes no key
    if (isKeyPressed_) {
      engine::LogInfo("wanderer", page_ + " [back]");
      Note("back");
      fingers_.pressBack();
      lastHope_ = nullptr;
    } else if (!isAsked && Now() >= end_ && IsDoor(page_)) {
      if (Visitor::ButtonsInReach().empty()) fingers_.touch(Anywhere()); // somebody may still speak, and wait for that
    } else if (!isAsked && TouchSomething()) {
      lastTouch_ = Now();
    }
    if (Now() > lastTouch_ + longestWait || touches_ > endlessWay) LeaveDeadEnd();
    co_await engine::Until(fingers_.areFree);
    if (rest_ > 0) co_await Rest();
    co_await engine::UnscaledSeconds(chance_.Float(leastPatience, mostPatience));
    co_await engine::Until([] { return PageManager::isValid(); }); // the guest may have begun the game anew
  }
  std::string names;
  for (const std::string& page : pages_) names += " " + page;
  engine::LogInfo("wanderer", engine::Format("has seen {0} pages:{1}", pages_.size(), names));
}

void Wanderer::Look() {
  const std::string page = Visitor::FrontPage();
  const bool isNew = page != page_; // since the last thing done
  if (isNew) NoteWayOut();
  if (!isNew && isKeyPressed_ && page == "AdventureTop") stayed_.insert(page);
  page_ = page;
  const bool isElsewhere = !IsDoor(page) && page != "SystemYesNo" && Visitor::IsResting();
  isKeyAnswered_ = !isKeyPressed_ && (isKeyAnswered_ || isElsewhere);
  const auto pages = PageManager::instance();
  const bool isExplained =
      pages && pages->skitContext && pages->skitContext->isActive(); // that goes on by touches only
  // What is under way takes no key; where it doesn't end, there is no way on.
  keysInVain_ = isNew || isExplained || !Visitor::IsResting() ? 0 : keysInVain_ + isKeyPressed_;
  constexpr int tooMany = 10;
  if (keysInVain_ == tooMany) engine::LogError("wanderer", page + " ignores the back key: " + name_ + steps_);
  pages_.insert(page);
  if (!IsDoor(page)) return;
  constexpr double pause = 60;
  touches_ = 0;
  steps_ = page_ == "HomeTop" ? "home" : "title";
  if (Now() < lastReport_ + pause) return;
  lastReport_ = Now();
  engine::LogInfo("wanderer", page + " with " + HeldMemory());
}

// Not everybody has a key: somewhere on the page a finger must find out. A story that the key has not left before has
// ended by itself.
void Wanderer::NoteWayOut() {
  if (page_.empty() || PagesThere().contains(page_)) return; // or it lies below the new one
  const bool isFault = isKeyPressed_ && tried_.contains(page_) && !stayed_.contains(page_);
  if ((isFault || !isKeyPressed_) && left_.insert(page_).second && isFault) {
    engine::LogError("wanderer", "only the back key leaves " + page_ + ": " + name_ + steps_);
  }
}

// What was touched last may still lead away again.
bool Wanderer::IsBack() const {
  return IsDoor(page_) && Visitor::IsResting() && !PageManager::instance()->isAutoBlocking();
}

// At home and at the title the key asks whether the guest wants to leave the game; once more, and the guest stays.
bool Wanderer::IsAskedToLeave() const {
  return !isKeyAnswered_ && page_ == "SystemYesNo";
}

bool Wanderer::WantsBack() {
  const bool isTired = touches_ > longWay || Now() > end_;
  return !IsDoor(page_) && chance_.Int(0, isTired ? 2 : 15) == 0;
}

double& Wanderer::HopeOf(const Visitor::Button& button) {
  return hopes_.try_emplace(page_ + " " + button.name, 1).first->second;
}

engine::Vector2 Wanderer::Anywhere() {
  const engine::Vector2 size = engine::Screen::Current().Size();
  return {chance_.Float(0, size.x), chance_.Float(0, size.y)};
}

// People don't aim at the middle.
engine::Vector2 Wanderer::PlaceOn(const Visitor::Button& button) {
  if (!button.object) return button.place;
  return Visitor::PlaceOn(*button.object, {chance_.Float(0, 1), chance_.Float(0, 1)}).value_or(button.place);
}

const Visitor::Button& Wanderer::OneOf(const std::vector<Visitor::Button>& buttons) {
  return buttons[size_t(chance_.Int(0, int32_t(buttons.size())))];
}

// The deeper in the game, the more often: there people have something to lose.
bool Wanderer::HasSecondThoughts() {
  const int depth = PageManager::mainHistory().count();
  return chance_.Int(0, std::max(3, 12 - 2 * depth)) == 0;
}

// What was touched last promises what is found now, only one step further. Without a button in reach somebody may be
// speaking who waits for any touch: that alone is no way on.
bool Wanderer::TouchSomething() {
  constexpr double oneStepLess = 0.9;
  const std::vector<Visitor::Button> inReach = Visitor::ButtonsInReach();
  if (inReach.empty()) {
    fingers_.touch(Anywhere());
    return false;
  }
  std::vector<Visitor::Button> buttons;
  if (HasSecondThoughts()) std::ranges::copy_if(inReach, std::back_inserter(buttons), &IsSecondThought);
  if (buttons.empty()) {
    buttons = inReach;
    buttons.push_back({"anywhere", Anywhere()});
  }
  const auto hopeOf = [this](const Visitor::Button& button) { return HopeOf(button); };
  const double most = hopeOf(*std::ranges::max_element(buttons, {}, hopeOf));
  if (most < 1 && buttons.size() > inReach.size()) tried_.insert(page_);
  std::erase_if(buttons, [&](const Visitor::Button& button) { return hopeOf(button) < most; });
  if (lastHope_) *lastHope_ = most * oneStepLess; // perhaps one of these
  const Visitor::Button& chosen = OneOf(buttons);
  lastHope_ = &HopeOf(chosen);
  touches_++;
  engine::LogInfo("wanderer", page_ + " " + chosen.name);
  Note(StepOf(chosen, inReach));
  Use(chosen);
  if (chance_.Int(0, 10) == 0) TouchAtOnce(OneOf(buttons));
  return true;
}

// Before the last touch has been answered.
void Wanderer::TouchAtOnce(const Visitor::Button& button) {
  engine::LogInfo("wanderer", page_ + " " + button.name + " at once");
  lastHope_ = nullptr; // which of them leads on is unknown
  Note(button.name);
  fingers_.touch(PlaceOn(button));
}

void Wanderer::Use(const Visitor::Button& button) {
  constexpr float farthest = 300;
  const engine::Vector2 place = PlaceOn(button);
  const bool isSlider = button.object && button.object->Get<engine::Slider>();
  const int how = isSlider ? 1 : chance_.Int(0, 12);
  if (IsFieldOpen()) fingers_.type(how % 2 == 0 ? "ミラ" : "3");
  if (how > 2) return fingers_.touch(place);
  if (!isSlider) lastHope_ = nullptr; // what a tap does there is still unknown
  const float length = chance_.Float(-farthest, farthest);
  const engine::Vector2 ways[] = {{0, 0}, {length, 0}, {0, length}};
  fingers_.drag(place, place + ways[how]);
}

void Wanderer::LeaveDeadEnd() {
  std::string awaited;
  for (const std::string& method : awaited_) awaited += " " + method;
  engine::LogError("wanderer", engine::Format("found no way on from {0}: {1}{2}; busy:{3}; awaited:{4}", page_, name_,
                                              steps_, Visitor::WhatMoves(), awaited));
  PageManager::instance()->ForceReset();
  lastTouch_ = Now();
  touches_ = 0;
  lastHope_ = nullptr;
}

// A touch has been answered once nothing has moved for some frames, or another page is in sight.
engine::Task<> Wanderer::Rest() {
  constexpr int enough = 6;
  constexpr double longest = 10;
  const std::string touched = page_;
  std::set<std::string> below = PagesThere();
  below.erase(touched);
  const double begin = Now();
  int quiet = 0;
  co_await engine::Until([&] {
    quiet = Visitor::IsResting() ? quiet + 1 : 0;
    const bool isElsewhere = Visitor::FrontPage() != touched && IsPageInSight(below);
    return quiet > enough || isElsewhere || Now() > begin + longest;
  });
  const double end = Now() + rest_;
  co_await engine::Until([&] {
    if (IsPageInSight(below)) TellWhatBlocks();
    return Now() > end;
  });
}

void Wanderer::TellWhatBlocks() {
  for (const std::string& method : awaited_) {
    const std::string block =
        engine::Format("{0} is open and nobody touches it, but {1} blocks it", Visitor::FrontPage(), method);
    if (blocks_.insert(block).second) engine::LogError("wanderer", block);
  }
}
