#pragma once

#include "engine/draw/Renderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/RawImage.h"

// How tweens find what they write to, and write a number into it.
namespace TweenTargets {

// The scene object itself, or that of a component; null for an asset.
inline engine::SceneObject* ObjectOf(engine::Object* thing) {
  auto* component = dynamic_cast<engine::Component*>(thing);
  return component ? &component->Object() : dynamic_cast<engine::SceneObject*>(thing);
}

template <class Target>
engine::Object* FindOn(engine::SceneObject& object) {
  return object.Get<Target>();
}
template <>
inline engine::Object* FindOn<engine::SceneObject>(engine::SceneObject& object) {
  return &object;
}
template <>
inline engine::Object* FindOn<engine::CanvasGroup>(engine::SceneObject& object) {
  return object.GetAbove<engine::CanvasGroup>();
}
template <>
inline engine::Object* FindOn<engine::Material>(engine::SceneObject& object) {
  auto* renderer = object.Get<engine::Renderer>();
  return renderer ? renderer->OwnMaterial() : nullptr;
}

// The thing itself when it is a Target, else that of its scene object.
template <class Target>
engine::Object* Find(engine::Object& thing) {
  if (auto* target = dynamic_cast<Target*>(&thing)) return target;
  engine::SceneObject* object = ObjectOf(&thing);
  return object ? FindOn<Target>(*object) : nullptr;
}

// A function that writes into one class of targets, in a form that tables can hold.
template <class Value>
struct Writer {
  engine::Object* (*find)(engine::Object& thing);
  void (*write)(engine::Object& target, Value value); // of what was found
};

template <auto write>
struct WriterOf;
template <class Target, class Value, void (*write)(Target&, Value)>
struct WriterOf<write> {
  static constexpr Writer<Value> writer{
      Find<Target>, [](engine::Object& target, Value value) { write(static_cast<Target&>(target), value); }};
};
template <auto write>
constexpr auto writerOf = WriterOf<write>::writer;

// One coordinate; the others stay.
template <class Target, auto Get, auto Set, int Axis>
void SetPart(Target& target, float value) {
  engine::Vector3 whole = (target.*Get)();
  whole[Axis] = value;
  (target.*Set)(whole);
}
template <int Axis>
constexpr auto SetPosition =
    SetPart<engine::SceneObject, &engine::SceneObject::LocalPosition, &engine::SceneObject::SetLocalPosition, Axis>;
template <int Axis>
constexpr auto SetAngle = SetPart<engine::SceneObject, &engine::SceneObject::LocalEulerAngles,
                                  &engine::SceneObject::SetLocalEulerAngles, Axis>;
template <int Axis>
constexpr auto SetScale =
    SetPart<engine::SceneObject, &engine::SceneObject::LocalScale, &engine::SceneObject::SetLocalScale, Axis>;
template <int Axis>
constexpr auto SetAnchoredPosition = SetPart<engine::RectTransform, &engine::RectTransform::AnchoredPosition3D,
                                             &engine::RectTransform::SetAnchoredPosition3D, Axis>;

template <engine::Axis Axis>
void SetSize(engine::RectTransform& rectangle, float size) {
  rectangle.SetSize(Axis, size);
}

inline void SetAlpha(engine::Graphic& graphic, float alpha) {
  engine::Color color = graphic.GetColor();
  color.a = alpha;
  graphic.SetColor(color);
}
inline void SetGroupAlpha(engine::CanvasGroup& group, float alpha) {
  group.SetAlpha(alpha);
}
inline void SetFillAmount(engine::Image& image, float amount) {
  image.SetFillAmount(amount);
}

} // namespace TweenTargets
