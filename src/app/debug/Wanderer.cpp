#include "app/debug/Wanderer.h"

#include <algorithm>

#include "app/debug/HeldMemory.h"
#include "engine/base/Log.h"
#include "engine/device/Clock.h"
#include "engine/device/Screen.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/SocialMethods.h"
#include "ui/navigation/PageData.h"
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

bool IsFieldOpen() {
  const engine::EventSystem* events = engine::EventSystem::Current();
  const engine::SceneObject* selected = events ? events->Selected() : nullptr;
  const auto* field = selected ? selected->Get<engine::InputField>() : nullptr;
  return field && field->IsEditing();
}

} // namespace

Wanderer::Wanderer(uint64_t seed, Fingers fingers, double rest)
    : chance_(seed), fingers_(std::move(fingers)), rest_(rest) {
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
    TellWrongWays();
    TellSamples();
    isKeyPressed_ = WantsBack();
    if (isKeyPressed_) {
      engine::LogInfo("wanderer", page_ + " [back]");
      fingers_.pressBack();
      lastHope_ = nullptr;
    } else if ((Now() < end_ || !IsDoor(page_)) && TouchSomething()) {
      lastTouch_ = Now();
    }
    if (Now() > lastTouch_ + longestWait || touches_ > endlessWay) LeaveDeadEnd();
    co_await engine::Until(fingers_.areFree);
    if (rest_ > 0) co_await Rest();
    co_await engine::UnscaledSeconds(chance_.Float(leastPatience, mostPatience));
  }
  std::string names;
  for (const std::string& page : pages_) names += " " + page;
  engine::LogInfo("wanderer", engine::Format("has seen {0} pages:{1}", pages_.size(), names));
}

void Wanderer::Look() {
  const std::string page = Visitor::FrontPage();
  isNew_ = page != page_;
  page_ = page;
  pages_.insert(page);
  if (!IsDoor(page)) return;
  constexpr double pause = 60;
  touches_ = 0;
  if (Now() < lastReport_ + pause) return;
  lastReport_ = Now();
  engine::LogInfo("wanderer", page + " with " + HeldMemory());
}

// What he touched last may still lead him away again.
bool Wanderer::IsBack() const {
  return IsDoor(page_) && Visitor::IsResting() && !PageManager::instance()->isAutoBlocking();
}

// At home and at the title the key asks whether the guest wants to leave the game; once more, and he stays.
bool Wanderer::WantsBack() {
  const bool isAskedToLeave = isKeyPressed_ && isNew_ && page_ == "SystemYesNo";
  const bool isTired = touches_ > longWay || Now() > end_;
  return isAskedToLeave || (!IsDoor(page_) && chance_.Int(0, isTired ? 2 : 15) == 0);
}

double& Wanderer::HopeOf(const Visitor::Button& button) {
  return hopes_.try_emplace(page_ + " " + button.name, 1).first->second;
}

engine::Vector2 Wanderer::Anywhere() {
  const engine::Vector2 size = engine::Screen::Current().Size();
  return {chance_.Float(0, size.x), chance_.Float(0, size.y)};
}

const Visitor::Button& Wanderer::OneOf(const std::vector<Visitor::Button>& buttons) {
  return buttons[size_t(chance_.Int(0, int32_t(buttons.size())))];
}

// What he touched last promises what he finds now, only one step further. Without a button in reach somebody may be
// speaking who waits for any touch: that alone is no way on.
bool Wanderer::TouchSomething() {
  constexpr double oneStepLess = 0.9;
  std::vector<Visitor::Button> buttons = Visitor::ButtonsInReach();
  if (buttons.empty()) {
    fingers_.touch(Anywhere());
    return false;
  }
  buttons.push_back({"anywhere", Anywhere()});
  const auto hopeOf = [this](const Visitor::Button& button) { return HopeOf(button); };
  const double most = hopeOf(*std::ranges::max_element(buttons, {}, hopeOf));
  std::erase_if(buttons, [&](const Visitor::Button& button) { return hopeOf(button) < most; });
  if (lastHope_) *lastHope_ = most * oneStepLess; // perhaps one of these
  const Visitor::Button& chosen = OneOf(buttons);
  lastHope_ = &HopeOf(chosen);
  touches_++;
  engine::LogInfo("wanderer", page_ + " " + chosen.name);
  Use(chosen.place);
  if (chance_.Int(0, 10) == 0) TouchAtOnce(OneOf(buttons));
  return true;
}

