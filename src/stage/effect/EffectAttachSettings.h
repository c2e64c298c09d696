#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

// Where an effect sits on its bone, for each build of a character.
class EffectAttachSettings : public engine::Component {
 public:
  struct Data {
    std::string key; // holds the names of the builds
    engine::Vector3 position{0, 0, 0};
    engine::Vector3 angles{0, 0, 0};
    engine::Vector3 scale{1, 1, 1};
    DESCRIBE(Data, key, position, angles, scale)
  };

  std::vector<Data> datas;

  // The first whose key holds the text, else the first one; null only when there are none.
  static const Data* Find(const std::vector<Data>& datas, std::string_view key);
  const Data* Find(std::string_view key) const { return Find(datas, key); }

  // What that one says, for a mirrored pose on the other side. Without one the outputs stay as they are.
  static void Get(const std::vector<Data>& datas, std::string_view key, engine::Vector3& position,
                  engine::Vector3& angles, engine::Vector3& scale, bool is_mirror = false);
  void Get(std::string_view key, engine::Vector3& position, engine::Vector3& angles, engine::Vector3& scale,
           bool is_mirror = false) const {
    Get(datas, key, position, angles, scale, is_mirror);
  }

  COMPONENT(EffectAttachSettings, Component, datas)
};
