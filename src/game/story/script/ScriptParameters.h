#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/math/Vectors.h"
#include "game/story/script/AdvCommand.h"

// What rows of scripts may have as parameters: the kind tells people and the packer what is meant, the rest how it is
// read. One that doesn't read leaves out its row.
namespace ScriptParameters {

using Kind = AdvParamType;

bool ReadWhole(std::string_view text, int32_t& value);
bool ReadNumber(std::string_view text, float& value);
bool ReadTruth(std::string_view text, bool& value); // "true" or "false" in any letters
bool ReadVector(std::string_view text, engine::Vector3& value);
bool Mentions(std::string_view text, std::string_view word);

template <Kind Of, class Read>
struct Parameter {
  static constexpr Kind kind = Of;
  using Value = Read;
};

template <Kind Of = Kind::String>
struct Text : Parameter<Of, std::string> {
  static bool Read(std::string_view text, std::string& value) { return value = text, true; }
};
template <Kind Of = Kind::String>
struct Name : Parameter<Of, std::string> { // there has to be one
  static bool Read(std::string_view text, std::string& value) { return value = text, !text.empty(); }
};

template <Kind Of = Kind::Int>
struct Whole : Parameter<Of, int32_t> {
  static bool Read(std::string_view text, int32_t& value) { return ReadWhole(text, value); }
};
template <Kind Of, int32_t Usual>
struct WholeOr : Parameter<Of, int32_t> { // the usual one for whatever is none
  static bool Read(std::string_view text, int32_t& value) {
    if (!ReadWhole(text, value)) value = Usual;
    return true;
  }
};

template <Kind Of = Kind::Float>
struct Number : Parameter<Of, float> {
  static bool Read(std::string_view text, float& value) { return ReadNumber(text, value); }
};
template <Kind Of, int32_t Usual>
struct NumberOr : Parameter<Of, float> {
  static bool Read(std::string_view text, float& value) {
    if (!ReadNumber(text, value)) value = Usual;
    return true;
  }
};
// Seconds. Where a usual length is given they may be left out.
struct Time : Number<Kind::Time> {};
template <int32_t Usual>
struct TimeOr : Parameter<Kind::Time, float> {
  static bool Read(std::string_view text, float& value) {
    if (!text.empty()) return ReadNumber(text, value);
    value = Usual;
    return true;
  }
};

struct Vector : Parameter<Kind::Vector, engine::Vector3> {
  static bool Read(std::string_view text, engine::Vector3& value) { return ReadVector(text, value); }
};

struct Truth : Parameter<Kind::Bool, bool> {
  static bool Read(std::string_view text, bool& value) { return ReadTruth(text, value); }
};
template <bool Usual>
struct TruthOr : Parameter<Kind::Bool, bool> {
  static bool Read(std::string_view text, bool& value) {
    if (!ReadTruth(text, value)) value = Usual;
    return true;
  }
};
struct SaysTrue : Parameter<Kind::Bool, bool> {
  static bool Read(std::string_view text, bool& value) { return value = AdvCommand::ToBool(text), true; }
};

// Whether the next step waits for the end: "Wait".
struct Wait : Parameter<Kind::Wait, bool> {
  static bool Read(std::string_view text, bool& value) { return value = Mentions(text, "Wait"), true; }
};
struct WaitInAnyCase : Parameter<Kind::Wait, bool> {
  static bool Read(std::string_view text, bool& value) {
    return value = Mentions(text, "Wait") || Mentions(text, "wait"), true;
  }
};
struct WaitExactly : Parameter<Kind::Wait, bool> {
  static bool Read(std::string_view text, bool& value) { return value = text == "Wait", true; }
};

// Whether music or a sound plays: all but "Stop".
struct Plays : Parameter<Kind::String, bool> {
  static bool Read(std::string_view text, bool& value) {
    return value = !Mentions(text, "Stop") && !Mentions(text, "STOP") && !Mentions(text, "stop"), true;
  }
};

struct Motion : Parameter<Kind::Motion, int32_t> {
  static bool Read(std::string_view text, int32_t& value) { return value = AdvCommand::ToMotionID(text), true; }
};
template <Kind Of, class Enum>
struct Member : Parameter<Of, Enum> {
  static bool Read(std::string_view text, Enum& value) { return AdvCommand::TryStringToEnum(text, value); }
};
using Face = Member<Kind::Face, FaceType>;

// Only told: nothing reads it.
struct Unused {};
template <Kind Of>
struct Unread : Parameter<Of, Unused> {
  static bool Read(std::string_view, Unused&) { return true; }
};

} // namespace ScriptParameters
