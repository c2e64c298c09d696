// Runs arbitrary text as a script. From the project's folder:
//
//   clang++-16 -std=c++20 -O1 -g -fwrapv -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=all -Isrc \
//     tests/fuzz/lumo.cpp src/core/lumo/*.cpp src/core/math/Fp*.cpp src/core/text/AsciiString.cpp \
//     src/core/text/VariousCodeReader.cpp src/engine/text/Utf.cpp -o build/fuzz-lumo
//   build/fuzz-lumo -max_total_time=600 -max_len=2000 -timeout=2 -dict=tests/fuzz/lumo.dict
//
// What it finds belongs into tests/core/lumo/LumoTest.cpp, as small as it gets.
#include <cstdint>
#include <cstdlib>
#include <string_view>

#include "core/math/FpUtility.h"
#include "tests/core/lumo/LumoPlayground.h"

namespace {

void Require(bool holds) {
  if (!holds) std::abort();
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  const std::string_view script(reinterpret_cast<const char*>(data), size);
  LumoPlayground host;
  Lumo lumo(&host);
  lumo.Initialize(script);
  // A script may suspend itself as often as it likes, but each run has to end.
  for (int run = 0; run < 8 && !lumo.isEnded(); ++run) {
    const int errorBefore = lumo.context.errorCode;
    const LumoValue value = lumo.Interpret();
    const int error = lumo.context.errorCode;
    Require(error <= 0 && (errorBefore == 0 || error == errorBefore));
    Require(lumo.context.current >= 0 && lumo.context.current <= lumo.context.end);

    const Fp number = value.GetNumber(lumo);
    Require(FpUtility::ToFp(number.ToString()) == number);
    value.GetStringObject(lumo);
  }
  return 0;
}
