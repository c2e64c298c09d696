/*
 * Runs the benchmarks chosen on the command line and adds the processor's name to the report.
 */
#include <fstream>
#include <string>

#include <benchmark/benchmark.h>

namespace {

// The figures belong to one machine.
std::string Processor() {
  std::ifstream file("/proc/cpuinfo");
  for (std::string line; std::getline(file, line);) {
    // Skips the colon and the blank after the name of the field.
    if (line.starts_with("model name")) return line.substr(line.find(": ") + 2);
  }
  return "unknown";
}

} // namespace

int main(int argc, char** argv) {
  benchmark::Initialize(&argc, argv);
  if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
  // Has to come before the run, as the context is printed at its start.
  benchmark::AddCustomContext("processor", Processor());
  benchmark::RunSpecifiedBenchmarks();
  benchmark::Shutdown();
}
