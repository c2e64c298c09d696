/*
 * Builds a template by recursion: Make adds a component, and Fill walks its described fields and
 * gives empty references a child whose component goes through Make again. Each TemplateNeeds lives
 * on the stack of its Make call and points to the one above, so the classes in progress can be
 * searched. One countdown, passed on by reference, bounds the whole template.
 */
#include "engine/objects/MakeTemplate.h"

namespace engine {
namespace {

// Classes may refer to each other in all directions; more than this no page needs.
constexpr int MaxComponents = 2000;

} // namespace

std::unique_ptr<SceneObject> MakeTemplate(const ComponentClass& componentClass) {
  std::unique_ptr<SceneObject> made = SceneObject::CreateTemplate(componentClass.name);
  int left = MaxComponents;
  TemplateNeeds::Make(*made, componentClass, nullptr, left);
  return made;
}

Component& TemplateNeeds::Make(SceneObject& object, const ComponentClass& componentClass, const TemplateNeeds* above,
                               int& left) {
  Component& component = object.Add(componentClass);
  // The component is added even when its class is in progress or the count has run out; it only
  // stays without needs of its own.
  if ((above && above->IsInside(componentClass)) || left-- <= 0) return component;

  TemplateNeeds needs(component, above, left);
  for (const Field& field : componentClass.description->fields) {
    needs.Fill(*field.type, field.In(component.Fields()), field.name);
  }
  try {
    if (componentClass.needs) componentClass.needs(component, needs);
  } catch (...) {
    ReportFailure(componentClass.name.data()); // the rest of the template is still of use
  }
  return component;
}

// A class that needs itself, by whatever way, would never come to an end.
bool TemplateNeeds::IsInside(const ComponentClass& componentClass) const {
  return &component_.MyClass() == &componentClass || (above_ && above_->IsInside(componentClass));
}

SceneObject& TemplateNeeds::Child(std::string_view name) {
  SceneObject* child = component_.Object().FindChild(name);
  return child ? *child : SceneObject::Create(name, &component_.Object());
}

// An existing component of exactly this class is reused and its needs don't run again; one of a
// derived class doesn't count.
Component& TemplateNeeds::On(SceneObject& object, const ComponentClass& componentClass) {
  for (const auto& component : object.Components()) {
    if (&component->MyClass() == &componentClass) return *component;
  }
  return Make(object, componentClass, this, left_);
}

void TemplateNeeds::Fill(const Type& type, void* field, std::string_view name) {
  switch (type.kind) {
    case Kind::Ref:
      if (type.get(field)) break;
      if (*type.target == typeid(SceneObject)) type.set(field, &Child(name));
      if (type.component && type.component().create && !IsInside(type.component())) {
        type.set(field, &On(Child(name), type.component()));
      }
      break;
    case Kind::Record:
      for (const Field& inner : type.record().fields) Fill(*inner.type, inner.In(field), inner.name);
      break;
    case Kind::List: {
      std::span<std::byte> elements = type.elements(field);
      // Numbers start at 1: a list named icons with two references gets the children icons1 and
      // icons2.
      for (size_t at = 0, number = 1; at < elements.size(); at += type.element->size, number++) {
        Fill(*type.element, &elements[at], std::string(name) + std::to_string(number));
      }
      break;
    }
    default:
      break;
  }
}

// Compares addresses with the component's described fields. A list found at none of them names its
// children Element1, Element2 and so on.
std::string_view TemplateNeeds::NameOf(const void* field) const {
  for (const Field& own : component_.MyClass().description->fields) {
    if (own.In(component_.Fields()) == field) return own.name;
  }
  return "Element";
}

} // namespace engine
