#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/describe/Description.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/Asset.h"

// The sprites of an atlas by their names. Loaded with the atlas, as "<atlas>__list".
class TextureSpriteList final : public engine::Asset {
 public:
  struct Item {
    std::string key;
    engine::Ref<engine::Sprite> sprite;

    DESCRIBE(Item, key, sprite)
  };
  std::vector<Item> items;

  // Null when there is none of that name.
  engine::Sprite* Get(std::string_view key) const;

  void OnCreated() override; // sorts the items

  DESCRIBE(TextureSpriteList, items)
};
