/*
 * Chooses the next step of a limited PvP battle from the state in the player's data. A begun
 * battle is entered again, an ended one is closed with the end request, and otherwise a start
 * request is sent whose reply leads into EnterRoom. EnterRoom either creates a room or sends the
 * battle backstage, where a task polls until it is over and then sends the end request. Refusals
 * from the server are shown as a message by Warn.
 */
#include "app/debug/LimitedPvpCommand.h"

#include "battle/net/MatchingManager.h"
#include "battle/state/InGameMediator.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "net/NetworkScreens.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/PvpAndRaids.h"
#include "records/player/Battles.h"
#include "settings/DebugSettings.h"

namespace {

constexpr WorkerType type = WorkerType::EventLimitedPvp;

void Tell(const std::string& text) {
  NetworkScreens::Current().OpenSystemSimpleMessage(text, {});
}

void Warn(int64_t code, const std::string& text) {
  Tell("code:" + std::to_string(code) + ", msg:" + text);
}

void End() {
  SocialsvProtoGen::Send(proto::EndEventLimitedPvpBattleSendData(), {}, &Warn);
}

// Asks for the result every five seconds until the battle's info is gone or its play_state is
// None, then ends the battle. A refusal stops the polling without sending the end request.
engine::Task<> DoWaitForBackstage() {
  constexpr double interval = 5;
  enum class State { Asked, Answered, Refused };
  // Shared, because the callbacks hold it too: a reply that comes after this task is gone still
  // has a valid place to write to.
  const auto state = std::make_shared<State>();
  MatchingManager& matching = *MatchingManager::instance();
  while (true) {
    co_await engine::UnscaledSeconds(interval);
    *state = State::Asked;
    // The state goes back to Asked before the request is sent. Set afterwards, it could wipe out
    // an answer that came at once, and the wait below would not end.
    matching.BackstageCheckResultActionsvRoom(type, {&matching, [state](int64_t) { *state = State::Answered; }},
                                              {&matching, [state](int64_t code, const std::string& text) {
                                                 *state = State::Refused;
                                                 Warn(code, text);
                                               }});
    // The battle info is read only after an answer, so each round decides on what its own request
    // brought.
    co_await engine::Until([&state] { return *state != State::Asked; });
    if (*state == State::Refused) co_return;
    const auto battle = MatchingManager::GetUserBattleBstgInfo(type);
    if (!battle || battle->play_state == BattleState::None) break;
  }
  End();
  Tell("Backstage Battle Complete!");
}

void EnterRoom(bool isBackStage) {
  MatchingManager& matching = *MatchingManager::instance();
  if (isBackStage) {
    // Polling starts once the server has accepted the request. It runs as a task of the manager,
    // since the command itself has long returned by then.
    return matching.BackstageActionsvRoom(type, {&matching, [&matching] { matching.StartTask(DoWaitForBackstage()); }},
                                          &Warn);
  }
  InGameMediator::Create(false, InGame::ReplayType::None);
  MatchingManager::Callbacks callbacks;
  callbacks.warning = &Warn;
  matching.CreateRoom(type, {}, callbacks);
}

} // namespace

void DebugCommandPlayLimitedPvp(int32_t event_topid, int16_t select_deckid, bool isBackStage, int32_t battle_userid) {
  const bool isAllowed = DebugSettings::isValid() && DebugSettings::instance()->enableAdminCommand;
  if (!isAllowed || InGameMediator::isValid() || !MatchingManager::isValid()) return;
  const auto play = DiffResultDataManagerGen::Current().user_play_battle_content().Find(BattleType::LimitedPvp);
  const PlayBattleContentState state = play ? play->state : PlayBattleContentState::None;
  if (state == PlayBattleContentState::Start || state == PlayBattleContentState::BattleStart) {
    // Continues in the mode the battle was begun in and ignores the isBackStage argument. Both
    // lists are tested before their first element is read; an empty one counts as not backstage.
    const bool wasBackStage =
        !play->limited_pvp.empty() && !play->limited_pvp[0].is_bstg.empty() && play->limited_pvp[0].is_bstg[0] != 0;
    return EnterRoom(wasBackStage);
  }
  // Only closes the old battle. To start a new one the command has to be called again.
  if (state == PlayBattleContentState::BattleEnd) return End();
  const auto begin = [isBackStage](std::shared_ptr<proto::StartEventLimitedPvpBattleReceiveData> reply) {
    // A reply can arrive without an error and still carry a reason for refusal, so only None leads
    // into the room.
    if (reply->reason == EventLimitedPvpBattleReason::None) return EnterRoom(isBackStage);
    Tell("failed. reason:" + std::string(engine::EnumName(reply->reason)));
  };
  SocialsvProtoGen::Send(
      proto::StartEventLimitedPvpBattleSendData{event_topid, select_deckid, int8_t(isBackStage), battle_userid},
      {MatchingManager::instance().Get(), begin}, &Warn);
}
