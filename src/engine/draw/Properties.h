#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Vectors.h"

namespace engine {

class Texture;

// The number that stands for the name of a shader property or keyword. Never 0, and the same for the whole run.
int PropertyId(std::string_view name);
const std::string& PropertyName(int id);

// Values for shaders by the ids of their names. A renderer's come before its material's, these before the global ones.
class PropertyBlock {
 public:
  // A number is the first of four.
  using Value = std::variant<Vector4, Matrix4, Ref<Texture>, std::vector<Vector4>>;

  void SetFloat(int id, float value);
  void SetVector(int id, const Vector4& value);
  void SetColor(int id, const Color& value);
  void SetMatrix(int id, const Matrix4& value);
  void SetTexture(int id, Texture* texture);
  void SetVectors(int id, std::vector<Vector4> values);

  // Zero, the unit matrix or null for what was never set.
  float GetFloat(int id) const { return GetVector(id).x; }
  Vector4 GetVector(int id) const;
  Color GetColor(int id) const;
  Matrix4 GetMatrix(int id) const;
  Texture* GetTexture(int id) const;

  bool Has(int id) const { return Find(id) != nullptr; }
  const Value* Find(int id) const;
  bool IsEmpty() const { return values_.empty(); }
  void Clear();

  // Differs between any two blocks whose values may differ.
  uint64_t Stamp() const { return stamp_; }

 protected:
  void Set(int id, Value value);
  void Touch();

 private:
  std::vector<std::pair<int, Value>> values_; // by id
  uint64_t stamp_ = 0;
};

// What every shader sees that finds no nearer value.
PropertyBlock& GlobalProperties();

// Names that are switched on for materials, or for all of them; a shader looks only at those that it lists.
class KeywordSet {
 public:
  void Set(int keyword, bool on);
  bool Has(int keyword) const;

 private:
  std::vector<int> keywords_; // sorted
};
KeywordSet& GlobalKeywords();

} // namespace engine
