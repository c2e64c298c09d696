/*
 * Measures how long MissionManager takes to sort missions into its lists. MissionsAndEvents writes
 * a server's reply as JSON, and a handler connected to onSendCall gives it to whoever sends a
 * request, so no server is needed. The missions thus come in by the game's own path before the
 * loop. The loop then calls only the sorting, on data that stays the same.
 */
#include <benchmark/benchmark.h>

#include "data/player/DiffResultDataManager.h"
#include "engine/describe/Json.h"
#include "engine/objects/World.h"
#include "game/missions/MissionManager.h"
#include "net/NetworkTmpl.h"
#include "net/http/HttpClient.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvClient.h"
#include "records/Envelope.h"
#include "records/methods/Account.h"

namespace {

// Of every tab of the mission page, and of three events.
std::string MissionsAndEvents(int count) {
  proto::DiffUserMission missions;
  proto::DiffEventTopCache events;
  for (int i = 0; i < count; i++) {
    const int kind = i % 5, event = kind < 3 ? 0 : i % 3 + 1;
    // The number holds the kind in its highest digit, then the event, then a running number. For i
    // = 8 the kind is 3 and the event 3, which makes 400,030,108; for i = 7 there is no event and
    // it is 300,000,107. The parts stay apart as long as i is below 9,900.
    missions.modify.push_back({.missionid = (kind + 1) * 100'000'000 + event * 10'000 + 100 + i,
                               .state = i % 4 ? MissionState::Open : MissionState::Clear});
  }
  for (int top = 1; top <= 3; top++) {
    proto::EventTopCacheInfo& event = events.modify.emplace_back();
    event.event_topid = top;
    event.ui_missions.emplace_back();
    event.special_missions.emplace_back();
  }
  proto::BodyHeaderReceiveData header;
  header.sv.emplace_back();
  header.cmn.emplace_back();
  proto::DiffResultReceiveData& diff = header.diff.emplace_back();
  diff.user_mission = {missions};
  diff.event_top_cache = {events};
  // The reply has two lines, the common header with the differences and then the body of the
  // method.
  return engine::ToJson(header) + "\n{\"next_idx\":-1}";
}

void SortMissions(benchmark::State& state) {
  engine::World world;
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  main.Add<HttpClient>();
  Network& network = main.Add<Network>();
  auto& missions = main.Add<MissionManager>();
  network.HandshakeLoginsv("php", "127.0.0.1", "1", "device", false, {}, false);
  Network::ilogin()->loginData = std::make_shared<proto::LoginReceiveData>();
  network.HandshakeSocialsv(nullptr, {});
  const std::string reply = MissionsAndEvents(int(state.range(0)));
  // Calls the receiver at once, within the sending itself. The handler keeps references to network
  // and reply, so both have to outlive this connection, as the order of declaration sees to.
  const engine::Connection sending =
      SocialsvProtoGen::onSendCall.Connect({&network, [&reply](const std::string&, int, const RecvFunc& receive) {
                                              receive({.status = 200, .text = reply});
                                              return 0;
                                            }});
  DiffResultDataManager::EnableDiff({}, {});
  // Without this check a reply that wasn't taken in would go unnoticed and the loop would time the
  // sorting of too few missions. After SkipWithError the loop below doesn't run.
  if (missions.GetMissionList(MissionCategory::None).size() != size_t(state.range(0))) {
    state.SkipWithError("missions are missing");
  }
  for (auto _ : state) missions.OnDiffEventTopCacheReceive();
}
BENCHMARK(SortMissions)->Name("missions/sorting into the lists of their tabs")->Arg(170)->Unit(benchmark::kMicrosecond);

} // namespace
