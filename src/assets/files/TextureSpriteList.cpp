/*
 * Sorts the items by key in OnCreated so that Get can use a binary search; whoever changes the
 * items later must sort them again.
 */
#include "assets/files/TextureSpriteList.h"

#include <algorithm>

#include "core/objects/SettingsClass.h"

static const SettingsClass<TextureSpriteList> registeredTextureSpriteList;

engine::Sprite* TextureSpriteList::Get(std::string_view key) const {
  const auto found = std::ranges::lower_bound(items, key, {}, &Item::key);
  // The search stops at the first key not below the wanted one: among "a" and "c", "b" lands on
  // "c", hence the comparison.
  return found != items.end() && found->key == key ? found->sprite.Get() : nullptr;
}

void TextureSpriteList::OnCreated() {
  std::ranges::sort(items, {}, &Item::key);
}
