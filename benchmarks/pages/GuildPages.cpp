/*
 * Measures the longest frame while the guild's chat takes in a thousand messages and while its
 * list is scrolled. The messages are copies of the last one that the manager already holds, so its
 * list must not be empty at the beginning.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/pages/PageBench.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildTop.h"
#include "records/data/Guilds.h"

// The talk in the guild's hall, when much has been said.

namespace {

void Chat(benchmark::State& state) {
  PageBench game;
  game.HaveBeenHome();
  auto& page = game.Open<GuildTop>();
  GuildManager& guilds = *GuildManager::instance();
  std::vector<proto::GuildChatInfo> said(size_t(state.range(0)), *guilds.chatList().back().info);
  for (size_t i = 0; i < said.size(); i++) {
    // Ids go on from the copied one, so that no two are the same: after 50 come 51, 52 and so on.
    said[i].chatid += int64_t(i) + 1;
    std::string text;
    // Lengths lie between 1 and 40 characters in mixed order: i = 5 gives 36, i = 6 gives 42 % 40
    // + 1 = 3.
    for (size_t k = 0; k <= i * 7 % 40; k++) text += "話";
    said[i].msg = {{.text = text, .text_type = GuildChatTextType::Normal}};
  }
  for (auto _ : state) {
    guilds.chat.Take(said, {});
    state.counters["opening ms"] = game.Longest([&] {
      page.cmp_GuildChat->AddChats(GuildChatFocus::None);
      game.Settle();
    });
    state.counters["scrolling ms"] = game.Scroll(*page.cmp_GuildChat->lst_ChatList);
  }
}
BENCHMARK(Chat)->Name("guild/chat, longest frames")->Arg(1000)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
