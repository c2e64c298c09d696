#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "records/enums/Battle.h"
#include "records/enums/Cards.h"
#include "records/enums/Story.h"

class Page;
namespace proto {
struct RoomSvForkResponse;
}

// Takes up what was interrupted when the game ended: a battle, the reward of one, a story. The title page owns it and
// asks it once the player's data is there; it leads on to the battle, or home.
class TitleComeback : public engine::Tracked {
 public:
  using Done = engine::Callback<void()>;
  static constexpr std::string_view CountKey = "ComebackInGameCount";

  // go_home is the title's own way there.
  TitleComeback(Page& title, Done go_home) : title_(title), goHome_(std::move(go_home)) {}

  // The server has a battle that can be taken up. After some such starts in a row the player is asked first.
  void StartComebackInGame();
  // It has none, or the player doesn't want it.
  void OnComebackOutGame();

  // How often battles were taken up without asking since the last new one.
  static int32_t comebackInGameCount();
  static void SetComebackInGameCount(int32_t count);
  static void OnStartNewBattle() { SetComebackInGameCount(0); }

 private:
  void RequestComebackInGame();
  void ConfirmComebackInGame();
  void OnComebackInGame(const proto::RoomSvForkResponse& room_sv);

  void EndBattle(const Done& then);
  void ComebackContent();
  void ComebackStory(int32_t story_id, PlayStoryState state, const Done& then);
  void ComebackCompetition(int32_t id);
  void ComebackLimitedPvp(int32_t event_topid);
  void EnterBattle(WorkerType kind, DeckType deck);
  bool ComebackEvent();
  void GoOn(); // home, or into the prologue

  // The page is busy until one of the callbacks made with it runs, or until all of them are gone.
  using Busy = std::shared_ptr<engine::Hold>;
  Busy HoldBusy();
  Done After(
      Busy busy, std::function<void()> then = [] {});
  Done ThenGoOn(); // busy until then
  // A warning is shown, then the player goes on.
  engine::Callback<void(int64_t code, const std::string& text)> WarnThenGoOn();

  Page& title_;
  Done goHome_;
};
