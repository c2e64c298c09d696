#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "records/data/Users.h"
#include "records/enums/Arena.h"

namespace proto {
struct UserArenaInfo;
}

// The player's arena. Start-up adds it to the main object.
class ArenaManager : public ComponentSingleton<ArenaManager> {
 public:
  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;

  // Where a replay was asked for, to which the arena leads back when it is over.
  enum class BackTo : int32_t { None, BattleResult, HistoryDetail };
  BackTo backTo = BackTo::None;

  int32_t replayBattleContentId = 0;                              // of the battle on the screen
  std::shared_ptr<rocache::ReadOnlyArenaUser> selectOpponentData; // null while none is chosen
  std::shared_ptr<rocache::ReadOnlyArenaTrinityUser> selectOpponentTrinityData;

  // Null before the player has been there.
  static std::shared_ptr<proto::UserArenaInfo> userArenaInfo();
  // The chosen opponent is kept for the player for a while; he fights the selected deck.
  void StartBattleArena(const Done& success, const WarningCallback& warning);
  void UnLockArenaTargetUser(const WarningCallback& warning);
  // The same in three rounds, with the teams of the deck that attacks.
  void StartBattleArenaTrinity(const Done& success, const WarningCallback& warning);
  void UnLockArenaTrinityTargetUser(const WarningCallback& warning);
  bool isStartMatching = false; // a battle has just begun: the arena waits for its result

  // As home was last told.
  ArenaSeasonState closeSeasonState = ArenaSeasonState::None;
  void SetCloseArenaSeasonState(const std::vector<ArenaSeasonState>& states) {
    closeSeasonState = states.empty() ? ArenaSeasonState::None : states.front();
  }
  bool IsPlayArenaState(bool need_message) const; // with it, the player is told why not

  // Before the player's data is there: no.
  static bool isBattleEnd(); // one has been fought, and its result is to be seen
  static bool isNewSeason();
  static int32_t playCount();
  static int32_t playCountMax();
  static std::string GetPlayCountIntervalText(); // until the next play comes back
  // Seconds until the next battle may begin.
  static int32_t coolTime();
  static std::string GetCoolTimeText();

  // For gems the player needn't wait for it, and gets all plays back; the latter gets dearer each time.
  static int32_t needPayCountShortcutArenaPlayInterval();
  static int32_t needPayCountHealPlayCount();
  void ShortcutArenaPlayInterval(const Done& success, const WarningCallback& warning);
  void HealArenaPlayCount2(const engine::Callback<void(HealArenaPlayCountCancelReason reason)>& success,
                           const WarningCallback& warning);

  COMPONENT(ArenaManager, ComponentSingleton<ArenaManager>)
};
