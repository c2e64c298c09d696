#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "data/player/DiffResultDataManagerGen.h"
#include "engine/describe/Json.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Envelope.h"
#include "records/methods/Account.h"

namespace {

constexpr int recordCount = 50'000;

// The last page of a full sync, with cards, runes, items, missions and stories in equal parts.
std::string FullSync() {
  proto::DiffUserBattleCard cards;
  proto::DiffUserRune runes;
  proto::DiffUserItem items;
  proto::DiffUserMission missions;
  proto::DiffUserStory stories;
  for (int i = 0; i < recordCount / 5; i++) {
    const int64_t uniqid = 7'000'000'000 + i * 13;
    proto::UserBattleCardInfo& card = cards.modify.emplace_back();
    card.battle_card_uniqid = uniqid;
    card.battle_cardid = 100'010'001 + i;
    card.card_grow_exp = i * 17;
    card.equip_unique_skilltagids = {i, i + 1};
    runes.modify.push_back({.uniqid = uniqid, .runeid = 3000 + i % 50, .num = 1, .lv = 12, .subid1 = i, .subid2 = i});
    items.modify.push_back({.uniqid = uniqid, .itemid = 100'000'000 + i, .num = i, .total = i * 3});
    missions.modify.push_back({.missionid = i, .num = i, .num_max = i * 2, .end_time = 1'700'000'000, .rewards = {{}}});
    stories.modify.push_back({.storyid = 100'010'101 + i, .state = StoryState::Open});
  }
  proto::BodyHeaderReceiveData header;
  header.sv.emplace_back();
  header.cmn.emplace_back();
  proto::DiffResultReceiveData& diff = header.diff.emplace_back();
  diff.user_battle_card = {cards};
  diff.user_rune = {runes};
  diff.user_item = {items};
  diff.user_mission = {missions};
  diff.user_story = {stories};
  return engine::ToJson(header) + "\n{\"next_idx\":-1}";
}

void ParseAlone(benchmark::State& state) {
  const std::string reply = FullSync();
  const simdjson::padded_string text(reply.substr(0, reply.find('\n')));
  simdjson::dom::parser parser;
  for (auto _ : state) benchmark::DoNotOptimize(parser.parse(text).error());
  state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(text.size()));
}
BENCHMARK(ParseAlone)->Name("player/parsing 50,000 records with simdjson alone")->Unit(benchmark::kMillisecond);

void ApplyFullSync(benchmark::State& state) {
  const HttpReply reply{.status = 200, .text = FullSync()};
  engine::Tracked sender;
  RecvFunc receive;
  const engine::Connection sending =
      SocialsvProtoGen::onSendCall.Connect({&sender, [&](const std::string&, int, const RecvFunc& receiver) {
                                              receive = receiver;
                                              return 0;
                                            }});
  for (auto _ : state) {
    state.PauseTiming();
    auto store = std::make_unique<DiffResultDataManagerGen>();
    store->SendGetOnceDiffResultAll({}, {});
    state.ResumeTiming();
    receive(reply);
    state.PauseTiming();
    if (!store->IsComplete() || store->user_rune().Count() != recordCount / 5) state.SkipWithError("it isn't applied");
    store.reset();
    state.ResumeTiming();
  }
  state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(reply.text.size()));
}
BENCHMARK(ApplyFullSync)->Name("player/applying a full sync of 50,000 records")->Unit(benchmark::kMillisecond);

void FindByKey(benchmark::State& state) {
  const auto count = static_cast<int>(state.range(0));
  PlayerList<proto::UserItemInfo> items;
  for (int i = 0; i < count; i++)
    items.Add(std::make_shared<proto::UserItemInfo>(proto::UserItemInfo{.uniqid = i * 7}));
  for (int i = 0; i < 50; i++) items.RemoveAt(i * (count / 100));
  int64_t key = 0;
  for (auto _ : state) {
    key = (key + 7 * 31) % (count * 7);
    benchmark::DoNotOptimize(items.FindIndexByKeys(key));
  }
}
BENCHMARK(FindByKey)->Name("player/finding a record by its key among")->Arg(200)->Arg(20'000);

} // namespace
