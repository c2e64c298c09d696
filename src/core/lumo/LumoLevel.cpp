/*
 * Evaluates one level of a script while reading it, with no more than a left value, an operator
 * and a right value at hand in work_. Run fetches tokens and passes them to handlers, which answer
 * true to go on, or false once result_ is set. Brackets, blocks, arguments and tighter operators
 * go to nested levels through Lumo::Interpret. Such a level normally stops before the token that
 * ends it, and the caller, which shares the context, reads that token itself.
 */
#include "core/lumo/LumoLevel.h"

#include <utility>

#include "core/lumo/LumoToken.h"

using namespace LumoToken;

// An operator that comes with a first value has its left side already; a monomial one without it
// is a prefix, whose operand is still to be read.
LumoLevel::LumoLevel(Lumo& lumo, LumoValue&& first, int prevToken)
    : lumo_(lumo),
      context_(lumo.context),
      prevToken_(prevToken),
      isOperand_(IsOperator(prevToken)),
      isPrefixOperand_(IsMonomial(prevToken) && !first.isValid()) {
  if (first.isValid()) work_.l = std::move(first);
  if (isOperand_) work_.ope = prevToken;
}

LumoValue LumoLevel::Run() {
  // A run that was suspended within a "return" finishes that first. The outermost level takes the
  // flag, so nested ones start normally.
  for (bool goesOn = !std::exchange(context_.isReturning, false) || OnReturn(); goesOn;) {
    int tokenStart = 0;
    const int token = context_.GetToken(tokenStart);
    if (context_.steps > Lumo::MaxSteps) return lumo_.Error(LumoError::TooManySteps);
    goesOn = IsCompleteOperandBefore(token) ? ReduceAndReturnAt(tokenStart) : OnToken(token, tokenStart);
  }
  return std::move(result_);
}

bool LumoLevel::OnToken(int token, int tokenStart) {
  switch (KindOf(token)) {
    case None:
      return OnEnd();
    case Number:
      Push(LumoValue(lumo_.GetNumber(tokenStart, context_.current)));
      return true;
    case String:
      Push(LumoValue(tokenStart + 1, context_.current - 1));
      return true;
    case Operator:
      return OnOperator(token, tokenStart);
    case Variable:
      return OnVariable(token);
    case Function:
      return OnFunction(tokenStart);
    case Method:
      return OnMethod(tokenStart + 1);
    case Keyword:
      return Fail(LumoError::BareName);
    case Statement:
      return token == If ? OnIf() : token == Else ? OnStrayElse() : OnReturn();
    case Separator:
      return OnSeparator(token, tokenStart);
    default:
      return Fail(LumoError::Syntax);
  }
}

// An operand ends where something new begins, so that statements need no separator between them. Only a method belongs
// to the operand of a prefix operator.
bool LumoLevel::IsCompleteOperandBefore(int token) const {
  if (!isOperand_ || !work_.l.isValid()) return false;
  if (isPrefixOperand_) return token != Method;
  if (work_.isWaiting()) return false;
  switch (KindOf(token)) {
    case Number:
    case String:
    case Variable:
    case Function:
    case Keyword:
    case Statement:
      return true;
    default:
      return false;
  }
}

bool LumoLevel::OnOperator(int ope, int tokenStart) {
  const bool lacksLeftSide = work_.ope != 0 ? !work_.r.isValid() : !work_.l.isValid();
  if (IsMonomial(ope) && lacksLeftSide) return OnPrefix(ope);

  const int pending = work_.ope;
  if (pending != 0 && PriorityOf(pending) < PriorityOf(ope)) {
    // With "*" ranking above "+", 1 + 2 * 3 hands the 2 to a nested level, which answers 6, and
    // Reduce makes 7 of it.
    LumoValue right = lumo_.Interpret(std::exchange(work_.r, {}), ope);
    if (!right.isValid()) return Fail(LumoError::RightOperand);
    Push(std::move(right));
    Reduce();
    return true;
  }
  // Operators of equal rank work from left to right: 8 - 2 - 1 becomes 6 - 1 here.
  Reduce();
  const int before = pending != 0 ? pending : prevToken_;
  // An operator that binds less than this level's own is left for the level outside to read again.
  if (isOperand_ && PriorityOf(before) > PriorityOf(ope)) return ReturnAt(tokenStart);
  work_.ope = ope;
  return true;
}

bool LumoLevel::OnPrefix(int ope) {
  int operandStart = 0;
  const int token = context_.GetToken(operandStart);
  LumoValue operand;
  if (token == OpenGroup) {
    operand = lumo_.Interpret(LumoValue(), token);
    if (!operand.isValid()) return Fail(LumoError::PrefixedGroup);
    if (!context_.SkipChar(')')) return Fail(LumoError::GroupNotClosed);
    LumoWork::Operate(operand, ope, lumo_);
  } else if (token == Number) {
    operand = LumoValue(lumo_.GetNumber(operandStart, context_.current));
    LumoWork::Operate(operand, ope, lumo_);
  } else {
    // Going back lets a nested level read the operand with its methods before it applies the
    // operator. A group or number, handled above, gets the operator before a method that follows.
    context_.current = operandStart;
    operand = lumo_.Interpret(LumoValue(), ope);
    if (!operand.isValid()) return Fail(LumoError::PrefixedOperand);
  }
  Push(std::move(operand));
  return true;
}

