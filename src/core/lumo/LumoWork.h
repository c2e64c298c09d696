#pragma once

#include "core/lumo/LumoValue.h"

// What one nesting level of the interpreter holds: the value so far, the operator that waits, and its right operand.
struct LumoWork {
  LumoValue l;
  LumoValue r;
  int ope = 0;

  // A value after a complete operation begins a new expression: the operation is carried out for its effect only.
  void PushValue(LumoValue&& value, Lumo& lumo);
  // Carries out and drops a complete operation.
  void Remnant(Lumo& lumo);
  void Operate(Lumo& lumo) { Operate(l, r, ope, lumo); }
  void Clear() { *this = LumoWork(); }

  // Whether an operator still lacks its right operand.
  bool isWaiting() const { return ope != 0 && !r.isValid(); }

  // The operation on two operands; its result is in l, and the operator and r are used up.
  static void Operate(LumoValue& l, LumoValue& r, int& ope, Lumo& lumo);
  // The operation of an operator that stands before its operand.
  static void Operate(LumoValue& value, int ope, Lumo& lumo);
};
