#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/describe/Description.h"

namespace engine {

class Component;
class TemplateNeeds;

// The hooks that the frame loop calls on every component that has them, in the order of their creation.
enum class FrameHook : uint8_t { FirstFrame, PhysicsStep, Frame, LateFrame, Count };

// What the engine knows of a component class: its name, its described fields, its frame hooks.
struct ComponentClass {
  std::string_view name;
  const Description* description;
  Component* (*create)(); // null for an abstract class
  // Makes what its code looks up besides its fields, where the class has such a function: see TemplateNeeds.
  void (*needs)(Component& component, TemplateNeeds& needs);
  bool hasHook[size_t(FrameHook::Count)];
  uint32_t id = 0; // counts the classes

  // The class of that name, null when there is none.
  static const ComponentClass* Find(std::string_view name);
  // What was said of classes that came second to their name, and are therefore found nowhere.
  static std::vector<std::string>& Refused();
};

namespace describing {

// Templates and scenes name classes: a second class of one name is refused, with an error that names both files.
struct ClassRegistration {
  ClassRegistration(std::string_view name, const ComponentClass& (*get)(), std::string_view file);
};
uint32_t NextClassId();

} // namespace describing

// Stands at the end of every component class, with its base class and its own fields:
//   COMPONENT(ButtonEx, Button, clickSound, longPressTime)
// The class can then be added by its name and be part of templates and clones. What follows is private.
#define COMPONENT(Class, Base, ...)       \
 public:                                  \
  DESCRIBE_FROM(Class, Base, __VA_ARGS__) \
  ENGINE_COMPONENT_CLASS(Class)

// The same in two places, for a class that refers to classes which its header only declares. In the header
// COMPONENT_CLASS(Page, Component), in the .cpp file COMPONENT_FIELDS(Page, header, rows).
#define COMPONENT_CLASS(Class, Base)            \
 public:                                        \
  ENGINE_DESCRIBED(Class)                       \
  using DescribedBase = Base;                   \
  static const engine::Description& Describe(); \
  ENGINE_COMPONENT_CLASS(Class)
#define COMPONENT_FIELDS(Class, ...)                 \
  const engine::Description& Class::Describe() {     \
    ENGINE_EXTEND(Class, DescribedBase, __VA_ARGS__) \
  }

#define ENGINE_COMPONENT_CLASS(Class)                                             \
  static const engine::ComponentClass& StaticClass() {                            \
    using engine::Component;                                                      \
    static const engine::ComponentClass componentClass{                           \
        #Class,                                                                   \
        &Describe(),                                                              \
        engine::describing::Creator<Class>(),                                     \
        engine::describing::NeedsOf<Class>(),                                     \
        {!std::is_same_v<decltype(&Class::OnFirstFrame), void (Component::*)()>,  \
         !std::is_same_v<decltype(&Class::OnPhysicsStep), void (Component::*)()>, \
         !std::is_same_v<decltype(&Class::OnFrame), void (Component::*)()>,       \
         !std::is_same_v<decltype(&Class::OnLateFrame), void (Component::*)()>},  \
        engine::describing::NextClassId()};                                       \
    return componentClass;                                                        \
  }                                                                               \
  const engine::ComponentClass& MyClass() const override {                        \
    return StaticClass();                                                         \
  }                                                                               \
                                                                                  \
 private:                                                                         \
  inline static const engine::describing::ClassRegistration registration_{#Class, &Class::StaticClass, __FILE_NAME__};

namespace describing {

template <class T>
constexpr Component* (*Creator())() {
  if constexpr (std::is_abstract_v<T>) {
    return nullptr;
  } else {
    return [] { return static_cast<Component*>(new T); };
  }
}

template <class T>
constexpr void (*NeedsOf())(Component&, TemplateNeeds&) {
  if constexpr (requires { &T::Needs; }) {
    return [](Component& component, TemplateNeeds& needs) { static_cast<T&>(component).Needs(needs); };
  } else {
    return nullptr;
  }
}

} // namespace describing
} // namespace engine
