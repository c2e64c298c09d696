#pragma once

#include "ui/images/ImageEx.h"

struct SpriteSetting {
  engine::Ref<ImageEx> image;
  engine::Ref<engine::Sprite> sprite;

  void Play() const {
    if (image && sprite) image->SetSprite(sprite.Get());
  }
  DESCRIBE(SpriteSetting, image, sprite)
};

// Gives several images other pictures at once, when a motion or a button of its template says so.
class SpriteSetter : public engine::Component {
 public:
  std::string actionName; // for people
  std::vector<SpriteSetting> settings;

  void Play() {
    for (const SpriteSetting& setting : settings) setting.Play();
  }

  COMPONENT(SpriteSetter, Component, actionName, settings)
};
