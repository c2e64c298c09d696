#pragma once

#include "core/lumo/ILumoExtension.h"
#include "stage/posteffect/Controller.h"

// What effect code can do: call the camera's effects by their names, each with pairs of a field's name and its value.
//
//   Bloom('fade', 1, 'threshold', 0.8) SideColor('fade', 1, 'colorL', 1, 0, 0, 1)
//
// A call sets those fields, the others stay as they were, and begins to blend to them.
class CameraEffectLumoExtension : public ILumoExtension {
 public:
  // What a call gives its effect, if that has such a texture; null stands for the usual one.
  struct Replacement {
    bool isGiven = false;
    engine::Texture* texture = nullptr;
  };

  CameraEffectLumoExtension(camera_effect::Controller& controller, float time, Replacement texture,
                            Replacement animTexture)
      : controller_(controller), time_(time), texture_(texture), animTexture_(animTexture) {}

  bool DoLumoFunction(Lumo& lumo, int nameStart, int nameEnd, LumoValue& returnValue) override;
  bool OnLumoError(Lumo& lumo, int errorCode, LumoValue& returnValue) override;

 private:
  void Replace(CameraEffectType type, std::string_view field, const Replacement& replacement);

  camera_effect::Controller& controller_;
  const float time_;
  const Replacement texture_;
  const Replacement animTexture_;
};
