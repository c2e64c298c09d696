#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "ui/WidgetClasses.h"

namespace engine {
class Animator;
class Renderer;
} // namespace engine

// The materials of a character model: each renderer has copies of its own, which end with it.
class CharaModelMaterials {
 public:
  struct Info {
    engine::Ref<engine::Renderer> renderer;
    engine::Ref<engine::Material> sharedMaterial; // the template's
    engine::Ref<engine::Material> material;       // the copy
    std::string defaultShader;                    // its name
  };

  void Initialize(const std::vector<engine::Ref<engine::Renderer>>& renderers);
  void Clear();

  // 0 to 1; what lies beyond is kept, but not shown.
  void SetAlpha(float value);
  float GetAlpha() const { return alpha_; }

  // The second face of a weapon, which its motions choose.
  void SetTxUV2(engine::Animator& animator);
  // Brows seen through the hair.
  void SetEyebrowsZShiftActivity(const engine::Renderer* target, bool is_active);
  // Light painted by the place in which the models stand; null gives them back their own.
  void ReplaceMatcapTex(engine::Texture* texture);

  // Outlines and brows as the player's quality has them.
  void ApplyOption();
  void SwitchShader(bool outline, bool Zshift);

 private:
  std::vector<Info> infos_;
  std::vector<engine::Ref<engine::Renderer>> renderers_;
  engine::Ref<engine::Texture> replacedMatcapTex_;
  float alpha_ = 1;
  engine::Ref<engine::Material> txUV2Material_;
};
