#include "engine/objects/Component.h"

#include <atomic>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"

namespace engine {
namespace {

uint64_t componentsMade = 0;

struct RegisteredClass {
  const ComponentClass& (*get)();
  std::string_view file;
};

std::unordered_map<std::string_view, RegisteredClass>& RegisteredClasses() {
  static std::unordered_map<std::string_view, RegisteredClass> classes;
  return classes;
}

} // namespace

describing::ClassRegistration::ClassRegistration(std::string_view name, const ComponentClass& (*get)(),
                                                 std::string_view file) {
  auto [known, isNew] = RegisteredClasses().try_emplace(name, RegisteredClass{get, file});
  if (isNew) return;
  ComponentClass::Refused().push_back(
      Format("two component classes are called {0}: that of {1} counts, that of {2} is found nowhere", name,
             known->second.file, file));
  LogError("objects", ComponentClass::Refused().back());
}

// A class is known from the moment somebody asks for it, also on the threads that read templates beside the game.
uint32_t describing::NextClassId() {
  static std::atomic<uint32_t> classes = 0;
  return classes++;
}

std::vector<std::string>& ComponentClass::Refused() {
  static std::vector<std::string> refused;
  return refused;
}

const ComponentClass* ComponentClass::Find(std::string_view name) {
  auto found = RegisteredClasses().find(name);
  return found == RegisteredClasses().end() ? nullptr : &found->second.get();
}

const Description& Component::Describe() {
  static const Description none{"Component", {}};
  return none;
}

void CopyFields(const Component& from, Component& to) {
  for (const Field& field : from.MyClass().description->fields) {
    const Field* same = to.MyClass().description->Find(field.name);
    if (same && same->type == field.type) field.type->Copy(same->In(to.Fields()), field.In(from.Fields()));
  }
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
