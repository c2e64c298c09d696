#pragma once

#include "engine/draw/CommandList.h"
#include "stage/posteffect/LensEffects.h"

// The passes of the effects that need many. They lead from one picture to another of the same size.
namespace camera_effect {

struct PassPictures {
  engine::CommandTexture from;
  engine::CommandTexture to;
  int width;
  int height;
};

void AddDepthOfField(engine::CommandList& commands, engine::Material& material, const PassPictures& pictures,
                     engine::Texture& depth);
// Leaves the picture as it is: the blurred one becomes "_ScreenCopyTex", which the main pass blends in.
void AddBlurred(engine::CommandList& commands, engine::Material& material, const PassPictures& pictures,
                const Blur& blur);
void AddBloom(engine::CommandList& commands, engine::Material& material, const PassPictures& pictures,
              const Bloom& bloom);

} // namespace camera_effect
