#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {

// Makes the template of a component for which nobody designed one, from its description: each described reference to
// a component or a scene object gets a child of that class, named after the field and made in the same way.
// References to assets, interfaces and abstract classes stay null, and so do those that lead back to a class above.
std::unique_ptr<SceneObject> MakeTemplate(const ComponentClass& componentClass);

template <class T>
std::unique_ptr<SceneObject> MakeTemplate() {
  return MakeTemplate(T::StaticClass());
}

// What the code of a component looks up besides its fields. It says so in a public function, which runs when such a
// template is made and the references of the component are there:
//
//   void Needs(engine::TemplateNeeds& needs) {
//     needs.Child("Disable");
//     needs.Child<ButtonEx>("Close").eventName = "Close";
//     needs.List(icons, 5);
//     needs.On<FriendRow>(*friends->row);
//     for (auto name : {"In", "Out"}) needs.Beside<TweenGroup>().groupName = name;
//   }
//
// A class that has this function calls that of its base class, if there is one.
class TemplateNeeds {
 public:
  // The child of that name, made when it isn't there.
  SceneObject& Child(std::string_view name);
  // A component of the child of that name.
  template <class T>
  T& Child(std::string_view name) {
    return On<T>(Child(name));
  }
  // A component of an object that another one refers to, such as the row that a list makes copies of.
  template <class T>
  T& On(SceneObject& object) {
    return static_cast<T&>(On(object, T::StaticClass()));
  }
  // Another component of the same object.
  template <class T>
  T& Beside() {
    return static_cast<T&>(Make(component_.Object(), T::StaticClass(), this, left_));
  }
  // Gives a described list its length, and to each reference in it a child.
  template <class T>
  void List(std::vector<T>& list, size_t length) {
    list.resize(length);
    Fill(typeOf<std::vector<T>>, &list, NameOf(&list));
  }

 private:
  friend std::unique_ptr<SceneObject> MakeTemplate(const ComponentClass& componentClass);

  TemplateNeeds(Component& component, const TemplateNeeds* above, int& left)
      : component_(component), above_(above), left_(left) {}

  static Component& Make(SceneObject& object, const ComponentClass& componentClass, const TemplateNeeds* above,
                         int& left);
  Component& On(SceneObject& object, const ComponentClass& componentClass);
  bool IsInside(const ComponentClass& componentClass) const;
  void Fill(const Type& type, void* field, std::string_view name);
  std::string_view NameOf(const void* field) const;

  Component& component_;
  const TemplateNeeds* above_; // of the component that needs this one
  int& left_;                  // so many components may still be made with all that they need
};

} // namespace engine
