#include "app/start/Visitor.h"

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/objects/World.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/widgets/Selectable.h"
#include "ui/pages/PageManager.h"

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

engine::Task<> Visitor::Visit() {
  for (const std::string& step : steps_) {
    co_await engine::UnscaledSeconds(0.3f);
    co_await engine::Until(&IsResting);
    engine::LogInfo("visitor", step);
    if (step.ends_with(".png")) {
      engine::GraphicsContext::Current().SavePicture(step);
    } else if (step == "quit") {
      engine::Application::Current().Quit();
    } else if (step == "back") {
      engine::Input::Current().TellKey(engine::Key::Escape, true);
      co_await engine::NextFrame();
      engine::Input::Current().TellKey(engine::Key::Escape, false);
    } else {
      co_await Tap(step);
    }
  }
}

engine::Task<> Visitor::Tap(std::string name) {
  engine::Vector2 place{};
  co_await engine::Until([&] { return TryFind(name, place); });
  engine::Input& input = engine::Input::Current();
  input.TellTouch(0, engine::TouchPhase::Began, place);
  co_await engine::NextFrame();
  co_await engine::NextFrame();
  input.TellTouch(0, engine::TouchPhase::Ended, place);
}
