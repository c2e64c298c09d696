#pragma once

#include <memory>
#include <string>

#include "engine/base/Ref.h"
#include "engine/motion/BodyBones.h"

class CharaModel;
namespace engine {
class Animator;
}

// Leads the hands of a character model: in battles the free hand to the weapon, in stories both as the data of the
// motion says. Counts anew in each of the animator's steps.
class CharaModelIK {
 public:
  enum class Process : int32_t { OffKeep = -1, Off, On };

  CharaModelIK();
  ~CharaModelIK();

  void SetupBattle(CharaModel& model);
  void SetupAdv(CharaModel& model);

  // Hashes of the names and tags of the states on layer 0; 0 without a next one.
  void OnAnimatorIK(int32_t current_state_name_hash, int32_t current_state_tag_hash, int32_t next_state_name_hash,
                    int32_t next_state_tag_hash);

  // In battles: takes the hand to that place of the weapon, or lets go of it, within so many seconds. Anything but Off
  // also keeps it from taking hold by itself.
  void SetWepAtIK(const std::string& dataName, Process process, float time);
  void ClearWepAtIK();

  static void SetWeight(engine::Animator& animator, engine::Hand hand, const engine::SceneObject& goal, float weight);
  static void SetWeight(engine::Animator& animator, engine::Hand hand, const engine::Vector3& position,
                        const engine::Quaternion& rotation, float weight);

 private:
  class Battle;
  class Adv;

  std::unique_ptr<Battle> battle_;
  std::unique_ptr<Adv> adv_;
};
