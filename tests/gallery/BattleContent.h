#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/AnimatorController.h"
#include "engine/objects/SceneObject.h"
#include "tools/packer/TextBundles.h"

class CharacterObject;

namespace gallery {

// Brings to a battle what the packer makes of content/: the game's own classes with a stage, characters that move, and
// effects. Lives as long as the battle.
class BattleContent {
 public:
  // Drawn pictures and stages are kept in that folder.
  BattleContent(const std::string& content, const std::string& keptFolder);
  ~BattleContent();

  // All managers that a battle on a stage needs.
  void AddManagers(engine::SceneObject& main);
  // Makes the stage the scene of the next frame; false when there is none of that name.
  bool LoadStage(const std::string& name);
  // Null when something of it is missing.
  CharacterObject* AddCharacter(const std::string& model, const engine::Vector3& position, float yaw);
  void LoadEffect(const std::string& name);

  const std::vector<std::string>& Complaints() const { return bundles_.complaints; }

 private:
  TextBundles bundles_;
  std::vector<std::unique_ptr<engine::OverrideController>> motions_;
};

} // namespace gallery
