/*
 * Reads and assigns script values by switching on their type. Numbers and vectors answer from
 * their own fields, text segments from the code in the interpreter's context, and variables
 * through a call to the host. A ValueVariable is first fetched with ReadVariable, and the same
 * reader then runs on the result, so every read of one asks the host again.
 */
#include "core/lumo/LumoValue.h"

#include <algorithm>

#include "core/lumo/Lumo.h"
#include "core/math/FpUtility.h"

// GetNumber gives the same number for every error, so the code can only be told from z.
LumoValue LumoValue::Error(int errorCode) {
  LumoValue value(Type::Error, 0);
  value.z = Fp::FromInt(errorCode);
  return value;
}

Fp LumoValue::GetNumber(Lumo& lumo) const {
  switch (type_) {
    case Type::None:
    case Type::Vector3:
      return Fp::Zero;
    case Type::Error:
      return Fp::MinValue;
    case Type::Number:
      return x;
    // The segment goes through an AsciiString, so only its first 64 characters count, while a
    // StringObject is parsed from its full text.
    case Type::StringSegment: {
      AsciiString text;
      GetString(text, lumo);
      return FpUtility::ToFp(text.Bytes());
    }
    case Type::StringObject:
      return FpUtility::ToFp(*text_);
    case Type::FlagVariable:
      return lumo.CallHost(LumoCallback::GetLumoFlagVariable,
                           [&](ILumoExtension& host) { return host.GetLumoFlagVariable(lumo, start()); })
                 ? Fp::One
                 : Fp::Zero;
    case Type::NumberVariable:
      return lumo.CallHost(LumoCallback::GetLumoNumberVariable,
                           [&](ILumoExtension& host) { return host.GetLumoNumberVariable(lumo, start()); });
    case Type::ValueVariable:
      return ReadVariable(lumo).GetNumber(lumo);
  }
  return Fp::Zero;
}

LumoValue LumoValue::ReadVariable(Lumo& lumo) const {
  const LumoValue value = lumo.CallHost(LumoCallback::GetLumoValueVariable, [&](ILumoExtension& host) {
    LumoValue read;
    host.GetLumoValueVariable(lumo, start(), read);
    return read;
  });
  // This ends the recursion of the readers: what comes back is never a ValueVariable, so each of
  // them calls itself at most once.
  return value.type_ == Type::ValueVariable ? Error(0) : value;
}

void LumoValue::GetString(AsciiString& text, Lumo& lumo) const {
  if (type_ == Type::ValueVariable) return ReadVariable(lumo).GetString(text, lumo);
  // Cleared before the type is checked, so that the caller's old text doesn't survive a value that
  // has none.
  text.Clear();
  if (type_ != Type::StringSegment) return;
  // The end is exclusive: a segment from 10 to 100 is copied up to index 73.
  const int last = std::min(end(), start() + AsciiString::capacity);
  for (int i = start(); i < last; ++i) text.Append(lumo.context.code.GetByte(i));
}

std::string LumoValue::GetStringObject(Lumo& lumo) const {
  switch (type_) {
    case Type::Number:
    case Type::FlagVariable:
    case Type::NumberVariable:
      return GetNumber(lumo).ToString();
    case Type::StringObject:
      return *text_;
    case Type::StringSegment: {
      std::string text;
      // An empty or reversed range gives an empty text without a call to AppendTo.
      if (start() < end()) lumo.context.code.AppendTo(text, start(), end());
      return text;
    }
    default: {
      AsciiString text;
      GetString(text, lumo);
      return text.ToString();
    }
  }
}

void LumoValue::GetVector3(Fp& outX, Fp& outY, Fp& outZ, Lumo& lumo) const {
  if (type_ == Type::ValueVariable) return ReadVariable(lumo).GetVector3(outX, outY, outZ, lumo);
  if (type_ == Type::Vector3) {
    outX = x;
    outY = y;
    outZ = z;
  } else {
    // One read serves all three, so a variable costs a single host call.
    outX = outY = outZ = GetNumber(lumo);
  }
}

Fp LumoValue::GetSqrLength(Lumo& lumo) const {
  if (type_ == Type::ValueVariable) return ReadVariable(lumo).GetSqrLength(lumo);
  return type_ == Type::Vector3 ? x * x + y * y + z * z : Fp::Zero;
}

void LumoValue::SetNumber(Fp number, Lumo& lumo) {
  switch (type_) {
    case Type::None:
    case Type::Error:
      return;
    case Type::Number:
      x = number;
      return;
    case Type::Vector3:
      x = y = z = number;
      return;
    // Text can't be changed in place, so the value becomes a Number.
    case Type::StringSegment:
    case Type::StringObject:
      *this = LumoValue(number);
      return;
    case Type::FlagVariable:
      // Only numbers above a half set the flag: 1 does, 0.5 and -1 don't.
      return lumo.CallHost(LumoCallback::SetLumoFlagVariable,
                           [&](ILumoExtension& host) { host.SetLumoFlagVariable(lumo, start(), number > Fp::Half); });
    case Type::NumberVariable:
      return lumo.CallHost(LumoCallback::SetLumoNumberVariable,
                           [&](ILumoExtension& host) { host.SetLumoNumberVariable(lumo, start(), number); });
    case Type::ValueVariable:
      return SetValue(LumoValue(number), lumo);
  }
}

void LumoValue::SetValue(const LumoValue& value, Lumo& lumo) const {
  if (type_ != Type::ValueVariable) return;
  lumo.CallHost(LumoCallback::SetLumoValueVariable,
                [&](ILumoExtension& host) { host.SetLumoValueVariable(lumo, start(), value); });
}

void LumoValue::SetPrimitive(Lumo& lumo) {
  // An error becomes the number Fp::MinValue and counts as valid from then on. A ValueVariable
  // stays a reference.
  if (isError() || type_ == Type::FlagVariable || type_ == Type::NumberVariable) *this = LumoValue(GetNumber(lumo));
}
