#pragma once

#include <memory>

#include "engine/objects/Asset.h"
#include "engine/sound/SoundFile.h"

namespace engine {

// A sound as an asset, for the components that play it.
class AudioClip final : public Asset {
 public:
  explicit AudioClip(std::shared_ptr<SoundFile> content) : sound(std::move(content)) {}

  const std::shared_ptr<SoundFile> sound;
};

} // namespace engine
