// The code that reads what comes from outside tells the fuzzer of each comparison. Every other test runs the same code
// and has no fuzzer: for them the way ends here, which saves a sixth of their time. FuzzTest.cpp opens it.

#include <cstdint>

extern "C" {

bool tellsComparisons = false;

// A jump, not a call: the fuzzer tells comparisons apart by where they were called from.
#define PASS_ON(name, Number)                                          \
  void __real___sanitizer_cov_trace_##name(Number a, Number b);        \
  void __wrap___sanitizer_cov_trace_##name(Number a, Number b) {       \
    if (__builtin_expect(tellsComparisons, false)) [[clang::musttail]] \
      return __real___sanitizer_cov_trace_##name(a, b);                \
  }
PASS_ON(cmp1, uint8_t)
PASS_ON(cmp2, uint16_t)
PASS_ON(cmp4, uint32_t)
PASS_ON(cmp8, uint64_t)
PASS_ON(const_cmp1, uint8_t)
PASS_ON(const_cmp2, uint16_t)
PASS_ON(const_cmp4, uint32_t)
PASS_ON(const_cmp8, uint64_t)
PASS_ON(switch, uint64_t) // its cases are a pointer, as wide as that
#undef PASS_ON

} // extern "C"
