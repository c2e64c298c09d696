#include "engine/objects/Component.h"

#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"

namespace engine {
namespace {

uint64_t componentsMade = 0;

std::vector<describing::ClassRegistration*>& Registrations() {
  static std::vector<describing::ClassRegistration*> registrations;
  return registrations;
}

} // namespace

describing::ClassRegistration::ClassRegistration(std::string_view name, const ComponentClass& (*get)())
    : name(name), get(get) {
  Registrations().push_back(this);
}

uint32_t describing::NextClassId() {
  static uint32_t classes = 0;
  return classes++;
}

const ComponentClass* ComponentClass::Find(std::string_view name) {
  for (auto* registration : Registrations()) {
    if (registration->name == name) return &registration->get();
  }
  return nullptr;
}

const Description& Component::Describe() {
  static const Description none{"Component", {}};
  return none;
}

Component::Component() : serial_(componentsMade++) {}

const std::string& Component::Name() const {
  return object_->Name();
}

void Component::SetEnabled(bool enabled) {
  RunningGuard running;
  enabled_ = enabled;
  if (enabled) {
    StartRunning();
  } else {
    StopRunning();
  }
}

void Component::Wake() {
  if (!created_) {
    created_ = true;
    for (size_t hook = 0; hook < size_t(FrameHook::Count); hook++) {
      if (class_->hasHook[hook]) World::Current().hooks_[hook].Add(*this);
    }
    Run(&Component::OnCreated);
  }
  StartRunning();
}

void Component::Extend(std::vector<int32_t>& offsets, uint32_t id, int32_t value) {
  offsets.resize(id + 1, value);
}

void Component::StartRunning() {
  if (running_ || !enabled_ || !created_ || !object_->active_) return;
  running_ = true;
  if (!started_) World::Current().awaitingFirstFrame_.push_back(this);
  Run(&Component::OnObjectEnabled);
}

void Component::StopRunning() {
  if (!running_) return;
  running_ = false;
  Run(&Component::OnObjectDisabled);
}

void Component::TearDown() {
  if (!created_) return;
  created_ = false;
  Run(&Component::OnTeardown);
  if (!World::Exists()) return; // part of a template that outlived it
  for (size_t hook = 0; hook < size_t(FrameHook::Count); hook++) {
    if (class_->hasHook[hook]) World::Current().hooks_[hook].Remove(*this);
  }
}

} // namespace engine
