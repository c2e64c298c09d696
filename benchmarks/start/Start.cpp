/*
 * Times the client as a process of its own, from its launch until it reports the title. The
 * content is packed first, then the local servers are started with it, and their addresses are
 * handed to each client. The start is timed with the client's data folder removed before each
 * round or with what earlier runs have left there.
 */
#include <filesystem>
#include <memory>

#include <benchmark/benchmark.h>

#include "engine/describe/Json.h"
#include "servers/Settings.h"
#include "tests/end_to_end/Program.h"

// From the start of the client's process until the title runs its first frame, against the local servers.

namespace {

// The packer, the servers and the clients share this one folder, so only one such run can go on at
// a time.
const std::string folder = std::filesystem::temp_directory_path() / "client_start_bench";

class Servers {
 public:
  Servers() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    Program packer("packer", {"--output", folder + "/packed", "--sketch"}, folder);
    // The servers need the finished bundles; if packing fails, its output becomes the error.
    if (packer.Wait() != 0) throw std::runtime_error(packer.Output());
    program_ =
        std::make_unique<Program>("servers", std::vector<std::string>{"--bundles", folder + "/packed/server"}, folder);
    // The servers print their addresses as JSON, and a closing brace at the end of a line tells
    // that they are complete.
    program_->WaitFor("}\n");
    engine::FromJson(program_->Output(), addresses);
  }
  ~Servers() { std::filesystem::remove_all(folder); }

  servers::Addresses addresses;

 private:
  std::unique_ptr<Program> program_;
};

std::unique_ptr<Program> StartClient(const servers::Addresses& addresses) {
  auto client =
      std::make_unique<Program>("client",
                                std::vector<std::string>{"--headless", "--login", addresses.login, "--accounts",
                                                         addresses.accounts, "--shipped", folder + "/packed/shipped"},
                                folder);
  // If the title doesn't come, the client's own output tells why.
  if (!client->WaitFor("title: is there")) throw std::runtime_error(client->Output());
  return client;
}

void Start(benchmark::State& state, bool isFirst) {
  Servers servers;
  // A run that isn't timed, so that the later starts find what it has left.
  StartClient(servers.addresses)->End();
  double memory = 0;
  for (auto _ : state) {
    state.PauseTiming();
    // Removed before each round, since the round before has filled it again.
    if (isFirst) std::filesystem::remove_all(folder + "/data");
    state.ResumeTiming();
    std::unique_ptr<Program> client = StartClient(servers.addresses);
    state.PauseTiming();
    // Keeps the highest peak of all rounds. The clock stands still while the memory is read and
    // the client ends.
    memory = std::max(memory, client->PeakMemory());
    client->End();
    state.ResumeTiming();
  }
  state.counters["MB"] = memory;
}
BENCHMARK_CAPTURE(Start, first, true)->Name("start/first")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Start, later, false)->Name("start/later")->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
