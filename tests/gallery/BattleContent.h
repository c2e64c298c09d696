#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/AnimatorController.h"
#include "engine/objects/SceneObject.h"
#include "tools/packer/TextBundles.h"

class CharacterObject;

namespace gallery {

class Fighter;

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

  // The same with special skills ("sp01"), the camera's clips and all effects that its events name.
  Fighter* AddFighter(const std::string& model, const engine::Vector3& position, float yaw, bool isFriend,
                      const std::string& special, float size = 1);
  // What a file of content/xor/one/settings sets.
  void ApplySettings(const std::string& name);
  engine::SceneObject* LoadTemplate(const std::string& path) { return bundles_.Load<engine::SceneObject>(path); }

  const std::vector<std::string>& Complaints() const { return bundles_.complaints; }

 private:
  template <class Table>
  void AddCameras(const std::string& path, int modelId, const std::string& special);
  void AddEvents(Fighter& fighter, const std::string& path);
  bool Has(const std::string& path) const { return std::ranges::count(bundles_.NamesIn(path), path) > 0; }

  std::string content_;
  TextBundles bundles_;
  std::vector<std::shared_ptr<engine::Object>> settings_;
  std::vector<std::unique_ptr<engine::OverrideController>> motions_;
};

} // namespace gallery
