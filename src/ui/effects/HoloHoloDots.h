#pragma once

#include <vector>

#include "engine/math/Curve.h"
#include "ui/images/RawImageEx.h"

class ButtonEx;

// A field of dots that light up and fade here and there. While a button is held, many more of them do.
class HoloHoloDots : public RawImageEx {
 public:
  float dotSize = 16; // and of their cells
  engine::Curve alphaCurve{{{0, 0}, {0.1f, 1}, {0.9f, 1}, {1, 0}}};
  float emitTime = 0.5f; // seconds from one to the next; 0 for none
  float lifeTime = 3;
  engine::Ref<ButtonEx> boostButton; // may be missing
  float boostEmitTime = 0.01f;
  float boostLifeTime = 0.5f; // 0 for none
  int32_t boostMaxDots = 16;

  void SetupGrids();
  // Lights a dark cell. False when there is none, or when there are enough for the button.
  bool Emit(bool isBoost);
  int activeCount() const { return static_cast<int>(actives_.size()); }
  int gridCount() const { return static_cast<int>(grids_.size()); }

  void OnCreated() override;
  void OnFrame() override;

 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override;

 private:
  // A boosted dot rises, stays until it is released, and falls.
  enum class Step { Ordinary, Rising, Holding, Falling };
  struct Grid {
    engine::Vector2 corner; // its lower left one
    float timer = 0;
    float alpha = 0;
    Step step = Step::Ordinary;
  };

  bool UpdateEmission(float dt);
  bool UpdateBoost(float dt, bool& releases);
  // False once it is dark again.
  bool UpdateGrid(Grid& grid, float dt, bool& releases) const;

  std::vector<Grid> grids_;
  std::vector<int32_t> actives_; // lit ones in the order in which they were lit
  std::vector<int32_t> inactives_;
  float emitTimer_ = 0;
  float boostEmitTimer_ = 0;
  bool isBoost_ = false;

  COMPONENT_CLASS(HoloHoloDots, RawImageEx)
};
