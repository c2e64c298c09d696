// 100,000 frames of a header and a record: read into their records, against msgpack-cxx making its objects of them.
#include <benchmark/benchmark.h>
#include <msgpack.hpp>

#include "engine/describe/MessagePack.h"

namespace {

struct Header {
  uint32_t index = 0;
  int32_t owner_type = 0;
  int32_t owner_id = 0;
  DESCRIBE(Header, index, owner_type, owner_id)
};

struct Damage {
  int32_t objid = 0;
  int32_t value = 0;
  int8_t is_critical = 0;
  DESCRIBE(Damage, objid, value, is_critical)
};

struct Action {
  int32_t skillid = 0;
  std::string name;
  float place = 0;
  std::vector<Damage> damages;
  std::vector<int32_t> targets;
  DESCRIBE(Action, skillid, name, place, damages, targets)
};

constexpr int frameCount = 100'000;

const std::vector<std::string>& Frames() {
  static const std::vector<std::string> frames = [] {
    std::vector<std::string> made(frameCount);
    for (int i = 0; i < frameCount; i++) {
      engine::MessagePackWriter writer(made[i]);
      writer.WriteListHead(2);
      writer.Write(Header{12'000, 3, 100'000 + i % 8});
      writer.Write(Action{i, "skill", i * 0.5f, {{100'001, i, 1}, {100'002, 250, 0}}, {1, 200, 100'001}});
    }
    return made;
  }();
  return frames;
}

void MessagePackByLibrary(benchmark::State& state) {
  for (auto _ : state) {
    for (const std::string& frame : Frames()) {
      msgpack::object_handle handle = msgpack::unpack(frame.data(), frame.size());
      benchmark::DoNotOptimize(handle.get());
    }
  }
  state.SetItemsProcessed(state.iterations() * frameCount);
}

void MessagePackByDescription(benchmark::State& state) {
  for (auto _ : state) {
    for (const std::string& frame : Frames()) {
      engine::MessagePackReader reader(frame);
      uint32_t count;
      Header header;
      Action action;
      if (!reader.ReadListHead(count) || !reader.Read(header) || !reader.Read(action)) state.SkipWithError("not read");
      benchmark::DoNotOptimize(action);
    }
  }
  state.SetItemsProcessed(state.iterations() * frameCount);
}

BENCHMARK(MessagePackByLibrary)->Unit(benchmark::kMillisecond);
BENCHMARK(MessagePackByDescription)->Unit(benchmark::kMillisecond);

} // namespace