// Before the last touch has been answered.
void Wanderer::TouchAtOnce(const Visitor::Button& button) {
  engine::LogInfo("wanderer", page_ + " " + button.name + " at once");
  lastHope_ = nullptr; // which of them leads on is unknown
  fingers_.touch(button.place);
}

void Wanderer::Use(const engine::Vector2& place) {
  constexpr float farthest = 300;
  const int how = chance_.Int(0, 12);
  if (IsFieldOpen()) fingers_.type(how % 2 == 0 ? "ミラ" : "3");
  if (how > 2) return fingers_.touch(place);
  lastHope_ = nullptr; // what a tap does there is still unknown
  const float length = chance_.Float(-farthest, farthest);
  const engine::Vector2 ways[] = {{0, 0}, {length, 0}, {0, length}};
  fingers_.drag(place, place + ways[how]);
}

void Wanderer::LeaveDeadEnd() {
  engine::LogError("wanderer", "found no way on from " + page_);
  PageManager::instance()->ForceReset();
  lastTouch_ = Now();
  touches_ = 0;
  lastHope_ = nullptr;
}

// What he did has been answered once nothing has moved for some frames, or another page is in sight.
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

// When nothing moves, the way back ends at the page in front, and what lies below that lies on the way, too: another one
// would be returned to, as it was then.
void Wanderer::TellWrongWays() {
  const auto pages = PageManager::instance();
  if (!pages || !pages->mainContext || pages->mainContext->isChanging || !Visitor::IsResting()) return;
  const PageContextBase& main = *pages->mainContext;
  std::string there, way;
  bool isRight = true;
  int at = 0;
  for (const PageHierarchy::Data* page : main.hierarchy.dataList.datas) {
    if (!page->pageData || page->pageData->noHistory) continue;
    while (at < main.history.count() && main.history.Get(at) != page->name) at++;
    isRight &= at < main.history.count();
    there += " " + page->name;
  }
  for (int i = 0; i < main.history.count(); i++) way += " " + main.history.Get(i);
  if (there.empty() || (isRight && there.ends_with(" " + main.history.last()))) return;
  if (told_.insert(there + way).second) {
    engine::LogError("wanderer", "the way back is" + way + ", but there are" + there);
  }
}

// Names with a stem are those that a class fills: what still shows its first text is a sample, or needs no such name.
void Wanderer::TellSamples() {
  if (!Visitor::IsResting()) return;
  const engine::Vector2 size = engine::Screen::Current().Size();
  for (engine::Text* text : engine::World::Current().GetAll<engine::Text>()) {
    const engine::SceneObject& object = text->Object();
    if (text->isTold || text->GetText().empty() || !text->IsRunning() || !object.Name().starts_with("txt_")) continue;
    const auto* shape = object.Get<engine::RectTransform>();
    auto* canvas = object.GetAbove<engine::Canvas>();
    if (!shape || !canvas) continue;
    const engine::Vector2 place = shape->LocalToScreen(shape->LocalRect().Center(), canvas->GetCamera());
    if (place.x < 0 || place.y < 0 || place.x > size.x || place.y > size.y) continue;
    const std::string sample = engine::Format("{0} says '{1}' by itself on {2}", object.Name(), text->GetText(), page_);
    if (told_.insert(sample).second) engine::LogWarning("wanderer", sample);
  }
}

void Wanderer::TellWhatBlocks() {
  for (const std::string& method : awaited_) {
    const std::string block =
        engine::Format("{0} is open and nobody touches it, but {1} blocks it", Visitor::FrontPage(), method);
    if (blocks_.insert(block).second) engine::LogError("wanderer", block);
  }
}
