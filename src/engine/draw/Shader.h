#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/draw/ShaderSource.h"
#include "engine/objects/Asset.h"

namespace engine {

class KeywordSet;
class ShaderProgram;

// How things are drawn: one pass or several, each a small program for the graphics device. ShaderSource.h tells how
// its text is written. One that does not compile is logged with its name and draws bright violet.
class Shader : public Asset {
 public:
  Shader(std::string_view name, std::string_view text);
  ~Shader() override;
  void SetText(std::string_view text);

  // By its name: one that was given by Add, or else the file "<name>.glsl" in the folder of shaders.
  // Null when there is none. What was found lasts until the process ends.
  static Shader* Find(std::string_view name);
  // One of that name that is there already gets the new text.
  static Shader& Add(std::string_view name, std::string_view text);
  static void SetFolder(std::string_view folder); // "content/shaders" from the start
  // Draws bright violet, in place of what is missing.
  static Shader& StandIn();

  // Whether this device can draw it.
  bool IsSupported();
  int Queue() const { return source_.queue; }
  const std::vector<ShaderSource::Property>& Properties() const { return source_.properties; }

  size_t PassCount() const { return source_.passes.size(); }
  int FindPass(std::string_view name) const; // -1 when there is none
  const RenderState& PassState(size_t pass) const { return source_.passes[pass].state; }

  // For drawing code only. Compiled when first asked for; never null.
  enum class Variant : uint8_t { Plain, Skinned, Instanced };
  ShaderProgram& Program(size_t pass, const KeywordSet& ownKeywords, Variant variant);

 private:
  ShaderProgram* FindProgram(size_t pass, uint32_t keywords, Variant variant); // null when it is broken
  std::unique_ptr<ShaderProgram> Compile(size_t pass, uint32_t keywords, Variant variant) const;

  ShaderSource source_;
  std::vector<int> keywords_;                                             // the ids of their names
  std::unordered_map<uint64_t, std::unique_ptr<ShaderProgram>> programs_; // null where one is broken
};

} // namespace engine
