#pragma once

#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"

namespace engine {
class Camera;
}
namespace proto {
struct ConnectReceiveData;
}

// What the game may ask of the client's first component, and what it leaves for the next start. Main is it: its object
// carries every manager that the reset of the game makes anew.
class MainObject : public ComponentSingleton<MainObject> {
 public:
  static inline bool isFirstExecute = false; // since the process began; not after a reset
  static inline bool initializePelmo = true; // the next start makes the connection anew
  static inline std::string push_token;      // empty until the push service has given one
  // The session that a reset after a download goes on with, without a new login.
  static inline std::shared_ptr<proto::ConnectReceiveData> connectData;
  static inline engine::Ref<engine::SceneObject> go_Resident;
  static inline engine::Ref<engine::Camera> clearCamera; // clears the screen while there is nothing else that does

  bool isAppVersionError = false; // the login server takes only newer clients
};
