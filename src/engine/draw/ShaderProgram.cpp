/*
 * Compiles and links the two stages of a program and hands it its values before a draw. The
 * constructor goes through the active uniforms once and sorts them into samplers, the two that
 * belong to the drawn object, and the rest, which are looked up by id. Use binds textures on each
 * call, but sends the object's two only when they change and the rest only when a stamp of the
 * value blocks does. Uniform calls reach the program in use, so gl::UseProgram comes first.
 */
#include "engine/draw/ShaderProgram.h"

#include <algorithm>

#include "engine/draw/Gl.h"
#include "engine/draw/ShaderPrelude.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

// The compiler's or linker's words; empty when it has no complaints.
template <class GetStatus, class GetText>
std::string ComplaintAbout(GLuint handle, GLenum question, GetStatus getStatus, GetText getText) {
  GLint succeeded = 0, length = 0;
  getStatus(handle, question, &succeeded);
  if (succeeded) return "";
  getStatus(handle, GL_INFO_LOG_LENGTH, &length);
  std::string text(size_t(std::max(length, 1)), '\0');
  getText(handle, length, &length, text.data());
  // The length asked for above counts the closing zero, the one that getText gives back does not.
  text.resize(size_t(length));
  // Callers take an empty string for success, so a failure without words needs some.
  return text.empty() ? "no reason given" : text;
}

GLuint CompileStage(GLenum stage, const std::string& text, std::string& failure) {
  GLuint handle = glCreateShader(stage);
  const char* start = text.c_str();
  glShaderSource(handle, 1, &start, nullptr);
  glCompileShader(handle);
  failure = ComplaintAbout(handle, GL_COMPILE_STATUS, glGetShaderiv, glGetShaderInfoLog);
  if (failure.empty()) return handle;
  glDeleteShader(handle);
  return 0;
}

// The renderer's value goes before the material's, and that before the global one. The first one
// found decides even when it is of the wrong kind; the blocks behind it are not asked.
const PropertyBlock::Value* FindValue(const ShaderProgram::Values& values, int id) {
  const PropertyBlock::Value* found = values.renderer ? values.renderer->Find(id) : nullptr;
  if (!found) found = values.material.Find(id);
  return found ? found : values.global.Find(id);
}

Texture* FindTexture(const ShaderProgram::Values& values, int id) {
  const auto* found = FindValue(values, id);
  const auto* texture = found ? std::get_if<Ref<Texture>>(found) : nullptr;
  return texture ? texture->Get() : nullptr;
}

// One vector or several; none when there is no value or one of another kind.
std::span<const Vector4> VectorsOf(const PropertyBlock::Value* value) {
  // The span points into the block's own value, so it holds only while that stays unchanged.
  if (!value) return {};
  if (const auto* single = std::get_if<Vector4>(value)) return {single, 1};
  if (const auto* several = std::get_if<std::vector<Vector4>>(value)) return *several;
  return {};
}

// Without a matrix the unit matrix is sent, since zeros would collapse everything into a point.
void TellMatrix(GLint location, const PropertyBlock::Value* value) {
  static const Matrix4 unit(1);
  const auto* found = value ? std::get_if<Matrix4>(value) : nullptr;
  glUniformMatrix4fv(location, 1, GL_FALSE, &(found ? *found : unit)[0][0]);
}

// Sends no more vectors than the uniform has room for: of 6 values a vec4[4] gets 4. Of 2 values
// it gets both, and its other elements stay as they were. Without a value a zero goes out.
void TellVectors(GLint location, GLenum type, size_t count, std::span<const Vector4> values) {
  static const Vector4 zero(0);
  if (values.empty()) values = {&zero, 1};
  values = values.first(std::min(count, values.size()));
  const Vector4& first = values[0];
  switch (type) {
    case GL_FLOAT_VEC4:
      return glUniform4fv(location, GLsizei(values.size()), &first.x);
    case GL_FLOAT_VEC3:
      return glUniform3f(location, first.x, first.y, first.z);
    case GL_FLOAT_VEC2:
      return glUniform2f(location, first.x, first.y);
    case GL_FLOAT:
      return glUniform1f(location, first.x);
    default: // whole numbers and truth values
      // The cast cuts the fraction off: 2.7 becomes 2, and 0.5 becomes 0, which is false.
      return glUniform1i(location, GLint(first.x));
  }
}

} // namespace

std::unique_ptr<ShaderProgram> ShaderProgram::Compile(const std::string& vertexText, const std::string& fragmentText,
                                                      std::string& failure) {
  // Handle 0 means that a stage failed. After a broken vertex stage the fragment stage is not
  // tried, so failure keeps the words about the first; glDeleteShader ignores the 0.
  GLuint vertex = CompileStage(GL_VERTEX_SHADER, vertexText, failure);
  GLuint fragment = vertex ? CompileStage(GL_FRAGMENT_SHADER, fragmentText, failure) : 0;
  if (!fragment) {
    glDeleteShader(vertex);
    return nullptr;
  }
  GLuint program = glCreateProgram();
  for (GLuint stage : {vertex, fragment}) {
    glAttachShader(program, stage);
    glDeleteShader(stage); // with the program
  }
  glLinkProgram(program);
  failure = ComplaintAbout(program, GL_LINK_STATUS, glGetProgramiv, glGetProgramInfoLog);
  if (!failure.empty()) {
    glDeleteProgram(program);
    return nullptr;
  }
  return std::unique_ptr<ShaderProgram>(new ShaderProgram(program));
}

