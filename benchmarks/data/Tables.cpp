#include <random>
#include <unordered_map>

#include <benchmark/benchmark.h>

#include "data/tables/MissionTables.h"
#include "data/tables/TableBytes.h"
#include "data/tables/TextTables.h"
#include "data/tables/UserTables.h"
#include "engine/files/Files.h"

namespace {

// 96 tables with 100,000 rows in all: missions with their 29 fields, titles with seven texts each, and texts.
constexpr int tableCount = 96, rowCount = 1042;

template <class T>
std::string Pack(std::string_view name, std::vector<typename T::Row> rows) {
  T table;
  table.Fill(std::move(rows));
  return TableToBytes(*TableClassBase::Find(name), table);
}

std::vector<std::string> PackedTables() {
  std::vector<MissionRow> missions(rowCount);
  std::vector<UserTitleRow> titles(rowCount);
  std::vector<StringContainer::Row> groups(rowCount / 10 + 1);
  for (int i = 0; i < rowCount; i++) {
    const std::string number = std::to_string(i);
    missions[i].key = titles[i].key = i * 7;
    missions[i].desc = "Finish the story of chapter " + number + " with three characters of one element";
    missions[i].completeCountType1 = CompleteCountType::StoryClear;
    missions[i].completeCountParam1st1 = 100010101 + i;
    titles[i].title = "Friend of the hills " + number;
    titles[i].yomigana = "friend of the hills";
    titles[i].info = "For everybody who has finished chapter " + number;
    groups[i / 10].key = "group_" + std::to_string(i / 10);
    groups[i / 10].container.items.push_back({i % 10, "There are {0} of " + number + " missions left"});
  }
  const std::string kinds[] = {Pack<MissionContainer>("mission", missions),
                               Pack<UserTitleContainer>("usertitle", titles), Pack<StringContainer>("string", groups)};
  std::vector<std::string> tables;
  for (int i = 0; i < tableCount; i++) tables.push_back(kinds[i % 3]);
  return tables;
}

// The same bytes in as many files.
std::vector<std::string> WrittenTables() {
  std::vector<std::string> paths;
  const std::string folder = std::filesystem::temp_directory_path() / "client-bench-tables/";
  for (const std::string& bytes : PackedTables()) {
    paths.push_back(folder + std::to_string(paths.size()));
    engine::WriteFile(paths.back(), bytes, {.durable = false});
  }
  return paths;
}

void ReadFiles(benchmark::State& state, bool isLoading) {
  const std::vector<std::string> paths = WrittenTables();
  size_t size = 0;
  for (auto _ : state) {
    std::vector<std::unique_ptr<TableAsset>> tables(paths.size());
    for (size_t i = 0; i < paths.size(); i++) {
      const std::string bytes = engine::ReadFile(paths[i]).value();
      size += bytes.size();
      if (isLoading) TableFromBytes(bytes, tables[i]);
    }
    benchmark::DoNotOptimize(tables);
  }
  state.SetBytesProcessed(static_cast<int64_t>(size));
  std::filesystem::remove_all(std::filesystem::path(paths[0]).parent_path());
}
BENCHMARK_CAPTURE(ReadFiles, bytes, false)->Name("tables/reading the bytes")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ReadFiles, tables, true)->Name("tables/loading 100,000 rows")->Unit(benchmark::kMillisecond);

constexpr int lookUps = 1'000'000;

std::vector<int32_t> SomeKeys(int count) {
  std::mt19937 random(1);
  std::vector<int32_t> keys;
  for (int i = 0; i < lookUps; i++) keys.push_back(static_cast<int32_t>(random() % (count * 2))); // half are missing
  return keys;
}

std::vector<UserRankRow> EvenRows(int count) {
  std::vector<UserRankRow> rows;
  for (int i = 0; i < count; i++) rows.push_back({i * 2, i, 0});
  return rows;
}

void LookUpInMap(benchmark::State& state) {
  const int count = static_cast<int>(state.range(0));
  std::unordered_map<int32_t, UserRankRow> map;
  for (const UserRankRow& row : EvenRows(count)) map[row.key] = row;
  const std::vector<int32_t> keys = SomeKeys(count);
  int64_t sum = 0;
  for (auto _ : state) {
    for (int32_t key : keys) {
      if (const auto found = map.find(key); found != map.end()) sum += found->second.totalExp;
    }
  }
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(LookUpInMap)
    ->Name("tables/1,000,000 look-ups in std::unordered_map")
    ->Arg(1000)
    ->Arg(100'000)
    ->Unit(benchmark::kMillisecond);

void LookUpInTable(benchmark::State& state) {
  const int count = static_cast<int>(state.range(0));
  UserRankContainer table;
  table.Fill(EvenRows(count));
  table.Prepare();
  const std::vector<int32_t> keys = SomeKeys(count);
  int64_t sum = 0;
  for (auto _ : state) {
    for (int32_t key : keys) {
      if (const auto row = table.Get(key)) sum += row->totalExp;
    }
  }
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(LookUpInTable)
    ->Name("tables/1,000,000 look-ups in a table")
    ->Arg(1000)
    ->Arg(100'000)
    ->Unit(benchmark::kMillisecond);

} // namespace
