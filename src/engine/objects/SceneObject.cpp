/*
 * Runs the hierarchy, life and placement of scene objects. Creating, cloning and moving go through
 * Attach, which sets parent and scene, enters the sibling list and drops the cached matrix; where
 * the active state may differ afterwards, RefreshActive works it out and wakes or stops
 * components. Hooks may change the tree while they run, so walks over several objects gather
 * pointers first and hold a RunningGuard, which keeps removed ones readable. World matrices are
 * built when read: a change invalidates those below, and a read rebuilds them through the parents.
 */
#include "engine/objects/SceneObject.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Cloner.h"
#include "engine/objects/World.h"

namespace engine {

Scene* SceneObject::SceneFor(const SceneObject* parent) {
  // A parent in a template has a null scene, so what is made below it belongs to the template and
  // stays asleep.
  return parent ? parent->scene_ : &World::Current().ActiveScene();
}

SceneObject& SceneObject::Create(std::string_view name, SceneObject* parent) {
  std::unique_ptr<SceneObject> object(new SceneObject(name));
  if (parent) object->layer_ = parent->layer_;
  SceneObject& made = Attach(std::move(object), parent, SceneFor(parent));
  made.RefreshActive();
  return made;
}

std::unique_ptr<SceneObject> SceneObject::CreateTemplate(std::string_view name) {
  return std::unique_ptr<SceneObject>(new SceneObject(name));
}

SceneObject& SceneObject::Clone(const SceneObject& original, SceneObject* parent) {
  std::unique_ptr<SceneObject> copy = Cloner::Copy(original);
  copy->name_ += "(Clone)";
  SceneObject& clone = Attach(std::move(copy), parent, SceneFor(parent));
  // The copy can only wake once Attach has given it a scene and a parent.
  clone.RefreshActive();
  return clone;
}

SceneObject::~SceneObject() {
  if (tornDown_) return;
  // Part of a template. What once lived in a scene was created there and is still known to the world.
  RunningGuard running;
  // Only its own components are listed: the children do the same in their destructors, when
  // children_ is destroyed after this body.
  SceneObject* self = this;
  for (Component* component : ComponentsOf({&self, 1})) component->TearDown();
}

// Hierarchy

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const {
  // The root of a template has neither parent nor scene and thus no list, so callers must rule it
  // out first.
  return parent_ ? parent_->children_ : scene_->roots_;
}

std::unique_ptr<SceneObject> SceneObject::Detach() {
  auto& siblings = Siblings();
  auto own = siblings.begin() + SiblingIndex();
  // Ownership is moved out before the erase, which would otherwise destroy the object.
  std::unique_ptr<SceneObject> self = std::move(*own);
  siblings.erase(own);
  return self;
}

SceneObject& SceneObject::Attach(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene* scene) {
  SceneObject& attached = *object;
  // Parent and scene are set before the object is listed, since Siblings() chooses the list by
  // them.
  attached.parent_ = parent;
  attached.EnterScene(scene);
  attached.Siblings().push_back(std::move(object));
  attached.InvalidatePlacement();
  if (attached.placementRule_) attached.placementRule_->OnMoved();
  return attached;
}

void SceneObject::EnterScene(Scene* scene) {
  // All objects of a tree share one scene, so when it is the same here nothing below needs a
  // change.
  if (scene_ == scene) return;
  scene_ = scene;
  for (auto& child : children_) child->EnterScene(scene);
}

void SceneObject::SetParent(SceneObject* parent, KeepPlacement keep) {
  if (parent == parent_ || tornDown_) return; // an object that ends does so where it is
  if (parent && parent->tornDown_) {
    LogError("scene", "an object can't be moved below one that ends: " + name_);
    return;
  }
  if (parent && parent->IsBelow(*this)) {
    LogError("scene", "an object can't be moved below itself: " + name_);
    return;
  }
  // A part of a template may go below another parent, even one in a scene. A template's root has
  // no list to leave, though, and without a new parent there would be none to enter.
  if (!scene_ && (!parent || !parent_)) {
    LogError("scene", "a template can't leave its owner: " + name_);
    return;
  }
  RunningGuard running;
  // Read before the move, while the world placement still follows the old parent.
  Vector3 position = Position(), scale = LossyScale();
  Quaternion rotation = Rotation();
  Attach(Detach(), parent, parent ? parent->scene_ : scene_);
  if (keep == KeepPlacement::World) {
    SetRotation(rotation);
    SetPosition(position);
    Vector3 above = parent ? parent->LossyScale() : Vector3(1);
    // A world scale of 6 below a parent of 3 becomes a local 2. An axis on which the parent has 0
    // gets 0 instead of a division by zero.
    for (int axis = 0; axis < 3; axis++) localScale_[axis] = above[axis] != 0 ? scale[axis] / above[axis] : 0;
    InvalidatePlacement();
  }
  RefreshActive();
  std::vector<SceneObject*> moved;
  // Listed after RefreshActive, so that objects which its hooks added are told and those they took
  // away are not.
  ListBelow(moved);
  for (SceneObject* object : moved) object->Tell(&Component::OnParentChanged);
}

void SceneObject::KeepAcrossScenes() {
  if (parent_ || !scene_ || tornDown_) {
    LogError("scene", "only an object without a parent can be kept across scenes: " + name_);
    return;
  }
  // The active state needs no refresh: the object was a root with a scene before and still is one.
  Attach(Detach(), nullptr, &World::Current().KeptScene());
}

size_t SceneObject::SiblingIndex() const {
  if (!parent_ && !scene_) return 0;
  const auto& siblings = Siblings();
  return std::find_if(siblings.begin(), siblings.end(), [this](const auto& other) { return other.get() == this; }) -
         siblings.begin();
}

void SceneObject::SetSiblingIndex(size_t index) {
  if (tornDown_ || (!parent_ && !scene_)) return;
  auto& siblings = Siblings();
  size_t from = SiblingIndex(), to = std::min(index, siblings.size() - 1);
  auto at = [&](size_t place) { return siblings.begin() + ptrdiff_t(place); };
  // Only the range between both places turns: moving 1 to 3 in A B C D gives A C D B.
  if (from < to) std::rotate(at(from), at(from + 1), at(to + 1));
  if (to < from) std::rotate(at(to), at(from), at(from + 1));
  if (to != from) TellReordered();
}

// With an object that has no rule those below it moved.
void SceneObject::TellReordered() {
  if (placementRule_) return placementRule_->OnMoved();
  for (auto& child : children_) child->TellReordered();
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const {
  for (const SceneObject* object = this; object; object = object->parent_) {
    if (object == &ancestor) return true;
  }
  return false;
}

SceneObject* SceneObject::FindChild(std::string_view name) const {
  for (const auto& child : children_) {
    if (child->name_ == name && !child->IsDoomed()) return child.get();
  }
  return nullptr;
}

// For "a/b" the first child named a is asked for b. There is no going back: a second child of the
// name a is not tried when the first has no b.
SceneObject* SceneObject::FindPath(std::string_view path) const {
  size_t end = path.find('/');
  SceneObject* child = FindChild(path.substr(0, end));
  return child && end != path.npos ? child->FindPath(path.substr(end + 1)) : child;
}

SceneObject* SceneObject::FindDeep(std::string_view name) const {
  if (SceneObject* child = FindChild(name)) return child;
  for (const auto& child : children_) {
    if (child->IsDoomed()) continue;
    if (SceneObject* found = child->FindDeep(name)) return found;
  }
  return nullptr;
}

// Parents come before their children, and hooks that run over such a list reach them in this
// order.
void SceneObject::ListBelow(std::vector<SceneObject*>& objects) {
  objects.push_back(this);
  for (auto& child : children_) child->ListBelow(objects);
}

std::vector<Component*> SceneObject::ComponentsOf(std::span<SceneObject* const> objects) {
  std::vector<Component*> components;
  for (SceneObject* object : objects) {
    for (const auto& component : object->components_) components.push_back(component.get());
  }
  return components;
}

void SceneObject::SetLayer(int layer) {
  if (layer < 0 || layer > 31) {
    LogError("scene", "a layer is 0 to 31, not " + std::to_string(layer));
    return;
  }
  layer_ = layer;
}

void SceneObject::SetLayerDeep(int layer) {
  SetLayer(layer);
  for (auto& child : children_) child->SetLayerDeep(layer);
}

// Life

Component& SceneObject::Add(const ComponentClass& componentClass) {
  if (!componentClass.create) throw std::logic_error("an abstract component class can't be added");
  RunningGuard running;
  std::unique_ptr<Component> made(componentClass.create());
  Component& component = *made;
  component.object_ = this;
  component.class_ = &componentClass;
  components_.push_back(std::move(made));
  // With several rules on one object the last one added is asked.
  if (auto* rule = component.As<PlacementRule>()) placementRule_ = rule;
  // Waking comes last, so that hooks find the component listed and its object set. In an inactive
  // object it waits for RefreshActive.
  if (active_) component.Wake();
  return component;
}

void SceneObject::Tell(void (Component::*hook)()) {
  RunningGuard running;
  // Goes by index and reads the size each time, because a hook may add components and so
  // reallocate the vector.
  for (size_t i = 0; i < components_.size(); i++) {
    Component& component = *components_[i];
    if (component.created_) component.Run(hook);
  }
}

void SceneObject::SetActive(bool active) {
  activeSelf_ = active;
  RefreshActive();
}

void SceneObject::RefreshActive() {
  // A template has no scene, so nothing in it becomes active, whatever its own flags say.
  bool active = activeSelf_ && scene_ && !tornDown_ && (!parent_ || parent_->active_);
  if (active == active_) return;
  RunningGuard running; // whatever the hooks destroy stays readable here
  std::vector<SceneObject*> changed;
  // All flags change before the first hook runs, so hooks see the whole tree in its new state.
  MarkActive(active, changed);
  for (Component* component : ComponentsOf(changed)) {
    // A hook may change the state again; what it changed has then been told already.
    if (component->IsRetired() || component->object_->active_ != active) continue;
    if (active) {
      component->Wake();
    } else {
      component->StopRunning();
      component->EndTasks();
    }
  }
}

void SceneObject::MarkActive(bool active, std::vector<SceneObject*>& changed) {
  active_ = active;
  changed.push_back(this);
  for (auto& child : children_) {
    // A child that is switched off itself was inactive before and stays so, with all below it.
    if (child->activeSelf_) child->MarkActive(active, changed);
  }
}

void SceneObject::TearDown() {
  if (tornDown_) return;
  RunningGuard running;
  std::vector<SceneObject*> objects;
  ListBelow(objects);
  // The flags change for the whole tree first: from then on SetParent refuses these objects and
  // RefreshActive can't wake them, whatever the hooks try.
  for (SceneObject* object : objects) {
    object->tornDown_ = true;
    object->active_ = false;
  }
  const std::vector<Component*> components = ComponentsOf(objects);
  // Each phase covers all components before the next begins, so one that is torn down still finds
  // the others unretired.
  for (Component* component : components) component->StopRunning();
  for (Component* component : components) component->TearDown();
  for (Component* component : components) component->Retire();
  for (SceneObject* object : objects) object->Retire();
  // Detach returns the owning pointer, which is dropped here and ends the object. Nothing after
  // this may touch a member.
  if (parent_ || scene_) Detach();
}

void Destroy(Object* object) {
  // The doomed_ flag makes a second call do nothing, so an object is listed for the end of the
  // frame only once.
  if (!object || object->IsRetired() || object->doomed_) return;
  object->doomed_ = true;
  World::Current().doomed_.push_back(object);
}

void DestroyNow(Object* object) {
  // An object that is already doomed is accepted here and ends ahead of its turn.
  if (!object || object->IsRetired()) return;
  RunningGuard running;
  if (auto* sceneObject = dynamic_cast<SceneObject*>(object)) {
    sceneObject->TearDown();
  } else if (auto* component = dynamic_cast<Component*>(object)) {
    component->Object().Remove(*component);
  } else {
    LogError("scene", "an asset is unloaded by its owner: " + object->Name());
  }
}

void SceneObject::Remove(Component& component) {
  component.StopRunning();
  component.TearDown();
  component.Retire();
  // Cleared while the component still exists, since later reads of the position would otherwise
  // call a rule that is gone.
  if (placementRule_ && component.As<PlacementRule>() == placementRule_) placementRule_ = nullptr;
  std::erase_if(components_, [&](const auto& own) { return own.get() == &component; });
}

// Placement

const Vector3& SceneObject::LocalPosition() const {
  if (placementRule_) placementRule_->ResolvePlacement();
  return localPosition_;
}

void SceneObject::SetLocalPosition(const Vector3& position) {
  PlaceAt(position);
  // The rule is told even when the position was the same and PlaceAt returned early.
  if (placementRule_) placementRule_->OnPlaced();
}

void SceneObject::PlaceAt(const Vector3& localPosition) {
  if (localPosition_ == localPosition) return;
  localPosition_ = localPosition;
  InvalidatePlacement();
}

void SceneObject::SetLocalRotation(const Quaternion& rotation) {
  localRotation_ = rotation;
  eulerValid_ = false;
  InvalidatePlacement();
}

void SceneObject::SetLocalScale(const Vector3& scale) {
  localScale_ = scale;
  InvalidatePlacement();
}

Vector3 SceneObject::LocalEulerAngles() const {
  if (!eulerValid_) eulerAngles_ = ToEuler(localRotation_);
  eulerValid_ = true;
  return eulerAngles_;
}

void SceneObject::SetLocalEulerAngles(const Vector3& degrees) {
  SetLocalRotation(FromEuler(degrees));
  // Stored after SetLocalRotation, which marks the angles as outdated. So 370 degrees is read back
  // as 370, not as the angle that the quaternion would give.
  eulerAngles_ = degrees;
  eulerValid_ = true;
}

// An object whose matrix is not valid has none valid below it.
void SceneObject::InvalidatePlacement() {
  version_++;
  if (!matrixValid_) return;
  matrixValid_ = false;
  for (auto& child : children_) child->InvalidatePlacement();
}

const Matrix4& SceneObject::LocalToWorld() const {
  if (matrixValid_) return matrix_;
  // The rule may call PlaceAt during this read, so it has to come before the matrix is built and
  // marked valid.
  const Vector3& position = LocalPosition();
  glm::mat3 turned = glm::mat3_cast(localRotation_);
  // Equals translation times rotation times scale: each column of the rotation is multiplied by
  // its scale, and the position is the fourth column.
  matrix_ = Matrix4(Vector4(turned[0] * localScale_.x, 0), Vector4(turned[1] * localScale_.y, 0),
                    Vector4(turned[2] * localScale_.z, 0), Vector4(position, 1));
  // Asking the parent also makes every matrix above valid, which InvalidatePlacement relies on
  // when it stops at an invalid one.
  if (parent_) matrix_ = parent_->LocalToWorld() * matrix_;
  matrixValid_ = true;
  return matrix_;
}

uint32_t SceneObject::PlacementVersion() const {
  // The matrix must be valid before the version is handed out: InvalidatePlacement stops at an
  // invalid one, so later changes further up would not reach the versions below it.
  LocalToWorld();
  return version_;
}

Vector3 SceneObject::Position() const {
  return Vector3(LocalToWorld()[3]);
}

Quaternion SceneObject::Rotation() const {
  return parent_ ? parent_->Rotation() * localRotation_ : localRotation_;
}

Vector3 SceneObject::LossyScale() const {
  const Matrix4& matrix = LocalToWorld();
  // Taking the world rotation out leaves the scale on the diagonal. Shear, which arises when a
  // turned object lies below an unevenly scaled one, is dropped.
  glm::mat3 unturned = glm::mat3_cast(glm::conjugate(Rotation())) * glm::mat3(matrix);
  return {unturned[0][0], unturned[1][1], unturned[2][2]};
}

void SceneObject::SetPosition(const Vector3& position) {
  SetLocalPosition(parent_ ? parent_->ToLocal(position) : position);
}

void SceneObject::SetRotation(const Quaternion& rotation) {
  // The conjugate of a unit quaternion is its inverse, so the parent's rotation times the result
  // gives the wanted one.
  SetLocalRotation(parent_ ? glm::conjugate(parent_->Rotation()) * rotation : rotation);
}

Vector3 SceneObject::ToWorld(const Vector3& local) const {
  return Vector3(LocalToWorld() * Vector4(local, 1));
}

Vector3 SceneObject::ToLocal(const Vector3& world) const {
  // The inverse is worked out anew on each call, so converting many points of one object repeats
  // it for each.
  return Vector3(glm::inverse(LocalToWorld()) * Vector4(world, 1));
}

} // namespace engine
