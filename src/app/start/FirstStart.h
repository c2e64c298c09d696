#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "app/start/StartMessages.h"
#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

class Auth;
class StartScreen;
namespace proto {
struct ConnectReceiveData;
}

// Leads from the loaded tables to a player who is logged in, by itself: what a player would be asked is answered with
// yes and told in the log. It stands where the title page will be. Main adds it to its object.
class FirstStart : public engine::Component {
 public:
  FirstStart();
  ~FirstStart() override;

  void OnFirstFrame() override;
  void OnLateFrame() override;

  // Says what the player should know, on the screen and in the log.
  void Tell(const std::string& words);
  // Resets the game after a moment, in which the player reads why. The moments grow until somebody is greeted: a server
  // that stays broken must not be asked all the time.
  void StartAnew();
  engine::Task<> AnswerYes(engine::Callback<void(bool)> onAnswer);

  COMPONENT(FirstStart, Component)

 private:
  using Connected = std::shared_ptr<proto::ConnectReceiveData>;

  void Begin(std::string_view step);
  void Greet();
  engine::Task<> Start();
  engine::Task<> LoadShippedData();
  void ShowBackground();
  engine::Task<Connected> Connect();
  engine::Task<bool> FetchNewData(); // true when the game must start anew with it
  bool KeepOldData();                // where the new can't be stored; false
  engine::Task<> LoadPlayer(bool isNew);
  engine::Task<> ResetLater(int seconds);

  engine::Ref<StartScreen> screen_;
  std::unique_ptr<StartMessages> messages_;
  std::unique_ptr<Auth> auth_;
  engine::Connection warnings_;
  double quietSince_ = 0; // when the step under way began; never, once there was a word about it
  bool isGreeted_ = false;
  static inline int failures_ = 0; // since the last greeting
};
