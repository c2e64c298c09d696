#include <algorithm>
#include <utility>
#include <vector>

#include <benchmark/benchmark.h>

#include "core/collections/Dictionary.h"
#include "engine/math/Random.h"

// Finding each of 10,000 keys once, in random order: dictionaries beside a sorted vector of pairs.
namespace {

using namespace Kavik::Collections;

constexpr int keyCount = 10000;

std::vector<int> RandomNumbers() {
  engine::Random random(7);
  std::vector<int> numbers(keyCount);
  for (int& number : numbers) number = random.Int(0, 1 << 30);
  return numbers;
}

int ToKey(int number, int) {
  return number;
}
AsciiString ToKey(int number, const AsciiString&) {
  AsciiString key("xor/one/card_icon/");
  key.AppendInt(number, 10);
  return key;
}
std::string ToKey(int number, const std::string&) {
  return ToKey(number, AsciiString()).ToString();
}

template <class Key>
std::vector<Key> Keys() {
  std::vector<Key> keys;
  for (int number : RandomNumbers()) keys.push_back(ToKey(number, Key()));
  return keys;
}

void Finish(benchmark::State& state) {
  state.SetItemsProcessed(state.iterations() * keyCount);
}

template <class Key>
void FindInDictionary(benchmark::State& state) {
  const std::vector<Key> keys = Keys<Key>();
  Dictionary<Key, int> dictionary(keyCount);
  for (const Key& key : keys) dictionary.Add(key, 1);
  for (auto _ : state) {
    int sum = 0;
    for (const Key& key : keys) sum += dictionary.Item(key);
    benchmark::DoNotOptimize(sum);
  }
  Finish(state);
}

template <class Key>
void FindInSortedVector(benchmark::State& state) {
  const std::vector<Key> keys = Keys<Key>();
  std::vector<std::pair<Key, int>> pairs;
  for (const Key& key : keys) pairs.emplace_back(key, 1);
  std::ranges::sort(pairs);
  for (auto _ : state) {
    int sum = 0;
    for (const Key& key : keys) sum += std::ranges::lower_bound(pairs, key, {}, &std::pair<Key, int>::first)->second;
    benchmark::DoNotOptimize(sum);
  }
  Finish(state);
}

void HashNames(benchmark::State& state) {
  const auto keys = Keys<AsciiString>();
  for (auto _ : state) {
    int sum = 0;
    for (const AsciiString& key : keys) sum += key.GetHashCode();
    benchmark::DoNotOptimize(sum);
  }
  Finish(state);
}

BENCHMARK(FindInDictionary<int>);
BENCHMARK(FindInSortedVector<int>);
BENCHMARK(FindInDictionary<std::string>);
BENCHMARK(FindInSortedVector<std::string>);
BENCHMARK(FindInDictionary<AsciiString>);
BENCHMARK(HashNames);

} // namespace
