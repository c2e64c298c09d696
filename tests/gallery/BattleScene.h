#pragma once

#include <memory>
#include <string>
#include <vector>

#include "BattleContent.h"
#include "engine/tasks/Task.h"
#include "stage/camera/StageCameraManager.h"

class CharacterObject;

namespace gallery {

// The stage's camera with the places that this battle needs. No designers' template brings its rig.
class BattleCamera : public StageCameraManager {
 public:
  BattleCamera();

 private:
  engine::StateMachine states_;

  COMPONENT(BattleCamera, StageCameraManager)
};

// A battle as the game's own classes show it, from what the packer makes of content/: three against two, who take turns
// for ever.
class BattleScene : public engine::Component {
 public:
  // On an object of its own.
  static BattleScene& Create();
  ~BattleScene() override;
  // Has to be called once. Drawn pictures and stages are kept in that folder.
  void Begin(const std::string& content, const std::string& keptFolder);

  bool HasBegun() const { return !fighters_.empty(); }
  int Hits() const { return hits_; }
  const std::vector<std::string>& Complaints() const { return content_->Complaints(); }

 private:
  struct Fighter {
    engine::Ref<CharacterObject> character;
    engine::Vector3 home;
  };

  void AddFighter(const std::string& model, const engine::Vector3& home, float yaw);

  engine::Task<> Play();
  engine::Task<> Strike(int attacker, int target, std::string motion, int damage);
  engine::Task<> Support(int actor, int friendly);
  void Hit(int target, int damage);
  engine::Task<> ShowDamage(engine::Vector3 place, int damage);

  std::unique_ptr<BattleContent> content_;
  std::vector<Fighter> fighters_; // friends first
  int hits_ = 0;

  COMPONENT(BattleScene, Component)
};

} // namespace gallery
