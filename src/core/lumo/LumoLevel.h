#pragma once

#include "core/lumo/Lumo.h"
#include "core/lumo/LumoWork.h"

// One nesting level of the interpreter: evaluates the text from the current index to its end or to the token that ends
// the level, which is left for the caller. What opened it decides where it ends: a bracket, a call or a variable at the
// closing bracket, an argument also at a comma, and the right side of an operator where that operand is complete.
class LumoLevel {
 public:
  LumoLevel(Lumo& lumo, LumoValue&& first, int prevToken);

  LumoValue Run();

 private:
  // These carry out one token. They are false when the level is over, with its answer in result_.
  bool OnToken(int token, int tokenStart);
  bool OnOperator(int ope, int tokenStart);
  bool OnPrefix(int ope);
  bool OnVariable(int token);
  bool OnFunction(int nameStart);
  bool OnMethod(int nameStart);
  bool OnIf();
  bool OnBlock(int errorInside, int errorNotClosed);
  bool OnStrayElse();
  bool OnReturn();
  bool OnSeparator(int token, int tokenStart);
  bool OnGroup(int token);
  bool OnComma(int tokenStart);
  bool OnEnd();

  bool Answer(LumoValue&& value);
  bool Fail(int errorCode) { return Answer(lumo_.Error(errorCode)); }
  // Ends the level before the token, so that the caller reads it again.
  bool ReturnAt(int tokenStart);
  bool ReduceAndReturnAt(int tokenStart);
  bool IsSuspended() const { return context_.startPoint >= 0; }
  bool Suspend();

  bool IsCompleteOperandBefore(int token) const;
  // Skips each "else" that follows, and its block.
  bool SkipElses(int errorNotClosed);
  // Reads the arguments that the host left; false when one is an error.
  bool DropArguments();

  void Push(LumoValue&& value) { work_.PushValue(std::move(value), lumo_); }
  void Reduce() { work_.Operate(lumo_); }

  Lumo& lumo_;
  LumoContext& context_;
  const int prevToken_;
  // The level evaluates the right side of an operator, or the only side of one that stands before it.
  const bool isOperand_;
  const bool isPrefixOperand_;
  LumoWork work_;
  LumoValue result_;
};
