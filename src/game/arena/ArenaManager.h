#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "records/data/Users.h"

namespace proto {
struct UserArenaInfo;
}

// The player's arena. Start-up adds it to the main object.
class ArenaManager : public ComponentSingleton<ArenaManager> {
 public:
  int32_t replayBattleContentId = 0;                              // of the battle on the screen
  std::shared_ptr<rocache::ReadOnlyArenaUser> selectOpponentData; // null while none is chosen

  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;

  // Null before the player has been there.
  static std::shared_ptr<proto::UserArenaInfo> userArenaInfo();
  // The chosen opponent is kept for the player for a while; he fights the selected deck.
  void StartBattleArena(const Done& success, const WarningCallback& warning);
  void UnLockArenaTargetUser(const WarningCallback& warning);
  bool isStartMatching = false; // a battle has just begun: the arena waits for its result

  COMPONENT(ArenaManager, ComponentSingleton<ArenaManager>)
};
