// A page of 50,000 records: read by their description, against code written by hand on simdjson for this one record.
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "engine/describe/Json.h"

namespace {

struct Effect {
  int32_t type = 0;
  int32_t value = 0;
  DESCRIBE(Effect, type, value)
};

struct Card {
  int64_t card_uniqid = 0;
  int32_t cardid = 0;
  int32_t level = 0;
  int64_t total_exp = 0;
  int8_t is_lock = 0;
  std::string name;
  std::vector<int32_t> skill_levels;
  std::vector<Effect> effects;
  uint32_t create_time = 0;
  DESCRIBE(Card, card_uniqid, cardid, level, total_exp, is_lock, name, skill_levels, effects, create_time)
};

const std::string& Page() {
  static const std::string page = [] {
    std::vector<Card> cards(50'000);
    for (int32_t i = 0; i < int32_t(cards.size()); i++) {
      cards[i] = {.card_uniqid = 9'000'000'000'000 + i,
                  .cardid = 100'000'000 + i % 977,
                  .level = i % 100,
                  .total_exp = i * 1'234LL,
                  .is_lock = int8_t(i % 2),
                  .name = "Card of the number " + std::to_string(i),
                  .skill_levels = {i % 10, 3, 12},
                  .effects = {{i % 7, i}, {4, 250}},
                  .create_time = 1'600'000'000u + i};
    }
    return engine::ToJson(cards);
  }();
  return page;
}

void JsonByDescription(benchmark::State& state) {
  for (auto _ : state) {
    std::vector<Card> cards;
    if (!engine::FromJson(Page(), cards) || cards.size() != 50'000) state.SkipWithError("not read");
  }
  state.SetBytesProcessed(state.iterations() * Page().size());
}

template <class Number>
void Get(simdjson::ondemand::value value, Number& number) {
  number = Number(std::is_signed_v<Number> ? value.get_int64().value() : int64_t(value.get_uint64().value()));
}

void JsonByHand(benchmark::State& state) {
  simdjson::ondemand::parser parser;
  simdjson::padded_string padded(Page());
  for (auto _ : state) {
    std::vector<Card> cards;
    simdjson::ondemand::document document = parser.iterate(padded);
    for (simdjson::ondemand::object object : document.get_array()) {
      Card& card = cards.emplace_back();
      Get(object.find_field("card_uniqid"), card.card_uniqid);
      Get(object.find_field("cardid"), card.cardid);
      Get(object.find_field("level"), card.level);
      Get(object.find_field("total_exp"), card.total_exp);
      Get(object.find_field("is_lock"), card.is_lock);
      card.name = std::string_view(object.find_field("name").get_string());
      for (simdjson::ondemand::value level : object.find_field("skill_levels").get_array()) {
        Get(level, card.skill_levels.emplace_back());
      }
      for (simdjson::ondemand::object inner : object.find_field("effects").get_array()) {
        Effect& effect = card.effects.emplace_back();
        Get(inner.find_field("type"), effect.type);
        Get(inner.find_field("value"), effect.value);
      }
      Get(object.find_field("create_time"), card.create_time);
    }
    if (cards.size() != 50'000) state.SkipWithError("not read");
  }
  state.SetBytesProcessed(state.iterations() * Page().size());
}

BENCHMARK(JsonByHand)->Unit(benchmark::kMillisecond);
BENCHMARK(JsonByDescription)->Unit(benchmark::kMillisecond);

} // namespace
