#pragma once

#include <array>
#include <memory>
#include <string_view>

#include "stage/posteffect/Params.h"

namespace camera_effect {

enum class Section : int32_t {
  Disable, // all off
  Stage,   // what the game wants to show: write it, then call Change
  Start,   // where the running blends began
  End,     // where they lead
  sizeOf,
};

// Blends the effects of a camera over time to what the game wants to show: an effect goes to the values of the section
// Stage while it is active there, else off. A CameraEffect makes it and calls Update.
class Controller {
 public:
  explicit Controller(CameraEffect& cameraEffect);

  // GetEffects(Section::Stage).bloom.threshold = 0.8f;
  Params& GetEffects(Section section);
  CameraEffectBase& GetEffect(Section section, CameraEffectType type) { return GetEffects(section).Get(type); }
  bool IsActive(Section section, CameraEffectType type) const;

  // Switches the effect, and begins to blend.
  void SetActive(Section section, CameraEffectType type, bool active, float time = 0, float fade = 1);
  // Begins to blend the effect from what shows now to what the game wants. Below 0: in half a second.
  void Change(CameraEffectType type, float time);
  void ChangeAllType();

  Section GetActiveSectionIndex(CameraEffectType type) const;
  // The only section that counts; sizeOf for none.
  Section soloSection() const { return soloSection_; }
  void SetSoloSection(Section section);
  void ClearSolo() { SetSoloSection(Section::sizeOf); }

  // Once a frame, before the camera draws.
  void Update();

  // Runs effect code, such as "Bloom('fade', 1, 'threshold', 0.8)", on the section Stage. What it calls blends over the
  // time. With changeTex those get the texture, or without one their usual one.
  void ApplyCode(std::string_view code, float time, bool changeTex = false, engine::Texture* tex = nullptr,
                 bool changeTex2 = false, engine::Texture* tex2 = nullptr);

 private:
  // How far a blend is.
  struct Leap {
    float time = 0;
    float elapsed = 0;

    bool isRunning() const { return time > elapsed; }
    float Ratio() const { return time > 0 ? elapsed / time : 1; }
  };

  CameraEffect& cameraEffect_;
  std::array<std::unique_ptr<Params>, size_t(Section::sizeOf)> effects_;
  std::array<Leap, Params::Count> leaps_;
  bool isChanged_ = false; // a blend began or went on in the last update
  Section soloSection_ = Section::sizeOf;
};

} // namespace camera_effect
