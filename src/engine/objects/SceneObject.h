#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Rotations.h"
#include "engine/objects/Component.h"

namespace engine {

class Scene;

// A component that places its object by rules of its own (a rectangle of the user interface): asked before the local
// position is read, told after it was set.
class PlacementRule {
 public:
  virtual void ResolvePlacement() = 0;
  virtual void OnPlaced() = 0;
  // The object got another parent or another place among its siblings; others are told later.
  virtual void OnMoved() = 0;

 protected:
  ~PlacementRule() = default;
};

enum class KeepPlacement { Local, World };

// A named place in a scene, with ordered children and components. Owned by its parent or its scene;
// one that belongs to no scene is a template: it sleeps and is there to be cloned.
class SceneObject final : public Object {
 public:
  // At the root of the active scene, or below a parent, which may be a template.
  static SceneObject& Create(std::string_view name, SceneObject* parent = nullptr);
  static std::unique_ptr<SceneObject> CreateTemplate(std::string_view name);
  // A copy of a template or of a live object with all below it; references inside it point to the copies.
  // Its name gets the suffix "(Clone)". Without a parent it lies at the root of the active scene.
  static SceneObject& Clone(const SceneObject& original, SceneObject* parent = nullptr);
  ~SceneObject() override;

  const std::string& Name() const override { return name_; }
  void SetName(std::string_view name) { name_ = name; }

  int Layer() const { return layer_; }
  void SetLayer(int layer); // 0 to 31
  void SetLayerDeep(int layer);

  bool IsActiveSelf() const { return activeSelf_; }
  bool IsActive() const { return active_; } // and all above it are active too
  void SetActive(bool active);

  // The scene, null for a template.
  Scene* GetScene() const { return scene_; }
  // Moves the object, which has no parent, out of its scene: it survives the loading of others.
  void KeepAcrossScenes();

  // Hierarchy.
  SceneObject* Parent() const { return parent_; }
  void SetParent(SceneObject* parent, KeepPlacement keep = KeepPlacement::World);
  size_t ChildCount() const { return children_.size(); }
  SceneObject& Child(size_t index) const { return *children_[index]; }
  size_t SiblingIndex() const;
  void SetSiblingIndex(size_t index);
  bool IsBelow(const SceneObject& ancestor) const; // or the same

  // Children by name, doomed ones passed over; null when there is none.
  SceneObject* FindChild(std::string_view name) const; // direct children
  SceneObject* FindPath(std::string_view path) const;  // "a/b/c"
  SceneObject* FindDeep(std::string_view name) const;  // direct children first, then below each in order

  // What it refers to, assets of a bundle, lives as long as the object and its copies.
  void KeepAlive(std::shared_ptr<const void> assets) { assets_ = std::move(assets); }

  // Components. T is a class or an interface.
  template <class T>
  T& Add() {
    static_assert(std::is_same_v<typename T::DescribedClass, T>, "this class lacks its COMPONENT line");
    return static_cast<T&>(Add(T::StaticClass()));
  }
  Component& Add(const ComponentClass& componentClass);
  template <class T>
  T* Get() const {
    return First<T>([](const SceneObject&) { return false; });
  }
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  template <class T>
  std::vector<T*> GetAll() const;
  // On this object and below it, depth first.
  template <class T>
  T* GetBelow(bool inactiveToo = false) const {
    return First<T>([inactiveToo](const SceneObject& child) { return inactiveToo || child.activeSelf_; });
  }
  template <class T>
  std::vector<T*> GetAllBelow(bool inactiveToo = false) const;
  template <class T>
  void GetAllBelow(std::vector<T*>& found, bool inactiveToo = false) const; // adds to the list
  // On this object and above it.
  template <class T>
  T* GetAbove() const;

  const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }
  // Calls a hook of all its components, also of those that are not enabled.
  void Tell(void (Component::*hook)());

  // Placement: local to the parent, and in the world.
  const Vector3& LocalPosition() const;
  const Quaternion& LocalRotation() const { return localRotation_; }
  const Vector3& LocalScale() const { return localScale_; }
  void SetLocalPosition(const Vector3& position);
  void SetLocalRotation(const Quaternion& rotation);
  void SetLocalScale(const Vector3& scale);
  // In degrees; what was set is read back.
  Vector3 LocalEulerAngles() const;
  void SetLocalEulerAngles(const Vector3& degrees);

