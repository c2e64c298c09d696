/*
 * Keeps a library of shaders by name and compiles their variants when drawing first asks for them.
 * SetText has ShaderSource take a text apart and gives each keyword a bit. Program turns the
 * keywords that are on into those bits, FindProgram looks the variant up, and Compile puts a new
 * one together. A variant that fails stays in the map as null, so it is not tried again until a
 * new text comes, and StandIn draws in its place.
 */
#include "engine/draw/Shader.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/draw/Properties.h"
#include "engine/draw/ShaderPrelude.h"
#include "engine/draw/ShaderProgram.h"
#include "engine/draw/Texture.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

// Each keyword takes one bit of a uint32_t, so a 33rd would have none.
constexpr size_t mostKeywords = 32;

struct Library {
  std::string folder = "content/shaders";
  std::unordered_map<std::string, std::unique_ptr<Shader>> shaders; // null where none was found
};

// Left alone when the process ends: the driver may have ended before.
Library& AllShaders() {
  static Library& library = *new Library;
  return library;
}

std::optional<std::string> ReadShaderFile(std::string_view name) {
  // Keeps a name from climbing out of the folder.
  if (name.find("..") != name.npos) return std::nullopt;
  std::string path = AllShaders().folder + "/" + std::string(name) + ".glsl";
  return FileExists(path) ? ReadFile(path) : std::nullopt;
}

} // namespace

Shader::Shader(std::string_view name, std::string_view text) {
  SetName(name);
  SetText(text);
}

Shader::~Shader() = default;

void Shader::SetText(std::string_view text) {
  source_ = ShaderSource::Read(Name(), text, ReadShaderFile);
  // They were made from the old text. References that Program gave out end here.
  programs_.clear();
  if (source_.keywords.size() > mostKeywords) {
    LogError("draw", "shader \"" + Name() + "\" has more keywords than count");
    source_.keywords.resize(mostKeywords);
  }
  keywords_.clear();
  for (const std::string& keyword : source_.keywords) keywords_.push_back(PropertyId(keyword));
}

Shader* Shader::Find(std::string_view name) {
  // A name that is not found keeps its null entry: the folder is searched once for it, and
  // afterwards only Add can fill it.
  auto [place, isNew] = AllShaders().shaders.try_emplace(std::string(name));
  if (isNew) {
    for (const StandardShader& standard : StandardShaders) {
      if (standard.name == name) place->second = std::make_unique<Shader>(name, standard.text);
    }
  }
  if (isNew && !place->second) {
    if (std::optional<std::string> text = ReadShaderFile(name)) place->second = std::make_unique<Shader>(name, *text);
  }
  return place->second.get();
}

Shader& Shader::Add(std::string_view name, std::string_view text) {
  std::unique_ptr<Shader>& place = AllShaders().shaders[std::string(name)];
  if (place) {
    place->SetText(text);
  } else {
    place = std::make_unique<Shader>(name, text);
  }
  return *place;
}

// Names already looked up keep what they found.
void Shader::SetFolder(std::string_view folder) {
  AllShaders().folder = folder;
}

Shader& Shader::StandIn() {
  static Shader& violet = *Find("StandIn");
  return violet;
}

bool Shader::IsSupported() {
  return FindProgram(0, 0, Variant::Plain) != nullptr;
}

int Shader::FindPass(std::string_view name) const {
  auto found = std::ranges::find(source_.passes, name, &ShaderSource::Pass::name);
  return found == source_.passes.end() ? -1 : int(found - source_.passes.begin());
}

ShaderProgram& Shader::Program(size_t pass, const KeywordSet& ownKeywords, Variant variant) {
  uint32_t keywords = 0;
  // With keywords A and B, of which only B is on, the result is binary 10.
  for (size_t i = 0; i < keywords_.size(); i++) {
    if (ownKeywords.Has(keywords_[i]) || GlobalKeywords().Has(keywords_[i])) keywords |= 1u << i;
  }
  ShaderProgram* program = FindProgram(pass, keywords, variant);
  return program ? *program : *StandIn().FindProgram(0, 0, variant);
}

ShaderProgram* Shader::FindProgram(size_t pass, uint32_t keywords, Variant variant) {
  // Keywords in the upper half, then the pass, then the variant in the lowest 8 bits: keywords 2,
  // pass 1 and Skinned give 2 << 32 | 256 | 1.
  auto [place, isNew] = programs_.try_emplace(uint64_t(keywords) << 32 | pass << 8 | uint64_t(variant));
  if (isNew) place->second = Compile(pass, keywords, variant);
  return place->second.get();
}

std::unique_ptr<ShaderProgram> Shader::Compile(size_t pass, uint32_t keywords, Variant variant) const {
  std::string switches;
  auto define = [&](const std::string& name, bool on) { switches += "#define " + name + (on ? " 1\n" : " 0\n"); };
  define("SKINNED", variant == Variant::Skinned);
  define("INSTANCED", variant == Variant::Instanced);
  // GLSL ES rejects an #if on a name that was never defined, so what is off is defined as 0.
  for (size_t i = 0; i < keywords_.size(); i++) define(source_.keywords[i], keywords >> i & 1);

  const ShaderSource::Pass& source = source_.passes[pass];
  std::string failure;
  // #version must open the text, and TransformPrelude tests the switches, so they stand between
  // the two preludes.
  auto program =
      ShaderProgram::Compile(std::string(VertexPrelude) + switches + std::string(TransformPrelude) + source.vertexText,
                             std::string(FragmentPrelude) + switches + source.fragmentText, failure);
  if (!program) {
    LogError("draw", "shader \"" + Name() + "\" pass " + std::to_string(pass) + ":\n" + failure);
    // Program falls back on StandIn, so nothing is left to draw with when that one fails.
    if (Name() == "StandIn") throw std::runtime_error("this device can't compile shaders");
    return nullptr;
  }
  for (const ShaderSource::Property& property : source_.properties) {
    if (property.texture == "black") program->SetDefaultTexture(PropertyId(property.name), Texture::Black);
  }
  return program;
}

} // namespace engine
