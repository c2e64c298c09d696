/*
 * Holds pairs of a switch and a value, which Apply reads together when the object is enabled. A
 * field changed after that shows only once Apply is called again.
 */
#pragma once

#include "engine/objects/Component.h"

// Gives the renderer of its object other values than its material has, without a material of its own. Each value
// counts only while its switch is on. They are taken whenever it is enabled.
class StageShaderInstancingProps : public engine::Component {
 public:
  bool enabledMainColor = false;
  engine::Color mainColor = engine::Color::White;
  // Weakens the tint alone; the alpha of mainColor goes through unchanged at any power.
  float mainColorPower = 1; // from 0, white, to 1
  bool enabledMainTexST = false;
  // Scale in x and y, offset in z and w; 1, 1, 0, 0 leaves the texture where it is.
  engine::Vector4 mainTexST{1, 1, 0, 0};
  bool enabledSpecularPower = false;
  float specularPower = 1;
  bool enabledSpecularColor = false;
  engine::Color specularColor = engine::Color::White;
  bool enabledEmissionPower = false;
  float emissionPower = 0.5f;
  bool enabledEmissionColor = false;
  engine::Color emissionColor = engine::Color::White;
  bool enabledSubColor = false;
  engine::Color subColor = engine::Color::White;
  bool enabledSubTexST = false;
  engine::Vector4 subTexST{1, 1, 0, 0};
  bool enabledSubScrollSpeed = false;
  // x goes out as the speed along U and y as the one along V, both under the one switch.
  engine::Vector2 subScrollSpeed{0, 0};
  bool enabledInteriorTexST = false;
  engine::Vector4 interiorTexST{1, 1, 0, 0};
  bool enabledInteriorColor0 = false;
  engine::Color interiorColor0 = engine::Color::White;
  bool enabledInteriorColor1 = false;
  engine::Color interiorColor1{0.5f, 0.5f, 0.5f, 0.5f};
  bool enabledPseudoPerspectiveStrength = false;
  float pseudoPerspectiveStrength = 0.5f;
  bool enabledCloudShadowPower = false;
  float cloudShadowPower = 0.5f;

  // May be called again at any time while enabled: it builds the full set anew and adds nothing to
  // the earlier one.
  void Apply();

  void OnObjectEnabled() override { Apply(); }
  void OnObjectDisabled() override;

  // Each switch and value above is listed here by name; a new pair needs its place in this list
  // and a line in Apply.
  COMPONENT(StageShaderInstancingProps, Component, enabledMainColor, mainColor, mainColorPower, enabledMainTexST,
            mainTexST, enabledSpecularPower, specularPower, enabledSpecularColor, specularColor, enabledEmissionPower,
            emissionPower, enabledEmissionColor, emissionColor, enabledSubColor, subColor, enabledSubTexST, subTexST,
            enabledSubScrollSpeed, subScrollSpeed, enabledInteriorTexST, interiorTexST, enabledInteriorColor0,
            interiorColor0, enabledInteriorColor1, interiorColor1, enabledPseudoPerspectiveStrength,
            pseudoPerspectiveStrength, enabledCloudShadowPower, cloudShadowPower)
};
