#pragma once

#include <cstdint>
#include <optional>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"

// Plays a co-op quest again and again without the player, as often as they have chosen. Between its battles and over
// them lies the page "AutoBlocker"; a touch of it asks whether to stop. The deck page starts the first play, the page
// of each battle's result the next one. Start-up adds it to the main object.
class AutoManager : public ComponentSingleton<AutoManager> {
 public:
  using Done = engine::Callback<void()>;

  enum class AutoState : int32_t {
    NONE,
    PLAY,
    PAUSE,        // the player is asked whether to stop
    END,          // all plays are done
    ERROR,        // one couldn't be started
    DATE_CHANGE,  // a new day has begun
    OUT_SCHEDULE, // the quest is no longer open
  };
  // What it plays.
  struct AutoData {
    enum class Step : int32_t { NONE, MACHING_START }; // waits for the next start; that is under way

    AutoState state{};
    Step step{};
    int32_t questID = 0;
    int32_t max = 0;         // plays that are wanted
    bool forceStart = false; // nobody waits for a full room
    int32_t num = 0;         // plays begun so far
    int32_t deckID = 0;

    bool IsPlay() const { return state == AutoState::PLAY; }
    bool IsPause() const { return state == AutoState::PAUSE; }
    bool IsBroken() const { return state >= AutoState::ERROR; }
  };
  std::optional<AutoData> autoData;

  bool isPlay() const { return autoData && autoData->IsPlay(); }
  bool isPause() const { return autoData && autoData->IsPause(); }
  bool isEnabledAuto() const { return isPlay() || isPause(); }

  // Set up for the next start of a co-op quest.
  static void SetAutoBattleSetting(int32_t max, bool forceStart);
  static void ResetAutoBattleSetting() { SetAutoBattleSetting(0, false); }
  // Begins what was set up, with the battle that was just started as the first play. False when there is nothing.
  bool TryPlayAndExecuteFirst(int32_t deck_id);
  // Counts that battle, where nothing has been played yet.
  bool TryExecuteFirst(int32_t deck_id);
  // The same without counting it: whoever starts the next battle does. True when something was set up.
  bool TryPlayByAutoBattleSetting();

  bool Play(const AutoData& data);
  bool Play();         // goes on, unless it is over
  bool Pause(bool on); // true when that is so now

  // Why it stops, as the player is told once they are back among the quests.
  void SetError() { Break(AutoState::ERROR); }
  void DateChange() { Break(AutoState::DATE_CHANGE); }
  void OutSchedule() { Break(AutoState::OUT_SCHEDULE); }
  // Whether it goes on; where it doesn't, the screen is free again.
  bool CheckCondition();
  // Pages of co-op quests call it in each frame: once it is over they tell so, forget it and go on by the callback.
  void CheckConditionAndResultMessage(const Done& on_finish);
  void Clear();
  engine::Signal<void()> onCleared; // a battle that it played goes on by the player's own choices

  void OnBackKey();
  void OnAfterClearMemory();
  void OnEndGame() { CloseAutoCoopCancel(); }
  static void CloseAutoCoopCancel(); // the question whether to stop

  COMPONENT(AutoManager, ComponentSingleton<AutoManager>)

 private:
  static std::optional<AutoData> TakeSetting();
  void Break(AutoState state);
  static void SetConfig(bool on); // covers the screen, and keeps it on
  static void ShowAutoBlocker(bool on);

  bool isTold_ = false; // that it is over
};
