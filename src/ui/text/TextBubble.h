#pragma once

#include "engine/objects/Component.h"

namespace engine {
class Text;
}

// Keeps its object as wide as the words in it. Texts are set in pixels: in a window of another size the same words have
// another width.
class TextBubble : public engine::Component {
 public:
  // With the edges around them; the words get no more room than the most.
  void Fit(engine::Text& words, float edges, float most);

  void OnLateFrame() override;

  COMPONENT(TextBubble, Component)

 private:
  void Fit();

  engine::Ref<engine::Text> words_;
  float edges_ = 0;
  float most_ = 0;
  float scale_ = 0; // of the canvas, for which it fits
};
