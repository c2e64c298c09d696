#include "app/start/Visitor.h"

#include "app/debug/AutomationPageInfo.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "engine/device/Input.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/objects/World.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/widgets/Selectable.h"
#include "ui/navigation/PageManager.h"

namespace {

bool IsResting() {
  const auto pages = PageManager::instance();
  return pages && !pages->isBusyTotal() && !CanvasItem::isPlaying();
}

// A touch at that place would reach the button itself, not something that lies above it.
bool IsReached(const engine::SceneObject& button, const engine::Vector2& place) {
  const engine::EventSystem* events = engine::EventSystem::Current();
  engine::PointerEventData pointer;
  pointer.position = place;
  std::vector<engine::RaycastResult> hits;
  if (events) events->Raycast(pointer, hits);
  return !hits.empty() && hits[0].object && hits[0].object->IsBelow(button);
}

bool TryFind(const std::string& name, engine::Vector2& place) {
  for (engine::Selectable* button : engine::World::Current().GetAll<engine::Selectable>()) {
    if (button->Object().Name() != name) continue;
    const auto* shape = button->Object().Get<engine::RectTransform>();
    auto* canvas = button->Object().GetAbove<engine::Canvas>();
    if (!shape || !canvas) continue;
    place = shape->LocalToScreen(shape->LocalRect().Center(), canvas->GetCamera());
    if (IsReached(button->Object(), place)) return true;
  }
  return false;
}

} // namespace

void Visitor::Send(const std::string& steps) {
  engine::SceneObject& object = engine::SceneObject::Create("Visitor");
  object.KeepAcrossScenes();
  auto& visitor = object.Add<Visitor>();
  for (const std::string_view step : engine::Split(steps, ',')) visitor.steps_.emplace_back(step);
}

// Before the widgets look at what the fingers did.
void Visitor::OnCreated() {
  frames_ = engine::World::Current().onInput.Connect({this, &Visitor::TellInput});
}

void Visitor::TellInput() {
  if (inputs_.empty()) return;
  inputs_.front()();
  inputs_.pop_front();
}

engine::Task<> Visitor::Visit() {
  engine::Input& input = engine::Input::Current();
  for (const std::string& step : steps_) {
    co_await engine::UnscaledSeconds(0.3f);
    if (step.ends_with(".png")) {
      // A page may wait for the very next tap.
      constexpr double patience = 3;
      const double end = engine::Clock::Current().RealTime() + patience;
      co_await engine::Until([end] { return IsResting() || engine::Clock::Current().RealTime() > end; });
      engine::GraphicsContext::Current().SavePicture(step);
    } else if (step == "reset") {
      const size_t count = engine::World::Current().GetAll<engine::Component>(true).size();
      engine::LogInfo("visitor", "leaves " + std::to_string(count) + " components");
      PageManager::instance()->ForceReset();
    } else if (step == "quit") {
      engine::Application::Current().Quit();
    } else if (step == "back") {
      Do([&input] { input.TellKey(engine::Key::Escape, true); });
      Do([&input] { input.TellKey(engine::Key::Escape, false); });
    } else if (step.starts_with('@')) {
      co_await engine::Until(
          [&step] { return AutomationPageInfo().GetFrontPageName().Get<std::string>() == step.substr(1); });
    } else if (step.starts_with('=')) {
      Do([&input, step] { input.TellText(step.substr(1)); });
    } else {
      co_await Tap(step);
    }
    engine::LogInfo("visitor", step);
  }
}

engine::Task<> Visitor::Tap(std::string name) {
  engine::Vector2 place{};
  co_await engine::Until([&] { return TryFind(name, place); });
  for (const engine::TouchPhase phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
    Do([phase, place] { engine::Input::Current().TellTouch(0, phase, place); });
  }
}
