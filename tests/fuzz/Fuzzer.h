#pragma once

#include <cstdint>
#include <cstdlib>
#include <map>
#include <string>
#include <string_view>

// Code that gets whatever bytes may come, led by what they reach in it, until some break it. `./test Fuzz` runs each
// for some seconds, `build/test/tests --child fuzz lumo -max_total_time=600` one for longer. What it finds belongs, as
// small as it gets, among the tests of that code.
//
//   const Fuzzer lumo("lumo", {.run = &RunScript, .words = "tests/fuzz/lumo.dict"});
class Fuzzer {
 public:
  struct Way {
    void (*run)(std::string_view bytes);
    int longest = 2000;          // bytes
    const char* words = nullptr; // of which such texts are made
    size_t (*change)(uint8_t* data, size_t size, size_t maxSize, unsigned seed) = nullptr; // else byte by byte
  };
  Fuzzer(const std::string& name, const Way& way) { All()[name] = way; }

  static std::map<std::string, Way>& All() {
    static std::map<std::string, Way> all;
    return all;
  }
  static void Demand(bool holds) {
    if (!holds) std::abort();
  }
};

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t maxSize);
