#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/device/Input.h"
#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/device/Store.h"
#include "engine/objects/World.h"
#include "net/NetworkSettings.h"
#include "net/social/Refused.h"
#include "servers/LocalServers.h"

class ContentOnDemand;

// The whole client and its servers in this process, frame by frame, with a player who has just logged in. Nothing waits
// for its time: a second of the game passes in 30 frames.
class RunningGame {
 public:
  // Who has played for months, who has come as far but owns next to nothing, who has only seen the prologue, and who
  // has just installed the game: the title waits.
  enum class Player { Grown, Poor, New, Nobody };
  explicit RunningGame(Player player);
  // With the servers of another process.
  RunningGame(Player player, const servers::Addresses& others);
  ~RunningGame();

  // The client ends, whatever it is doing, and is started anew: the player finds what this device and the servers know.
  // What the device loses or finds meanwhile is up to the test.
  void Restart(const std::function<void()>& meanwhile = {});

  // Until it holds; false when that takes too long.
  bool Reaches(const std::function<bool()>& condition, double seconds = 60);

  void Frame(); // hears what was told to the input since the last one

  const Player player;
  servers::LocalServers servers;

 private:
  using Done = engine::Callback<void()>;

  void Start();
  void End();
  void LogIn();
  void Ask(const std::function<void(const Done& done, const Refused& warning)>& ask);
  void PlayPrologue();

  const bool isGuest_; // at servers that take their time
  ContentOnDemand& content_;
  engine::ManualClock clock_;
  engine::Screen screen_;
  engine::Input input_;
  NetworkSettings network_;
  engine::Store store_;
  engine::ScopedValue<engine::Screen*> usedScreen_{engine::Screen::replacement, &screen_};
  engine::ScopedValue<engine::Input*> usedInput_{engine::Input::replacement, &input_};
  engine::ScopedValue<NetworkSettings*> usedNetwork_{NetworkSettings::replacement, &network_};
  engine::ScopedValue<engine::Store*> usedStore_{engine::Store::replacement, &store_};
  std::optional<engine::World> world_;
};
