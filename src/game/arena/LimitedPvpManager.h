#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "net/social/Refused.h"
#include "records/data/Battle.h"
#include "records/data/EventTops.h"
#include "records/enums/EventBattles.h"
#include "settings/SaveCacheSelectDeck.h"

namespace proto {
struct DiffUserPlayBattleContent;
struct EndEventLimitedPvpBattleReceiveData;
struct EventLimitedPvpBattleHistoryInfoOne;
struct EventLimitedPvpBattleUser;
struct EventLimitedPvpInfo;
struct EventLimitedPvpResult;
struct GetEventLimitedPvpBattleHistoryReceiveData;
struct GetEventLimitedPvpTopReceiveData;
} // namespace proto

// The cup: an event of several phases with some rounds each, in which the player fights the three others of a group.
// Winning points lead from class to class. This is what the server has told of it, and what the player has chosen
// there. Start-up adds it to the main object.
//
// LimitedPvpRequests.cpp asks the server and keeps its replies.
class LimitedPvpManager : public ComponentSingleton<LimitedPvpManager> {
 public:
  using Done = engine::Callback<void()>;
  using Phases = std::vector<cache::EventLimitedPvpScheduleInfoCache>;
  using Period = cache::EventLimitedPvpTypeScheduleInfoCache; // defence, battles, summary or results, of one round
  using User = std::shared_ptr<proto::EventLimitedPvpBattleUser>;

  static constexpr std::string_view LimitedPvpTopPageName = "LimitedPvpTop";
  static constexpr std::string_view LimitedPvpOpponentPageName = "LimitedPvpOpponent";
  static constexpr std::string_view ReloadTopEventName = "ReloadTopCacheInfo"; // opens either of them anew
  static void ChangeToTop();
  engine::Hold startCover; // over the screen from the start of a battle until one of them shows

  int32_t selectEventTopid = 0; // the event on the screen, 0 before any was

  // The player's place in it as the server last told; null until then, and while it is asked.
  std::shared_ptr<proto::EventLimitedPvpInfo> eventLimitedPvpInfo;
  User playerOpponentData; // the player among the group
  // What the last round brought; null when there is nothing new.
  std::shared_ptr<const proto::EventLimitedPvpResult> beforeResult() const;

  // Whom the player has chosen, by the place in eventLimitedPvpInfo->users; null when nobody is there.
  int32_t selectOpponentIndex = 0;
  User selectOpponentData() const;
  bool IsFirstBattleUser(int32_t userid) const; // the first battle against each takes none of the day's battles
  // Whose battle was begun and never opened: it comes before all others. Nothing for none.
  std::optional<int32_t> BegunOpponentIndex() const;

  // Timetable. Phases and rounds count from 1.

  static std::shared_ptr<const Phases> GetSchedules(int32_t event_topid); // null where there is no such event
  static std::optional<Period> GetNowScheduleInfo(int32_t event_topid);   // nothing between two periods
  bool IsFinalPhase(int32_t phase) const;
  bool IsFinalRound(int32_t round) const; // of the final phase
  // Whether that was the last round, and its battles are over. `type` is the period that runs now.
  bool IsEndFinalBattle(int32_t phase, int32_t round, EventLimitedPvpScheduleType& type) const;
  // Whether a page that was laid out in that period is out of date.
  bool IsUpdateLayoutSchedule(const std::optional<Period>& laidOut) const;

  // The deck with which the player last fought each opponent of this round, also after a restart.

  void SaveEditLimitedPvpDeck(int32_t userid, int32_t deckid);
  int32_t GetEditLimitedPvpDeckID(int32_t userid); // 0 for none
  void DeleteEditLimitedPvpDeck();                 // when another round has begun
  void ResetSelectDeckID() const;                  // on the device; the choices of this run still count

  // Whether the player has seen the event begin.
  bool isPlayEventStartEffect() const;
  void UpdatePlayEventStartEffectFlag() const;

  // The server allows no change of decks now: tells the player, then leads to the event.
  static void RecvLimitedPvpNotDeckEditPeriodWarn();

  // Requests

  using TopCallback = engine::Callback<void(std::shared_ptr<proto::GetEventLimitedPvpTopReceiveData> reply)>;
  void GetEventLimitedPvpTop(int32_t event_topid, const TopCallback& success, const Refused& warning);
  // Begins a battle against the chosen opponent, or takes up the one that the server has already: `started` hears
  // whether the server plays it. When the round is over the player is told and led to the event; then `failed` runs.
  void StartEventLimitedPvpBattle(int32_t deckid, bool isBackground,
                                  const engine::Callback<void(bool isBackground)>& started, const Refused& warning,
                                  const Done& failed);
  // Tells the server that the battle is over. What it answers stays until the next end, for the pages of the result.
  void EndEventLimitedPvpBattle(const Done& success, const Refused& warning);
  using HistoryCallback =
      engine::Callback<void(std::shared_ptr<proto::GetEventLimitedPvpBattleHistoryReceiveData> reply)>;
  static void GetEventLimitedPvpBattleHistory(int32_t event_topid, const HistoryCallback& success,
                                              const Refused& warning);

  // The last battle

  std::shared_ptr<proto::EndEventLimitedPvpBattleReceiveData> endEventLimitedPvpBattleData; // null before one ended
  EventLimitedPvpBattleReason GetCancelReason() const;
  struct BattleResult {
    std::shared_ptr<const proto::EventLimitedPvpBattleHistoryInfoOne> history; // null when there is none
    bool isHighScore = false;
  };
  BattleResult GetBattleResult() const;

  // A battle that the server plays for the player, and against whom.

  static bool isPlayBackGround();
  static bool IsOpenBackGround(); // also one that the server doesn't play yet, or whose end nobody has asked for
  // Whether the pages of the event must ask for the end of a battle: of such a one, or of one that the player has
  // fought themselves and whose end the server has refused.
  static bool IsAwaitingEnd();
  bool IsPlayBackGroundWith(int32_t userid) const;
  void ResetBattlePlayEventLimited() { battlePlayEventLimited_.reset(); }
  void OnDiffUserPlayBattleContentReceive(const proto::DiffUserPlayBattleContent& diff); // called by PlayerDataHooks

  // The battle that is taken up after a restart.
  void SetComebackInfo(int32_t event_topid);

  void OnCreated() override;

  COMPONENT(LimitedPvpManager, ComponentSingleton<LimitedPvpManager>)

 private:
  int32_t StartEffectId() const;
  const std::shared_ptr<SaveCacheSelectDeck>& SavedDecks();
  void TakeTop(std::shared_ptr<proto::GetEventLimitedPvpTopReceiveData> reply);
  void TakeEnd(std::shared_ptr<proto::EndEventLimitedPvpBattleReceiveData> reply);

  std::shared_ptr<proto::GetEventLimitedPvpTopReceiveData> top_;
  std::shared_ptr<SaveCacheSelectDeck> savedDecks_;
  std::optional<cache::BattlePlayEventLimitedPvpSimpleDiffCache> battlePlayEventLimited_;
};

inline LimitedPvpManager& LimitedPvp() {
  return *LimitedPvpManager::instance();
}
