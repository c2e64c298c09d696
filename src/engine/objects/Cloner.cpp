#include "engine/objects/Cloner.h"

#include <algorithm>

namespace engine {
namespace {

bool MayHoldReferences(const Type& type) {
  switch (type.kind) {
    case Kind::Ref:
    case Kind::Record:
      return true;
    case Kind::List:
    case Kind::Optional:
      return MayHoldReferences(*type.element);
    default: // a shared record stays shared
      return false;
  }
}

} // namespace

std::unique_ptr<SceneObject> Cloner::Copy(const SceneObject& original) {
  Cloner cloner;
  std::unique_ptr<SceneObject> copy = cloner.CopyObject(original);
  for (const auto& [type, field] : cloner.references_) cloner.Repoint(*type, field);
  return copy;
}

std::unique_ptr<SceneObject> Cloner::CopyObject(const SceneObject& original) {
  std::unique_ptr<SceneObject> copy = SceneObject::CreateTemplate(original.name_);
  copies_.emplace_back(&original, copy.get());
  copy->assets_ = original.assets_;
  copy->layer_ = original.layer_;
  copy->activeSelf_ = original.activeSelf_;
  copy->localPosition_ = original.PlacedAt(); // a layout that waits is no business of the copy
  copy->localRotation_ = original.localRotation_;
  copy->localScale_ = original.localScale_;
  copy->eulerAngles_ = original.eulerAngles_;
  copy->eulerValid_ = original.eulerValid_;

  copy->components_.reserve(original.components_.size());
  for (const auto& component : original.components_) {
    if (component->IsDoomed()) continue;
    Component& added = copy->Add(*component->class_);
    added.enabled_ = component->enabled_;
    copies_.emplace_back(component.get(), &added);
    CopyFields(*component, added);
  }
  copy->children_.reserve(original.children_.size());
  for (const auto& child : original.children_) {
    if (child->IsDoomed()) continue;
    copy->children_.push_back(CopyObject(*child));
    copy->children_.back()->parent_ = copy.get();
  }
  return copy;
}

void Cloner::CopyFields(const Component& original, Component& copy) {
  const void* from = original.Fields();
  for (const Field& field : original.class_->description->fields) {
    void* to = field.In(copy.Fields());
    field.type->Copy(to, field.In(from));
    if (MayHoldReferences(*field.type)) references_.emplace_back(field.type, to);
  }
}

void Cloner::Repoint(const Type& type, void* field) {
  switch (type.kind) {
    case Kind::Ref:
      if (Tracked* copy = CopyOf(type.get(field))) type.set(field, copy);
      break;
    case Kind::Record:
      for (const Field& inner : type.record().fields) {
        if (MayHoldReferences(*inner.type)) Repoint(*inner.type, inner.In(field));
      }
      break;
    case Kind::List:
    case Kind::Optional: {
      std::span<std::byte> elements = type.elements(field);
      for (size_t at = 0; at < elements.size(); at += type.element->size) Repoint(*type.element, &elements[at]);
      break;
    }
    default:
      break;
  }
}

Tracked* Cloner::CopyOf(Tracked* original) {
  if (!original) return nullptr;
  if (!std::exchange(sorted_, true)) std::sort(copies_.begin(), copies_.end());
  auto found = std::lower_bound(copies_.begin(), copies_.end(), std::pair<const Tracked*, Tracked*>(original, nullptr));
  return found != copies_.end() && found->first == original ? found->second : nullptr;
}

} // namespace engine