bool LumoLevel::OnVariable(int token) {
  const LumoValue index = lumo_.Interpret(LumoValue(), token);
  if (!index.isValid()) return Fail(LumoError::VariableIndex);
  if (!context_.SkipChar(']')) return Fail(LumoError::VariableNotClosed);
  const char letter = static_cast<char>(token & 0xFF);
  const LumoValue::Type type = letter == 'f'   ? LumoValue::Type::FlagVariable
                               : letter == 'n' ? LumoValue::Type::NumberVariable
                                               : LumoValue::Type::ValueVariable;
  work_.Remnant(lumo_);
  // Holds the kind and index, not the content, so that an assignment can still find its target:
  // f[3] is flag variable 3.
  Push(LumoValue(type, index.GetNumber(lumo_).ToInt()));
  return true;
}

bool LumoLevel::OnFunction(int nameStart) {
  work_.Remnant(lumo_);
  const int nameEnd = context_.current - 1;
  LumoValue returned;
  const bool isKnown = lumo_.CallHost(LumoCallback::DoLumoFunction, [&](ILumoExtension& host) {
    return host.DoLumoFunction(lumo_, nameStart, nameEnd, returned);
  });
  if (!isKnown) return Fail(LumoError::UnknownFunction);
  if (context_.errorCode < 0) return Fail(context_.errorCode);
  returned.SetPrimitive(lumo_);
  Push(std::move(returned));
  // Arguments that the host left unread are evaluated and dropped, so that reading arrives at the
  // ")"; functions among them are still carried out.
  if (!DropArguments()) return Fail(LumoError::FunctionArgument);
  if (!context_.SkipChar(')')) return Fail(LumoError::FunctionNotClosed);
  if (!IsSuspended()) return true;
  // Only now, with the ")" read, is the place after the call known.
  if (context_.startPoint == Lumo::AfterThisCall) context_.startPoint = context_.current;
  return Suspend();
}

bool LumoLevel::OnMethod(int nameStart) {
  // A method belongs to the nearest operand: in 1 + n[0].Half() it gets n[0], not the sum.
  LumoValue& target = work_.r.isValid() ? work_.r : work_.l;
  if (!target.isValid()) return Fail(LumoError::MethodWithoutTarget);
  const int nameEnd = context_.current - 1;
  LumoValue argument = target;
  LumoValue returned;
  const bool isKnown = lumo_.CallHost(LumoCallback::DoLumoMethod, [&](ILumoExtension& host) {
    return host.DoLumoMethod(lumo_, nameStart, nameEnd, argument, returned);
  });
  if (!isKnown) return Fail(LumoError::UnknownMethod);
  target = std::move(returned);
  if (!DropArguments()) return Fail(LumoError::MethodArgument);
  if (!context_.SkipChar(')')) lumo_.Error(LumoError::Syntax);
  return true;
}

bool LumoLevel::DropArguments() {
  LumoValue unread;
  while (lumo_.GetArgument(unread)) {
    if (unread.isError()) return false;
  }
  return true;
}

bool LumoLevel::OnIf() {
  work_.Remnant(lumo_);
  int tokenStart = 0;
  if (context_.GetToken(tokenStart) != OpenGroup) return Fail(LumoError::IfWithoutCondition);
  const LumoValue condition = lumo_.Interpret(LumoValue(), OpenGroup);
  if (!condition.isValid()) return Fail(LumoError::IfCondition);
  if (!context_.SkipChar(')')) return Fail(LumoError::IfConditionNotClosed);
  if (context_.GetToken(tokenStart) != OpenBlock) return Fail(LumoError::IfWithoutBlock);
  if (condition.GetNumber(lumo_).isNotZero()) return OnBlock(LumoError::TrueBlock, LumoError::TrueBlockNotClosed);

  if (!context_.SkipBlock('{', '}', 1)) return Fail(LumoError::SkippedTrueBlockNotClosed);
  int token = context_.GetToken(tokenStart);
  if (token == Else) {
    token = context_.GetToken(tokenStart);
    if (token == OpenBlock) return OnBlock(LumoError::ElseBlock, LumoError::ElseBlockNotClosed);
    if (token != If) return true;
  }
  // Back to the "if" of an "else if", which Run then takes as a statement of its own, or to
  // whatever follows an "if" without "else".
  context_.current = tokenStart;
  return true;
}

