#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/RenderState.h"

namespace engine {

// The text of a shader, taken apart. Its lines beyond GLSL ES 3:
//
//   #property _MainTex white          a texture, and what stands in for it: white or black
//   #property _Color 1 1 1 1          up to four numbers
//   #keywords CLIPPING SOFT_CLIPPING  names that materials or the whole game switch on; tested by #if
//   #queue 3000                       above 2500: transparent, drawn after all else from far to near
//   #include Fog                      the text of another shader file
//   #pass Base                        begins a pass; what stands before the first one belongs to all of them
//   #blend Alpha                      or Off, or two or four factors by the names of BlendFactor
//   #depth LessEqual ReadOnly         the test; ReadOnly when depth is not written
//   #cull Off
//   #vertex, #fragment                begin the text of that stage; what stands before them belongs to both
//
// `passed vec2 uv;` before the stages declares what the first hands to the second. ShaderPrelude.h tells what is there
// for every shader.
struct ShaderSource {
  struct Property {
    std::string name;
    Vector4 value;
    std::string texture; // the stand-in's name; empty for numbers
  };
  struct Pass {
    std::string name;
    RenderState state;
    std::string vertexText;
    std::string fragmentText;
  };

  std::vector<Property> properties;
  std::vector<std::string> keywords;
  int queue = 2000;
  std::vector<Pass> passes;

  // Lines that can't be understood are logged under the shader's name and left out.
  using FindText = std::function<std::optional<std::string>(std::string_view name)>;
  static ShaderSource Read(std::string_view name, std::string_view text, const FindText& findIncluded);
};

} // namespace engine
