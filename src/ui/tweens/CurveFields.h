#pragma once

#include "engine/describe/Description.h"
#include "engine/math/Curve.h"

// Makes curves described fields until they have a description of their own.
namespace engine::describing {

struct CurveKeyFields : CurveKey {
  DESCRIBE(CurveKeyFields, time, value, inTangent, outTangent)
};
struct CurveFields : Curve {
  DESCRIBE(CurveFields, keys, before, after)
};

template <>
struct TypeMaker<CurveKey> {
  static constexpr Type Make() {
    return {.kind = Kind::Record, .size = sizeof(CurveKey), .record = &DescriptionOf<CurveKeyFields>};
  }
};
template <>
struct TypeMaker<Curve> {
  static constexpr Type Make() {
    return {.kind = Kind::Record, .size = sizeof(Curve), .record = &DescriptionOf<CurveFields>};
  }
};

} // namespace engine::describing
