/*
 * Prepares a stretch of script, runs it and keeps its first error. Initialize sets the bounds and
 * tells the host, Interpret starts the outermost LumoLevel, and levels come back to the nested
 * Interpret for brackets, arguments and operands. They all share the context, so reading goes on
 * where the last level stopped. An error stays recorded until Initialize or Reset.
 */
#include "core/lumo/Lumo.h"

#include <algorithm>

#include "core/lumo/LumoLevel.h"
#include "core/lumo/LumoToken.h"
#include "core/math/FpUtility.h"

void Lumo::Initialize(const VariousCodeReader& code, int start, int end) {
  context.Clear();
  context.code = code;
  Initialize(start, end);
}

void Lumo::Initialize(int start, int end) {
  const int length = context.code.length();
  if (length == 0) {
    context.Clear();
    return;
  }
  context.Setup(std::max(start, 0), std::clamp(end, 0, length));
  if (extension == nullptr) extension = defaultExtension;
  CallHost(LumoCallback::OnLumoInitialize, [&](ILumoExtension& host) { host.OnLumoInitialize(*this); });
}

Fp Lumo::Interpret(const VariousCodeReader& code, int start, int end) {
  Initialize(code, start, end);
  return Interpret().GetNumber(*this);
}

LumoValue Lumo::Interpret() {
  if (context.code.length() == 0) return LumoValue(Fp::Zero);
  if (context.end - context.start > MaxLength) return Error(LumoError::TextTooLong);
  // Used up here, so that a run that doesn't suspend again leaves no resume point behind.
  if (context.startPoint >= 0) context.current = std::exchange(context.startPoint, -1);
  context.steps = 0;

  LumoValue value = Interpret(LumoValue(), LumoToken::None);
  // A character without meaning also stops the run, but short of the end, so the host isn't told.
  if (isEnded()) CallHost(LumoCallback::OnLumoFinished, [&](ILumoExtension& host) { host.OnLumoFinished(*this); });
  return value;
}

LumoValue Lumo::Interpret(LumoValue&& first, int prevToken) {
  if (depth_ >= MaxDepth) return Error(LumoError::NestedTooDeeply);
  struct Nesting {
    int& depth;
    explicit Nesting(int& depth) : depth(depth) { ++depth; }
    ~Nesting() { --depth; }
  } nesting(depth_);
  return LumoLevel(*this, std::move(first), prevToken).Run();
}

void Lumo::Reset() {
  context.current = context.start;
  context.startPoint = -1;
  context.isReturning = false;
  context.errorCode = 0;
}

// Evaluates up to the next "," or ")", taking the comma but leaving the bracket, which tells the
// next call that no argument is left.
bool Lumo::GetArgument(LumoValue& value) {
  value.Clear();
  const int before = context.current;
  if (before <= context.start || before >= context.end) {
    Error(LumoError::ArgumentOutsideCall);
    return false;
  }
  const std::uint8_t next = context.code.GetByte(before);
  if (next == ')') return false;
  if (next != ']' && next != '}') {
    value = Interpret(LumoValue(), LumoToken::Function);
    context.SkipChar(',');
    // Nothing was read when the character has no meaning: the caller would ask for ever.
    if (context.current != before) return true;
  }
  Error(LumoError::ArgumentUnreadable);
  return false;
}

LumoValue Lumo::Error(int errorCode) {
  int& recorded = context.errorCode;
  if (recorded < 0) return LumoValue::Error(recorded);
  // A -1 reported while the host runs DoLumoFunction, marked as 1003, is recorded as -1003.
  recorded = errorCode == -1 && recorded > 0 ? -recorded : errorCode;
  LumoValue value = LumoValue::Error(recorded);
  if (extension != nullptr) extension->OnLumoError(*this, recorded, value);
  return value;
}

Fp Lumo::GetNumber(int start, int end) const {
  return FpUtility::ToFp(context.code, start, end - start);
}