bool LumoLevel::OnBlock(int errorInside, int errorNotClosed) {
  LumoValue value = lumo_.Interpret(LumoValue(), OpenBlock);
  if (value.isError()) return Fail(errorInside);
  value.SetPrimitive(lumo_);
  Push(std::move(value));
  // The next run resumes inside the block and meets its end, and any "else", by itself.
  if (IsSuspended()) return Suspend();
  // A "return" inside the block has moved to the end of the text, so no "}" is asked for there.
  if (!lumo_.isEnded() && !context_.SkipChar('}')) return Fail(errorNotClosed);
  return SkipElses(LumoError::SkippedElseBlockNotClosed);
}

bool LumoLevel::SkipElses(int errorNotClosed) {
  int tokenStart = 0;
  // SkipBlock runs past the condition of an "else if" to its block, so a whole chain is passed
  // without evaluating anything.
  while (context_.GetToken(tokenStart) == Else) {
    if (!context_.SkipBlock('{', '}', 0)) return Fail(errorNotClosed);
  }
  context_.current = tokenStart;
  return true;
}

// Met when a run has resumed inside a block and left it: the block before this "else" was the
// chosen one, so the alternatives are skipped.
bool LumoLevel::OnStrayElse() {
  if (!context_.SkipBlock('{', '}', 0)) return Fail(LumoError::StrayElseNotClosed);
  return SkipElses(LumoError::ElseAfterStrayElseNotClosed);
}

bool LumoLevel::OnReturn() {
  work_.Remnant(lumo_);
  const int start = context_.current;
  LumoValue value = lumo_.Interpret(LumoValue(), Return);
  if (value.isError()) return Fail(LumoError::ReturnValue);
  value.SetPrimitive(lumo_);
  Push(std::move(value));
  if (IsSuspended()) { // unless the host wants to go on elsewhere
    // Only a resume point inside the returned expression makes the next run finish the "return";
    // from one elsewhere it reads on as usual.
    context_.isReturning = context_.startPoint >= start && context_.startPoint <= context_.current;
    return Suspend();
  }
  // At the end of the text the levels outside find no further token and answer in turn.
  context_.current = context_.end;
  return true;
}

bool LumoLevel::OnSeparator(int token, int tokenStart) {
  switch (token & 0xFF) {
    case '(':
    case '[':
      return OnGroup(token);
    case '}':
      if (prevToken_ == None) { // the end of a block in which the script was suspended
        Reduce();
        return true;
      }
      [[fallthrough]];
    case ')':
    case ']':
      if (prevToken_ == None || work_.isWaiting()) return Fail(LumoError::UnexpectedBracket);
      return ReduceAndReturnAt(tokenStart);
    case ',':
      return OnComma(tokenStart);
    case ';':
      // Left unread, so that operand levels end one after the other and the statement's own level
      // drops the value: 1; 2 gives 2.
      if (isOperand_) return ReduceAndReturnAt(tokenStart);
      Reduce();
      work_.Clear();
      return true;
    default:
      return true;
  }
}

bool LumoLevel::OnGroup(int token) {
  LumoValue value = lumo_.Interpret(std::exchange(work_.r, {}), token);
  if (!value.isValid()) return Fail(LumoError::Group);
  if (!context_.SkipChar(')')) return Fail(LumoError::GroupNotClosed);
  Push(std::move(value));
  Reduce();
  return true;
}

bool LumoLevel::OnComma(int tokenStart) {
  if (work_.isWaiting()) return Fail(LumoError::Syntax);
  // The comma stays for GetArgument, which reads past it. Outside arguments and operands it
  // separates statements as ";" does.
  if (isOperand_ || prevToken_ == Function) return ReduceAndReturnAt(tokenStart);
  Reduce();
  work_.Clear();
  return true;
}

bool LumoLevel::OnEnd() {
  if (work_.isWaiting()) return Fail(LumoError::OperandMissingAtEnd);
  Reduce();
  work_.l.SetPrimitive(lumo_);
  // Comes last, since an error recorded while a value is computed or fetched doesn't end the level
  // by itself.
  if (context_.errorCode < 0) return Fail(context_.errorCode);
  return Answer(std::move(work_.l));
}

bool LumoLevel::Answer(LumoValue&& value) {
  result_ = std::move(value);
  return false;
}

// Going back to the token lets the caller see what ended the level, such as the ")" that it must
// skip.
bool LumoLevel::ReturnAt(int tokenStart) {
  context_.current = tokenStart;
  return Answer(std::move(work_.l));
}

bool LumoLevel::ReduceAndReturnAt(int tokenStart) {
  Reduce();
  return ReturnAt(tokenStart);
}

// Doesn't go back to a token, since the next run begins at startPoint; the value so far is the
// answer.
bool LumoLevel::Suspend() {
  Reduce();
  work_.l.SetPrimitive(lumo_);
  return Answer(std::move(work_.l));
}
