// Runs arbitrary text as a script.
#include "core/math/FpUtility.h"
#include "tests/core/lumo/LumoPlayground.h"
#include "tests/fuzz/Fuzzer.h"

namespace {

void RunScript(std::string_view script) {
  LumoPlayground host;
  Lumo lumo(&host);
  lumo.Initialize(script);
  // A script may suspend itself as often as it likes, but each run has to end.
  for (int run = 0; run < 8 && !lumo.isEnded(); ++run) {
    const int errorBefore = lumo.context.errorCode;
    const LumoValue value = lumo.Interpret();
    const int error = lumo.context.errorCode;
    Fuzzer::Demand(error <= 0 && (errorBefore == 0 || error == errorBefore));
    Fuzzer::Demand(lumo.context.current >= 0 && lumo.context.current <= lumo.context.end);

    const Fp number = value.GetNumber(lumo);
    Fuzzer::Demand(FpUtility::ToFp(number.ToString()) == number);
    value.GetStringObject(lumo);
  }
}

const Fuzzer lumo("lumo", {.run = &RunScript, .words = "tests/fuzz/lumo.dict"});

} // namespace
