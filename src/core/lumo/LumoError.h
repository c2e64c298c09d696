#pragma once

// The codes with which a script fails. A host may report any other code of its own; one that reports -1 from within a
// callback is recorded as minus that callback's LumoCallback.
struct LumoError {
  enum Code : int {
    Syntax = -1, // an open text, a "," in place of an operand, a method without its brackets
    BareName = -2,

    ArgumentOutsideCall = -11,
    ArgumentUnreadable = -12,

    VariableIndex = -21,
    VariableNotClosed = -22,

    PrefixedGroup = -31,
    PrefixedOperand = -32,
    RightOperand = -33,

    Group = -41,
    GroupNotClosed = -42,
    UnexpectedBracket = -43,

    UnknownFunction = -51,
    FunctionArgument = -52,
    FunctionNotClosed = -53,

    MethodWithoutTarget = -61,
    UnknownMethod = -62,
    MethodArgument = -63,

    IfWithoutCondition = -71,
    IfCondition = -72,
    IfConditionNotClosed = -73,
    IfWithoutBlock = -74,
    TrueBlock = -75,
    TrueBlockNotClosed = -76,
    SkippedTrueBlockNotClosed = -77,
    ElseBlock = -78,
    ElseBlockNotClosed = -79,
    SkippedElseBlockNotClosed = -80,
    StrayElseNotClosed = -81,
    ElseAfterStrayElseNotClosed = -82,
    ReturnValue = -89,
    OperandMissingAtEnd = -90,

    // Scripts come with downloaded content: these bounds keep one from hanging the client or exhausting its stack.
    TextTooLong = -101,
    NestedTooDeeply = -102,
    TooManySteps = -103,
  };
};

// What the interpreter's error code holds while the host runs one of its callbacks.
enum class LumoCallback : int {
  OnLumoInitialize = 1001,
  OnLumoFinished = 1002,
  DoLumoFunction = 1003,
  DoLumoMethod = 1004,
  SetLumoFlagVariable = 1005,
  SetLumoNumberVariable = 1006,
  GetLumoFlagVariable = 1007,
  GetLumoNumberVariable = 1008,
  SetLumoValueVariable = 1010,
  GetLumoValueVariable = 1011,
};
