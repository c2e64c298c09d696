#pragma once

#include <climits>
#include <cstdint>
#include <string_view>
#include <utility>

#include "core/lumo/ILumoExtension.h"
#include "core/lumo/LumoContext.h"
#include "core/lumo/LumoError.h"
#include "core/lumo/LumoValue.h"

// An interpreter of the small language in which content scripts its effects: numbers, texts, operators, "if", "else"
// and "return", while its host gives every function and variable. It evaluates the text as it reads it and allocates
// nothing, so one is made wherever a script is run. The code must stay in place for as long as it is run.
//
//   Lumo lumo(&host);
//   Fp result = lumo.Interpret("Bloom('fade', 0.5) Blur('fade', 1 / 3)");
//
// Errors never throw: the first one of a run is kept, told to the host, and returned as an Error value.
// A host function may suspend the script with Break; the next Interpret goes on from there.
class Lumo {
 public:
  static constexpr int MaxLength = 1 << 16;
  static constexpr int MaxDepth = 128;
  static constexpr int MaxSteps = 1 << 20;
  // A resume point just after the call that is being carried out.
  static constexpr int AfterThisCall = INT_MAX;

  // The host of interpreters that have none when they are initialised.
  static inline ILumoExtension* defaultExtension = nullptr;

  ILumoExtension* extension = nullptr;
  LumoContext context;

  explicit Lumo(ILumoExtension* extension = nullptr) : extension(extension) {}

  void Initialize(const VariousCodeReader& code, int start = 0, int end = INT_MAX);
  void Initialize(std::string_view code, int start = 0, int end = INT_MAX, std::uint8_t encryptionKey = 0) {
    Initialize(VariousCodeReader(code, encryptionKey), start, end);
  }
  // The same code again, from start to end.
  void Initialize(int start, int end);

  LumoValue Interpret();
  Fp Interpret(const VariousCodeReader& code, int start = 0, int end = INT_MAX);
  Fp Interpret(std::string_view code, int start = 0, int end = INT_MAX, std::uint8_t encryptionKey = 0) {
    return Interpret(VariousCodeReader(code, encryptionKey), start, end);
  }

  bool isEnded() const { return context.current >= context.end; }
  // Back to the start of the same code, without error.
  void Reset();
  void Clear() { context.Clear(); }

  // For hosts, while they carry out a function or a method.
  // The next argument of the call; false when there is none left.
  bool GetArgument(LumoValue& value);
  bool IsEqual(int start, int end, std::string_view text) const { return context.IsEqual(start, end, text); }
  // Suspends the script: the next run resumes at the index, below 0 at the current one.
  void Break(int continuePointer) { context.startPoint = continuePointer < 0 ? context.current : continuePointer; }
  // Records an error unless there is one already; gives the value with which to answer.
  LumoValue Error(int errorCode);

  // Evaluates one nested level that begins with the value and was opened by the token (see LumoToken).
  LumoValue Interpret(LumoValue&& first, int prevToken);
  // The number that is written from start to end.
  Fp GetNumber(int start, int end) const;

  // Lets the host run one callback; without a host the answer is the type's default.
  template <class Call>
  auto CallHost(LumoCallback callback, Call call) -> decltype(call(*extension)) {
    if (extension == nullptr) return decltype(call(*extension))();
    const CallbackMark mark(context.errorCode, callback);
    return call(*extension);
  }

 private:
  // Marks in the error code which callback runs, for as long as no error is recorded.
  class CallbackMark {
   public:
    CallbackMark(int& errorCode, LumoCallback callback) : errorCode_(errorCode), before_(errorCode) {
      if (before_ >= 0) errorCode_ = static_cast<int>(callback);
    }
    ~CallbackMark() {
      if (errorCode_ >= 0) errorCode_ = before_;
    }
    CallbackMark(const CallbackMark&) = delete;
    CallbackMark& operator=(const CallbackMark&) = delete;

   private:
    int& errorCode_;
    int before_;
  };

  int depth_ = 0;
};
