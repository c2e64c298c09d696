/*
 * Carries out the operators of one nesting level. PushValue fills l first and r only when an
 * operator waits; Operate then takes the path for a single operand, a vector, a stored value or
 * numbers, and leaves the result in l as the left operand of the next operator. Nothing here
 * compares priorities, so the order of evaluation depends on when the caller reduces.
 */
#include "core/lumo/LumoWork.h"

#include <utility>

#include "core/lumo/LumoToken.h"

namespace {

using namespace LumoToken;

Fp ToNumber(bool truth) {
  return truth ? Fp::One : Fp::Zero;
}

// Computes the operators that make a number of two; false for all others.
bool Calculate(int ope, Fp a, Fp b, Fp& result) {
  switch (ope) {
    case Add:
    case AddE:
      result = a + b;
      return true;
    case Sub:
    case SubE:
      result = a - b;
      return true;
    case Mul:
      result = a * b;
      return true;
    case Div:
      result = a / b;
      return true;
    case Mod:
      result = a % b;
      return true;
    case And:
      result = a & b;
      return true;
    case Or:
      result = a | b;
      return true;
    case Xor:
      result = a ^ b;
      return true;
    case BSL:
      result = a << b.ToInt();
      return true;
    case BSR:
      result = a >> b.ToInt();
      return true;
  }
  // The result is untouched here. OperateVector passes a component as both operand and result, so
  // an operator without a case leaves it as it was.
  return false;
}

// Whether the comparison holds; false for an operator that compares nothing.
bool Compare(int ope, Fp a, Fp b) {
  switch (ope) {
    case R:
      return a < b;
    case L:
      return a > b;
    case RE:
      return a <= b;
    case LE:
      return a >= b;
    case EE:
      return a == b;
    case NE:
      return a != b;
  }
  return false;
}

Fp OperateNumbers(LumoValue& l, Fp b, int ope, Lumo& lumo) {
  const Fp a = l.GetNumber(lumo);
  Fp result = b;
  switch (ope) {
    case Mod:
      // The % of Fp would give the dividend for a zero divisor; between numbers the script gets 0,
      // so 7 % 0 is 0.
      return b.isZero() ? Fp::Zero : a % b;
    case AA:
      return ToNumber(a.isNotZero() && b.isNotZero());
    case OO:
      return ToNumber(a.isNotZero() || b.isNotZero());
    case AddE:
    case SubE:
      Calculate(ope, a, b, result);
      [[fallthrough]];
    case E:
      // The value is read back because a flag can't keep the number: assigned 5, it gives 1 or 0.
      l.SetNumber(result, lumo);
      return l.GetNumber(lumo);
  }
  return Calculate(ope, a, b, result) ? result : ToNumber(Compare(ope, a, b));
}

// A number on the right counts as a vector of three times itself, except where lengths are compared.
void OperateVector(LumoValue& l, const LumoValue& r, int ope, Lumo& lumo) {
  Fp x, y, z;
  r.GetVector3(x, y, z, lumo);
  // A vector is true only when no component is 0, so (1, 0, 2) counts as false.
  const auto isWhole = [](Fp x, Fp y, Fp z) { return x.isNotZero() && y.isNotZero() && z.isNotZero(); };
  switch (ope) {
    case E:
      l = LumoValue(x, y, z);
      return;
    case AA:
      l = LumoValue(ToNumber(isWhole(l.x, l.y, l.z) && isWhole(x, y, z)));
      return;
    case OO:
      l = LumoValue(ToNumber(isWhole(l.x, l.y, l.z) || isWhole(x, y, z)));
      return;
    case R:
    case L:
    case RE:
    case LE:
      // Squared lengths order like lengths and need no root: (3, 4, 0) < (0, 0, 6) compares 25
      // with 36. Against a number, each component has to pass instead.
      if (r.type() == LumoValue::Type::Vector3) {
        l = LumoValue(ToNumber(Compare(ope, l.GetSqrLength(lumo), r.GetSqrLength(lumo))));
        return;
      }
      [[fallthrough]];
    case EE:
    case NE:
      l = LumoValue(ToNumber(Compare(ope, l.x, x) && Compare(ope, l.y, y) && Compare(ope, l.z, z)));
      return;
  }
  Calculate(ope, l.x, x, l.x);
  Calculate(ope, l.y, y, l.y);
  Calculate(ope, l.z, z, l.z);
}

} // namespace

void LumoWork::PushValue(LumoValue&& value, Lumo& lumo) {
  // Without a valid l the value goes there even if an operator waits, which is how a prefix
  // operator gets its operand: Operate then finds no r.
  if (l.isValid() && ope != 0) {
    if (!r.isValid()) {
      r = std::move(value);
      return;
    }
    Remnant(lumo);
  }
  l = std::move(value);
}

void LumoWork::Remnant(Lumo& lumo) {
  if (!l.isValid() || ope == 0 || !r.isValid()) return;
  Operate(lumo);
  // This drops the result too; what remains is the effect on the host, such as an assignment.
  Clear();
}

void LumoWork::Operate(LumoValue& l, LumoValue& r, int& ope, Lumo& lumo) {
  if (!l.isValid()) {
    if (!r.isValid()) return;
    l = std::exchange(r, {});
  }
  if (ope == 0) return;
  // Both are taken out before the calculation, so every path below leaves the work ready for the
  // next operator.
  const int operation = std::exchange(ope, 0);
  const LumoValue right = std::exchange(r, {});
  if (!right.isValid()) {
    // An operator that needs two operands is dropped here and l stays as it is.
    if (IsMonomial(operation)) Operate(l, operation, lumo);
  } else if (l.type() == LumoValue::Type::Vector3) {
    // A ValueVariable counts as the number that it holds.
    OperateVector(l, right.type() == LumoValue::Type::Vector3 ? right : LumoValue(right.GetNumber(lumo)), operation,
                  lumo);
  } else if (l.type() == LumoValue::Type::ValueVariable && operation == E) {
    // The value is stored whole, so text and vectors keep their type, and l remains a reference to
    // the variable.
    l.SetValue(right, lumo);
  } else {
    // Adding to a ValueVariable with += also comes here: the sum is stored as a number, and l
    // becomes that plain number.
    l = LumoValue(OperateNumbers(l, right.GetNumber(lumo), operation, lumo));
  }
}

void LumoWork::Operate(LumoValue& value, int ope, Lumo& lumo) {
  const Fp number = value.GetNumber(lumo);
  switch (ope) {
    case Sub:
      value = LumoValue(-number);
      return;
    case Not:
      // This flips all 64 raw bits, so ~0 is -1/16384 and not -1.
      value = LumoValue(~number);
      return;
    // A fraction counts as false here.
    case N:
      value = LumoValue(ToNumber(number >= Fp::One || number <= Fp::MinusOne));
      return;
    // A leading + ends here and turns a variable or a text into a plain number.
    default:
      value = LumoValue(number);
  }
}
