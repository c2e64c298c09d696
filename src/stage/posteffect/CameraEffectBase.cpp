/*
 * Does for all effects what follows from the description of their fields: comparing, copying,
 * blending and resetting. An effect class adds only its fields and how it writes them into a
 * material. Fields are reached from Start(), the address of the complete object, so both effects
 * in a call must be of the same class.
 */
#include "stage/posteffect/CameraEffectBase.h"

#include <algorithm>
#include <cstring>
#include <limits>
#include <span>

#include "engine/draw/Texture.h"
#include "engine/math/Curve.h"
#include "engine/math/Scalars.h"
#include "stage/posteffect/CameraEffect.h"

using engine::Field;
using engine::Kind;

namespace {

using Floats = std::span<const float>;

// The numbers of a colour or vector.
Floats FloatsIn(const Field& field, const void* effect) {
  return {static_cast<const float*>(field.In(effect)), field.type->size / sizeof(float)};
}

bool AreNear(Floats a, Floats b) {
  float distance = 0;
  for (size_t i = 0; i < a.size(); i++) distance += (a[i] - b[i]) * (a[i] - b[i]);
  // The sum is of squares, so the limit is a distance of about 0.00001: a difference of 0.000005
  // in one number counts as equal, one of 0.00002 doesn't.
  return distance < 9.9999994e-11f;
}

bool AreEqual(const Field& field, const void* a, const void* b) {
  const void *x = field.In(a), *y = field.In(b);
  switch (field.type->kind) {
    case Kind::Float:
      return *static_cast<const float*>(x) == *static_cast<const float*>(y);
    case Kind::Color:
    case Kind::Vector2:
      return AreNear(FloatsIn(field, a), FloatsIn(field, b));
    case Kind::Ref:
      return field.type->get(x) == field.type->get(y);
    case Kind::Record: // the only ones are curves
      return static_cast<const engine::Curve*>(x)->keys == static_cast<const engine::Curve*>(y)->keys;
    default:
      return std::memcmp(x, y, field.type->size) == 0;
  }
}

void Blend(const Field& field, const void* from, const void* to, float t, void* result) {
  const Kind kind = field.type->kind;
  if (kind == Kind::Record) return; // curves stay
  const bool isNumbers = kind == Kind::Float || kind == Kind::Color || kind == Kind::Vector2;
  // What can't be mixed, such as switches, whole numbers and textures, changes over at t = 0.5.
  if (!isNumbers) return field.type->Copy(field.In(result), field.In(t < 0.5f ? from : to));
  if (AreEqual(field, from, to)) return field.type->Copy(field.In(result), field.In(from));
  const Floats a = FloatsIn(field, from), b = FloatsIn(field, to);
  // Only single floats may overshoot: from 0 to 10, a t of 1.2 gives 12, while a colour stops at
  // its target.
  const float share = kind == Kind::Float ? t : engine::Clamp01(t);
  for (size_t i = 0; i < a.size(); i++)
    static_cast<float*>(field.In(result))[i] = a[i] * (1 - share) + b[i] * share; // ends at b also from infinity
}

// Two textures can't be mixed: the effect goes out, and comes back with the other one. It stays active meanwhile.
float FadeThroughZero(float from, float to, float t) {
  // From 0.8 to 0.4 it gives 0.4 at t = 0.25, 0.2 at 0.75 and 0.4 at 1. At 0.5 the value would be
  // 0, which isActive takes for off, so the smallest positive float stands in; at t = 1 a real 0
  // is let through.
  const float fade = t < 0.5f ? from - from * 2 * t : (t - 0.5f) * 2 * to;
  return fade <= 0 && t < 1 ? std::numeric_limits<float>::denorm_min() : fade;
}

} // namespace

engine::Ref<engine::Texture>* CameraEffectBase::FindTexture(std::string_view name) {
  const Field* field = Fields().Find(name);
  return field ? static_cast<engine::Ref<engine::Texture>*>(field->In(Start())) : nullptr;
}

void CameraEffectBase::Reset(const CameraEffect&) {
  Copy(Defaults());
}

void CameraEffectBase::Copy(const CameraEffectBase& from) {
  for (const Field& field : Fields().fields) field.type->Copy(field.In(Start()), field.In(from.Start()));
}

bool CameraEffectBase::Equals(const CameraEffectBase& other) const {
  return std::ranges::all_of(Fields().fields,
                             [&](const Field& field) { return AreEqual(field, Start(), other.Start()); });
}

void CameraEffectBase::Lerp(const CameraEffectBase& target, float t, CameraEffectBase& result) const {
  // The result must be neither of the two, because their fade and texture are read again after
  // this loop.
  for (const Field& field : Fields().fields) Blend(field, Start(), target.Start(), t, result.Start());
  const Field* texture = Fields().Find("texture");
  const bool changesTexture = texture && !AreEqual(*texture, Start(), target.Start());
  if (changesTexture && fade != target.fade) result.fade = FadeThroughZero(fade, target.fade, t);
}

void CameraEffectBase::Apply(CameraEffect& effect) {
  // Without a material the values are only kept; the forced apply of a later build writes them.
  if (engine::Material* material = effect.material(MyMaterial())) Write(*material, effect);
}

bool CameraEffectBase::Apply(CameraEffect& effect, const CameraEffectBase& model, bool force) {
  // Asked before Copy, after which both sides are alike and no difference would be found.
  const bool needsBuild = NeedBuild(model);
  // While both are off, differing values are left alone; they are taken over once the model
  // becomes active.
  const bool changes = (isActive() || model.isActive()) && !Equals(model);
  if (force || changes) {
    Copy(model);
    Apply(effect);
  }
  return needsBuild;
}
