#pragma once

#include "engine/ui/graphics/MeshEffect.h"

class TextEx;

// Lets the text beside it appear letter by letter, at most one a frame. Each takes its share of the reading above it
// along; what underlines the text comes at the end.
class TextSpeed : public engine::MeshEffect {
 public:
  float speed = 0.02f; // seconds a letter; at 0 all is there at once

  // Begins anew.
  void Init();
  bool IsEnd() const { return isEnd_ || speed == 0; }
  void ToEnd();

  void ModifyMesh(engine::UiMesh& mesh) override;
  void OnFrame() override;

  COMPONENT(TextSpeed, MeshEffect, speed)

 private:
  double current_ = 0; // the real time of the last letter
  int num_ = 0;        // of letters that are there, blanks not counted
  bool isEnd_ = false;
};
