/*
 * Records the draws of depth of field, blur and bloom into a command list, which does the work
 * when it is carried out. The steps hand their pictures on through temporary textures known by
 * property ids, and through global textures that a later draw reads. So the order of the commands
 * counts: a texture is taken, drawn into and bound before the pass that needs it.
 */
#include "stage/posteffect/CameraEffectPasses.h"

#include <algorithm>
#include <array>
#include <string>

#include "engine/draw/Material.h"
#include "engine/draw/Property.h"
#include "engine/draw/Shader.h"
#include "engine/math/Scalars.h"

using engine::CommandTexture;
using engine::Property;
using engine::TextureFormat;

namespace camera_effect {
namespace {

constexpr int mostLevels = 16;

// Half floats keep light brighter than 1. Where they are not supported, Rgba8 cuts it off at 1.
TextureFormat BrightFormat() {
  return engine::RenderTexture::IsSupported(TextureFormat::RgbaHalf) ? TextureFormat::RgbaHalf : TextureFormat::Rgba8;
}

// Names of the textures of each level.
std::array<int, mostLevels> NamesOf(const std::string& chain) {
  std::array<int, mostLevels> names;
  for (int level = 0; level < mostLevels; level++)
    names[size_t(level)] = engine::PropertyId(chain + std::to_string(level));
  return names;
}

} // namespace

void AddDepthOfField(engine::CommandList& commands, engine::Material& material, const PassPictures& pictures,
                     engine::Texture& depth) {
  const int circles = Property<"rtId_CoC">, half = Property<"rtId_Temp1">, other = Property<"rtId_Temp2">;
  const int width = std::max(pictures.width / 2, 1), height = std::max(pictures.height / 2, 1);
  auto draw = [&](const CommandTexture& from, const CommandTexture& to, const char* pass) {
    commands.Copy(from, to, &material, material.GetShader().FindPass(pass));
  };
  // The circles keep the full size, in one channel; only the colours are halved. They are bound
  // before the passes that follow, and given back after "Combine", which still gets them as
  // "_DepthOfFieldCoCTex".
  commands.TakeTemporary(circles, pictures.width, pictures.height, TextureFormat::R8);
  draw(&depth, circles, "Circles");
  commands.SetGlobalTexture(Property<"_CoCTex">, circles);
  commands.TakeTemporary(half, width, height, BrightFormat());
  draw(pictures.from, half, "Halve");
  commands.TakeTemporary(other, width, height, BrightFormat());
  draw(half, other, "Blur");
  draw(other, half, "Smooth");
  commands.SetGlobalTexture(Property<"_DepthOfFieldTex">, half);
  commands.SetGlobalTexture(Property<"_DepthOfFieldCoCTex">, circles);
  draw(pictures.from, pictures.to, "Combine");
  for (int name : {half, other, circles}) commands.GiveBackTemporary(name);
}

void AddBlurred(engine::CommandList& commands, engine::Material& material, const PassPictures& pictures,
                const Blur& blur) {
  const int half = Property<"_RT0">, blurred = Property<"_RT1">;
  for (int name : {half, blurred}) {
    commands.TakeTemporary(name, std::max(pictures.width / 2, 1), std::max(pictures.height / 2, 1));
  }
  commands.Copy(pictures.from, half, blur.type == BlurType::Bokeh ? &material : nullptr); // that one goes twice
  commands.Copy(half, blurred, &material);
  // The blurred texture is still taken on return, as a later pass reads it under this name.
  commands.SetGlobalTexture(Property<"_ScreenCopyTex">, blurred);
}

void AddBloom(engine::CommandList& commands, engine::Material& material, const PassPictures& pictures,
              const Bloom& bloom) {
  struct Size {
    int width, height;
    Size Half() const { return {std::max(width / 2, 1), std::max(height / 2, 1)}; }
  };
  // Made at the first call and kept, so the names are not put together again for later cameras.
  static const auto downs = NamesOf("_Bloom_Blur1RT_"), ups = NamesOf("_Bloom_Blur2RT_");
  const int prefiltered = Property<"_Bloom_PrefilteredRT">;
  auto take = [&](int name, const Size& size) {
    commands.TakeTemporary(name, size.width, size.height, BrightFormat());
  };
  auto draw = [&](const CommandTexture& from, const CommandTexture& to, const char* pass) {
    commands.Copy(from, to, &material, material.GetShader().FindPass(pass));
  };

  Size size{pictures.width, pictures.height};
  if (!bloom.highQuality) size = size.Half();
  take(prefiltered, size);
  draw(pictures.from, prefiltered, "Prefilter");

  // Down to ever smaller pictures, then up again, each laid over that of its size.
  const int levels = std::clamp(engine::ToWhole(bloom.Levels(pictures.height)), 1, mostLevels);
  // Kept for the way up, as halving rounds down: 135 becomes 67, and doubling that would give 134.
  std::array<Size, mostLevels> sizes;
  int last = prefiltered;
  for (size_t level = 0; level < size_t(levels); level++) {
    sizes[level] = size = size.Half();
    take(downs[level], size);
    draw(last, downs[level], level == 0 ? "FirstDown" : "Down");
    last = downs[level];
  }
  // Starts one below the smallest level, which is already in last: with 6 levels it runs from 4 to
  // 0. With a single level it does not run, and "Combine" reads downs[0] directly.
  for (size_t level = size_t(levels) - 1; level-- > 0;) {
    commands.SetGlobalTexture(Property<"_BaseTex">, downs[level]);
    take(ups[level], sizes[level]);
    draw(last, ups[level], "Up");
    last = ups[level];
  }
  // The glow is laid over the untouched source, not over the prefiltered picture.
  commands.SetGlobalTexture(Property<"_BaseTex">, pictures.from);
  draw(last, pictures.to, "Combine");
  for (size_t level = 0; level < size_t(levels); level++) {
    commands.GiveBackTemporary(downs[level]);
    commands.GiveBackTemporary(ups[level]);
  }
  commands.GiveBackTemporary(prefiltered);
}

} // namespace camera_effect
