#pragma once

#include <string>

#include <gmock/gmock.h>

#include "engine/device/ManualClock.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "servers/SocialTurn.h"
#include "servers/rules/Days.h"
#include "servers/rules/Guilds.h"

// A new player of the game in content/, without any client.
struct ServerRulesTest : testing::Test {
  static constexpr int32_t day = 86400, ownCard = 100100101, newCard = 100300101, ownAssist = 200100101;

  ServerRulesTest() {
    turn.player = &common.state.Add("device");
    turn.player->belongings = common.content.Read<proto::DiffResultReceiveData>("new_player");
    servers::NewDay(turn);
    turn.diff.clear();
  }

  // The reply to a request, or "refused" with the code and the text; then nothing has changed.
  template <class Request>
  std::string Ask(const Request& request) {
    const servers::Player before = *turn.player;
    const servers::World world = common.state.SharedWorld();
    try {
      servers::LiveOn(turn);
      servers::TellGuild(turn);
      const auto* method = servers::SocialMethods::Find(Request::Method);
      std::string reply = method->answer(turn, std::is_empty_v<Request> ? "" : engine::ToJson(request));
      servers::TellGuild(turn);
      return reply;
    } catch (const servers::Refusal& refusal) {
      *turn.player = before;
      common.state.SharedWorld() = world;
      return "refused " + std::to_string(int(refusal.result)) + " " + refusal.what();
    }
  }

  template <class Request>
  typename Request::Reply Get(const Request& request) {
    typename Request::Reply reply;
    const std::string json = Ask(request);
    EXPECT_TRUE(engine::FromJson(json, reply)) << json;
    return reply;
  }

  // The player is in one of the guilds that are always there.
  void JoinGuild(int64_t guildid, GuildPostType post = GuildPostType::General) {
    servers::Join(turn, *servers::FindGuild(turn, guildid), turn.player->userid, turn.Now(), post);
    servers::TellGuild(turn);
  }

  // The first request of the day so many days later.
  void GoOn(int days) {
    clock.Pass(days * double(day));
    turn.notes.reset();
    servers::NewDay(turn);
  }

  void OpenPart(TutorialType part) {
    auto tutorial = *turn.Find<proto::UserTutorialInfo>();
    tutorial.complete_flag |= int64_t{1} << int(part);
    turn.Put(tutorial);
  }
  void OpenEvents() { OpenPart(TutorialType::Event); } // their missions are seen from then on

  // By a mission that has ended since then.
  bool HasEarned(RewardType type, int32_t num) {
    return std::ranges::any_of(turn.player->presents, [=](const proto::PresentInfo& present) {
      return present.reason == PresentBoxReason::ExpiredMissionReward && present.reward.type == type &&
             present.reward.num == num;
    });
  }

  proto::UserLimitedPointInfo Stamina() {
    return *turn.Find<proto::UserLimitedPointInfo>(LimitedPointType::Stamina, 0);
  }
  proto::UserStatusInfo Status() { return *turn.Find<proto::UserStatusInfo>(); }
  proto::UserMissionInfo Mission(int32_t id) { return *turn.Find<proto::UserMissionInfo>(id); }

  engine::ManualClock clock{1'704'078'000}; // Monday noon in the game's time zone
  servers::Common common{.addresses = {},
                         .state = servers::State(""),
                         .content = servers::Content("content/server"),
                         .tables = servers::Tables("content/server")};
  servers::SocialTurn turn{common};
};