  Vector3 Position() const;
  Quaternion Rotation() const;
  Vector3 LossyScale() const;
  void SetPosition(const Vector3& position);
  void SetRotation(const Quaternion& rotation);
  const Matrix4& LocalToWorld() const;
  Vector3 ToWorld(const Vector3& local) const;
  Vector3 ToLocal(const Vector3& world) const;
  Vector3 Right() const { return Rotation() * engine::Right; }
  Vector3 Up() const { return Rotation() * engine::Up; }
  Vector3 Forward() const { return Rotation() * engine::Forward; }
  // Changes whenever the placement in the world may have changed.
  uint32_t PlacementVersion() const;

  // For the placement rule: sets the local position without telling it, and reads it without asking it.
  void PlaceAt(const Vector3& localPosition);
  const Vector3& PlacedAt() const { return localPosition_; }
  // Also for the placement rule, when it will give another position than before.
  void InvalidatePlacement();

 private:
  friend class Component;
  friend class Scene;
  friend class World;
  friend class Cloner;
  friend void Destroy(Object* object);
  friend void DestroyNow(Object* object);

  explicit SceneObject(std::string_view name) : name_(name) {}

  template <class T, class Enters>
  T* First(Enters enters) const;

  std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
  std::unique_ptr<SceneObject> Detach();
  static Scene* SceneFor(const SceneObject* parent);
  static SceneObject& Attach(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene* scene);
  void EnterScene(Scene* scene);
  void TellReordered();
  void RefreshActive();
  void MarkActive(bool active, std::vector<SceneObject*>& changed);
  void ListBelow(std::vector<SceneObject*>& objects); // itself first
  // For hooks, which may add and remove some meanwhile. The removed ones stay readable below a RunningGuard.
  static std::vector<Component*> ComponentsOf(std::span<SceneObject* const> objects);
  void TearDown();
  void Remove(Component& component);

  std::string name_;
  Scene* scene_ = nullptr;
  SceneObject* parent_ = nullptr;
  std::shared_ptr<const void> assets_; // ends after those who use them
  std::vector<std::unique_ptr<SceneObject>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  PlacementRule* placementRule_ = nullptr;

  int layer_ = 0;
  bool activeSelf_ = true;
  bool active_ = false;
  bool tornDown_ = false;
  mutable bool matrixValid_ = false;
  mutable bool eulerValid_ = true;

  Vector3 localPosition_{0, 0, 0};
  Quaternion localRotation_ = Quaternion(1, 0, 0, 0);
  Vector3 localScale_{1, 1, 1};
  mutable Vector3 eulerAngles_{0, 0, 0};
  mutable Matrix4 matrix_;
  mutable uint32_t version_ = 0;
};

template <class T, class Enters>
T* SceneObject::First(Enters enters) const {
  for (const auto& component : components_) {
    if (component->IsDoomed()) continue;
    if (T* found = component->template As<T>()) return found;
  }
  for (const auto& child : children_) {
    if (child->IsDoomed() || !enters(*child)) continue;
    if (T* found = child->First<T>(enters)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAll() const {
  std::vector<T*> found;
  for (const auto& component : components_) {
    if (component->IsDoomed()) continue;
    if (T* fitting = component->template As<T>()) found.push_back(fitting);
  }
  return found;
}

template <class T>
void SceneObject::GetAllBelow(std::vector<T*>& found, bool inactiveToo) const {
  for (const auto& component : components_) {
    if (component->IsDoomed()) continue;
    if (T* fitting = component->template As<T>()) found.push_back(fitting);
  }
  for (const auto& child : children_) {
    if (!child->IsDoomed() && (inactiveToo || child->activeSelf_)) child->GetAllBelow(found, inactiveToo);
  }
}

template <class T>
std::vector<T*> SceneObject::GetAllBelow(bool inactiveToo) const {
  std::vector<T*> found;
  GetAllBelow(found, inactiveToo);
  return found;
}

template <class T>
T* SceneObject::GetAbove() const {
  for (const SceneObject* object = this; object; object = object->parent_) {
    if (T* found = object->Get<T>()) return found;
  }
  return nullptr;
}

template <class T>
T* Component::Get() const {
  return object_->Get<T>();
}

} // namespace engine
