#pragma once

#include <memory>
#include <string>

#include "app/start/StartMessages.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

class StartScreen;
namespace proto {
struct ConnectReceiveData;
}

// Leads from the loaded tables to a player who is logged in, by itself: what a player would be asked is answered with
// yes and told in the log. It stands where the title page will be. Main adds it to its object.
class FirstStart : public engine::Component {
 public:
  // Where the login server is: "http://host:port/path".
  static inline std::string loginAddress;

  void OnFirstFrame() override;
  void OnLateFrame() override;

  // Tells why, and resets the game after a moment.
  void StartAnew(std::string reason);
  engine::Task<> AnswerYes(engine::Callback<void(bool)> onAnswer);

  COMPONENT(FirstStart, Component)

 private:
  using Connected = std::shared_ptr<proto::ConnectReceiveData>;

  engine::Task<> Start();
  engine::Task<> LoadShippedData();
  void ShowBackground();
  engine::Task<Connected> Connect();
  engine::Task<bool> FetchNewData(); // true when the game must start anew with it
  engine::Task<> LoadPlayer(bool isNew);
  engine::Task<> ResetLater();

  engine::Ref<StartScreen> screen_;
  std::unique_ptr<StartMessages> messages_;
  bool isGreeted_ = false;
};