ShaderProgram::ShaderProgram(uint32_t handle) : handle_(handle) {
  // FindUniforms already sets uniforms, which needs the program in use.
  gl::UseProgram(handle_);
  FindUniforms();
  // The Plain variant has no such block.
  GLuint transforms = glGetUniformBlockIndex(handle_, "Transforms");
  if (transforms != GL_INVALID_INDEX) glUniformBlockBinding(handle_, transforms, TransformsBinding);
}

ShaderProgram::~ShaderProgram() {
  gl::DeleteProgram(handle_);
}

void ShaderProgram::FindUniforms() {
  GLint count = 0;
  glGetProgramiv(handle_, GL_ACTIVE_UNIFORMS, &count);
  for (GLint i = 0; i < count; i++) {
    char name[256];
    GLint size;
    GLenum type;
    glGetActiveUniform(handle_, GLuint(i), sizeof name, nullptr, &size, &type, name);
    AddUniform(name, type, size_t(size));
  }
  for (Sampler& sampler : samplers_) {
    sampler.sizeLocation = glGetUniformLocation(handle_, (PropertyName(sampler.id) + "_TexelSize").c_str());
  }
}

void ShaderProgram::AddUniform(const std::string& name, uint32_t type, size_t count) {
  int location = glGetUniformLocation(handle_, name.c_str());
  if (location < 0) return; // in a block
  if (name == "ObjectToWorld") {
    objectToWorldLocation_ = location;
    // Brings the program in line with objectToWorld_, so that the comparison in Use is right from
    // the first call.
    glUniformMatrix4fv(location, 1, GL_FALSE, &objectToWorld_[0][0]);
  } else if (name == "ReceivesShadow") {
    receivesShadowLocation_ = location;
  } else if (type == GL_SAMPLER_2D) {
    // Units are given out in the order of finding, 0, 1, 2 and so on, and never past the last. A
    // sampler keeps its unit; later only the texture bound there changes.
    int unit = std::min(int(samplers_.size()), gl::TextureUnits - 1);
    glUniform1i(location, unit);
    samplers_.push_back({PropertyId(name), unit, -1, &Texture::White, {}});
  } else if (!name.ends_with("_TexelSize")) {
    // OpenGL lists an array as "name[0]", while values are kept under the bare name. Without a
    // bracket find gives npos, and substr the whole name. The _TexelSize uniforms are left out
    // because TellTextures sends them.
    uniforms_.push_back({PropertyId(name.substr(0, name.find('['))), location, type, count});
  }
}

// Takes a function and not a texture: it is called only when a draw finds no texture for the
// sampler. An id that no sampler has changes nothing.
void ShaderProgram::SetDefaultTexture(int id, Texture& (*texture)()) {
  for (Sampler& sampler : samplers_) {
    if (sampler.id == id) sampler.missing = texture;
  }
}

void ShaderProgram::Use(const Values& values, const Matrix4& objectToWorld, bool receivesShadow) {
  gl::UseProgram(handle_);
  TellTextures(values);
  if (objectToWorldLocation_ >= 0 && objectToWorld != objectToWorld_) {
    objectToWorld_ = objectToWorld;
    glUniformMatrix4fv(objectToWorldLocation_, 1, GL_FALSE, &objectToWorld[0][0]);
  }
  if (receivesShadowLocation_ >= 0 && receivesShadow != receivesShadow_) {
    receivesShadow_ = receivesShadow;
    glUniform1i(receivesShadowLocation_, receivesShadow);
  }
  // Equal stamps are taken to mean equal values, which holds only if blocks with different values
  // never share one. A missing renderer counts as 0. What comes before this line can change
  // without any stamp, so it must stay ahead of the return.
  uint64_t stamps[3] = {values.renderer ? values.renderer->Stamp() : 0, values.material.Stamp(), values.global.Stamp()};
  if (std::ranges::equal(stamps, stamps_)) return;
  std::ranges::copy(stamps, stamps_);

  // One new stamp sends all of these again, also those without a value, so that nothing of the
  // last material is left behind.
  for (const Uniform& uniform : uniforms_) {
    const PropertyBlock::Value* value = FindValue(values, uniform.id);
    if (uniform.type == GL_FLOAT_MAT4) {
      TellMatrix(uniform.location, value);
    } else {
      TellVectors(uniform.location, uniform.type, uniform.count, VectorsOf(value));
    }
  }
}

// Also when no value changed: units are shared by all programs, and a texture may be gone.
void ShaderProgram::TellTextures(const Values& values) {
  for (Sampler& sampler : samplers_) {
    Texture* found = FindTexture(values, sampler.id);
    const Texture& texture = found ? *found : sampler.missing();
    gl::BindTexture(sampler.unit, texture.Handle());
    // The size belongs to the program and not to the unit, so it is sent only when it differs from
    // the last one.
    if (sampler.sizeLocation < 0 || sampler.size == texture.Size()) continue;
    sampler.size = texture.Size();
    glUniform4f(sampler.sizeLocation, 1 / sampler.size.x, 1 / sampler.size.y, sampler.size.x, sampler.size.y);
  }
}

} // namespace engine
